import { EdgeCode } from '@edit/codes/EdgeCode';
import { FanOpenMode } from '@edit/codes/FanOpenMode';
import { edgeOf, isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { Memo } from '@edit/framework/records/Memo';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Arc2DUtil } from '@edit/geometry/plane/Arc2DUtil';
import { Line2DUtil } from '@edit/geometry/plane/Line2DUtil';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { ShapeSectionUtil } from '@edit/geometry/plane/ShapeSectionUtil';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import type { PartFillData } from '../fills/PartFillData';
import type { AreaData } from '../graph/AreaData';
import { AreaUtil } from '../graph/AreaUtil';
import type { EdgeData } from '../graph/EdgeData';
import { EdgeUtil } from '../graph/EdgeUtil';
import { isArc } from '../graph/kinds';
import type { PartMetalFrameData } from '../hardware/PartMetalFrameData';
import type { PartFanData } from '../leaves/PartFanData';
import type { PartLeafData } from '../leaves/PartLeafData';
import type { LapData } from '../parts/LapData';
import type { PartData } from '../parts/PartData';
import type { PartSectionData } from '../parts/PartSectionData';
import { PartUtil } from '../parts/PartUtil';
import { PlanMemo } from '../plan/PlanMemo';
import { isBaselineBar } from './baselineBar';
import { inward, planOf } from './inPlan';
import { LapUtil } from './LapUtil';
import { lineOf } from './lineOf';
import { levelOfMetal } from './mainBars';
import { type Line, ShapeLines } from './ShapeLines';

/** Half a millimetre: how exactly edges are drawn onto each other. */
const DRAWN = 0;
/** Sine of the turn from one bar to the next up to which they are mitred: a square joint would end in a blade. */
const RUNS_ON = 0.4;

/** The sides of a drawn bar; the near one lies towards its edge. */
interface Faces {
  readonly near: Line;
  readonly far: Line;
}

/** The ends of both lines. */
interface Cut {
  readonly near: Point;
  readonly far: Point;
}

/** The lines along both sides of the drawn bar. */
const facesOf = new PlanMemo('places', (section: PartSectionData): Faces | null => {
  const base = ShapeOutlines.getPartGeom2D(section);
  if (!base) return null;
  const { thickness } = section;
  const behind = isBaselineBar(section) ? thickness * section.baselineView : 0;
  const angle = inward(section);
  return {
    near: ShapeLines.offset(base, -behind, false, angle),
    far: ShapeLines.offset(base, thickness - behind, false, angle),
  };
});
const barOfMetal = (metal: PartMetalFrameData): PartSectionData | null =>
  PartUtil.retrieveSectionMainByEdge(metal.edge, metal.track, { level: levelOfMetal(metal) });
const metalLines = new PlanMemo('places', (metal: PartMetalFrameData): Line | null => {
  const bar = barOfMetal(metal);
  const base = bar && ShapeOutlines.getPartGeom2D(bar);
  return base && ShapeLines.offset(base, bar.thickness / 2, false, inward(bar));
});
/** The catalog has a say in its height, so it is only remembered while the plan is drawn. */
const metalPoints = new Memo<PartMetalFrameData, Point | null>();
const fillOutlines = new PlanMemo('places', (fill: PartFillData): readonly Point[] => {
  const before = beforeFill.get(fill);
  return outlineOf(fill.area, (edge, i) => ShapeOutlines.optimizeSlideFansThickness(fill, i, sumOf(before[i]!, edge)));
});

const FRAME_TO_SASH = 2; // SapwoodType.FRAME_FAN

/** How an end of a drawn bar meets another one. */
interface Joint {
  /** As those of the `LapData`. */
  readonly type: string;
  readonly line: string;
  readonly neighbour: PartSectionData;
  /** Of the neighbour. */
  readonly edge: EdgeData | null;
}

/** At the start and at the end. A neighbour that the catalog names isn't kept: it may come later. */
const joints = new PlanMemo('structure', (bar: PartSectionData) =>
  [bar.lapA, bar.lapB].map((lap) => (lap?.hasProperty('partID') ? jointOf(lap) : null)),
);
const slidingFan = new PlanMemo('structure', (part: PartData): PartFanData | null => {
  const fan = isPart(part, PartUtil.SECTIONS, PartUtil.FILLS) ? part.fan : null;
  return fan && FanOpenMode.SLIDES_JUDGE[fan.openMode] ? fan : null;
});

