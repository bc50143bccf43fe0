import { AreaUtil } from '@edit/calculation/graph/AreaUtil';
import { PartCode } from '@edit/document/codes/PartCode';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { VertexData } from '@edit/document/graph/VertexData';
import type { PartCornerData } from '@edit/document/parts/PartCornerData';
import type { PartData } from '@edit/document/parts/PartData';
import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { showViews } from './showViews';

/** What can be changed by handles: they know the part or area that they were made for. */
interface Handled {
  readonly id: string;
  readonly parent: { readonly id: string } | null;
  readonly area: { readonly id: string } | null;
}

/** The handles on corners of frames and ends of corner posts. */
export class VertexLogic extends DWLogic {
  /** Lets a corner follow the pointer. While there is none, corners can't be dragged. */
  drag?(handle: object): void;

  /**
   * Lets corner posts end with what they join. A post between two modules is as long as both stand side by side, one
   * at the end as long as its neighbour, until the user has changed it by hand.
   */
  fitCorners(): void {
    for (const corner of this.config.project.data?.corners ?? []) {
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

  /** Decides which handles show, and shows them. */
  updateVertices(): void {
    const plan = this.config.project.data;
    if (!plan) return;
    const shown = new Set<VertexData | null | undefined>();
    for (const frame of plan.frames) for (const vertex of markCorners(frame)) shown.add(vertex);
    for (const { edge } of plan.corners) shown.add(edge?.p1).add(edge?.p2);
    const vertexes = plan.vertexes.toArray();
    for (const vertex of vertexes) vertex.visible = shown.has(vertex);
    const layer = this.views.sketch?.vertices;
    if (!layer) return;
    showViews(layer, vertexes);
    this.changeVertexViewShow();
  }

  /** Of the handles there are, those of the selected part show. */
  changeVertexViewShow(part = this.config.select.selectedItems[0] as Partial<Handled> | undefined): void {
    const owners = [part?.id, part?.parent?.id, part?.area?.id];
    for (const { data, view, visible } of this.config.project.data?.vertexes.toArray() ?? [])
      if (view) (view as { visible: boolean }).visible = visible && owners.includes(data.typeID as string);
  }
}

/** An empty rectangular frame is resized by its corners, except on sides where another stands. */
function markCorners({ area, rigupTop, rigupBottom }: PartFrameData): VertexData[] {
  if (!area || area.vertexes.length !== 4 || area.hasCurve || area.numChildren || area.hasLeafOrFan) return [];
  for (const vertex of area.vertexes) vertex.topArea = area;
  const [bottomLeft, topLeft, topRight, bottomRight] = area.vertexes as [
    VertexData,
    VertexData,
    VertexData,
    VertexData,
  ];
  return [...(rigupTop ? [] : [topLeft, topRight]), ...(rigupBottom ? [] : [bottomLeft, bottomRight])];
}

/** Where the sides that face the post begin and end along it, in rising order. Sides in pieces and arcs don't count. */
function facingEnds(corner: PartCornerData, axis: 'x' | 'y'): number[] {
  const upright = axis === 'y';
  const sides = [facingEdge(corner.rigupRight, upright ? 0 : 1), facingEdge(corner.rigupLeft, upright ? 2 : 3)];
  return sides.flatMap((edge) => (edge?.p1 && edge.p2 ? [edge.p1[axis], edge.p2[axis]] : [])).sort((a, b) => a - b);
}

function facingEdge(part: PartData | null, side: number): EdgeData | null {
  if (part?.code === PartCode.CORNER) return (part as PartCornerData).edge;
  const area = part?.code === PartCode.FRAME ? (part as PartFrameData).area : null;
  const edges = area ? AreaUtil.findSideEdge(area, side) : null;
  return edges?.length === 1 ? edges[0]! : null;
}
