import { loadFirm } from '@phone/comm/account/loadFirm';
import { openAgreement } from '@phone/comm/account/openAgreement';
import { EXPIRED, isAwaited } from '@phone/comm/account/renewSession';
import { appConfig } from '@phone/comm/appConfig';
import { buildConfig } from '@phone/comm/buildConfig';
import { errorOf, httpPost, isSuccess, type ReplyEnvelope } from '@phone/comm/requests/plusHttp';
import { readData, removeData, saveData, toast } from '@phone/comm/tooler';
import { phone } from '@phone/platform/Phone';
import { type MemberInfo, useStore } from '@phone/store';
import { NO_RIGHT } from './noRight';

const CLIENT = '3dsysapp';
const HOME = 'pages/home/home';

/** Where the two tabs remember who signed in last. */
const NAMES = ['userName', 'clerk_name'] as const;
const PASSWORDS = ['owner', 'clerk'] as const;

const RULES = { userName: '请输入用户名或手机', password: '请输入密码' };
type Field = keyof typeof RULES;

interface Factory {
  readonly key: string;
  readonly value: string;
}

interface Account extends ReplyEnvelope<string> {
  readonly status?: string;
  readonly ukey?: string;
  readonly store_id?: string;
  readonly url?: string;
}

/** Signs store owners and clerks in. */
export class LoginModel {
  readonly tabs = ['门店登录', '店员登录'];
  /** The open tab. */
  cur = Number(readData('readMe')) === 1 ? 1 : 0;
  /** Logo of the firm; the app's own when there is none. */
  dit_logo = '';
  readonly formValue = { login: { userName: '', password: '' } };
  readonly errors: Record<Field, string> = { userName: '', password: '' };
  clerkConfirm = false;
  /** The factory that a clerk signs in to. */
  store_info = { store_id: '', store_name: '' };
  /** One column of a picker. */
  columns: Factory[][] = [];
  showPassword = false;
  is_agree = false;
  /** A sign-in is on its way. */
  isBusy = false;
  /** What the sign-in was begun with, since the form may be changed meanwhile. */
  private entry = { tab: 0, userName: '', password: '', store_id: '' };

  onMount(): void {
    void this.getBanners();
    if (readData('key')) this.goHome();
    else void this.recall();
  }

  onShow(): void {
    if (phone.screen.orientation !== 'portrait-primary') phone.screen.unlock();
    phone.screen.lock('portrait-primary');
  }

  async getBanners(): Promise<void> {
    this.dit_logo = (await loadFirm()) || this.dit_logo;
  }

  changeTab(tab: number): void {
    this.cur = tab;
    void this.recall();
  }

  /** Fills in the name and password that the open tab remembers. */
  private async recall(): Promise<void> {
    const { cur } = this;
    const { login } = this.formValue;
    login.userName = readData(NAMES[cur]!) ?? '';
    login.password = '';
    this.errors.userName = this.errors.password = '';
    const password = await phone.credentials.read(PASSWORDS[cur]!);
    if (password && cur === this.cur && !login.password) login.password = password;
  }

  private remember(): void {
    const { password, tab, userName } = this.entry;
    saveData(NAMES[tab]!, userName);
    void phone.credentials.save(PASSWORDS[tab]!, userName, password);
  }

  /** Shows below a field what is wrong with it. */
  validate(field: Field): boolean {
    const isFilled = this.formValue.login[field].trim() !== '';
    this.errors[field] = isFilled ? '' : RULES[field];
    return isFilled;
  }

  async login(): Promise<void> {
    if (!this.is_agree) return toast('请先阅读《用户协议》和《隐私政策》并同意后再使用本软件!');
    const [hasName, hasPassword] = [this.validate('userName'), this.validate('password')];
    if (!hasName || !hasPassword) return;
    await this.alone(() => {
      this.entry = { tab: this.cur, ...this.formValue.login, store_id: '' };
      saveData('readMe', this.cur);
      return this.cur === 0 ? this.userLogin() : this.clerkLogin();
    });
  }

  /** Runs one sign-in at a time. */
  private async alone(work: () => Promise<void>): Promise<void> {
    if (this.isBusy) return;
    this.isBusy = true;
    phone.hideToast(); // the message of the last failure
    let end = (): void => {};
    // A request with an expired session never gets its answer here.
    const expired = new Promise<void>((resolve) => (end = phone.events.on(EXPIRED, resolve)));
    void expired.then(() => toast('登录已过期，请重新登录'));
    try {
      await Promise.race([work(), expired]);
    } finally {
      end();
      this.isBusy = false;
    }
  }

