/*
 * Checks bar profiles, combined profiles, fills and hardware, above all how their measures follow
 * from drawings and wiring lines. Small helpers build a bar with chosen line offsets, or a member
 * section that is put into the configuration. Several tests read a value, load a further record
 * and read again, because lookups have to notice records that arrive later.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { ProfileFillData } from '@edit/catalog/materials/ProfileFillData';
import { ProfileGauzeData } from '@edit/catalog/materials/ProfileGauzeData';
import { ProfileMetalData } from '@edit/catalog/materials/ProfileMetalData';
import { ProfileMetalPackData } from '@edit/catalog/materials/ProfileMetalPackData';
import { ProfileSectionData } from '@edit/catalog/materials/ProfileSectionData';
import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import { TechnicsUtil } from '@edit/catalog/materials/TechnicsUtil';
import type { DWConfig } from '@edit/framework/session/DWConfig';
import { catalogConfig } from '../catalogConfig';

let config: DWConfig;
beforeEach(() => void (config = catalogConfig()));

/**
 * Turns a short map such as { XQS: 0 } into the list of wiringcode and wiringoffset pairs that a
 * profile record holds.
 */
const lines = (offsets: Record<string, number>) =>
  Object.entries(offsets).map(([wiringcode, wiringoffset]) => ({ wiringcode, wiringoffset }));

/** A bar whose drawing covers x 5 to 65 and y 0 to 70. */
function bar(offsets: Record<string, number>): ProfileSectionData {
  const section = new ProfileSectionData({ id: '101', single: 1.236, wiring_sets: lines(offsets) });
  section.json = { polylines: [{ mun: 4, vertex: [5, 0, 65, 0, 65, 70, 5, 70] }] };
  return section;
}

describe('a bar profile', () => {
  test('weight, width between its lines, and colours of its own', () => {
    const section = bar({ XQS: 0, XZZ: 101 });
    // The weight 1.236 is rounded to 1.24. The width is the distance from XQS at 0 to XZZ at 101,
    // and it is 0 when one of the two lines is missing.
    expect([section.kgpm, section.land, bar({ XQS: 0 }).land]).toEqual([1.24, 101, 0]);
    expect(section).toMatchObject({ materialDefaultEnabled: false, materialADefaultEnabled: false });
    expect(new ProfileSectionData({ indoor_is_def_color: 2 })).toMatchObject({
      materialADefaultEnabled: true,
      materialBDefaultEnabled: false,
    });
  });

  test('keeps its drawing when the catalog is read again, and forgets lines that are gone', () => {
    const section = bar({ XQS: 0 });
    section.parse({ id: '101' });
    // The record read again has no wiring_sets, so the assists are emptied, but the outline came
    // through json and stays.
    expect([section.infos!.length, section.assists.length]).toEqual([1, 0]);
  });

  test('a drawing that is written again replaces the outlines', () => {
    const section = bar({});
    section.json = { polylines: [{ vertex: [0, 0, 10, 0, 10, 20] }], lines: [0, 0, 30, 0, 1, 2] };
    expect(section.infos).toHaveLength(2);
    // The polyline gives the height of 20 and the line reaching x 30 stretches the width from 10
    // to 30. Had the first outline stayed, the box would be 70 high.
    expect(section.bounds).toMatchObject({ x: 0, y: 0, width: 30, height: 20 });
  });
});

describe('a combined profile', () => {
  const member = (id: string): ProfileSectionData => {
    const section = new ProfileSectionData({ id });
    section.json = { polylines: [{ vertex: [0, 0, 40, 0, 40, 30, 0, 30] }] };
    // Registering the member is what loads it: the combined profile finds its members by id in
    // this collection.
    config.profile.sections.set(id, section);
    return section;
  };
  const combined = (): ProfileSectionData => {
    const section = new ProfileSectionData({ id: '101', is_combine: 1 });
    section.json = [
      { id: 161, color: 'A', x: 0, y: 0 },
      { id: '162', color: 'a', x: 7, y: 0, ro: 90 },
      { id: '161', color: 'B', x: 0, y: '50', xs: '-1' } as never, // some catalogs hold numbers as texts
    ];
    return section;
  };

  test('sorts its members by face', () => {
    // Ids become texts, and 161 is listed twice because it is placed twice. Faces are grouped
    // without regard to case, so 'A' and 'a' share one group.
    expect(combined()).toMatchObject({ childIDs: ['161', '162', '161'], groups: { a: ['161', '162'], b: ['161'] } });
  });

  test('places each loaded member by its own entry', () => {
    const section = combined();
    expect(section.toPreview()).toMatchObject({ children: [] });
    member('161');
    const { children } = section.toPreview() as { children: { id: string; layout: object }[] };
    // 162 is not loaded yet and is left out, while both placings of 161 appear with their own
    // values. The texts '50' and '-1' arrive as numbers.
    expect(children.map(({ layout }) => layout)).toEqual([
      { x: 0, y: 0, scaleX: 1, scaleY: 1, rotation: 0, color: 'A' },
      { x: 0, y: 50, scaleX: -1, scaleY: 1, rotation: 0, color: 'B' },
    ]);
    // The first 161 covers x 0 to 40 and y 0 to 30. The second is mirrored to x -40 to 0 and moved
    // to y 50 to 80, so together they measure 80 by 80.
    expect(section.bounds).toMatchObject({ x: -40, y: 0, width: 80, height: 80 });
    member('162'); // 40 by 30, turned a quarter to y -40
    // The bounds must be worked out anew after a member is loaded: the top moves to -40, and -40
    // to 80 makes a height of 120.
    expect(section.bounds).toMatchObject({ x: -40, y: -40, width: 80, height: 120 });
  });
});

