import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { H5Sprite } from '../canvas/H5Sprite';

const COLOR = 0x1890ff;

/** A grip by which a part or a corner is dragged: a dot with a white edge and a halo. */
export class CircleHandle extends H5Sprite {
  /** What is seen best of it. */
  static readonly DOT = new Rectangle(-12, -12, 24, 24);

  /** The view that it moves. */
  target: object | null = null;

  constructor() {
    super();
    CircleHandle.draw(this);
  }

  static draw(surface: H5Sprite): void {
    surface.circle(0, 0, 20).fill({ color: COLOR, alpha: 0.1 });
    surface.circle(0, 0, 12).fill(0xffffff); // else it vanishes on dark bars, and on selected ones
    surface.circle(0, 0, 10).fill(COLOR);
  }
}
