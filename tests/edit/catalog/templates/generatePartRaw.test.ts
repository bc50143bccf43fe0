import { beforeAll, expect, test } from 'vitest';
import { SchemeLeafData } from '@edit/catalog/schemes/SchemeLeafData';
import type { SchemePartData } from '@edit/catalog/schemes/SchemePartData';
import { TemplateUtil } from '@edit/catalog/templates/TemplateUtil';
import type { JsonMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { catalogConfig } from '../catalogConfig';

beforeAll(() => {
  catalogConfig();
  loadDemoCatalog();
});

const BASE = ['code', 'label', 'number', 'schemeType', 'schemeID'];
const SECTION = ['track', 'formulaOffset', 'joinBudget', 'millTenon', 'profileID', 'lapA', 'lapB', 'position'];
const METAL = [
  'type',
  'position',
  'orient',
  'rotation',
  'profileID',
  'trompil',
  'joinBudget',
  'bindNumber',
  'partType',
];
const FILL = ['split', 'track', 'offsetW', 'offsetH'];
const COUNTS = ['numTracks', 'numSplits', 'numGlasses', 'numYarns', 'numGauzes', 'numBrights', 'numActives'];

const scheme = (map: 'frames' | 'sticks' | 'leafs' | 'transfers' | 'bomCorners', id: string): SchemePartData =>
  DWConfig.instance.scheme[map].get(id)!;

test.each<[string, () => SchemePartData, string[], JsonMap]>([
  ['frame', () => scheme('frames', '1101101'), ['plateID', 'editTime'], { plateID: 'LA70K01', number: 'MZK' }],
  ['section_frame', () => scheme('frames', '1101101'), SECTION, { profileID: '101', position: 'K_0', millTenon: 1 }],
  ['section_frame_access', () => scheme('frames', '1101101'), SECTION, { profileID: '171', position: 'K_3' }],
  ['stick', () => scheme('sticks', '1101201'), ['plateID', 'editTime'], { number: 'ST' }],
  ['section_stick', () => scheme('sticks', '1101201'), SECTION, { profileID: '102', position: 'T_0' }],
  [
    'leaf',
    () => scheme('leafs', '1101316'),
    ['type', 'shape', ...COUNTS, 'hasTransfer', 'plateID', 'openPosition', 'plane_remark', 'editTime'],
    { type: '1', shape: 'square', numTracks: 2, numYarns: 1, hasTransfer: false, plane_remark: '' },
  ],
  [
    'fan',
    () => scheme('leafs', '1101316'),
    ['templateID', 'split', 'track', 'type', 'price', 'openMode', 'planformMode', 'actionMode'],
    { templateID: '110131611', split: '1', openMode: 201 },
  ],
  [
    'section_fan',
    () => scheme('leafs', '1101316'),
    [...SECTION, 'split', 'moveFollow'],
    { split: 1, moveFollow: true },
  ],
  ['section_batten', () => scheme('leafs', '1101316'), [...SECTION, 'split', 'moveFollow'], { profileID: '121' }],
  [
    'metal_fan',
    () => scheme('leafs', '1101311'),
    [...METAL, 'showOptList', 'split', 'track'],
    { profileID: '601', bindNumber: 'SZL', joinBudget: true, partType: 0, showOptList: true, position: 'S_2' },
  ],
  [
    'glass',
    () => scheme('leafs', '1101316'),
    [...FILL, 'glassID', 'numLayers', 'thickness', 'technicsID', 'layers'],
    { glassID: '421', numLayers: 2, thickness: 22, technicsID: '431' },
  ],
  ['yarn', () => scheme('leafs', '1101316'), [...FILL, 'profileID'], { profileID: '441', track: 2 }],
  ['gauze', () => scheme('leafs', '1101317'), [...FILL, 'profileID'], { profileID: '451', offsetW: '' }],
  ['transfer', () => scheme('transfers', '11401'), ['track'], { track: 1 }],
  ['section_transfer', () => scheme('transfers', '11401'), SECTION, { profileID: '131', track: 1 }],
  [
    'corner',
    () => scheme('bomCorners', '711'),
    ['plateID', 'multiColor', 'lock', 'angle', 'length', 'width', 'brandID', 'bomID'],
    { multiColor: true, lock: 2, angle: 90, bomID: '11', brandID: '10', plateID: '' },
  ],
  ['section_corner', () => scheme('bomCorners', '711'), SECTION, { profileID: '141', position: 'K_0' }],
])('a new %s starts with its described keys', (code, from, keys, values) => {
  const raw = from()
    .templates.find((template) => template.code === code)!
    .generatePartRaw();
  expect(Object.keys(raw).sort()).toEqual([...BASE, ...keys].sort());
  expect(raw).toMatchObject(values);
});

test('a glass whose scheme is not loaded leaves the choice open', () => {
  const leaf = new SchemeLeafData({ id: 'L' });
  const glass = TemplateUtil.createPart({ id: '999', mpart_id: 'BL', leaf_order: 1, tracks_order: 1 }, leaf)!;
  expect(Object.keys(glass.generatePartRaw()).sort()).toEqual([...BASE, ...FILL].sort());
});

test('a glass is processed as its make-up says, also while the processing isn’t loaded', () => {
  const glass = scheme('leafs', '1101316').templates.find(({ code }) => code === 'glass')!;
  const { technics } = DWConfig.instance.profile;
  const processing = technics.get('431')!;
  technics.delete('431');
  const raw = glass.generatePartRaw();
  technics.set('431', processing);
  expect(raw.technicsID).toBe('431');
});