// What lies between an outline and the edges that it is measured from. The lists go by the sides of the area.
const beforeBar = new PlanMemo('structure', (bar: PartSectionData) => ({
  bars: bar.edge ? findBefore(bar, bar.edge, bar.track) : [],
  side: isPart(bar, PartUtil.PLACED_BARS) ? bar.index : 0,
}));
const beforeFill = new PlanMemo('structure', (fill: PartFillData) =>
  sidesOf(fill).map((edge) => findBefore(fill, edge, fill.track)),
);
const mainsAround = new PlanMemo('structure', (leaf: PartLeafData) =>
  sidesOf(leaf).map((edge) => {
    const main = PartUtil.retrieveSectionMainByEdge(edge, 0, { superParts: true });
    return isPart(main, PartCode.SECTION_FRAME, PartCode.SECTION_STICK) ? main : null;
  }),
);
const barsAround = new PlanMemo('structure', (fan: PartFanData) =>
  sidesOf(fan).map((edge, i) => ({
    bars: PartUtil.retrieveSapwoodParts(edge, fan.track, FRAME_TO_SASH).filter((part) =>
      isPart(part, PartUtil.SECTIONS),
    ),
    own: PartUtil.retrieveSectionFanByFan(fan, i),
  })),
);

const sidesOf = ({ area }: { readonly area: AreaData | null }): readonly EdgeData[] => area?.edges ?? [];

/** Lines of a neighbour at which a square end stops short of it, on the side towards the bar. */
const NEAR_LINES: ReadonlySet<string> = new Set(['XCR', 'XZZ', 'XJG']);

/**
 * Outlines of the drawing, in which every bar is as wide as its kind, whatever its profile. They hold in the plan's
 * present coordinates.
 */
export abstract class ShapeOutlines extends ShapeLines {
  // --- areas, leaves, sashes and fills ---

  static getEdgeSidePoints(edge: EdgeData): Point[] {
    return edge.p1 && edge.p2 ? ShapeLines.getSidePoints(edge.p1, edge.p2) : [];
  }

  static getShapePointsArea(area: AreaData): Point[] {
    return area.shapePoints;
  }

  /** The opening between the bars of the frame. */
  static getShapePointsLeaf(leaf: PartLeafData): Point[] {
    const mains = mainsAround.get(leaf);
    return outlineOf(leaf.area, (edge, i) => (mains[i] ? reach(mains[i], edge) : 0));
  }

  /** @param inner inside the sash's own bars */
  static getShapePointsFan(fan: PartFanData, inner = false): Point[] {
    const sides = barsAround.get(fan);
    return outlineOf(fan.area, (edge, i) => {
      const { bars, own } = sides[i]!;
      const thickness = sumOf(inner ? bars : bars.filter(isBaselineBar), edge);
      return own ? ShapeOutlines.optimizeSlideFansThickness(own, i, thickness) : thickness;
    });
  }

  static getShapePointsFill(fill: PartFillData): Point[] {
    return fillOutlines.get(fill).map((point) => point.clone());
  }

  static getBoundsFill(fill: PartFillData): Rectangle {
    return ShapeLines.calcRect(fillOutlines.get(fill));
  }

  // --- openings that step back ---

  /**
   * Where two sides of an opening that lie in one line change their depth. A mullion from an inner corner of the frame
   * goes on from one frame bar, but reaches less far; the corner ends where the frame's other bar there does.
   * @param side the line of one kind of part on the edge
   * @param other its line on the next one
   */
  static getStep(edge: EdgeData | null, next: EdgeData | null, side: Line, other: Line): Line | null {
    if (!isStraight(side, other) || !goesOn(edge, next)) return null;
    const corner = edge.p2!;
    const across = edge.area?.superArea.edges.find(
      (bar) => (meet(bar.p1, corner) || meet(bar.p2, corner)) && !ShapeLines.isParallel(bar.chord, edge.chord),
    );
    const depth = Math.max(ShapeSectionUtil.distance(side, corner), ShapeSectionUtil.distance(other, corner));
    return across ? ShapeLines.offset(lineOf(across), depth, false, inward(edge)) : null;
  }

