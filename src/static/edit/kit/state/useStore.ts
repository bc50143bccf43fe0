import type { Panels } from '@edit/framework/registries/Panels';
import { defineStore } from 'pinia';
import { computed, type ComputedRef } from 'vue';

/** What the pages and panels share, for as long as the page is open. */
export const useStore = defineStore('page', {
  state: () => ({
    version: '1.0.0',
    /** The product chosen in the product browser. */
    curProduce: null as object | null,
    /** What products are asked for. */
    curParam: {
      sorter: 'sn_descend',
      type: 2,
      run_mode: 'erp',
      brand_id: '',
      distribution_id: '',
      store_id: '',
      pro_id: '',
      sys_id: '',
    },
    mode: 'editor' as 'editor' | 'preview',
    /** What isn't named is hidden. */
    pop: {} as { [K in keyof Panels]?: boolean },
  }),
  actions: {
    changePopVisible({ key, value }: { key: keyof Panels; value: boolean }) {
      this.pop[key] = value;
    },
    changeCurProduce(product: object | null) {
      this.curProduce = product;
    },
    changeMode(mode: 'editor' | 'preview') {
      this.mode = mode;
    },
  },
});

/** How a panel is shown and hidden: by the flag of its name, never by itself. */
export function usePop(key: keyof Panels): { shown: ComputedRef<boolean>; setVisible(visible: boolean): void } {
  const store = useStore();
  return {
    shown: computed(() => store.pop[key] ?? false),
    setVisible: (value) => store.changePopVisible({ key, value }),
  };
}
