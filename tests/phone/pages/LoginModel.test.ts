import { until } from '@tests/fixtures/until';
import { expect, test, vi } from 'vitest';
import { renewSession } from '@phone/comm/account/renewSession';
import { buildConfig } from '@phone/comm/buildConfig';
import { LoginModel } from '@phone/pages/login/LoginModel';
import type { TestPhone } from '@phone/platform/TestPhone';
import { useStore } from '@phone/store';
import { fieldsOf, startPhone } from '../startPhone';

const account = { code: 200, status: 'ok', ukey: 'k1', store_id: '125', url: 'shop.example:8443', datas: '登录成功' };
const member = (is_allowapp: string) => ({ code: 200, datas: { member_info: { is_allowapp, distribution_id: '7' } } });
const refusal = (error: string) => ({ code: 400, datas: { error } });
const accepted = {
  'login/account': account,
  'login/checkClerkLogin': { code: 200, datas: { 210: '甲厂', 35: '乙厂', x: '丙厂' } },
  'login/clerkweb': ({ store_id }: any) => ({ code: 200, datas: { key: 'k2', store_id } }),
  'app=member_index': member('1'),
  'index/currentUser': { keyok: 1, is_clerk: '1', clerk_id: '7' },
};

function open(replies: object, stored: Record<string, string> = {}): { phone: TestPhone; model: LoginModel } {
  const phone = startPhone(replies as Record<string, unknown>, stored);
  phone.pages.relaunch('pages/login/loginKX');
  const model = new LoginModel();
  model.formValue.login = { userName: 'demo', password: 'secret' } as never;
  Object.assign(model.formValue.login, { userName: 'demo', password: 'secret' });
  model.is_agree = true;
  return { phone, model };
}

const stored = ({ storage }: TestPhone): object =>
  Object.fromEntries(storage.keys().map((key) => [key, storage.getItem(key)]));
const session = {
  key: 'k1',
  clerk_id: '7',
  store_id: '125',
  distribution_id: '7',
  erpHost: 'https://shop.example:8443/',
  comHost: 'https://shop.example:8443/',
};

test('an owner reaches the home page with a session', async () => {
  const { phone, model } = open(accepted);
  useStore().clerk_list = [[{ clerk_id: '1', clerk_name: 'a', clerk_truename: '别店' }]];
  await model.login();
  expect(stored(phone)).toEqual({ ...session, readMe: '0', userName: 'demo' });
  expect(phone.passwords).toEqual({ owner: 'secret' });
  expect(phone.pages.opened.map(({ route }) => route)).toEqual(['pages/home/home']);
  expect(useStore()).toMatchObject({
    currentStore: { is_clerk: '1' },
    memberInfo: { distribution_id: '7' },
    clerk_list: [],
  });
});

test.each([
  ['the same account finds its pages as they were', '7', ['pages/home/home', 'pages/index/index']],
  ['another one begins anew', '8', ['pages/home/home']],
])('when a session has ended, %s', async (_name, clerk_id, routes) => {
  const phone = startPhone(accepted, { ...session, clerk_id });
  phone.pages.open('pages/index/index');
  const clerks = [[{ clerk_id: '1', clerk_name: 'a', clerk_truename: '店员' }]];
  useStore().clerk_list = clerks;
  const isRenewed = renewSession('登录已过期');
  await until(() => expect(phone.pages.top!.route).toBe('pages/login/loginKX'));
  const model = new LoginModel();
  Object.assign(model.formValue.login, { userName: 'demo', password: 'secret' });
  model.is_agree = true;
  await model.login();
  expect([await isRenewed, phone.pages.opened.map(({ route }) => route)]).toEqual([clerk_id === '7', routes]);
  expect(useStore().clerk_list).toEqual(clerk_id === '7' ? clerks : []);
});

test('a tab that is opened on the way changes nothing of the sign-in', async () => {
  const { phone, model } = open(accepted, { clerk_name: 'li' });
  const isDone = model.login();
  model.changeTab(1);
  void model.login();
  await isDone;
  expect(stored(phone)).toEqual({ ...session, readMe: '0', userName: 'demo', clerk_name: 'li' });
  expect(phone.passwords).toEqual({ owner: 'secret' });
});

