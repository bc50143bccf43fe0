import { TextPlaceUtil } from '@edit/calculation/follow/TextPlaceUtil';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { AreaData } from '@edit/document/graph/AreaData';
import { OpenPlan } from '@edit/document/plan/OpenPlan';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { StaticsUtil } from '@edit/document/plan/StaticsUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import { DockUtil } from '../frames/DockUtil';
import { ModuleMoveUtil } from '../frames/ModuleMoveUtil';

/** Length of a post that stands on its own, in mm. */
const FREE_LENGTH = 2000;
/** So many levels of rulers lie between a frame and a free post, and one more where mullions are measured. */
const RULERS = 4;

/** Where corner posts go: along their centre lines, upright ones from below, level ones from the left. In mm. */
export class CornerPlacement extends NoInstance {
  static readonly UPRIGHT = 'corner_v';
  static readonly LEVEL = 'corner_h';

  /** A post against that side of a part with these bounds, as long as the side. */
  static beside({ left, top, right, bottom }: Rectangle, side: number, thickness: number): [Point, Point] {
    const half = thickness / 2;
    const upright = (x: number): [Point, Point] => [new Point(x, bottom), new Point(x, top)];
    const level = (y: number): [Point, Point] => [new Point(left, y), new Point(right, y)];
    if (side === DockUtil.LEFT) return upright(left - half);
    if (side === DockUtil.RIGHT) return upright(right + half);
    return side === DockUtil.TOP ? level(top - half) : level(bottom + half);
  }

  /** A post on its own, beyond the rulers of the nearest frame: a level one above it, an upright one left of it. */
  static free(plan: ProjectData, shape: string, thickness: number, center: PointLike): [Point, Point] {
    const half = FREE_LENGTH / 2;
    if (shape === CornerPlacement.LEVEL) {
      const area = ProjectUtil.retrieveTLArea(plan);
      const x = area ? RectangleUtil.getCenter(area.bounds).x : center.x;
      const y = (area ? area.bounds.top - distance(area, 'ST') : center.y) - thickness / 2;
      return [new Point(x - half, y), new Point(x + half, y)];
    }
    const area = ProjectUtil.retrieveLTArea(plan);
    const x = (area ? area.bounds.left - distance(area, 'HT') : center.x) - thickness / 2;
    const y = area ? RectangleUtil.getCenter(area.bounds).y : center.y;
    return [new Point(x, y + half), new Point(x, y - half)];
  }

  /** Puts a post whose thickness has changed back against its left or upper neighbour, else against the other one. */
  static seat(corner: PartCornerData): void {
    const { edge, shape, thickness } = corner;
    const upright = shape === CornerPlacement.UPRIGHT;
    const [before, after] = upright ? (['left', 'right'] as const) : (['top', 'bottom'] as const);
    const near = corner.rigupLeft?.bounds;
    const far = corner.rigupRight?.bounds;
    const centre = near ? near[after] + thickness / 2 : far ? far[before] - thickness / 2 : NaN;
    if (!Number.isFinite(centre)) return;
    for (const end of [edge?.p1, edge?.p2]) if (end) end[upright ? 'x' : 'y'] = centre;
  }

  /** The same; what hangs together with it on the other side moves along, and its label stays on it. */
  static fit(corner: PartCornerData): void {
    CornerPlacement.seat(corner);
    const { rigupLeft, rigupRight } = corner;
    const [own, next] = [corner.bounds, rigupRight?.bounds];
    if (rigupLeft && own && next) {
      const upright = corner.shape === CornerPlacement.UPRIGHT;
      const gap = upright ? own.right - next.left : own.bottom - next.top;
      if (gap) ModuleMoveUtil.moveBeyond(corner, upright ? DockUtil.RIGHT : DockUtil.BOTTOM, upright ? 'x' : 'y', gap);
    }
    const label = OpenPlan.data?.cornerTexts.find('cornerID', corner.id)[0];
    if (label) TextPlaceUtil.seatCorner(label);
  }
}

/** From a frame to a free post beside it. @param mullions component number of those that add a level of rulers there */
function distance(area: AreaData, mullions: string): number {
  const { frame } = area;
  const measured = frame !== null && StaticsUtil.staticsSticksByType(frame, mullions) > 0;
  return DesignConsts.THICKNESS_RULER * (measured ? RULERS + 1 : RULERS);
}
