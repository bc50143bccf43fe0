import { PartCode } from '@edit/codes/PartCode';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { VertexData } from '@edit/document/graph/VertexData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ShapeLines } from '@edit/document/profiles/ShapeLines';
import { NoInstance } from '@edit/framework/core/NoInstance';

/** Mullions inside sashes. */
export class SashBarEndUtil extends NoInstance {
  /** Moves their ends along their own lines, back onto the sides of their sash or onto each other. */
  static fit(plan: ProjectData): void {
    for (const { edge } of plan.partsOf(PartCode.STICK_FAN)) {
      if (!edge?.p1 || !edge.p2) continue;
      const { chord } = edge;
      for (const end of [edge.p1, edge.p2]) {
        const side = findSide(edge, end);
        const place = side && ShapeLines.intersect(side.geom, chord, end);
        if (!place) continue;
        end.x = place.x;
        end.y = place.y;
      }
    }
  }
}

/** What the end lies on: of the sides of panes that meet there, one that isn't the mullion's own. */
function findSide(edge: EdgeData, end: VertexData): EdgeData | null {
  const sides = (AreaUtil.retrieveAreasByVertex(end) ?? []).flatMap(({ edges }) => edges);
  const met = sides.find(({ p1, p2, parent }) => (p1 === end || p2 === end) && parent && parent.parent !== edge);
  return met?.parent ?? null;
}
