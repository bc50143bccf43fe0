/*
 * Signs in to a real back end and loads the demo catalog from the brands down to single profiles,
 * panes and hardware. loadAll gathers records in shared lists as it goes, named picks the ids out
 * of them, and follow asks for those ids and notes the ones that don't come. The order of the
 * steps matters: schemes, profiles and quoted lines must be complete before the ids in them are
 * followed. The tests then check the missing ids, fetch the files that the records name and
 * measure the time of a whole pass. One back end serves them all, from beforeAll to afterAll.
 */
import { cpuTime } from '@tests/fixtures/cpuTime';
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import type { RunningBackend } from '../../backend/server';
import { Client, type Fields, startForTest } from './client';

type Rec = Record<string, any>;

let backend: RunningBackend;
beforeAll(async () => (backend = await startForTest()));
afterAll(() => backend.close());

/** Every value that stands under one of the keys, at any depth. */
function named(records: unknown, ...keys: string[]): string[] {
  // A set keeps an id once however many records name it. The order of first appearance stays, and
  // follow relies on it when it compares the order of the reply.
  const found = new Set<string>();
  const walk = (value: unknown, key = ''): void => {
    // Items of an array inherit the key of the array, while fields of an object bring their own.
    // So both { mids: ['101', '102'] } and { mids: '101,102' } give 101 and 102 for "mids". Empty
    // parts and "0" name no record and are dropped.
    if (Array.isArray(value)) for (const item of value) walk(item, key);
    else if (value !== null && typeof value === 'object')
      for (const [name, item] of Object.entries(value)) walk(item, name);
    else if (keys.includes(key)) for (const id of String(value).split(',')) if (id && id !== '0') found.add(id);
  };
  walk(records);
  return [...found];
}

