import { chromium, type Browser } from 'playwright';
import { startBackend } from '../backend/server';
import { Client } from '../tests/backend/client';
import { chromiumArgs, findChromium } from '../tools/chromium.mjs';
import { build } from '../tools/steps.mjs';
import { median } from './bench';

/** A slow phone with a poor connection. */
const SLOWER = 4;
const LATENCY = 150; // ms
const SPEED = 1.6e6 / 8; // bytes a second
const SCREEN = { width: 844, height: 390 };
const RUNS = 5;
const PLAN = 5001;

interface Load {
  readonly time: number; // until the plan is drawn, in ms
  readonly requests: number;
  readonly bytes: number;
}

/** Looking for a button from outside takes up to half a second of the slow processor, which no user's page spends. */
function tellWhenShown(): void {
  const timer = setInterval(() => {
    if (!document.body?.textContent.includes('验算通过')) return;
    clearInterval(timer);
    requestAnimationFrame(() => setTimeout(() => console.log('shown'))); // painted
  }, 20);
}

/** Opens a plan in the editor, as somebody who is signed in. @param visits how often before, with the same storage */
async function load(browser: Browser, url: string, key: string, visits: number): Promise<Load> {
  const context = await browser.newContext({ viewport: SCREEN, hasTouch: true, isMobile: true, locale: 'zh-CN' });
  await context.addInitScript((session) => localStorage.setItem('key', session), key);
  await context.addInitScript(tellWhenShown);
  try {
    for (let visit = 0; ; visit++) {
      const page = await context.newPage();
      const devtools = await context.newCDPSession(page);
      await devtools.send('Network.enable');
      await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
      const slow = { offline: false, latency: LATENCY, downloadThroughput: SPEED, uploadThroughput: SPEED };
      await devtools.send('Network.emulateNetworkConditions', slow);
      let [requests, bytes] = [0, 0];
      devtools.on('Network.requestWillBeSent', () => requests++);
      devtools.on('Network.loadingFinished', ({ encodedDataLength }) => (bytes += encodedDataLength));
      const shown = page.waitForEvent('console', (message) => message.text() === 'shown');
      const start = performance.now();
      await page.goto(`${url}static/edit/index.html?store_id=125&plan_id=${PLAN}#/home`, { waitUntil: 'commit' });
      await shown;
      const time = performance.now() - start;
      await page.close();
      if (visit === visits) return { time, requests, bytes };
    }
  } finally {
    await context.close();
  }
}

const { ok, output } = await build();
if (!ok) throw new Error(`The pages could not be built:\n${output}`);
const site = await startBackend({ port: 0, dataDir: ':memory:', staticDir: 'dist' });
const browser = await chromium.launch({ executablePath: findChromium() ?? undefined, args: chromiumArgs });
try {
  const { key } = await new Client(site.url).signIn('demo');
  for (const [name, visits] of [
    ['first', 0],
    ['next', 1],
  ] as const) {
    const loads: Load[] = [];
    for (let i = 0; i < RUNS; i++) loads.push(await load(browser, site.url, key, visits));
    const { requests, bytes } = loads[0]!;
    const time = median(loads.map((each) => each.time));
    console.log(
      `A plan's ${name} load, with a processor ${SLOWER} times slower, 1.6 Mbit/s and ${LATENCY} ms: ` +
        `${(time / 1000).toFixed(1)} s, ${requests} requests, ${(bytes / 1000).toFixed(0)} kB`,
    );
  }
} finally {
  await browser.close();
  await site.close();
}
