import { build } from 'vite';
import { expect, test } from 'vitest';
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
