/*
 * Shows plans in the 3D view of a real browser and compares screenshots, with stored pictures or
 * with an earlier look of the same test. One page, opened before the first test, serves them all,
 * so every test loads its plan through open3D, which also empties the shared error list. After
 * that, press sets something off and look waits for the stage to be still before it takes the
 * screenshot. Two tests leave the pictures aside in part: one counts the objects on the graphics
 * card, the other takes the upload of a published model to pieces.
 */
import { siteAddress } from '@tests/fixtures/site';
import { unzipSync } from 'fflate';
import { createHash } from 'node:crypto';
import type { Page } from 'playwright';
import { beforeAll, expect, test, vi } from 'vitest';
import { PLANS } from '../../backend/demo/definitions/plans';
import { comparePictures } from '@tests/fixtures/pictures/comparePictures';
import { openPage } from '@tests/fixtures/openPage';
import { EDITOR, signInOwner } from '@tests/fixtures/owner';
import { expectPicture } from '@tests/fixtures/pictures/expectPicture';
import { stillStage } from '@tests/fixtures/pictures/stillStage';
import { takePicture } from '@tests/fixtures/takePicture';

declare global {
  interface Window {
    /** How many things of each kind the graphics card holds for the page. */
    graphics: Record<string, number>;
  }
}

// A machine without a graphics card needs some time for each frame.
vi.setConfig({ testTimeout: 120_000 });

const STAGE = '方案的三维模型';
const SIZE = { width: 960, height: 600 };
const PHOTO = 'backend/demo/pictures/day.jpg';

// One page for all plans: it knows the catalog after the first.
let page: Page;
/**
 * Emptied in place by open3D rather than replaced, so it remains the array that openPage handed
 * out.
 */
let errors: string[];
beforeAll(async () => {
  // The addresses that open3D builds carry no key, so the sign-in given to the page here has to
  // last for all tests.
  const { key } = await signInOwner();
  ({ page, errors } = await openPage('/static/html/msg.html', SIZE, { key }));
});

/** Opens a plan and presses the button for the 3D view. */
async function open3D(plan: string, isUnchecked = false): Promise<void> {
  await page.goto('about:blank'); // to the same address, there would be no way
  await page.goto(`${siteAddress()}${EDITOR}?store_id=125&plan_id=${plan}#/home`);
  // The wait below accepts a 3D button only with aria-disabled=false; a plan that hasn't been
  // checked gets its check first.
  if (isUnchecked) await page.getByRole('button', { name: '数据验证' }).click();
  const button = page.locator('.toolbar button[aria-disabled=false]', { hasText: '3D' });
  await button.waitFor({ timeout: 60_000 });
  await page.waitForFunction(() => !document.querySelector('.page-loading'));
  if (isUnchecked) {
    // Left unsaved, the next page would offer it again.
    await page.getByRole('button', { name: '保存', exact: true }).click();
    // The message has to be seen before its end is awaited: "hidden" would also be true before it
    // has come up.
    const saved = page.getByText('保存成功');
    await saved.waitFor();
    await saved.waitFor({ state: 'hidden' });
  }
  errors.length = 0; // the page before was left while it was still asking
  await button.click();
  await stillStage(page, STAGE);
}

/**
 * Looks in the bar of the 3D view alone, and returns after the click without waiting for any
 * movement to end. That wait is left to look.
 */
const press = (name: string): Promise<void> =>
  page.getByRole('navigation', { name: '三维视图' }).getByRole('button', { name, exact: true }).click();

/** What the 3D view has asked of the graphics card since it was first still. */
const drawnOrders = (): Promise<number | undefined> =>
  page
    .getByLabel(STAGE, { exact: true })
    .evaluate((canvas: HTMLCanvasElement) => (canvas.getContext('webgl2') as { orders?: number } | null)?.orders);

/** Without what tells of the connection. */
async function look(): Promise<Buffer> {
  // The pointer is then parked at the middle of the lowest row of pixels (480, 599), so that no
  // button it has just pressed is pictured as hovered.
  await stillStage(page, STAGE);
  await page.mouse.move(SIZE.width / 2, SIZE.height - 1);
  return page.screenshot({ animations: 'disabled', style: '.net { visibility: hidden }' });
}

