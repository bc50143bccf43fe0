import { LOGIN } from '@phone/comm/account/renewSession';
import { appConfig } from '@phone/comm/appConfig';
import { startDesign } from '@phone/comm/designWeb';
import { askOwn, errorOf, isSuccess, type ReplyEnvelope } from '@phone/comm/requests/plusHttp';
import { readData, saveData, toast } from '@phone/comm/tooler';
import { NO_RIGHT } from '@phone/pages/login/noRight';
import { phone } from '@phone/platform/Phone';
import { isManager, type MemberInfo, useStore } from '@phone/store';

export interface MenuItem {
  /** Decides what a tap does. */
  readonly index: number;
  readonly text: string;
  readonly path?: string;
}

const MENU: readonly MenuItem[] = [
  { index: 1, text: '顾客管理', path: 'pages/customKX/customKX' },
  { index: 2, text: '门窗定制' },
  { index: 3, text: '草稿箱', path: 'pages/servePlanKX/servePlanKX' },
  { index: 5, text: '门店订单', path: 'pages/orderCenter/orderCenterKX' },
  { index: 6, text: '工厂订单', path: 'pages/orderFactory/orderFactoryKX' },
  { index: 7, text: '产品展示' },
  { index: 9, text: '个人中心', path: 'pages/user/userKX' },
];
const FACTORY_ORDERS = 6;

/** Pages that the menu leads to, also by way of others. */
export const NEXT: readonly string[] = [
  ...MENU.flatMap(({ path }) => path ?? []),
  'pages/orderDetailKX/baseDetailKX',
  'pages/index/index',
  'pages/webKX/webKX',
];

/** Two rows of four. */
const PAGE = 8;

/** The menu after signing in, and what the other pages need to know about the user. */
export class HomeModel {
  private readonly store = useStore();
  /** Plans that are only on this device. */
  keptPlans = 0;

  get bgImgs(): string[] {
    const host = readData('erpHost') ?? '';
    return this.store.bg_imgs.filter(Boolean).map((path) => host + path);
  }

  /** The items that the user may see, in pages. */
  get menu_item(): MenuItem[][] {
    const { currentStore } = this.store;
    const seesFactory = isManager(currentStore) || (!!currentStore.is_clerk && String(currentStore.is_f_order) === '2');
    const items = MENU.filter(({ index }) => index !== FACTORY_ORDERS || seesFactory);
    return Array.from({ length: Math.ceil(items.length / PAGE) }, (_none, i) => items.slice(i * PAGE, (i + 1) * PAGE));
  }

  onLoad(): void {
    void this.getBanners();
  }

  onShow(): void {
    if (phone.screen.orientation !== 'portrait-primary') phone.screen.unlock();
    phone.screen.lock('portrait-primary');
    if (!readData('key') || !readData('erpHost')) return this.leave();
    void this.getStoreInfo();
    void this.getMemBerInfo();
    void this.getMember();
    void this.countPlans();
  }

  private async countPlans(): Promise<void> {
    const { countKeptPlans } = await import('@phone/comm/keptPlans');
    this.keptPlans = await countKeptPlans();
  }

  /** Ends the session: with a half of it, the sign-in page would lead back here at once. */
  private leave(): void {
    for (const key of ['key', 'comHost', 'erpHost']) saveData(key, '');
    phone.pages.relaunch(LOGIN);
  }

  async getBanners(): Promise<void> {
    const [host, ditid] = [readData('erpHost'), readData('distribution_id')];
    if (!host || !ditid || !readData('key')) return;
    const reply = await askOwn(`${host}api/setprint_setting/getone`, { ditid });
    if (!reply) return;
    if (!isSuccess(reply.data)) return toast(errorOf(reply.data));
    const { dit_ad1, dit_ad2, dit_ad3, dit_ad4 } = reply.data.datas ?? {};
    this.store.setStatus({ type: 'bg_imgs', value: [dit_ad1, dit_ad2, dit_ad3, dit_ad4] });
  }

  async getStoreInfo(): Promise<void> {
    const info = await this.store.loadStoreInfo({ type: '3dsysapp' });
    if (!info) return;
    saveData('fromsid', info.parent_id);
    saveData('area_info', info.area_info);
  }

  async getMemBerInfo(): Promise<void> {
    void this.store.loadUserData();
    await this.store.loadCurrentStore();
  }

  async getMember(): Promise<void> {
    const url = `${appConfig.cvnHost}mapi/index.php?app=member_index&fnn=index`;
    const reply = await askOwn<ReplyEnvelope<{ member_info?: MemberInfo }>>(url);
    const member = reply && isSuccess(reply.data) && reply.data.datas?.member_info;
    if (!member) return;
    this.store.setMemberInfo(member);
    saveData('distribution_id', member.distribution_id);
    if (Number(member.is_allowapp) === 1) return;
    await phone.ask({ content: NO_RIGHT, showCancel: false });
    this.leave();
  }

  toPage({ index, path }: MenuItem): void {
    if (path) return phone.pages.open(path);
    if (index === 2) return startDesign();
    // The page needs the session key. What is shown and shared of its address leaves it out.
    const url = `${appConfig.loginHost}appshare/home?key=${readData('key')}&t=${Date.now()}`;
    phone.pages.open('pages/webKX/webKX', { url, title: '产品展示' });
  }
}
