import { posix } from 'node:path';
import { expect, test } from 'vitest';
import { findFaults } from '../../tools/check/findFaults';
import { findStrays } from '../../tools/check/findStrays';

const { join, relative } = posix;

/** The faults of a small tree of editor files, as "file:line" with their remedy. */
function faultsOf(files: Record<string, string>, find = findFaults): string[] {
  const texts = new Map(Object.entries(files).map(([file, text]) => [join('src/static/edit', file), text]));
  return find(texts).map(({ file, line, text }) => `${relative('src/static/edit', file)}:${line} ${text}`);
}

const VO = { 'framework/records/VO.ts': 'export class VO {}' };

test.each([
  ['src/static/edit/views/A.ts', ['./B', '../geometry/A', '@shared/people/A', '@phone/platform/A', 'pixi.js']],
  ['src/static/edit/geometry/A.ts', ['../views/A'], 'views/A, which stands on a higher floor'],
  ['src/static/edit/dialogs/A.ts', ['@phone/comm/A'], 'src/comm/A, which belongs to another program'],
  ['src/static/edit/setup.ts', ['./shell/A', '@phone/main'], 'src/main, which belongs to another program'],
  ['src/shared/people/A.ts', ['@edit/codes/A', '@edit/catalog/A'], 'catalog/A, which stands on a higher floor'],
  ['src/comm/A.ts', ['../store/A', '../components/A'], 'src/components/A, which stands on a higher floor'],
  ['src/pages/home/A.ts', ['@phone/components/A', '@edit/kit/A'], 'kit/A, which belongs to another program'],
  ['backend/state/A.ts', ['../calls/A', '../http/A'], 'backend/http/A, which stands on a higher floor'],
  ['backend/http/A.ts', ['../../src/shared/A', '../../src/comm/A'], 'src/comm/A, which belongs to another program'],
])('%s imports from its own floor or a lower one, and from no other program', (file, paths, refused?: string) => {
  const importAll = (word: string): Map<string, string> =>
    new Map([[file, paths.map((path) => `${word} {} from '${path}';`).join('\n')]]);
  const fault = refused && { file, line: paths.length, text: expect.stringContaining(refused) as string };
  expect(findFaults(importAll('export'))).toEqual(fault ? [fault] : []);
  expect(findFaults(importAll('export type'))).toEqual([]);
});

test.each([
  ['itself', "import { Graphics } from 'pixi.js';\nexport const draw = () => Graphics;"],
  ['through a view', "import { View } from '@edit/views/View';\nexport const draw = () => View;"],
])('a command needs no screen: %s', (_how, command) => {
  const faults = faultsOf({
    'views/DrawCommand.ts': command,
    'views/View.ts': "import Panel from './Panel.vue';\nexport const View = () => Panel;",
    'views/Panel.vue': "<script setup>\nimport * as THREE from 'three/webgpu';\nTHREE;\n</script>",
  });
  expect(faults).toEqual([expect.stringMatching(/^views\/DrawCommand\.ts:1 this file loads without a screen/)]);
});

test('a page beside the editor shares surfaces with it, and loads nothing else', () => {
  const files = {
    'preview/PageUtil.ts':
      "import { Box3 } from 'three';\nimport { dress } from '@edit/model3d/surfaces/dress';\nexport const f = () => dress(Box3);",
    'model3d/surfaces/dress.ts': 'export const dress = (it: unknown) => it;',
    'framework/A.ts': 'export const a = 1;',
  };
  expect(faultsOf(files)).toEqual([]);
  files['model3d/surfaces/dress.ts'] =
    "import { a } from '@edit/framework/A';\nexport const dress = (it: unknown) => [it, a];";
  expect(faultsOf(files)).toEqual([expect.stringContaining('model3d/surfaces/dress.ts:1 the page "preview" loads')]);
});

test('what is loaded on demand may need a screen', () => {
  expect(faultsOf({ 'geometry/A.ts': "export const draw = async () => (await import('three')).Mesh;" })).toEqual([]);
});

