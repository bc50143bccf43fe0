import { defineStore } from 'pinia';
import { markRaw } from 'vue';
import { appConfig } from '@phone/comm/appConfig';
import { askOwn, errorOf, httpPost, isSuccess, type ReplyEnvelope } from '@phone/comm/requests/plusHttp';
import { type CityTree, readData, type Region, readJson, saveData, toast } from '@phone/comm/tooler';

/** The signed-in member, as the account server's user centre knows them. */
export interface CurrentUser {
  member_name?: string;
  mobile?: string;
  nickname?: string;
  wx_name?: string;
  userid?: string;
  /** "1" owner or manager, "2" clerk. */
  is_clerk?: string;
  clerk_id?: string;
  /** "2" limits a clerk to their own orders. */
  is_storeorder?: string;
}

export interface CurrentStore {
  is_clerk?: string;
  clerk_id?: string;
  /** "2" may see factory orders. */
  is_f_order?: string;
  /** "1" a clerk may list by any clerk. */
  lock_customer?: string;
  name?: string;
}

export interface StoreInfo {
  parent_id?: string;
  parent_name?: string;
  area_info?: string;
  store_name?: string;
  seller_name?: string;
  store_phone?: string;
  store_address?: string;
}

export interface MemberInfo {
  is_allowapp?: string | number;
  distribution_id?: string;
  store_id?: string;
}

export interface Clerk {
  clerk_id: string;
  clerk_name: string;
  clerk_truename: string;
}

/** Owners and managers may do more than clerks. What the server sends may be a number. */
export const isManager = ({ is_clerk }: { readonly is_clerk?: string }): boolean => String(is_clerk) === '1';

/** Types of orders by their code. */
export type FormTypes = Readonly<Record<string, string>>;

const initial = () => ({
  currentUser: {} as CurrentUser,
  memberInfo: {} as MemberInfo,
  currentStore: {} as CurrentStore,
  storeInfo: {} as StoreInfo,
  /** Whom to ask for help. */
  storeCustomInfo: {} as { app_customer?: string; app_customerPhone?: string },
  bg_imgs: [] as string[],
  /** One column of a picker, in a list of its own. */
  clerk_list: [] as Clerk[][],
  city: readStoredCity() ?? ([] as CityTree),
  formTypeMap: {} as FormTypes,
  /** Until another SMS code may be asked for. */
  second: 0,
});

type State = ReturnType<typeof initial>;
type Status = { [K in keyof State]: { type: K; value: State[K] } }[keyof State];

/** Parsed once: it has thousands of regions. */
function readStoredCity(): CityTree | null {
  const tree = readJson<CityTree>('city');
  return Array.isArray(tree) && tree.length ? markRaw(tree as Region[]) : null;
}

let timer: ReturnType<typeof setInterval> | undefined;

