/*
 * Uses the phone app as its different accounts would, from signing in to leaving the editor that
 * it shows in an iframe. Most tests begin with signIn, which ends before the app has decided what
 * to show, so each test waits for the screen its account leads to. App and editor share one
 * localStorage, where the app's entries begin with "phone."; several tests read or write it
 * directly. Pages are also reached by setting the hash, as an address from elsewhere would do.
 */
import { control, siteAddress } from '@tests/fixtures/site';
import { gzipSync } from 'node:zlib';
import type { Page } from 'playwright';
import { describe, expect, test } from 'vitest';
import { openPage, type OpenedPage, type ScreenSize } from '@tests/fixtures/openPage';
import { signInPhone } from '@tests/fixtures/signInPhone';
import { takePicture } from '@tests/fixtures/takePicture';

const button = (page: Page, name: string) => page.getByRole('button', { name });
const UPRIGHT = { width: 390, height: 844, touch: true };
const ON_ITS_SIDE = { width: 844, height: 390 };

/** Up to the answer of the servers. */
async function signIn(name: string, size: ScreenSize = UPRIGHT): Promise<OpenedPage> {
  const opened = await openPage('/', size);
  // What follows depends on the account: demo gets to the home screen, clerk first has to confirm,
  // and blocked is turned away.
  await signInPhone(opened.page, name);
  return opened;
}

/**
 * The key is handed over as an argument because the function runs in the page and can't see
 * variables of the test.
 */
const stored = (page: Page, key: string): Promise<string | null> =>
  page.evaluate((name) => localStorage.getItem(`phone.${name}`), key);

describe.each([
  ['an upright screen', UPRIGHT],
  ['a screen on its side', ON_ITS_SIDE],
])('on %s', (where, size) => {
  // The width keeps the pictures of both screens apart, as in phone-home-390 and phone-home-844.
  const picture = (page: Page, name: string) => takePicture(page, `phone-${name}-${size.width}`);

  test('an owner signs in, and stays signed in', async () => {
    const { page, errors } = await signIn('demo', size);
    await button(page, '工厂订单').waitFor();
    await picture(page, 'home');
    // The session has to come from storage now, as nobody signs in again.
    await page.reload();
    await button(page, '门窗定制').waitFor();
    expect(page.url()).toBe(`${siteAddress()}/#/pages/home/home`);
    expect(errors).toEqual([]);
  });

  test('a clerk chooses the store', async () => {
    const { page, errors } = await signIn('agent', size);
    await page.getByText('选择厂家').click();
    await page.getByText('青溪').last().click();
    await picture(page, 'factories');
    await button(page, '确认').click();
    await button(page, '确定').click();
    await button(page, '门窗定制').waitFor();
    // The choice of the factory ends up in storage as its number, in the form of a string.
    expect(await stored(page, 'store_id')).toBe('126');
    expect(errors).toEqual([]);
  });

  test('an account without the right stays outside', async () => {
    const { page } = await signIn('blocked', size);
    await button(page, '确定').click();
    await page.getByText('该账号没有权限使用app功能,请联系客服').waitFor();
    await picture(page, 'blocked');
    // A refused account must leave no key behind, or the reload below would not end at the sign-in
    // form.
    expect(await stored(page, 'key')).toBeNull();
    await page.reload();
    await page.getByPlaceholder('请输入密码').waitFor();
  });
});

describe('the editor inside the app', () => {
  test('costs nothing until it is opened', async () => {
    const { page } = await openPage('about:blank', UPRIGHT);
    const asked: string[] = [];
    // Listens from the blank page on, so that the very first request of the app is in the list.
    page.on('request', (request) => void asked.push(new URL(request.url()).pathname));
    await page.goto(siteAddress());
    await signInPhone(page);
    await button(page, '门店订单').click();
    await button(page, '新增意向单').waitFor();
    // Proves that requests were recorded at all; an empty list would pass the next check as well.
    expect(asked.length).toBeGreaterThan(20);
    expect(asked.filter((path) => /\/(base|canvas|editor)-/.test(path))).toEqual([]);
  });

  test('opens a plan, takes presses where they are seen, and leads back', async () => {
    const { page, errors } = await signIn('demo', { ...UPRIGHT, touch: true });
    await button(page, '门窗定制').waitFor();
    // The app takes the plan from storage and puts it into the address of the iframe, as the check
    // on plan_id shows.
    await page.evaluate(() => localStorage.setItem('phone.plan_id', '5001'));
    await page.evaluate(() => (location.hash = '#/pages/index/index'));
    const frame = page.frameLocator('iframe');
    await frame.locator('canvas').waitFor();
    // The first frame is the page itself, the second the editor.
    expect(page.frames()[1]!.url()).toContain('plan_id=5001');
    expect(page.frames()[1]!.url()).not.toContain('key=');

    // The window is upright, so the editor lies on its side in it.
    await page.frames()[1]!.evaluate(() => {
      // Noted on the body because the listener lives in the frame. It listens in the capture
      // phase, ahead of handlers further down that might stop the event, and for one press only.
      const note = ({ x, y }: PointerEvent): void => void (document.body.dataset.press = `${x} ${y}`);
      addEventListener('pointerdown', note, { once: true, capture: true });
    });
    await page.locator('.pause').last().waitFor({ state: 'detached' }); // nothing takes a press just after a page has changed
    await page.mouse.click(100, 600);
    // The editor is turned by a quarter, so the page's y becomes its x, and its y counts from the
    // other edge of the 390 wide screen: a click at (100, 600) arrives at (600, 290).
    expect(await frame.locator('body').getAttribute('data-press')).toBe(`600 ${390 - 100}`);
    await frame.getByText('加载账户数据').waitFor({ state: 'hidden' });
    await takePicture(page, 'phone-editor');

    await page.setViewportSize(ON_ITS_SIDE);
    await frame.getByRole('button', { name: '返回', exact: true }).click();
    await frame.getByRole('button', { name: '是', exact: true }).click();
    await button(page, '门窗定制').waitFor();
    await button(page, '门窗定制').click();
    await frame.locator('canvas').waitFor();
    // The plan was meant for one visit; opened from the home screen afterwards, the editor gets
    // none.
    expect(page.frames()[1]!.url()).not.toContain('plan_id');
    await page.goBack();
    await button(page, '门窗定制').waitFor();
    // Whoever leaves the editor gives up what it was still loading.
    expect(errors).toEqual([]);
  });

  test('leaves what the app has stored when it clears its own storage', async () => {
    const { page } = await signIn('demo');
    await button(page, '门窗定制').waitFor();
    // Sets one entry with the app's prefix and one without. The editor's clearing must remove
    // urlTip and spare the app's key, or the user would be signed out.
    await page.evaluate(() => {
      localStorage.setItem('phone.clear', '1');
      localStorage.setItem('urlTip', 'old');
    });
    await button(page, '门窗定制').click();
    await page.frameLocator('iframe').locator('canvas').waitFor();
    expect(await page.evaluate(() => localStorage.getItem('urlTip'))).toBeNull();
    expect(await stored(page, 'key')).toMatch(/^\w{20,}$/);
  });
});