  async userLogin(): Promise<void> {
    const { userName, password } = this.entry;
    const account = await this.openAccount({ type: 1, userName, password, store_id: buildConfig.store_id });
    if (!account) return;
    saveData('store_id', account.store_id);
    this.useServer(account);
    await this.checkLogin(account.ukey ?? '');
  }

  /** Asks the account server, and returns the account that it accepts. */
  private async openAccount(fields: object): Promise<Account | null> {
    const url = `${appConfig.loginHost}yunapi/login/account`;
    const reply = await httpPost<Account>(url, { ...fields, client: CLIENT });
    if (reply?.data.status === 'ok') return reply.data;
    if (reply) toast(errorOf(reply.data));
    return null;
  }

  private useServer({ url }: Account): void {
    const host = `${appConfig.http_prefix}${url}/`;
    for (const key of ['erpHost', 'comHost']) saveData(key, host);
    this.remember();
  }

  /** Asks for the factories that a clerk sells for, unless the build has its own. */
  async clerkLogin(): Promise<void> {
    if (buildConfig.store_id) {
      this.store_info.store_id = buildConfig.store_id;
      return this.signInClerk();
    }
    const { userName: username, password } = this.entry;
    const reply = await httpPost<ReplyEnvelope<Record<string, string>>>(
      `${appConfig.loginHost}yunapi/login/checkClerkLogin`,
      { username, password },
    );
    if (!reply) return;
    if (!isSuccess(reply.data)) return toast(errorOf(reply.data));
    const factories = Object.entries(reply.data.datas ?? {}).map(([key, value]) => ({ key, value }));
    if (!factories[0]) return toast('该账号没有可登录的厂家');
    this.columns = [factories];
    this.changeStore(factories[0]);
    this.clerkConfirm = true;
  }

  changeStore({ key, value }: Factory): void {
    this.store_info = { store_id: key, store_name: value };
  }

  confirmLogin(): Promise<void> {
    return this.alone(() => this.signInClerk(() => this.clerkConfirm));
  }

  /** @param isWanted false when the dialog was closed meanwhile: then nobody is signed in */
  private async signInClerk(isWanted = () => true): Promise<void> {
    const { userName: username, password } = this.entry;
    const { store_id } = this.store_info;
    this.entry.store_id = store_id;
    const isGivenUp = (): boolean => !isWanted() || this.store_info.store_id !== store_id;
    const reply = await httpPost(`${appConfig.loginHost}yunapi/login/clerkweb`, {
      type: 1,
      username,
      password,
      client: CLIENT,
      store_id,
      login_type: 1,
    });
    if (!reply) return;
    if (!isSuccess(reply.data)) return toast(errorOf(reply.data));
    if (isGivenUp()) return;
    const { store_id: store, key } = reply.data.datas;
    saveData('store_id', store);
    const isAccepted = await this.clerkCheckLogin(key);
    if (isGivenUp()) return;
    this.clerkConfirm = false;
    if (isAccepted) await this.checkLogin(key);
  }

  async clerkCheckLogin(key: string): Promise<boolean> {
    const account = await this.openAccount({ key, store_id: this.entry.store_id });
    if (account) this.useServer(account);
    return account !== null;
  }

  /** Ends every sign-in. The session begins only here. */
  async checkLogin(key: string): Promise<void> {
    const url = `${appConfig.cvnHost}mapi/index.php?app=member_index&fnn=index`;
    const reply = await httpPost<ReplyEnvelope<{ member_info?: MemberInfo }>>(url, { key });
    if (!reply) return;
    if (!isSuccess(reply.data)) return toast(errorOf(reply.data));
    const member = reply.data.datas?.member_info ?? {};
    if (Number(member.is_allowapp) !== 1) return toast(NO_RIGHT);
    const store = useStore();
    const former = { ...store.$state };
    store.startSession();
    for (const key of ['area_info', 'fromsid', 'clerk_id']) removeData(key); // of the store that was signed in last
    store.setMemberInfo(member);
    saveData('distribution_id', member.distribution_id);
    saveData('key', key);
    await this.getCurrentStore();
    void import('@phone/comm/orders/sendPhoto').then((photos) => photos.sendLeftPhotos()); // those of this member
    if (!isAwaited()) return this.goHome();
    const { currentStore, memberInfo } = store;
    store.replace({ ...former, currentStore, memberInfo });
    phone.pages.back();
  }

  async getCurrentStore(): Promise<void> {
    await useStore().loadCurrentStore();
  }

  goHome(): void {
    phone.pages.relaunch(HOME);
  }

  passwordVisible(): void {
    this.showPassword = !this.showPassword;
  }

  handleClick(document: 1 | 2): void {
    openAgreement(document);
  }
}
