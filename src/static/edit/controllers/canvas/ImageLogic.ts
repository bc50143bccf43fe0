import { PartImageData } from '@edit/document/parts/PartImageData';
import { ImageAddCommand } from '@edit/edits/pictures/ImageAddCommand';
import { ImageChangeCommand } from '@edit/edits/pictures/ImageChangeCommand';
import { ImageDelCommand } from '@edit/edits/pictures/ImageDelCommand';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { UIDUtil } from '@edit/framework/utils/UIDUtil';

type Change = ConstructorParameters<typeof ImageChangeCommand>;

/** Pictures on the sketch. */
export class ImageLogic extends DWLogic {
  /** Takes over what the user has done with the handles around a picture. */
  imageChange(view: Change[0] | null, change: Change[1]): void {
    if (view) this.execute(new ImageChangeCommand(view, change));
  }

  /**
   * @param source as a data address: the plan keeps the picture with it
   * @param sourceType "1" for marks in front of the design, "2" for photos behind it
   */
  addImage(source: string, sourceType: string): void {
    const image = new PartImageData({ id: UIDUtil.generate(), sourceType });
    image.source = image.imageUrl = source;
    this.execute(new ImageAddCommand(image));
  }

  /** @param image by default the selected one */
  delImage(image: PartImageData | null = null): void {
    const picked = image ?? this.config.select.selectedItems[0];
    if (picked instanceof PartImageData) this.execute(new ImageDelCommand(picked));
  }
}
