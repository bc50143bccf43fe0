/*
 * Tests the demo store as data, without a server. One store is built at the start and shared;
 * broken derives a copy with one wrong value, which checkStore must refuse in words that name the
 * place. Further tests recompute sizes from the edge materials, compare drawings with the sizes of
 * their profiles and look at the first bytes of the files. Because the store is shared, no test
 * may change it in place.
 */
import { describe, expect, test } from 'vitest';
import { withAddresses } from '../../../backend/demo/addresses';
import { checkStore } from '../../../backend/demo/checks/checkStore';
import { buildDemoStore, type DemoRecord, type DemoStore } from '../../../backend/demo/DemoStore';

const demo = buildDemoStore();

/**
 * Names of the tables that are lists of records. Other members, such as the map of files, drop out
 * as never, so a place can't point into them.
 */
type Table = { [K in keyof DemoStore]: DemoStore[K] extends readonly DemoRecord[] ? K : never }[keyof DemoStore];

/** The store with one value changed; the place is a table, the record's id and a path such as "fans.0.leaf_type". */
function broken(place: string, value: unknown): DemoStore {
  // Spaces separate the three parts, so neither an id nor a path may contain one.
  const [table, id, path] = place.split(' ') as [Table, string, string];
  // Only the table that changes is copied, deeply; the other tables are shared with the original
  // store.
  const records = structuredClone(demo[table]) as Record<string, unknown>[];
  const keys = path.split('.');
  const last = keys.pop()!;
  const record = records.find((item) => item.id === id);
  // Walks to the object that holds the last key. For "fans.0.fill.option_ids" that is the fill of
  // the first fan, where option_ids is then replaced. A wrong id or an unknown step throws a
  // TypeError, whose words don't match what the tests expect.
  const owner = keys.reduce<any>((item, key) => item[key], record);
  owner[last] = value;
  return { ...demo, [table]: records };
}

test('the store is the same at every start', () => {
  expect(buildDemoStore().revision).toBe(demo.revision);
  // The files are taken out of the comparison on both sides; the other members must be equal in
  // content.
  expect({ ...buildDemoStore(), files: null }).toEqual({ ...demo, files: null });
});

// Each row gives a place, a wrong value and the words of the error. Most patterns ask for the
// record as well as the value, so an error about something else doesn't pass. Paths count from 0
// but messages about layers from 1: layers.1 is reported as layer 2.
test.each<[string, unknown, RegExp]>([
  ['frames 1101101 positions.0.parts.0.default_profile_id', '199', /1101101 K_0.*199/],
  ['mullions 1101201 parts.0.expressions.0.statement', '(CLCD>1)?198:DEF', /1101201.*198/],
  ['frames 1101104 positions.5.parts.0.lap_b.position_code', 'K_7', /1101104 KZL K_5/],
  ['frames 1101101 frame_img', 'data/upload/demo/x.png', /1101101.*x\.png/],
  ['leaves 1101301 fans.0.fill.option_ids', '421,441', /sash 110130111.*441/],
  ['leaves 1201321 fans.0.fill.option_ids', '423,422', /sash 120132111.*422/],
  ['leaves 1201321 fans.2.tracks_order', 2, /leaf 1201321/],
  // A bar that no edge material knows there.
  ['leaves 1101311 fans.0.parts.0.default_profile_id', '114', /110131111 S_0.*101\+114/],
  ['mullions 1201202 stick_name', '横档', /product 1201.*横梃/],
  ['sections 172 id', '1720', /profile 1720/],
  ['packs 651 metal_ids.0.id', '699', /packs 651.*699/],
  ['glassSchemes 421 layers.1.default_glass_id', '412', /421.*layer 2/],
  ['glassSchemes 422 hollowThickness', '6A', /glass scheme 422/],
  ['orderOptions 11603 param_list', '扣板40,扣板80', /11603.*扣板80/],
  ['orderOptions 11606 formula', "bzsm=='无'?'无':'有'", /11606.*bzsm/],
  ['products 1101 pro_name', '', /1101 pro_name/],
  ['customers 801 area_id', '20101', /周雅琴/],
])('a wrong %s is found and named', (place, value, words) => {
  expect(() => checkStore(broken(place, value))).toThrow(words);
});

test.each([
  ['a name without a value', 'sgwth', /sgwth/],
  ['a name of another kind of part', 'zsprc*2', /zsprc/],
  ['an assignment for a comparison', 'kxz=1', /"="/],
])('a price formula with %s is refused', (_fault, price, words) => {
  // Replaces the formula of every price item of type K and leaves the others, so the fault in the
  // formula is the one new thing that can be refused.
  const priceItems = demo.priceItems.map((item) => (item.type === 'K' ? { ...item, price } : item));
  expect(() => checkStore({ ...demo, priceItems })).toThrow(words);
});

/**
 * Sizes as an order has them, from the records alone. An opening runs between start lines of bars: what stands there
 * keeps the distance that the edge material gives.
 */
