/*
 * Opens the editor under conditions that a normal start hides: requests and script sizes are
 * counted, WebGL or storage is missing, or scripts fail to arrive. Four of the tests begin on an
 * empty page, because listeners, routes and init scripts have to be in place before the first
 * request. The last one opens a plan first and then blocks a single script that a tab needs.
 */
import { openPage } from '@tests/fixtures/openPage';
import { EDITOR, openEditor, signInOwner } from '@tests/fixtures/owner';
import { siteAddress } from '@tests/fixtures/site';
import { expect, test } from 'vitest';

test('a plan is drawn from few bytes, and nothing is asked twice', async () => {
  const { page, errors } = await openPage('about:blank');
  const { key } = await signInOwner();
  const asked: string[] = [];
  const scripts: number[] = [];
  page.on('request', (request) => {
    if (request.method() !== 'POST') return;
    // Reads the fields out of a multipart body. The blank line between a field's header and its
    // value is skipped by the \s+, so name="app" followed by userplan becomes app=userplan. A POST
    // is taken to have a body.
    const form = [...request.postData()!.matchAll(/name="(\w+)"\s+(.*)/g)].map(([, name, value]) => `${name}=${value}`);
    // The session key is left out, so a question reads the same in every run. The fields keep the
    // sequence in which they were sent, and the comparison below depends on it.
    asked.push(
      [new URL(request.url()).pathname, ...form.filter((field) => !field.startsWith('key='))].join(' ').trim(),
    );
  });
  page.on('response', async (response) => {
    // Once the editor runs and loads its catalog, dialogs may follow.
    const runs = asked.some((question) => question.startsWith('/api/turn_order_options/list'));
    // Adds up the size of the body as sent, not as unpacked. A script without this header would
    // make the sum NaN, which fails the limit instead of slipping under it.
    if (response.url().endsWith('.js') && !runs) scripts.push(Number(response.headers()['content-length']));
  });
  await page.addInitScript((session) => localStorage.setItem('key', session), key);
  await page.goto(`${siteAddress()}${EDITOR}?store_id=125&plan_id=5001#/home`);
  await page.getByRole('button', { name: '验算通过' }).waitFor();
  expect(errors).toEqual([]);
  // Also shows that the listener has recorded something; an empty list would pass the next check.
  expect(asked).toContain('/mapi/index.php id=5001 app=userplan fnn=getone');
  // Both caches of replies ask for the catalog's revision.
  const questions = asked.filter((question) => !question.includes('refreshTime'));
  // A set drops repetitions, so a question asked twice makes the lists differ: a, b, a against a,
  // b.
  expect(questions).toEqual([...new Set(questions)]);
  expect(scripts.reduce((sum, bytes) => sum + bytes, 0)).toBeLessThan(530_000);
});

test('a plan opens in a browser without WebGL too', async () => {
  const { page, errors } = await openPage('about:blank');
  const { key } = await signInOwner();
  await page.addInitScript((session) => {
    localStorage.setItem('key', session);
    for (const { prototype } of [HTMLCanvasElement, OffscreenCanvas]) {
      const get = prototype.getContext as (...args: unknown[]) => unknown;
      // Has to be a function with its own this, the canvas it is called on, which the real method
      // needs for 2D.
      prototype.getContext = function (this: object, kind: string, ...rest: unknown[]) {
        // Null is what a browser returns for a kind it doesn't support. The prefix covers webgl2
        // as well.
        return kind.startsWith('webgl') ? null : get.call(this, kind, ...rest);
      } as never;
    }
  }, key);
  await page.goto(`${siteAddress()}${EDITOR}?store_id=125&plan_id=5001#/home`);
  await page.getByRole('button', { name: '验算通过' }).waitFor();
  await page.getByRole('img', { name: '门窗设计图' }).waitFor();
  expect(errors).toEqual([]);
});

test('a plan is drawn and saved in a browser that keeps nothing', async () => {
  const { page, errors } = await openPage('about:blank');
  const { key } = await signInOwner();
  await page.addInitScript(() => {
    for (const name of ['indexedDB', 'localStorage', 'sessionStorage'])
      Object.defineProperty(window, name, {
        // Merely reading the property throws, before any method of the storage is called, so a
        // check such as "if (localStorage)" fails too.
        get() {
          throw new DOMException('The operation is insecure.', 'SecurityError');
        },
      });
  });
  // The key travels in the address, as there is no storage to put it in.
  await page.goto(`${siteAddress()}${EDITOR}?store_id=125&plan_id=5001&key=${key}#/home`);
  await page.getByRole('button', { name: '验算通过' }).waitFor();
  await page.getByRole('button', { name: '矩形框' }).click();
  await page.getByRole('button', { name: '右方' }).click();
  // Undo can be pressed once the new frame counts as a change.
  await page.locator('[aria-disabled=false]', { hasText: '撤销' }).waitFor();
  await page.evaluate(() => window.dispatchEvent(new Event('pagehide'))); // the drawing would be kept on the device
  await page.getByRole('button', { name: '保存', exact: true }).first().click();
  await page.getByRole('button', { name: '是', exact: true }).click();
  await page.getByText('方案保存成功！').waitFor();
  expect(errors).toEqual([]);
});

test('the key leaves the address before any script has come', async () => {
  const { page } = await openPage('about:blank');
  const { key } = await signInOwner();
  // Without scripts, only the document itself can take the key out.
  await page.route('**/*.js', (route) => route.abort());
  await page.goto(`${siteAddress()}${EDITOR}?key=${key}&store_id=125&plan_id=5001#/home`);
  expect(page.url()).toBe(`${siteAddress()}${EDITOR}?store_id=125&plan_id=5001#/home`);
  await page.unroute('**/*.js');
  await page.reload();
  // The reloaded address has no key, so the session must have been kept before it was removed.
  await page.getByRole('button', { name: '验算通过' }).waitFor();
});

test('a tab whose script could not be had says so, and opens when it is pressed again', async () => {
  const { page } = await openEditor('&plan_id=5001#/home');
  await page.getByRole('button', { name: '验算通过' }).waitFor();
  await page.route('**/PagedList-*.js', (route) => route.abort());
  const tab = (name: string) => page.getByRole('tab', { name, exact: true });
  await tab('窗库').click();
  await page.getByText('网络错误').waitFor();
  await page.unroute('**/PagedList-*.js');
  // Another tab in between, so that the second press opens the tab anew and asks for the script
  // again.
  await tab('框梃').click();
  await tab('窗库').click();
  await page.getByRole('tabpanel', { name: '窗库' }).getByRole('button').first().waitFor();
});
