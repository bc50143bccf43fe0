import { onBeforeUnmount, onMounted, type Ref } from 'vue';

/**
 * Keeps a list's place when the phone is turned, also while another page covers it: rows change their height, and cards
 * stand beside each other.
 * @param rows the parent of all rows, none while the list is empty
 */
export function keepPlace(scroller: Readonly<Ref<HTMLElement | null>>, rows: Readonly<Ref<HTMLElement | null>>): void {
  let width = 0;
  let first: HTMLElement | null = null;
  /** How much of the first row is above the edge, in pixels. */
  let hidden = 0;
  /** Where the last turn has scrolled to. A list's end may come before the place, which the next turn still finds. */
  let turned = -1;

  function note(): void {
    const { scrollTop } = scroller.value!;
    if (scrollTop === turned) return;
    turned = -1;
    first = rows.value && rowAt(rows.value, scrollTop);
    hidden = first ? scrollTop - first.offsetTop : 0;
  }

  const observer = new ResizeObserver(() => {
    const box = scroller.value!;
    if (!box.clientWidth || box.clientWidth === width) return; // hidden, or shown again
    if (width && first?.isConnected) {
      box.scrollTop = first.offsetTop + hidden;
      turned = box.scrollTop;
    }
    width = box.clientWidth;
  });
  onMounted(() => {
    scroller.value!.addEventListener('scroll', note, { passive: true });
    observer.observe(scroller.value!);
  });
  onBeforeUnmount(() => observer.disconnect());
}

/** The first row that reaches below a height. */
function rowAt({ children }: HTMLElement, height: number): HTMLElement | null {
  let [low, high] = [0, children.length - 1];
  while (low < high) {
    const middle = (low + high) >> 1;
    const { offsetHeight, offsetTop } = children[middle] as HTMLElement;
    if (offsetTop + offsetHeight > height) high = middle;
    else low = middle + 1;
  }
  return (children[low] as HTMLElement | undefined) ?? null;
}
