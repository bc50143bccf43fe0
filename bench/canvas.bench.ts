import { readFileSync } from 'node:fs';
import { chromium, type Page } from 'playwright';
import { build } from 'vite';
import { buildDemoStore } from '../backend/demo/DemoStore';
import { startEditor } from '../tests/fixtures/startEditor';
import { chromiumArgs, findChromium } from '../tools/chromium.mjs';
import { alias, SMALL } from '../vite.config';
import { median } from './bench';
import { planFile } from './plans';

const folder = '.cache/canvasBench';

/** The editor with a canvas, built as its pages are. */
async function buildPage(): Promise<string> {
  await build({
    configFile: false,
    logLevel: 'error',
    resolve: {
      alias: [
        { find: /.*\/backend\/demo\/DemoStore$/, replacement: `${process.cwd()}/bench/canvas/demoStore.ts` },
        ...Object.entries(alias).map(([find, replacement]) => ({ find, replacement })),
      ],
    },
    build: {
      outDir: folder,
      lib: { entry: 'bench/canvas/page.ts', formats: ['iife'], name: 'bench', fileName: () => 'page.js' },
      rolldownOptions: { output: SMALL },
    },
    define: { 'process.env.NODE_ENV': '"production"' },
  });
  return readFileSync(`${folder}/page.js`, 'utf8');
}

function demoRecords(): object {
  const { files, ...store } = buildDemoStore();
  const drawings = [...files].filter(([path]) => path.endsWith('.json') && path.includes('section/'));
  return {
    ...store,
    files: Object.fromEntries(drawings.map(([path, { body }]) => [path, new TextDecoder().decode(body)])),
  };
}

/** Of the display, in ms. */
const FRAME = 16;
const RUNS = 5;

const ms = (value: number): string => `${value.toFixed(1)} ms`;

function printFrames(name: string, costs: readonly number[]): void {
  const quick = costs.filter((cost) => cost < FRAME).length / costs.length;
  console.log(
    `500 parts, ${name}: ${(100 * quick).toFixed(1)} % of the frames under ${FRAME} ms, the longest ${ms(Math.max(...costs))}`,
  );
}

/** @returns what an edit costs */
async function measure(page: Page, parts: number): Promise<number> {
  await page.evaluate((file) => window.canvasBench.open(file), planFile(parts));
  await page.evaluate(() => window.canvasBench.edit(20));
  const edit = await page.evaluate(() => window.canvasBench.edit(41));
  const undo = await page.evaluate(() => window.canvasBench.undo(41));
  const rest = await page.evaluate(() => window.canvasBench.rest(21));
  console.log(
    `${parts} parts: editing one frame ${ms(edit)}, its undo ${ms(undo)}, placing all texts once that rests ${ms(rest)}`,
  );
  return edit;
}

type Redraw = ReturnType<Window['canvasBench']['redraw']>;

/** Measures each time in a page of its own: what a page has compiled, and how, moves the figure by a tenth. */
async function measureRedraw(): Promise<void> {
  const rounds: Redraw[] = [];
  for (let i = 0; i < RUNS; i++) {
    const page = await openPage();
    await page.evaluate((file) => window.canvasBench.open(file), planFile(500));
    await page.evaluate(() => window.canvasBench.edit(20));
    await page.evaluate(() => window.canvasBench.redraw(20));
    rounds.push(await page.evaluate(() => window.canvasBench.redraw(61)));
    await page.close();
  }
  const of = (key: keyof Redraw): number => median(rounds.map((round) => round[key]));
  console.log(
    `500 parts: drawing everything anew ${ms(of('ours'))}, ${ms(of('renderer'))} of it the renderer's; ` +
      `the same shapes alone ${ms(of('plain'))}: ${of('ratio').toFixed(2)} times`,
  );
}

async function openPage(): Promise<Page> {
  const page = await browser.newPage({ viewport: { width: 1280, height: 800 } });
  page.on('pageerror', (error) => console.error(error));
  page.on('console', (message) => message.type() === 'error' && console.error(message.text()));
  await page.addInitScript(`window.DEMO = ${JSON.stringify(records)}`);
  await page.goto('data:text/html,<!doctype html><body></body>');
  await page.addScriptTag({ content: script });
  return page;
}

startEditor();
const [script, records] = [await buildPage(), demoRecords()];
const browser = await chromium.launch({
  executablePath: findChromium() ?? undefined,
  args: [...chromiumArgs, '--js-flags=--expose-gc', '--enable-precise-memory-info'],
});
try {
  const page = await openPage();
  console.log('\nScript time in the browser, until the graphics card has its orders');
  const small = await measure(page, 500);
  printFrames('selecting', await page.evaluate(() => window.canvasBench.select(100)));
  for (const gesture of ['size', 'move', 'mullion', 'view', 'aim'] as const)
    printFrames(gesture, await page.evaluate((name) => window.canvasBench.drag(name, 400), gesture));
  await measureRedraw();
  const large = await measure(page, 5_000);
  console.log(`Ten times the parts: ${(large / small).toFixed(1)} times the edit`);
  await page.evaluate((file) => window.canvasBench.open(file), planFile(500));
  await page.evaluate(() => window.canvasBench.churn(100));
  const before = await page.evaluate(() => window.canvasBench.memory());
  await page.evaluate(() => window.canvasBench.churn(1_000));
  const after = await page.evaluate(() => window.canvasBench.memory());
  console.log(`Memory after 100 edits ${before.toFixed(0)} MB, after 1,100 ${after.toFixed(0)} MB`);
} finally {
  await browser.close();
}