  /** The same for a bar and the one that it is joined to. */
  static getLapStep({ host, part, start }: LapData, own: Line, other: Line): Line | null {
    const [edge, next] = [edgeOf(host), edgeOf(part)];
    return start ? ShapeOutlines.getStep(next, edge, other, own) : ShapeOutlines.getStep(edge, next, own, other);
  }

  /** Lets the sides of an opening end where it steps back. */
  static stepBack(edges: readonly EdgeData[], lines: readonly Line[]): Line[] {
    const stepped = [...lines];
    edges.forEach((edge, i) => {
      const next = (i + 1) % edges.length;
      const step = ShapeOutlines.getStep(edge, edges[next]!, lines[i]!, lines[next]!);
      if (!step) return;
      const [from, to] = [stepped[i]!, stepped[next]!];
      stepped[i] = ShapeLines.resolveLine(from, from.__start, ShapeLines.intersect(from, step) ?? from.__end);
      stepped[next] = ShapeLines.resolveLine(to, ShapeLines.intersect(to, step) ?? to.__start, to.__end);
    });
    return stepped;
  }

  // --- sides that run on from each other ---

  /**
   * The line that halves a corner where one side almost runs on from the other, as an arch does from the sides of a window.
   * There bars are mitred, even if the catalog joins them square. Nothing lies between the two joints: half a mitre leaves
   * bars that stand in each other's way.
   */
  static getSeam(edge: EdgeData | null, other: EdgeData | null, atStart: boolean): Line | null {
    const [before, after] = atStart ? [other, edge] : [edge, other];
    if (!before?.p2 || !after?.p1 || !meet(before.p2, after.p1)) return null;
    const [from, to] = [wayAt(lineOf(before), before.p2), wayAt(lineOf(after), after.p1)];
    const turn = Math.sin(to - from) * Math.sign(inward(after));
    if (turn > RUNS_ON || Math.cos(to - from) < RUNS_ON) return null;
    return new Vector2D(after.p1, 1, (from + to + Math.PI) / 2);
  }

  // --- bars ---

  /** Where the bar starts across its edge; those in front of it push it inward. */
  static getPartGeom2D(part: PartSectionData): Line | null {
    const { edge } = part;
    if (!edge) return null;
    const { bars, side } = beforeBar.get(part);
    const by = ShapeOutlines.optimizeSlideFansThickness(part, side, sumOf(bars, edge));
    return ShapeLines.offset(lineOf(edge), by, false, inward(part));
  }

  /** The band of the bar with its end cuts. */
  static getShapePointsSection(section: PartSectionData): Point[] | null {
    const faces = facesOf.get(section);
    if (!faces) return null;
    const { near, far } = faces;
    const start = ShapeOutlines.resolveLap(section, faces) ?? { near: near.start, far: far.start };
    const end = ShapeOutlines.resolveLap(section, faces, false) ?? { near: near.end, far: far.end };
    if (!ShapeSectionUtil.isArc(near)) return [start.near, end.near, end.far, start.far];
    const there = ShapeLines.resolveLine(near, start.near, end.near);
    const back = ShapeLines.resolveLine(ShapeSectionUtil.reverse(far), end.far, start.far);
    const ends = [new Vector2D(there.__end, back.__start), new Vector2D(back.__end, there.__start)] as const;
    return ShapeLines.getPoints([there, ends[0], back, ends[1]]);
  }

  /** Where a drawn bar is cut at one end; none for a square end of its own. */
  static resolveLap(section: PartSectionData, { near, far }: Faces, atStart = true): Cut | null {
    const joint = joints.get(section)[atStart ? 0 : 1] ?? jointOf(atStart ? section.lapA : section.lapB);
    const met = joint && facesOf.get(joint.neighbour);
    if (!met) return null;
    const { edge: other, line, type } = joint;
    const { edge } = section;
    const turned = LapUtil.resolveForward(type, edge, atStart, other, met.near, met.far) === -1;
    const [first, second] = turned ? [met.far, met.near] : [met.near, met.far];

    const step = atStart
      ? ShapeOutlines.getStep(other, edge, met.near, near)
      : ShapeOutlines.getStep(edge, other, near, met.near);
    const seam = !step && type.includes('90') ? ShapeOutlines.getSeam(edge, other, atStart) : null;
    let stops: readonly [Line, Line];
    if (seam) stops = [seam, seam];
    else if (step) stops = [step, step];
    else if (type.includes('90')) stops = NEAR_LINES.has(line) ? [second, second] : [first, first];
    else if (type.includes('45')) stops = [first, second];
    else return null;
    const nearPoint = ShapeLines.intersect(near, stops[0], atStart ? near.__start : near.__end);
    const farPoint = ShapeLines.intersect(far, stops[1], atStart ? far.__start : far.__end);
    return nearPoint && farPoint && { near: nearPoint, far: farPoint };
  }