/** Loads what the editor loads from its start to a calculated window of any series, and follows every id on its way. */
async function loadAll(client: Client): Promise<{ records: number; files: string[]; missing: string[] }> {
  const all: Rec[] = [];
  const missing: string[] = [];
  const load = async (call: string, fields: Fields = {}): Promise<Rec[]> => {
    // The large page size asks for everything at once; a call can still replace it through its own
    // fields.
    const { code, datas } = await client.call(call, { pageSize: 6666666, ...fields });
    expect(code, call).toBe(200);
    // Replies come in three shapes: a bare array, an object with a list, or a single record, which
    // becomes a list of one. Each ends up in "all", where the file addresses are looked for at the
    // end.
    const list = (Array.isArray(datas) ? datas : (datas.list ?? [datas])) as Rec[];
    all.push(...list);
    return list;
  };
  /** Asks for records by their ids, and notes those that don't come. */
  const follow = async (call: string, field: string, ids: string[], fields: Fields = {}): Promise<Rec[]> => {
    // Nothing is asked without ids, so an empty list can't count as an error or as a request for
    // everything.
    if (ids.length === 0) return [];
    const list = await load(call, { ...fields, [field]: ids.join(',') });
    const found = list.map((record) => String(record.id));
    missing.push(...ids.filter((id) => !found.includes(id)).map((id) => `${call} ${id}`));
    // Absent ids are only noted here, so that the test can report all of them together. Those that
    // came must stand in the order asked for: for 3,1,2 without 1, the reply has to be 3,2. An id
    // asked for twice would have to come twice, which is why callers that join several lists
    // remove duplicates first.
    expect(found, `${call} keeps the order`).toEqual(ids.filter((id) => found.includes(id)));
    return list;
  };

  for (const call of ['productsys/refreshTime', 'area/get_allarea', 'sysval/detect', 'setting/list'])
    await load(`erp ${call}`);
  for (const call of ['member_index/index', 'store/getone', 'printinfo/getlist']) await load(`platform ${call}`);
  await load('erp basic_formType/getlist', { id: 1, sid: 7 });
  const brands = await load('erp brands/search', { run_mode: 'cvn', type: 2 });
  const series = brands.flatMap((brand) => brand.productsys as Rec[]);
  const products = series.flatMap((one) => one.products as Rec[]);
  // Fixed counts keep the loops below from passing just because they have nothing to go through.
  expect([brands.length, series.length, products.length]).toEqual([1, 2, 3]);

  const schemes: Rec[] = [];
  const profiles: Rec[] = [];
  const quoted: Rec[] = [];
  for (const { id: sys_id } of series) {
    const colours = await load('erp syscolor/syslist', { sys_id });
    expect(colours.some((colour) => colour.type === '1' && colour.is_default === '2')).toBe(true);
    await follow('erp color/searlist', 'ids', named(colours, 'color_id'));
    for (const call of ['order_options/list', 'package/list', 'systurn/packageList'])
      await load(`erp ${call}`, { sys_id });

    const corners = await load('erp systurn/alllist', { sys_id });
    schemes.push(...corners);
    // Corner schemes are asked for under two sorts of ids: the turn_id values found in them and
    // their own record ids. Each of these must have order options.
    for (const turn_id of named(corners, 'turn_id').concat(corners.map(({ id }) => id as string))) {
      expect(await load('erp turn_order_options/list', { turn_id })).not.toHaveLength(0);
      quoted.push(...(await load('erp turn_calculation/list', { turn_id })));
    }
    for (const type of ['K', 'T', 'ZS', 'D', 'S']) {
      await load('erp sysoffer/list', { sys_id, type });
      await load('erp object_limit/list', { sys_id, type });
    }
    for (const kind of ['frame', 'stick', 'leafall', 'transfer'])
      quoted.push(...(await load(`erp ${kind}_calculation/list`, { sys_id })));
    for (const leaf_type of [0, 1])
      quoted.push(...(await load('erp leafsingle_calculation/list', { sys_id, leaf_type })));

    profiles.push(...(await load('erp sysmaterials/list', { sys_id })));
    profiles.push(...(await load('erp sapwood/getall', { sys_id })), ...(await load('erp systurn/getall', { sys_id })));
  }
  for (const { id: pro_id } of products) {
    for (const call of ['frameinfo/alllist', 'stickinfo/alllist', 'leafall/leafallinfo']) {
      const list = await load(`erp ${call}`, { pro_id, ispublish: 1 });
      expect(list, `${call} of ${pro_id}`).not.toHaveLength(0);
      schemes.push(...list);
    }
  }
  // Schemes named by conver_id join the others, so their fans count when slots and fills are
  // collected below. This happens once: a conver_id inside the added records is not followed
  // further.
  schemes.push(...(await follow('erp transferinfo/alllist', 'ids', named(schemes, 'conver_id'))));

  const slots = schemes.flatMap((leaf) => ((leaf.fans ?? []) as Rec[]).flatMap((fan) => fan.metals as Rec[]));
  // The type of a slot decides what its metal ids mean: with type 2 they are ids of packs,
  // otherwise of single items. Number() accepts the type as text or as a number.
  const isPack = (slot: Rec): boolean => Number(slot.type) === 2;
  const packs = await follow(
    'erp materiel_packet/getmall',
    'ids',
    named(slots.filter(isPack), 'default_metal_id', 'option_metal_ids'),
  );
  // Single items come from four places: slots that take no pack, accessories of packs, contents of
  // packs, and quoted lines of material type 5. Only the metal_ids of a pack are searched for
  // "id", since the whole record would add the pack's own id as an item.
  const items = [
    ...named(
      slots.filter((slot) => !isPack(slot)),
      'default_metal_id',
      'option_metal_ids',
    ),
    ...named(packs, 'accessories_id'),
    ...named(
      packs.map((pack) => pack.metal_ids as Rec[]),
      'id',
    ),
    ...named(
      quoted.filter((line) => Number(line.formula_materialtype) === 5),
      'materiel_id',
    ),
  ];
  const hardware = await follow('erp metal/list', 'mids', [...new Set(items)]);
  await follow('platform modelshow/datainfo', 'mz_id', named(hardware, 'model_z_id'));

  const fans = schemes.flatMap((leaf) => (leaf.fans ?? []) as Rec[]);
  // Ids of the fills of all fans with one of the given leaf types. The type decides which call
  // knows the ids: 0 and 1 lead to glass schemes, 3 to glass and 5 to guards.
  const fills = (...types: number[]): string[] =>
    named(
      fans.filter((fan) => types.includes(Number(fan.leaf_type))).map((fan) => fan.fill as Rec),
      'default_id',
      'option_ids',
    );
  const glass = await follow('erp leafsingle_boli/sysgetall', 'ids', fills(0, 1));
  await follow('erp glass/list', 'ids', named(glass, 'default_glass_id', 'option_glass_ids'), {
    materieltype: 91,
    is_use: 1,
  });
  await follow('erp glassType/list', 'ids', named(glass, 'default_technics_id', 'option_technics_ids'));
  await follow('erp glass/list', 'ids', fills(3));
  await follow('erp guard/list', 'ids', fills(5));

  // Placeholders of the fills, which are no profiles.
  const isBar = (id: string): boolean => Number(id) < 900;
  // Quoted lines count here with material types 1 and 2, while type 5 went to the hardware. Of the
  // ids 121 and 900, isBar keeps the first and drops the second.
  const bars = [
    ...named(schemes, 'default_profile_id'),
    ...named(profiles, 'mids', 'mid_arr'),
    ...named(
      quoted.filter((line) => [1, 2].includes(Number(line.formula_materialtype))),
      'materiel_id',
    ),
  ].filter(isBar);
  const sections = await follow('erp materiel/list', 'ids', [...new Set(bars)], { mtype: 0, ignore_dit: 1 });
  const combined = sections.filter((section) => section.is_combine === 1).map((section) => String(section.id));
  // This reply is an object with the combined profiles as keys, not a list of records, so it is
  // compared by its keys instead of going through follow. Both sides are sorted because the order
  // of the keys means nothing here.
  const members = (await client.call('erp materiel_combine/getJson', { id: combined.join(',') })).datas as Rec;
  expect(Object.keys(members).sort()).toEqual(combined.sort());

  // Searching the JSON text finds addresses at any depth. One counts only if an extension ends the
  // string, so the bare address of a server is left out. Without a match the set is empty, and the
  // test fails at its count of files.
  const files = [...new Set(JSON.stringify([all, brands]).match(/http:[^"]+\.\w+(?=")/g))];
  return { records: all.length, files, missing };
}

