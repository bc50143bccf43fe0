/*
 * Starts the page against an imitation of the browser and checks which settings come out and what
 * remains in the address. A test fills stored or sets refusal or isClosed, then calls open, which
 * runs the script of index.html and after it Boot.start; stored and address show the effects. The
 * order of sources is address, storage, configured default, and servers named in the address count
 * only if they are known.
 */
import { Boot } from '@edit/framework/session/Boot';
import { LocalSettingsStore } from '@edit/framework/session/LocalSettingsStore';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import type { Hosts } from '@phone/settings/hosts';
import { readFileSync } from 'node:fs';
import { runInNewContext } from 'node:vm';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';

const hosts: Hosts = {
  cvnHost: 'https://platform.test/',
  erpHost: 'https://erp.test/',
  loginHost: 'https://login.test/',
  webHost: 'https://login.test/',
  modelHost: 'https://platform.test/',
  errorHost: 'https://errors.test/',
  reportHost: '',
  others: ['https://second.test/', 'https://third.test:8443/'],
  storeID: '125',
};

/** What the page does before anything else. */
const [, SCRIPT = ''] = /<script>(.*?)<\/script>/s.exec(readFileSync('src/static/edit/index.html', 'utf8'))!;

/**
 * Survives several calls of open within a test, like the storage of a browser that loads the page
 * again.
 */
let stored: Map<string, string>;
/** What the browser says to every further text, if anything. */
let refusal: Error | null;
/**
 * Makes the mere access to localStorage throw, while refusal only stops writing.
 */
let isClosed: boolean;
/**
 * The address as the last replaceState left it.
 */
let address: string;
const open = (search: string, page = 'https://platform.test/static/edit/index.html') => {
  const location = new URL(`${page}${search}#/home`);
  address = location.href;
  const localStorage = {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, text: string) => {
      if (refusal) throw refusal;
      // A real storage keeps texts only, so null would become 'null' here as well.
      stored.set(key, String(text));
    },
    removeItem: (key: string) => void stored.delete(key),
    clear: () => stored.clear(),
  };
  const history = {
    state: null as unknown,
    // Without a third argument the address stays; a relative one is resolved against the current
    // address.
    replaceState(state: unknown, _title: string, to = '') {
      history.state = state;
      address = new URL(to || address, address).href;
    },
  };
  const host = {
    location,
    history,
    get localStorage() {
      if (isClosed) throw new Error('SecurityError');
      return localStorage;
    },
  };
  vi.stubGlobal('window', host);
  // Runs before Boot.start, as in the page. Of the browser it gets only location and history, so
  // it cannot rely on anything else there.
  runInNewContext(SCRIPT, { location, history });
  const vars = Boot.start(hosts);
  // Whatever the script left in the history state must be gone once the start is through.
  expect(history.state).toBeNull();
  return vars;
};
beforeEach(() => {
  StorageUtil.local.clear(); // what the window keeps is in memory here
  stored = new Map();
  refusal = null;
  isClosed = false;
});
afterEach(() => void vi.unstubAllGlobals());

test('the address counts before what is stored, what is stored before the default', () => {
  stored.set('orderid', '31').set('plan_id', '9').set('store_id', '');
  // Names are matched whatever their case, and %u95E8 is decoded while the plus stays a plus.
  // plan_id 8 from the address wins over the stored 9.
  expect(open('?key=&plan_id=8&BRAND_ID=%u95E8%20+')).toMatchObject({
    key: null,
    orderid: '31',
    plan_id: '8',
    brand_id: '门 +',
    store_id: '125',
    runMode: 'cvn',
    erpHost: hosts.erpHost,
    reportHost: 'https://errors.test',
  });
  expect(open('?store_id=7').store_id).toBe('7');
});

test('CLEAR=1 empties the storage before the key is stored', () => {
  stored.set('plan_id', '9');
  // The stored values are read before they are cleared: this start still gets plan 9, the next one
  // would not.
  expect(open('?CLEAR=1&Key=abc').plan_id).toBe('9');
  expect(Object.fromEntries(stored)).toEqual({ key: 'abc', erpHost: hosts.erpHost, distribution_id: '' });
});

test('a missing key is no key, also when it was once stored as a text', () => {
  // A text that looks like a value, but counts as none and is removed.
  stored.set('key', 'null');
  expect(open('').key).toBeNull();
  expect(stored.has('key')).toBe(false);
});

test.each([
  ['?key=abc', ''],
  ['?store_id=7&KEY=abc&key=d', '?store_id=7'],
  ['?key=abc&store_id=7', '?store_id=7'],
  ['?monkey=1', '?monkey=1'],
])('the key leaves the address: %s', (before, after) => {
  open(before);
  // Both KEY and key go, whatever their place; monkey stays because the whole name has to match.
  // The other parameters and the hash are kept.
  expect(address).toBe(`https://platform.test/static/edit/index.html${after}#/home`);
});

describe('the page starts, and the key leaves the address,', () => {
  test('when the storage is full', () => {
    refusal = new Error('QuotaExceededError');
    // The write fails, yet the start goes on with the key it was given.
    expect(open('?key=abc').key).toBe('abc');
    expect(address).not.toContain('abc');
    expect(LocalSettingsStore.getLocal('settings')).toEqual({ data: { fonts: {} } });
  });

  test('when the browser refuses the storage: texts last as long as the page', () => {
    isClosed = true;
    expect(open('?key=abc').key).toBe('abc');
    expect(address).not.toContain('abc');
    // Nothing in the address this time: the key comes from memory, where it went when the storage
    // was refused.
    expect(open('').key).toBe('abc');
    StorageUtil.local.clear();
  });
});

test('a packaged page keeps its address', () => {
  expect(open('?key=abc', 'file:///app/index.html').key).toBe('abc');
  expect(address).toContain('key=abc');
});

describe('a server named by the address', () => {
  test.each([
    ['configured', 'https://second.test/', 'https://second.test/'],
    [
      'configured, escaped twice',
      encodeURIComponent(encodeURIComponent('https://third.test:8443/x/')),
      'https://third.test:8443/x/',
    ],
    ['the signed-in store’s own', 'https://store.test/', 'https://store.test/'],
    ['foreign', 'https://evil.test/', hosts.erpHost],
    ['foreign, looking like ours', 'https://erp.test@evil.test/', hosts.erpHost],
    ['without encryption', 'http://erp.test/', hosts.erpHost],
    ['a script', 'javascript:alert(1)', hosts.erpHost],
    ['a stray %', 'https://erp.test/%', 'https://erp.test/%'],
  ])('%s', (_kind, value, expected) => {
    // Only this entry makes store.test acceptable. Refused servers still fall back to the
    // configured one, not to this.
    stored.set('erpHost', 'https://store.test/');
    expect(open(`?erpHost=${value}`).erpHost).toBe(expected);
  });

  test('the hosting page too is one of ours', () => {
    // There is no configured page to fall back to, so a foreign one gives an empty path.
    expect(open('?path=https://evil.test/').path).toBe('');
    expect(open('?path=https://platform.test/list').path).toBe('https://platform.test/list');
  });
});
