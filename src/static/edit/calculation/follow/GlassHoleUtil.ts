import { GlassHoleType } from '@edit/codes/GlassHoleType';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartGlassHoleData } from '@edit/document/fills/PartGlassHoleData';
import { ShapeUtil } from '@edit/document/profiles/ShapeUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Polygon2D } from '@edit/geometry/plane/Polygon2D';
import { Polygon2DUtil } from '@edit/geometry/plane/Polygon2DUtil';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { Shape2DUtil } from '@edit/geometry/plane/Shape2DUtil';
import { FillLayoutUtil } from '../layout/FillLayoutUtil';

/** What places a hole: a corner, and the distances of its centre from the sides, of which the corner says which count. */
export type HolePlace = Pick<PartGlassHoleData, 'position' | 'left' | 'right' | 'top' | 'bottom'>;

/** Digits of the stored distances. */
const DIGITS = 2;
/** The first place of a hole, as a share of the pane. */
const SHARE = 0.2;
/** Halvings on the way to the middle of a pane: a tenth of a millimetre on the largest one. */
const STEPS = 16;

/** Where the holes of a glass lie on the sketch, in mm. */
export class GlassHoleUtil extends NoInstance {
  /**
   * The rectangle that holes are measured from: the frame, or the pane as it is cut, which reaches into its bars. Where
   * the catalog has no edge material for these, the visible part of the pane.
   */
  static bounds(glass: PartGlassData | null, position: string): Rectangle {
    if (position.includes('框')) return glass?.frame?.area?.bounds ?? new Rectangle();
    if (!glass?.fan) return new Rectangle();
    const pane = FillLayoutUtil.retrieveCut(glass);
    if (pane) return ShapeUtil.calcLineRect(pane.sections);
    // Mullions inside a sash leave each pane a part of it.
    const isPiece = glass.superPart !== glass;
    return ShapeUtil.calcRect(
      isPiece ? ShapeUtil.getShapePointsFill(glass) : ShapeUtil.getShapePointsFan(glass.fan, true),
    );
  }

  /** Keeps the hole in its place when what it is measured in had another size before, in mm. */
  static scale(hole: PartGlassHoleData, oldWidth: number, oldHeight: number): void {
    const { width, height } = GlassHoleUtil.bounds(hole.part, hole.position);
    const scale = (distance: number, size: number, old: number): number =>
      old > 0 ? MathUtil.float((distance * size) / old, DIGITS) : distance;
    hole.left = scale(hole.left, width, oldWidth);
    hole.right = scale(hole.right, width, oldWidth);
    hole.top = scale(hole.top, height, oldHeight);
    hole.bottom = scale(hole.bottom, height, oldHeight);
  }

  static center(glass: PartGlassData | null, place: HolePlace): Point {
    const { left, top, right, bottom } = GlassHoleUtil.bounds(glass, place.position);
    const x = GlassHoleUtil.isLeft(place.position) ? left + place.left : right - place.right;
    const y = GlassHoleUtil.isTop(place.position) ? top + place.top : bottom - place.bottom;
    return new Point(x, y);
  }

  /** Without a known corner a hole is measured from the upper left one. */
  static isLeft(position: string): boolean {
    return !position.includes('右');
  }

  static isTop(position: string): boolean {
    return !position.includes('下');
  }

  /** Whether the pane can be drilled there; its rim belongs to it. */
  static holds(glass: PartGlassData, point: PointLike): boolean {
    if (!Number.isFinite(point.x) || !Number.isFinite(point.y)) return false;
    const pane = FillLayoutUtil.retrieveCut(glass);
    if (pane) return Shape2DUtil.nexusPoint(pane, point, DIGITS) >= 0;
    const seen = ShapeUtil.getShapePointsFill(glass);
    if (seen.length < 3) return false;
    const outline = new Polygon2D(seen);
    return (
      Polygon2DUtil.nexusPoint(outline, point) >= 0 || Polygon2DUtil.indexOfPointOnLine(outline, point, DIGITS) >= 0
    );
  }

  /** Whether the pane is wider and higher than the hole. One that reaches over its rim is a notch. */
  static hasRoom(glass: PartGlassData, hole: PartGlassHoleData): boolean {
    const pane = GlassHoleUtil.bounds(glass, GlassHoleType.GLASS_LEFT_TOP);
    const [halfWidth, halfHeight] = GlassHoleUtil.halves(hole);
    return pane.width > 2 * halfWidth && pane.height > 2 * halfHeight;
  }

