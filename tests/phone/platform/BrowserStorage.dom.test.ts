import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { BrowserStorage } from '@phone/platform/BrowserStorage';
import { expect, test } from 'vitest';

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
