/*
 * Checks what a request carries, how it is encoded and what becomes of it when the answer fails or
 * the session has expired. An expired session is wiped and the sign-in page opens; the requests
 * wait until that page closes and are then sent again if the account is the same. Timers are
 * faked, so the tests move time on themselves to reach the moment when requests are waiting.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { httpGet, httpPost } from '@phone/comm/requests/plusHttp';
import { fieldsOf, startPhone } from '../startPhone';

const SERVER = 'https://shop.example/';
const session = { key: 'k1', erpHost: SERVER, comHost: SERVER };

beforeEach(() => void vi.useFakeTimers({ now: Date.now() + 1e6 * Math.random() }));
afterEach(() => void vi.useRealTimers());

// The third host begins with the same letters as the known one, so comparing beginnings without
// the closing slash would hand it the key.
test.each([
  ['the stored key', SERVER, {}, 'k1'],
  ["the caller's key", SERVER, { key: 'k2' }, 'k2'],
  ['no key on a foreign server', 'https://shop.example.evil/', {}, undefined],
])('a request carries %s', async (_what, host, data, key) => {
  const phone = startPhone({ 'api/x': { code: 500 } }, session);
  expect(await httpPost(`${host}api/x`, { a: 1, ...data })).toEqual({ data: { code: 500 } });
  // toEqual treats an undefined field like an absent one, so this also proves that no key was
  // sent.
  expect(fieldsOf(phone.requests[0]!)).toEqual({ a: 1, key });
});

test('a form is sent as one, and a question goes into the address without the key', async () => {
  const phone = startPhone({ x: {} }, session);
  await httpPost(`${SERVER}x`, { a: '1&2' }, { 'content-type': 'application/x-www-form-urlencoded' });
  await httpGet(`${SERVER}x?b=1`, { a: 'ü', none: undefined });
  // The & inside the value is escaped, or the server would read a second field there.
  expect(phone.requests[0]!.body).toBe('a=1%262&key=k1');
  // The address already has a question mark, so the new field follows with &; the undefined one is
  // left out.
  expect(phone.requests[1]!.url).toBe(`${SERVER}x?b=1&a=%C3%BC`);
});

test.each([
  ['no answer', new Error('网络连接失败')],
  ['a page', '<html></html>'],
  ['half an answer', '{"code":200,"da'],
])('%s gives null and is told', async (_what, answer) => {
  const phone = startPhone({ x: answer });
  expect(await httpPost(`${SERVER}x`)).toBeNull();
  expect(phone.toasts).toHaveLength(1);
  expect(phone.loading).toBeNull();
});

const expired = { code: '401', datas: { error: '登录已过期' } };

const answer = ({ key }: { key?: string }): object => (key === 'k2' ? { code: 200, datas: 'done' } : expired);

test.each([
  ['the same account', { ...session, key: 'k2', clerk_id: '7' }, { code: 200, datas: 'done' }],
  ['another one', { ...session, key: 'k2', clerk_id: '8' }, undefined],
  ['nobody', {}, undefined],
])('an expired session ends once for all requests, which go on when %s signs in', async (_who, next, expected) => {
  const phone = startPhone({ x: answer }, { ...session, clerk_id: '7' });
  phone.pages.open('pages/user/userKX');
  const below = phone.pages.top;
  const replies = Promise.all(['x?1', 'x?2'].map((part) => httpPost(SERVER + part)));
  // The replies can't be awaited yet, as they stay open until the sign-in page closes.
  await vi.advanceTimersByTimeAsync(100);
  expect(phone.questions).toEqual([{ content: '登录已过期', showCancel: false }]);
  expect(phone.pages.top!.route).toBe('pages/login/loginKX');
  expect(['key', 'erpHost', 'comHost'].map((key) => phone.storage.getItem(key))).toEqual(['', '', '']);
  expect(phone.loading).toBeNull();
  // The new session must be stored before the page closes, because closing it is what lets the
  // waiting requests go on.
  for (const [key, text] of Object.entries(next)) phone.storage.setItem(key, text);
  phone.pages.back();
  expect((await replies).map((reply) => reply?.data)).toEqual([expected, expected]);
  expect(phone.pages.top).toBe(below);
});

test.each([
  ['7', 'done'],
  ['8', undefined],
])(
  'who has signed in while a request was on its way is asked for it, if they are the same: %s',
  async (id, expected) => {
    const phone = startPhone({ x: answer }, { ...session, clerk_id: '7' });
    // The key is read before this call returns, so k1 goes out although k2 is stored right after.
    const reply = httpPost(`${SERVER}x`);
    phone.storage.setItem('key', 'k2');
    phone.storage.setItem('clerk_id', id);
    expect((await reply)?.data.datas).toBe(expected);
    // The late refusal concerns k1 and must not wipe the session that has replaced it.
    expect([phone.questions, phone.storage.getItem('key')]).toEqual([[], 'k2']);
  },
);

test('a page that an address has opened waits for the first who signs in', async () => {
  let answerLate = (): void => {};
  // Holds back the refusal of y until the sign-in page is already open for x, so y has to join
  // that wait.
  const late = new Promise<void>((resolve) => (answerLate = resolve));
  // No clerk_id is stored, so there is no earlier account to compare with and whoever signs in is
  // accepted.
  const phone = startPhone({ x: answer, y: (fields: { key?: string }) => late.then(() => answer(fields)) }, {});
  phone.pages.relaunch('pages/orderCenter/orderCenterKX');
  const replies = Promise.all(['x', 'y'].map((part) => httpPost(SERVER + part)));
  await vi.advanceTimersByTimeAsync(100);
  expect([phone.questions, phone.pages.top!.route]).toEqual([[], 'pages/login/loginKX']);
  answerLate();
  await vi.advanceTimersByTimeAsync(100);
  for (const [key, text] of Object.entries({ ...session, key: 'k2', clerk_id: '7' })) phone.storage.setItem(key, text);
  phone.pages.back();
  expect((await replies).map((reply) => reply?.data.datas)).toEqual(['done', 'done']);
});

test('the sign-in page says nothing of an expired session', async () => {
  const phone = startPhone({ x: expired }, session);
  phone.pages.relaunch('pages/login/loginKX');
  void httpPost(`${SERVER}x`);
  await vi.advanceTimersByTimeAsync(100);
  expect(phone.questions).toEqual([]);
  expect(phone.storage.getItem('key')).toBe('');
});
