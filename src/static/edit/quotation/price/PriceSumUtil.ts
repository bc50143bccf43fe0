import type { PriceData } from '@edit/document/plan/PriceData';
import type { PriceItemData } from '@edit/document/plan/PriceItemData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';

const cents = (value: number): number => MathUtil.float(value, 2);
const sum = (lines: readonly PriceItemData[], amount: (line: PriceItemData) => number): number =>
  cents(lines.reduce((total, line) => total + amount(line), 0));

/**
 * All arithmetic on a price sheet. A sheet that is marked up is the platform's for the customer: the store's own mark-up
 * and discounts count in it.
 */
export class PriceSumUtil extends NoInstance {
  /** For a sheet just made: the mark-up is multiplied in. */
  static calculate(sheet: PriceData, markedUp: boolean): void {
    PriceSumUtil.calcItems(sheet, markedUp);
    PriceSumUtil.calcTotal(sheet);
  }

  /**
   * Brings back an earlier sheet, with the lines that the user has added to the present one.
   * @param hosts the frames and corner posts that the plan is about now: lines of others are left out
   */
  static resume(former: PriceData, present: PriceData | null, hosts: readonly string[]): PriceData {
    const own = present?.itemsInView.filter(({ isCustom }) => isCustom) ?? [];
    const given = former.itemsInView.filter(({ hostID, isCustom }) => !isCustom && hosts.includes(hostID));
    former.itemsInView = [...given, ...own];
    PriceSumUtil.calcTotalPrice(former);
    PriceSumUtil.calcTotalAmount(former);
    return former;
  }

  static calcItems(sheet: PriceData, markedUp: boolean): void {
    for (const line of sheet.itemsInView) PriceSumUtil.calcPriceItem(line, markedUp);
  }

  static calcPriceItem(line: PriceItemData, markedUp: boolean): void {
    PriceSumUtil.calcUnivalent(line, markedUp);
    PriceSumUtil.calcPrice(line, markedUp);
    PriceSumUtil.calcAmount(line, markedUp);
  }

  static calcUnivalent(line: PriceItemData, markedUp: boolean): void {
    if (markedUp && line.hasUnivalent) line.univalent = cents(line.univalent * line.magnification);
  }

  static calcPrice(line: PriceItemData, markedUp: boolean): void {
    if (markedUp) line.price = cents(line.price * line.magnification);
  }

  static calcAmount(line: PriceItemData, markedUp: boolean): void {
    const { price, tmpDiscount, discount, isSale } = line;
    if (markedUp) line.amount = cents(price * tmpDiscount);
    else line.amount = isSale ? cents(price * discount) : price;
  }

  static calcTotal(sheet: PriceData): void {
    PriceSumUtil.calcTotalPrice(sheet);
    PriceSumUtil.calcTotalCost(sheet);
    PriceSumUtil.calcTotalAmount(sheet);
  }

  static calcTotalPrice(sheet: PriceData): void {
    sheet.price = sum(sheet.itemsInView, ({ price }) => price);
  }

  /** Of what the catalog asks for, whether it is shown or not. */
  static calcTotalCost(sheet: PriceData): void {
    const lines = sheet.items.filter(({ price }) => price > 0);
    sheet.cost = sum(lines, ({ price, isSale, discount }) => (isSale ? price * discount : price));
  }

  static calcTotalAmount(sheet: PriceData): void {
    sheet.amount = sum(sheet.itemsInView, ({ amount }) => amount);
  }
}
