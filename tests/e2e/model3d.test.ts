import { siteAddress } from '@tests/fixtures/site';
import { unzipSync } from 'fflate';
import { createHash } from 'node:crypto';
import { existsSync } from 'node:fs';
import { readFile, writeFile } from 'node:fs/promises';
import type { Page } from 'playwright';
import { beforeAll, expect, test, vi } from 'vitest';
import { PLANS } from '../../backend/demo/definitions/plans';
import { comparePictures } from '@tests/fixtures/comparePictures';
import { openPage } from '@tests/fixtures/openPage';
import { takePicture } from '@tests/fixtures/takePicture';
import { Client } from '../backend/client';

// A machine without a graphics card needs some time for each frame.
vi.setConfig({ testTimeout: 120_000 });

const EDITOR = `/static/edit/index.html`;
const SIZE = { width: 960, height: 600 };
const PHOTO = 'backend/demo/pictures/day.jpg';

let key = '';
beforeAll(async () => ({ key } = await new Client(`${siteAddress()}/`).signIn('demo')));

/** Opens a plan and presses the button for the 3D view. */
async function open3D(plan: string, isUnchecked = false): Promise<{ page: Page; errors: string[] }> {
  const { page, errors } = await openPage(EDITOR, SIZE);
  await page.evaluate((value) => localStorage.setItem('key', value), key);
  await page.goto(`${siteAddress()}${EDITOR}?store_id=125&plan_id=${plan}#/home`);
  const button = page.locator('.toolbar button', { hasText: '3D' });
  await button.waitFor();
  const check = page.getByRole('button', { name: '数据验证' });
  if (isUnchecked) await check.click();
  await expect.poll(() => button.isEnabled(), { timeout: 30_000 }).toBe(true);
  await page.waitForFunction(() => !document.querySelector('.page-loading'));
  errors.length = 0; // the first page was left while it was still loading
  await button.click();
  await page.getByRole('img', { name: '方案的三维模型' }).waitFor();
  return { page, errors };
}

const press = (page: Page, name: string): Promise<void> =>
  page.getByRole('navigation', { name: '三维视图' }).getByRole('button', { name, exact: true }).click();

/** The view once nothing moves there any more. */
async function still(page: Page): Promise<Buffer> {
  await page.mouse.move(SIZE.width / 2, SIZE.height - 1);
  let last = await page.screenshot();
  for (;;) {
    await page.waitForTimeout(600);
    const next = await page.screenshot();
    if (next.equals(last)) return next;
    last = next;
  }
}

async function expectPicture(page: Page, name: string): Promise<void> {
  const picture = await still(page);
  await takePicture(page, `model3d-${name}`);
  const file = `tests/e2e/pictures/model3d-${name}.png`;
  if (process.env.UPDATE_PICTURES || !existsSync(file)) await writeFile(file, picture);
  expect(await comparePictures(page, await readFile(file), picture), name).toBeLessThan(0.01);
}

test.each(PLANS.filter(({ state }) => state !== 2).map(({ id, name, state }) => [name, id, state] as const))(
  '%s is worth showing to a customer',
  async (_name, id, state) => {
    const { page, errors } = await open3D(id, state === 0);
    await expectPicture(page, id);
    if (id === '5001') {
      await press(page, '开关');
      await page.waitForTimeout(1500);
      await expectPicture(page, `${id}-open`);
      // Panes and handles move away by chance.
      await page.evaluate(() => {
        let last = 1;
        Math.random = () => (last = (last * 16807) % 2147483647) / 2147483647;
      });
      await press(page, '开关');
      await page.waitForTimeout(1500);
      await press(page, '爆炸');
      await expectPicture(page, `${id}-apart`);
      await press(page, '恢复');
      await still(page);
      await page.locator('.view input[type=file]').setInputFiles(PHOTO);
      await expectPicture(page, `${id}-photo`);
    }
    expect(errors).toEqual([]);
    await page.context().close();
  },
);

test('a published model is what its address answers', async () => {
  const { page, errors } = await open3D('5001');
  await still(page);
  const sent = page.waitForRequest((request) => request.url().includes('fnn=doorwin_save'));
  await press(page, '发布');
  const request = await sent;
  const form = new Response(new Uint8Array(request.postDataBuffer()!), { headers: request.headers() });
  const { md5, zip } = Object.fromEntries(await form.formData()) as Record<string, string>;
  await page.getByText('模型发布成功！').waitFor();
  await page.getByRole('img', { name: '模型分享二维码' }).waitFor();
  await page.getByText('模型发布中').waitFor({ state: 'hidden' });
  await takePicture(page, 'model3d-published');
  expect(createHash('md5').update(zip!).digest('hex')).toBe(md5);

  await page.getByRole('button', { name: '预览分享' }).click();
  const link = new URL((await page.locator('iframe[title=预览分享]').getAttribute('src'))!);
  expect(link.searchParams.get('preview')).toBe('1');
  const files = unzipSync(Buffer.from(zip!, 'base64'));
  const model = unzipSync(files.glb!)['obj.glb']!;
  const { images } = JSON.parse(
    new TextDecoder().decode(model.subarray(20, 20 + new DataView(model.buffer, model.byteOffset).getUint32(12, true))),
  );
  expect(images.length).toBeGreaterThan(2);
  for (const { uri } of images) expect(files).toHaveProperty([uri]);
  const answer = new Uint8Array(await (await fetch(link.searchParams.get('url')!)).arrayBuffer());
  expect(Buffer.from(answer).equals(model)).toBe(true);
  await page.frameLocator('iframe[title=预览分享]').getByRole('button', { name: '开关' }).waitFor();
  expect(errors).toEqual([]);
});
