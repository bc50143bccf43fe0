import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { VertexData } from '@edit/document/graph/VertexData';
import { ModuleMemo } from '@edit/document/plan/ModuleMemo';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { NoInstance } from '@edit/framework/core/NoInstance';

/** The vertices by which the user can resize something. */
export class SizeHandleUtil extends NoInstance {
  /** Marks the corners of empty rectangular frames and the ends of corner posts. */
  static mark(plan: ProjectData): void {
    const shown = new Set<VertexData | null | undefined>();
    for (const frame of plan.frames) for (const vertex of markCorners(frame)) shown.add(vertex);
    for (const { edge } of plan.corners) shown.add(edge?.p1).add(edge?.p2);
    for (const vertex of plan.vertexes.toArray()) vertex.visible = shown.has(vertex);
  }
}

const emptyOnes = new ModuleMemo(
  ({ area }: PartFrameData) => area?.vertexes.length === 4 && !area.hasCurve && !area.numChildren && !area.hasLeafOrFan,
);

/** An empty rectangular frame is resized by its corners, except on sides where another stands. */
function markCorners(frame: PartFrameData): VertexData[] {
  const { area, rigupTop, rigupBottom } = emptyOnes.get(frame) ? frame : {};
  if (!area) return [];
  for (const vertex of area.vertexes) vertex.topArea = area;
  const [bottomLeft, topLeft, topRight, bottomRight] = area.vertexes as [
    VertexData,
    VertexData,
    VertexData,
    VertexData,
  ];
  return [...(rigupTop ? [] : [topLeft, topRight]), ...(rigupBottom ? [] : [bottomLeft, bottomRight])];
}
