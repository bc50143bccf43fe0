import type { PartImageData } from '@edit/document/parts/PartImageData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { DesignConsts } from '@edit/framework/session/DesignConsts';

/** New pictures don't hide each other, in mm. */
const SPREAD = 500;

/** Puts a picture onto the sketch, near its middle, with the handles around it. */
export class ImageAddCommand extends DWCommand {
  constructor(private readonly data: PartImageData) {
    super();
  }

  override processExecute(): void {
    const { data, logics, plan } = this;
    const { x, y } = DesignConsts.SKETCH_CENTER;
    data.matrix = { a: 1, b: 0, c: 0, d: 1, tx: x + SPREAD * Math.random(), ty: y + SPREAD * Math.random() };
    PartUtil.createImageView(data);
    plan!.images.set(data.id, data);
    logics.sketch.updateImages(data);
  }
}
