import { AreaUtil } from '@edit/calculation/graph/AreaUtil';
import { PartCode } from '@edit/document/codes/PartCode';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { isPart } from '@edit/document/parts/kinds';
import type { PartCornerData } from '@edit/document/parts/PartCornerData';
import type { PartData } from '@edit/document/parts/PartData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { NoInstance } from '@edit/framework/core/NoInstance';

/** Corner posts and what they join. */
export class PostEndUtil extends NoInstance {
  /**
   * Lets corner posts end with what they join. A post between two modules is as long as both stand side by side, one
   * at the end as long as its neighbour, until the user has changed it by hand.
   */
  static fit(plan: ProjectData): void {
    for (const corner of plan.corners) {
      const { p1, p2 } = corner.edge ?? {};
      if (!p1 || !p2) continue;
      const upright = corner.shape === 'corner_v';
      const axis = upright ? 'y' : 'x';
      if (corner.autoSuit) {
        const ends = facingEnds(corner, axis);
        // Sorted: the middle two bound what both neighbours share.
        const [low, high] = ends.length === 4 ? ends.slice(1, 3) : ends.length === 2 ? ends : [];
        if (low !== undefined && high !== undefined) [p1[axis], p2[axis]] = upright ? [high, low] : [low, high];
      }
      corner.height = upright ? p1.y - p2.y : p2.x - p1.x;
    }
  }
}

/** Where the sides that face the post begin and end along it, in rising order. Sides in pieces and arcs don't count. */
function facingEnds(corner: PartCornerData, axis: 'x' | 'y'): number[] {
  const upright = axis === 'y';
  const sides = [facingEdge(corner.rigupRight, upright ? 0 : 1), facingEdge(corner.rigupLeft, upright ? 2 : 3)];
  return sides.flatMap((edge) => (edge?.p1 && edge.p2 ? [edge.p1[axis], edge.p2[axis]] : [])).sort((a, b) => a - b);
}

function facingEdge(part: PartData | null, side: number): EdgeData | null {
  if (isPart(part, PartCode.CORNER)) return part.edge;
  const area = isPart(part, PartCode.FRAME) ? part.area : null;
  const edges = area ? AreaUtil.findSideEdge(area, side) : null;
  return edges?.length === 1 ? edges[0]! : null;
}