test('a clerk chooses among factories', async () => {
  const { phone, model } = open(accepted);
  model.changeTab(1);
  Object.assign(model.formValue.login, { userName: 'li', password: 'secret' });
  await model.login();
  expect(model.columns).toEqual([
    [
      { key: '35', value: '乙厂' },
      { key: '210', value: '甲厂' },
      { key: 'x', value: '丙厂' },
    ],
  ]);
  expect([model.clerkConfirm, model.store_info]).toEqual([true, { store_id: '35', store_name: '乙厂' }]);
  model.changeStore(model.columns[0]![1]!);
  await Promise.all([model.confirmLogin(), model.confirmLogin()]);
  expect(phone.requests.filter(({ url }) => url.includes('clerkweb')).map(fieldsOf)).toMatchObject([
    { username: 'li', store_id: '210', login_type: 1 },
  ]);
  expect(stored(phone)).toMatchObject({ key: 'k2', store_id: '210', readMe: '1', clerk_name: 'li' });
  expect([model.clerkConfirm, phone.pages.top!.route]).toEqual([false, 'pages/home/home']);
});

test.each([
  ['closes the dialog', (model: LoginModel) => (model.clerkConfirm = false)],
  ['chooses another factory', (model: LoginModel) => model.changeStore(model.columns[0]![1]!)],
])('a clerk who %s meanwhile isn’t signed in to the first one', async (_what, change) => {
  const { phone, model } = open(accepted);
  model.cur = 1;
  await model.login();
  const isDone = model.confirmLogin();
  change(model);
  await isDone;
  expect([phone.storage.getItem('key'), phone.pages.top!.route]).toEqual([null, 'pages/login/loginKX']);
});

test('a build of one store asks no clerk for it', async () => {
  const { phone, model } = open(accepted);
  model.cur = 1;
  const config = vi.spyOn(buildConfig, 'store_id', 'get').mockReturnValue('126');
  await model.login();
  config.mockRestore();
  expect([model.clerkConfirm, phone.storage.getItem('store_id')]).toEqual([false, '126']);
});

test.each([
  [
    'a wrong password',
    { 'login/account': { code: 400, status: 'error', datas: '用户名或密码错误' } },
    '用户名或密码错误',
  ],
  ['no right to use the app', { 'app=member_index': member('0') }, '该账号没有权限使用app功能,请联系客服'],
  ['a platform that refuses', { 'app=member_index': refusal('账号已停用') }, '账号已停用'],
  ['no answer', { 'app=member_index': new Error('网络连接失败') }, '网络连接失败'],
])('%s leaves no session, and can be tried again', async (_what, reply, text) => {
  const { phone, model } = open({ ...reply, ...accepted, ...reply });
  await model.login();
  expect(phone.toasts).toEqual([text]);
  expect([phone.storage.getItem('key'), phone.pages.top!.route]).toEqual([null, 'pages/login/loginKX']);
  expect(model.isBusy).toBe(false);
});

test('a sign-in whose session has expired on the way ends, and says so', async () => {
  const { model, phone } = open({ ...accepted, 'app=member_index': { code: 401, datas: { error: '过期' } } });
  await model.login();
  expect([model.isBusy, phone.toasts]).toEqual([false, ['登录已过期，请重新登录']]);
});

test('the agreement comes first, then what is missing', async () => {
  const { phone, model } = open(accepted);
  Object.assign(model.formValue.login, { userName: ' ', password: '' });
  model.is_agree = false;
  await model.login();
  expect([phone.toasts.length, model.errors.userName]).toEqual([1, '']);
  model.is_agree = true;
  await model.login();
  expect(model.errors).toEqual({ userName: '请输入用户名或手机', password: '请输入密码' });
  expect(phone.requests).toEqual([]);
});

const banner = { 'index/setimg': { code: 200, datas: { dit_logo: 'http://a/logo.png', app_customer: '王客服' } } };

test('a stored session needs no sign-in', async () => {
  const { phone, model } = open(banner, session);
  model.onMount();
  expect(phone.pages.top!.route).toBe('pages/home/home');
  await until(() => expect(model.dit_logo).toBe('http://a/logo.png'));
  expect(useStore().storeCustomInfo).toEqual({}); // a name without a number helps nobody
});

test('each tab remembers its own user', async () => {
  const { phone, model } = open(banner, { readMe: '1', clerk_name: 'li', userName: 'demo', key: '' });
  Object.assign(phone.passwords, { clerk: 'p2' });
  model.onMount();
  await until(() => expect(model.formValue.login).toEqual({ userName: 'li', password: 'p2' }));
  model.changeTab(0);
  await Promise.resolve();
  expect(model.formValue.login).toEqual({ userName: 'demo', password: '' });
});
