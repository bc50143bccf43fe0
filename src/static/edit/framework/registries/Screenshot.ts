import type { Matrix } from '@edit/geometry/plane/Matrix';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';

/** A picture of the sketch. */
export interface Screenshot {
  /** PNG as a data address. It comes later, and shows the sketch as it was. */
  readonly img: Promise<string>;
  /** The whole picture, in pixels. */
  readonly clip: Rectangle;
  /** From the sketch, in mm, to the picture. */
  readonly matrix: Matrix;
}
