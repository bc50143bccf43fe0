import { ReferViews } from '@edit/framework/registries/ReferViews';

/**
 * Ends what is being typed: fields emit their text only when they are left, and notes when all are written. To be
 * called before asking whether something is unsaved.
 * @returns whether notes were being written
 */
export function endEntries(): boolean {
  (document.activeElement as HTMLElement | null)?.blur();
  return ReferViews.instance?.textSketch?.finish() ?? false;
}