  /** By code and number: a piece of a divided bar has the place of the whole. */
  static sapPartIndexOf(parts: readonly PartData[], part: PartData): number {
    return parts.findIndex(({ code, number }) => code === part.code && number === part.number);
  }

  /** Whether the other part's edge runs the way of the mullion; every other bar has only one side. */
  static samedir(bar: PartData, other: PartSectionData): boolean {
    return sameWay(bar, other.edge);
  }

  /** Sliding sashes overlap by half a bar where they meet. Their mullions, and panes beside these, stay in place. */
  static optimizeSlideFansThickness(part: PartData, side: number, thickness: number): number {
    const fan = slidingFan.get(part);
    if (!fan?.area || !meetsSash(fan, side)) return thickness;
    const edge = isPart(part, PartUtil.FILLS) ? part.area?.edges[side] : edgeOf(part);
    const outer = edge?.superEdge === fan.area.edges[side]?.superEdge && AreaUtil.isRectangle(fan.area);
    return outer ? thickness - DesignConsts.THICKNESS_SECTION_FAN / 2 : thickness;
  }

  // --- hardware ---

  /** The middle line of the bar that the hardware stands on; none when there is no such bar. */
  static getMetalLine(metal: PartMetalFrameData): Line | null {
    return metalLines.get(metal);
  }

  /** Where that bar is cut: its ends, in the middle of each cut. */
  static getMetalEnds(metal: PartMetalFrameData): [Point, Point] | null {
    const bar = barOfMetal(metal);
    const faces = bar && facesOf.get(bar);
    if (!faces) return null;
    const { near, far } = faces;
    const start = ShapeOutlines.resolveLap(bar, faces) ?? { near: near.__start, far: far.__start };
    const end = ShapeOutlines.resolveLap(bar, faces, false) ?? { near: near.__end, far: far.__end };
    return [Point.interpolate(start.near, start.far, 0.5), Point.interpolate(end.near, end.far, 0.5)];
  }

  /** @param middle in the middle of its bar, whatever its height */
  static getShapePointMetal(metal: PartMetalFrameData, middle = false): Point | null {
    if (middle) return ShapeOutlines.findPointMetal(metal, true);
    return metalPoints.get(metal, () => ShapeOutlines.findPointMetal(metal, false))?.clone() ?? null;
  }

  private static findPointMetal(metal: PartMetalFrameData, middle: boolean): Point | null {
    const { edge, frame } = metal;
    if (!edge) return null;
    const line = ShapeOutlines.getMetalLine(metal);
    if (!line) return edge.lineCenter;
    const { __start: start, __end: end } = line;
    if (middle && ShapeSectionUtil.isArc(line)) return Arc2DUtil.nearest(line, line.__center);

    const chord = new Vector2D(start, end);
    if (middle) return Point.interpolate(start, end, 0.5);
    if (MathUtil.isZero(chord.A, DesignConsts.ACCURACY)) {
      const [from, to] = ShapeOutlines.getMetalEnds(metal) ?? [start, end];
      return new Point((from.x + to.x) / 2, start.y);
    }
    const bounds = frame?.area?.bounds;
    const { offset } = metal;
    const height = planOf(metal)?.coords === 'a3d' ? (bounds?.top ?? 0) + offset : (bounds?.bottom ?? 0) - offset;
    const y = MathUtil.clamp(height, start.y, end.y);
    return new Point(MathUtil.isZero(chord.B, DesignConsts.ACCURACY) ? start.x : Line2DUtil.evalX(chord, y), y);
  }
}

