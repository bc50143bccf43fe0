import { siteAddress } from '@tests/fixtures/site';
import type { Page, Route } from 'playwright';
import { describe, expect, test, vi } from 'vitest';
import { buildDemoStore } from '../../backend/demo/DemoStore';
import { comparePictures } from '@tests/fixtures/pictures/comparePictures';
import { openPage, type OpenedPage, type ScreenSize } from '@tests/fixtures/openPage';
import { signInOwner } from '@tests/fixtures/owner';
import { signInPhone } from '@tests/fixtures/signInPhone';
import { expectPicture } from '@tests/fixtures/pictures/expectPicture';
import { stillStage } from '@tests/fixtures/pictures/stillStage';
import { takePicture } from '@tests/fixtures/takePicture';
import { base64, planFields } from '../backend/client';

// A machine without a graphics card needs some time for each frame.
vi.setConfig({ testTimeout: 120_000 });
const PATIENCE = { timeout: 60_000 };

const PAGE = '/static/edit/preview/index.html';
const UPRIGHT = { width: 390, height: 844 };
const LEVEL = { width: 844, height: 390 };
const WIDE = { width: 800, height: 500 };
const DESK = { width: 1440, height: 900 };

const FAILED = '加载失败，请刷新页面重新尝试';
const models = buildDemoStore().publishedModels;
/** Address of the page with the model of a plan. */
const linkOf = (plan: string): string => {
  const { model, u } = models.find(({ planid }) => planid === plan)!;
  return `${PAGE}?url=${encodeURIComponent(`${siteAddress()}/${model}`)}&u=${u}`;
};

const play = (page: Page) => page.getByRole('button', { name: '开关' });

const canMove = (page: Page) => expect.poll(() => play(page).isEnabled(), PATIENCE).toBe(true);

/** Opens the page and waits until its sashes can move. */
async function open(link: string, size: ScreenSize): Promise<OpenedPage> {
  const opened = await openPage(link, size);
  await canMove(opened.page);
  return opened;
}

/** The stage once nothing changes there any more. */
async function look(page: Page): Promise<Buffer> {
  await stillStage(page, '3D 模型');
  await page.mouse.move(0, 0);
  return page.screenshot({ animations: 'disabled' });
}

async function press(page: Page): Promise<Buffer> {
  await play(page).click();
  return look(page);
}

test.each([
  ['turned and tilted', '5001', UPRIGHT, 4],
  ['pushed aside', '5002', WIDE, 2],
])('sashes are %s, and shut again', async (_how, plan, size, steps) => {
  const { errors, page } = await open(linkOf(plan), size);
  const shut = await look(page);
  for (let step = 1; step <= steps; step++) {
    const change = await comparePictures(page, shut, await press(page));
    // Each way to open ends with the sash shut.
    if (step % 2 === 1) expect(change).toBeGreaterThan(0.01);
    else expect(change).toBeLessThan(0.001);
  }
  expect(errors).toEqual([]);
});

test('the windows of an order open from its link, and each from its own', async () => {
  const owner = await signInOwner();
  const orders = (await owner.call('platform orders/list')).datas.list as {
    vr_url: string;
    extend_userplan: { vr_url: string }[];
  }[];
  const order = orders.find(({ extend_userplan: lines }) => lines.length === 3)!;
  for (const { vr_url: link } of [order, order.extend_userplan[2]!]) {
    const { page } = await open(link.slice(siteAddress().length), UPRIGHT);
    const shut = await look(page);
    expect(await comparePictures(page, shut, await press(page))).toBeGreaterThan(0.01);
    const others = page.getByRole('navigation').getByRole('button');
    expect(await others.count()).toBe(link === order.vr_url ? 3 : 0);
    if (link !== order.vr_url) continue;
    await others.last().click();
    await expect.poll(async () => comparePictures(page, shut, await look(page))).toBeGreaterThan(0.1);
  }
});

test('a window that was drawn anew since is told of, to the customer and to the shop', async () => {
  const owner = await signInOwner();
  const [order] = (await owner.call('platform orders/list', { order_state: '1' })).datas.list;
  const [{ plan_id: planid, vr }] = order.extend_order_goods;
  const notice = async (): Promise<string[]> => {
    const { page } = await openPage(vr.slice(siteAddress().length), UPRIGHT);
    const answer = page.waitForResponse(/modelPrice|modelDetailById/);
    await canMove(page);
    await answer;
    await look(page);
    await takePicture(page, 'preview-outdated');
    return page.getByRole('status').allTextContents();
  };
  expect(await notice()).toEqual([]);

  const { jsondata, planname } = (await owner.call('platform userplan/getone', { id: planid })).datas;
  jsondata.vertexes[0].x -= 100;
  await owner.call(
    'platform userplan/create',
    planFields(planname, { planid, schemeJSON: base64(JSON.stringify(jsondata)) }),
  );
  expect(await notice()).toEqual(['方案已修改，模型尚未更新']);
  const { page } = await openPage('/', UPRIGHT);
  await signInPhone(page);
  await page.getByRole('button', { name: '门窗定制' }).waitFor();
  for (const [route, title] of [
    ['orderDetailKX', '订单详情'],
    ['baseDetailKX', '门店订单详情'],
  ]) {
    const hash = `#/pages/orderDetailKX/${route}?type=order_center&id=${order.order_id}`;
    await page.evaluate((place) => (location.hash = place), hash);
    await page.getByText(title!, { exact: true }).waitFor();
    await page.locator('article', { hasText: '模型已过期，请重新发布' }).waitFor();
    await takePicture(page, `preview-outdated-${route}`);
  }
});

