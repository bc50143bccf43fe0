import type { Module } from '@edit/codes/kinds';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { boundsOf } from '@edit/document/plan/moduleBounds';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { BoxIndex } from '@edit/geometry/plane/BoxIndex';
import { Rectangle } from '@edit/geometry/plane/Rectangle';

/** About the size of a frame, in mm. */
const SQUARE = 2000;
/** Kept free of a frame's own sides and corners: what meets it at a corner alone doesn't stand beside it. */
const GAP = 1;
const BAND = DesignConsts.THICKNESS_RULER - GAP;

/** Finds the sides of frames at which their sizes would lie on other modules. */
export class RulerNeighbours {
  private readonly boxes: BoxIndex;

  constructor(modules: readonly Module[]) {
    const boxes = modules.length > 1 ? modules.flatMap((module) => boundsOf(module) ?? []) : [];
    this.boxes = new BoxIndex(boxes, SQUARE);
  }

  /**
   * At those sides something is joined to the frame, or merely stands there as in a second row of frames.
   * @returns their letters, of "ltrb"
   */
  sidesOf(frame: PartFrameData): string {
    const bounds = boundsOf(frame);
    if (!bounds) return '';
    const { left, top, right, bottom } = bounds;
    const [width, height] = [bounds.width - 2 * GAP, bounds.height - 2 * GAP];
    const sides = [
      ['l', frame.rigupLeft, new Rectangle(left - GAP - BAND, top + GAP, BAND, height)],
      ['t', frame.rigupTop, new Rectangle(left + GAP, top - GAP - BAND, width, BAND)],
      ['r', frame.rigupRight, new Rectangle(right + GAP, top + GAP, BAND, height)],
      ['b', frame.rigupBottom, new Rectangle(left + GAP, bottom + GAP, width, BAND)],
    ] as const;
    return sides.map(([letter, joined, room]) => (joined || this.boxes.find(room) ? letter : '')).join('');
  }
}
