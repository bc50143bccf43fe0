import type { ProductData } from '@edit/catalog/products/ProductData';
import type { Command } from '@edit/framework/commands/Command';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { QueueEvent } from '@edit/framework/events/QueueEvent';
import { LoadingDisplayCommand } from '@edit/framework/session/LoadingDisplayCommand';
import { NavigatorListType } from '@edit/framework/session/NavigatorListType';
import { CornerListLoadDataCommand } from '@edit/server/loaders/CornerListLoadDataCommand';
import { FrameListLoadDataCommand } from '@edit/server/loaders/FrameListLoadDataCommand';
import { LeafListLoadDataCommand } from '@edit/server/loaders/LeafListLoadDataCommand';
import { StickListLoadDataCommand } from '@edit/server/loaders/StickListLoadDataCommand';

const { FRAME, ACTIVE, CORNER } = NavigatorListType;

/** The catalog beside the canvas, from which parts are added. */
export class NavigatorLogic extends DWLogic {
  /**
   * Shows the open tab with what there is now.
   * @param load first loads what it still lacks
   */
  switchTab(_index = 0, load = true): void {
    const { navigator } = this.views;
    if (!navigator) return;
    const { type } = navigator.selectedItem;
    if (load) this.loadProductDetail(this.config.product.data, type);
    const { queue } = this.presenter;
    if (!queue.executing) return navigator.updateData(type);
    const show = (): void => {
      queue.removeEventListener(QueueEvent.QUEUE_END, show);
      this.logics.design.displayLoading(false);
      navigator.updateData(type);
    };
    queue.addEventListener(QueueEvent.QUEUE_END, show);
  }

  /**
   * Loads the product's designs for a tab, each list once.
   * @param queued false loads them beside the commands that run, unseen by the user
   */
  loadProductDetail(product: ProductData | null, type: string = FRAME, queued = true): void {
    const loads = product ? missing(product, type) : [];
    if (!loads.length) return;
    const steps = queued ? [new LoadingDisplayCommand(true), ...loads, new LoadingDisplayCommand(false)] : loads;
    for (const step of steps) this.execute(step, queued);
  }

  /** After something was added: nothing is highlighted any more. */
  clearSelected(): void {
    this.views.navigator?.cleanSelected();
  }
}

function missing(product: ProductData, type: string): Command[] {
  const loads: Command[] = [];
  if (type === FRAME && !product.framesSetted) loads.push(new FrameListLoadDataCommand(product));
  if (type === FRAME && !product.sticksSetted) loads.push(new StickListLoadDataCommand(product));
  if ((type === FRAME || type === ACTIVE) && !product.leafsSetted) loads.push(new LeafListLoadDataCommand(product));
  const { bom } = product;
  if (type === CORNER && bom && !bom.cornersSetted) loads.push(new CornerListLoadDataCommand(bom, 3));
  return loads;
}
