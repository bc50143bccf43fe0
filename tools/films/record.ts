// npx tsx tools/films/record.ts [ids]: films the demo's tutorials anew, after the pages have changed.
import { fileURLToPath } from 'node:url';
import { chromium, type Page } from 'playwright';
import { DEMO_PASSWORD } from '../../backend/accounts';
import { FILMS } from '../../backend/demo/definitions/films';
import { startBackend } from '../../backend/server';
import { chromiumArgs, findChromium } from '../chromium.mjs';
import { build } from '../steps.mjs';
import { Recorder } from './Recorder';
import { SCENES } from './scenes';

const wanted = process.argv.slice(2);
await build();
const backend = await startBackend({ port: 0, dataDir: ':memory:', testMode: true, staticDir: 'dist' });
const browser = await chromium.launch({ executablePath: findChromium() ?? 'chromium', args: chromiumArgs });

for (const { id, name } of FILMS.filter((film) => !wanted.length || wanted.includes(film.id))) {
  const { page: path, play, size, view } = SCENES[id]!;
  await fetch(`${backend.url}__test/reset`, { method: 'POST' });
  const [width, height] = view;
  const context = await browser.newContext({ viewport: { width, height }, locale: 'zh-CN' });
  const page = await context.newPage();
  await signIn(page, backend.url + path);
  const recorder = new Recorder(page);
  await recorder.follow(page);
  await play(recorder);
  await recorder.write(browser, fileURLToPath(new URL(`../../backend/demo/films/${id}`, import.meta.url)), size);
  await context.close();
  console.log(name);
}
await browser.close();
await backend.close();

/** Before the film begins. */
async function signIn(page: Page, address: string): Promise<void> {
  await page.goto(address);
  const password = page.getByPlaceholder('请输入密码');
  await password.waitFor();
  await page.locator('input').first().fill('demo');
  await password.fill(DEMO_PASSWORD);
  for (const box of await page.getByRole('checkbox').all()) await box.check({ force: true });
  await page.getByRole('button', { name: /登\s*录/ }).click();
  await password.waitFor({ state: 'hidden' });
  await page.waitForTimeout(1500);
}
