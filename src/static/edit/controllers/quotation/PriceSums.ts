import type { PriceData } from '@edit/document/plan/PriceData';
import type { PriceItemData } from '@edit/document/plan/PriceItemData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { RunMode } from '@edit/framework/session/RunMode';
import { MathUtil } from '@edit/geometry/MathUtil';

const cents = (value: number): number => MathUtil.float(value, 2);
const sum = (lines: readonly PriceItemData[], amount: (line: PriceItemData) => number): number =>
  cents(lines.reduce((total, line) => total + amount(line), 0));

/**
 * All arithmetic on a price sheet. A sheet is for the customer, or on the platform also one for the store; only the
 * customer's has the store's own mark-up and discounts.
 */
export class PriceSums extends DWLogic {
  protected hasMarkup(forStore: boolean): boolean {
    return this.config.runMode === RunMode.CVN && !forStore;
  }

  /** For a sheet just made: the mark-up is multiplied in. */
  calculate(sheet: PriceData, forStore = false): void {
    this.calcItems(sheet, forStore);
    this.calcTotal(sheet);
  }

  calcItems(sheet: PriceData, forStore = false): void {
    for (const line of sheet.itemsInView) this.calcPriceItem(line, forStore);
  }

  calcPriceItem(line: PriceItemData, forStore = false): void {
    this.calcUnivalent(line, forStore);
    this.calcPrice(line, forStore);
    this.calcAmount(line, forStore);
  }

  calcUnivalent(line: PriceItemData, forStore = false): void {
    if (this.hasMarkup(forStore) && !Number.isNaN(line.univalent))
      line.univalent = cents(line.univalent * line.magnification);
  }

  calcPrice(line: PriceItemData, forStore = false): void {
    if (this.hasMarkup(forStore)) line.price = cents(line.price * line.magnification);
  }

  calcAmount(line: PriceItemData, forStore = false): void {
    const { price, tmpDiscount, discount, isSale } = line;
    if (this.hasMarkup(forStore)) line.amount = cents(price * tmpDiscount);
    else line.amount = isSale ? cents(price * discount) : price;
  }

  calcTotal(sheet: PriceData): void {
    this.calcTotalPrice(sheet);
    this.calcTotalCost(sheet);
    this.calcTotalAmount(sheet);
  }

  calcTotalPrice(sheet: PriceData): void {
    sheet.price = sum(sheet.itemsInView, ({ price }) => price);
  }

  /** Of what the catalog asks for, whether it is shown or not. */
  calcTotalCost(sheet: PriceData): void {
    const lines = sheet.items.filter(({ price }) => price > 0);
    sheet.cost = sum(lines, ({ price, isSale, discount }) => (isSale ? price * discount : price));
  }

  calcTotalAmount(sheet: PriceData): void {
    sheet.amount = sum(sheet.itemsInView, ({ amount }) => amount);
  }

  // --- discounts and rounding of the whole sheet ---

  updateCVNDisount(factor: number): void {
    this.change((line) => {
      line.tmpDiscount = factor;
      this.calcAmount(line);
    });
  }

  updateERPDisount(factor: number): void {
    this.change((line) => {
      if (!line.isSale) return;
      line.discount = factor;
      this.calcAmount(line);
    });
  }

  roundDisount(isRound = false): void {
    this.change((line) => {
      this.calcAmount(line);
      if (isRound) line.amount = MathUtil.float(line.amount, 0);
    });
    if (this.plan?.price) this.calcTotalPrice(this.plan.price);
  }

  sumERPDisount(): void {
    this.change((line) => {
      this.calcAmount(line);
      line.amount = Math.floor(line.amount);
    });
  }

  private change(work: (line: PriceItemData) => void): void {
    const sheet = this.plan?.price;
    if (!sheet) return;
    sheet.itemsInView.forEach(work);
    this.calcTotalAmount(sheet);
  }
}
