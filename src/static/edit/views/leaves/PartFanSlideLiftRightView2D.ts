import { PartFanSlideView2D } from './PartFanSlideView2D';

/** Lifted and slid from the right. */
export class PartFanSlideLiftRightView2D extends PartFanSlideView2D {
  protected readonly way = -1;
  protected override readonly lifted = true;
}
