import { buildDemoStore } from '../backend/demo/DemoStore';
import { median } from './bench';
import { limitNetwork, openPages } from './pages';

const RUNS = 7;

const { browser, close, site } = await openPages();
const { model, u } = buildDemoStore().publishedModels.find(({ planid }) => planid === '5001')!;
const link = `${site.url}static/edit/preview/index.html?url=${encodeURIComponent(site.url + model)}&u=${u}`;

try {
  const times: number[] = [];
  for (let run = 0; run < RUNS; run++) {
    const context = await browser.newContext({ viewport: { width: 390, height: 844 } }); // nothing is kept
    const page = await context.newPage();
    await limitNetwork(await context.newCDPSession(page), 40, 10);
    await page.goto(link, { waitUntil: 'commit' });
    await page.waitForFunction(() => performance.getEntriesByName('model-shown').length > 0);
    times.push(await page.evaluate(() => performance.getEntriesByName('model-shown')[0]!.startTime));
    await context.close();
  }
  const [best, usual] = [Math.min(...times), median(times)];
  console.log(
    `\nFirst picture of a published window at 10 Mbit/s and 40 ms: ${usual.toFixed(0)} ms, at best ${best.toFixed(0)} ms`,
  );
} finally {
  await close();
}
