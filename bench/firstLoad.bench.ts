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
  readonly time: number; // until the plan can be worked on, in ms
  readonly requests: number;
  readonly bytes: number;
}

/**
 * Tells when no veil is left and the window is drawn. Looking from outside takes up to half a second of the slow
 * processor, which no user's page spends.
 */
function tellWhenShown(): void {
  const { prototype } = HTMLCanvasElement;
  const get = prototype.getContext as (...args: unknown[]) => unknown;
  prototype.getContext = function (this: object, kind: string, options?: object) {
    return get.call(this, kind, { ...options, preserveDrawingBuffer: true }); // can be read at any time
  } as never;

  const small = new OffscreenCanvas(32, 16).getContext('2d', { willReadFrequently: true })!;
  const timer = setInterval(() => {
    const canvas = document.querySelector<HTMLCanvasElement>('.edit canvas');
    if (!canvas || document.querySelector('.page-loading')) return;
    small.drawImage(canvas, 0, 0, 32, 16);
    // Glass is blue, an empty canvas grey.
    const { data } = small.getImageData(8, 4, 16, 8);
    if (data.filter((red, i) => i % 4 === 0 && data[i + 2]! - red > 5).length < 20) return;
    clearInterval(timer);
    requestAnimationFrame(() => setTimeout(() => console.log('shown'))); // painted
  }, 20);
}

interface Case {
  readonly name: string;
  /** How often the plan was opened before, with the same storage. */
  readonly visits: number;
  readonly isSlow: boolean;
}

/** Opens a plan in the editor, as somebody who is signed in. */
async function load(browser: Browser, url: string, key: string, { isSlow, visits }: Case): Promise<Load> {
  const context = await browser.newContext({ viewport: SCREEN, hasTouch: true, isMobile: true, locale: 'zh-CN' });
  await context.addInitScript((session) => localStorage.setItem('key', session), key);
  await context.addInitScript(tellWhenShown);
  try {
    for (let visit = 0; ; visit++) {
      const page = await context.newPage();
      const devtools = await context.newCDPSession(page);
      await devtools.send('Network.enable');
      if (isSlow) {
        await devtools.send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
        const slow = { offline: false, latency: LATENCY, downloadThroughput: SPEED, uploadThroughput: SPEED };
        await devtools.send('Network.emulateNetworkConditions', slow);
      }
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
  const slow = `with a processor ${SLOWER} times slower, 1.6 Mbit/s and ${LATENCY} ms`;
  const cases: readonly Case[] = [
    { name: `first load, ${slow}`, visits: 0, isSlow: true },
    { name: `next load, ${slow}`, visits: 1, isSlow: true },
    { name: 'first load, as fast as it goes', visits: 0, isSlow: false },
  ];
  for (const each of cases) {
    const loads: Load[] = [];
    for (let i = 0; i < RUNS; i++) loads.push(await load(browser, site.url, key, each));
    const { requests, bytes } = loads[0]!;
    const seconds = (median(loads.map(({ time }) => time)) / 1000).toFixed(1);
    console.log(`A plan's ${each.name}: ${seconds} s, ${requests} requests, ${(bytes / 1000).toFixed(0)} kB`);
  }
} finally {
  await browser.close();
  await site.close();
}
