import { expect, test, vi } from 'vitest';
import { BrowserPhone } from '@phone/platform/BrowserPhone';
import { until } from '@tests/fixtures/until';

test('a browser that keeps no files says so when some are picked', async () => {
  const phone = new BrowserPhone({ id: 'a', name: 'a', version: '1', bundleVersion: '1' }, 'pages/a', () => true);
  const toast = vi.spyOn(phone, 'toast').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
    Object.defineProperty(this, 'files', { value: [new File(['x'], 'a.jpg')] });
    this.dispatchEvent(new Event('change'));
  });
  expect([await phone.chooseImages(1), toast.mock.calls]).toEqual([[], [['无法保存所选文件，请检查存储空间']]]);
  vi.restoreAllMocks();
});

test.each([true, false])('what is made for a phone on its side is turned on an upright one (held: %s)', (isHeld) => {
  vi.stubGlobal('innerWidth', 700);
  vi.stubGlobal('innerHeight', 800);
  vi.stubGlobal('matchMedia', () => ({ matches: isHeld }));
  const { screen } = new BrowserPhone({ id: 'a', name: 'a', version: '1', bundleVersion: '1' }, 'pages/a', () => true);
  screen.lock('landscape-primary');
  expect(screen.isTurned).toBe(isHeld);
  vi.unstubAllGlobals();
});

test('the back key is no answer to a question', async () => {
  document.body.innerHTML = '<div id="screen"></div>';
  const phone = new BrowserPhone({ id: 'a', name: 'a', version: '1', bundleVersion: '1' }, 'pages/a', () => true);
  phone.pages.open('pages/a');
  phone.pages.open('pages/b');
  const answer = phone.ask({ content: '登录已过期', showCancel: false });
  await phone.pages.leave();
  expect(phone.pages.top!.route).toBe('pages/b');
  await until(() => document.querySelector<HTMLElement>('.van-dialog__confirm')!.click());
  expect(await answer).toBe(true);
  await phone.pages.leave();
  expect(phone.pages.top!.route).toBe('pages/a');
});

test('who waits for the server hears once that it is there again, whatever the browser says', async () => {
  vi.useFakeTimers();
  const reach = vi.spyOn(window, 'fetch').mockRejectedValue(new Error('no network'));
  const phone = new BrowserPhone({ id: 'a', name: 'a', version: '1', bundleVersion: '1' }, 'pages/a', () => true);
  const listener = vi.fn();
  phone.onReconnect(listener);
  const ask = (): Promise<unknown> => phone.request({ url: 'https://shop.example/', method: 'GET' }).catch(() => null);
  await ask();
  window.dispatchEvent(new Event('online')); // too early
  await vi.advanceTimersByTimeAsync(12_000);
  expect(listener).not.toHaveBeenCalled();
  reach.mockImplementation(async (address) => {
    if (String(address).includes('shop')) throw new Error('only this one is away');
    return new Response();
  });
  await vi.advanceTimersByTimeAsync(6_000);
  await ask();
  await vi.advanceTimersByTimeAsync(6_000);
  expect(listener).toHaveBeenCalledOnce();

  // A network that wants people to sign in has a page for everything.
  const script = Object.assign(document.createElement('script'), { type: 'module', src: '/app.js' });
  const find = vi.spyOn(document, 'querySelector').mockReturnValue(script);
  reach.mockImplementation(async () => new Response('<html>', { headers: { 'content-type': 'text/html' } }));
  await ask();
  await vi.advanceTimersByTimeAsync(12_000);
  expect([find.mock.calls.length > 1, listener.mock.calls.length]).toEqual([true, 1]);
  reach.mockImplementation(async () => new Response('', { headers: { 'content-type': 'text/javascript' } }));
  await vi.advanceTimersByTimeAsync(6_000);
  expect(listener).toHaveBeenCalledTimes(2);
  vi.useRealTimers().restoreAllMocks();
});
