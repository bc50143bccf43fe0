import { flag, num, record, text } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { MathUtil } from '@edit/geometry/MathUtil';
import { SerialData } from '../graph/SerialData';
import { ProjectUtil } from './ProjectUtil';

const cents = (value: unknown): number => MathUtil.float(value as number, 2);

/** A line of the price sheet: made from a price item of the catalog, or added by hand. */
export class PriceItemData extends record(SerialData, {
  /** The user has removed the line, which the catalog would bring back. */
  deleted: flag('deleted'),
  /** The frame or corner post that it counts for. */
  hostID: text('hostID'),
  /** Module number of the part that the line is for. */
  bale: text('bale'),
  /** A PriceItemType. */
  type: num('type'),
  typeName: text('typeName'),
  label: text('label'),
  univalentFormula: text('univalentFormula'),
  countFormula: text('countFormula'),
  priceFormula: text('priceFormula'),
  discountFormula: text('discountFormula'),
  univalent: num('univalent'),
  count: num('count'),
  /** As computed, before rounding. */
  cost: num('cost', 0),
  /** It may be discounted. */
  isSale: flag('isSale'),
  discount: num('discount', 1),
  magnification: num('magnification', 1),
  isCustom: flag('isCustom'),
  univalentModified: flag('univalentModified'),
}) {
  declare selected: boolean;
  /** Tells which shown line belongs to which of all lines. */
  declare code: string;

  constructor(raw?: object | string | null) {
    super(raw, 'priceItem');
  }

  protected override __initProp(): void {
    super.__initProp();
    this.selected ??= false;
    this.code ??= '';
  }

  get hostBale(): string {
    return (this.getProperty('hostBale') as string) || ProjectUtil.retrieveMainBale();
  }

  set hostBale(value: string) {
    this.setProperty('hostBale', value);
  }

  /** Before discounts. */
  get price(): number {
    return cents(this.getProperty('price', 'number', 0));
  }

  set price(value: number) {
    this.setProperty('price', value);
  }

  /** After discounts. */
  get amount(): number {
    return cents(this.getProperty('amount', 'number', 0));
  }

  set amount(value: number) {
    this.setProperty('amount', value);
  }

  /** Set by hand. */
  get tmpDiscount(): number {
    return cents(this.getProperty('tmpDiscount', 'number', 1));
  }

  set tmpDiscount(value: number) {
    this.setProperty('tmpDiscount', value);
  }

  /** A line of one's own may have an amount only. */
  get hasUnivalent(): boolean {
    return this.hasProperty('univalent') && !Number.isNaN(this.univalent);
  }

  get hasCount(): boolean {
    return this.hasProperty('count') && !Number.isNaN(this.count);
  }

  override toJSONObject(): JsonMap {
    const { hasUnivalent, hasCount, univalent, count, price, amount, hostBale } = this;
    const stored = super.toJSONObject();
    const hostID = stored.hostID || ProjectUtil.retrieveMainFrame()?.id;
    return {
      ...stored,
      univalent: hasUnivalent ? univalent : null,
      count: hasCount ? count : null,
      price,
      amount,
      hostBale,
      ...(hostID && { hostID }),
    };
  }
}
