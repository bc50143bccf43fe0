import { AbstractError } from '@edit/framework/errors/errors';
import { Journal } from '@edit/framework/records/Journal';
import type { FoundRecords } from '@edit/framework/records/KeyedCollection';
import { flag, num, record } from '@edit/framework/records/record';
import type { JsonMap } from '@edit/framework/records/VO';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Point } from '@edit/geometry/plane/Point';
import { Polygon2D } from '@edit/geometry/plane/Polygon2D';
import { Polygon2DUtil } from '@edit/geometry/plane/Polygon2DUtil';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import { Shape2D } from '@edit/geometry/plane/Shape2D';
import { Shape2DUtil } from '@edit/geometry/plane/Shape2DUtil';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import type { PartFrameData } from '../frames/PartFrameData';
import type { PartAreaData } from '../parts/PartAreaData';
import { PartUtil } from '../parts/PartUtil';
import { AreaUtil } from './AreaUtil';
import { ChildrenUtil } from './ChildrenUtil';
import type { EdgeData } from './EdgeData';
import { EdgeUtil } from './EdgeUtil';
import { SerialData } from './SerialData';
import type { VertexData } from './VertexData';
import { VertexUtil } from './VertexUtil';

/** The lists of an area by their stored keys. */
interface Outline {
  vertex: readonly VertexData[];
  edge: readonly EdgeData[];
  split: readonly EdgeData[];
}

interface Measures {
  revision: number;
  bounds?: Rectangle;
  center?: Point;
}

/** mm² to m². */
const SQUARE_METRES = 1e-6;

/**
 * A closed region of the design graph. Mullions divide an area into child areas. Its lists are replaced, never changed
 * in place.
 */
