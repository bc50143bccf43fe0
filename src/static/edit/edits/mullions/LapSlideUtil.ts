import type { AreaData } from '@edit/document/graph/AreaData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import type { Axis } from '@edit/document/graph/EdgeChangeUtil';
import { EdgeChangeUtil } from '@edit/document/graph/EdgeChangeUtil';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { EdgeLapUtil, SAME_PLACE } from '@edit/document/graph/EdgeLapUtil';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import { isArc } from '@edit/document/graph/kinds';
import type { VertexData } from '@edit/document/graph/VertexData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ShapeLines } from '@edit/document/profiles/ShapeLines';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { ArgumentArcRadiusUnequalError } from '@edit/framework/errors/errors';
import { RefusedError } from '@edit/framework/errors/RefusedError';
import { assign } from '@edit/framework/records/assign';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { Arc2DUtil } from '@edit/geometry/plane/Arc2DUtil';
import { Point } from '@edit/geometry/plane/Point';
import { Polygon2DUtil } from '@edit/geometry/plane/Polygon2DUtil';
import type { Shape2D } from '@edit/geometry/plane/Shape2D';
import { Shape2DUtil } from '@edit/geometry/plane/Shape2DUtil';
import { ShapeSectionUtil } from '@edit/geometry/plane/ShapeSectionUtil';

/** Between its sides an opening has at least this, in mm: nearer ones count as one line when openings are joined. */
const LEAST = 1;
/** How far an end may be from its bar, in mm. */
const ABOUT = 2;
/** Half a millimetre: sides nearer to each other lie on one line. */
const DRAWN = 0;

/** Moves ends of mullions along the bars that they end on. */
export class LapSlideUtil extends NoInstance {
  /**
   * Lets a mullion's end follow the edge that it ends on.
   * @param axis along which the vertex has moved
   * @param old where it was on the other axis; the nearest place on an arc counts
   */
  static slide(vertex: VertexData, axis: Axis, old: number): void {
    if (!vertex.lapEdge) return;
    const place = EdgeChangeUtil.eval(settled(vertex.lapEdge).geom, axis, vertex[axis], old);
    if (Number.isFinite(place)) vertex[axis === 'x' ? 'y' : 'x'] = place;
  }

  /** Puts mullions' ends back onto arched mullions that have moved from under them, along their own lines. */
  static returnToArcs(area: AreaData): void {
    for (const vertex of AreaUtil.retrieveAllVertices(area)) {
      const arc = vertex.lapEdge?.superEdge;
      if (!isArc(arc) || !vertex.hostEdge || EdgeLapUtil.isOnBar(vertex)) continue;
      const hits = Arc2DUtil.intersectLine(arc.geom, vertex.hostEdge.chord) ?? [];
      const [place] = hits.sort((a, b) => Point.distance(a, vertex) - Point.distance(b, vertex));
      if (place) assign(vertex, { x: place.x, y: place.y });
    }
  }

  /** Works out all arcs anew. An arch that others end on can't follow every change. */
  static fitArcs(plan: ProjectData): void {
    try {
      EdgeUtil.updateArcsCenter(plan);
    } catch (error) {
      if (!(error instanceof ArgumentArcRadiusUnequalError)) throw error;
      throw new RefusedError('尺寸超出了限制范围！');
    }
  }

  /**
   * Puts all that lay on pieces of a side onto the whole one that takes their place: mullions' ends along their mullions,
   * other corners straight across.
   */
  static settle(whole: EdgeData, pieces: readonly EdgeData[]): void {
    const { geom } = whole;
    for (const corner of new Set(pieces.flatMap(cornersOn))) {
      if (corner === whole.p1 || corner === whole.p2 || ShapeSectionUtil.distance(geom, corner) < SAME_PLACE) continue;
      const along = corner.hostEdge?.geom;
      const place = (along && ShapeLines.intersect(geom, along, corner)) ?? ShapeSectionUtil.nearest(geom, corner);
      corner.x = place.x;
      corner.y = place.y;
    }
  }

  /** Whether the opening and all that it is divided into have closed outlines and room, and no sash has lost a bar. */
  static isClosed(this: void, area: AreaData): boolean {
    if (!area.closed || !hasRoom(area)) return false;
    // Of a mullion that has got outside, one of the panes lies on the wrong side, and so does all of a frame whose sunken
    // arch has come out below.
    const { shape } = area;
    if (!Shape2DUtil.clockwise(shape) || crosses(shape) || area.edges.some(runsRound)) return false;
    return (area.children ?? []).every(LapSlideUtil.isClosed);
  }

  /** The same, and whether every mullion still ends on its bar. */
  static isSound(area: AreaData): boolean {
    return LapSlideUtil.isClosed(area) && AreaUtil.retrieveAllVertices(area).every((end) => EdgeLapUtil.isOnBar(end));
  }
}

const hasRoom = ({ bounds: { height, width } }: AreaData): boolean => Math.min(height, width) >= LEAST;

/**
 * Whether two sides lie on each other, or meet elsewhere than about their ends, which may be a little off the bars that
 * they lie on.
 */
function crosses({ sections }: Shape2D): boolean {
  const isApart = (i: number, j: number): boolean => j - i > 1 && j - i < sections.length - 1;
  return sections.some((a, i) =>
    sections.slice(i + 1).some((b, k) => {
      if (!ShapeSectionUtil.isArc(a) && !ShapeSectionUtil.isArc(b) && Polygon2DUtil.__overlap(a, b, DRAWN)) return true;
      if (!isApart(i, i + 1 + k)) return false;
      if (Point.distance(a.start, b.start) < LEAST) return true; // what lies between them hangs on one point
      const hits = EdgeChangeUtil.intersect(a, b, DesignConsts.ACCURACY);
      return hits.some((hit) => [a.start, a.end, b.start, b.end].every((end) => Point.distance(hit, end) > ABOUT));
    }),
  );
}

/** Whether a piece of an arch runs once round its circle: the mullions that it lies between have passed each other. */
const runsRound = (side: EdgeData): boolean => isArc(side) && side.length > side.superEdge.length + LEAST;

/** Ends of all that lies on an edge. */
function cornersOn(edge: EdgeData): VertexData[] {
  const pieces = edge.children?.toArray() ?? [];
  return pieces.flatMap((piece) => [piece.p1!, piece.p2!, ...cornersOn(piece)]);
}

/** The whole edge, with its arc as its ends are now. The pieces of an arc follow once all their ends are in place. */
function settled({ superEdge }: EdgeData): EdgeData {
  if (isArc(superEdge)) superEdge.calculateArcCenter();
  return superEdge;
}
