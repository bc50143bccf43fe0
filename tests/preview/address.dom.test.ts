import { afterEach, describe, expect, test, vi } from 'vitest';
import { PreviewEnv } from '@edit/preview/PreviewEnv';
import { getQueryString } from '@edit/preview/query';
import { PreviewUtil } from '@edit/preview/stage/PreviewUtil';

const visit = (url: string): void => (window as any).happyDOM.setURL(url);
afterEach(() => vi.unstubAllEnvs());

test.each([
  ['u', 'menu=1&u=a-b', 'a-b'],
  ['url', 'URL=x&url=y', 'x'],
  ['url', 'url=http%3A%2F%2Fa%2F%41.glb', 'http://a/A.glb'],
  ['name', 'name=%u95e8%u7A97', '门窗'],
  ['host', 'host=', ''],
  ['host', 'hosts=a&debug=1', ''],
  ['a', 'a=b=c', 'b=c'],
])('%s in "%s"', (name, text, value) => expect(getQueryString(name, text)).toBe(value));

test.each([
  ['https://shop.example.com/win/?url=a', 'https://shop.example.com', 'https://shop.example.com'],
  // Anything else would lead to a server of somebody else's.
  ['https://a.community.org/', 'https://a.community.org', 'https://a.community.org'],
  ['http://127.0.0.1:8080/', 'http://127.0.0.1:8080', 'http://127.0.0.1:8080'],
  ['http://192.168.1.5:8080/', '', 'http://192.168.1.5:8080'],
  ['http://192.168.1.5:8080/?host=http://192.168.1.5:8080/', 'http://192.168.1.5:8080', 'http://192.168.1.5:8080'],
  ['https://shop.example.com/?host=https://evil.example', 'https://shop.example.com', 'https://shop.example.com'],
  ['https://shop.example.com/?host=https://erp.example', 'https://erp.example', 'https://erp.example'],
])('requests of %s', (page, host, short) => {
  vi.stubEnv('VITE_ERP_HOST', 'https://erp.example/');
  const warned = vi.spyOn(console, 'error').mockImplementation(() => {});
  visit(page);
  expect([PreviewEnv.getHost, PreviewEnv.getShortHost]).toEqual([host, short]);
  expect(warned.mock.calls).toEqual(host ? [] : [['测试环境需添加host参数']]);
  warned.mockRestore();
});

test.each([
  ['https://shop.example.com/a.zip', true],
  ['https://erp.example/a.zip', true],
  ['https://models.example/a.zip', true],
  ['https://erp.example.evil/a.zip', false],
  ['https://shop.example.com@evil.example/a.zip', false],
  ['https://shop.example.com:81/a.zip', false],
  ['javascript:alert(1)//https://erp.example', false],
  ['data:text/html,https://erp.example', false],
  ['', false],
])('%s is asked: %s', (address, isKnown) => {
  vi.stubEnv('VITE_OTHER_HOSTS', 'https://other.example, https://erp.example');
  vi.stubEnv('VITE_MODEL_HOST', 'https://models.example');
  visit('https://shop.example.com/');
  expect(PreviewEnv.isKnown(address)).toBe(isKnown);
});

describe('other rules of the address', () => {
  test('an order shows several models', () => {
    visit('https://a.example/?orderId=5');
    expect(PreviewEnv.isMore).toBe(true);
    visit('https://a.example/?orderId=&url=x');
    expect(PreviewEnv.isMore).toBe(false);
  });

  test('a model without a server is on the page’s own', () => {
    visit('https://a.example/win/');
    expect(PreviewUtil.getUrlPath('data/x/model.glb')).toEqual({
      path: 'https://a.example/data/x/',
      name: 'model.glb',
    });
    expect(PreviewUtil.getLink('http://b.example/m.zip')).toBe('http://b.example/m.zip');
  });
});
