import { beforeEach, expect, test } from 'vitest';
import { ProfileGlassData } from '@edit/catalog/materials/ProfileGlassData';
import { TechnicsData } from '@edit/catalog/materials/TechnicsData';
import { BomData } from '@edit/catalog/products/BomData';
import { SchemeGlassData } from '@edit/catalog/schemes/SchemeGlassData';
import { GlassUtil } from '@edit/document/fills/GlassUtil';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { JsonMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { addArea, addPart, openPlan } from '../parts/openPlan';

beforeEach(() => {
  openPlan();
  const { glasses, technics } = DWConfig.instance.profile;
  for (const id of ['5', '6', '8']) glasses.set(id, new ProfileGlassData({ id, boliname: id }));
  technics.set('1', new TechnicsData({ id: '1', codenum: '001', technics_name: 'T' }));
  technics.set('2', new TechnicsData({ id: '2', codenum: '000', technics_name: '无' }));
});

function makeUp(raw: JsonMap): void {
  const glass = new SchemeGlassData({ id: 'G', default_technics_id: '2', layers: [{ default_glass_id: '5' }], ...raw });
  DWConfig.instance.scheme.glasses.set('G', glass);
}

const glassOf = (...panes: string[]): JsonMap => ({
  code: 'glass',
  glassID: 'G',
  layers: panes.map((profileID, i) => ({ index: i + 1, profileID })),
});

test.each([
  ['one gap for all', '12A', ['5', '6', '8'], '1', '5+12A+6+12A+8(T)'],
  ['a gap for each', '12A,9A', ['5', '6', '8'], '2', '5+12A+6+9A+8'],
  ['no gap named', '', ['5', '6'], '', '5+0A+6'],
  ['a gap without a name', '12A, ', ['5', '6', '8'], '', '5+12A+6+ 8'],
  ['an unknown pane', '12A', ['5', '?'], '', '5+12A+空'],
  ['no panes', '12A', [], '1', '空'],
])('%s', (_case, hollowThickness, panes, technicsID, label) => {
  makeUp({ hollowThickness });
  expect(GlassUtil.createGlassLabel(addPart({ ...glassOf(...panes), technicsID }))).toBe(label);
});

test('a series may name only glasses that differ from its defaults', () => {
  makeUp({});
  const glass = addPart<PartGlassData>({ ...glassOf('5'), technicsID: '2' });
  glass.bom = new BomData({ id: '1', is_boliSolutionsName: 3 });
  expect(GlassUtil.createGlassLabel(glass, true)).toBe('5'); // without a template there are no defaults
  Object.defineProperty(glass, 'template', { value: { glassDefault: glass.glass } });
  expect(GlassUtil.createGlassLabel(glass, true)).toBe('');
  glass.layers![0]!.profileID = '6';
  expect(GlassUtil.createGlassLabel(glass, true)).toBe('6');
});

test('make-ups for the size of the fill come first, those for other sizes not at all', () => {
  addArea('a', 1000, 1200);
  addPart({ id: 'fan', code: 'fan', autofitGlass: true });
  const glass = addPart<PartGlassData>({ code: 'glass', parentID: 'fan', areaID: 'a' });
  const sizes = [{ min_fit_area: 0.5, max_fit_area: 1 }, {}, { min_fit_area: 1, max_fit_area: 1.2 }];
  const optionGlasses = sizes.map((size, i) => new SchemeGlassData({ id: String(i + 1), ...size }));
  Object.defineProperty(glass, 'template', { value: { optionGlasses } });
  expect(glass.optionGlassesAutofit!.map(({ id }) => id)).toEqual(['3', '2']);
});

test('names what is special about a shape', () => {
  addArea('a', 1000, 1200);
  const glass = addPart<PartGlassData>({ code: 'glass', areaID: 'a' });
  expect([GlassUtil.judgeGlassType(null), GlassUtil.judgeGlassType(glass)]).toEqual(['矩形', '矩形']);
  glass.area!.vertexes[2]!.x = 900;
  expect(GlassUtil.judgeGlassType(glass)).toBe('异形');
});
