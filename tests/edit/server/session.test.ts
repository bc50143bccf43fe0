/*
 * Starts the editor against the test server and checks what the session holds afterwards: store,
 * menus, catalog, messages and the requests that were sent. Besides single values the tests
 * compare whole catalogs, for which catalogOf() turns the collections of a config into plain data,
 * with contentOf() for each record. That lets the catalog loaded from the server be held against
 * the one loadDemoCatalog() fills in, and a first start against a second.
 */
import { afterEach, expect, test, vi } from 'vitest';
import type { SchemePartData } from '@edit/catalog/schemes/SchemePartData';
import type { ParentTemplate } from '@edit/catalog/templates/TemplatePartData';
import type { Command } from '@edit/framework/commands/Command';
import type { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import type { VO } from '@edit/framework/records/VO';
import type { DWConfig } from '@edit/framework/session/DWConfig';
import { runLoads } from '@edit/server/runLoads';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { EditorServer } from '@tests/fixtures/EditorServer';
import { openSession } from '@tests/fixtures/session';
import { productLoads } from './productLoads';

const server = EditorServer.forTests();
afterEach(() => void vi.restoreAllMocks());

test('the start loads what every later step needs, and nothing can be undone', async () => {
  const { config, alerts, prompts, presenter } = await server.start();
  const { store, dealer, setting, menu, brand, bom, product, order, rails, scheme, threed } = config;
  expect([store.data!.name, dealer.data!.storeID, dealer.data!.areaLabel]).toEqual([
    '栎岸演示门店',
    '125',
    '东岚省-岚城市-湖东区',
  ]);
  expect([config.erpHost, setting.autoSplit, config.autoSplit]).toEqual([server.url, 3, false]);
  expect(menu.data.map(({ label }) => label)).toEqual(['文件', '打印', '快速报价']);
  expect(menu.print!.children!.map(({ label, callbackArgs }) => [label, callbackArgs])).toEqual([
    ['报价单', ['BJD', '', '']],
    ['下料单', ['XLD', 'xld.rpx', '']],
  ]);
  expect(brand.channelList.map(({ bomsChannel }) => bomsChannel!.map(({ id }) => id))).toEqual([['11', '12']]);
  expect([bom.list.keys(), product.list.keys()]).toEqual([
    ['11', '12'],
    ['1101', '1102', '1201'],
  ]);
  expect(bom.list.get('11')!.productsChannel!.map(({ id }) => id)).toEqual(['1101', '1102']);
  expect([order.orderTypes.map(({ id }) => id), order.orderType!.label]).toEqual([['1', '2', '21'], '标准单']);
  expect([rails.length, scheme.rails.length, threed.baseTextures!.wall]).toEqual([4, 4, 'assets/texture/wall.jpg']);
  expect([alerts, prompts, presenter.undoable]).toEqual([[], [], false]);
});

test('an address that names a store of others opens the editor with the user’s own', async () => {
  const { alerts, config, prompts } = await server.start({ store_id: '404' });
  const { dealer, store } = config;
  // The 404 from the address gives way to 125 in both holders, and a prompt, not an alert, tells
  // the user.
  expect([store.storeID, store.data!.name, dealer.data!.storeID]).toEqual(['125', '栎岸演示门店', '125']);
  expect([alerts, prompts]).toEqual([[], [expect.stringContaining('已改用您所属的门店')]]);
});

/** A record as it is stored, and for designs their templates with what they belong to. */
function contentOf(record: VO): unknown {
  const { templates } = record as SchemePartData;
  if (!templates) return record.toJSONObject();
  return templates.map((template) => {
    // A parent is written as its index in the same list, 0 for the first template, because the
    // object itself would nest whole templates, and one that led back to its child would make
    // JSON.stringify throw. A template with no parent keeps its empty value.
    const parent = template.parent && templates.indexOf(template.parent as ParentTemplate);
    return { ...template.toJSONObject(), parent };
  });
}

/** What the catalog's holders have for some ids, without the server's address. */
function catalogOf(config: DWConfig): Record<string, Record<string, unknown>> {
  const { profile, scheme, sapwood, order, material } = config;
  // scheme and profile both have a collection called glasses; the one of scheme is renamed so that
  // neither overwrites the other in maps.
  const { frames, sticks, leafs, transfers, bomCorners, corners, glasses: makeUps } = scheme;
  const { glasses, yarns, gauzes, technics, metals, packs } = profile;
  const maps = {
    frames,
    sticks,
    leafs,
    transfers,
    bomCorners,
    corners,
    makeUps,
    glasses,
    yarns,
    gauzes,
    technics,
    metals,
    packs,
    colours: material.list,
    sapwoods: sapwood.list,
    posts: sapwood.cornerList,
    foptions: order.foptions,
    coptions: order.coptions,
  } as Record<string, KeyedCollection<VO>>;
  const content = Object.entries(maps).map(([name, map]) => [
    name,
    Object.fromEntries(map.toArray().map((record) => [record.id, contentOf(record)])),
  ]);
  // The trip through JSON leaves plain objects without undefined fields, and cutting out the
  // server's address makes paths comparable with those of the demo catalog.
  return JSON.parse(JSON.stringify(Object.fromEntries(content)).replaceAll(server.url, ''));
}

async function loadProducts(config: DWConfig): Promise<void> {
  await runLoads(config.product.list.toArray().flatMap((product): Command[] => productLoads(product)));
}

test('all that its products are drawn with is loaded, as the store has it', async () => {
  const { config, alerts, prompts } = await server.start();
  await loadProducts(config);
  expect([alerts, prompts]).toEqual([[], []]);
  const loaded = catalogOf(config);
  const lists = config.product.list.toArray().map(({ frames, sticks, brights, actives }) => {
    return [frames, sticks, brights, actives].map((designs) => designs!.map(({ id }) => id));
  });
  const drawn = config.profile.sections.toArray().filter(({ infos }) => infos?.length);
  const series = config.bom.list.get('11')!;
  expect([series.packsSetted, series.packSettings.corner, series.packSettings.stick]).toEqual([true, true, true]);
  expect([series.defaultColor!.aID, series.materialsA!.length, series.sapwoods!.length > 9]).toEqual(['31', 3, true]);

  // The loaded catalog is read out before another session is opened. loadDemoCatalog() gets no
  // config, so it depends on openSession() having run.
  const demo = openSession().config;
  loadDemoCatalog();
  const expected = catalogOf(demo);
  // toMatchObject lets a loaded record have more fields than the demo's, but not fewer or
  // different ones. Name and id are put in so that a failure tells which record it was.
  for (const [name, records] of Object.entries(loaded))
    for (const [id, record] of Object.entries(records))
      expect({ name, id, record }).toMatchObject({ name, id, record: expected[name]![id] });
  // The loop above would not notice records that were never loaded, so for these collections the
  // ids must agree both ways. Object.keys gives whole-number ids in ascending order, whatever
  // order they arrived in.
  for (const name of ['frames', 'sticks', 'leafs', 'bomCorners', 'makeUps', 'packs', 'sapwoods', 'foptions'])
    expect([name, Object.keys(loaded[name]!)]).toEqual([name, Object.keys(expected[name]!)]);
  expect(lists).toEqual(
    demo.product.list.toArray().map(({ frames, sticks, brights, actives }) => {
      return [frames, sticks, brights, actives].map((designs) => designs!.map(({ id }) => id));
    }),
  );
  // Sections without infos are not counted in drawn, so one that came without them would make the
  // number too small.
  expect(drawn.length).toBe(demo.profile.sections.length);
});

test('a second start asks only for what is not kept', async () => {
  const first = await server.start();
  await loadProducts(first.config);
  await server.seen();
  // With false the second start finds what the first has kept. The seen() before it has dropped
  // the first one's requests.
  const second = await server.start({}, false);
  await loadProducts(second.config);
  const asked = (await server.seen()).map(({ name }) => name).sort();
  // Whichever reply brings combined profiles first asks for their members, so it may be another list of them.
  const isOfMembers = (name: string): boolean => ['erp materiel/list', 'erp materiel_combine/getJson'].includes(name);
  // Duplicates are not removed, so a request sent twice would fail here too; sorting makes the
  // order of arrival irrelevant.
  expect(asked.filter((name) => !isOfMembers(name))).toEqual([
    'erp guard/list',
    'erp productsys/refreshTime',
    'platform store/getone',
  ]);
  expect(catalogOf(second.config)).toEqual(catalogOf(first.config));
});
