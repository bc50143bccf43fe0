import { ReferViews } from '@edit/framework/registries/ReferViews';

/**
 * Whoever asks whether something would get lost calls this first: fields tell of their text only when they are left, and
 * notes on the drawing when all are written.
 * @returns whether notes were being written
 */
export function endEntries(): boolean {
  (document.activeElement as HTMLElement | null)?.blur();
  return ReferViews.instance?.textSketch?.finish() ?? false;
}
