import { PartFanSlideView2D } from './PartFanSlideView2D';

/** Slides when pushed from the left. */
export class PartFanSlideLeftView2D extends PartFanSlideView2D {
  protected readonly way = 1;
}
