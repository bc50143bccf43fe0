import { onUnmounted } from 'vue';

/** Answers every press on the drawing, once the finger is off it: what it drags stays where it is until then. */
export function useDrawingPress(answer: () => void): void {
  const hear = ({ target }: PointerEvent): void => {
    if (target instanceof Element && target.matches('canvas[data-view]')) answer();
  };
  window.addEventListener('pointerup', hear, { capture: true });
  onUnmounted(() => window.removeEventListener('pointerup', hear, { capture: true }));
}
