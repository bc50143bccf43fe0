import type { VertexData } from '@edit/document/graph/VertexData';
import { PostEndDragCommand } from '@edit/edits/corners/PostEndDragCommand';
import { VertexDragCommand } from '@edit/edits/frames/VertexDragCommand';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { VertexWayUtil } from '@edit/tools/drawing/VertexWayUtil';
import { CloseAlignUtil } from '@edit/tools/snapping/CloseAlignUtil';
import { Drag, type Press } from '@edit/views/pointer/Drag';
import { sizeText } from '@edit/views/rulers/EdgeSpan';
import { showViews } from './showViews';

/** What can be changed by handles: they know the part or area that they were made for. */
interface Handled {
  readonly id: string;
  readonly parent: { readonly id: string } | null;
  readonly area: { readonly id: string } | null;
}

/** The handles on corners of frames and ends of corner posts. */
export class VertexLogic extends DWLogic {
  /** Whose handles show. A frame can have them without being selected. */
  private owner: Partial<Handled> | undefined;

  /** Shows the handles of the plan as it is. @param changed those to draw anew, by default all */
  updateVertices(changed?: readonly VertexData[]): void {
    const layer = this.views.sketch?.vertices;
    const { plan } = this;
    if (!layer || !plan) return;
    showViews(layer, plan.vertexes.toArray(), changed);
    this.showHandles();
  }

  /** Of the handles there are, those of the selected part show. */
  changeVertexViewShow(part = this.config.select.selectedItems[0] as Partial<Handled> | undefined): void {
    this.owner = part;
    this.showHandles();
  }

  private showHandles(): void {
    const part = this.owner;
    const owners = [part?.id, part?.parent?.id, part?.area?.id];
    for (const { data, view, visible } of this.plan?.vertexes.toArray() ?? [])
      if (view) (view as { visible: boolean }).visible = visible && owners.includes(data.typeID as string);
  }

  /**
   * Lets a corner of an empty frame go up and down, or an end of a corner post go along it.
   * @param handle its view
   */
  drag(handle: object, press: Press): void {
    const view = handle as { data: VertexData; x: number; y: number };
    const vertex = view.data;
    const { plan } = this;
    const way = plan && VertexWayUtil.findWay(vertex, plan);
    if (!plan || !way) return;
    const { axis, frame, other, post } = way;
    const old = vertex[axis];
    const lines = CloseAlignUtil.resetBySides(plan, post);
    Drag.start(press, {
      views: [view],
      way: (by) => {
        const aim = old + by[axis];
        const line = axis === 'x' ? lines.getCloseX(aim) : lines.getCloseY(aim);
        const place = line ?? other + Math.round(aim - other);
        return { x: 0, y: 0, [axis]: MathUtil.clamp(place, way.low, way.high) - old };
      },
      show: (by) => this.showCorner(vertex, by, frame?.area?.vertexes ?? [post!.edge!.p1!, post!.edge!.p2!]),
      end: () => {
        this.logics.assist.clearAssist();
        this.logics.sketch.dimSizes(false);
      },
      drop: ({ x, y }) => {
        if (post && !post.isFree) this.execute(new PostEndDragCommand(post, vertex, vertex.x + x, vertex.y + y));
        else this.execute(new VertexDragCommand(vertex, vertex.x + x, vertex.y + y));
      },
    });
  }

  /** The outline that the frame or post will have, and how long the sides get that move. */
  private showCorner(vertex: VertexData, by: PointLike, corners: readonly VertexData[]): void {
    const guides = this.views.sketch?.asist.lines;
    this.logics.sketch.dimSizes(true);
    guides?.clear();
    const at = { x: vertex.x + by.x, y: vertex.y + by.y };
    const points = corners.map((each) => (each === vertex ? at : each));
    const isPost = points.length === 2;
    guides?.trace(points, isPost ? { width: 3 } : { closed: true, fill: 0.06, width: 3 });
    points.forEach((point, i) => {
      const next = points[isPost ? i + 1 : (i + 1) % points.length];
      if (next && (point === at || next === at))
        guides?.tell(sizeText(Point.distance(point, next)), Point.interpolate(point, next, 0.5));
    });
  }
}
