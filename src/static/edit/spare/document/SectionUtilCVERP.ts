import { MarkPointConsts } from '@edit/catalog/drawings/MarkPointConsts';
import { MarkPointData } from '@edit/catalog/drawings/MarkPointData';
import type { SectionData } from '@edit/catalog/drawings/SectionData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Rectangle } from '@edit/geometry/plane/Rectangle';

const { PI } = Math;

/** Brings cross-section drawings into a common form: moved to their base point, turned and mirrored. */
export class SectionUtilCVERP extends NoInstance {
  /** Notes the coordinates that drawing tools snap to. */
  static calcAbsorbPoint(section: SectionData): void {
    const xs: number[] = [];
    const ys: number[] = [];
    const add = (x: number, y: number): void => {
      xs.push(x);
      ys.push(y);
    };
    for (const { x, y } of section.points ?? []) add(x, y);
    for (const { startX, startY, endX, endY } of section.lines ?? []) {
      add(startX, startY);
      add(endX, endY);
    }
    for (const { x, y, radius } of section.circles ?? []) {
      add(x, y);
      add(x - radius, y - radius);
      add(x + radius, y + radius);
    }
    for (const { vertices } of section.polygons ?? []) for (const { x, y } of vertices) add(x, y);
    for (const { x, y, radius, startAngle, endAngle } of section.arcs ?? []) {
      for (const angle of [startAngle, endAngle]) add(x + radius * Math.cos(angle), y - radius * Math.sin(angle));
      const passes = (angle: number): boolean => startAngle < angle && angle < endAngle;
      if (passes(0)) xs.push(x + radius);
      if (passes(PI / 2)) ys.push(y - radius);
      if (passes(PI)) xs.push(x - radius);
      if (passes((3 * PI) / 2)) ys.push(y + radius);
    }
    section.absorbX = ascending(xs);
    section.absorbY = ascending(ys);
  }

  /** Moves the drawing so that its bottom, at the left or in the middle, is the origin, and marks its extent. */
  static resetBasePoint(section: SectionData): void {
    SectionUtilCVERP.calcAbsorbPoint(section);
    if (SectionUtilCVERP.isEmpty(section)) return;
    const [left, right] = ends(section.absorbX!);
    const [, bottom] = ends(section.absorbY!);
    const base = section.align === 1 ? (left + right) / 2 : left;
    place(section, ({ x, y }) => ({ x: x - base, y: y - bottom }));
    SectionUtilCVERP.calcAbsorbPoint(section);
    if (section.markpoints?.length) return;
    const [x, y] = [ends(section.absorbX!)[1], ends(section.absorbY!)[0]];
    section.markpoints = [
      new MarkPointData({ x: 0, y: 0, type: MarkPointConsts.TYPE_START }),
      new MarkPointData({ x, y, type: MarkPointConsts.TYPE_END }),
    ];
  }

  /** About the origin. @param angle in radians, clockwise on the canvas */
  static rotate(section: SectionData, angle: number): void {
    place(section, (p) => Point2DUtil.rotate(p, angle));
    for (const arc of section.arcs ?? []) {
      arc.startAngle = SectionUtilCVERP.roundRadius(arc.startAngle - angle);
      arc.endAngle = SectionUtilCVERP.roundRadius(arc.endAngle - angle);
    }
  }

  /** @param factors -1 mirrors along that axis, 1 leaves it */
  static flip(section: SectionData, factors: PointLike): void {
    place(section, ({ x, y }) => ({ x: x * factors.x + 0, y: y * factors.y + 0 }));
    const flipped = (angle: number): number =>
      SectionUtilCVERP.roundRadius(Math.atan2(Math.sin(angle) * factors.y, Math.cos(angle) * factors.x));
    for (const arc of section.arcs ?? []) {
      const angles = [flipped(arc.startAngle), flipped(arc.endAngle)] as const;
      // Mirrored once, an arc runs the other way.
      const [start, end] = factors.x * factors.y < 0 ? [...angles].reverse() : angles;
      arc.startAngle = start!;
      arc.endAngle = end!;
    }
  }

  /** The angle within one turn, from 0 on. */
  static roundRadius(angle: number): number {
    return MathUtil.moduloAngle(angle, true);
  }

  /** Drawings have no frame of their own. */
  static getRect(_section: SectionData): Rectangle {
    return new Rectangle();
  }

  /** Also for a drawing whose snap coordinates haven't been noted yet. */
  static isEmpty({ absorbX, absorbY }: SectionData): boolean {
    return !absorbX?.length || !absorbY?.length;
  }
}

const ascending = (values: number[]): number[] => [...new Set(values)].sort((a, b) => a - b);

const ends = (sorted: readonly number[]): [least: number, most: number] => [sorted[0]!, sorted.at(-1)!];

/** Gives everything that is drawn a new place; marks stay. */
function place(section: SectionData, move: (p: PointLike) => PointLike): void {
  const { points, circles, arcs, polygons, lines } = section;
  const vertices = polygons?.flatMap((polygon) => polygon.vertices);
  for (const part of [points, circles, arcs, vertices].flatMap((parts): PointLike[] => parts ?? [])) {
    const { x, y } = move(part);
    part.x = x;
    part.y = y;
  }
  for (const line of lines ?? []) {
    const [start, end] = [move({ x: line.startX, y: line.startY }), move({ x: line.endX, y: line.endY })];
    [line.startX, line.startY, line.endX, line.endY] = [start.x, start.y, end.x, end.y];
  }
}
