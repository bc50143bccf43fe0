import { phone } from '@phone/platform/Phone';
import { useStore } from '@phone/store';
import { errorOf, isSuccess } from '../requests/plusHttp';
import { toast } from '../tooler';
import { askAccount, changeAccount } from './askAccount';
import { requestCode } from './smsCode';

export const NAME = 0;
export const PASSWORD = 1;
export const MOBILE = 2;
export type Subject = typeof NAME | typeof PASSWORD | typeof MOBILE;

const TITLES = ['修改账号', '重置密码', '更换手机号码'] as const;
const SENT = '验证码发送成功';

/** What the user centre on a screen on its side lets its member change, one subject at a time. */
export class AccountDialog {
  private readonly store = useStore();
  subject: Subject = NAME;
  name = '';
  code = '';
  psw1 = '';
  psw2 = '';
  newTel = '';
  /** The old phone is proved, or there is none. */
  set_mobile = false;

  get title(): string {
    return TITLES[this.subject];
  }

  private get mobile(): string {
    return this.store.currentUser.mobile ?? '';
  }

  start(subject: Subject): void {
    this.subject = subject;
    this.name = this.store.currentUser.member_name ?? '';
    this.set_mobile = !this.mobile;
    this.empty();
  }

  private empty(): void {
    this.code = this.psw1 = this.psw2 = this.newTel = '';
  }

  async onSend(): Promise<void> {
    if (this.store.second) return;
    if (this.subject !== MOBILE || !this.set_mobile) return requestCode(this.mobile, SENT);
    if (!this.newTel) return toast('请输入手机号');
    if (await this.checkMobile()) await requestCode(this.newTel, SENT);
  }

  /** Asks before a phone is taken that belongs to another member, who would lose it. */
  private async checkMobile(): Promise<boolean> {
    const reply = await askAccount('stores/mobilesUpdate', { member_mobile: this.newTel });
    if (!reply) return false;
    const content = '继续操作将会清除其他用户绑定此手机号码,确认继续操作?';
    return isSuccess(reply.data) || phone.ask({ title: '警告', content });
  }

  /** @returns whether all is done */
  submit(): Promise<boolean> {
    if (this.subject === NAME) return this.postAccount();
    return this.subject === PASSWORD ? this.postPassword() : this.postPhone();
  }

  private async postAccount(): Promise<boolean> {
    if (this.name.trim()) {
      return changeAccount('center/updata_info', { truename: this.store.currentUser.nickname, member_name: this.name });
    }
    toast('请输入用户名');
    return false;
  }

  private async postPassword(): Promise<boolean> {
    const { code: verify, psw1: password, psw2: password_confirm } = this;
    const missing =
      (!verify && '请填写验证码') ||
      (!password && '请填写新密码') ||
      (!password_confirm && '请填写确认新密码') ||
      (password !== password_confirm && '密码不一致');
    if (!missing)
      return changeAccount('center/changepass', { mobile: this.mobile, verify, password, password_confirm });
    toast(missing);
    return false;
  }

  private async postPhone(): Promise<boolean> {
    const { code: verify, newTel: mobile } = this;
    if (this.set_mobile) {
      const isDone = await changeAccount('center/upmobile', { mobile, verify });
      if (isDone) this.store.clearTimer();
      return isDone;
    }
    const reply = await askAccount('center/validity', { mobile: this.mobile, verify });
    if (reply && isSuccess(reply.data)) {
      this.set_mobile = true;
      this.empty();
      this.store.clearTimer(); // the new phone needs a code of its own
    } else if (reply) toast(errorOf(reply.data));
    return false;
  }
}