/** What the pages share about the user and the store. */
export const useStore = defineStore('phone', {
  state: initial,
  actions: {
    /** Replaces whole records: a patch would keep fields that the new ones lack. */
    replace(values: Partial<State>) {
      this.$patch((state) => void Object.assign(state, values));
    },
    /** Removes everything about the member who was signed in before. */
    startSession() {
      const { storeCustomInfo, city, second } = this;
      this.replace({ ...initial(), storeCustomInfo, city, second });
    },
    setCurrentUser(user: CurrentUser) {
      this.currentUser = user;
    },
    setMemberInfo(member: MemberInfo) {
      this.memberInfo = member;
    },
    setCurrentStore(store: CurrentStore) {
      this.currentStore = store;
    },
    setCity(city: CityTree) {
      this.city = markRaw(city as Region[]); // thousands of them
    },
    setFormTypeMap(types: FormTypes) {
      this.formTypeMap = types;
    },
    setSecond(second: number) {
      this.second = second;
    },
    countDown() {
      this.second = Math.max(0, this.second - 1);
    },
    clearTimer() {
      clearInterval(timer);
      this.second = 0;
    },
    setStatus({ type, value }: Status) {
      this.replace({ [type]: value });
    },

    async loadUserData() {
      const reply = await askOwn<ReplyEnvelope<CurrentUser>>(`${appConfig.loginHost}yunapi/center/setcenter`);
      const user = reply?.data.datas;
      // A refusal has no user, whatever its code is.
      if (user && typeof user === 'object' && !('error' in user)) this.setCurrentUser(user);
    },

    /** Loads the member's store. Null when that fails, as the user has been told. */
    async loadStoreInfo(fields: object = {}) {
      const reply = await askOwn<ReplyEnvelope<StoreInfo>>(`${appConfig.loginHost}yunapi/stores/getStoreOne`, {
        ...fields,
      });
      if (!reply) return null;
      if (!isSuccess(reply.data)) {
        toast(errorOf(reply.data));
        return null;
      }
      const info = reply.data.datas ?? {};
      this.setStatus({ type: 'storeInfo', value: info });
      return info;
    },

    async loadCurrentStore() {
      const reply = await askOwn<CurrentStore & ReplyEnvelope>(`${appConfig.loginHost}yunapi/index/currentUser`);
      if (!reply) return;
      if (Number(reply.data.code ?? 0) !== 0) return toast(errorOf(reply.data));
      this.setCurrentStore(reply.data);
      if (reply.data.clerk_id) saveData('clerk_id', reply.data.clerk_id);
    },

    /** Loads the member, who decides what pages offer. After a restart a page may open before the menu does it. */
    async needMember() {
      await Promise.all([
        this.currentUser.is_clerk ? undefined : this.loadUserData(),
        this.currentStore.is_clerk ? undefined : this.loadCurrentStore(),
      ]);
    },

    /** Loads the regions, unless they are stored. */
    async loadCity() {
      const stored = this.city.length ? this.city : readStoredCity();
      if (stored) return this.setCity(stored);
      const reply = await httpPost(`${readData('comHost') ?? ''}api/area/get_allarea`, { deep: 3 });
      const tree = reply?.data.datas as unknown;
      if (!Array.isArray(tree)) return;
      this.setCity(tree as CityTree);
      saveData('city', JSON.stringify(tree));
    },

    async loadFormTypeMap() {
      const url = `${appConfig.cvnHost}mapi/index.php?app=getapi&fnn=form_type`;
      const reply = await httpPost<ReplyEnvelope<FormTypes | FormTypes[]>>(url, { id: '1', sid: '7' });
      if (!reply || !isSuccess(reply.data)) return;
      const { datas = {} } = reply.data;
      this.setFormTypeMap(Array.isArray(datas) ? (Object.assign({}, ...datas) as FormTypes) : (datas as FormTypes));
    },

    startCount(seconds: number) {
      this.setSecond(seconds);
      clearInterval(timer);
      timer = setInterval(() => {
        this.countDown();
        if (!this.second) clearInterval(timer);
      }, 1000);
    },

    /** Loads the clerks for lists that are searched by clerk. The member decides whether that can be everybody. */
    async loadClerks(force = false) {
      await this.needMember();
      await this.getClerkList(force, { tellsRefusal: true });
    },

    async getClerkList(force = false, { tellsRefusal = false } = {}) {
      if (this.clerk_list.length && !force) return;
      const reply = await askOwn(`${appConfig.loginHost}yunapi/clerk/list`, { pageSize: 9999 });
      if (reply && !isSuccess(reply.data) && tellsRefusal) toast(errorOf(reply.data));
      const list = reply?.data.datas?.list as unknown;
      if (!reply || !isSuccess(reply.data) || !Array.isArray(list)) return;
      const { is_clerk, lock_customer } = this.currentStore;
      const mayAskForAll = isManager(this.currentStore) || (String(is_clerk) === '2' && String(lock_customer) === '1');
      const all: Clerk[] = mayAskForAll ? [{ clerk_id: 'all', clerk_truename: '全部', clerk_name: '' }] : [];
      this.setStatus({ type: 'clerk_list', value: [[...all, ...(list as Clerk[])]] });
    },
  },
});
