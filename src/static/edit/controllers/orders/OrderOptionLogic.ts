import type { OrderOptionData } from '@edit/document/parts/OrderOptionData';
import { DWLogic } from '@edit/framework/commands/DWLogic';

/** Options of an order. */
export class OrderOptionLogic extends DWLogic {
  /** Options that depend on it are reset. */
  changeOption(option: OrderOptionData, value: string): void {
    this.notBuilt('changeOption');
  }
}
