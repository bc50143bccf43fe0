import { Rectangle } from 'pixi.js';
import type { RectangleLike } from '@edit/geometry/plane/Rectangle';

/** Between a fitted drawing and what stands beside it, in pixels. The height of the sill reaches out on the left. */
export const GAP = { left: 40, right: 12 };
/** With less than this between them the right panel lies over the drawing: it is closed to go on. */
const NARROW = 320;

/**
 * The room between the bars above and below, in pixels, and between what stands beside the drawing: whatever of it
 * reaches farthest into the canvas says so by "data-beside".
 */
export function roomBeside({ width, height }: { width: number; height: number }): Rectangle {
  const edge = (side: 'left' | 'right'): DOMRect | undefined => {
    const box = document.querySelector(`[data-beside=${side}]`)?.getBoundingClientRect();
    return box?.width ? box : undefined; // unless it is hidden
  };
  const left = (edge('left')?.right ?? 0) + GAP.left;
  const limit = (edge('right')?.left ?? width) - GAP.right;
  const right = limit - left < NARROW ? width - GAP.right : limit;
  const [top, bottom] = height < 500 ? [56, 72] : [84, 84];
  return new Rectangle(left, top, right - left, height - top - bottom);
}

/** Whether a box of the window, in pixels, shows the canvas and no panel that lies over it. */
export const isUncovered = ({ bottom, left, right, top }: RectangleLike): boolean =>
  [left, right].every((x) => [top, bottom].every((y) => document.elementFromPoint(x, y) instanceof HTMLCanvasElement));
