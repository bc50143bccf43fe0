import { onUnmounted } from 'vue';

/** Calls `answer` after each press on the drawing, when the pointer is released: nothing moves during a drag. */
export function useDrawingPress(answer: () => void): void {
  const hear = ({ target }: PointerEvent): void => {
    if (target instanceof Element && target.matches('canvas[data-view]')) answer();
  };
  window.addEventListener('pointerup', hear, { capture: true });
  onUnmounted(() => window.removeEventListener('pointerup', hear, { capture: true }));
}
