import type { Rectangle } from '@edit/geometry/plane/Rectangle';

interface Box {
  readonly left: number;
  readonly right: number;
  readonly width: number;
  readonly height: number;
}

/** The middle of a sash, in which small symbols lie. */
export function quarterBox({ left, width, height }: Rectangle): Box {
  return { left: left + width * 0.375, right: left + width * 0.625, width: width / 4, height: height / 4 };
}
