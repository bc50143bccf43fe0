import { Rectangle } from 'pixi.js';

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
  const bar = height < 500 ? 56 : 84;
  return new Rectangle(left, bar, right - left, height - 2 * bar);
}
