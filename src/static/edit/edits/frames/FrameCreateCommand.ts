import type { ProductData } from '@edit/catalog/products/ProductData';
import { FrameUtil } from '@edit/document/frames/FrameUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { Geom2DUtil } from '@edit/geometry/plane/Geom2DUtil';
import type { Shape2D } from '@edit/geometry/plane/Shape2D';
import { runLoads } from '@edit/server/runLoads';
import { FrameListLoadDataCommand } from '@edit/server/schemes/FrameListLoadDataCommand';
import { DockUtil } from './DockUtil';
import { FrameAddCommand } from './FrameAddCommand';

/**
 * Gives a new plan its first frame along an outline that was measured on site. The frame belongs to the new plan, so
 * that it can't be undone. Without a design that fits the outline there is none.
 */
export class FrameCreateCommand extends DWCommand {
  /** @param shape in the coordinates of the site */
  constructor(readonly shape: Shape2D) {
    super({ sync: false, revokable: false });
  }

  override async processExecute(): Promise<void> {
    const product = this.config.product.data;
    if (!product) return;
    if (!product.framesSetted) await runLoads([new FrameListLoadDataCommand(product)]);
    this.createFrame(product);
  }

  createFrame({ frames }: ProductData): void {
    const scheme = FrameUtil.findAppropriateScheme(this.shape, frames ?? []);
    if (!scheme) return;
    const outline = this.shape.clone();
    Geom2DUtil.move(outline, this.config.dataOffSetX, this.config.dataOffSetY);
    new FrameAddCommand(scheme, null, DockUtil.FREE, true, outline).execute();
  }
}
