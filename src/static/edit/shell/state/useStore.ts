import { defineStore } from 'pinia';
import { computed, type ComputedRef } from 'vue';

/** Panels and dialogs that are shown while their flag is set. */
const SHOWN = [
  ...['setting', 'project', 'myProject', 'yarns', 'saveModel', 'notice', 'customer', 'dealer', 'order', 'price'],
  ...['budget', 'shortcut', 'metals', 'textSketch', 'elevationArc', 'glassHole', 'modeling', 'discount'],
  ...['priceItemERP', 'loading', 'orderResult', 'resColors', 'resFills', 'orderManager', 'addOption', 'wallOption'],
  ...['fillProcess', 'stickEquipartition', 'rail', 'alert', 'prompt', 'debug', 'planform', 'desinger3D', 'propCorner'],
  ...['orderToEdit', 'orderOption', 'pocketPanel', 'frameFreeChange', 'draw', 'freeStick', 'markImage', 'previewImage'],
] as const;

/** Nothing is shown by these, but callers may set them. */
const UNUSED = [
  ...['glasses', 'colors', 'menu', 'navigator', 'toolBar', 'designer', 'property', 'freeze', 'orderMain', 'guild'],
  ...['bpPanel', 'cross', 'priceItemCVN', 'otherAdd', 'sectionAdd', 'sectionSelector', 'resMetals', 'resProfiles'],
  ...['modelingSave', 'modelingSaveResult', 'process', 'sticnFan', 'pocket', 'scaler', 'sketch', 'assist'],
  ...['drawFreeInput', 'rulers', 'modelingDetail', 'saveModelSuccess', 'swSketch', 'saveTip', 'popuVague', 'rightView'],
] as const;

export type PopName = (typeof SHOWN)[number] | (typeof UNUSED)[number];

const allHidden = Object.fromEntries([...SHOWN, ...UNUSED].map((name) => [name, false])) as Record<PopName, boolean>;

/** What the pages and panels share, for as long as the page is open. */
export const useStore = defineStore('page', {
  state: () => ({
    version: '1.0.0',
    /** The product chosen in the product browser. */
    curProduce: null as object | null,
    /** What products are asked for. */
    curParam: {
      ...{ sorter: 'sn_descend', type: 2, run_mode: 'erp' },
      ...{ brand_id: '', distribution_id: '', store_id: '', pro_id: '', sys_id: '' },
    },
    mode: 'editor' as 'editor' | 'preview',
    pop: { ...allHidden },
  }),
  actions: {
    changePopVisible({ key, value }: { key: PopName; value: boolean }) {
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

/** How a panel is shown and hidden: by its flag, never by itself. */
export function usePop(key: PopName): { shown: ComputedRef<boolean>; setVisible(visible: boolean): void } {
  const store = useStore();
  return {
    shown: computed(() => store.pop[key]),
    setVisible: (value) => store.changePopVisible({ key, value }),
  };
}