  private static halves({ height, r, type, width }: PartGlassHoleData): readonly [number, number] {
    return type === 0 ? [r, r] : [width / 2, height / 2];
  }

  /** The distances that put a new hole a fifth into the pane, from each corner of the frame. */
  static firstPlace(glass: PartGlassData): Omit<HolePlace, 'position'> {
    const frame = glass.frame?.area?.bounds ?? new Rectangle();
    const { left, top, right, bottom, width, height } = glass.area?.bounds ?? frame;
    const round = (distance: number): number => MathUtil.float(distance, 1);
    return {
      left: round(left - frame.left + width * SHARE),
      right: round(frame.right - right + width * SHARE),
      top: round(top - frame.top + height * SHARE),
      bottom: round(frame.bottom - bottom + height * SHARE),
    };
  }

  /** Pulls back the holes that a pane has lost because a mullion or a side has moved over them. */
  static keepInside(glass: PartGlassData): void {
    for (const hole of glass.holeInfo) {
      const center = GlassHoleUtil.center(glass, hole);
      if (GlassHoleUtil.holds(glass, center)) continue;
      const pane = GlassHoleUtil.bounds(glass, GlassHoleType.GLASS_LEFT_TOP);
      if (!(pane.width > 0) || !(pane.height > 0)) continue;
      GlassHoleUtil.moveTo(hole, GlassHoleUtil.nearest(glass, hole, pane, center));
    }
  }

  /** @param to where its centre is to lie on the sketch */
  static moveTo(hole: PartGlassHoleData, to: PointLike): void {
    const center = GlassHoleUtil.center(hole.part, hole);
    const [dx, dy] = [to.x - center.x, to.y - center.y];
    if (GlassHoleUtil.isLeft(hole.position)) hole.left = MathUtil.float(hole.left + dx, DIGITS);
    else hole.right = MathUtil.float(hole.right - dx, DIGITS);
    if (GlassHoleUtil.isTop(hole.position)) hole.top = MathUtil.float(hole.top + dy, DIGITS);
    else hole.bottom = MathUtil.float(hole.bottom - dy, DIGITS);
  }

  /** Leaves a piece of a divided pane, which has taken over all holes of the pane, only those that lie in it. */
  static share(glass: PartGlassData, centers: readonly PointLike[]): void {
    glass.holeInfo = glass.holeInfo.filter((hole, i) => {
      const center = centers[i];
      if (!center || !GlassHoleUtil.holds(glass, center)) return false;
      GlassHoleUtil.moveTo(hole, center);
      return true;
    });
  }

  /** The nearest place for the centre of a hole: all of the hole fits in there, if the pane has room for it. */
  private static nearest(glass: PartGlassData, hole: PartGlassHoleData, pane: Rectangle, from: PointLike): PointLike {
    const [w, h] = GlassHoleUtil.halves(hole);
    const within = (at: number, start: number, end: number, half: number): number =>
      end - start > 2 * half ? MathUtil.clamp(at, start + half, end - half) : (start + end) / 2;
    const place = { x: within(from.x, pane.left, pane.right, w), y: within(from.y, pane.top, pane.bottom, h) };
    const middle = { x: (pane.left + pane.right) / 2, y: (pane.top + pane.bottom) / 2 };
    const isWhole = (at: PointLike): boolean =>
      [-w, w].every((dx) => [-h, h].every((dy) => GlassHoleUtil.holds(glass, { x: at.x + dx, y: at.y + dy })));
    const fits = isWhole(middle) ? isWhole : (at: PointLike): boolean => GlassHoleUtil.holds(glass, at);
    if (fits(place)) return place;
    // Beside an arch or a slanting side: as little as needed towards the middle, in whole millimetres from there.
    const at = (share: number): PointLike => ({
      x: middle.x + Math.trunc((place.x - middle.x) * (1 - share)),
      y: middle.y + Math.trunc((place.y - middle.y) * (1 - share)),
    });
    let [out, inside] = [0, 1];
    for (let i = 0; i < STEPS; i++) {
      const half = (out + inside) / 2;
      if (fits(at(half))) inside = half;
      else out = half;
    }
    return at(inside);
  }
}
