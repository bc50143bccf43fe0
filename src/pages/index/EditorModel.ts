import { renewSession } from '@phone/comm/account/renewSession';
import { appConfig } from '@phone/comm/appConfig';
import { shareLink } from '@phone/comm/shareLink';
import { readData, removeData, saveData, toast } from '@phone/comm/tooler';
import { type OpenPage, phone } from '@phone/platform/Phone';
import { BACK, type BridgeMessage, LOGIN } from '@phone/platform/WebMessages';

/** Parameters of the editor's address, in their order. */
const QUERY = [
  'key',
  'store_id',
  'orderid',
  'plan_id',
  'sys_id',
  'brand_id',
  'pro_id',
  'group_id',
  'erpHost',
  'clear',
  'distribution_id',
] as const;

/** Values that the opener hands over for one opening of the editor. */
const HANDED_OVER = ['clear', 'orderid', 'plan_id', 'sys_id', 'brand_id', 'pro_id', 'group_id'] as const;

/** Hosts the editor. */
export class EditorModel {
  /** The editor's address. */
  src = '';
  /** Whether the editor has asked for presses of the back key. */
  private hearsBack = false;
  /** Whether the editor hasn't confirmed the last press yet. */
  private isAsked = false;

  /** @param tell sends a message to the editor; false when it isn't there */
  constructor(
    private readonly page: OpenPage,
    private readonly tell: (action: string, param?: unknown) => boolean = () => false,
  ) {}

  onReady(): void {
    saveData('loginHost', appConfig.loginHost);
    saveData('cvnHost', appConfig.cvnHost);
    if (phone.system === 'android') phone.screen.setFullScreen(true);
    this.takeOver();
    this.src = this.createAddress();
  }

  /** Moves what the opener has handed over to the page's options, so that a reload opens the same plan again. */
  private takeOver(): void {
    const entries = HANDED_OVER.map((key) => [key, readData(key)] as const).filter(([, text]) => text);
    for (const key of HANDED_OVER) removeData(key);
    if (entries.length) phone.pages.setOptions(this.page, Object.fromEntries(entries) as Record<string, string>);
  }

  private createAddress(): string {
    const { options } = this.page;
    const pairs = QUERY.map((key) => {
      const text = (HANDED_OVER as readonly string[]).includes(key) ? options[key] : readData(key);
      return text ? `${key}=${key === 'erpHost' ? encodeURIComponent(text) : text}` : '';
    });
    const query = [...pairs.filter(Boolean), 'app=1'].join('&');
    // Only the first start clears something, not a reload.
    if (options.clear) phone.pages.setOptions(this.page, { ...options, clear: '' });
    return phone.system === 'ios'
      ? `${appConfig.webHost}h5-win/windoor/?${query}&v=${Math.random()}#/home`
      : `/static/edit/index.html?${query}#/home`;
  }

  /** Lets the editor handle the back key itself. If it hasn't confirmed the last press it hangs, and is left. */
  onBack(): boolean {
    this.isAsked = !this.isAsked && this.hearsBack && this.tell(BACK);
    return !this.isAsked;
  }

  onMessage({ action, param, url }: BridgeMessage): void {
    if (action === BACK) {
      this.hearsBack = true;
      this.isAsked = false;
    } else if (action === 'plan') this.follow(param);
    else if (action === 'print') phone.pages.open('pages/web-print/web-print', { url: url ?? '' });
    else if (action === 'model') toast('接收到数据');
    else if (action === 'share') void shareLink(param);
    else if (action === LOGIN) void this.signInAgain(String(param?.tip ?? ''));
  }

  /** Notes the open plan, for a reload. */
  private follow({ orderid = '', plan_id = '' }: { orderid?: unknown; plan_id?: unknown } = {}): void {
    const entries = Object.entries({ orderid, plan_id }).map(([key, id]) => [key, String(id)]);
    phone.pages.setOptions(this.page, Object.fromEntries(entries.filter(([, id]) => id)) as Record<string, string>);
  }

  /** Signs in again when the editor asks for it, which it does for every refused request. */
  private async signInAgain(content: string): Promise<void> {
    const isSame = await renewSession(content, '登录提示');
    this.tell(LOGIN, isSame && { key: readData('key'), store_id: readData('store_id') });
  }

  onUnload(): void {
    if (phone.system === 'android') phone.screen.setFullScreen(false);
  }
}
