import { BaseData } from '@edit/framework/records/BaseData';
import { formulaText } from '@edit/framework/records/formulaText';
import { num, record, text } from '@edit/framework/records/record';

/** How far a design may go: a condition, and what happens when it holds. */
export class QuotationLimitData extends record(BaseData, {
  /** 1 allowed, 2 allowed with a warning, 0 refused. */
  allow: num('is_allow', 1),
  /** What the user reads. */
  notice: text('notice_words'),
}) {
  constructor(raw?: object | string | null) {
    super(raw, 'quotationLimit');
  }

  get formula(): string {
    return formulaText(this, 'formula');
  }
}
