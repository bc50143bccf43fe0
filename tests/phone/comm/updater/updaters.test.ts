/*
 * Runs the updaters of the app and of the downloaded pages against a test backend, with a test
 * phone as the device. A test publishes versions, the phone fetches them from the backend, and
 * `faults` may replace an answer on its way. The outcome is read from the stored tips, the
 * installed packages, the files and the count of restarts. The backend serves all tests, so its
 * releases are reset before each one.
 */
import { zipSync } from 'fflate';
import { until } from '@tests/fixtures/until';
import { afterAll, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { appConfig } from '@phone/comm/appConfig';
import { readData, readJson } from '@phone/comm/tooler';
import { isAscVersion, stepDownload, type UpdateMessage } from '@phone/comm/updater/update-tools';
import type { TestPhone } from '@phone/platform/TestPhone';
import { appUpdater } from '@phone/appUpdater';
import { checkUpdate as checkPages } from '@phone/pages/win/updater';
import type { RunningBackend } from '../../../../backend/server';
import { startForTest } from '../../../backend/client';
import { startPhone } from '../../startPhone';

let backend: RunningBackend;
let phone: TestPhone;
/** What comes in place of the server's answer, by a part of the address. */
let faults: Record<string, (body: Blob | string) => unknown>;

beforeAll(async () => {
  backend = await startForTest();
  // The updater loads nothing over an open connection, so it is given an https address, which
  // phone.answer turns back into http for the real request.
  appConfig.webHost = backend.url.replace('http:', 'https:');
});
afterAll(() => backend.close());

async function publish(versions: object): Promise<void> {
  await fetch(`${backend.url}__test/releases`, { method: 'POST', body: JSON.stringify(versions) });
}

beforeEach(async () => {
  await publish({});
  faults = {};
  phone = startPhone();
  phone.answer = async ({ url }) => {
    const answer = await fetch(url.replace('https:', 'http:'));
    const isText = answer.headers.get('content-type')!.startsWith('text');
    const body = isText ? await answer.text() : await answer.blob();
    // The first entry whose key occurs in the address wins. It is picked before it is called, so a
    // fault may itself return null.
    const fault = Object.entries(faults).find(([part]) => url.includes(part))?.[1];
    return fault ? fault(body) : body;
  };
});

const tips = (): string[] => (readJson<UpdateMessage[]>('updateMessage') ?? []).map(({ tip }) => tip);

async function check(): Promise<void> {
  await appUpdater.checkUpdate();
  // The update may still be running when checkUpdate returns, so this waits for a tip that ends a
  // run.
  await until(() => expect(tips().at(-1)).toMatch(/版本信息|最新资源版本|失败|校验|成功|截断/));
  // After a successful download the restart is still to come, and a test that looked earlier would
  // miss it.
  await until(() => expect(phone.restarts || !tips().includes('下载资源成功')).toBeTruthy());
}

describe('versions', () => {
  // Parts compare as numbers, so 1.0.9 is older than 1.0.10, which text order would reverse. A
  // missing part doesn't make a version older: 1.0 against 1.0.1 is false.
  test.each([
    ['1.2.0', '1.1.5', false],
    ['1.0.9', '1.0.10', true],
    ['', '1.0', true],
    ['1.0.74', '1.0.74', false],
    ['1.0', '1.0.1', false],
    ['1.0.73', '1.0.74', true],
  ])('%s older than %s: %s', (a, b, isOlder) => expect(isAscVersion(a, b)).toBe(isOlder));
});

describe('the app', () => {
  test('nothing new', async () => {
    await check();
    expect(tips()).toEqual(['使用新版本升级程序', '系统为Android', '当前已是release最新资源版本']);
    expect(phone.installed).toEqual([]);
  });

  test('a new package goes first, the bundle waits', async () => {
    await publish({ apk: '1.0.2', wgt: '1.0.80' });
    await check();
    expect(tips()).toContain('release应用从1.0.0升级到1.0.2');
    expect(phone.installed).toEqual(['_doc/update/pellora.apk']);
    // No bundle version is noted, so the bundle remains to be offered after the restart.
    expect([readData('appWgtVersion'), phone.restarts]).toEqual([null, 1]);
  });

  test.each(['android', 'ios'])('a new bundle on %s', async (system) => {
    phone.system = system;
    await publish({ wgt: '1.0.80' });
    // The stored type picks the file, here alpha.wgt, and has to survive the update.
    phone.storage.setItem('versionType', 'alpha');
    await check();
    expect(phone.installed).toEqual(['_doc/update/alpha.wgt']);
    expect([readData('versionType'), readData('appWgtVersion')]).toEqual(['alpha', '1.0.80']);
    expect(phone.pages.opened.map(({ route }) => route)).toEqual(['pages/login/loginKX']);
    expect(phone.questions).toEqual([{ content: '应用资源更新完成！', showCancel: false }]);
    expect(await phone.files.exists('_doc/update')).toBe(false);
  });

  test('bundles below 1.0.74 are brought up to date by their own updater, which notes nothing', async () => {
    // 1.0.70 lies below the limit of 1.0.74, so the version stays unnoted, unlike in the test
    // above.
    phone.app = { ...phone.app, bundleVersion: '1.0.70' };
    await check();
    expect(tips()).toContain('release资源号从1.0.70升级到1.0.75');
    expect(phone.installed).toEqual(['_doc/update/release.wgt']);
    expect(readData('appWgtVersion')).toBeNull();
  });

  // The first two fail before a bundle is known; the spoilt one arrives but fails the check, so it
  // is never installed.
  test.each([
    ['no list', 'app-version', () => new Error('offline'), '无release版本信息'],
    ['half a list', 'app-version', (body: Blob | string) => String(body).slice(0, 90), '无release版本信息'],
    ['a spoilt bundle', '.wgt', () => new Blob(['spoilt']), '资源校验失败'],
  ])('%s leaves the app as it was', async (_what, part, fault, last) => {
    await publish({ wgt: '1.0.80' });
    faults = { [part]: fault };
    await check();
    expect(tips().at(-1)).toBe(last);
    expect([phone.installed, phone.restarts, readData('appWgtVersion')]).toEqual([[], 0, null]);
  });

  test.each([
    ['lost on the way', () => new Error('offline')],
    ['missing', () => null],
  ])('a bundle that is %s is tried again at the next start', async (_what, fault) => {
    faults = { '.wgt': fault };
    const done = vi.fn();
    await stepDownload(`${appConfig.webHost}h5-win/auto-updates/release.wgt`, done);
    // `done` stays uncalled and no tip is written, so a caller learns nothing of the failure here.
    expect([phone.installed, done.mock.calls, tips()]).toEqual([[], [], []]);
  });

  // Addresses built from webHost are functions, because the table is made before beforeAll sets
  // it. Cutting the final slash lets the added text change the host: a 0 lengthens it, and an @
  // turns all before it into a user name.
  test.each([
    ['another host', 'https://update.example/release.wgt'],
    ['a host that begins alike', () => `${appConfig.webHost.slice(0, -1)}0/release.wgt`],
    ['a user in front of another host', () => `${appConfig.webHost.slice(0, -1)}@evil.example/release.wgt`],
    ['an open connection', () => `${appConfig.webHost.replace('https:', 'http:')}release.wgt`],
  ])('nothing is loaded from %s', async (_what, address) => {
    await stepDownload(typeof address === 'string' ? address : address());
    expect(phone.requests).toEqual([]);
  });

  test('whoever has switched it off isn’t updated', async () => {
    phone.storage.setItem('update', '0');
    await appUpdater.checkUpdate();
    expect(phone.requests).toEqual([]);
  });
});

describe('the downloaded pages', () => {
  const page = async (): Promise<string> => (await phone.files.read('_doc/html/index.html')).text();

  test('are replaced as a whole', async () => {
    // A file of the earlier pages that the new archive lacks; merging the two would leave it
    // behind.
    await phone.files.write('_doc/html/old.js', 'old');
    await publish({ wgt: '1.0.81' });
    await checkPages();
    expect(await page()).toContain('1.0.81');
    expect(await phone.files.list('_doc/html')).toEqual(['_doc/html/index.html']);
    expect([readData('release'), readData('alpha'), phone.restarts]).toEqual(['1.0.81', null, 1]);
    await checkPages();
    // The version noted by the first run stops the second, and this is the only toast of both.
    expect(phone.toasts).toEqual(['当前已是release最新版本']);
  });

  // Returns a fault that ignores the real body and delivers an archive of the given files.
  const zip = (files: Record<string, Uint8Array>) => () => new Blob([zipSync(files) as Uint8Array<ArrayBuffer>]);
  const text = new TextEncoder().encode('new');
  // With no digest in the list, a cut or odd archive has to be noticed while it is being unpacked
  // or looked through, before the old pages are touched.
  test.each([
    ['lost', () => new Error('offline')],
    ['missing', () => null],
    ['cut', (body: Blob | string) => (body as Blob).slice(0, 100)],
    ['leading out of the folder', zip({ 'index.html': text, '../../x.html': text })],
    ['without a first page', zip({ 'other.html': text })],
  ])('stay when the new ones are %s', async (_what, fault) => {
    await phone.files.write('_doc/html/index.html', 'old');
    // Without a digest, as older lists are.
    faults = { 'version.txt': () => '{"release":"1.0.82"}', '.pass.zip': fault };
    await checkPages();
    expect(await page()).toBe('old');
    expect([readData('release'), phone.restarts]).toEqual([null, 0]);
    // Seen from _doc/html, ../../x.html would land at the root as x.html.
    expect(await phone.fileStore.paths()).not.toContain('x.html');
  });
});
