import type { ProductData } from '@edit/catalog/products/ProductData';
import type { SchemeData } from '@edit/catalog/resources/SchemeData';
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

  /** Starts adding what was clicked in the catalog. */
  navigate(item: SchemeData): void {
    this.notBuilt('navigate');
  }

  /** Ends whatever the user is about to add. */
  clearAdd(): void {
    this.notBuilt('clearAdd');
  }

  /** @param kind 0 for a free wall, 1 for one beside a frame */
  addWall(kind: number): void {
    this.notBuilt('addWall');
  }

  /** For a mullion that was clicked twice. */
  addEquipartition(item: SchemeData): void {
    this.notBuilt('addEquipartition');
  }

  /** For a fixed light that was clicked twice. */
  autoFill(item: SchemeData): void {
    this.notBuilt('autoFill');
  }

  /** Loads the lists of the open tab anew. */
  updateTap(): void {
    this.notBuilt('updateTap');
  }

  /** Remembers what was clicked last. */
  navigatorItemSelected(event: { readonly target: unknown }, partType: string, navigatorID: string): void {
    this.notBuilt('navigatorItemSelected');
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
