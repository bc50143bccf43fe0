import { isPart, type Kinds } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { KeyedCollection, type FoundRecords } from '@edit/framework/records/KeyedCollection';
import { flag, link, num, record, text } from '@edit/framework/records/record';
import type { Arc2D } from '@edit/geometry/plane/Arc2D';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import type { PartEdgeData } from '../parts/PartEdgeData';
import type { PartSectionData } from '../parts/PartSectionData';
import { PartUtil } from '../parts/PartUtil';
import type { AreaData } from './AreaData';
import { AreaUtil } from './AreaUtil';
import { ChildrenUtil } from './ChildrenUtil';
import { EdgeChangeUtil } from './EdgeChangeUtil';
import { EdgeUtil } from './EdgeUtil';
import { isComplex } from './kinds';
import { SerialData } from './SerialData';
import type { VertexData } from './VertexData';
import { VertexUtil } from './VertexUtil';

/** Edges that run less than this off level or upright count as such, in mm. */
const STRAIGHT = 0.5;
const ORIGIN = new Point();
/** The bars that can own an edge. */
const OWNERS: Kinds<PartSectionData> = new Set([
  PartCode.SECTION_FRAME,
  PartCode.SECTION_STICK,
  PartCode.SECTION_CORNER,
]);

const edgeLink = (key: string) => link<EdgeData>(key, (id) => EdgeUtil.retrieveData(id));
const vertexLink = (key: string) => link<VertexData>(key, (id) => VertexUtil.retrieveData(id));

/**
 * A side of an area or the line of a mullion, from one vertex to another. An edge that is divided keeps its pieces as
 * children, and they may be divided again.
 */
