/*
 * Looks at pages from outside: whether they load without errors, cope with a text that is too
 * long, run in a browser that lacks newer calls, and stay small. Where something has to be in
 * place before a page's first script or request, the test opens about:blank, sets it up and then
 * goes to the real address.
 */
import { expect, test } from 'vitest';
import { openPage } from '@tests/fixtures/openPage';
import { EDITOR, signInOwner } from '@tests/fixtures/owner';
import { siteAddress } from '@tests/fixtures/site';
import { buildDemoStore } from '../../backend/demo/DemoStore';

test.each([
  ['/', '栎岸 门窗设计'],
  ['/static/edit/index.html', '栎岸 门窗设计'],
  ['/static/edit/preview/index.html', '栎岸 门窗 3D'],
  ['/static/html/index.html', '二维码'],
  ['/static/html/msg.html', '二维码'],
  ['/static/html/test.html', '打印表单'],
  ['/static/html/signOut.html', '退出登录'],
])('%s loads without an error', async (path, title) => {
  const { page, errors } = await openPage(path);
  // Errors may also come from late requests, so the list is read after the network has gone quiet.
  await page.waitForLoadState('networkidle');
  expect(await page.title()).toBe(title);
  expect(errors).toEqual([]);
});

test('a text that no code holds can be read, and the page be closed', async () => {
  // The largest QR code holds 2953 bytes, and small letters take one byte each, so 4000 of them
  // can't fit. The text must appear instead, with no canvas.
  const { page, errors } = await openPage(`/static/html/index.html?url=${'x'.repeat(4000)}`);
  await page.getByText('xxx').waitFor();
  // A trial checks that the button could be clicked, without clicking it.
  await page.getByRole('button', { name: '关 闭' }).click({ trial: true });
  expect([await page.locator('canvas').count(), errors]).toEqual([0, []]);
});

/** What Chrome 111, Firefox 114 and Safari 16.4 don't know yet. */
function forgetCalls(): void {
  // This runs in the page, where nothing from this module exists, so all it needs has to stand
  // inside it. The last holder is the prototype that all built-in iterators share, reached through
  // an array's iterator.
  const missing: [object, string[]][] = [
    [URL, ['canParse', 'parse']],
    [URLSearchParams.prototype, ['size']],
    [Array, ['fromAsync']],
    [Array.prototype, ['toSorted', 'toReversed', 'toSpliced', 'with']],
    [Set.prototype, ['union', 'intersection', 'difference', 'isSubsetOf']],
    [Object, ['groupBy']],
    [Map, ['groupBy']],
    [Promise, ['withResolvers', 'try']],
    [AbortSignal, ['any']],
    [Object.getPrototypeOf(Object.getPrototypeOf([].values())) as object, ['map', 'filter', 'some', 'find', 'toArray']],
  ];
  // Unlike delete in strict mode, this doesn't throw if a property can't be removed, and a name
  // the browser doesn't have does no harm.
  for (const [holder, names] of missing) for (const name of names) Reflect.deleteProperty(holder, name);
}

test('an old browser shows a customer their window, and a designer their plan', async () => {
  const [model] = buildDemoStore().publishedModels;
  const { page, errors } = await openPage('about:blank');
  await page.addInitScript(forgetCalls);
  await page.goto(`${siteAddress()}/win/?url=${String(model!.model)}`);
  await page.getByRole('button', { name: '开关' }).waitFor();
  const { key } = await signInOwner();
  await page.goto(`${siteAddress()}${EDITOR}?key=${key}&store_id=125&plan_id=5001#/home`);
  await page.getByRole('button', { name: '验算通过' }).waitFor();
  // The second load may find things that the first has stored, and it has to manage without the
  // newer calls as well.
  await page.reload();
  await page.getByRole('button', { name: '验算通过' }).waitFor();
  expect(errors).toEqual([]);
});

test('the sign-in page comes in few packed files, which browsers keep', async () => {
  const { page } = await openPage('about:blank');
  const scripts: Record<string, string>[] = [];
  // Registered before the page is asked for, so the first scripts are counted too.
  page.on('response', async (response) => {
    if (response.url().endsWith('.js')) scripts.push(response.headers());
  });
  await page.goto(`${siteAddress()}/static/edit/index.html`);
  await page.getByRole('button', { name: '登 录' }).waitFor();
  expect(scripts.length).toBeLessThan(15);
  for (const headers of scripts) {
    // With packed files, content-length is the packed size, so the sum below is what travels over
    // the network. A missing length would make the sum NaN, which is not less than the limit, and
    // the test would fail.
    expect(headers['content-encoding']).toMatch(/br|gzip/);
    expect(headers['cache-control']).toContain('immutable');
  }
  // The canvas and the editor are several times as large.
  expect(scripts.reduce((sum, headers) => sum + Number(headers['content-length']), 0)).toBeLessThan(300_000);
});
