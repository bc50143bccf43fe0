import { chromium } from 'playwright';
import { buildDemoStore } from '../backend/demo/DemoStore';
import { startBackend } from '../backend/server';
import { chromiumArgs, findChromium } from '../tools/chromium.mjs';
import { build } from '../tools/steps.mjs';
import { median } from './bench';

const RUNS = 7;
/** In bytes a second: 10 Mbit/s. */
const SPEED = (10 * 2 ** 20) / 8;

const { ok, output } = await build();
if (!ok) throw new Error(output);
const backend = await startBackend({ port: 0, dataDir: ':memory:', staticDir: 'dist' });
const { model, u } = buildDemoStore().publishedModels.find(({ planid }) => planid === '5001')!;
const link = `${backend.url}static/edit/preview/index.html?url=${encodeURIComponent(backend.url + model)}&u=${u}`;

const browser = await chromium.launch({ executablePath: findChromium() ?? undefined, args: chromiumArgs });
try {
  const times: number[] = [];
  for (let run = 0; run < RUNS; run++) {
    const context = await browser.newContext({ viewport: { width: 390, height: 844 } }); // nothing is kept
    const page = await context.newPage();
    const session = await context.newCDPSession(page);
    await session.send('Network.enable');
    const network = { offline: false, latency: 40, downloadThroughput: SPEED, uploadThroughput: SPEED };
    await session.send('Network.emulateNetworkConditions', network);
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
  await browser.close();
  await backend.close();
}
