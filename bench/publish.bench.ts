import { ProjectVaildateSapwoodCommand } from '@edit/quotation/check/ProjectVaildateSapwoodCommand';
import { ProjectCalculateCommand } from '@edit/quotation/ProjectCalculateCommand';
import type { Page } from 'playwright';
import { base64, Client, planFields } from '../tests/backend/client';
import { startEditor } from '../tests/fixtures/startEditor';
import { openPages } from './pages';
import { designedPlan } from './plans';

declare global {
  interface Window {
    /** In ms: how long the page didn't answer its user at a time, and how much of its own work it did in one go. */
    longest: { pause: number; work: number };
    gc?(): void;
  }
}

const SIZE = { width: 1280, height: 800 };
const WINDOW = '5001';

function checkedPlan(parts: number): object {
  const plan = designedPlan(parts);
  new ProjectVaildateSapwoodCommand(plan).execute();
  new ProjectCalculateCommand(plan).execute();
  return plan.toJSONObject();
}

/** Until the first picture, in ms. */
async function show(page: Page): Promise<number> {
  await page.waitForFunction(() => !document.querySelector('.page-loading'));
  const start = await page.evaluate(() => {
    performance.clearMarks('model-shown');
    const button = [...document.querySelectorAll<HTMLElement>('.toolbar button')].find((each) =>
      each.textContent!.includes('3D'),
    )!;
    button.click();
    return performance.now();
  });
  await page.waitForFunction(() => performance.getEntriesByName('model-shown').length, null, { timeout: 60_000 });
  return (await page.evaluate(() => performance.getEntriesByName('model-shown')[0]!.startTime)) - start;
}

const press = (page: Page, name: string): Promise<void> =>
  page.getByRole('navigation', { name: '三维视图' }).getByRole('button', { name, exact: true }).click();

/** Goes back to the drawing. A second press right after the first is ignored, so it may take two. */
async function leave(page: Page): Promise<void> {
  const view = page.getByRole('navigation', { name: '三维视图' });
  while (await view.isVisible()) {
    await press(page, '返回');
    await page.waitForTimeout(100);
  }
}

/** MB in use. */
async function memoryAfter(page: Page, previews: number): Promise<number> {
  for (let i = 0; i < previews; i++) {
    await leave(page);
    await show(page);
  }
  return page.evaluate(() => {
    window.gc?.();
    return performance.memory.usedJSHeapSize / 2 ** 20;
  });
}

async function publish(page: Page, how: string): Promise<void> {
  await page.waitForTimeout(2_000); // what was drawn last is shaded by now
  await page.evaluate(() => (window.longest = { pause: 0, work: 0 }));
  const start = performance.now();
  const sent = page.waitForRequest((request) => request.url().includes('fnn=doorwin_save'));
  await press(page, '发布');
  const size = (await sent).postDataBuffer()?.length ?? 0;
  const time = performance.now() - start;
  await page.getByRole('img', { name: '模型分享二维码' }).waitFor();
  const shown = performance.now() - start;
  const { pause, work } = await page.evaluate(() => window.longest);
  console.log(
    `500 parts, published ${how}: ${time.toFixed(0)} ms for ${(size / 2 ** 20).toFixed(1)} MB, ` +
      `the code after ${shown.toFixed(0)} ms; the longest pause ${pause.toFixed(0)} ms, by own work ${work.toFixed(0)} ms`,
  );
}

startEditor();
const { browser, close, site } = await openPages('--js-flags=--expose-gc', '--enable-precise-memory-info');
const client = await new Client(site.url).signIn('demo');
const { datas } = await client.call(
  'platform userplan/create',
  planFields('五百个部件', { schemeJSON: base64(JSON.stringify(checkedPlan(500))) }),
);

try {
  const context = await browser.newContext({ viewport: SIZE });
  await context.addInitScript((key) => {
    localStorage.setItem('key', key);
    window.longest = { pause: 0, work: 0 };
    let last = performance.now();
    setInterval(() => {
      const now = performance.now();
      window.longest.pause = Math.max(window.longest.pause, now - last);
      last = now;
    });
    new PerformanceObserver((list) => {
      // The rest of a pause is painting, which takes long without a graphics card.
      const frames = list.getEntries() as unknown as { scripts: PerformanceEntry[] }[];
      for (const { duration } of frames.flatMap(({ scripts }) => scripts))
        window.longest.work = Math.max(window.longest.work, duration);
    }).observe({ type: 'long-animation-frame' });
  }, client.key);
  const open = async (plan: string): Promise<Page> => {
    const page = await context.newPage();
    page.on('pageerror', (error) => console.error(error));
    await page.goto(`${site.url}static/edit/index.html?store_id=125&plan_id=${plan}#/home`);
    await page.locator('.toolbar button[aria-disabled=false]', { hasText: '3D' }).waitFor({ timeout: 60_000 });
    return page;
  };

  await show(await open(WINDOW)); // fills the cache
  const page = await open(WINDOW);
  console.log(`\nFrom the press to the first picture of a window: ${(await show(page)).toFixed(0)} ms`);
  await leave(page);
  console.log(`Again: ${(await show(page)).toFixed(0)} ms`);
  const few = await memoryAfter(page, 5);
  const many = await memoryAfter(page, 45);
  console.log(`Memory after 5 previews ${few.toFixed(1)} MB, after 50 ${many.toFixed(1)} MB`);
  await page.close();

  const large = await open((datas as { planid: string }).planid);
  console.log(`500 parts: first picture after ${(await show(large)).toFixed(0)} ms`);
  await publish(large, "with the picture of the plan, which isn't saved yet");
  await large.getByRole('button', { name: '继续设计' }).click();
  await publish(large, 'again');
} finally {
  await close();
}
