import { NoInstance } from '@edit/framework/core/NoInstance';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { PointLike } from '@edit/geometry/plane/Point';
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
    const edge = heightsOfEdge(metal);
    return edge ? hold(metal, height, edge) : height;
  }

  /** What the product wants, else the middle of the bar. */
  static retrieveDefaultSillOffset(metal: PartMetalFrameData | null): number {
    const edge = metal && metal.position !== UNPLACED ? heightsOfEdge(metal) : null;
    if (!edge) return 0;
    const height = metal!.product?.metalSillHeight;
    return height ? hold(metal!, height, edge) : (edge.start + edge.end) / 2;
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

interface Heights {
  readonly start: number;
  readonly end: number;
}

/**
 * Keeps the height within the edge. An item that would still miss the bar, which ends before its edge does, at the
 * frame or at a mullion, is moved to where all of it lies on the bar.
 */
function hold(metal: PartMetalFrameData, height: number, edge: Heights): number {
  const held = MathUtil.clamp(height, edge.start, edge.end);
  const ends = edge.start === edge.end ? null : ShapeUtil.getMetalEnds(metal);
  const bar = ends && heightsOf(metal, ...ends);
  if (!bar || held === MathUtil.clamp(held, bar.start, bar.end)) return held;
  const [low, high] = [Math.min(bar.start, bar.end), Math.max(bar.start, bar.end)];
  const room = Math.min(((metal.profile as { height?: number } | null)?.height ?? 0) / 2, (high - low) / 2);
  return MathUtil.clamp(held, low + room, high - room);
}

/** Both ends of the middle line of the drawn bar, as long as its edge, or of the edge when that has no bar. */
function heightsOfEdge(metal: PartMetalFrameData): Heights | null {
  const line = ShapeUtil.getMetalLine(metal) ?? metal.edge?.geom;
  const heights = line && heightsOf(metal, line.start, line.end);
  if (!heights) return null;
  const { start, end } = heights;
  return MathUtil.equal(start, end, DesignConsts.ACCURACY) ? { start, end: start } : heights;
}

/** Above the foot of the item's frame. */
function heightsOf(metal: PartMetalFrameData, start: PointLike, end: PointLike): Heights | null {
  const plan = planOf(metal);
  const bounds = metal.frame?.area?.bounds;
  if (!plan || !bounds) return null;
  const foot = footOf(bounds, plan.coords);
  return { start: Math.abs(foot - start.y), end: Math.abs(foot - end.y) };
}
