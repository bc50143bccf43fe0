import { mkdtempSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build } from 'vite';
import { expect, test, vi } from 'vitest';
import { keepEarlier } from '../../tools/keepEarlier';
import config, { alias } from '../../vite.config';

test('a minified build keeps the names of classes, by which records are cloned and rebuilt', async () => {
  const entry = 'virtual:entry';
  const result = await build({
    configFile: false,
    logLevel: 'error',
    resolve: { alias },
    plugins: [
      {
        name: 'entry',
        resolveId: (id) => (id === entry ? id : null),
        load: (id) =>
          id === entry
            ? `import { VO } from '@edit/framework/records/VO';
               import { record } from '@edit/framework/records/record';
               class BarData extends record(VO, {}) {}
               export const names = [new VO(), new BarData(), new BarData().clone()].map((one) => one.className);`
            : null,
      },
    ],
    build: {
      write: false,
      rolldownOptions: {
        input: entry,
        output: { ...config.build!.rolldownOptions!.output, codeSplitting: false },
        preserveEntrySignatures: 'strict',
      },
    },
  });
  const { code } = (result as { output: { code: string }[] }).output[0]!;
  const { names } = (await import(`data:text/javascript,${encodeURIComponent(code)}`)) as { names: string[] };
  expect(names).toEqual(['VO', 'BarData', 'BarData']);
  expect(code).not.toContain('\n  '); // it was minified
});

test('scripts of earlier builds stay for four weeks after the build that replaced them, and nothing else does', async () => {
  const root = mkdtempSync(join(tmpdir(), 'builds-'));
  const DAY = 24 * 3600 * 1000;
  vi.useFakeTimers({ toFake: ['Date'], now: 0 });
  const make = async (day: number, page: string): Promise<string[]> => {
    vi.setSystemTime(day * DAY);
    writeFileSync(join(root, `${page}.html`), `<script type="module" src="./${page}.js"></script>`);
    writeFileSync(join(root, `${page}.js`), `console.log('${page}')`);
    const input = join(root, `${page}.html`);
    await build({
      configFile: false,
      logLevel: 'error',
      root,
      plugins: [keepEarlier()],
      build: { rolldownOptions: { input } },
    });
    const files = readdirSync(join(root, 'dist'), { recursive: true, encoding: 'utf8' });
    return files.filter((file) => /^\w.*\.\w+$/.test(file)).map((file) => file.replace(/assets.(\w+)-.*/, '$1'));
  };
  expect((await make(0, 'first')).sort()).toEqual(['first', 'first.html']);
  expect((await make(100, 'second')).sort()).toEqual(['first', 'second', 'second.html']);
  expect((await make(127, 'third')).sort()).toEqual(['first', 'second', 'third', 'third.html']);
  expect((await make(129, 'third')).sort()).toEqual(['second', 'third', 'third.html']);
  rmSync(root, { recursive: true });
});
