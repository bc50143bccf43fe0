import { phone } from '@phone/platform/Phone';
import { useStore } from '@phone/store';
import { isMobile } from '@shared/people/isMobile';
import { buildConfig } from '../buildConfig';
import { FormErrors, isFilled } from '../forms/FormErrors';
import { errorOf, httpPost, isSuccess, type ReplyEnvelope } from '../requests/plusHttp';
import { readData, saveData, toast } from '../tooler';
import { askAccount } from './askAccount';

const empty = () => ({
  member_name: '',
  member_truename: '',
  member_mobile: '',
  store_name: '',
  area_arr: [] as string[],
  area_info: '',
  member_passwd: '',
  confirm_password: '',
});

/** Where the id of the last request is kept until its outcome was told. */
const REQUEST = 'preStoreId';

/** How the firm has decided. */
const CANCELLED = 0;
const APPROVED = 1;
const UNDER_REVIEW = 4;

/** Letters and digits, both of them; other signs are welcome, but no underscore. */
export const checkPasswd = (text: string): boolean => /^(?=.*[a-z])(?=.*\d)[^_]+$/i.test(text);

/** A new store asks to join. */
export class SignUp {
  fields = empty();
  /** The last name that turned out to be taken. */
  private taken: string | null = null;
  /** Shown below the phone number. It doesn't prevent the request. */
  mobileNotice = '';
  readonly errors = new FormErrors<ReturnType<typeof empty>>({
    member_name: [
      [isFilled, '请输入用户名'],
      [(text) => text !== this.taken, '用户名已被注册'],
      [(text) => /^[a-z\d]+$/i.test(text), '只能输入英文或数字'],
    ],
    member_truename: [[isFilled, '请输入真实姓名']],
    member_mobile: [[isMobile, '手机号不正确']],
    store_name: [[isFilled, '请输入门店名称']],
    member_passwd: [
      [isFilled, '请输入密码'],
      [(text) => text.length >= 6, '密码长度至少6位'],
      [checkPasswd, '密码格式错误，必须包含字母和数字'],
    ],
    confirm_password: [
      [isFilled, '请输入确认密码'],
      [(text) => text === this.fields.member_passwd, '确认密码不一致'],
    ],
  });

  get notice(): string {
    const { app_customer = '', app_customerPhone = '' } = useStore().storeCustomInfo;
    return `欢迎使用${buildConfig.store_name}门窗设计软件,提交注册后我们会尽快审核,审核通过后才能登录,如有疑问请联系客服:${app_customer}/${app_customerPhone}`;
  }

  /** Whether somebody has the name or phone already. Without an answer, the request itself finds out. */
  private async isTaken(key: 'member_name' | 'member_mobile'): Promise<boolean> {
    const text = this.fields[key];
    if (!text) return false;
    const reply = await askAccount('index/validatorMembers', { [key]: text });
    return !!reply && !isSuccess(reply.data);
  }

  async checkMemberName(): Promise<void> {
    const { member_name } = this.fields;
    if (await this.isTaken('member_name')) this.taken = member_name;
    else if (this.taken === member_name) this.taken = null; // the server has refused it for another reason
    this.errors.check(this.fields, 'member_name');
  }

  async checkMemberMobile(): Promise<void> {
    this.errors.check(this.fields, 'member_mobile');
    this.mobileNotice = (await this.isTaken('member_mobile'))
      ? '手机号已被注册,无法使用该手机号登录,只能使用用户名登录'
      : '';
  }

  /** True when the firm has the request. */
  async submit(): Promise<boolean> {
    await this.checkMemberName();
    if (!this.errors.checkAll(this.fields)) return false;
    const { confirm_password, ...fields } = this.fields;
    const reply = await httpPost(`${buildConfig.erp_url}api/index/preRegedit`, fields);
    if (!reply) return false;
    if (!isSuccess(reply.data)) {
      toast(errorOf(reply.data));
      return false;
    }
    const { message, store_id } = reply.data.datas;
    toast(message);
    saveData(REQUEST, store_id);
    this.fields = empty();
    this.mobileNotice = '';
    return true;
  }

  /** Says how the last request stands; an outcome is told once. */
  async getMemberInfo(): Promise<void> {
    const store_id = readData(REQUEST);
    if (!store_id) return;
    const reply = await httpPost<ReplyEnvelope>(`${buildConfig.erp_url}api/index/getPreStore`, { store_id });
    if (!reply) return;
    if (!isSuccess(reply.data)) return toast(errorOf(reply.data));
    const { state, member_name } = reply.data.datas;
    const { app_customer = '', app_customerPhone = '' } = useStore().storeCustomInfo;
    const content = {
      [UNDER_REVIEW]: '账号正在审核中,请您耐心等待',
      [APPROVED]: `您的申请注册已审核通过,登录用户名:${member_name},请妥善保管,此信息只显示一次!`,
      [CANCELLED]: `您的注册申请已被客服取消,请联系客服:${app_customer}-${app_customerPhone}`,
    }[Number(state)];
    if (Number(state) !== UNDER_REVIEW) saveData(REQUEST, '');
    if (content) await phone.ask({ content, showCancel: false });
  }
}
