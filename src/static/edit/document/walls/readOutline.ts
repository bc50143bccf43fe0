import { Logger } from '@edit/framework/messages/Logger';
import { Arc2D } from '@edit/geometry/plane/Arc2D';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Shape2D } from '@edit/geometry/plane/Shape2D';
import { Vector2D } from '@edit/geometry/plane/Vector2D';

/** One side of a measured outline: its ends, and of an arc also the centre and whether it runs clockwise. */
export type RawSection = readonly [PointLike, PointLike] | readonly [PointLike, PointLike, PointLike, boolean];

/** An outline as sites send it, in mm; none for sides that don't close. */
export function readOutline(sections: readonly RawSection[]): Shape2D | null {
  try {
    return new Shape2D(
      sections.map(([start, end, center, clockwise]) =>
        center ? new Arc2D(start, end, center, Boolean(clockwise)) : new Vector2D(start, end),
      ),
    );
  } catch (error) {
    Logger.log(error);
    return null;
  }
}
