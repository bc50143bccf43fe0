/*
 * Checks how the edge material for an edge, a SapwoodData record, is chosen from a BomData, and
 * how its placement is read. What stands on the edge is faked by a spy on
 * PartUtil.retrieveSapwoodParts, so standing has to run before find. Records are called s0, s1 and
 * so on by their place in the series, and find returns that id.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { ProfileSectionData } from '@edit/catalog/materials/ProfileSectionData';
import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import { SapwoodData } from '@edit/catalog/materials/SapwoodData';
import { BomData } from '@edit/catalog/products/BomData';
import { ProductData } from '@edit/catalog/products/ProductData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { SapwoodUtil } from '@edit/document/profiles/SapwoodUtil';
import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import { catalogConfig } from '@tests/edit/catalog/catalogConfig';

const profiles: Record<string, ProfileSectionData> = {};

beforeEach(() => {
  const { profile } = catalogConfig();
  for (const id of ['12', '9', '121']) {
    profiles[id] = new ProfileSectionData({ id });
    profile.sections.set(id, profiles[id]);
  }
  // Registered under 900, the id by which the records below list the pane of glass.
  profile.glasses.set('900', ProfileUtil.createGlass());
});

/** What stands on the edge under test: bars by profile, and a pane of glass. */
function standing(...ids: string[]): void {
  const bars = ids.map((id, i) => ({ code: 'section_fan', number: `N${i}`, profile: profiles[id] }));
  vi.spyOn(PartUtil, 'retrieveSapwoodParts').mockReturnValue([...bars, { code: 'glass', number: 'BL' }] as never);
}

function series(...records: object[]): BomData {
  const bom = new BomData({ id: '11' });
  const common = { sapwoodtype: 2, mid_arr: ['900', '9', '12'] };
  // The fields of the record itself are spread last and so win over the common ones.
  bom.sapwoods = KeyedCollection.of(records.map((record, i) => new SapwoodData({ ...common, id: `s${i}`, ...record })));
  return bom;
}

const find = (bom: BomData | null, index = 0, product: ProductData | null = null, track = 1) =>
  SapwoodUtil.retrieveDataByEdge({ index } as never, bom, product, track)?.id;

describe('the edge material of an edge', () => {
  beforeEach(() => standing('12', '9'));

  test('is made for exactly the profiles that stand there, in any order', () => {
    // s0 lacks profile 9, s1 asks for 121 as well, and s2 has another sapwoodtype; s3 fits
    // although its ids come in another order.
    const bom = series({ mid_arr: ['12', '900'] }, { mid_arr: ['12', '9', '121', '900'] }, { sapwoodtype: 1 }, {});
    expect(find(bom)).toBe('s3');
    expect([find(bom, 0, null, 2), find(null)]).toEqual([undefined, undefined]);
    // A profile that stands twice has to be listed twice.
    standing('12', '12');
    expect(find(series({ mid_arr: ['12', '900'] }, { mid_arr: ['12', '900', '12'] }))).toBe('s1');
  });

  test('its product goes first, another product is never served', () => {
    const bom = series({ pro_id: '1102' }, {}, { pro_id: '1101' });
    expect(find(bom, 0, new ProductData({ id: '1101' }))).toBe('s2');
    expect(find(bom, 0, new ProductData({ id: '1201' }))).toBe('s1');
  });

  test('its position goes first, then position 0', () => {
    const at = (position: string) => ({ json_data: { position } });
    const bom = series(at('3'), at('0'), at('2'));
    expect([2, 1, 3].map((index) => find(bom, index))).toEqual(['s2', 's1', 's0']);
    // With neither its own position nor position 0 on offer, the edge still gets a record.
    expect(find(series(at('3'), at('2')), 1)).toBe('s1');
  });

  test('of several, the one that places the profiles by their numbers', () => {
    const placing = (...places: [string, string][]) => ({
      json_data: { tracksInfo: places.map(([id, partNo]) => ({ id, partNo })) },
    });
    // The first bar counts more than all that follow it.
    const bom = series(placing(['9', 'N1'], ['900', 'BL']), placing(['12', 'N0']), placing(['12', 'N9']));
    // s0 places two later pieces rightly, N1 and the glass, s1 only the first bar N0, and still s1
    // wins; s2 expects a number N9 that does not stand here.
    expect(find(bom)).toBe('s1');
  });
});

test('a placement is read by profile, and by number where the profile stands twice', () => {
  const sapwood = new SapwoodData({
    json_data: {
      position: '2',
      tracksInfo: [
        { id: 12, partNo: 'A', x: 4, xs: -1, color: 'B' },
        { id: '12', partNo: 'B', x: 7, ro: 90 },
      ],
    },
  });
  const profile = profiles['12']!;
  // The offset is multiplied by the last argument, so 4 becomes -4. Nothing is placed as C, so it
  // takes the first entry of the profile. The ids match whether they are stored as 12 or as '12'.
  expect(['A', 'B', 'C'].map((partNo) => SapwoodUtil.retrieveOffset(sapwood, profile, 'x', partNo, -1))).toEqual([
    -4, -7, -4,
  ]);
  expect(SapwoodUtil.retrieveScale(sapwood, profile, 'x', 'A')).toBe(-1);
  expect(SapwoodUtil.retrieveScale(sapwood, profile, 'x', 'B')).toBe(1);
  expect(SapwoodUtil.retrieveRotation(sapwood, profile, 'B')).toBe(90);
  expect(SapwoodUtil.retrieveColor(sapwood, profile, 'A')).toBe('b');
  expect(SapwoodUtil.retrieveScale(null, profile, 'y')).toBe(1);
  // Position 2 reverses the material, but without a record, or for a section_stick, nothing is
  // reversed.
  expect([SapwoodUtil.retrieveReverse(sapwood), SapwoodUtil.retrieveReverse(null)]).toEqual([-1, 1]);
  expect(SapwoodUtil.retrieveReverse(sapwood, { code: 'section_stick' } as never)).toBe(1);
});
