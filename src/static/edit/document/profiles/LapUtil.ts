import type { TemplateLapData } from '@edit/catalog/templates/bars/TemplateLapData';
import type { TemplateSectionData } from '@edit/catalog/templates/bars/TemplateSectionData';
import { edgeOf, isPart } from '@edit/codes/kinds';
import { LapTypeStick } from '@edit/codes/LapTypeStick';
import { PartCode } from '@edit/codes/PartCode';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { JsonMap } from '@edit/framework/records/VO';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { StringUtil } from '@edit/framework/utils/StringUtil';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Line2DUtil } from '@edit/geometry/plane/Line2DUtil';
import { type PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { ShapeSectionUtil } from '@edit/geometry/plane/ShapeSectionUtil';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import { Vector2DUtil } from '@edit/geometry/plane/Vector2DUtil';
import type { Vector3Like } from '@edit/geometry/space/Vector3';
import type { EdgeData } from '../graph/EdgeData';
import { isArc, isComplex } from '../graph/kinds';
import type { VertexData } from '../graph/VertexData';
import { LapData } from '../parts/LapData';
import type { PartData } from '../parts/PartData';
import type { PartSectionData } from '../parts/PartSectionData';
import { PartUtil } from '../parts/PartUtil';
import { planOf } from './inPlan';
import type { Line } from './ShapeLines';

/** Where an end is cut off, in the bar's own coordinates: z runs along it from its start, x across it. */
export interface CutPlane {
  /** Unit vector that points into the bar. */
  normal: Vector3Like;
  point: Vector3Like;
}

type LapKey = 'lapA' | 'lapB';

const { SECTION_FRAME, SECTION_STICK, SECTION_STICK_ACCESS, SECTION_FAN, SECTION_STICK_FAN } = PartCode;
/** Square joints of earlier plans can't be changed. */
const CHANGABLE_SINCE = '2.11.7.1';
/** Digits of a plane's normal. */
const DIRECTION = 10;

/** The joints at the ends of bars: what an end meets and how it is cut. */
export class LapUtil extends NoInstance {
  static readonly IS_STICKS: ReadonlySet<string> = new Set([SECTION_STICK, SECTION_STICK_ACCESS]);
  /** Types by which a mullion cuts the bar that it meets in two. */
  static readonly LAP_TYPE_BREAK_STICKS: ReadonlySet<string> = new Set([
    LapTypeStick.DIRECT_D,
    LapTypeStick.DIVIDE_L,
    LapTypeStick.DIVIDE_R,
    LapTypeStick.DIRECT_L,
    LapTypeStick.DIRECT_R,
  ]);
  static readonly STICK_FAN_MAIN: ReadonlySet<string> = new Set([SECTION_FAN, SECTION_STICK_FAN]);
  /** Mitres of frame corners; the bars there are cut at each other's start lines. */
  static readonly XQS_TYPES: ReadonlySet<string> = new Set(['45A', '45B']);

  // --- what an end meets ---

  /** The neighbour that the catalog names, on the side of the area before or after the bar's. */
  static retrieveNeighborSection(lap: LapData): PartData | null {
    const { host, template } = lap;
    const beside = template && besideOf(host?.edge ?? null, lap.start);
    if (!beside) return null;
    const bars = beside.parts.filter((part) => isPart(part, PartUtil.SECTIONS));
    const found = bars.filter((bar) => bar.number === template.number);
    // Sashes on several tracks stand on one edge; each is joined in itself.
    const onTrack = found.find((part) => part.track === host!.track) ?? found[0];
    return onTrack ?? (template.number ? null : beside.superPart);
  }

  /** The end of the other edge at which this one touches it. Ends count by identity, not by place. */
  static getLapKey2(edge: EdgeData, other: EdgeData, keyA: LapKey = 'lapA', keyB: LapKey = 'lapB'): LapKey | null {
    const touches = (vertex: VertexData | null): boolean =>
      vertex !== null && [edge.p1, edge.p2].some((end) => end === vertex || end?.breaked === vertex);
    if (touches(other.p1)) return keyA;
    return touches(other.p2) ? keyB : null;
  }

  /** The main bar of the edge that the section's edge ends on. */
  static autoFindLapMain(section: PartSectionData, atStart: boolean): PartSectionData | null {
    const edge = (atStart ? section.edge?.p1 : section.edge?.p2)?.lapEdge ?? null;
    return PartUtil.retrieveSectionMainByEdge(edge, section.track, { superParts: true });
  }

  /** What a bar of a sash meets: the bar that its template names, else the main one of the next side. */
  static autoFindFanLapSection(section: PartSectionData, atStart: boolean): PartSectionData | null {
    const template = section.template as TemplateSectionData | null;
    const lap = atStart ? template?.lapA : template?.lapB;
    const area = section.edge?.area;
    const beside = lap && besideOf(section.edge, atStart);
    if (!area || !beside) return null;
    const { track } = section;
    const parts = PartUtil.retrieveEdgeSuperParts(beside, 0, { withFills: false }).filter(
      (part) => isPart(part, PartUtil.SECTIONS) && (part.code !== SECTION_FAN || part.track === track),
    );
    return PartUtil.retrieveSection(parts, lap.number, `S_${area.edges.indexOf(beside)}`, track, area);
  }

  // --- how it is cut ---

  static createDataByRaw(raw: JsonMap | null | undefined): LapData | null {
    return raw ? new LapData(raw) : null;
  }

  /** Whether the user may change the joint. */
  static changable(lap: LapData): boolean {
    const { host, part, type, start } = lap;
    const square = type === LapTypeStick.DIRECT_T;
    if (part ? part.code !== SECTION_FRAME : square) return false;
    if (square && StringUtil.compare((host && planOf(host)?.version) ?? '0', CHANGABLE_SINCE) < 0) return false;

    const own = host?.edge;
    if (!own || isArc(own)) return false;
    const edge = isComplex(own.parent) ? own.parent : own;
    const end = start ? edge.p1 : edge.p2;
    if (square && isArc(end?.lapEdge)) return false;
    const { area } = edge;
    if (!area) return false;
    const corner = area.shape.vertices.some((vertex) => end && Point2DUtil.equal(vertex, end, DesignConsts.ACCURACY));
    return !square || !corner;
  }

  static calculateCutface(lap: LapData): CutPlane {
    const { cut, host, start } = lap;
    const layout = host?.layout;
    if (!cut) {
      const z = start ? 0 : (layout?.length ?? 0);
      return { normal: { x: 0, y: 0, z: start ? 1 : -1 }, point: { x: 0, y: 0, z } };
    }
    const origin = host?.frame?.layout;
    const x = (origin?.offsetX ?? 0) + (layout?.x ?? 0);
    const y = (origin?.offsetZ ?? 0) + (layout?.z ?? 0);
    const line = layout?.line;
    const turn = Math.PI / 2 - (line ? Point2DUtil.angle(line.__start, line.__end) : Math.PI / 2);
    const own = (point: PointLike): PointLike => Point2DUtil.rotate({ x: point.x - x, y: point.y - y }, turn);
    const from = own(cut.__start);
    const direction = Point2DUtil.angle(from, own(cut.__end)) + (start ? Math.PI / 2 : -Math.PI / 2);
    const round = (value: number, digits: number): number => MathUtil.float(value, digits) + 0;
    return {
      normal: { x: round(Math.cos(direction), DIRECTION), y: 0, z: round(Math.sin(direction), DIRECTION) },
      point: { x: round(from.x, DesignConsts.ACCURACY), y: 0, z: round(from.y, DesignConsts.ACCURACY) },
    };
  }

  /**
   * The angle of the saw as cut lists show it, "45/" for instance.
   * @param base turns the plane to a square end's: -90 at the start of a bar, 90 at its end
   */
  static calculateCutAngle(
    lap: LapData | null,
    base: number,
    withMark = true,
    positiveMark = '/',
    negativeMark = '\\',
  ): string {
    if (!lap) return '90';
    const { normal } = LapUtil.calculateCutface(lap);
    const turn = Math.round(MathUtil.radianToAngle(Math.atan2(normal.z, normal.x))) + base;
    if (turn % 180 === 0) return '90';
    // A plane has no front: past a quarter turn it is the same saw angle again.
    const slant = Math.abs(turn) % 180;
    const angle = isSquareCorner(lap) ? 45 : 90 - Math.min(slant, 180 - slant);
    return `${angle}${withMark ? (turn > 0 ? positiveMark : negativeMark) : ''}`;
  }

  /**
   * -1 when the neighbour's second line is the one that the bar comes to last, else 1.
   * @param type of the joint
   * @param edge of the bar
   * @param atStart which end of it
   * @param other the neighbour's edge
   */
  static resolveForward(
    type: string,
    edge: EdgeData | null,
    atStart: boolean,
    other: EdgeData | null,
    line1: Line,
    line2: Line,
  ): 1 | -1 {
    if (!edge) return 1;
    if (type.includes('90')) return endsAtSecond(edge, atStart ? edge.p1 : edge.p2, line1, line2) ? -1 : 1;
    if (!type.includes('45') || !other) return 1;
    const same = (a: VertexData | null, b: VertexData | null): boolean =>
      a !== null && b !== null && Point2DUtil.equal(a, b, DesignConsts.ACCURACY);
    return same(edge.p1, other.p1) || same(edge.p2, other.p2) ? -1 : 1;
  }

  // --- ends that follow the neighbour's ---

  static resolveType(neighbour: PartData, template: TemplateLapData, lap: LapData): string {
    return LapUtil.STICK_FAN_MAIN.has(neighbour.code) ? template.type : lap.type;
  }

  static resolveLine(neighbour: PartData, template: TemplateLapData, lap: LapData): string {
    const own = LapUtil.STICK_FAN_MAIN.has(neighbour.code) || (!LapUtil.XQS_TYPES.has(lap.type) && lap.line === 'XQS');
    return own ? template.line : 'XQS';
  }

  /** The type that an end takes when the user asks for this one. */
  static retrieveLapType(lap: LapData, type: string): string {
    const template = ruledByTemplate(lap, type) && !LapUtil.isComplexCenter(lap) ? lap.template : null;
    return template?.type ?? type;
  }

  static retrieveLapLine(lap: LapData, type: string, line: string): string {
    return (ruledByTemplate(lap, type) ? lap.template?.line : null) ?? line;
  }

  /** Whether the end lies between two pieces of a polyline. */
  static isComplexCenter({ host, start }: LapData): boolean {
    const edge = host?.edge;
    const whole = edge?.parent;
    if (!isComplex(whole)) return false;
    return start ? edge!.p1 !== whole.p1 : edge!.p2 !== whole.p2;
  }
}

/** The side of the area before the edge, or after it. */
function besideOf(edge: EdgeData | null, before: boolean): EdgeData | null {
  const edges = edge?.area?.edges ?? [];
  const index = edges.indexOf(edge!);
  return (index < 0 ? null : edges[(index + (before ? -1 : 1) + edges.length) % edges.length]) ?? null;
}

/** Mullions keep what the catalog says, unless they cut through the other bar. */
function ruledByTemplate({ host }: LapData, type: string): boolean {
  return !LapUtil.LAP_TYPE_BREAK_STICKS.has(type) && host !== null && LapUtil.IS_STICKS.has(host.code);
}

/** Straight edges at a right angle: there every mitre is one of 45 degrees. */
function isSquareCorner({ host, part }: LapData): boolean {
  const [a, b] = [edgeOf(host), edgeOf(part)];
  if (!a?.p1 || !a.p2 || !b?.p1 || !b.p2 || isArc(a) || isArc(b)) return false;
  const dot = (a.p2.x - a.p1.x) * (b.p2.x - b.p1.x) + (a.p2.y - a.p1.y) * (b.p2.y - b.p1.y);
  return MathUtil.isZero(dot, DesignConsts.ACCURACY);
}

/**
 * Whether a bar that runs to this end comes to the neighbour's second line last. By the way that the bar goes, not by what
 * is near: in a narrow opening the neighbour reaches past its middle.
 */
function endsAtSecond(edge: EdgeData, end: VertexData | null, line1: Line, line2: Line): boolean {
  if (!end) return false;
  const way = new Vector2D(end, isArc(edge) ? edge.assist : edge.lineCenter);
  if (ShapeSectionUtil.isArc(line1) && ShapeSectionUtil.isArc(line2))
    return line1.rnum < line2.rnum === Vector2DUtil.dotProduct(way, new Vector2D(end, line1.__center)) > 0;
  const along = (line: Line): number =>
    Vector2DUtil.dotProduct(way, new Vector2D(end, Line2DUtil.projectPoint(line as Vector2D, end)));
  return along(line1) > along(line2);
}
