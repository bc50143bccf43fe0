import type { PointLike } from '@edit/geometry/plane/Point';
import { CTLabel } from '@edit/views/canvas/CTLabel';
import { H5Sprite } from '@edit/views/canvas/H5Sprite';

/** A marked point with its name. */
export class TrackPoint extends H5Sprite {
  private readonly txt = new CTLabel();

  constructor() {
    super();
    this.eventMode = 'none';
    this.circle(0, 0, 3).fill(0x000000);
    this.txt.position.set(8, 11);
    this.addChild(this.txt);
  }

  set text(value: string) {
    this.txt.text = value;
  }

  set pos({ x, y }: PointLike) {
    this.position.set(x, y);
  }
}
