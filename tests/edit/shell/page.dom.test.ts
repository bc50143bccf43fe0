import { mount } from '@vue/test-utils';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { EventBus } from '@edit/framework/messages/EventBus';
import { flashvars } from '@edit/framework/session/flashvars';
import { PageHttpClient } from '@edit/kit/PageHttpClient';
import type { PhoneDevice } from '@edit/kit/PhoneUtil';
import { closeModal } from '@edit/kit/useModal';
import { BridgeHttp } from '@edit/server/http/BridgeHttp';
import { ErrorReport } from '@edit/shell/ErrorReport';
import { PhoneStart } from '@edit/shell/PhoneStart';
import PrintViewer from '@edit/shell/PrintViewer.vue';
import { SignIn } from '@edit/shell/SignIn';
import { urlCache } from '@edit/shell/urlCache';

beforeEach(() => {
  vi.useFakeTimers();
  localStorage.clear();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  flashvars.key = null;
});

test('an error report never holds the session key', () => {
  flashvars.key = 'secret1';
  window.history.replaceState(null, '', '/edit?id=1&key=secret2&v=3#/home?key=secret3');
  const error = new Error('asked /api?key=secret1 in vain');
  error.stack = 'Error: in vain\n    at load (https://shop.example/main.js?key=secret4:12:34)\n    at run (x.js:1:2)';
  const fields = Object.fromEntries(new URLSearchParams(ErrorReport.write(error)));
  expect(JSON.stringify(fields)).not.toContain('secret');
  expect(fields).toMatchObject({
    message: 'asked /api? in vain',
    line: '12',
    column: '34',
    func: 'load',
    app: 'editor',
  });
  expect(fields.url).toMatch(/\/edit\?id=1&v=3#\/home\?$/);
});

test("an owner doesn't get the server of the clerk who was here before", async () => {
  localStorage.setItem('comHost', 'https://other.example/');
  vi.spyOn(PageHttpClient, 'post').mockImplementation(async (url) => ({
    data: url.includes('member_index')
      ? { code: 200, datas: { member_info: { is_allowapp: 1 } } }
      : { code: 200, ukey: 'abc', store_id: 1, url: 'erp.example', datas: '登录成功' },
  }));
  flashvars.loginHost = 'https://login.example/';
  expect(await SignIn.owner('demo', 'demo2027')).toBe('登录成功');
  expect([localStorage.getItem('comHost'), localStorage.getItem('erpHost')]).toEqual([null, 'https://erp.example/']);
});

test('a report is a page of the web, printed as a whole by Ctrl+P, and closes by the back key', () => {
  vi.spyOn(HTMLIFrameElement.prototype, 'src', 'set').mockImplementation(() => {}); // nothing answers there
  const show = (address: string) => mount(PrintViewer, { props: { address }, attachTo: document.body });
  expect(show('javascript:alert(1)').find('iframe').exists()).toBe(false);
  const viewer = show('http://report.example/1');
  const frame = viewer.find('iframe').element.contentWindow!;
  frame.print = vi.fn();
  viewer.find('button').element.dispatchEvent(new KeyboardEvent('keydown', { key: 'p', ctrlKey: true, bubbles: true }));
  expect(frame.print).toHaveBeenCalledOnce();
  expect([closeModal(), viewer.emitted('close')]).toEqual([true, [[]]]);
});

describe('the cache of the pages', () => {
  test('gives copies, and counts', () => {
    const counts = vi.fn();
    const subscription = EventBus.on('url-load', counts);
    const cache = new urlCache();
    cache.save('/a', { id: 1 }, { list: [1] });
    (cache.fetch('/a', { id: 1 }) as { list: number[] }).list.push(2);
    expect(cache.fetch('/a', { id: 1 })).toEqual({ list: [1] });
    expect(cache.fetch('/a', { id: 2 })).toBeNull();
    expect(counts.mock.lastCall).toEqual([2, 3]);
    subscription.destory();
  });

  test.each([
    [600, 600],
    [601, 0],
  ])('%i entries leave %i in the storage, once the saves have paused', (saved, left) => {
    const cache = new urlCache();
    for (let i = 0; i < saved; i++) cache.saveByKey(`/${i}`, i);
    vi.advanceTimersByTime(5000);
    cache.saveByKey('/0', 0);
    vi.advanceTimersByTime(7900);
    expect(localStorage.getItem('urlCache')).toBeNull();
    vi.advanceTimersByTime(200);
    expect(Object.keys(JSON.parse(localStorage.getItem('urlCache')!) as object)).toHaveLength(left);
  });
});

describe('an update inside the phone app', () => {
  async function update(published: object, digest = 'ab12'): Promise<string[]> {
    const log: string[] = [];
    const device: Partial<PhoneDevice> = {
      appID: 'app',
      version: async () => '2.0',
      download: async (url) => ({ status: 200, path: url }),
      digest: async () => digest,
      install: async (path) => void log.push(`install ${path}`),
      toast: (text) => void log.push(text),
      alert: async (text) => void log.push(text),
      restart: () => void log.push('restart'),
    };
    vi.spyOn(BridgeHttp, 'get').mockResolvedValue({ data: published });
    flashvars.update_checkUrl = 'https://update.example/version.txt';
    window.location.hash = '#/welcomePage';
    await PhoneStart.update(device as PhoneDevice);
    return log;
  }

  test.each([
    ['the same version', { version: '2.0', sha256: 'ab12' }, []],
    ['no version', {}, []],
    ['another package than the published', { version: '2.1', sha256: 'ff' }, ['下载更新包...', '下载更新包失败！']],
    ['a package without a digest', { version: '2.1' }, ['下载更新包...', '下载更新包失败！']],
  ])('nothing is installed of %s', async (_what, published, log) => {
    expect(await update(published)).toEqual(log);
  });

  test('an older version counts as well', async () => {
    expect(await update({ version: '1.9', sha256: 'AB12' })).toEqual([
      '下载更新包...',
      '安装更新包...',
      'install https://update.example/app.apk',
      '应用资源更新完成！',
      'restart',
    ]);
  });
});