test('the imports of a base never lead back to its class', () => {
  const files = {
    'document/Part.ts': "import { find } from './find';\nexport class Part { get owner() { return find(); } }",
    'document/find.ts': "import { Bar } from './Bar';\nexport const find = () => new Bar();",
    'document/Bar.ts': "import { Part } from './Part';\nexport class Bar extends Part {}",
  };
  expect(faultsOf(files)).toEqual([
    expect.stringMatching(
      /^document\/Bar\.ts:2 needs Part .* document\/Part\.ts → document\/find\.ts → document\/Bar\.ts/,
    ),
  ]);
  files['document/find.ts'] = "import type { Bar } from './Bar';\nexport const find = (): Bar | null => null;";
  expect(faultsOf(files)).toEqual([]);
});

test('utilities may call each other, but not while they load', () => {
  const files = {
    'geometry/AUtil.ts': "import { BUtil } from './BUtil';\nexport class AUtil { static a() { return BUtil.b(); } }",
    'geometry/BUtil.ts': "import { AUtil } from './AUtil';\nexport class BUtil { static b() { return AUtil; } }",
  };
  expect(faultsOf(files)).toEqual([]);
  files['geometry/BUtil.ts'] = "import { AUtil } from './AUtil';\nexport class BUtil {\n  static all = [AUtil.a()];\n}";
  expect(faultsOf(files)).toEqual([expect.stringContaining('geometry/BUtil.ts:3 needs AUtil')]);
});

test('records set their fields in __initProp', () => {
  expect(
    faultsOf({
      ...VO,
      'document/record.ts': 'export const record = (Base, rows) => class extends Base {};',
      'document/PartData.ts':
        "import { VO } from '@edit/framework/records/VO';\nimport { record } from './record';\n" +
        'const Base = record(VO, {});\nexport class PartData extends Base {\n  declare shown: boolean;\n  static count = 0;\n}',
      'document/BarData.ts':
        "import { PartData } from './PartData';\nexport class BarData extends PartData {\n  marked = false;\n  name?: string;\n}",
      'document/Plan.ts': 'export class Plan {\n  parts = [];\n}',
    }),
  ).toEqual([
    expect.stringMatching(/^document\/BarData\.ts:3 BarData\.marked .*declare.*__initProp/),
    expect.stringMatching(/^document\/BarData\.ts:4 BarData\.name /),
  ]);
});

test('calls that the oldest browsers lack are refused', () => {
  const calls = ['URL.canParse(text)', 'list.toSorted()', 'new URLSearchParams(text).size', 'query.size'];
  const text = [...calls, 'new Set(list).size', 'list.sort()'].join('\n');
  expect(faultsOf({ 'geometry/A.ts': text })).toEqual(
    calls.map((_, i) => expect.stringMatching(`^geometry/A.ts:${i + 1} browsers`) as string),
  );
});

test('what nothing needs stands in spare, and nothing else does', () => {
  const files = {
    'index.html': '<script type="module" src="./main.ts"></script>',
    'main.ts': "import './page.css';\nconst pages = import.meta.glob('./shell/*/*.vue');",
    'page.css': "@import url('./kit/kit.css');",
    'kit/kit.css': '',
    'shell/pages/Home.vue': "<script setup>\nconst open = () => import('@edit/views/View');\n</script>",
    'views/View.ts': "import type { Part } from '../document/Part';",
    'document/Part.ts': 'export interface Part {}',
    'spare/views/Old.ts': "import './Older';",
    'spare/views/Older.ts': '',
    '../../../bench/parts.ts': "import { startEditor } from '@tests/fixtures/startEditor';",
    '../../../tests/fixtures/startEditor.ts': "import { setup } from '@edit/setup';",
    'setup.ts': '',
    '../../pages/PAGES.ts': "export const PAGES = { 'pages/home/home': {} };",
    '../../pages/home/home.vue': '',
  };
  expect(faultsOf(files, findStrays)).toEqual([]);
  files['views/View.ts'] = "\nimport { Old } from '@edit/spare/views/Old';";
  files['../../pages/PAGES.ts'] = 'export const PAGES = {};';
  expect(faultsOf(files, findStrays)).toEqual([
    expect.stringMatching(/^views\/View\.ts:2 needs spare\/views\/Old\.ts: move/),
    expect.stringMatching(/^spare\/views\/Old\.ts:1 needs spare\/views\/Older\.ts/),
    expect.stringMatching(/^document\/Part\.ts:1 no page, .* spare\/document\//),
    '../../pages/home/home.vue:1 nobody can open this screen: name it in src/pages/PAGES.ts.',
  ]);
});
