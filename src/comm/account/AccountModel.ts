import { type StoreInfo, useStore } from '@phone/store';
import { changeAccount } from './askAccount';
import { loadFirm } from './loadFirm';

const KINDS: Readonly<Record<string, string>> = { 1: '店长', 2: '店员' };

export const UNBIND = '确定解除绑定微信？此操作不可撤销。';
export const CLEAR = '删除缓存会退出当前登录账户';
export const SIGN_OUT = '是否确认退出登录？';

/** Hides the middle of a phone number, as others may see the screen. */
export const maskMobile = (mobile = '', stars = '****'): string => mobile.replace(/^(.{3}).{4}/, `$1${stars}`);

/** The signed-in member and their store. */
export class AccountModel {
  private readonly store = useStore();

  get user() {
    return this.store.currentUser;
  }

  get shop(): StoreInfo {
    return this.store.storeInfo;
  }

  get userType(): string {
    return KINDS[String(this.user.is_clerk)] ?? '';
  }

  async load(fields: object = {}): Promise<void> {
    const { storeCustomInfo } = this.store;
    await Promise.all([
      this.store.loadUserData(),
      this.store.loadStoreInfo(fields),
      storeCustomInfo.app_customer ? undefined : loadFirm(), // the sign-in page has asked, unless a reload came since
    ]);
  }

  /** True when the chat account is let go. */
  confirmDelWX(): Promise<boolean> {
    return changeAccount('center/delwx', { member_id: this.user.userid });
  }
}
