import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { Axis } from '@edit/document/graph/EdgeChangeUtil';
import type { VertexData } from '@edit/document/graph/VertexData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { DesignConsts } from '@edit/framework/session/DesignConsts';

const { SKETCH_H, SKETCH_W, THICKNESS_SECTION_FRAME } = DesignConsts;
/** Between the ends of a post, in mm. */
const SHORTEST = 1;

/** The way that a handle can be dragged, in mm on the sketch. */
export interface VertexWay {
  readonly axis: Axis;
  readonly low: number;
  readonly high: number;
  /** Where the end is that stays. */
  readonly other: number;
  readonly frame: PartFrameData | null;
  readonly post: PartCornerData | null;
}

/** Where corners of empty frames and ends of corner posts may go. */
export class VertexWayUtil extends NoInstance {
  static findWay(vertex: VertexData, plan: ProjectData): VertexWay | null {
    const post = plan.corners.find(({ edge }) => edge !== null && edge === vertex.hostEdge) ?? null;
    if (post) {
      const axis = post.shape === 'corner_v' ? 'y' : 'x';
      const other = post.edge!.p1 === vertex ? post.edge!.p2! : post.edge!.p1!;
      return { ...between(vertex, other, axis, SHORTEST), axis, other: other[axis], frame: null, post };
    }
    const { topArea } = vertex;
    if (!topArea) return null;
    // Bottom left, top left, top right, bottom right: a corner keeps its distance from the one on the same side.
    const corners = topArea.vertexes;
    const other = corners[[1, 0, 3, 2][corners.indexOf(vertex)] ?? 0]!;
    const way = between(vertex, other, 'y', THICKNESS_SECTION_FRAME);
    return { ...way, axis: 'y', other: other.y, frame: topArea.frame, post: null };
  }
}

function between(vertex: VertexData, other: VertexData, axis: Axis, gap: number): { low: number; high: number } {
  const end = axis === 'x' ? SKETCH_W : SKETCH_H;
  return vertex[axis] < other[axis] ? { low: 0, high: other[axis] - gap } : { low: other[axis] + gap, high: end };
}
