import { BaseData } from '@edit/framework/records/BaseData';

// The leftmost match counts, and of several at one place the first: ">=" goes before ">".
const OPERATOR = />=|<=|>|<|=|包含|不包含/;

const clean = (piece: string): string => piece.trim().replaceAll("'", '');

/** The test of a conditional formula, written as one text: a variable, an operator and a value. */
export class ConditionData extends BaseData {
  declare variable: string;
  declare operator: string;
  /** None without an operator. */
  declare value: string | null;

  constructor(text?: string | null) {
    super(text, 'condition');
  }

  override parse(text?: object | string | null, replace = true): void {
    super.parse(text, replace);
    this.variable = this.operator = '';
    this.value = null;
    const [operator] = (typeof text === 'string' && text.match(OPERATOR)) || [];
    if (!operator) return;
    const [variable = '', value = ''] = (text as string).split(operator);
    this.operator = operator;
    this.variable = clean(variable);
    this.value = clean(value);
  }
}
