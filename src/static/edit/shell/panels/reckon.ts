/**
 * Works out a sum as it is typed: `1200-2×60` is 1080. × and ÷ come before + and -, and a number may have signs.
 * @returns nothing for what is no sum
 */
export function reckon(text: string): number | null {
  if (/[^\d.+\-×÷]|\+\+|--/.test(text)) return null;
  const tokens = text.match(/\d+\.?\d*|\.\d+|[+\-×÷.]/g) ?? [];
  let at = 0;

  function factor(): number {
    const token = tokens[at++] ?? '';
    if (token === '-') return -factor();
    if (token === '+') return factor();
    return token === '' ? NaN : Number(token);
  }

  /** @param operators of one rank, by what they do */
  function chain(next: () => number, operators: Readonly<Record<string, (a: number, b: number) => number>>): number {
    let value = next();
    for (let apply; (apply = operators[tokens[at] ?? '']);) {
      at++;
      value = apply(value, next());
    }
    return value;
  }

  const term = (): number => chain(factor, { '×': (a, b) => a * b, '÷': (a, b) => a / b });
  const value = chain(term, { '+': (a, b) => a + b, '-': (a, b) => a - b });
  return at < tokens.length || !Number.isFinite(value) ? null : value;
}
