import { defineStore } from 'pinia';
import { dropEmptyKeys } from '../planLists';

const EMPTY = { settimearr: '', order_sn: '', add_username: '', buyer_name: '', buyer_phone: '', address: '' };

/** What order lists are searched for. */
export const useOrder = defineStore('order', {
  state: () => ({ search: { ...EMPTY, order_state: 'all' } }),
  getters: {
    getSearchParam: ({ search }) => dropEmptyKeys(search),
  },
  actions: {
    setSearchParam(search: typeof EMPTY & { order_state: string }) {
      this.search = search;
    },
    resetSearchParam() {
      Object.assign(this.search, EMPTY);
    },
    setOrderState(state: string) {
      this.search.order_state = state;
    },
  },
});
