import { PartFanSlideView2D } from './PartFanSlideView2D';

/** Slides when pushed from the right. */
export class PartFanSlideRightView2D extends PartFanSlideView2D {
  protected readonly way = -1;
}
