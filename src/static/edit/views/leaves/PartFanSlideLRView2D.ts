import { PartFanSlideView2D } from './PartFanSlideView2D';

/** Slides both ways. */
export class PartFanSlideLRView2D extends PartFanSlideView2D {
  protected readonly way = 0;
}
