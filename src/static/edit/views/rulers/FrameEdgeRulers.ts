import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { PointLike } from '@edit/geometry/plane/Point';
import type { FrameSpace } from './FrameSpace';
import type { RulerItem } from './RulerItem';
import { RulerLevels, type Sides } from './RulerLevels';
import { RulerRayUtil } from './RulerRayUtil';

/** Of a stretch, along the axis. */
type Ends = Pick<RulerItem, 'p1' | 'p2'>;

interface EdgeItem extends RulerItem {
  readonly edge: EdgeData;
}

/** The rulers of a frame's outline along one axis: its overall size, and the sides that are shorter. */
export class FrameEdgeRulers {
  readonly entire: RulerItem;

  constructor(private readonly space: FrameSpace) {
    const { left, top, right, bottom } = space.bounds;
    const p1 = { x: left, y: top };
    const p2 = space.axis === 'x' ? { x: right, y: top } : { x: left, y: bottom };
    this.entire = { source: null, p1, p2, p3: null, p4: null, prev: false, place: p1[space.other], level: 0 };
  }

  filterFrameEdges(): Sides<RulerItem> {
    const { space } = this;
    const edges = space.frame.area!.edges;
    const items: EdgeItem[] = [];
    for (const edge of edges) {
      if (!edge.p1 || !edge.p2 || space.isAcross(edge)) continue;
      const forward = edge.p1[space.axis] <= edge.p2[space.axis];
      const ends = forward ? { p1: edge.p1, p2: edge.p2 } : { p1: edge.p2, p2: edge.p1 };
      if (this.sameExtent(ends, this.entire)) continue;
      const item = this.itemOf(edge, ends, edges);
      // Of sides with the same extent the upper or left one is measured.
      const known = items.findIndex((other) => this.sameExtent(item, other));
      if (known < 0) items.push(item);
      else if (item.place < items[known]!.place) items[known] = item;
    }
    return RulerLevels.arrange(items, space.axis, (item) => this.isFar(item, edges));
  }

  private itemOf(edge: EdgeData, { p1, p2 }: Ends, edges: readonly EdgeData[]): EdgeItem {
    const { axis, other, frame, settings } = this.space;
    const corners = frame.area!.vertexes.map((vertex) => vertex[axis]);
    const at = (point: PointLike, place: number): boolean => this.space.equal(point[axis], place);
    // The outer end of the frame stays where it is.
    const prev = settings.reverseRuler
      ? !(at(p1, this.entire.p1[axis]) && !at(p2, Math.max(...corners)))
      : at(p2, this.entire.p2[axis]) && !at(p1, Math.min(...corners));
    const next = this.getNearVertex(prev ? p1 : p2, prev, edges);
    return {
      edge,
      source: { list: axis === 'x' ? 'rulerHLv1' : 'rulerVLv1', partID: edge.id, ends: [p1, p2] },
      p1,
      p2,
      p3: prev || at(next, p2[axis]) ? null : next,
      p4: prev ? next : null,
      prev,
      place: edge.center[other],
      level: 0,
    };
  }

  /** What stands next along the axis: another side of the frame, or its end. */
  private getNearVertex(origin: PointLike, backwards: boolean, edges: readonly EdgeData[]): PointLike {
    const { axis } = this.space;
    const step = backwards ? -1 : 1;
    const others = edges.filter(({ p1, p2 }) => p1 !== origin && p2 !== origin);
    const hits = RulerRayUtil.hits(origin, this.along(axis, step), others);
    const end = backwards ? this.entire.p1 : this.entire.p2;
    return hits.sort((a, b) => step * (a[axis] - b[axis]))[0] ?? end;
  }

  /** Sides in a notch are measured where nothing of the frame stands between them and their ruler. */
  private isFar({ edge, place }: EdgeItem, edges: readonly EdgeData[]): boolean {
    const { centre, other } = this.space;
    const others = edges.filter((each) => each !== edge);
    const open = (step: number): boolean => !RulerRayUtil.hits(edge.center, this.along(other, step), others).length;
    const [near, far] = [open(-1), open(1)];
    return this.space.isFar(place, near === far ? place > centre[other] : far);
  }

  private along(axis: 'x' | 'y', step: number): PointLike {
    return axis === 'x' ? { x: step, y: 0 } : { x: 0, y: step };
  }

  private sameExtent(a: Ends, b: Ends): boolean {
    const { axis } = this.space;
    return this.space.equal(a.p1[axis], b.p1[axis]) && this.space.equal(a.p2[axis], b.p2[axis]);
  }
}
