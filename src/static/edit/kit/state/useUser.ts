import { parseMap } from '@edit/framework/records/VO';
import { flashvars } from '@edit/framework/session/flashvars';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { HttpClient } from '@edit/server/http/HttpClient';
import { defineStore } from 'pinia';

/** The signed-in user, as the account server describes them. */
export interface CurrentUser {
  /** 0 when the session has expired. */
  readonly keyok?: string | number;
  /** Who it is, owners too. */
  readonly clerk_id?: string;
  /** "1" owner or manager, "2" clerk. */
  readonly is_clerk?: string;
  /** "2" may see factory orders. */
  readonly is_f_order?: string;
  readonly [field: string]: unknown;
}

export const useUser = defineStore('user', {
  state: () => ({
    currentUser: {} as CurrentUser,
    /** Why the user has to sign in, when they didn't ask for it. */
    reason: '',
  }),
  getters: { getCurrentUser: ({ currentUser }) => currentUser },
  actions: {
    setCurrentUser(user: CurrentUser) {
      this.currentUser = user;
    },
    /**
     * Ends the session on this device. The caller then opens the sign-in page, which shows the reason.
     * @param reason empty if the user has signed out
     */
    expire(reason = '登录过期，请重新登录') {
      flashvars.key = null;
      for (const name of ['key', 'store_id']) StorageUtil.local.removeItem(name);
      this.reason = reason;
    },
    /** Rejects when the server can't be asked, or something else answers in its place. */
    async toGetCurrentUser(): Promise<CurrentUser> {
      const { data } = await HttpClient.post(`${flashvars.loginHost}yunapi/index/currentUser`);
      const user = data === '' || data === null ? {} : parseMap(data);
      if (!user) throw new Error('the current user is no record');
      this.setCurrentUser(user);
      return user;
    },
  },
});
