import { enableAutoUnmount } from '@vue/test-utils';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import WebView from '@phone/components/WebView.vue';
import { phone } from '@phone/platform/Phone';
import type { TestPhone } from '@phone/platform/TestPhone';
import { startPhone } from '../startPhone';
import { mountPage, press } from './mountPage';
import { until } from '@tests/fixtures/until';

enableAutoUnmount(afterEach);

// Nothing answers there.
beforeEach(() => void vi.spyOn(HTMLIFrameElement.prototype, 'src', 'set').mockImplementation(() => {}));
afterEach(() => void vi.useRealTimers().restoreAllMocks());

const SHOP = 'https://shop.example/';

async function open(src: string) {
  startPhone({}, { erpHost: SHOP });
  phone.pages.open('pages/web/web');
  const wrapper = await mountPage(WebView, { src });
  const frame = wrapper.find('iframe').exists() ? (wrapper.find('iframe').element as HTMLIFrameElement) : null;
  return {
    wrapper,
    post: (data: unknown, origin = new URL(src).origin, source: unknown = frame?.contentWindow) => {
      window.dispatchEvent(Object.assign(new Event('message'), { data, origin, source }));
    },
  };
}

const design = { action: 'design', param: { pro_id: '5' } };

test('the first message of a page of our own counts', async () => {
  const { wrapper, post } = await open(`${SHOP}page`);
  post({ data: design });
  post({ data: [design, { action: 'home' }] });
  for (const data of [null, 'text', {}, { data: [] }, { data: { action: 1 } }]) post(data);
  expect(wrapper.emitted('message')).toEqual([[design], [design]]);
});

test.each([
  ['another server in the frame', `${SHOP}page`, 'https://evil.example', undefined],
  ['another window', `${SHOP}page`, undefined, window],
  ['a server that is not ours', 'https://evil.example/page', undefined, undefined],
])('%s is not listened to', async (_who, src, origin, source) => {
  const { wrapper, post } = await open(src);
  post({ data: design, navigate: { back: true } }, origin, source);
  expect(wrapper.emitted('message')).toBeUndefined();
  expect(phone.pages.opened).toHaveLength(2);
});

test('a page walks through those of the app', async () => {
  const { post } = await open(`${SHOP}page`);
  post({ navigate: { open: '/pages/orderDetail/orderDetail?id=2&scene=design', options: { id: '3' } } });
  expect(phone.pages.top).toMatchObject({
    route: 'pages/orderDetail/orderDetail',
    options: { id: '3', scene: 'design' },
  });
  post({ navigate: { back: true } });
  expect(phone.pages.top!.route).toBe('pages/web/web');
});

test.each(['javascript:alert(1)', 'data:text/html,x', 'file:///etc/passwd', 'https://user:pw@shop.example/'])(
  '%s is not shown',
  async (src) => {
    startPhone();
    expect((await mountPage(WebView, { src })).find('iframe').exists()).toBe(false);
  },
);

test('without a network there is a way back, and the page comes with the network', async () => {
  const { wrapper } = await open(`${SHOP}page`);
  const isThere = (): boolean => wrapper.find('iframe').exists();
  const reach = vi.spyOn(window, 'fetch');
  vi.spyOn(HTMLIFrameElement.prototype, 'contentWindow', 'get').mockReturnValue({} as Window); // keeps to itself
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  const ways = [
    () => press('重试'),
    async () => (phone as TestPhone).reconnect(),
    async () => vi.advanceTimersByTimeAsync(5000), // only the server was away
  ];
  for (const retry of ways) {
    reach.mockRejectedValue(new Error('no network'));
    await wrapper.find('iframe').trigger('load'); // of the browser's own page
    await until(() => expect(isThere()).toBe(false));
    reach.mockResolvedValue(new Response());
    await retry();
    await until(() => expect(isThere()).toBe(true));
  }

  reach.mockRejectedValue(new Error('no network'));
  await wrapper.find('iframe').trigger('load');
  await until(() => expect(isThere()).toBe(false));
  await press('返回');
  expect(phone.pages.opened).toHaveLength(1);
});

test('the network comes back: a page that is open stays so, and its links lead on to other servers', async () => {
  const { wrapper } = await open(`${window.location.origin}/page`);
  vi.spyOn(window, 'fetch').mockResolvedValue(new Response());
  const frame = wrapper.find('iframe');
  const show = vi.spyOn(HTMLIFrameElement.prototype, 'contentWindow', 'get');
  show.mockReturnValue({ document } as unknown as Window);
  await frame.trigger('load');
  (phone as TestPhone).reconnect();
  show.mockReturnValue({} as Window); // keeps to itself
  await frame.trigger('load');
  await new Promise((resolve) => setTimeout(resolve, 5));
  expect([wrapper.find('iframe').exists(), frame.classes()]).toEqual([true, []]);
});
