import { onUnmounted } from 'vue';
import type { PointLike } from '@edit/geometry/plane/Point';

/** Where the sketch lies in the window, see `Scaler`. */
const sketch = (): HTMLElement | null => document.querySelector('canvas[data-view]');
const viewNow = (): readonly number[] => sketch()?.dataset.view?.split(',').map(Number) ?? [0, 0, 1];

/**
 * Follows the sketch when it is fitted anew, as when a tablet is turned, so that what lies over it keeps its place on
 * it.
 * @param follow gets a function from a place in the window before to the same place now
 * @returns starts following, or stops
 */
export function useSketchMoves(follow: (placeNow: (before: PointLike) => PointLike) => void): (on: boolean) => void {
  let view = viewNow();
  const moves = new MutationObserver(() => {
    const [left = 0, top = 0, scale = 1] = view;
    const [x = 0, y = 0, next = scale] = (view = viewNow());
    follow((before) => ({ x: x + ((before.x - left) * next) / scale, y: y + ((before.y - top) * next) / scale }));
  });
  onUnmounted(() => moves.disconnect());
  return (on) => {
    const canvas = sketch();
    moves.disconnect();
    view = viewNow();
    if (on && canvas) moves.observe(canvas, { attributeFilter: ['data-view'] });
  };
}
