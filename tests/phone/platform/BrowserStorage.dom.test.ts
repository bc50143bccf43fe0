import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { BrowserStorage } from '@phone/platform/BrowserStorage';
import { expect, test, vi } from 'vitest';

test('the app and the editor share a browser, not their texts', () => {
  const app = new BrowserStorage();
  localStorage.setItem('key', 'k1');
  localStorage.setItem('urlTip', 'editor');
  app.setItem('key', 'k1');
  app.setItem('urlTip', 'app');
  expect(app.keys().sort()).toEqual(['key', 'urlTip']);

  StorageUtil.clear();
  expect([localStorage.getItem('urlTip'), app.getItem('urlTip')]).toEqual([null, 'app']);

  localStorage.setItem('key', 'k1');
  localStorage.setItem('urlTip', 'editor');
  app.clear();
  // Who signs out of the app isn't left signed in to the editor.
  expect([localStorage.getItem('key'), localStorage.getItem('urlTip'), app.keys()]).toEqual([null, 'editor', []]);
});

/** A storage with room for a few characters. Its texts are its properties, as in browsers. */
class SmallStorage {
  [key: string]: any;
  constructor(room: number) {
    Object.defineProperty(this, 'room', { value: room });
  }
  getItem(key: string): string | null {
    return this[key] ?? null;
  }
  setItem(key: string, text: string): void {
    if (Object.entries({ ...this, [key]: text }).join('').length > this.room) throw new Error('QuotaExceededError');
    this[key] = text;
  }
  removeItem(key: string): void {
    delete this[key];
  }
}

test('whoever signs in finds room, also where the editor’s replies have filled the storage', () => {
  const [localStorage, sessionStorage] = [new SmallStorage(40), new SmallStorage(200)];
  vi.stubGlobal('window', { localStorage, sessionStorage });
  localStorage.setItem('urlCache', 'x'.repeat(30));
  const app = new BrowserStorage();
  app.setItem('key', 'k'.repeat(20));
  expect([localStorage.getItem('phone.key')?.length, localStorage.getItem('urlCache')]).toEqual([20, null]);
  app.setItem('store_id', '125'); // the window keeps it
  expect([app.getItem('store_id'), app.keys()]).toEqual(['125', ['key', 'store_id']]);
  app.clear();
  expect([app.getItem('store_id'), app.keys()]).toEqual([null, []]);
  vi.unstubAllGlobals();
});

test('a window of the app takes over a newer session of its own account, and no other', () => {
  const [localStorage, sessionStorage] = [new SmallStorage(500), new SmallStorage(500)];
  vi.stubGlobal('window', { localStorage, sessionStorage });
  const app = new BrowserStorage();
  for (const [name, text] of Object.entries({ store_id: '125', clerk_id: '7', key: 'k1' })) app.setItem(name, text);
  expect(app.takeNewerSession()).toBe(false);
  const signInElsewhere = (key: string, clerk: string): void => {
    localStorage.setItem('phone.key', key);
    localStorage.setItem('phone.clerk_id', clerk);
  };
  signInElsewhere('k2', '8');
  expect([app.takeNewerSession(), app.getItem('key'), app.getItem('clerk_id')]).toEqual([false, 'k1', '7']);
  signInElsewhere('k3', '7');
  expect([app.takeNewerSession(), app.getItem('key')]).toEqual([true, 'k3']);
  vi.unstubAllGlobals();
});
