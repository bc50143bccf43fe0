import type { PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Polygon2D } from '@edit/geometry/plane/Polygon2D';
import { Polygon2DUtil } from '@edit/geometry/plane/Polygon2DUtil';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { cornersOf, type Figure, isLettering } from './Figure';

/** How far a text moves at once that lies on something else, in mm. */
const STEP = 100;

interface Place {
  readonly outline: Polygon2D;
  readonly box: Rectangle;
}

/** Where texts can't stand, in coordinates of the whole drawing. */
export class TakenSpace {
  private readonly places: Place[] = [];

  take(points: readonly PointLike[]): void {
    this.places.push(placeOf(points));
  }

  takeTexts(figure: Figure): void {
    this.take(lettersOf(figure));
  }

  /** Moves a text in a direction until it stands alone, and keeps its place for it. */
  settle(text: Figure, angle: number): void {
    if (!text.visible) return;
    while (this.isTaken(placeOf(lettersOf(text)))) Object.assign(text, { ...Point2DUtil.offset(text, angle, STEP) });
    this.takeTexts(text);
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

/** Corners of its text, as it lies in the drawing. */
const lettersOf = (figure: Figure): PointLike[] =>
  figure.shapes
    .filter(isLettering)
    .flatMap(cornersOf)
    .map((corner) => figure.matrix.apply(corner));

function placeOf(points: readonly PointLike[]): Place {
  const outline = new Polygon2D(points);
  return { outline, box: Polygon2DUtil.bounds(outline) };
}
