import { until } from '@tests/fixtures/until';
import { afterAll, afterEach, beforeAll, beforeEach, describe, expect, test } from 'vitest';
import { AccountDialog, MOBILE, NAME, PASSWORD } from '@phone/comm/account/AccountDialog';
import { ChangeMember, ChangeMobile, ChangePwd } from '@phone/comm/account/AccountEdits';
import { AccountModel } from '@phone/comm/account/AccountModel';
import { ResetPassword } from '@phone/comm/account/ResetPassword';
import { checkPasswd, SignUp } from '@phone/comm/account/SignUp';
import { clearAll, signOut } from '@phone/comm/account/signOut';
import { readData } from '@phone/comm/tooler';
import type { TestPhone } from '@phone/platform/TestPhone';
import { useStore } from '@phone/store';
import { DEMO_PASSWORD } from '../../../../backend/accounts';
import type { RunningBackend } from '../../../../backend/server';
import { Client, startForTest } from '../../../backend/client';
import { connectPhone, control } from '../../connectPhone';

const OWNER = '13000000001';
let backend: RunningBackend;
let phone: TestPhone;

beforeAll(async () => void (backend = await startForTest()));
afterAll(() => backend.close());
afterEach(() => useStore().clearTimer());
beforeEach(async () => {
  await control(backend, 'reset', {});
  phone = await connectPhone(backend, 'demo');
  await useStore().loadUserData();
});

const codeFor = async (mobile: string): Promise<string> => (await control(backend, `codes?mobile=${mobile}`)).code;
const signIn = async (name: string, password: string): Promise<string> =>
  (await new Client(backend.url).call('account login/account', { type: 1, userName: name, password })).datas;

describe('a forgotten password', () => {
  const start = (): ResetPassword => {
    const form = new ResetPassword();
    form.resetMode = '2';
    form.fields.mobile = OWNER;
    return form;
  };

  test('is replaced by a code', async () => {
    const form = start();
    await form.getCode();
    expect([phone.toasts, useStore().second]).toEqual([['验证码已发送'], 60]);
    form.fields.code = '000';
    await form.next(false);
    expect([form.step, phone.toasts.at(-1)]).toEqual([1, '验证码错误或已过期']);
    form.fields.code = await codeFor(OWNER);
    await form.next(false);
    expect(form.action).toBe('确认重置');
    Object.assign(form.fields, { password: 'short', confirm_pwd: 'shore' });
    expect(await form.next(false)).toBe(false);
    expect(form.errors.texts).toMatchObject({ password: '密码长度最少6位', confirm_pwd: '密码不一致' });
    Object.assign(form.fields, { password: 'better2027', confirm_pwd: 'better2027' });
    expect(await form.next(false)).toBe(true);
    expect(await signIn('demo', 'better2027')).toBe('登录成功');
    expect(form).toMatchObject({ step: 1, fields: { password: '' } });
  });

  test('stays when the code is late, and another one can be asked for', async () => {
    const form = start();
    await form.getCode();
    form.fields.code = await codeFor(OWNER);
    await form.next(false);
    await control(backend, 'clock', { add: 400 });
    Object.assign(form.fields, { password: 'better2027', confirm_pwd: 'better2027' });
    expect(await form.next(false)).toBe(false);
    expect([phone.toasts.at(-1), form.fields.password]).toEqual(['验证码错误或已过期', 'better2027']);
    expect(await signIn('demo', DEMO_PASSWORD)).toBe('登录成功');
  });

  test('codes have a waiting time that all forms share, and a refused one starts none', async () => {
    await start().getCode();
    await start().getCode();
    expect(phone.toasts).toEqual(['验证码已发送']);
    useStore().clearTimer();
    await start().getCode();
    expect([phone.toasts.at(-1), useStore().second]).toEqual(['发送次数过多', 0]);
  });
});

