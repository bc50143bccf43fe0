import { isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { MathUtil } from '@edit/geometry/MathUtil';

/** Sides of a half disc: its chord and its arc. Posts stand at the box around it. */
const HALF_DISC = 2;

/** Corner posts and what they join. */
export class PostEndUtil extends NoInstance {
  /**
   * Lets corner posts end with what they join, until the user has changed them by hand. A post between two modules is as
   * long as both stand side by side, one at the end as long as its neighbour. Posts in a row are all alike. Labels
   * stand at the lower or right end, and go along with it.
   */
  static fit({ corners, cornerTexts }: ProjectData): void {
    for (const corner of corners) {
      const { p1, p2 } = corner.edge ?? {};
      if (!p1 || !p2) continue;
      const upright = corner.shape === 'corner_v';
      const axis = upright ? 'y' : 'x';
      if (corner.autoSuit) {
        const ends = facingEnds(corner, axis);
        // Sorted: the middle two bound what both neighbours share.
        const [low, high] = ends.length === 4 ? ends.slice(1, 3) : ends.length === 2 ? ends : [];
        if (low !== undefined && high !== undefined) {
          const moved = high - Math.max(p1[axis], p2[axis]);
          [p1[axis], p2[axis]] = upright ? [high, low] : [low, high];
          const [label] = moved ? cornerTexts.find('cornerID', corner.id) : [];
          if (label) label[axis] += moved;
        }
      }
      corner.height = upright ? p1.y - p2.y : p2.x - p1.x;
    }
  }
}

/** Where the sides that face the post begin and end along it, in rising order. Arcs and sides with gaps don't count. */
function facingEnds(corner: PartCornerData, axis: 'x' | 'y'): number[] {
  const upright = axis === 'y';
  const sides = [
    ...facingSide(beyondPosts(corner, 'rigupRight'), upright ? 0 : 1, axis),
    ...facingSide(beyondPosts(corner, 'rigupLeft'), upright ? 2 : 3, axis),
  ];
  return sides.sort((a, b) => a - b);
}

/** The next module that has a length of its own: posts that follow others can't tell each other how long to be. */
function beyondPosts(corner: PartCornerData, side: 'rigupLeft' | 'rigupRight'): Module | null {
  let next = corner[side];
  // A damaged plan may join posts in a circle.
  for (const seen = new Set<Module>([corner]); isPart(next, PartCode.CORNER) && next.autoSuit; next = next[side]) {
    if (seen.has(next)) return null;
    seen.add(next);
  }
  return next;
}

function facingSide(part: Module | null, side: number, axis: 'x' | 'y'): readonly number[] {
  const area = isPart(part, PartCode.FRAME) ? part.area : null;
  if (area?.edges.length === HALF_DISC) {
    const { left, top, right, bottom } = area.bounds;
    return axis === 'y' ? [top, bottom] : [left, right];
  }
  const edges = isPart(part, PartCode.CORNER) ? [part.edge] : area ? AreaUtil.findSideEdge(area, side) : null;
  const ends = (edges ?? []).flatMap((edge) => (edge?.p1 && edge.p2 ? [edge.p1[axis], edge.p2[axis]] : []));
  const [low, high] = [Math.min(...ends), Math.max(...ends)];
  // Pieces that a mullion has cut lie end to end.
  const covered = ends.reduce((sum, end, i) => sum + (i % 2 ? Math.abs(end - ends[i - 1]!) : 0), 0);
  return ends.length && MathUtil.equal(covered, high - low, DesignConsts.ACCURACY) ? [low, high] : [];
}
