import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { AreaData } from '@edit/document/graph/AreaData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import type { EdgeComplexData } from '@edit/document/graph/EdgeComplexData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { isComplex } from '@edit/document/graph/kinds';
import type { VertexData } from '@edit/document/graph/VertexData';
import { LeafUtil } from '@edit/document/leaves/LeafUtil';
import type { PartStickData } from '@edit/document/mullions/PartStickData';
import { PlanMemo } from '@edit/document/plan/PlanMemo';
import type { PointLike } from '@edit/geometry/plane/Point';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import type { FrameSpace } from './FrameSpace';
import type { RulerItem, RulerList, RulerSource } from './RulerItem';
import { RulerLevels, type Sides, type Stretch } from './RulerLevels';

/** A row of rulers, one behind the other, through all points at which something is divided. */
interface Chain extends Stretch {
  readonly points: readonly PointLike[];
  readonly source: RulerSource;
}

/** Chains along the sides of a frame and its mullions. The lower priority stays when two divide alike. */
interface StickChain extends Chain {
  readonly priority: number;
}

const SIDE_BARS = 0;
const MULLIONS = 1;

const LISTS = {
  x: { leaf: 'rulerLeafH', left: 'rulerStickHL', right: 'rulerStickHR', complex: 'rulerComplexH' },
  y: { leaf: 'rulerLeafV', left: 'rulerStickVL', right: 'rulerStickVR', complex: 'rulerComplexV' },
} as const satisfies Record<string, Record<string, RulerList>>;

/** The sides of the areas along a mullion, which are pieces of it. */
const piecesBeside = new PlanMemo('structure', (edge: EdgeData) => {
  const [left, right]: [AreaData[], AreaData[]] = [[], []];
  AreaUtil.getEdgeSideArea(edge, left, right, edge);
  const along = (areas: AreaData[]): EdgeData[] => piecesOf(edge).filter(({ area }) => area && areas.includes(area));
  return { left: along(left), right: along(right) };
});

/** The rulers that show how mullions and sashes divide a frame, along one axis. */
export class RulerChains {
  constructor(private readonly space: FrameSpace) {}

  /** Sashes that are kept equally wide have no sizes of their own. */
  filterLeafs(): Sides<RulerItem> {
    const { frame, axis, other } = this.space;
    const chains: Chain[] = [];
    for (const leaf of LeafUtil.findLeafsInFrame(frame)) {
      if (leaf.optimizeEnabled || !leaf.area) continue;
      const points = this.filterVertex(AreaUtil.retrieveAllVertices(leaf.area));
      const place = RectangleUtil.getCenter(leaf.area.bounds)[other];
      if (points.length > 2) chains.push(chainOf(points, LISTS[axis].leaf, leaf.id, place));
    }
    return this.createRaw(chains);
  }

  /** One vertex for each place along the axis at which something stands across it. */
  filterVertex(vertices: readonly VertexData[]): VertexData[] {
    const { axis, other } = this.space;
    const along = axis === 'x' ? 'horizontal' : 'vertical';
    const kept: VertexData[] = [];
    for (const vertex of [...vertices].sort((a, b) => a[axis] - b[axis])) {
      if (vertex.hostEdge?.direction === along) continue;
      const last = kept.at(-1);
      if (!last || !this.level(last, vertex)) kept.push(vertex);
      else if (vertex[other] <= last[other]) kept[kept.length - 1] = vertex;
    }
    return kept;
  }

  filterStickEdges(): Sides<RulerItem> {
    const { frame, axis, settings } = this.space;
    const sticks = childrenOf(frame, PartCode.STICK);
    if (!sticks.length) return { near: [], far: [] };
    const equal = settings.equipartitionRuler ? null : sticks.filter((stick) => stick.equipartitionGroup);
    const chains: StickChain[] = [];
    const offer = (points: PointLike[], side: 'left' | 'right' | 'complex', edge: EdgeData, priority: number): void => {
      if (!equal || this.stickShowInRuler(edge, points, equal))
        this.createStickItem(points, chains, edge, LISTS[axis][side], priority);
    };
    for (const edge of frame.area!.edges)
      if (!this.space.isAcross(edge)) offer(this.endsOf(piecesOf(edge)), 'right', edge, SIDE_BARS);
    for (const { edge } of sticks) {
      if (!edge) continue;
      if (isComplex(edge)) offer(this.bends(edge), 'complex', edge, MULLIONS);
      else if (!this.space.isAcross(edge)) {
        const { left, right } = piecesBeside.get(edge);
        offer(this.endsOf(left), 'left', edge, MULLIONS);
        offer(this.endsOf(right), 'right', edge, MULLIONS);
      }
    }
    return this.createRaw(chains);
  }