describe('the own account', () => {
  test('another name needs the password', async () => {
    const form = new ChangeMember();
    form.start('demo');
    Object.assign(form.fields, { member_name: 'boss', password: 'wrong' });
    expect(await form.submit()).toBe(false);
    expect(form.fields.member_name).toBe('boss');
    form.fields.password = DEMO_PASSWORD;
    expect(await form.submit()).toBe(true);
    await until(() => expect(useStore().currentUser.member_name).toBe('boss'));
  });

  test('another password needs the old one', async () => {
    const form = new ChangePwd();
    form.fields = { oPassword: DEMO_PASSWORD, password: '12345', password_confirm: '12345' };
    expect(await form.submit()).toBe(false);
    expect(form.errors.texts.password).toBe('密码最少6位');
    form.fields = { oPassword: DEMO_PASSWORD, password: '123456', password_confirm: '123456' };
    expect(await form.submit()).toBe(true);
    expect(await signIn('demo', '123456')).toBe('登录成功');
  });

  test('another phone: both are proved', async () => {
    const form = new ChangeMobile();
    form.start(OWNER);
    await form.getCode();
    form.fields.code = await codeFor(OWNER);
    await form.next();
    expect([form.step, form.fields.code, useStore().second]).toEqual([2, '', 0]);
    Object.assign(form.fields, { mobile: '13900000009', password: DEMO_PASSWORD });
    await form.getCode();
    form.fields.code = await codeFor('13900000009');
    expect(await form.next()).toBe(true);
    await until(() => expect(useStore().currentUser.mobile).toBe('13900000009'));
    form.start();
    expect(form.step).toBe(2);
  });

  test('the dialog of screens on their side does the same by codes', async () => {
    const dialog = new AccountDialog();
    dialog.start(NAME);
    dialog.name = 'chief';
    expect(await dialog.submit()).toBe(true);
    dialog.start(PASSWORD);
    expect([await dialog.submit(), phone.toasts.at(-1)]).toEqual([false, '请填写验证码']);
    await dialog.onSend();
    Object.assign(dialog, { code: await codeFor(OWNER), psw1: 'better2027', psw2: 'better2027' });
    expect(await dialog.submit()).toBe(true);
    expect(await signIn('chief', 'better2027')).toBe('登录成功');
  });

  test('a phone of somebody else is asked about before it is taken', async () => {
    useStore().currentUser.mobile = '';
    const dialog = new AccountDialog();
    dialog.start(MOBILE);
    const other = '13000000011';
    dialog.newTel = other;
    phone.agrees = false;
    await dialog.onSend();
    expect(phone.questions).toMatchObject([{ title: '警告' }]);
    expect([await codeFor(other), useStore().second]).toEqual(['', 0]);
  });

  test('the chat account is let go', async () => {
    const model = new AccountModel();
    expect(useStore().currentUser.wx_name).not.toBe('');
    expect(await model.confirmDelWX()).toBe(true);
    await until(() => expect(useStore().currentUser.wx_name).toBe(''));
  });
});

test('signing out takes the named keys and the user', () => {
  phone.storage.setItem('userName', 'demo');
  signOut('key', 'store_id', 'comHost', 'erpHost');
  expect(phone.storage.keys()).toEqual(['userName']);
  expect(useStore().currentUser).toEqual({});
  expect(phone.pages.top!.route).toBe('pages/login/loginKX');
  phone.storage.setItem('versionType', 'alpha');
  clearAll(true);
  expect(phone.storage.keys()).toEqual(['versionType', 'clear']);
});

describe('a new store', () => {
  const fill = (more: object = {}): SignUp => {
    const form = new SignUp();
    Object.assign(form.fields, {
      member_name: 'newshop',
      member_truename: '新店主',
      member_mobile: '13700000007',
      store_name: '新店',
      member_passwd: 'secret#1',
      confirm_password: 'secret#1',
      ...more,
    });
    return form;
  };

  test.each([
    ['a1_bcd', false],
    ['abcdef', false],
    ['123456', false],
    ['abc#12', true],
  ])('password %s: %s', (text, isFine) => expect(checkPasswd(text)).toBe(isFine));

  test('a taken name is refused where it stands, a taken phone only told', async () => {
    const form = fill({ member_name: 'demo', member_mobile: OWNER });
    await form.checkMemberMobile();
    expect(form.mobileNotice).toContain('手机号已被注册');
    expect(await form.submit()).toBe(false);
    expect(form.errors.texts.member_name).toBe('用户名已被注册');
    form.fields.member_name = 'demo2';
    // A server in trouble refuses every name.
    await control(backend, 'faults', { match: 'index/validatorMembers', action: 'code400', times: 1 });
    await form.checkMemberName();
    await form.checkMemberName();
    expect([form.errors.texts.member_name, await form.submit()]).toEqual(['', true]);
    await control(backend, 'clock', { add: 3600 });
    expect([await signIn('demo2', 'secret#1'), await signIn(OWNER, 'secret#1')]).toEqual([
      '登录成功',
      '用户名或密码错误',
    ]);
  });

  test('asks, again when no answer comes, waits, and is told the outcome once', async () => {
    const form = fill();
    await control(backend, 'faults', { match: 'erp index/preRegedit', action: 'drop', after: true, times: 1 });
    expect(await form.submit()).toBe(false);
    expect(await form.submit()).toBe(true);
    expect([phone.toasts.at(-1), form.fields.member_name]).toEqual(['申请已提交', '']);
    await form.getMemberInfo();
    expect(readData('preStoreId')).toMatch(/^[\da-f]{32}$/);
    await control(backend, 'clock', { add: 3600 });
    await form.getMemberInfo();
    await form.getMemberInfo();
    expect(phone.questions.map(({ content }) => content.slice(0, 18))).toEqual([
      '账号正在审核中,请您耐心等待',
      '您的申请注册已审核通过,登录用户名:',
    ]);
    expect(await signIn('newshop', 'secret#1')).toBe('登录成功');
  });
});