describe('edge materials give the right sizes', () => {
  // Finds the edge material by series, track and the exact list of profiles, then gives the x at
  // which the profile "of" starts. Lists are compared as joined text, so their order counts:
  // 101,121,900 is not 121,101,900. A combination that doesn't exist throws.
  const distance = (series: string, track: number, profiles: string[], of: string): number => {
    const record = demo.edgeMaterials.find((item) => {
      const { tracks_order } = item.json_data as { tracks_order: number };
      return item.sys_id === series && tracks_order === track && String(item.mid_arr) === String(profiles);
    });
    const { tracksInfo } = record!.json_data as { tracksInfo: { id: string; x: number }[] };
    return tracksInfo.find(({ id }) => id === of)!.x;
  };

  test('casement window of 1500 x 1200, a mullion of 72 mm centred at 600', () => {
    // Half of 72 on both sides of 600: the mullion runs from 564 to 636.
    const [mullionRight, mullionLeft] = [600 + 36, 600 - 36];
    const fixed = (bar: string, of: string): number => distance('11', 1, [bar, '121', '900'], of);
    const opening = (bar: string, of: string): number => distance('11', 1, [bar, '111', '121', '900'], of);

    // A mullion's start line lies on its far side.
    expect(mullionRight - fixed('102', '900') - fixed('101', '900')).toBe(530);
    // The frame keeps 900 at a distance of 47, and 1200 - 2 * 47 = 1106. In the width above, 636 -
    // 59 - 47 = 530: the fill ends at 577, which is 13 past the near side of the mullion at 564.
    expect(1200 - 2 * fixed('101', '900')).toBe(1106);
    // With a sash the distances are 34 at the frame and 46 from the mullion's far side, here 564:
    // 1500 - 34 - (564 + 46) = 856. Its height is 1200 - 2 * 34 = 1132. What it holds lies further
    // in, at 83 and 95, which gives 758 x 1034.
    expect(1500 - opening('101', '111') - (mullionLeft + opening('102', '111'))).toBe(856);
    expect(1200 - 2 * opening('101', '111')).toBe(1132);
    expect(1500 - opening('101', '900') - (mullionLeft + opening('102', '900'))).toBe(758);
    expect(1200 - 2 * opening('101', '900')).toBe(1034);
  });

  test('two sliding panels in 1800 x 1400', () => {
    const outer = (of: string): number => distance('12', 1, ['201', '211', '900'], of);
    const inner = (of: string): number => distance('12', 1, ['212', '900'], of);
    expect(1400 - 2 * outer('211')).toBe(1344);
    // 900 is half the width. The outer distance is 28 and the inner one is -24, so the panel
    // reaches 24 past the middle and overlaps the other: 900 + 24 - 28 = 896.
    expect(900 - inner('212') - outer('211')).toBe(896);
    expect([900 - inner('900') - outer('900'), 1400 - 2 * outer('900')]).toEqual([816, 1256]);
  });
});

test('drawings fill the size of their profile', () => {
  const points = (id: string): number[] => {
    const section = demo.sections.find((item) => item.id === id)!;
    // A combined profile has no drawing of its own here: its points are those of its members,
    // which share one system of coordinates.
    if (section.mids) return (section.mids as string[]).flatMap(points);
    const drawing = JSON.parse(Buffer.from(demo.files.get(section.json_file as string)!.body).toString());
    return drawing.polylines.flatMap(({ vertex }: { vertex: number[] }) => vertex);
  };
  const extent = (values: number[]): number => Math.max(...values) - Math.min(...values);
  for (const { id, materiel_w, materiel_h } of demo.sections) {
    const all = points(id as string);
    // Points are stored flat as x, y, x, y, so even places give the width and odd ones the height.
    const size = [extent(all.filter((_, i) => i % 2 === 0)), extent(all.filter((_, i) => i % 2 === 1))];
    expect([id, ...size]).toEqual([id, materiel_w, materiel_h]);
  }
});

test('every file has content of its type', () => {
  const heads: Record<string, string> = {
    'image/png': '89504e47',
    'image/jpeg': 'ffd8ff',
    'application/json': '7b',
    'model/gltf-binary': '676c5446',
    'application/zip': '504b0304',
    'text/plain; charset=utf-8': '7b', // movements of a model
    'video/mp4': '000000', // length of the first box
    'image/vnd.dxf': '300a53', // group 0: a section begins
  };
  for (const [path, { type, body }] of demo.files)
    expect([path, Buffer.from(body.subarray(0, 4)).toString('hex')]).toEqual([
      path,
      expect.stringMatching(new RegExp(`^${heads[type]}`)),
    ]);
}, 30_000);

test('replies name files and the server itself by full addresses', () => {
  const base = 'http://192.168.1.5:8080/';
  const [frame] = withAddresses(demo.frames, base);
  expect(frame!.frame_img).toBe(`${base}data/upload/demo/frame/LA70K01.png`);
  expect(withAddresses(demo.prints, base)[0]!.domain).toBe('http://192.168.1.5:8080');
  // The records handed in must stay without addresses, since the same store can be asked under
  // different ones.
  expect(demo.frames[0]!.frame_img).not.toContain('http');
});
