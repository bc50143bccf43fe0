import type { PartImageData } from '@edit/document/parts/PartImageData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';
import { Polygon2D } from '@edit/geometry/plane/Polygon2D';
import { Polygon2DUtil } from '@edit/geometry/plane/Polygon2DUtil';
import { Segment2DUtil } from '@edit/geometry/plane/Segment2DUtil';

const cornersOf = ({ view }: PartImageData): readonly PointLike[] =>
  (view as { readonly corners?: readonly PointLike[] } | null)?.corners ?? [];

/**
 * The outlines of photos that lie wholly behind frames: nothing else of them can be seen, or clicked.
 * @returns the corners of each by its record, the lowest first
 */
export function coveredPhotos({ frames, images }: ProjectData): Map<PartImageData, readonly PointLike[]> {
  const isCovered = ({ x, y }: PointLike): boolean => frames.some(({ bounds }) => bounds?.contains(x, y));
  const outlines = images.toArray().map((image) => [image, cornersOf(image)] as const);
  return new Map(outlines.filter(([, corners]) => corners.length && corners.every(isCovered)));
}

/**
 * The photo whose outline is clicked, or missed by a little.
 * @param reach from the line inwards, in mm; outwards it is a third
 */
export function findCoveredPhoto(plan: ProjectData, at: PointLike, reach: number): PartImageData | null {
  const isHit = (corners: readonly PointLike[]): boolean => {
    const isInside = Polygon2DUtil.nexusPoint(new Polygon2D(corners), at) >= 0;
    return corners.some((from, i) => {
      const to = corners[(i + 1) % corners.length]!;
      const distance = Point2DUtil.distance(Segment2DUtil.nearest(from, to, at), at);
      return distance < (isInside ? reach : reach / 3);
    });
  };
  return [...coveredPhotos(plan)].findLast(([, corners]) => isHit(corners))?.[0] ?? null;
}