// The name comes first in each row because %s in the title takes the first value. Plans in state 2
// are left out, and those in state 0 are checked and saved by open3D on the way.
test.each(PLANS.filter(({ state }) => state !== 2).map(({ id, name, state }) => [name, id, state] as const))(
  '%s is worth showing to a customer',
  async (_name, id, state) => {
    await open3D(id, state === 0);
    await expectPicture(page, `model3d-${id}`, await look());
    expect(errors).toEqual([]);
  },
);

test('its sashes open, its parts come apart, and it stands in a photo', async () => {
  await open3D('5001');
  const shut = await look();
  await press('开关');
  let open = shut;
  // Sashes take time to move, so the view is pictured again and again until more than 0.01
  // differs. The variable keeps the last screenshot, which is the one that passed, for the stored
  // picture.
  await expect
    .poll(async () => comparePictures(page, shut, (open = await look())), { timeout: 60_000 })
    .toBeGreaterThan(0.01);
  await expectPicture(page, 'model3d-5001-open', open);

  // Panes and handles move away by chance.
  await page.evaluate(() => {
    // A fixed sequence in place of chance, so the parts fly to the same places on each run. From 1
    // come 16807, then 282475249, which divided by 2147483647 give about 0.000008 and 0.13. The
    // products stay below 2 to the power of 53 and are therefore exact. It lasts until the next
    // page is loaded.
    let last = 1;
    Math.random = () => (last = (last * 16807) % 2147483647) / 2147483647;
  });
  // The same button closes the sashes again; the view must be back to shut before the parts are
  // taken apart.
  await press('开关');
  expect(await comparePictures(page, shut, await look())).toBeLessThan(0.001);
  await press('爆炸');
  await expectPicture(page, 'model3d-5001-apart', await look());
  await press('恢复');
  expect(await comparePictures(page, shut, await look())).toBeLessThan(0.001);

  // Whoever has turned the view and got lost starts anew.
  await page.mouse.move(600, 300);
  await page.mouse.down();
  // Drags by 100 to the right and 40 down in four moves. The check that the view really differs
  // comes before the reset, which would otherwise pass without having done anything.
  await page.mouse.move(700, 340, { steps: 4 });
  await page.mouse.up();
  const turned = await look();
  expect(await comparePictures(page, shut, turned)).toBeGreaterThan(0.01);
  await press('重置模型');
  expect(await comparePictures(page, shut, await look())).toBeLessThan(0.001);

  await page.locator('.view input[type=file]').setInputFiles(PHOTO);
  let placed = shut;
  await expect
    .poll(async () => comparePictures(page, shut, (placed = await look())), { timeout: 60_000 })
    .toBeGreaterThan(0.3);
  await expectPicture(page, 'model3d-5001-photo', placed);
  expect(errors).toEqual([]);
});

test('whoever comes back to the 3D view finds it as it was, and nothing is left of the models before', async () => {
  // Runs before the page's own scripts in each document loaded from now on, so the counts start at
  // zero with every load and no early call is missed.
  await page.addInitScript(() => {
    const gl = WebGL2RenderingContext.prototype as unknown as Record<string, (thing?: object | null) => object>;
    window.graphics = {};
    for (const kind of ['Buffer', 'Texture', 'Program', 'VertexArray', 'Framebuffer'])
      for (const [name, by] of [[`create${kind}`, 1] as const, [`delete${kind}`, -1] as const]) {
        const call = gl[name]!;
        // A plain function, as an arrow function would not receive the context as its "this". Two
        // buffers created and one deleted leave a count of 1.
        gl[name] = function (this: WebGL2RenderingContext, thing) {
          // The drawing has a canvas of its own, which tidies up when it likes.
          const is3D = (this.canvas as HTMLCanvasElement).getAttribute('role') === 'img';
          // WebGL ignores the deletion of null, so it must not lower the count.
          if (is3D && (by > 0 || thing)) window.graphics[kind] = (window.graphics[kind] ?? 0) + by;
          return call.call(this, thing);
        };
      }
  });
  await open3D('5001');
  // The entries are awaited in order: the counts are read after the view has become still, when
  // the model is on the card.
  const [shown, held] = [await look(), await page.evaluate(() => window.graphics)];
  for (let visit = 0; visit < 2; visit++) {
    await press('返回');
    await page.getByRole('navigation', { name: '三维视图' }).waitFor({ state: 'hidden' });
    // Marks stay in the page's timeline until they are cleared, so the one from the visit before
    // would still be found during the next.
    await page.evaluate(() => performance.clearMarks('model-shown'));
    await page.locator('.toolbar button', { hasText: '3D' }).click();
    expect(await comparePictures(page, shown, await look())).toBeLessThan(0.001);
  }
  // Without this, two empty counts would be equal as well and the next line would prove nothing.
  expect(held.Buffer).toBeGreaterThan(50);
  expect(await page.evaluate(() => window.graphics)).toEqual(held);
});

