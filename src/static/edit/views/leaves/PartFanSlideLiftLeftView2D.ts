import { PartFanSlideView2D } from './PartFanSlideView2D';

/** Lifted and slid from the left. */
export class PartFanSlideLiftLeftView2D extends PartFanSlideView2D {
  protected readonly way = 1;
  protected override readonly lifted = true;
}
