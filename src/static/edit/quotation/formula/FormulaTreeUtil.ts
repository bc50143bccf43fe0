import { QuotationVariable } from '@edit/codes/QuotationVariable';
import { NoInstance } from '@edit/framework/core/NoInstance';

/** What formulas compute with. The language combines mixed kinds exactly as its own operators do; null is "nothing". */
export type Value = number | string | boolean | null;

/** A text that enters the formula as if it had been written there, without quotes. */
export interface Code {
  readonly code: string;
}

/** What a formula meets while it is computed. */
export interface Scope {
  /** The values of the names, in their order. */
  readonly values: readonly (Value | Code)[];
  call(name: string, args: readonly Value[]): Value;
}

export interface FormulaTree {
  /** The names it reads, each once. */
  readonly names: readonly string[];
  readonly run: Node;
}

type Node = (scope: Scope) => Value;
type Operator = (left: Value, right: Node, scope: Scope) => Value;

interface Token {
  kind: 'operator' | 'name' | 'call' | 'value' | 'end';
  text: string;
  value: Value;
}

/** Parentheses, signs and arguments inside each other: ten times as many as real formulas have. */
const DEEPEST = 100;

// In this order: 1e5 is a number, but the digits in 2kwth join the value of kwth.
const TOKEN = new RegExp(
  [
    String.raw`(?<blank>[ \t\r\n]+|\/\/[^\r\n]*|\/\*[^]*?\*\/)`,
    String.raw`'(?<quoted>[^']*)'`,
    String.raw`(?<number>(?:\d+(?:\.\d+)?|\.\d+)(?:[eE][+-]?\d+)?)(?![\w.])`,
    String.raw`(?<digits>[\d.]*)(?<name>[a-z_]\w*|NaN|Infinity)`,
    String.raw`(?<operator>[!=]==?|[<>]=?|&&|\|\||\+\+|--|[-()?:,;!+*/%])`,
  ].join('|'),
  'y',
);

const WORDS: ReadonlyMap<string, Value> = new Map<string, Value>([
  ['true', true],
  ['false', false],
  ['NaN', NaN],
  ['Infinity', Infinity],
]);

/** From the loosest binding to the tightest. */
const LEVELS: readonly Readonly<Record<string, Operator>>[] = [
  { '||': (left, right, scope) => left || right(scope) },
  { '&&': (left, right, scope) => left && right(scope) },
  {
    '==': (left, right, scope) => FormulaTreeUtil.equal(left, right(scope)),
    '!=': (left, right, scope) => !FormulaTreeUtil.equal(left, right(scope)),
    '===': (left, right, scope) => left === right(scope),
    '!==': (left, right, scope) => left !== right(scope),
  },
  // Two texts are compared as texts, anything else as numbers.
  {
    '<': (left, right, scope) => left! < right(scope)!,
    '>': (left, right, scope) => left! > right(scope)!,
    '<=': (left, right, scope) => left! <= right(scope)!,
    '>=': (left, right, scope) => left! >= right(scope)!,
  },
  {
    '+': (left, right, scope) => FormulaTreeUtil.add(left, right(scope)),
    '-': (left, right, scope) => Number(left) - Number(right(scope)),
  },
  {
    '*': (left, right, scope) => Number(left) * Number(right(scope)),
    '/': (left, right, scope) => Number(left) / Number(right(scope)),
    '%': (left, right, scope) => Number(left) % Number(right(scope)),
  },
];

/** Reads formulas into trees of functions, which reach nothing but their scope. */
export class FormulaTreeUtil extends NoInstance {
  /** Throws a SyntaxError for what is no formula. */
  static parse(text: string): FormulaTree {
    return new Reader(text).read();
  }

  /** '12' equals 12; nothing equals only itself. */
  static equal(a: Value | undefined, b: Value | undefined): boolean {
    return a == b; // oxlint-disable-line eqeqeq -- the language's own conversions are meant
  }

  /** Sums numbers; joins texts, if only one of the two is one. */
  static add(a: Value, b: Value): Value {
    return typeof a === 'string' || typeof b === 'string' ? `${a}${b}` : Number(a) + Number(b);
  }
}

class Reader {
  private readonly names: string[] = [];
  private place = 0;
  private depth = 0;
  private token: Token;

  constructor(private readonly text: string) {
    this.token = this.next();
  }

  read(): FormulaTree {
    const isEmpty = this.token.kind === 'end' || this.token.text === ';';
    const run = isEmpty ? () => null : this.conditional();
    this.take(';');
    if (this.token.kind !== 'end') throw new SyntaxError(`Unexpected ${this.token.text}`);
    return { names: this.names, run };
  }

