import { CVAlert } from '@edit/framework/messages/CVAlert';
import { onMounted, onUnmounted, type ShallowRef } from 'vue';

/** A search or a number is soon typed again, and a box ticked. */
const BRIEF = '.search-line, [type=search], [role=search], [inputmode=decimal], [type=checkbox], [type=radio]';

/**
 * The way out of a dialog: who would lose something is asked first. Of a reload the browser asks.
 * @param waits whether something in the box waits for a button that uses it. It is told whether a text was typed
 */
export function useLeaving(
  box: Readonly<ShallowRef<HTMLElement | null>>,
  close: () => void,
  waits: (isTyped: boolean) => boolean,
): () => void {
  let isTyped = false;

  /** Whoever leaves has also typed what stands in the field with the keyboard: it tells of that when it is left. */
  function wouldLose(): boolean {
    const field = document.activeElement as HTMLElement | null;
    field?.blur();
    field?.focus({ preventScroll: true }); // they may stay
    return waits(isTyped);
  }

  const unload = (event: Event): void => void (wouldLose() && event.preventDefault());
  onMounted(() => {
    window.addEventListener('beforeunload', unload);
    box.value!.addEventListener('input', ({ target }) => {
      isTyped ||= !(target as HTMLElement).closest(BRIEF);
    });
  });
  onUnmounted(() => window.removeEventListener('beforeunload', unload));

  return () => {
    if (!wouldLose()) return close();
    const buttons = [
      { label: '是', callback: close },
      { label: '否', callback: null },
    ];
    CVAlert.show('提示', '当前内容未提交，是否退出？', null, ...buttons);
  };
}
