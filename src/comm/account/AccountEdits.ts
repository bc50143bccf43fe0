import { useStore } from '@phone/store';
import { isMobile } from '@shared/people/isMobile';
import { FormErrors, isFilled } from '../forms/FormErrors';
import { errorOf, isSuccess } from '../requests/plusHttp';
import { toast } from '../tooler';
import { askAccount, changeAccount } from './askAccount';
import { requestCode } from './smsCode';

/** Names the app to the account server. */
const type = '3dsysapp';

/** Another name to sign in with. */
export class ChangeMember {
  fields = { member_name: '', password: '' };
  readonly errors = new FormErrors<ChangeMember['fields']>({
    member_name: [[isFilled, '请输入用户名']],
    password: [[isFilled, '请输入密码']],
  });

  start(member_name = ''): void {
    this.fields = { member_name, password: '' };
    this.errors.clear();
  }

  /** True when it is changed. */
  async submit(): Promise<boolean> {
    const isDone =
      this.errors.checkAll(this.fields) && (await changeAccount('center/updateMember', { ...this.fields, type }));
    if (isDone) this.fields.password = '';
    return isDone;
  }
}

/** A new password for somebody who knows the old one. */
export class ChangePwd {
  fields = { oPassword: '', password: '', password_confirm: '' };
  readonly errors = new FormErrors<ChangePwd['fields']>({
    oPassword: [[isFilled, '请输入原密码']],
    password: [
      [isFilled, '请输入新密码'],
      [(text) => text.length >= 6, '密码最少6位'],
    ],
    password_confirm: [
      [isFilled, '请输入确认密码'],
      [(text) => text === this.fields.password, '密码不一致'],
    ],
  });

  start(): void {
    this.fields = { oPassword: '', password: '', password_confirm: '' };
    this.errors.clear();
  }

  async submit(): Promise<boolean> {
    if (!this.errors.checkAll(this.fields)) return false;
    const { oPassword, password } = this.fields;
    return changeAccount('center/changepass', { oPassword, password, type });
  }
}

/** Another phone: the old one is proved by a code, the new one as well. */
export class ChangeMobile {
  step: 1 | 2 = 1;
  oMobile = '';
  fields = { code: '', mobile: '', password: '' };
  readonly errors = new FormErrors<ChangeMobile['fields']>({
    password: [[isFilled, '请输入密码']],
    mobile: [
      [isFilled, '请输入手机号'],
      [isMobile, '请输入正确的手机号'],
    ],
    code: [[isFilled, '请输入验证码']],
  });

  /** Starts with the old phone or, without one, with the new one. */
  start(oMobile = ''): void {
    this.oMobile = oMobile;
    this.step = oMobile ? 1 : 2;
    this.fields = { code: '', mobile: '', password: '' };
    this.errors.clear();
  }

  get action(): string {
    return this.step === 1 ? '验证手机号' : '绑定新手机';
  }

  async getCode(): Promise<void> {
    if (this.step === 1) return this.oMobile ? requestCode(this.oMobile) : toast('原始手机号码不存在');
    if (this.errors.check(this.fields, 'mobile')) await requestCode(this.fields.mobile, '验证码发送成功');
  }

  /** @returns whether all is done */
  async next(): Promise<boolean> {
    if (this.step === 2) return this.bindNewMobile();
    await this.confirmMobile();
    return false;
  }

  async confirmMobile(): Promise<void> {
    if (!this.errors.check(this.fields, 'code')) return;
    const reply = await askAccount('center/validity', { mobile: this.oMobile, verify: this.fields.code });
    if (!reply) return;
    if (!isSuccess(reply.data)) return toast(errorOf(reply.data));
    this.step = 2;
    this.fields.code = '';
    useStore().clearTimer(); // the new phone needs a code of its own
  }

  async bindNewMobile(): Promise<boolean> {
    if (!this.errors.checkAll(this.fields)) return false;
    const { code: verify, mobile, password } = this.fields;
    return changeAccount('center/upmobile', { mobile, verify, password, type });
  }
}
