import type { PointLike } from '@edit/geometry/plane/Point';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import type { CTTextField } from '../canvas/CTTextField';

/** A text that makes way for what ranks above it. Only what is drawn of it moves, never the place that its record keeps. */
export interface MovableText {
  readonly txt: CTTextField;
  /** How far it stands from its own place, in mm. */
  readonly moved: PointLike;
  /** Where it may stand: moves from its own place, the nearest first. @param home the box that it takes up there */
  ways(home: Rectangle): Iterable<PointLike>;
  /** Whether a box that covers nothing suits it. */
  suits?(box: Rectangle): boolean;
  /** Lets it read from top to bottom, or as it was drawn. @returns false when that is no help */
  turn?(upright: boolean): boolean;
  /** It may stand on the lines of the drawing. */
  readonly onDrawing?: boolean;
  /** Left free between it and any line, as a share of its height. */
  readonly air?: number;
  /** @param by from its own place; null leaves it out */
  makeWay(by: PointLike | null): void;
}

/** To each side. Damaged plans may have panes without end. */
export const MOST_STEPS = 60;

/** Steps to both sides, from none on. @param most how far */
export function* toAndFro(step: number, most: number): Generator<number> {
  yield 0;
  for (let i = 1; i <= MOST_STEPS && i * step <= most; i++) {
    yield i * step;
    yield -i * step;
  }
}
