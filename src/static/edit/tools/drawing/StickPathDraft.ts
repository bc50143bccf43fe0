import type { SchemeStickData } from '@edit/catalog/schemes/SchemeStickData';
import { AreaCode } from '@edit/codes/AreaCode';
import { EdgeCode } from '@edit/codes/EdgeCode';
import type { AreaData } from '@edit/document/graph/AreaData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import { VertexUtil } from '@edit/document/graph/VertexUtil';
import { LeafUtil } from '@edit/document/leaves/LeafUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { StickAddCommand } from '@edit/edits/mullions/StickAddCommand';
import { Arc2DUtil } from '@edit/geometry/plane/Arc2DUtil';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Segment2DUtil } from '@edit/geometry/plane/Segment2DUtil';
import { Shape2DUtil } from '@edit/geometry/plane/Shape2DUtil';
import { ShapeSectionUtil } from '@edit/geometry/plane/ShapeSectionUtil';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import { Vector2DUtil } from '@edit/geometry/plane/Vector2DUtil';

/** Places on the sketch count as equal by so many digits. */
const DIGITS = 2;
/** A line may cross an edge this near to its own ends, in mm. */
const AT_END = 3;

/** A mullion on the way: it starts on a side of an opening, and is complete when it reaches one again. */
export class StickPathDraft {
  private readonly placed: Point[] = [];
  /** The sides that count: first of all openings, then of those where the first point lies. */
  private sides: readonly EdgeData[];

  constructor(private readonly plan: ProjectData) {
    this.sides = EdgeUtil.findAddStickTopEdges(plan);
  }

  get points(): readonly Point[] {
    return this.placed;
  }

  get edges(): readonly EdgeData[] {
    return this.sides;
  }

  canAdd(at: PointLike): boolean {
    const { placed } = this;
    const last = placed.at(-1);
    if (!last) return this.sidesAt(at).length > 0;
    const area = this.findArea(at);
    if (!area || this.isOnPath(last, at)) return false;
    const { shape } = area;
    return [last, at].every((point) => Shape2DUtil.nexusPoint(shape, point, DIGITS) >= 0) && !this.crosses(last, at);
  }

  /** Returns whether the mullion is complete. */
  add(at: PointLike): boolean {
    const touched = this.sidesAt(at);
    if (!this.placed.length) this.sides = EdgeUtil.findRelativeTopEdges(touched);
    this.placed.push(new Point(at.x, at.y));
    return this.placed.length > 1 && touched.length > 0;
  }

  /** @returns false when there is no point to take back */
  stepBack(): boolean {
    const last = this.placed.pop();
    if (!this.placed.length) this.clear();
    return last !== undefined;
  }

  clear(): void {
    this.placed.length = 0;
    this.sides = EdgeUtil.findAddStickTopEdges(this.plan);
  }

  /** Why the mullion can't be of that design. */
  refuse({ product }: SchemeStickData): string | null {
    const area = this.findArea();
    const own = area?.frame?.product;
    if (!area || own === product || LeafUtil.hasbright(area)) return null;
    return `当前梃所属的产品为：“${product?.label ?? ''}”，不能添加到属于“${own?.label ?? ''}”的框内！`;
  }

  createCommand(scheme: SchemeStickData): StickAddCommand | null {
    const area = this.findArea();
    if (!area) return null;
    const points = this.placed.map(({ x, y }) => ({
      x: VertexUtil.findVertexOnAxis(x, 'x')?.x ?? x,
      y: VertexUtil.findVertexOnAxis(y, 'y')?.y ?? y,
    }));
    return new StickAddCommand(scheme, area, points, points.length > 2 ? EdgeCode.COMPLEX : EdgeCode.LINE);
  }

  /** The opening that the first line runs through. */
  private findArea(at?: PointLike): AreaData | null {
    const [first, second = at] = this.placed;
    if (!first || !second) return null;
    const middle = Point.interpolate(first, second, 0.5);
    const areas = new Set(this.sides.map(({ area }) => area));
    for (const area of areas)
      if (area && area.code !== AreaCode.STICK_FAN && Shape2DUtil.nexusPoint(area.shape, middle) === 1) return area;
    return null;
  }

  private sidesAt(at: PointLike): EdgeData[] {
    return this.sides.filter(({ geom }) => {
      const near = ShapeSectionUtil.isArc(geom) ? Arc2DUtil.nearest(geom, at) : Vector2DUtil.nearest(geom, at);
      return Point2DUtil.equal(near, at, DIGITS);
    });
  }

  private isOnPath(last: PointLike, at: PointLike): boolean {
    const { placed } = this;
    return (
      Point2DUtil.equal(last, at, DIGITS) ||
      placed.some((point, i) => i > 0 && Segment2DUtil.nexusPoint(placed[i - 1]!, point, at, DIGITS)) ||
      placed.slice(0, -1).some((point) => Segment2DUtil.nexusPoint(last, at, point, DIGITS))
    );
  }

  private crosses(from: PointLike, to: PointLike): boolean {
    const line = new Vector2D(from, to);
    const hits = this.sides.flatMap(({ geom }) =>
      ShapeSectionUtil.isArc(geom)
        ? (Arc2DUtil.intersectVector(geom, line) ?? [])
        : (Segment2DUtil.intersect(geom.start, geom.end, from, to) ?? []),
    );
    const { placed } = this;
    return (
      hits.some((hit) => Point.distance(hit, from) > AT_END && Point.distance(hit, to) > AT_END) ||
      placed.some((point, i) => i > 0 && Segment2DUtil.nexus(placed[i - 1]!, point, from, to))
    );
  }
}
