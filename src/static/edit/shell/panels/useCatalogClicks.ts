import { onUnmounted, shallowRef } from 'vue';
import type { CatalogItem } from '@edit/controllers/panels/NavigatorLogic';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { ReferViewUtil } from '@edit/framework/registries/ReferViewUtil';

export interface Wall {
  readonly id: string;
  readonly num: number;
  readonly label: string;
  readonly image: string;
}
export type Item = CatalogItem | Wall;

/** A second click within it makes a double one, in ms. */
const DOUBLE = 300;

const isWall = (item: Item): item is Wall => 'num' in item;

/** Clicks on what the catalog offers, and what was chosen by them. */
export function useCatalogClicks() {
  const logic = () => ReferLogics.instance.navigator;
  const chosen = shallowRef<Item | null>(null);
  let timer: ReturnType<typeof setTimeout> | undefined;
  let last: Item | null = null;
  /** What the last click does unless a second one follows. */
  let waiting: (() => void) | null = null;

  /** Drops a click that still waits for a second one. */
  function forget(): void {
    clearTimeout(timer);
    last = waiting = null;
  }

  function settle(): void {
    const begin = waiting;
    forget();
    begin?.();
  }

  // A press on the drawing ends the wait: with two hands it may come before the time is over.
  const hurry = ({ target }: Event): void => void (target === ReferViewUtil.canvas && settle());
  window.addEventListener('pointerdown', hurry, true);
  onUnmounted(() => {
    window.removeEventListener('pointerdown', hurry, true);
    forget();
  });

  function choose(item: Item, type: string): void {
    logic().navigatorItemSelected(isWall(item) ? item.id : type);
    logic().clearAdd();
    chosen.value = item; // marked first, since a tool that ends at once removes the mark
    if (isWall(item)) logic().addWall(item.num);
    else logic().navigate(item);
  }

  /**
   * Mullions and fixed lights do something else on a double click, so a single click waits for a second one. For all
   * others the first click counts at once and the second is ignored, or there would be two walls in the same place.
   */
  function tap(item: Item, type: string): void {
    const isDouble = last === item;
    const waits = type === 'stickList' || type === 'brightList';
    forget();
    last = isDouble && waits ? null : item;
    waiting = waits && !isDouble ? () => choose(item, type) : null;
    timer = setTimeout(settle, DOUBLE);
    if (!isDouble) return waits ? void (chosen.value = item) : choose(item, type);
    if (type === 'stickList') return logic().addEquipartition(item as CatalogItem);
    if (type !== 'brightList') return;
    chosen.value = null;
    logic().autoFill(item as CatalogItem);
  }

  return { chosen, choose, forget, tap };
}
