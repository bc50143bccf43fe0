/*
 * Hands the sums of a sheet or a single line to PriceSumUtil, and applies discounts and rounding
 * to the sheet of the current plan. Callers pass the calc methods their sheet or line; the
 * discount and rounding methods go through change instead, which runs a step on each line in view
 * and then asks for the total amount. Without a plan or its price sheet, these do nothing.
 */
import type { PriceData } from '@edit/document/plan/PriceData';
import type { PriceItemData } from '@edit/document/plan/PriceItemData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { MathUtil } from '@edit/geometry/MathUtil';
import { hasMarkup } from '@edit/quotation/price/hasMarkup';
import { PriceSumUtil } from '@edit/quotation/price/PriceSumUtil';

/**
 * The sums of a price sheet. A sheet is for the customer, or on the platform also one for the store; only the customer's
 * has the store's own mark-up and discounts.
 */
export class PriceSums extends DWLogic {
  /** For a sheet just made: the mark-up is multiplied in. */
  calculate(sheet: PriceData, forStore = false): void {
    PriceSumUtil.calculate(sheet, hasMarkup(forStore));
  }

  calcItems(sheet: PriceData, forStore = false): void {
    PriceSumUtil.calcItems(sheet, hasMarkup(forStore));
  }

  calcPriceItem(line: PriceItemData, forStore = false): void {
    PriceSumUtil.calcPriceItem(line, hasMarkup(forStore));
  }

  calcUnivalent(line: PriceItemData, forStore = false): void {
    PriceSumUtil.calcUnivalent(line, hasMarkup(forStore));
  }

  calcPrice(line: PriceItemData, forStore = false): void {
    PriceSumUtil.calcPrice(line, hasMarkup(forStore));
  }

  calcAmount(line: PriceItemData, forStore = false): void {
    PriceSumUtil.calcAmount(line, hasMarkup(forStore));
  }

  calcTotal(sheet: PriceData): void {
    PriceSumUtil.calcTotal(sheet);
  }

  calcTotalPrice(sheet: PriceData): void {
    PriceSumUtil.calcTotalPrice(sheet);
  }

  calcTotalCost(sheet: PriceData): void {
    PriceSumUtil.calcTotalCost(sheet);
  }

  calcTotalAmount(sheet: PriceData): void {
    PriceSumUtil.calcTotalAmount(sheet);
  }

  // --- discounts and rounding of the whole sheet ---

  updateCVNDisount(factor: number): void {
    // The sheet keeps the factor as well as its lines; updateERPDisount writes to lines only.
    if (this.plan?.price) this.plan.price.tmpDiscount = factor;
    this.change((line) => {
      line.tmpDiscount = factor;
      // Leaves out forStore, so the line counts as the customer's.
      this.calcAmount(line);
    });
  }

  updateERPDisount(factor: number): void {
    this.change((line) => {
      // Lines not on sale keep both their discount and their amount.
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
    // Comes last, because change asks only for the total amount, not for the total price.
    if (this.plan?.price) this.calcTotalPrice(this.plan.price);
  }

  sumERPDisount(): void {
    this.change((line) => {
      this.calcAmount(line);
      // Rounds down, not to the nearest: 99.9 becomes 99, and -0.5 becomes -1.
      line.amount = Math.floor(line.amount);
    });
  }

  private change(work: (line: PriceItemData) => void): void {
    const sheet = this.plan?.price;
    if (!sheet) return;
    sheet.itemsInView.forEach(work);
    // Runs once, after the last line, so that the total follows the new amounts.
    this.calcTotalAmount(sheet);
  }
}
