import { NoInstance } from '@edit/framework/core/NoInstance';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import type { Coords } from '../plan/ProjectData';
import { planOf } from '../profiles/inPlan';
import { ShapeUtil } from '../profiles/ShapeUtil';
import type { PartMetalFanData } from './PartMetalFanData';
import type { PartMetalFrameData } from './PartMetalFrameData';

/** Place of hardware that stands on no bar. */
const UNPLACED = '-1';

/** How high hardware sits, in mm above the foot of its frame. */
export class MetalUtil extends NoInstance {
  /** The height held within the reach of the item's bar; on a level bar it is the bar's. */
  static calculateLimitedSillOffset(metal: PartMetalFrameData, height: number): number {
    const bar = heightsOfBar(metal);
    return bar ? MathUtil.clamp(height, bar.start, bar.end) : height;
  }

  /** What the product wants, else the middle of the bar. */
  static retrieveDefaultSillOffset(metal: PartMetalFrameData | null): number {
    const bar = metal && metal.position !== UNPLACED ? heightsOfBar(metal) : null;
    if (!bar) return 0;
    const height = metal!.product?.metalSillHeight;
    return height ? MathUtil.clamp(height, bar.start, bar.end) : (bar.start + bar.end) / 2;
  }

  /** Above the foot of its sash, never below it. */
  static calculateOffsetFanBottom(metal: PartMetalFanData, coords?: Coords): number {
    const frame = metal.frame?.area?.bounds;
    const fan = metal.fan?.area?.bounds;
    if (!frame || !fan) return 0;
    const mode = coords ?? planOf(metal)?.coords ?? 'flash';
    return Math.max(0, metal.offset - Math.abs(footOf(fan, mode) - footOf(frame, mode)));
  }
}

/** The lower end of an area: y grows downward on the canvas and upward in the 3D mode. */
function footOf(bounds: Rectangle, coords: Coords): number {
  return coords === 'a3d' ? bounds.top : bounds.bottom;
}

/** Both ends of the middle line of the item's bar, or of its edge when that has no bar. */
function heightsOfBar(metal: PartMetalFrameData): { start: number; end: number } | null {
  const plan = planOf(metal);
  const bounds = metal.frame?.area?.bounds;
  const line = ShapeUtil.getMetalLine(metal) ?? metal.edge?.geom;
  if (!line || !plan || !bounds) return null;
  const foot = footOf(bounds, plan.coords);
  const start = Math.abs(foot - line.start.y);
  const end = Math.abs(foot - line.end.y);
  return MathUtil.equal(start, end, DesignConsts.ACCURACY) ? { start, end: start } : { start, end };
}
