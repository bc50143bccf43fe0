import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import type { Guides } from '@edit/framework/registries/SketchCanvas';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import type { RectangleLike } from '@edit/geometry/plane/Rectangle';
import { type Candidate, PointSnapUtil, type SnapRules, type SnapTargets } from '@edit/tools/snapping/PointSnapUtil';
import { sizeText } from '@edit/views/rulers/EdgeSpan';

const { SKETCH_H, SKETCH_W } = DesignConsts;
const SNAPPED = 0x00a854;
const FREE = 0x333333;
/** Of the marks on edges, in pixels. */
const MARK = 3;
/** Distance of a point's coordinates above the pointer, in pixels. */
const ABOVE = 24;
/** Marks further away aren't shown, in pixels. */
const AROUND = 400;
/** A place that is off by less has only been rounded, in mm. */
const ROUNDING = 0.5;
/** Within this distance a point jumps, in pixels. */
const REACH = 15;

/** Points that the pointer snaps to, and the guide lines through it. */
export class AssistLogic extends DWLogic {
  /** Where the pointer was last, after snapping. */
  readonly alignPoint = new Point();
  /** The targets of the design since it changed last. */
  private design: { plan: ProjectData | null; time: number; targets: SnapTargets } | null = null;
  private found: { targets: SnapTargets; axes: SnapRules['axes']; candidates: readonly Candidate[] } | null = null;

  private get guides(): Guides | undefined {
    return this.views.sketch?.asist.lines;
  }

  /** Size of a pixel on the sketch, in mm, within the limits of handles. */
  get pixel(): number {
    return this.views.sketch?.asist.inverseScale ?? 1;
  }

  /** For a canvas without a plan. */
  clear(): void {
    this.clearAssist();
    this.logics.ruler.clear();
  }

  clearAssist(): void {
    this.guides?.clear();
  }

  /** Where mullions can start, and the corners of the design. */
  get designTargets(): SnapTargets {
    const { plan } = this;
    const time = plan?.changes.now ?? 0;
    if (this.design?.plan !== plan || this.design.time !== time) {
      const targets = { edges: EdgeUtil.findAddStickTopEdges(plan), points: plan?.vertexes.toArray() ?? [] };
      this.design = { plan, time, targets };
    }
    return this.design.targets;
  }

  /** Kept until the targets change, since each move of the pointer asks for them. */
  private findCandidates(targets: SnapTargets, axes: SnapRules['axes']): readonly Candidate[] {
    const { found } = this;
    if (found?.targets === targets && found.axes === axes) return found.candidates;
    const candidates = PointSnapUtil.findCandidates(targets, axes);
    this.found = { targets, axes, candidates };
    return candidates;
  }

  /**
   * Moves a point onto what is near, and shows why.
   * @param radius in pixels
   * @param frame from whose sides a free point is measured; without one its place on the sketch is told
   */
  nearest(
    at: PointLike,
    targets: SnapTargets = this.designTargets,
    rules: Partial<SnapRules> = {},
    radius = REACH,
    frame: RectangleLike | null = null,
  ): Point {
    const { axes = 'd' } = rules;
    const candidates = this.findCandidates(targets, axes);
    const point = PointSnapUtil.snap(at, targets, { ...rules, axes, radius: radius * this.pixel }, candidates);
    this.guides?.clear();
    const around = AROUND * this.pixel;
    for (const mark of candidates)
      if (mark.color !== undefined && Math.abs(mark.x - at.x) < around && Math.abs(mark.y - at.y) < around)
        this.guides?.dot(mark, mark.color, MARK);
    this.move(point, axes, Math.max(Math.abs(point.x - at.x), Math.abs(point.y - at.y)) > ROUNDING, frame);
    return this.alignPoint.copyFrom(point).clone();
  }

  /** Says how wide or high both sides of a box are that is divided at a place. */
  tellSides({ bottom, left, right, top }: RectangleLike, { x, y }: PointLike, axis: 'x' | 'y'): void {
    const sides = axis === 'x' ? ([left, x, right] as const) : ([top, y, bottom] as const);
    for (const [from, to] of [sides.slice(0, 2), sides.slice(1)] as [number, number][]) {
      if (to - from < ROUNDING) continue;
      const middle = (from + to) / 2;
      this.guides?.tell(sizeText(to - from), axis === 'x' ? { x: middle, y } : { x, y: middle });
    }
  }

  /** Draws the guide lines of a point, and says where a free one is. */
  move({ x, y }: PointLike, axes: SnapRules['axes'] = 'd', snapped = false, frame: RectangleLike | null = null): void {
    const { guides } = this;
    if (!guides) return;
    const look = { color: snapped ? SNAPPED : FREE, width: 1 };
    const level = [
      { x: 0, y },
      { x: SKETCH_W, y },
    ];
    const upright = [
      { x, y: 0 },
      { x, y: SKETCH_H },
    ];
    if (axes !== 'x') guides.trace(level, look);
    if (axes !== 'y') guides.trace(upright, look);
    if (axes !== 'd') return;
    if (frame) for (const axis of ['x', 'y'] as const) this.tellSides(frame, { x, y }, axis);
    else {
      const place = [x, y].map((each) => MathUtil.float(each, 2)).join(', ');
      guides.tell(place, { x, y: y - ABOVE * this.pixel }, look.color);
    }
  }
}