describe.each(['demo', 'clerk'])('signed in as %s', (name) => {
  test('the whole catalog loads, and every id and file that a record names is there', async () => {
    const client = await new Client(backend.url).signIn(name);
    const { records, files, missing } = await loadAll(client);
    expect(missing).toEqual([]);
    // Lower limits, so that a catalog that comes back nearly empty can't pass merely because
    // nothing in it is missing.
    expect(records).toBeGreaterThan(200);
    expect(files.length).toBeGreaterThan(80);
    // HEAD asks whether a file is there without loading its content. Failed addresses are
    // collected rather than thrown, so a failure lists them all.
    const broken = await Promise.all(
      files.map(async (url) => ((await fetch(url, { method: 'HEAD' })).ok ? [] : [url])),
    );
    expect(broken.flat()).toEqual([]);
  }, 30_000);
});

test('the whole catalog is answered within a moment', async () => {
  const client = await new Client(backend.url).signIn('demo');
  // An unmeasured pass goes first, so work that is done only once stays out of the measured one.
  await loadAll(client);
  expect(await cpuTime(() => loadAll(client))).toBeLessThan(1000);
});

test('replies that clients keep stay valid as long as nothing has changed', async () => {
  const client = await new Client(backend.url).signIn('demo');
  const ask = async (): Promise<unknown> => (await client.call('erp productsys/refreshTime')).datas;
  expect(await ask()).toEqual(expect.stringMatching(/^\w+-\d+$/));
  // Two more calls with no change between them must give the very same value, or a client would
  // drop replies that still hold.
  expect(await ask()).toBe(await ask());
});
