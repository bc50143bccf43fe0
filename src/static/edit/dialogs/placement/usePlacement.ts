import { computed, type ComputedRef, ref, type Ref, type ShallowRef, shallowRef } from 'vue';
import type { PlacementPanel } from '@edit/framework/registries/panels/PlacementPanel';
import { usePop } from '@edit/kit/state/useStore';

interface Placement<T> {
  readonly shown: ComputedRef<boolean>;
  readonly parts: ShallowRef<readonly T[]>;
  readonly index: Ref<number>;
  readonly part: ComputedRef<T | null>;
  readonly enables: Ref<readonly boolean[]>;
  /** What controllers ask of the dialog. */
  readonly panel: PlacementPanel;
}

/** The state that both dialogs for places share. */
export function usePlacement<T extends { readonly bale: string }>(key: 'addOption' | 'wallOption'): Placement<T> {
  const { shown, setVisible } = usePop(key);
  const parts = shallowRef<readonly T[]>([]);
  const index = ref(-1);
  const enables = ref<readonly boolean[]>([]);
  const panel: PlacementPanel = {
    setVisible,
    setProvinceList: (list) => void (parts.value = list as readonly T[]),
    setSelectedIndex: (place) => void (index.value = place),
    setEnables: (flags) => void (enables.value = flags),
  };
  return { shown, parts, index, part: computed(() => parts.value[index.value] ?? null), enables, panel };
}
