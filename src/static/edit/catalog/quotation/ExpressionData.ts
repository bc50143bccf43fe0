import { BaseData } from '@edit/framework/records/BaseData';
import { num, record, text } from '@edit/framework/records/record';
import { ConditionData } from '../templates/ConditionData';

/** Chooses a bar's profile by a condition: "(condition)?profile:other profile", where "DEF" is the usual one. */
export class ExpressionData extends record(BaseData, {
  /** An ExpressionType. */
  type: num('type', 0),
  priority: num('priority'),
  statement: text('statement'),
}) {
  declare condition: ConditionData | null;
  /** Profile ids: when the condition holds, and when it doesn't. */
  declare truth: string;
  declare falsity: string;

  constructor(raw?: object | string | null) {
    super(raw, 'expression');
  }

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    const { statement } = this;
    this.condition = null;
    this.truth = this.falsity = '';
    if (!statement) return;
    const between = (open: string, close: string): string => {
      const start = statement.indexOf(open) + 1;
      const end = statement.indexOf(close, start);
      return start && end >= 0 ? statement.slice(start, end) : '';
    };
    this.condition = new ConditionData(between('(', ')'));
    this.truth = between('?', ':');
    this.falsity = statement.slice(statement.lastIndexOf(':') + 1).trim();
  }
}