  /** Whether the points tell more than where mullions stand that keep equal distances. */
  stickShowInRuler(edge: EdgeData, points: readonly PointLike[], sticks: readonly PartStickData[]): boolean {
    const known = [edge, ...sticks.map((stick) => stick.edge)].flatMap((line) =>
      [line?.p1 ?? [], line?.p2 ?? []].flat(),
    );
    return points.some((point) => !known.some((end) => this.vertexEqual(end, point)));
  }

  /** Adds a vertex to the list, unless there is one at the same place along the axis. */
  insertVertex(vertex: PointLike, list: PointLike[]): void {
    if (!list.some((known) => this.level(known, vertex))) list.push(vertex);
  }

  /** Takes up a chain, unless others show the same; those that it makes needless go. */
  createStickItem(
    points: readonly PointLike[],
    chains: StickChain[],
    edge: EdgeData,
    list: RulerList,
    priority: number,
  ): void {
    if (points.length < 3) return;
    const { axis, other } = this.space;
    const sorted = [...points].sort((a, b) => a[axis] - b[axis]);
    const chain = { ...chainOf(sorted, list, edge.id, this.placeOf(edge)[other]), priority };
    for (const held of Array.from(chains)) {
      const relation = this.compareVertexes(held.points, sorted);
      if (relation === 2) return;
      if (relation === 1) {
        if (priority < held.priority || (priority === held.priority && chain.place < held.place))
          chains[chains.indexOf(held)] = chain;
        return;
      }
      if (relation === 3) chains.splice(chains.indexOf(held), 1);
    }
    chains.push(chain);
  }

  /** 1 when both divide alike, 2 when the first holds the second as a part of it, 3 the other way round, else 0. */
  compareVertexes(a: readonly PointLike[], b: readonly PointLike[]): 0 | 1 | 2 | 3 {
    const [long, short] = a.length < b.length ? [b, a] : [a, b];
    for (let from = 0; from + short.length <= long.length; from++)
      if (short.every((point, i) => this.level(point, long[from + i]!)))
        return a.length === b.length ? 1 : a.length > b.length ? 2 : 3;
    return 0;
  }

  vertexEqual(a: PointLike, b: PointLike): boolean {
    return this.level(a, b) && this.space.equal(a[this.space.other], b[this.space.other]);
  }

  private level(a: PointLike, b: PointLike): boolean {
    return this.space.equal(a[this.space.axis], b[this.space.axis]);
  }

  private endsOf(pieces: readonly EdgeData[]): PointLike[] {
    const points: PointLike[] = [];
    for (const { p1, p2 } of pieces) for (const end of [p1, p2]) if (end?.showInRuler) this.insertVertex(end, points);
    return points;
  }

  /** The bends of a polyline mullion, between the ends of the frame. */
  private bends(edge: EdgeComplexData): PointLike[] {
    const { left, top, right, bottom } = this.space.bounds;
    const points: PointLike[] =
      this.space.axis === 'x'
        ? [
            { x: left, y: bottom },
            { x: right, y: bottom },
          ]
        : [
            { x: right, y: top },
            { x: right, y: bottom },
          ];
    for (const vertex of edge.ps) this.insertVertex(vertex, points);
    return points;
  }

  private placeOf(edge: EdgeData): PointLike {
    if (!isComplex(edge)) return edge.center;
    const { ps } = edge as EdgeComplexData;
    const middle = (values: number[]): number => (Math.min(...values) + Math.max(...values)) / 2;
    return { x: middle(ps.map(({ x }) => x)), y: middle(ps.map(({ y }) => y)) };
  }

  /** Stacks the chains on both sides and cuts them into single rulers. */
  private createRaw(chains: readonly Chain[]): Sides<RulerItem> {
    const { near, far } = RulerLevels.arrange(chains, this.space.axis, ({ place }) => this.space.isFar(place));
    const cut = (level: Chain[]): RulerItem[] => level.flatMap((chain) => this.segmentsOf(chain));
    return { near: near.map(cut), far: far.map(cut) };
  }

  /** A typed size keeps the far end of the chain in place: the last ruler moves its start, the others their ends. */
  private segmentsOf({ points, source, place, level }: Chain): RulerItem[] {
    const last = points.length - 2;
    return points.slice(1).map((p2, i) => ({
      source,
      place,
      level,
      p1: points[i]!,
      p2,
      p3: points[i + 2] ?? null,
      p4: points[i - 1] ?? null,
      prev: i > 0 && (i === last || this.space.settings.reverseRuler),
    }));
  }
}

function chainOf(points: readonly PointLike[], list: RulerList, partID: string, place: number): Chain {
  const [p1, p2] = [points[0]!, points.at(-1)!];
  return { points, source: { list, partID, ends: [p1, p2] }, p1, p2, place, level: 0 };
}

function piecesOf(edge: EdgeData): readonly EdgeData[] {
  return edge.children?.toArray() ?? [];
}
