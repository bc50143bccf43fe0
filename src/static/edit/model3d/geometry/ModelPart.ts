import type { PointLike } from '@edit/geometry/plane/Point';
import type { Vector3Like } from '@edit/geometry/space/Vector3';
import type { CutPlane } from './SweepUtil';
import type { WallShape } from './PolygonClipUtil';

/** Where a part of the calculated model stands in the one that holds it: mm and degrees; what is missing counts as 0. */
export interface PartLayout {
  readonly x?: number;
  readonly y?: number;
  readonly z?: number;
  readonly length?: number;
  readonly width?: number;
  readonly height?: number;
  readonly rotationX?: number;
  readonly rotationY?: number;
  readonly rotationZ?: number;
  readonly meshRotation?: number;
  readonly meshScaleX?: number;
  readonly meshScaleY?: number;
  readonly isArc?: boolean;
  /** Signed rise of an arched bar. */
  readonly arcHeight?: number;
  /** Outline of a pane. */
  readonly point?: readonly PointLike[];
}

export interface PartLap {
  readonly type?: string;
  readonly cutface?: CutPlane | null;
}

/** A profile, or a member of a combined one. */
export interface PartProfile {
  readonly id?: string;
  /** The face whose colour it shows, "a" to "d". */
  readonly color?: string;
  readonly material?: { readonly id?: string } | null;
  /** Addresses of its drawing; for hardware `source` names the model. */
  readonly source?: string;
  readonly source_low?: string;
  readonly type?: unknown;
  readonly group?: boolean;
  readonly children?: readonly PartMember[];
}

export interface PartMember extends PartProfile {
  readonly layout?: {
    readonly x?: number;
    readonly y?: number;
    readonly scaleX?: number;
    readonly scaleY?: number;
    readonly rotation?: number;
  };
}

/** How a frame is bent in plan. */
export interface ArcInfo {
  readonly arcLength: number;
  readonly chordHeight: number;
  readonly chordLength: number;
  readonly radius: number;
  /** In radians. */
  readonly angle: number;
}

/** A turn of an opening sash, in degrees about a hinge. */
export interface SashTurn {
  readonly rotateAngle: number;
  readonly rotateAxis: Vector3Like & { readonly axis: string };
}

/** An entry of the calculated model. */
export interface ModelPart {
  readonly id: string;
  readonly code: string;
  readonly number?: string;
  readonly position?: string;
  readonly type?: string;
  readonly layout?: PartLayout;
  readonly parts?: readonly ModelPart[] | ModelPart | null;
  readonly profile?: PartProfile | null;
  readonly technics?: { readonly id?: string } | null;
  readonly lapA?: PartLap | null;
  readonly lapB?: PartLap | null;
  // Of frames.
  readonly main?: boolean;
  readonly arcInfo?: ArcInfo | null;
  readonly contour?: { readonly length: number; readonly height: number } | null;
  // Of sashes.
  readonly openMode?: number;
  readonly animation?: SashTurn | readonly SashTurn[] | null;
}

/** A piece of wall that the 3D view adds. */
export interface ModelWall {
  readonly id: string;
  readonly code: string;
  readonly material: string;
  /** Thickness. */
  readonly width: number;
  readonly shape: WallShape;
  readonly layout?: PartLayout;
}

/** The calculated model of a plan, with its walls. */
export interface DesignModel {
  readonly parts?: readonly ModelPart[] | ModelPart | null;
  walls?: ModelWall[];
  rigupWalls?: ModelWall[];
}

/** Several entries, one, or none. */
export function listOf<T extends object>(value: T | readonly T[] | null | undefined): readonly T[] {
  return Array.isArray(value) ? value : value ? [value as T] : [];
}
