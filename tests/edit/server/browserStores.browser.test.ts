import { ImageCache } from '@edit/server/http/ImageCache';
import { BrowserReplyStore } from '@edit/server/http/ReplyStore';
import { TextureLoaderPool } from '@edit/server/http/TextureLoaderPool';
import { afterEach, expect, test } from 'vitest';

afterEach(() => void (TextureLoaderPool.loader = null));

test('replies are there for the next page, until those of a server are cleared', async () => {
  const first = new BrowserReplyStore('test', 'store');
  await first.put('http://a.test/api/x', { list: [{ id: '1' }] });
  await first.put('http://b.test/api/x', 'r2');
  const next = new BrowserReplyStore('test', 'store');
  expect(await next.get('http://a.test/api/x')).toEqual({ list: [{ id: '1' }] });
  await next.clear('http://a.test/');
  expect([await next.get('http://a.test/api/x'), await next.get('http://b.test/api/x')]).toEqual([undefined, 'r2']);
  await next.clear('');
  expect(await next.get('http://b.test/api/x')).toBeUndefined();
});

test('a picture is fetched once, and the same picture comes back', async () => {
  const loaded: string[] = [];
  TextureLoaderPool.loader = async (url) => {
    loaded.push(url);
    return {};
  };
  const canvas = document.createElement('canvas');
  canvas.width = 3;
  const url = URL.createObjectURL(await new Promise<Blob>((resolve) => canvas.toBlob((blob) => resolve(blob!))));
  await ImageCache.load(url);
  URL.revokeObjectURL(url);
  await ImageCache.load(url);
  expect(loaded[0]).toMatch(/^data:image\/png/);
  expect(loaded[1]).toBe(loaded[0]);
  await expect(ImageCache.load(`${url}x`)).rejects.toThrow();
});

test('an element gets the copy at once, and the address itself of a picture that can’t be copied', async () => {
  const canvas = document.createElement('canvas');
  const url = URL.createObjectURL(await new Promise<Blob>((resolve) => canvas.toBlob((blob) => resolve(blob!))));
  expect(await ImageCache.addressOf(url)).toMatch(/^data:image\/png/);
  expect(await ImageCache.addressOf(`${url}x`)).toBe(`${url}x`);
});
