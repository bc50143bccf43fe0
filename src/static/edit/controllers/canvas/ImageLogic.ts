import { DWLogic } from '@edit/framework/commands/DWLogic';
import { ImageChangeCommand } from '@edit/details/ImageChangeCommand';

type Change = ConstructorParameters<typeof ImageChangeCommand>;

/** Pictures on the sketch. */
export class ImageLogic extends DWLogic {
  /** Takes over what the user has done with the handles around a picture. */
  imageChange(view: Change[0] | null, change: Change[1]): void {
    if (view) this.execute(new ImageChangeCommand(view, change));
  }
}
