import { AreaUtil } from '@edit/calculation/graph/AreaUtil';
import { EdgeCode } from '@edit/document/codes/EdgeCode';
import type { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { PartCornerData } from '@edit/document/parts/PartCornerData';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import type { PartLeafData } from '@edit/document/parts/PartLeafData';
import type { PartStickData } from '@edit/document/parts/PartStickData';
import { PartUtil } from '@edit/document/registry/PartUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';

/** Where the number of a part stands, in mm on the sketch. */
export interface BaleLabel {
  part: PartData;
  place: PointLike;
}

/** From the corner of a frame or sash into it. */
const INSIDE = 200;
/** Between the numbers of sashes that lie behind each other. */
const STEP = 130;
/** From the end of a corner post. */
const BESIDE = 180;

/** Finds the places of part numbers. */
export class BaleLabels extends NoInstance {
  /** In the first corner of a rectangle, in the middle of any other frame. */
  static ofFrame(frame: PartFrameData): BaleLabel[] {
    const { area } = frame;
    if (!area) return [];
    const [first, second] = area.vertexes;
    if (!AreaUtil.isRectangle(area)) return [{ part: frame, place: area.center }];
    return [{ part: frame, place: inward(first!, second!, area.vertexes.at(-1)!) }];
  }

  /** Side by side in the last corner of the first sash. */
  static ofLeaf(leaf: PartLeafData): BaleLabel[] {
    const fans = PartUtil.retrieveFansByLeaf(leaf);
    const vertexes = fans[0]?.area?.vertexes ?? [];
    if (vertexes.length < 3) return [];
    const { x, y } = inward(vertexes.at(-1)!, vertexes.at(-2)!, vertexes[0]!);
    return fans.map((part, i) => ({ part, place: { x: x - i * STEP, y } }));
  }

  static ofStick(stick: PartStickData): BaleLabel[] {
    const place = BaleLabels.stickCenterEdge(stick);
    return place ? [{ part: stick, place }] : [];
  }

  static ofCorner(corner: PartCornerData): BaleLabel[] {
    const { center, edge, shape } = corner;
    if (!center || !edge?.p1 || !edge.p2) return [];
    const upright = shape === 'corner_v';
    const place = { x: upright ? center.x : edge.p2.x - BESIDE, y: upright ? edge.p1.y - BESIDE : center.y };
    return [{ part: corner, place }];
  }

  /** The middle of a mullion; of a polyline the middle of its middle piece, or where the two middle ones meet. */
  static stickCenterEdge({ children, edge }: PartStickData): PointLike | null {
    if (edge?.code !== EdgeCode.COMPLEX) {
      const bar = children?.find((part) => PartUtil.SECTIONS.has(part.code)) as { edge?: EdgeData | null } | undefined;
      return BaleLabels.findEdgeCenter(bar?.edge ?? edge);
    }
    const pieces = (edge.children?.toArray() ?? []).toSorted((a, b) => a.index - b.index);
    const middle = pieces[Math.floor(pieces.length / 2)];
    return pieces.length % 2 ? BaleLabels.findEdgeCenter(middle) : (middle?.p1 ?? null);
  }

  static findEdgeCenter(edge: EdgeData | null | undefined): PointLike | null {
    if (!edge) return null;
    return edge.code === EdgeCode.ARC ? (edge as EdgeArcData).assist : edge.lineCenter;
  }
}

/** From a corner towards the middle between its neighbours' directions. */
function inward(corner: PointLike, a: PointLike, b: PointLike): Point {
  const [p, q] = [a, b].map((to) => Point2DUtil.offset(corner, Point2DUtil.angle(corner, to), 1)) as [Point, Point];
  return Point2DUtil.offset(corner, Point2DUtil.angle(corner, Point.interpolate(p, q, 0.5)), INSIDE);
}
