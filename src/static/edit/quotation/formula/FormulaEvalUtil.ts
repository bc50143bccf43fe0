import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import { FormulaTreeUtil, type Scope, type Value } from './FormulaTreeUtil';

export type FormulaFunction = (...args: Value[]) => Value;

/** Computes what is left of a formula once its names have values: numbers, quoted texts, operators and functions. */
export class FormulaEvalUtil extends NoInstance {
  /** Those that know nothing of a plan. A missing argument counts as no number. */
  static readonly FUNCTIONS: Readonly<Record<string, FormulaFunction>> = {
    floor: (x) => Math.floor(Number(x)),
    round: (x) => Math.round(Number(x)),
    ceil: (x) => Math.ceil(Number(x)),
    abs: (x) => Math.abs(Number(x)),
    float: (x, digits = -1) => MathUtil.float(Number(x), Number(digits)),
  };

  /** Throws for what is no formula, for a name, and when a function fails. */
  static eval(text: string, call: Scope['call'] = FormulaEvalUtil.invoke): Value {
    const { names, run } = FormulaTreeUtil.parse(text);
    if (names.length) throw new SyntaxError(`Unexpected ${names[0]}`);
    return run({ values: [], call });
  }

  static invoke(name: string, args: readonly Value[]): Value {
    const run = FormulaEvalUtil.FUNCTIONS[name];
    if (!run) throw new SyntaxError(`Unexpected ${name}`);
    return run(...args);
  }
}
