import { isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { AreaData } from '@edit/document/graph/AreaData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import { DockUtil } from './DockUtil';

/** Where a frame of a preset shape goes, in mm on the sketch. */
export interface Placement {
  center: PointLike;
  width: number;
  height: number;
}

/** Width of a frame that is joined to the left or right of another. */
const SIDE_WIDTH = 1000;
/** Between a free frame and all that was there before, which leaves room for sizes, in mm. */
const FREE_GAP = 400;
/** Joined frames may lie over each other so far, in mm. */
const TOUCH = 1;

/** Places new frames beside those that are there. */
export class FramePlacement extends NoInstance {
  /** As large as the leftmost frame, and level with it. */
  static besideNone({ bounds }: AreaData, plan: ProjectData): Placement {
    const { x, y } = FramePlacement.clear(bounds, plan);
    const center = RectangleUtil.getCenter(bounds);
    return { center: new Point(center.x + x, center.y + y), width: bounds.width, height: bounds.height };
  }

  /**
   * What a free frame or wall is moved by so that it covers no other one and no post: to the right of them all, or below
   * them where the sketch ends.
   */
  static clear(place: Rectangle, plan: ProjectData): Point {
    const taken = [...plan.modules, plan.frameWall, ...plan.walls.toArray()].flatMap((each) => each?.bounds ?? []);
    if (!taken.some((box) => RectangleUtil.overlap(box, place))) return new Point(0, 0);
    const right = Math.max(...taken.map((box) => box.right)) + FREE_GAP;
    if (right + place.width <= DesignConsts.SKETCH_W) return new Point(right - place.left, 0);
    return new Point(0, Math.max(...taken.map((box) => box.bottom)) + FREE_GAP - place.top);
  }

  /**
   * @param frame its bounds give the size along the joint
   * @param end what the new frame is joined to: the frame itself, or the end of its chain on that side
   * @param half whether the new frame is a half disc, whose centre lies on its chord
   */
  static beside(frame: Module, end: Module, side: number, half: boolean): Placement {
    const [own, dock] = [frame.bounds!, end.bounds!];
    const sizes = isPart(end, PartCode.FRAME) ? dock : own;
    const upright = side === DockUtil.LEFT || side === DockUtil.RIGHT;
    const width = upright ? SIDE_WIDTH : sizes.width;
    const { height } = sizes;
    const { x, y } = RectangleUtil.getCenter(sizes);
    const center = [
      new Point(dock.left - width / 2, y),
      new Point(x, dock.top - (half ? 0 : height / 2)),
      new Point(dock.right + width / 2, y),
      new Point(x, dock.bottom + height / 2),
    ][side]!;
    return { center, width, height };
  }

  /** Whether something of the group that a new frame is joined to stands there already. */
  static isTaken({ left, top, width, height }: Rectangle, neighbour: Module): boolean {
    const inner = new Rectangle(left + TOUCH, top + TOUCH, width - 2 * TOUCH, height - 2 * TOUCH);
    const isThere = ({ bounds }: Module): boolean => bounds !== null && RectangleUtil.overlap(bounds, inner);
    return groupOf(neighbour).some(isThere);
  }

  /** What a drawn outline is moved by: it touches the end of the chain and is flush with the frame. */
  static shift(drawn: Rectangle, frame: Module, end: Module, side: number): Point {
    const [own, dock] = [frame.bounds!, end.bounds!];
    const flush = new Point(own.left - drawn.left, own.top - drawn.top);
    return [
      new Point(dock.left - drawn.right, flush.y),
      new Point(flush.x, dock.top - drawn.bottom),
      new Point(dock.right - drawn.left, flush.y),
      new Point(flush.x, dock.bottom - drawn.top),
    ][side]!;
  }
}

/** All that is joined to a module, by way of others, too. */
function groupOf(module: Module): readonly Module[] {
  const group = new Set([module]);
  for (const each of group)
    for (const side of [DockUtil.LEFT, DockUtil.TOP, DockUtil.RIGHT, DockUtil.BOTTOM]) {
      const neighbour = DockUtil.getNeighbour(each, side);
      if (neighbour) group.add(neighbour);
    }
  return [...group];
}
