import type { PartImageData } from '@edit/document/parts/PartImageData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Polygon2D } from '@edit/geometry/plane/Polygon2D';
import { Polygon2DUtil } from '@edit/geometry/plane/Polygon2DUtil';
import { Segment2DUtil } from '@edit/geometry/plane/Segment2DUtil';

/** What the canvas tells of a picture. */
interface PhotoView {
  readonly corners: readonly PointLike[];
}

/**
 * A photo that lies wholly behind frames is clicked along its edge, through them.
 * @param reach of that edge, in mm
 */
export function findCoveredPhoto(plan: ProjectData, at: PointLike, reach: number): PartImageData | null {
  const isCovered = (corner: PointLike): boolean =>
    plan.frames.some(({ bounds }) => bounds?.contains(corner.x, corner.y));
  const isHit = ({ view }: PartImageData): boolean => {
    const { corners = [] } = (view ?? {}) as Partial<PhotoView>;
    if (!corners.length || !corners.every(isCovered)) return false;
    if (Polygon2DUtil.nexusPoint(new Polygon2D(corners), at) < 0) return false;
    return corners.some((from, i) => {
      const side = Segment2DUtil.nearest(from, corners[(i + 1) % corners.length]!, at);
      return Point2DUtil.distance(side, at) < reach;
    });
  };
  return plan.images.toArray().findLast(isHit) ?? null;
}