test('a published model is what its address answers', async () => {
  await open3D('5001');
  const drawn = await drawnOrders();
  // Listening starts before the press, or the request could be gone by the time anyone waits for
  // it.
  const sent = page.waitForRequest((request) => request.url().includes('fnn=doorwin_save'));
  await press('发布');
  const request = await sent;
  // A Response is borrowed to read the form: the request's headers hold the boundary between the
  // fields, which formData needs.
  const form = new Response(new Uint8Array(request.postDataBuffer()!), { headers: request.headers() });
  const { md5, zip } = Object.fromEntries(await form.formData()) as Record<string, string>;
  await page.getByText('模型发布成功！').waitFor();
  await page.getByRole('img', { name: '模型分享二维码' }).waitFor();
  await page.getByText('模型发布中').waitFor({ state: 'hidden' });
  await takePicture(page, 'model3d-published');
  // The sum is taken over the base64 text as it was sent, not over the bytes it stands for.
  expect(createHash('md5').update(zip!).digest('hex')).toBe(md5);

  await page.getByRole('button', { name: '预览分享' }).click();
  const link = new URL((await page.locator('iframe[title=预览分享]').getAttribute('src'))!);
  expect(link.searchParams.get('preview')).toBe('1');
  // Two zips, one in the other: the upload holds an entry "glb", which is itself a zip with
  // obj.glb in it.
  const files = unzipSync(Buffer.from(zip!, 'base64'));
  const model = unzipSync(files.glb!)['obj.glb']!;
  // In a GLB file the length of the JSON chunk stands at byte 12, little-endian, and its text
  // starts at byte 20; a length of 500 means bytes 20 to 519. The byteOffset counts because the
  // model may be a view into a larger buffer.
  const { images } = JSON.parse(
    new TextDecoder().decode(model.subarray(20, 20 + new DataView(model.buffer, model.byteOffset).getUint32(12, true))),
  );
  expect(images.length).toBeGreaterThan(2);
  // The name is wrapped in an array because toHaveProperty would split a plain string at its dots.
  for (const { uri } of images) expect(files).toHaveProperty([uri]);
  const answer = new Uint8Array(await (await fetch(link.searchParams.get('url')!)).arrayBuffer());
  expect(Buffer.from(answer).equals(model)).toBe(true);
  await page.frameLocator('iframe[title=预览分享]').getByRole('button', { name: '开关' }).waitFor();
  expect(await drawnOrders(), 'nothing has moved in the 3D view').toBe(drawn);
  expect(errors).toEqual([]);
});

test('a window that was taken apart is published, and shown again, as a whole', async () => {
  await open3D('5001');
  const whole = await look();
  await press('爆炸');
  // Lets the parts finish moving, so that publishing meets a window that is fully apart.
  await look();
  await press('发布');
  await page.getByText('模型发布成功！').waitFor();
  await page.getByRole('button', { name: '继续设计' }).click();
  expect(await comparePictures(page, whole, await look())).toBeLessThan(0.001);
});
