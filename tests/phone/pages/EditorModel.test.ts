import { until } from '@tests/fixtures/until';
import { expect, test, vi } from 'vitest';
import { startDesign } from '@phone/comm/designWeb';
import { EditorModel } from '@phone/pages/index/EditorModel';
import { startPhone } from '../startPhone';

const session = { key: 'k1', store_id: '125', erpHost: 'https://shop.example:8443/', distribution_id: '7' };

function open(stored: Record<string, string>, system = 'android') {
  const phone = startPhone({}, { ...session, ...stored });
  phone.system = system;
  phone.pages.open('pages/index/index');
  const start = (tell = (..._message: unknown[]): boolean => true): EditorModel => {
    const model = new EditorModel(phone.pages.top!, tell);
    model.onReady();
    return model;
  };
  return { phone, start };
}

test('what was handed over opens once, and again after a reload', () => {
  const { phone, start } = open({ orderid: '123', plan_id: '', clear: '1' });
  const begin = '/static/edit/index.html?key=k1&store_id=125&orderid=123&erpHost=https%3A%2F%2Fshop.example%3A8443%2F';
  expect(start().src).toBe(`${begin}&clear=1&distribution_id=7&app=1#/home`);
  expect(['orderid', 'plan_id', 'clear'].map((key) => phone.storage.getItem(key))).toEqual([null, null, null]);
  expect(start().src).toBe(`${begin}&distribution_id=7&app=1#/home`);
  phone.pages.replace('pages/index/index');
  expect(start().src).not.toContain('orderid');
});

test('whoever goes back while the screen turns stays there, and the next opening knows nothing of it', () => {
  vi.useFakeTimers();
  const { pages, storage } = startPhone();
  pages.open('pages/webKX/webKX');
  startDesign({ sys_id: '2', brand_id: '1', pro_id: '3' });
  pages.back();
  vi.runAllTimers();
  expect(pages.opened).toHaveLength(1);
  startDesign();
  vi.runAllTimers();
  vi.useRealTimers();
  expect([pages.top!.route, storage.getItem('sys_id')]).toEqual(['pages/index/index', '']);
});

test('a plan that the editor has open below is designed there', () => {
  const { phone, start } = open({ plan_id: '5001' });
  start();
  const editor = phone.pages.top;
  phone.pages.open('pages/orderDetail/orderDetail');
  startDesign({ plan_id: '5001' });
  expect(phone.pages.top).toBe(editor);
});

test('some systems show the hosted copy', () => {
  const addresses = [1, 2].map(() => open({}, 'ios').start().src);
  for (const address of addresses) expect(address).toMatch(/h5-win\/windoor\/\?key=k1&.*&app=1&v=0\.\d+#\/home$/);
  expect(addresses[0]).not.toBe(addresses[1]);
});

test('the editor asks for another sign-in once, and stays open below it', async () => {
  const { phone, start } = open({});
  const editor = phone.pages.top;
  const tell = vi.fn(() => true);
  const model = start(tell);
  for (let i = 0; i < 3; i++) model.onMessage({ action: 'login', param: { tip: '登录已过期' } });
  await until(() => expect(phone.pages.top!.route).toBe('pages/login/loginKX'));
  expect(phone.questions).toEqual([{ title: '登录提示', content: '登录已过期', showCancel: false }]);
  phone.pages.back();
  expect(phone.pages.top).toBe(editor);
  await until(() => expect(tell).toHaveBeenCalledWith('login', false)); // nobody has signed in
});

test('the back key is for the editor to hear, unless it has gone silent', () => {
  let isThere = true;
  const tell = vi.fn(() => isThere);
  const model = open({}).start(tell);
  expect([model.onBack(), tell.mock.calls]).toEqual([true, []]); // it is still loading
  model.onMessage({ action: 'backKey' });
  expect([model.onBack(), tell.mock.calls]).toEqual([false, [['backKey']]]);
  expect([model.onBack(), tell.mock.calls.length]).toEqual([true, 1]); // it hangs
  model.onMessage({ action: 'backKey' });
  expect([model.onBack(), tell.mock.calls.length]).toEqual([false, 2]);
  model.onMessage({ action: 'backKey' });
  isThere = false;
  expect(model.onBack()).toBe(true);
});

test('a reload opens the plan that is open now', () => {
  const { phone, start } = open({ orderid: '123' });
  start().onMessage({ action: 'plan', param: { orderid: '', plan_id: '77' } });
  expect(phone.pages.top!.options).toEqual({ plan_id: '77' });
});

test('a report opens by its own field, and a shared link has no key', async () => {
  const { phone, start } = open({});
  const model = start();
  model.onMessage({ action: 'print', url: 'https://shop.example/r?a=1&b=2', param: 'x' });
  expect(phone.pages.top).toMatchObject({
    route: 'pages/web-print/web-print',
    options: { url: 'https://shop.example/r?a=1&b=2' },
  });
  model.onMessage({ action: 'share', param: { href: 'https://shop.example/p?key=k1&id=3' } });
  model.onMessage({ action: 'share', param: { href: 'javascript:alert(1)' } });
  model.onMessage({ action: 'unknown' });
  await until(() => expect(phone.shared).toHaveLength(2));
  expect(phone.shared[0]).toMatchObject({ href: 'https://shop.example/p?id=3', title: '产品列表' });
  expect(phone.shared[1]!.href).toMatch(/^https?:/);
});
