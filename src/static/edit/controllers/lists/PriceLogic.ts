/*
 * Each method here hands its own name to the inherited `notBuilt` and does nothing else: no
 * argument is read, no price, line or sheet is changed, and nothing is returned. The class holds
 * no state of its own, so the calls don't depend on each other or on any order. The defaults
 * (`state`, `line`, `forStore`) only let callers leave those arguments out.
 */
import { DWLogic } from '@edit/framework/commands/DWLogic';
import type { PriceData } from '@edit/quotation/PriceData';
import type { PriceItemData } from '@edit/quotation/PriceItemData';

/** The price panel. */
export class PriceLogic extends DWLogic {
  displayView(visible: boolean): void {
    this.notBuilt('displayView');
  }

  exportPrice(): void {
    this.notBuilt('exportPrice');
  }

  displayDiscount(visible: boolean, state = 's1', line: PriceItemData | null = null): void {
    this.notBuilt('displayDiscount');
  }

  /** @param state "add" or "edit" */
  displayPriceItemERP(visible: boolean, state = 'add', line: PriceItemData | null = null): void {
    this.notBuilt('displayPriceItemERP');
  }

  delPriceItem(lines: readonly PriceItemData[]): void {
    this.notBuilt('delPriceItem');
  }

  /** @param forStore works on the sheet that the store pays by */
  calculate(sheet: PriceData, forStore = false): void {
    this.notBuilt('calculate');
  }

  calcAmount(line: PriceItemData, forStore = false): void {
    this.notBuilt('calcAmount');
  }

  calcTotalPrice(sheet: PriceData): void {
    this.notBuilt('calcTotalPrice');
  }

  calcTotalAmount(sheet: PriceData): void {
    this.notBuilt('calcTotalAmount');
  }

  updateCVNDisount(factor: number): void {
    this.notBuilt('updateCVNDisount');
  }

  updateERPDisount(factor: number): void {
    this.notBuilt('updateERPDisount');
  }

  orderCombox(rule: string): void {
    this.notBuilt('orderCombox');
  }
}
