import { MathUtil } from '@edit/geometry/MathUtil';
import type { Point } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import type { Vector2D } from '@edit/geometry/plane/Vector2D';

const QUARTER = Math.PI / 2;

/** A measured line's two extension lines with the dimension line between them. */
export interface RulerShape {
  /** Nearest to what is measured. */
  readonly feet: readonly [Point, Point];
  /** Ends of the dimension line. */
  readonly ends: readonly [Point, Point];
  readonly tips: readonly [Point, Point];
}

/**
 * @param direct side on which the extension lines stand: 1 is a quarter turn further than the line, as seen on screen
 * @param offset of the whole away from the line, against the extension lines for a direct of 1
 * @param thickness of the band that the ruler takes up
 */
export function rulerShape(line: Vector2D, direct: -1 | 1, offset: number, thickness: number): RulerShape {
  const away = line.angle + QUARTER * direct;
  const at = (distance: number): [Point, Point] => [
    Point2DUtil.offset(line.start, away, distance),
    Point2DUtil.offset(line.end, away, distance),
  ];
  const foot = -direct * offset;
  return { feet: at(foot), ends: at(foot + thickness / 2), tips: at(foot + thickness) };
}

/** In degrees, for a text along a line: never upside down. Upright lines are read from the bottom up or down as drawn. */
export function readableAngle(radians: number): number {
  const angle = MathUtil.float(MathUtil.moduloAngle(MathUtil.radianToAngle(radians)), 3);
  return angle > 90 && angle < 270 ? MathUtil.moduloAngle(angle + 180) : angle;
}
