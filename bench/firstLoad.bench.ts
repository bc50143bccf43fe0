import type { Browser } from 'playwright';
import { encodePng } from '../backend/demo/painter/png';
import { base64, Client, type Fields, planFields } from '../tests/backend/client';
import { median } from './bench';
import { beSlowPhone, openPages, SLOW_PHONE } from './pages';

const SCREEN = { width: 844, height: 390 };
const RUNS = 5;
const PLAN = '5001';
/** How long the user looks at a plan before the first press, in ms. */
const LOOK = 5000;

interface Load {
  readonly time: number; // until the plan can be worked on, or until a press is answered, in ms
  readonly requests: number;
  readonly bytes: number;
}

/**
 * Logs "shown" when no veil is left and the window is drawn. It looks from inside the page: from outside it takes up to
 * half a second of the slow processor.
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

interface Press {
  /** The buttons, one after the other. */
  readonly labels: readonly string[];
  /** Sign that the work is done: a button with this text, or pictures in the list with this name. */
  readonly sign: { readonly button?: string; readonly list?: string };
}

/** Presses buttons from inside the page. @returns how long the answer took, in ms */
async function press({ labels, sign }: Press): Promise<number> {
  const until = <T>(find: () => T): Promise<T> =>
    new Promise((resolve) => {
      const timer = setInterval(() => {
        const found = find();
        if (!found) return;
        clearInterval(timer);
        resolve(found);
      }, 20);
    });
  const button = (label: string): HTMLElement | undefined =>
    [...document.querySelectorAll<HTMLElement>('button, [role=menuitem]')].find(
      ({ textContent }) => textContent.trim() === label,
    );
  const areShown = (list: string): boolean => {
    const pictures = [...document.querySelectorAll<HTMLImageElement>(`[aria-label=${list}] img`)];
    const seen = pictures.filter(({ src }) => src); // the others are loaded when the user scrolls to them
    return seen.length > 0 && seen.every(({ complete, naturalWidth }) => complete && naturalWidth > 0);
  };
  const start = performance.now();
  for (const label of labels) (await until(() => button(label)))!.click();
  await until(() =>
    sign.list ? areShown(sign.list) : button(sign.button!) && !document.querySelector('.page-loading'),
  );
  await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve))); // painted
  return performance.now() - start;
}

interface Case {
  readonly name: string;
  readonly plan?: string;
  /** How often the same was done before, with the same storage. */
  readonly visits?: number;
  readonly isSlow?: boolean;
  /** Measured in place of the opening. */
  readonly press?: Press;
  /** How long the plan stands before that, in ms. */
  readonly rest?: number;
}

/** Opens a plan in the editor, for a user who is signed in. */
async function measure(browser: Browser, url: string, key: string, wanted: Case): Promise<Load> {
  const { isSlow = true, plan = PLAN, press: pressed, rest = 0, visits = 0 } = wanted;
  const context = await browser.newContext({ viewport: SCREEN, hasTouch: true, isMobile: true, locale: 'zh-CN' });
  await context.addInitScript((session) => localStorage.setItem('key', session), key);
  await context.addInitScript(tellWhenShown);
  await context.addInitScript('globalThis.__name = (value) => value'); // what the runner adds to functions
  try {
    for (let visit = 0; ; visit++) {
      const page = await context.newPage();
      const devtools = await context.newCDPSession(page);
      await devtools.send('Network.enable');
      if (isSlow) await beSlowPhone(devtools);
      let [requests, bytes] = [0, 0];
      devtools.on('Network.requestWillBeSent', () => requests++);
      devtools.on('Network.loadingFinished', ({ encodedDataLength }) => (bytes += encodedDataLength));
      const shown = page.waitForEvent('console', { predicate: (message) => message.text() === 'shown', timeout: 0 });
      const start = performance.now();
      await page.goto(`${url}static/edit/index.html?store_id=125&plan_id=${plan}#/home`, { waitUntil: 'commit' });
      await shown;
      let time = performance.now() - start;
      if (pressed) {
        await page.waitForTimeout(rest);
        [requests, bytes] = [0, 0];
        time = await page.evaluate(press, pressed);
      }
      const load = { time, requests, bytes };
      await page.close();
      if (visit === visits) return load;
    }
  } finally {
    await context.close();
  }
}

/** A picture of 150 kB, as the editor saves it: the textures of glass and wood hardly get smaller. */
function largePicture(): string {
  const [width, height] = [220, 170];
  let state = 1;
  const pixels = Uint8ClampedArray.from({ length: width * height * 4 }, () => {
    state = (state * 48271) % 0x7fffffff;
    return state & 255;
  });
  return Buffer.from(encodePng(width, height, pixels)).toString('base64');
}

async function store(client: Client, more: Fields): Promise<string> {
  const { datas } = await client.call('platform userplan/create', planFields('客厅', more));
  return (datas as { planid: string }).planid;
}

const { browser, close, site } = await openPages();
try {
  const client = await new Client(site.url).signIn('demo');
  const { datas } = await client.call('platform userplan/getone', { id: PLAN });
  const schemeJSON = base64(JSON.stringify((datas as { jsondata: object }).jsondata));
  const unchecked = await store(client, { check_type: 0, schemeJSON });
  // The first page of the list. These hold no design, from which the stand-in would draw a small picture.
  for (let i = 0; i < 10; i++) await store(client, { thumbBytes: largePicture() });
  const check: Press = { labels: ['数据验证'], sign: { button: '验算通过' } };
  const list: Press = { labels: ['文件', '打开方案'], sign: { list: '我的方案' } };
  const cases: readonly Case[] = [
    { name: 'A plan, the first time' },
    { name: 'A plan, later', visits: 1 },
    { name: 'A plan, as fast as it goes', isSlow: false },
    { name: 'The first check, at once', plan: unchecked, press: check },
    { name: 'The first check, after a look', plan: unchecked, press: check, rest: LOOK },
    { name: 'The list of plans, the first time', press: list, rest: LOOK },
    { name: 'The list of plans, later', press: list, rest: LOOK, visits: 1 },
  ];
  console.log(`With ${SLOW_PHONE}:`);
  for (const each of cases) {
    const loads: Load[] = [];
    for (let i = 0; i < RUNS; i++) loads.push(await measure(browser, site.url, client.key, each));
    const { requests, bytes } = loads[0]!;
    const seconds = (median(loads.map(({ time }) => time)) / 1000).toFixed(1);
    console.log(`${each.name}: ${seconds} s, ${requests} requests, ${(bytes / 1000).toFixed(0)} kB`);
  }
} finally {
  await close();
}