test.each([
  ['phone', UPRIGHT, '5001'],
  ['phone-level', LEVEL, '5009'],
  ['desk', DESK, '5006'],
])('it is worth looking at: %s', async (name, size, plan) => {
  const { page } = await open(linkOf(plan), size);
  await expectPicture(page, `preview-${name}`, await look(page));
  await press(page);
  const [x, y] = [size.width / 2, size.height / 3];
  await page.mouse.move(x, y);
  await page.mouse.down();
  await page.mouse.move(x - size.height * 0.09, y + size.height * 0.03, { steps: 4 });
  await page.mouse.up();
  await expectPicture(page, `preview-${name}-open`, await look(page));
});

describe('without an answer', () => {
  const answer = (status: number, body = ''): ((route: Route) => Promise<void>) => {
    return (route) => route.fulfill({ status, body });
  };

  test.each<[string, string, (route: Route) => Promise<void>]>([
    ['the server fails', '**/model.zip', answer(500)],
    ['there is no such model', '**/model.*', answer(404)],
    ['something else answers', '**/model.zip*', answer(200, '<html></html>')],
    ['the connection breaks', '**/model.zip?v=*', (route) => route.abort()],
  ])('%s: the visitor is told, and nothing moves', async (_what, address, reply) => {
    const { page } = await openPage('/static/edit/preview/error.html', UPRIGHT);
    await page.route(address, reply);
    await page.goto(siteAddress() + linkOf('5001'));
    await page.getByRole('alert').getByText(FAILED).waitFor();
    expect(await play(page).isEnabled()).toBe(false);
    await takePicture(page, 'preview-failed');

    await page.unroute(address);
    await page.getByRole('button', { name: '刷新' }).click();
    await canMove(page);
  });

  test('a model without movements can be seen', async () => {
    const { page } = await openPage('/static/edit/preview/error.html', UPRIGHT);
    await page.route('**/model.animation', answer(404));
    const refused = page.waitForResponse('**/model.animation');
    await page.goto(siteAddress() + linkOf('5001'));
    await refused;
    await look(page);
    expect(await play(page).isEnabled()).toBe(false);
  });

  test('models of unknown servers are never asked for', async () => {
    const { page } = await openPage('/static/edit/preview/error.html');
    const asked: string[] = [];
    page.on('request', (request) => asked.push(request.url()));
    await page.goto(`${siteAddress()}${PAGE}?url=${encodeURIComponent('http://models.example/a.glb')}`);
    await page.getByText(FAILED).waitFor();
    expect(asked.filter((url) => url.includes('example') && !url.startsWith(siteAddress()))).toEqual([]);
  });

  test.each([
    ['an unknown order', undefined],
    ['an order that is hidden', { code: 200, datas: { plan_show: 2, list: [{ goods_sn: 'a-1' }] } }],
    ['a refusal', { code: 400, datas: { error: 'x' } }],
    ['no answer at all', null],
  ])('%s leads to a page that says so', async (_what, reply) => {
    const { page } = await openPage('/static/edit/preview/error.html', UPRIGHT);
    if (reply !== undefined)
      await page.route('**/mapi/index.php*', (route) => (reply ? route.fulfill({ json: reply }) : route.abort()));
    await page.goto(`${siteAddress()}/win/?orderId=nobody`);
    await page.waitForURL('**/win/error');
    await page.getByRole('heading', { name: '暂时没有可查看的方案' }).waitFor();
    await takePicture(page, 'preview-error');
  });
});

test('little has to be sent before a phone shows its first picture', async () => {
  const { page } = await openPage(linkOf('5001'), UPRIGHT);
  await page.waitForFunction(() => performance.getEntriesByName('model-shown').length > 0);
  const sent = await page.evaluate(() => {
    const shown = performance.getEntriesByName('model-shown')[0]!.startTime;
    const files = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
    return files
      .filter(({ responseEnd }) => responseEnd < shown)
      .map(({ encodedBodySize, name }) => ({ isScript: name.endsWith('.js'), size: encodedBodySize }));
  });
  const sum = (files: typeof sent): number => files.reduce((total, { size }) => total + size, 0);
  const scripts = sum(sent.filter(({ isScript }) => isScript));
  expect(scripts).toBeGreaterThan(50_000);
  expect(scripts).toBeLessThan(250_000);
  // Half a second at 10 Mbit/s.
  expect(sum(sent)).toBeLessThan(600_000);
});

test('a still model draws nothing', async () => {
  const { page } = await openPage('/static/html/msg.html');
  await page.addInitScript(() => {
    const draw = WebGL2RenderingContext.prototype.drawElements;
    (window as any).drawn = 0;
    WebGL2RenderingContext.prototype.drawElements = function (...values) {
      (window as any).drawn++;
      draw.apply(this, values);
    };
  });
  await page.goto(siteAddress() + linkOf('61'));
  const drawn = (): Promise<number> => page.evaluate(() => (window as any).drawn);
  await canMove(page);
  await look(page);
  const before = await drawn();
  expect(before).toBeGreaterThan(0);
  await page.evaluate(async () => {
    for (let frame = 0; frame < 30; frame++) await new Promise(requestAnimationFrame);
  });
  expect(await drawn()).toBe(before);
});