export class EdgeData extends record(SerialData, {
  /** One of the two pieces that replace an edge which a mullion cuts through. */
  breaked: flag('breaked'),
  /** Place among the edges of its area, or among the segments of a compound edge. */
  index: num('index', 0),
  /** Order among the pieces that sash bars lie on; -1 for an edge that is no such piece. */
  split: num('split', -1),
  /** What lies on such a piece: 0 frame bars, 1 sash bars, 2 accessory bars. */
  splitType: num('splitType', 0),
  /** Borders an opening of a divided leaf. */
  leaf: flag('leaf'),
  p1: vertexLink('p1ID'),
  p2: vertexLink('p2ID'),
  edgeLeftID: text('edgeLeftID'),
  edgeRightID: text('edgeRightID'),
  /** Of a mullion inside a sash: its two directed children, each a side of one of the areas beside it. */
  edgeLeft: edgeLink('edgeLeftID'),
  edgeRight: edgeLink('edgeRightID'),
}) {
  /** Edge materials found here, by kind and track; the check of edge materials fills it. */
  declare sapwoods: Record<string, unknown>;
  /** The code as read last, since nothing else is read as often. */
  declare private kind: number | undefined;

  constructor(raw?: object | string | null, rootName = 'edge') {
    super(raw, rootName);
  }

  protected override __initProp(): void {
    super.__initProp();
    this.sapwoods = {};
    this.kind = undefined;
  }

  /** An EdgeCode. It chooses the record's class, so it never changes. Edges in a divided leaf store none: straight. */
  get code(): number {
    return (this.kind ??= this.getProperty('code', 'number', 0) as number);
  }

  get parent(): EdgeData | null {
    return this.getLink('parentID', (id) => EdgeUtil.retrieveData(id)) as EdgeData | null;
  }

  set parent(value: EdgeData | null) {
    ChildrenUtil.move(this, value);
  }

  /** By id; none when there are none. */
  get children(): FoundRecords<EdgeData> | null {
    const own = ChildrenUtil.list<EdgeData>(this);
    return own ? KeyedCollection.of(own) : EdgeUtil.retrieveChildren(this);
  }

  /** Only an edge outside the plan needs to be given its children; null leaves the answer to the plan. */
  set children(value: FoundRecords<EdgeData> | null) {
    ChildrenUtil.replace(this, value?.toArray());
  }

  /** The area that the edge borders. */
  get area(): AreaData | null {
    const named = this.getLink('areaID', (id) => AreaUtil.retrieveData(id)) as AreaData | null;
    return named ?? AreaUtil.findAreaByEdge(this);
  }

  set area(value: AreaData | null) {
    this.setLink('areaID', value);
  }

  /** Bars, mullions and hardware on the edge, on every track. */
  get parts(): PartEdgeData[] {
    return PartUtil.retrieveEdgeParts(this, 0, true);
  }

  get lineCenter(): Point {
    const { x, y } = this.p1 ?? ORIGIN;
    const end = this.p2 ?? ORIGIN;
    return new Point((x + end.x) / 2, (y + end.y) / 2);
  }

  get center(): Point {
    return this.lineCenter;
  }

  /** From end to end in a straight line; 0 while an end is missing. */
  get distance(): number {
    const { p1, p2 } = this;
    return p1 && p2 ? Point2DUtil.distance(p1, p2) : 0;
  }

  get length(): number {
    return this.distance;
  }

  get geom(): Vector2D | Arc2D {
    return this.chord;
  }

  get chord(): Vector2D {
    return new Vector2D(this.p1 ?? ORIGIN, this.p2 ?? ORIGIN);
  }

  /** From the start to the end, in radians. */
  get angle(): number {
    return Point2DUtil.angle(this.p1 ?? ORIGIN, this.p2 ?? ORIGIN);
  }

  get direction(): 'horizontal' | 'vertical' | 'oblique' {
    const from: PointLike = this.p1 ?? ORIGIN;
    const to: PointLike = this.p2 ?? ORIGIN;
    if (Math.abs(from.y - to.y) < STRAIGHT) return 'horizontal';
    return Math.abs(from.x - to.x) < STRAIGHT ? 'vertical' : 'oblique';
  }

  /** Mirrors the edge materials that lie along the edge. */
  get sapwoodFlipX(): 1 | -1 {
    const { angle } = this;
    return angle >= 0 && angle < Math.PI ? 1 : -1;
  }

  /** How many edges this one was cut from. */
  get level(): number {
    return this.parent ? this.parent.level + 1 : 0;
  }

  /** The whole edge that this one is a piece of. Segments of a compound edge are whole edges. */
  get superEdge(): EdgeData {
    const { parent } = this;
    return parent && !isComplex(parent) ? parent.superEdge : this;
  }

  /** The bar that owns the whole edge, which others lap onto. */
  get superPart(): PartSectionData | null {
    return this.superEdge.parts.find((part) => isPart(part, OWNERS)) ?? null;
  }

  /** Ends of all pieces, and the apexes of the arcs among them. */
  get vertexes(): PointLike[] {
    return EdgeUtil.retrieveVertexes(this);
  }

  get splitsSecFra(): EdgeData[] | null {
    return this.splitsOf(0);
  }

  get splitsSecFan(): EdgeData[] | null {
    return this.splitsOf(1);
  }

  get splitsSecAcc(): EdgeData[] | null {
    return this.splitsOf(2);
  }

  private splitsOf(type: number): EdgeData[] | null {
    const splits = this.children?.toArray().filter((edge) => edge.split > -1 && edge.splitType === type);
    return splits?.length ? splits.sort((a, b) => a.split - b.split) : null;
  }

  /** Whether the user may make an arc of it, or a line of an arc. */
  get codeChangable(): boolean {
    return EdgeChangeUtil.retrieveCodeChangable(this);
  }

  override toString(): string {
    const { p1, p2 } = this;
    return `[id:${this.id.split('-').at(-1)}(${p1?.x},${p1?.y})->(${p2?.x},${p2?.y})]`;
  }

  get description(): string {
    return this.toString();
  }
}
