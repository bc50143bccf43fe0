import type { PointLike } from '@edit/geometry/plane/Point';

/** Where a drawing lies in its window: its zoom, and its upper left corner in pixels. */
export interface ViewPlace {
  readonly scale: number;
  readonly x: number;
  readonly y: number;
}

/** What holds a view while it is moved by hand: one pointer, or the middle of two. All is measured from the start. */
export class Grasp {
  /**
   * @param start the pointer or the middle, in the window
   * @param distance of two pointers
   */
  constructor(
    private readonly view: ViewPlace,
    readonly start: PointLike,
    private distance = 0,
  ) {}

  /** The zoom that two pointers ask for once they are so far apart. */
  zoomAt(distance: number): number {
    this.distance ||= distance; // both fingers began on one spot
    return this.view.scale * (this.distance ? distance / this.distance : 1);
  }

  /** The view when what was held lies at another point of the window, at another zoom. */
  viewAt({ x, y }: PointLike, scale = this.view.scale): ViewPlace {
    const { start, view } = this;
    const ratio = scale / view.scale;
    return { scale, x: x - (start.x - view.x) * ratio, y: y - (start.y - view.y) * ratio };
  }
}