function outlineOf(area: AreaData | null, offsetOf: (edge: EdgeData, index: number) => number): Point[] {
  if (!area) return [];
  const { edges } = area;
  const lines = edges.map((edge, i) => ShapeLines.offset(lineOf(edge), offsetOf(edge, i), false, inward(area)));
  return ShapeLines.calculateIntersectionShape(ShapeOutlines.stepBack(edges, lines));
}

const meet = (a: PointLike | null, b: PointLike | null): boolean =>
  a !== null && b !== null && Point2DUtil.equal(a, b, DRAWN);

/** Whether two lines run alike. Those of parts run as their edges do. */
const isStraight = (a: Line, b: Line): boolean =>
  !ShapeSectionUtil.isArc(a) && !ShapeSectionUtil.isArc(b) && ShapeLines.isParallel(a, b);

/** Whether the edge leads into the next one, and both are straight. */
function goesOn(edge: EdgeData | null, next: EdgeData | null): edge is EdgeData {
  if (edge?.code !== EdgeCode.LINE || next?.code !== EdgeCode.LINE) return false;
  return edge.p1 !== null && next.p2 !== null && meet(edge.p2, next.p1);
}

/** The direction of a line at one of its points, in radians. */
function wayAt(line: Line, point: PointLike): number {
  if (!ShapeSectionUtil.isArc(line)) return line.angle;
  return Point2DUtil.angle(line.__center, point) + (line.clockwise ? -Math.PI / 2 : Math.PI / 2);
}

function sameWay(bar: PartData, edge: EdgeData | null): boolean {
  const own = isPart(bar, PartCode.SECTION_STICK) && bar.edge;
  if (!own || !edge) return true;
  if (isArc(edge)) return isArc(own) && own.clockwise === edge.clockwise;
  return EdgeUtil.samedir(own, edge);
}

/** How far the drawn bar reaches from the design line to the side of the edge. */
function reach(bar: PartSectionData, edge: EdgeData | null): number {
  if (!isBaselineBar(bar)) return bar.thickness;
  return bar.thickness * (sameWay(bar, edge) ? 1 - bar.baselineView : bar.baselineView);
}

/** The room that bars take between an edge and what lies behind them. */
function sumOf(bars: readonly PartSectionData[], edge: EdgeData): number {
  let sum = 0;
  for (const bar of bars) sum += reach(bar, edge);
  return sum;
}

/** The bars between the edge and the part. Of parts of one rank, which share their place, only the first counts. */
function findBefore(part: PartData, edge: EdgeData, track: number): readonly PartSectionData[] {
  const parts = PartUtil.retrieveSapwoodParts(edge, track);
  const before = parts.slice(0, Math.max(0, ShapeOutlines.sapPartIndexOf(parts, part)));
  return before.filter(
    ({ priority }, i) => priority !== before[i - 1]?.priority && priority !== part.priority,
  ) as PartSectionData[];
}

function jointOf(lap: LapData | null): Joint | null {
  const neighbour = lap && drawnNeighbour(lap);
  return neighbour && { type: lap.type, line: lap.line, neighbour, edge: neighbour.edge };
}

/** An accessory bar of a sash isn't drawn: the sash's own bar stands for it. */
function drawnNeighbour(lap: LapData): PartSectionData | null {
  const { part } = lap;
  if (!part || !isPart(part, PartUtil.SECTIONS)) return null;
  const section = part;
  if (!isPart(section, PartCode.SECTION_FAN_ACCESS)) return section;
  return PartUtil.retrieveSectionByCodeInEdge(section.edge, section.track, PartCode.SECTION_FAN) ?? section;
}

/** Whether the sash overlaps another one on its left (0) or right (2) side. */
function meetsSash({ leaf, split, track }: PartFanData, side: number): boolean {
  const count = leaf?.numSplits ?? 0;
  if (count < 2 || (side !== 0 && side !== 2)) return false;
  const neighbour = side === 0 ? split - 1 : split + 1;
  if (neighbour < 1 || neighbour > count) return false;
  // Two halves that meet in the middle without overlap.
  if (count > 2 && count % 2 === 0) return Math.min(split, neighbour) !== count / 2;
  return count === 2 || !PartUtil.retrieveFansByLeaf(leaf!, neighbour, track).length;
}
