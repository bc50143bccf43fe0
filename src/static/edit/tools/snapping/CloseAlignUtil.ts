import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { WallData } from '@edit/document/walls/WallData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { Rectangle, type RectangleLike } from '@edit/geometry/plane/Rectangle';

const { SKETCH_W, SKETCH_H } = DesignConsts;
/** Within this distance a side jumps onto a line, in mm. */
const NEAR = 40;

/** Places that a drag jumps to: level and upright lines of what stands on the sketch. Collected once for a drag. */
export class SnapLines {
  constructor(
    readonly xpots: readonly number[],
    readonly ypots: readonly number[],
    private readonly reach = NEAR,
  ) {}

  /** The nearest upright line, or nothing within reach. */
  getCloseX(value: number): number | null {
    return CloseAlignUtil.getClosePot(value, this.xpots, this.reach);
  }

  getCloseY(value: number): number | null {
    return CloseAlignUtil.getClosePot(value, this.ypots, this.reach);
  }
}

/** Lines up what is dragged with the measured opening, the frames, the walls and the corner posts. */
export class CloseAlignUtil extends NoInstance {
  /**
   * For moving something: places of its left and upper side at which one of its sides meets one of the others.
   * @param rect of all that moves
   * @param moving what it is, which doesn't jump onto itself
   */
  static resetByDrag(plan: ProjectData, rect: RectangleLike, moving: ReadonlySet<object> = new Set()): SnapLines {
    const boxes = CloseAlignUtil.boxesOf(plan, moving);
    const [width, height] = [rect.right - rect.left, rect.bottom - rect.top];
    const places = (lines: readonly number[], own: number, size: number): number[] =>
      lines.filter((line) => line !== own).flatMap((line) => [line, line - size]);
    return new SnapLines(
      boxes.flatMap(({ left, right }) => [...places([left], rect.left, width), ...places([right], rect.right, width)]),
      boxes.flatMap(({ top, bottom }) => [
        ...places([top], rect.top, height),
        ...places([bottom], rect.bottom, height),
      ]),
    );
  }

  /** For moving a side or a corner. @param except whose own sides don't count */
  static resetBySides(plan: ProjectData, except: object | null = null, reach?: number): SnapLines {
    const boxes = CloseAlignUtil.boxesOf(plan, new Set([except]));
    return new SnapLines(
      boxes.flatMap(({ left, right }) => [left, right]),
      boxes.flatMap(({ top, bottom }) => [top, bottom]),
      reach,
    );
  }

  /** The first of the nearest values that is closer than the reach. */
  static getClosePot(value: number, list: readonly number[], reach = NEAR): number | null {
    let best: number | null = null;
    for (const each of list) if (Math.abs(each - value) < (best === null ? reach : Math.abs(best - value))) best = each;
    return best;
  }

  /** The opening that was measured on site, in the middle of the sketch. */
  static getOutsideRect(): Rectangle | null {
    const outline = DWConfig.instance.outLineData;
    if (!outline) return null;
    const { width, height } = outline;
    return new Rectangle((SKETCH_W - width) / 2, (SKETCH_H - height) / 2, width, height);
  }

  private static boxesOf(plan: ProjectData, except: ReadonlySet<object | null>): RectangleLike[] {
    const parts: readonly (PartFrameData | WallData | PartCornerData)[] = [
      ...plan.frames,
      ...plan.walls.toArray(),
      ...plan.corners,
    ];
    const boxes = parts.flatMap((part) => (!except.has(part) && part.bounds ? [part.bounds] : []));
    return [CloseAlignUtil.getOutsideRect(), ...boxes].filter((box) => box !== null);
  }
}
