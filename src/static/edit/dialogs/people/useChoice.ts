import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { usePop } from '@edit/kit/state/useStore';
import { computed, ref, shallowRef } from 'vue';

/**
 * A panel to choose a record from a list, which tells a list that is loading or has failed from an empty one.
 * @param isFound whether a record matches the search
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
    /** None when the clicked record is hidden by the search, or belongs to a former list. */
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