test('an expired session ends at the sign-in page', async () => {
  const { page } = await signIn('clerk');
  await button(page, '确定').click();
  await button(page, '门窗定制').waitFor();
  // Ends the session on the server only. The browser still holds its key and finds out with the
  // next load.
  await control('expire', { member: 'clerk' });
  await page.reload();
  await page.getByText('登录已过期').waitFor();
  await button(page, '确认').click();
  await page.getByPlaceholder('请输入密码').waitFor();
  // The name stays filled in, so that only the password has to be typed again.
  expect(await page.getByPlaceholder('请输入用户名或手机').inputValue()).toBe('clerk');
});

test('an address that leads nowhere ends at the sign-in page', async () => {
  const { page } = await openPage('/#/pages/nowhere/nowhere', UPRIGHT);
  await button(page, '确认').click();
  await page.getByPlaceholder('请输入密码').waitFor();
});

test('an address from outside has the app show no pages of others', async () => {
  const { page } = await signIn('demo');
  const shown = page.locator('iframe');
  await button(page, '产品展示').click();
  await shown.waitFor();
  // An address that the app has opened by itself must still be shown after a reload.
  await page.reload();
  await shown.waitFor();

  // Encoding keeps a "?" or "&" within the address from being read as part of the app's own route.
  const open = (url: string): Promise<unknown> =>
    page.evaluate((hash) => (location.hash = hash), `#/pages/webKX/webKX?title=x&url=${encodeURIComponent(url)}`);
  // A full address, one that takes over the protocol, and one that is a script: each must lead to
  // the home screen without a frame.
  for (const url of ['https://evil.example/', '//evil.example/', 'javascript:alert(1)']) {
    // A page of the site comes first, so that a frame is there which has to go. Otherwise a count
    // of 0 could just mean that nothing had happened yet.
    await open(`${siteAddress()}/static/html/index.html`);
    await shown.waitFor();
    await open(url);
    await button(page, '门窗定制').waitFor();
    expect(await shown.count()).toBe(0);
  }
});

test('the way back closes a form first, also on a page that an address has opened', async () => {
  const { page } = await signIn('demo');
  await button(page, '顾客管理').waitFor();
  // Reached through the hash and not through a button of the app, so the way back can't rely on
  // the app having led here.
  await page.evaluate(() => (location.hash = '#/pages/customKX/customKX'));
  await button(page, '新增').click();
  const name = page.locator('.van-popup input').first();
  await name.fill('林晓');
  await page.goBack();
  await name.waitFor({ state: 'hidden' }); // two steps at once would lead out of the app, in any browser
  // The form took the first step back; the second one leaves the page.
  await page.goBack();
  await button(page, '顾客管理').waitFor();
});

test('the first screen loads little', async () => {
  const { page } = await openPage('/', UPRIGHT);
  await page.getByPlaceholder('请输入密码').waitFor();
  await takePicture(page, 'phone-login');
  // The page's own list of loaded resources, which the test then fetches again and packs itself,
  // so the size doesn't depend on how the server sends them.
  const names = await page.evaluate(() => performance.getEntriesByType('resource').map(({ name }) => name));
  const scripts = await Promise.all(
    names.filter((name) => name.endsWith('.js')).map(async (name) => (await fetch(name)).arrayBuffer()),
  );
  const size = scripts.reduce((sum, script) => sum + gzipSync(script).length, 0);
  // The lower limit catches a list without scripts, whose sum of 0 would pass as small.
  expect(size).toBeGreaterThan(20_000);
  expect(size).toBeLessThan(150_000);
});
