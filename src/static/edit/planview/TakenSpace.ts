import type { PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Polygon2D } from '@edit/geometry/plane/Polygon2D';
import { Polygon2DUtil } from '@edit/geometry/plane/Polygon2DUtil';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { cornersOf, type Figure, isLettering } from './Figure';

/** How far a text moves at once that lies on something else, in px of the picture. */
const STEP = 6;
/** Left free on each side of a text, in letters: else two names read as one. */
const AIR = 0.5;

interface Place {
  readonly outline: Polygon2D;
  readonly box: Rectangle;
}

/** Where texts can't stand, in coordinates of the whole drawing. */
export class TakenSpace {
  private readonly places: Place[] = [];
  private readonly step: number;

  /** @param pixel of the picture, in mm */
  constructor(pixel: number) {
    this.step = STEP * pixel;
  }

  take(points: readonly PointLike[]): void {
    this.places.push(placeOf(points));
  }

  /**
   * Moves a text in a direction until it stands alone, and keeps its place for it.
   * @param aside takes also places beside that way, when they are nearer
   */
  settle(text: Figure, angle: number, aside = false): void {
    if (!text.visible) return;
    const start = { x: text.x, y: text.y };
    const moves = (distance: number) => (aside ? around(distance) : [[distance, 0] as const]);
    for (let distance = 0; ; distance++)
      for (const [away, along] of moves(distance)) {
        const way = Point2DUtil.offset(start, angle, away * this.step);
        text.moveTo(Point2DUtil.offset(way, angle + Math.PI / 2, along * this.step));
        if (!this.isTaken(placeOf(lettersOf(text, AIR)))) return this.take(lettersOf(text));
      }
  }

  private isTaken({ box, outline }: Place): boolean {
    return this.places.some(
      (other) =>
        box.left < other.box.right &&
        box.right > other.box.left &&
        box.top < other.box.bottom &&
        box.bottom > other.box.top &&
        Polygon2DUtil.nexus(outline, other.outline) !== 0,
    );
  }
}

/** Steps away and to either side, the longer of which is so many; straight ones first. */
function around(distance: number): (readonly [away: number, along: number])[] {
  const rows = Array.from({ length: distance + 1 }, (_, i) => i);
  const sides = rows.slice(0, -1).flatMap((away) => [[away, -distance] as const, [away, distance] as const]);
  const front = rows.flatMap((along) => [[distance, along] as const, ...(along ? [[distance, -along] as const] : [])]);
  return [...front, ...sides].sort((a, b) => Math.hypot(...a) - Math.hypot(...b));
}

/** Corners of its text, as it lies in the drawing. @param air on each side, in letters */
const lettersOf = (figure: Figure, air = 0): PointLike[] =>
  figure.shapes
    .filter(isLettering)
    .flatMap((text) => cornersOf(text, air))
    .map((corner) => figure.matrix.apply(corner));

function placeOf(points: readonly PointLike[]): Place {
  const outline = new Polygon2D(points);
  return { outline, box: Polygon2DUtil.bounds(outline) };
}
