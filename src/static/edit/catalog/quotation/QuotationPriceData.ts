import { BaseData } from '@edit/framework/records/BaseData';
import { formulaText } from '@edit/framework/records/formulaText';
import { flag, num, record, text } from '@edit/framework/records/record';

/** A price item of a template: formulas that yield a line of the price sheet. */
export class QuotationPriceData extends record(BaseData, {
  label: text('item_name'),
  /** A PriceItemType. */
  type: num('item_id'),
  typeName: text('itemTypeName'),
  /** The kind of part it belongs to. */
  partType: text('type'),
  /** The line may be discounted. */
  discount: flag('discount'),
  /** Rounding of the line's price: 1 whole, 3 as computed, else two decimals. */
  amount_getints: num('amount_getint', 2),
}) {
  constructor(raw?: object | string | null) {
    super(raw, 'quotationPrice');
  }

  get formulaUnivalent(): string {
    return formulaText(this, 'price');
  }

  get formulaCount(): string {
    return formulaText(this, 'area');
  }

  /** May use the words univalent and count. */
  get formulaPrice(): string {
    return formulaText(this, 'sum');
  }

  get formulaDiscount(): string {
    return formulaText(this, 'discountFormula');
  }
}
