/*
 * Checks what StorageUtil does when the browser's storage is full and when two windows are signed
 * in to different accounts. In both cases a window may hold values that differ from localStorage,
 * so the tests compare local, which is the window's view, with the localStorage beneath it.
 * storeOf imitates a storage with limited room.
 */
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { afterEach, expect, test, vi } from 'vitest';

/** A storage with room for so many characters. */
function storeOf(room: number): Pick<Storage, 'getItem' | 'setItem' | 'removeItem'> {
  const texts = new Map<string, string>();
  return {
    getItem: (key) => texts.get(key) ?? null,
    removeItem: (key) => void texts.delete(key),
    setItem(key, text) {
      // The old text of the key is about to be replaced, so it takes no room.
      const others = [...texts].filter(([name]) => name !== key);
      // Names count as well as texts: 'key' with 40 characters takes 43.
      if ([...others, [key, text]].flat().join('').length > room) throw new Error('QuotaExceededError');
      texts.set(key, text);
    },
  };
}

afterEach(() => void vi.unstubAllGlobals());

test('a full storage locks nobody out: replies make room, and then the window keeps what is needed', () => {
  const localStorage = storeOf(60);
  vi.stubGlobal('window', { localStorage, sessionStorage: storeOf(1000) });
  const { local } = StorageUtil;
  local.setItem(StorageUtil.REPLIES, 'x'.repeat(45));
  // 43 do not fit beside the 45 of the replies, so the replies are dropped.
  StorageUtil.keep('key', 'k'.repeat(40));
  expect([local.getItem('key')!.length, local.getItem(StorageUtil.REPLIES)]).toEqual([40, null]);
  // 38 more would make 81 of 60, and no replies are left to drop. The value stays with the window
  // alone.
  StorageUtil.keep('store_id', '1'.repeat(30));
  expect([local.getItem('store_id')!.length, localStorage.getItem('store_id')]).toEqual([30, null]);
  const tell = vi.spyOn(StorageUtil, 'tell');
  // Neither version fits beside the 43 in use. The window keeps the latest, and the user is told
  // once, not at each change.
  for (const text of ['林', '林晓']) StorageUtil.keep(`phone.${StorageUtil.DRAFT}order`, text.repeat(20)); // typed into a form
  expect([local.getItem(`phone.${StorageUtil.DRAFT}order`)?.length, tell.mock.calls]).toEqual([
    40,
    [[expect.stringContaining('没有备份')]],
  ]);
  // Only keep falls back to the window; a plain setItem passes the error on.
  expect(() => local.setItem('plan', 'p'.repeat(50))).toThrow();
  local.removeItem('key');
  // There is room again, so the text reaches localStorage and must also replace the window's older
  // copy.
  local.setItem('store_id', '2');
  expect([local.getItem('store_id'), localStorage.getItem('store_id')]).toEqual(['2', '2']);
});

test('a window keeps to the account that it was opened with, and hears when that signs out', () => {
  const localStorage = storeOf(1000);
  const openWindow = (): EventTarget => {
    // Windows share localStorage, but each has its own sessionStorage and hears its own events.
    const opened = Object.assign(new EventTarget(), { localStorage, sessionStorage: storeOf(1000) });
    vi.stubGlobal('window', opened);
    // Has to follow the stub, since it works on the window that is current.
    StorageUtil.keepAccount();
    return opened;
  };
  const { local } = StorageUtil;
  const read = (): unknown[] => ['key', 'store_id'].map((name) => local.getItem(name) || null);
  localStorage.setItem('key', 'k1');
  localStorage.setItem('store_id', '125');
  localStorage.setItem('is_clerk', '1');
  const first = openWindow();

  openWindow();
  expect(read()).toEqual(['k1', '125']);
  StorageUtil.keep('key', 'k2');
  StorageUtil.keep('store_id', '126');
  StorageUtil.keep('is_clerk', '2');
  expect(StorageUtil.lastSignIn).toEqual({ key: 'k2', store_id: '126' });

  // Back in the first window: localStorage now holds k2, but this window still reads what it was
  // opened with.
  vi.stubGlobal('window', first);
  expect([...read(), local.getItem('is_clerk')]).toEqual(['k1', '125', '1']);
  const tell = (fields: object): void => void first.dispatchEvent(Object.assign(new Event('storage'), fields));
  // The key that went was k2, not this window's k1, so nothing changes here.
  tell({ key: 'key', oldValue: 'k2', newValue: null });
  expect(read()).toEqual(['k1', '125']);
  local.removeItem('key'); // leaves the other window's
  expect([read(), localStorage.getItem('key')]).toEqual([[null, '125'], 'k2']);
  // Writes the whole account back: store and clerk were 126 and 2 from the other window and must
  // fit the new key.
  StorageUtil.renewAccount('k3');
  expect(['key', 'store_id', 'is_clerk'].map((name) => localStorage.getItem(name))).toEqual(['k3', '125', '1']);
  // This time it is the window's own key, so it is signed out; the store remains.
  tell({ key: 'key', oldValue: 'k3', newValue: null });
  expect(read()).toEqual([null, '125']);
});
