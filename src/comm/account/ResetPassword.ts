import { useStore } from '@phone/store';
import { isMobile } from '@shared/people/isMobile';
import { FormErrors, isFilled } from '../forms/FormErrors';
import { errorOf, isSuccess } from '../requests/plusHttp';
import { sendChange } from '../requests/sendChange';
import { toast } from '../tooler';
import { askAccount } from './askAccount';
import { requestCode } from './smsCode';

const empty = () => ({ mobile: '', code: '', password: '', confirm_pwd: '' });

/** A new password for somebody who has forgotten theirs and has their phone at hand. */
export class ResetPassword {
  /** "1": the firm has to help; "2": by a code. */
  resetMode: '' | '1' | '2' = '';
  /** 1 the phone, 2 the new password. */
  step: 1 | 2 = 1;
  fields = empty();
  readonly errors = new FormErrors<ReturnType<typeof empty>>({
    mobile: [
      [isFilled, '请输入手机号'],
      [isMobile, '请输入正确的手机号'],
    ],
    code: [[isFilled, '请输入验证码']],
    password: [
      [isFilled, '请输入密码'],
      [(text) => text.length >= 6, '密码长度最少6位'],
    ],
    confirm_pwd: [
      [isFilled, '请输入确认密码'],
      [(text) => text === this.fields.password, '密码不一致'],
    ],
  });

  get notice(): string {
    const { app_customer = '', app_customerPhone = '' } = useStore().storeCustomInfo;
    return `请联系厂家系统管理员协助重置密码,客服:${app_customer} 手机号:${app_customerPhone}`;
  }

  /** Name of the next step; none while there is nothing to do. */
  get action(): string {
    if (this.resetMode !== '2') return '';
    return this.step === 1 ? '验证手机号' : '确认重置';
  }

  async getCode(): Promise<void> {
    if (this.errors.check(this.fields, 'mobile')) await requestCode(this.fields.mobile, '验证码已发送');
  }

  /** @returns whether all is done */
  async next(isClerk: boolean): Promise<boolean> {
    if (this.step === 2) return this.resetPassword(isClerk);
    await this.confirmMobile();
    return false;
  }

  private check(...keys: (keyof ReturnType<typeof empty>)[]): boolean {
    return keys.filter((key) => !this.errors.check(this.fields, key)).length === 0;
  }

  async confirmMobile(): Promise<void> {
    if (!this.check('mobile', 'code')) return;
    const { code: verify, mobile } = this.fields;
    const reply = await askAccount('index/validity', { mobile, verify });
    if (!reply) return;
    if (isSuccess(reply.data)) this.step = 2;
    else toast(errorOf(reply.data));
  }

  async resetPassword(isClerk: boolean): Promise<boolean> {
    if (!this.check('password', 'confirm_pwd')) return false;
    const { code: verify, mobile, password } = this.fields;
    const fields = { mobile, password, verify, type: isClerk ? '2' : '1' };
    const isDone = await sendChange('password', () => askAccount('index/resetPassword', fields));
    if (!isDone) return false;
    this.step = 1;
    this.resetMode = '';
    this.fields = empty();
    return true;
  }
}
