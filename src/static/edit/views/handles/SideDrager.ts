import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { EdgeDragUtil } from '@edit/document/graph/EdgeDragUtil';
import { EdgeLapUtil } from '@edit/document/graph/EdgeLapUtil';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Segment2DUtil } from '@edit/geometry/plane/Segment2DUtil';
import type { Vector2D } from '@edit/geometry/plane/Vector2D';
import { DWSprite } from '../canvas/DWSprite';
import { Drag, type Press } from '../pointer/Drag';
import { Side } from './Side';

/** Strips along the sides of the selected frame. A side is dragged across itself, as far as the design allows. */
export class SideDrager extends DWSprite {
  private frame: PartFrameData | null = null;

  constructor() {
    super();
    this.mouseEnabled = true;
  }

  get data(): object | null {
    return this.frame;
  }

  set data(value: object | null) {
    this.frame = isPart(value, PartCode.FRAME) ? value : null;
    this.update();
  }

  update(): void {
    for (const side of this.removeChildren()) side.destroy();
    for (const edge of this.frame?.area?.edges ?? [])
      if (EdgeDragUtil.dragable(edge)) this.addChild(new Side()).data = edge;
  }

  startSideDrag(press: Press, side: Side): void {
    const edge = side.data!;
    const stickEdge = EdgeLapUtil.findStickEdgesBreakThisEdge(edge)[0] ?? null;
    const limit = EdgeDragUtil.getDragLimitLine(edge);
    Drag.start(press, {
      views: [side],
      way: (by) => across(edge, limit, by),
      drop: ({ x, y }) => {
        const [dx, dy] = [Math.floor(x), Math.floor(y)];
        if (dx || dy) this.logics.frameDrager.dragSide(edge, stickEdge, dx, dy);
      },
    });
  }
}

/**
 * The part of a movement that goes across the side.
 * @param limit from the side's middle to as far as it may go
 */
function across({ p1, p2 }: EdgeData, { start, end }: Vector2D, { x, y }: PointLike): PointLike {
  const [dx, dy] = [p2!.x - p1!.x, p2!.y - p1!.y];
  const length = Math.hypot(dx, dy);
  const normal = { x: -dy / length, y: dx / length };
  const way = x * normal.x + y * normal.y;
  return Segment2DUtil.nearest(start, end, { x: normal.x * way, y: normal.y * way });
}