export class AreaData extends record(SerialData, {
  /** An opening that a divided leaf has. */
  leaf: flag('leaf'),
  /** Place among the pieces of the split that made the area. */
  index: num('index'),
  /** The opening of the plan's main frame. */
  main: flag('main'),
}) {
  declare view: object | null;
  declare private lists: Outline;
  declare private measured: Measures | undefined;

  constructor(raw?: object | string | null) {
    super(raw, 'area');
  }

  protected override __initProp(): void {
    super.__initProp();
    this.view ??= null;
    this.lists = { vertex: [], edge: [], split: [] };
    this.measured = undefined;
  }

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    this.lists = {
      vertex: resolve(this.data.vertex, (source) => VertexUtil.retrieveData(source)),
      edge: resolve(this.data.edge, (source) => EdgeUtil.retrieveData(source)),
      split: resolve(this.data.split, (source) => EdgeUtil.retrieveData(source)),
    };
    this.home?.update(this);
  }

  /** Written key by key: nothing else of the stored map survives. */
  override toJSONObject(): JsonMap {
    // Not as they are read: a missing index, written as null, would come back as 0.
    const { code = null, leaf = false, index = null, main = false, parentID } = this.data;
    const json: JsonMap = { id: this.id, code, leaf, index, main };
    for (const key of ['vertex', 'edge', 'split'] as const) {
      const ids = [...new Set(this.lists[key].map((each) => each.id))];
      if (ids.length) json[key] = ids.length > 1 ? ids : ids[0];
    }
    if (parentID) json.parentID = parentID;
    return json;
  }

  protected override cloneAttributes(target: this): this {
    super.cloneAttributes(target);
    target.lists = this.lists;
    return target;
  }

  override idsOf(link: string): readonly string[] {
    return link === 'vertex' || link === 'edge' ? this.lists[link].map(({ id }) => id) : super.idsOf(link);
  }

  private replaceList<K extends keyof Outline>(key: K, list: Outline[K]): void {
    const old = this.lists;
    const write = (lists: Outline): void => {
      this.lists = lists;
      this.home?.update(this, key);
    };
    Journal.write(
      () => write({ ...old, [key]: list }),
      () => write(old),
      { on: this, key, from: old[key], to: list },
    );
  }

  /** An AreaCode. It chooses the record's class. */
  get code(): number {
    return this.getProperty('code', 'number') as number;
  }

  set code(value: number) {
    this.setProperty('code', value);
  }

  /** The corners in order. */
  get vertexes(): readonly VertexData[] {
    return this.lists.vertex;
  }

  set vertexes(list: readonly VertexData[]) {
    this.replaceList('vertex', list);
  }

  /** As the outline runs: `edges[i]` starts at `vertexes[i]`. */
  get edges(): readonly EdgeData[] {
    return this.lists.edge;
  }

  set edges(list: readonly EdgeData[]) {
    this.replaceList('edge', list);
  }

  /** The mullion edges and dividing lines that cut the area into its children. */
  get splits(): readonly EdgeData[] {
    return this.lists.split;
  }

  set splits(list: readonly EdgeData[]) {
    this.replaceList('split', list);
  }

  /** From left to right, then from top to bottom; none when there are none. */
  get children(): readonly AreaSub[] | null {
    return ChildrenUtil.list<AreaSub>(this) ?? AreaUtil.retrieveChildren(this);
  }

  /** Only an area outside the plan needs to be given its children; null leaves the answer to the plan. */
  set children(list: readonly AreaSub[] | null) {
    ChildrenUtil.replace(this, list);
  }

  get numChildren(): number {
    return this.ownChildren?.length ?? this.home?.find('parentID', this.id).length ?? 0;
  }

  /** Frame, leaves, sashes and fills of this very area, by id; none when there are none. */
  get parts(): FoundRecords<PartAreaData> | null {
    return PartUtil.retrieveAreaParts(this);
  }

  /** Whether the sides in order form a closed outline; those of a damaged plan may not. */
  get closed(): boolean {
    return this.sections !== null;
  }

  private get sections(): Shape2D | null {
    try {
      const geoms = this.edges.map((edge) => edge.geom); // fails for an arc whose centre doesn't belong to its ends
      return geoms.length > 1 ? new Shape2D(geoms) : null;
    } catch {
      return null; // the plan's reader reports it, see `closed`
    }
  }

  /** The outline. Where the sides don't close, straight lines through the corners stand for them. */
  get shape(): Shape2D {
    const { sections } = this;
    if (sections) return sections;
    const points = this.vertexPoints;
    if (points.length < 2) points.push(points[0] ?? new Point(), points[0] ?? new Point());
    return new Shape2D(points.map((point, i) => new Vector2D(point, points[(i + 1) % points.length]!)));
  }

  /** What was found out for as long as the plan's graph stays the same. */
  private get measures(): Measures {
    const plan = this.home?.plan;
    const revision = plan ? plan.vertexes.revision + plan.edges.revision + plan.areas.revision : -1;
    if (plan && this.measured?.revision === revision) return this.measured;
    return (this.measured = { revision });
  }

  private get box(): Rectangle {
    // Between straight sides the corners tell, and they are read much faster than an outline is made.
    return (this.measures.bounds ??= this.hasCurve
      ? Shape2DUtil.bounds(this.shape, 2)
      : Polygon2DUtil.__bounds(this.vertexes));
  }

  get bounds(): Rectangle {
    return this.box.clone();
  }

  /** Of the bounding box, in m². */
  get acreage(): number {
    const { width, height } = this.box;
    return MathUtil.float(width * height * SQUARE_METRES, 4);
  }

  get center(): Point {
    const { measures } = this;
    if (!measures.center) {
      const gravity = (!this.hasCurve && Shape2DUtil.gravityOf(this.vertexes)) || Shape2DUtil.gravity(this.shape);
      measures.center = Number.isFinite(gravity.x + gravity.y) ? gravity : RectangleUtil.getCenter(this.box);
    }
    return measures.center.clone();
  }

  get vertexPoints(): Point[] {
    return this.vertexes.map((vertex) => vertex.point);
  }

  get vertexGeom(): Polygon2D {
    return new Polygon2D(this.vertexPoints);
  }

  /** The outline as it is drawn. */
  get shapePoints(): Point[] {
    return this.hasCurve ? Shape2DUtil.points(this.shape, 5) : this.vertexPoints;
  }

  get hasLeafOrFan(): boolean {
    return AreaUtil.containsLeafOrFan(this);
  }

  get hasCurve(): boolean {
    return AreaUtil.containsArcEdge(this);
  }

  get frame(): PartFrameData | null {
    return PartUtil.retrieveFrameByArea(this);
  }

  /** The area that this one was split from in the first place. */
  get superArea(): AreaData {
    throw new AbstractError('superArea');
  }

  override toString(): string {
    return `{\n\t${this.edges.join('\n\t')}\n}`;
  }
}

type AreaSub = import('./AreaSubData').AreaSubData;

/** One entry or many, each an id or a record; what leads nowhere is left out. */
function resolve<T>(stored: unknown, find: (source: string | JsonMap) => T | null): T[] {
  const sources = stored == null ? [] : ([stored].flat() as (string | JsonMap)[]);
  return sources.map((source) => find(source)).filter((found) => found !== null);
}