describe('where a line of the profile lies', () => {
  // The profile spans 2 to 62. A reversed line mirrors its plain one within that span, so XFC lies
  // at 2 + 62 - 42 = 22, and the middle at 32.
  const all = { XQS: 2, XZZ: 62, XCR: 42, XJG: 45 };
  test.each<[string, Record<string, number>, string, number[], number]>([
    ['without lines the drawing counts', {}, 'XQS', [], 5],
    ['and its middle', {}, 'XZJ', [], 35],
    ['and its right side', {}, 'XCR', [], 65],
    ['or its left side for a reversed line', {}, 'XFC', [], 5],
    ['its own offset', all, 'XCR', [], 42],
    ['a reversed line mirrors the plain one', all, 'XFC', [], 22],
    ['unless it has an offset', { ...all, XFC: 30 }, 'XFC', [], 30],
    ['a mirrored edge reads the reversed line', all, 'XCR', [1, 1, 0, -1], 22],
    ['a mirrored profile', all, 'XQS', [-1], -2],
    ['its middle is never mirrored', all, 'XZJ', [-1], 32],
    ['turned a quarter, across becomes along', all, 'YZZ', [1, 1, 90], 65],
    ['the origin', all, 'XYD', [-1], 0],
  ])('%s', (_rule, offsets, code, placing, expected) => {
    // The placing values follow the code: the first mirrors the profile, the third turns it and
    // the fourth mirrors the edge. YZZ has no offset in the set, so after a quarter turn the
    // drawing's right side at 65 counts, not its height of 70.
    expect(ProfileUtil.retrieveOffset(bar(offsets), code, ...placing)).toBe(expected);
  });
});

test.each([
  ['a screen', { materieltype: 92 }, 2],
  ['glass', { materieltype: 91 }, 14],
  ['a stored thickness', { materieltype: 92, thickness: '16' }, 16],
])('thickness of %s', (_fill, raw, thickness) => {
  // A stored thickness wins over the default of the material type, and its text is turned into a
  // number.
  expect(new ProfileFillData(raw).thickness).toBe(thickness);
});

test('a price is read as text and as number, whichever comes first', () => {
  const metal = new ProfileMetalData({ price: 45 });
  // Price is read before and after univalent, so neither reading may change the stored value in a
  // way that spoils the other.
  expect([metal.price, metal.univalent, metal.price]).toEqual(['45', 45, '45']);
  expect(new ProfileGauzeData({ thickness: 36 })).toMatchObject({ interval: 36, thickness: 16 });
});

test('a hardware pack looks like its main item, also when that is loaded later', () => {
  const pack = new ProfileMetalPackData({ toptype: 5, accessories_id: '602', metal_ids: { id: '602', num: 2 } });
  // The main item is not loaded yet, so length and image are empty values. They must not be
  // remembered, because the same pack is asked again below.
  expect(pack).toMatchObject({ type: 6, length: 0, image: '' });
  config.profile.metals.set('602', new ProfileMetalData({ id: '602', model_l: '30', materiel_img: 'hinge.png' }));
  expect(pack).toMatchObject({ length: 30, image: 'hinge.png', metals: [{ num: 2 }] });
  expect(pack.metals![0]!.metal).toBe(pack.metalMain);
});

test('a technics keeps its first record', () => {
  const first = TechnicsUtil.cresateTechnics({ id: 431, codenum: '000' } as object);
  // The number 431 and the text '431' mean the same technics. The second call returns the object
  // made by the first and does not replace it.
  expect(TechnicsUtil.cresateTechnics({ id: '431' })).toBe(first);
  expect(first.toPreview()).toBeNull();
});
