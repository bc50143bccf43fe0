import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { usePop } from '@edit/kit/state/useStore';
import { computed, ref, shallowRef } from 'vue';

/**
 * A panel with records to choose one from, as far as they have come: a list that is still on its way, or didn't come,
 * isn't empty.
 * @param isFound whether a record is what the user looks for
 */
export function useChoice<T extends object>(panel: 'customer' | 'dealer', isFound: (record: T) => boolean) {
  const { shown, setVisible: pop } = usePop(panel);
  const all = shallowRef<readonly T[] | null>([]);
  const loading = ref(false);
  const clicked = shallowRef<T | null>(null);
  const rows = computed(() => (all.value ?? []).filter(isFound));
  return {
    shown,
    rows,
    loading,
    clicked,
    /** Only what the user sees: neither a row that the search has hidden nor one of a former list. */
    chosen: computed(() => rows.value.find((record) => record === clicked.value) ?? null),
    failure: computed(() => (all.value || loading.value ? '' : '加载失败')),
    setVisible(visible: boolean): void {
      pop(visible);
      loading.value = visible; // until the list is given
    },
    retry(): void {
      loading.value = true;
      ReferLogics.instance[panel].load();
    },
    /** @param records null when they didn't come */
    setData(records: readonly object[] | null): void {
      all.value = records as readonly T[] | null;
      loading.value = false;
    },
  };
}