  private next(): Token {
    for (;;) {
      if (this.place >= this.text.length) return { kind: 'end', text: '', value: null };
      TOKEN.lastIndex = this.place;
      const groups = TOKEN.exec(this.text)?.groups;
      if (!groups) throw new SyntaxError(`Unexpected ${this.text[this.place]}`);
      this.place = TOKEN.lastIndex;
      const { blank, quoted, number, digits, name, operator } = groups;
      if (blank !== undefined) continue;
      if (quoted !== undefined) return { kind: 'value', text: quoted, value: quoted };
      if (number !== undefined) return { kind: 'value', text: number, value: Number(number) };
      if (operator !== undefined) return { kind: 'operator', text: operator, value: null };
      const isCall = QuotationVariable.METHODS.has(name!);
      if (!isCall && !WORDS.has(name!)) return { kind: 'name', text: name!, value: digits! };
      if (digits) throw new SyntaxError(`Unexpected ${name}`);
      return { kind: isCall ? 'call' : 'value', text: name!, value: WORDS.get(name!) ?? null };
    }
  }

  private advance(): Token {
    const { token } = this;
    this.token = this.next();
    return token;
  }

  private take(operator: string): boolean {
    const found = this.token.kind === 'operator' && this.token.text === operator;
    if (found) this.advance();
    return found;
  }

  private expect(operator: string): void {
    if (!this.take(operator)) throw new SyntaxError(`${operator} is missing before ${this.token.text}`);
  }

  /** Runs a reading step that may lead back to itself. */
  private nested<T>(step: () => T): T {
    if (++this.depth > DEEPEST) throw new SyntaxError('Too deep');
    const result = step();
    this.depth--;
    return result;
  }

  /** Price tables are long chains of conditions, so these don't nest. */
  private conditional(): Node {
    const cases: [Node, Node][] = [];
    for (;;) {
      const value = this.binary(0);
      if (!this.take('?')) {
        if (!cases.length) return value;
        return (scope) => {
          for (const [condition, result] of cases) if (condition(scope)) return result(scope);
          return value(scope);
        };
      }
      const result = this.nested(() => this.conditional());
      this.expect(':');
      cases.push([value, result]);
    }
  }

  private binary(level: number): Node {
    const operators = LEVELS[level];
    if (!operators) return this.unary();
    const first = this.binary(level + 1);
    const rest: [Operator, Node][] = [];
    while (this.token.kind === 'operator' && Object.hasOwn(operators, this.token.text))
      rest.push([operators[this.advance().text]!, this.binary(level + 1)]);
    if (!rest.length) return first;
    return (scope) => {
      let value = first(scope);
      for (const [operator, right] of rest) value = operator(value, right, scope);
      return value;
    };
  }

  private unary(): Node {
    if (this.take('!')) return this.sign((value) => !value);
    if (this.take('-')) return this.sign((value) => -Number(value));
    if (this.take('+')) return this.sign(Number);
    return this.primary();
  }

  private sign(apply: (value: Value) => Value): Node {
    const operand = this.nested(() => this.unary());
    return (scope) => apply(operand(scope));
  }

  private primary(): Node {
    if (this.take('(')) {
      const inner = this.nested(() => this.conditional());
      this.expect(')');
      return inner;
    }
    const { kind, text, value } = this.advance();
    if (kind === 'value') return () => value;
    if (kind === 'name') return this.named(text, value as string);
    if (kind === 'call') return this.call(text);
    throw new SyntaxError(`Unexpected ${text || 'end'}`);
  }

  private call(name: string): Node {
    this.expect('(');
    const args: Node[] = [];
    if (!this.take(')')) {
      do args.push(this.nested(() => this.conditional()));
      while (this.take(','));
      this.expect(')');
    }
    return (scope) =>
      scope.call(
        name,
        args.map((arg) => arg(scope)),
      );
  }

  /** @param digits written directly before the name: they join its value, as 2kwth is 21200 for a width of 1200 */
  private named(name: string, digits: string): Node {
    if (!this.names.includes(name)) this.names.push(name);
    const place = this.names.indexOf(name);
    return (scope) => {
      const value = scope.values[place]!;
      if (value !== null && typeof value === 'object') return literal(digits + value.code);
      return digits ? literal(digits + codeOf(value)) : value;
    };
  }
}

/** A value as it would be written in a formula. */
function codeOf(value: Value): string {
  if (typeof value === 'string') return `'${value}'`;
  return typeof value === 'number' && value < 0 ? `(${value})` : String(value);
}

/** A text that is written where a value stands: only a formula without names or functions can be one. */
function literal(code: string): Value {
  return FormulaTreeUtil.parse(code).run({
    values: [],
    call: (name) => {
      throw new SyntaxError(`Unexpected ${name}`);
    },
  });
}
