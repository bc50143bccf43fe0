import type { Axis } from '@edit/calculation/graph/EdgeChangeUtil';
import { EdgeChangeUtil } from '@edit/calculation/graph/EdgeChangeUtil';
import { EdgeCode } from '@edit/document/codes/EdgeCode';
import type { AreaData } from '@edit/document/graph/AreaData';
import type { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { VertexData } from '@edit/document/graph/VertexData';
import { NoInstance } from '@edit/framework/core/NoInstance';

/** Moves ends of mullions along the bars that they end on. */
export class LapSlideUtil extends NoInstance {
  /**
   * Lets a mullion's end follow the edge that it ends on.
   * @param axis along which the vertex has moved
   * @param old where it was on the other axis; the nearest place on an arc counts
   */
  static slide(vertex: VertexData, axis: Axis, old: number): void {
    if (!vertex.lapEdge) return;
    const place = EdgeChangeUtil.eval(settled(vertex.lapEdge).geom, axis, vertex[axis], old);
    if (Number.isFinite(place)) vertex[axis === 'x' ? 'y' : 'x'] = place;
  }

  /** Whether the opening and all that it is divided into have closed outlines. */
  static isClosed(this: void, area: AreaData): boolean {
    return area.closed && (area.children ?? []).every(LapSlideUtil.isClosed);
  }
}

/** The whole edge, with its arc as its ends are now. The pieces of an arc follow once all their ends are in place. */
function settled({ superEdge }: EdgeData): EdgeData {
  if (superEdge.code === EdgeCode.ARC) (superEdge as EdgeArcData).calculateArcCenter();
  return superEdge;
}
