import { WallType } from '@edit/codes/WallType';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { WallData } from '@edit/document/walls/WallData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { assign } from '@edit/framework/records/assign';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { UIDUtil } from '@edit/framework/utils/UIDUtil';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Rectangle, type RectangleLike } from '@edit/geometry/plane/Rectangle';
import { FramePlacement } from '../frames/FramePlacement';
import { WallSideUtil } from './WallSideUtil';

/** In mm. */
const FREE_SIZE = 1000;
const THICKNESS = 120;
/** From the design to a free wall, at most. */
const SPREAD = 60;

/** Adds a wall: beside the design, or against one side of a frame. */
export class WallAddCommand extends DWCommand {
  wall: WallData | null = null;

  /**
   * @param position the side: 0 left, 1 top, 2 right, 3 bottom; -1 for a free wall
   * @param frame for a wall on a side
   */
  constructor(
    private readonly position = -1,
    private readonly frame: PartFrameData | null = null,
  ) {
    super();
  }

  private get free(): boolean {
    return this.position === -1;
  }

  override get available(): boolean {
    return this.plan !== null && (this.free || Boolean(this.frame?.bounds));
  }

  override processExecute(): void {
    const { frame, free, logics, plan, position } = this;
    const ruler = { offset: 0, visible: true };
    const type = free ? WallType.FREE : WallType.RIGUP;
    const wall = new WallData({ id: UIDUtil.generate(), type, vRuler: { ...ruler }, hRuler: { ...ruler } });
    assign(wall, free ? this.placeFree() : placeBeside(frame!.bounds!, position));
    plan!.walls.set(wall.id, wall);
    if (!free) {
      wall.position = position;
      WallSideUtil.join(wall, frame!);
    }
    this.wall = wall;
    logics.sketch.updateWalls();
    logics.select.select(false, wall);
    logics.sketch.fitView(true);
  }

  /** Up and to the left of the leftmost frame, or where it covers nothing. */
  private placeFree(): Sides {
    const bounds = ProjectUtil.retrieveLTArea(this.plan!)?.bounds;
    const anchor: PointLike = bounds
      ? { x: bounds.left, y: bounds.top }
      : { x: DesignConsts.HALF_SKETCH_W, y: DesignConsts.HALF_SKETCH_H };
    const away = SPREAD * Math.random();
    const [left, top] = [anchor.x - away - FREE_SIZE, anchor.y - away - FREE_SIZE];
    const place = new Rectangle(left, top, FREE_SIZE, FREE_SIZE);
    const { x, y } = FramePlacement.clear(place, this.plan!);
    return { left: left + x, top: top + y, right: place.right + x, bottom: place.bottom + y };
  }
}

type Sides = Pick<RectangleLike, 'left' | 'top' | 'right' | 'bottom'>;

function placeBeside({ left, top, right, bottom }: Sides, side: number): Sides {
  if (side === 0) return { left: left - THICKNESS, top, right: left, bottom };
  if (side === 1) return { left, top: top - THICKNESS, right, bottom: top };
  if (side === 2) return { left: right, top, right: right + THICKNESS, bottom };
  return { left, top: bottom, right, bottom: bottom + THICKNESS };
}
