/*
 * Runs the editor's load commands against a test server and checks what they leave in the
 * session's config and which requests they send. A test opens a session with server.start(), then
 * runs commands through runLoads or hands a reply straight to processResult. The server is shared
 * by the whole file, and its seen() gives only the requests since it was last called, so a test
 * that counts requests has to empty that record first. The later groups cover what a quotation
 * asks for and how a stored price sheet finds its way back into a plan.
 */
import { describe, expect, test, vi } from 'vitest';
import { TemplateCornerData } from '@edit/catalog/templates/TemplateCornerData';
import { TemplateFanData } from '@edit/catalog/templates/TemplateFanData';
import { TemplateFrameData } from '@edit/catalog/templates/TemplateFrameData';
import { TemplateStickData } from '@edit/catalog/templates/TemplateStickData';
import { BrandType } from '@edit/codes/BrandType';
import { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PriceData } from '@edit/document/plan/PriceData';
import { ProjectData } from '@edit/document/plan/ProjectData';
import { VariableFrameUtil } from '@edit/quotation/formula/VariableFrameUtil';
import { MaterialListLoadDataCommand } from '@edit/server/materials/MaterialListLoadDataCommand';
import { MetalListLoadDataCommand } from '@edit/server/materials/MetalListLoadDataCommand';
import { ProjectRelativeJsonLoadData } from '@edit/server/plans/ProjectRelativeJsonLoadData';
import { TextureLoaderPool } from '@edit/server/http/TextureLoaderPool';
import { BomCollectCommand } from '@edit/server/products/BomCollectCommand';
import { BomListLoadDataCommand } from '@edit/server/products/BomListLoadDataCommand';
import { BrandBomProductListLoadCommand } from '@edit/server/products/BrandBomProductListLoadCommand';
import { ModelingTypesLoadDataCommand } from '@edit/server/products/ModelingTypesLoadDataCommand';
import { QuotationBudgetLoadDataCommand, quotedNumbers } from '@edit/server/quotation/QuotationBudgetLoadDataCommand';
import { LIMITS, PRICES } from '@edit/server/quotation/quotationSources';
import { runLoads } from '@edit/server/runLoads';
import { FrameListLoadDataCommand } from '@edit/server/schemes/FrameListLoadDataCommand';
import { LeafListLoadDataCommand } from '@edit/server/schemes/LeafListLoadDataCommand';
import { EditorServer } from '@tests/fixtures/EditorServer';
import { until } from '@tests/fixtures/until';
import { base64, planFields } from '../../backend/client';

const server = EditorServer.forTests();
const names = async (): Promise<string[]> => (await server.seen()).map(({ name }) => name);

test('a series of several brands stands under each, by whole ids', async () => {
  const { config } = await server.start();
  const brands = [
    { id: '1', productsys: [{ id: '5' }] },
    { id: '2', children: [{ id: '6', fs_brand_id: '12,1', products: [{ id: '7' }] }] },
    { id: '12' },
  ];
  // The reply is handed over directly, so no request is sent. Series 6 is nested in brand 2 and
  // names brands 12 and 1 in fs_brand_id, which is split at the comma: it has to turn up under all
  // three.
  new BrandBomProductListLoadCommand(BrandType.STORE).processResult({ code: 200, datas: brands });
  const series = config.brand.storeList.map(({ bomsStore }) => bomsStore!.map(({ id }) => id).join());
  expect([series, config.bom.list.get('6')!.productsStore!.map(({ id }) => id)]).toEqual([['5,6', '6', '6'], ['7']]);
});

test('a favourite series brings its brand with it, and takes it along', async () => {
  const { config, prompts } = await server.start();
  const series = config.bom.list.get('11')!;
  const { brand } = config;
  brand.collectLoaded = true;
  const collect = (type: '1' | '2'): unknown[] => {
    new BomCollectCommand(series, type).processResult();
    return [series.collected, series.brand!.bomsCollect!.length, brand.collectList.length, prompts.pop()];
  };
  expect(collect('1')).toEqual([true, 1, 1, '【LA70 平开系列】系列已加入收藏列表！']);
  // Collecting the same series again must not add it or its brand twice, so both counts stay at 1.
  expect(collect('1').slice(0, 3)).toEqual([true, 1, 1]);
  expect(collect('2')).toEqual([false, 0, 0, '【LA70 平开系列】系列取消收藏成功！']);
});

test('a colour that several series have is marked up as each of them says', async () => {
  const { config } = await server.start();
  const markUps = [];
  for (const [id, sys_price] of [
    ['11', 5],
    ['12', '20.5'],
  ] as const) {
    const series = config.bom.list.get(id)!;
    const list = [{ color_id: '31', type: '1', price: 60, sys_price }];
    await new MaterialListLoadDataCommand(series).processResult({ code: 200, datas: { list } });
    const frame = { bom: series, colors: series.defaultColor } as PartFrameData;
    markUps.push(VariableFrameUtil.kaprc(frame), VariableFrameUtil.kadj(frame));
  }
  // kaprc gives the sys_price of the series, as a number even where the reply had the string
  // '20.5', and kadj gives the price of 60. Both replies have colour 31, so a mark-up kept by
  // colour id from the first load would give 5 again for series 12.
  expect(markUps).toEqual([5, 60, 20.5, 60]);
});

test('a frame is switched to another series once its colours have come', async () => {
  const { alerts, config, logics } = await server.start({ plan_id: '5001' });
  const product = config.product.list.get('1201')!;
  const [frame] = config.project.data!.frames;
  logics.frame.switchProduct(frame!, product);
  // switchProduct is not awaited: the question to the user shows that the colours have come, so
  // defaultColor is read only after it. Calling the callback of the 确定 button by hand then
  // confirms the switch.
  await until(() => expect(alerts.map(({ msg }) => msg)).toEqual([expect.stringContaining('确定要替换吗？')]));
  expect(product.bom!.defaultColor).not.toBeNull();
  alerts[0]!.buttons.find(({ label }) => label === '确定')!.callback!();
  expect(frame!.product).toBe(product);
});

test('only what is missing is asked for', async () => {
  const { config } = await server.start();
  await server.seen();
  // Ids of '0', '' and null count as no id, and series 12 is in the list since the start, so
  // neither command has anything to ask for.
  await runLoads([new MetalListLoadDataCommand(null, ['0', '', null]), new BomListLoadDataCommand(['0', '12'], '3')]);
  expect(await names()).toEqual([]);
  const product = config.product.list.get('1101')!;
  await runLoads([new FrameListLoadDataCommand(product)]);
  const first = config.scheme.frames.getItemAt(0)!;
  // The id is passed twice and is in the collection already. One request still goes out, with the
  // id once and without ispublish, and the record that was there must remain the same object.
  const withdrawn = new FrameListLoadDataCommand([first.id, first.id], 2);
  await runLoads([withdrawn]);
  const [byProduct, byID] = await server.seen();
  expect([byProduct!.fields, byID!.fields]).toEqual([
    { key: '***', ispublish: '1', pro_id: '1101' },
    { key: '***', ids: first.id },
  ]);
  expect(config.scheme.frames.get(first.id)).toBe(first);
});

test('leaves are offered once they have all that their sashes need', async () => {
  const { config } = await server.start();
  const product = config.product.list.get('1101')!;
  const { leafs } = config.scheme;
  const needs = (): unknown[] =>
    leafs.toArray().flatMap(({ templates }) => templates.map((each) => [each.code, Object(each).glassDefault?.id]));
  let offered: unknown[] = [];
  // The setter is replaced by a snapshot taken at the moment the leaves are handed to the product.
  // It must equal the same reading after all loads are done: a glass that came later would be
  // undefined in the first and an id in the second.
  vi.spyOn(product, 'leafs', 'set').mockImplementation(() => void (offered = needs()));
  await runLoads([new LeafListLoadDataCommand(product)]);
  expect(offered.length).toBeGreaterThan(10);
  expect(offered).toEqual(needs());
});

test('nobody waits for pictures', async () => {
  const { config } = await server.start();
  const held: (() => void)[] = [];
  // The pictures stay pending until the test rejects them, so runLoads could not return if it
  // waited for one.
  TextureLoaderPool.loader = () => new Promise((_come, fail) => held.push(() => fail(new Error('gone'))));
  const product = config.product.list.get('1101')!;
  await runLoads([new LeafListLoadDataCommand(product)]);
  expect(held.length).toBeGreaterThan(0);
  expect(product.leafs!.length).toBeGreaterThan(5);
  // The loader is a static field that outlives this test, hence the reset. The pictures then fail
  // late, and their rejections must be handled, as Vitest reports unhandled ones as errors.
  TextureLoaderPool.loader = null;
  for (const end of held) end();
});

test('categories of the window library start with one that stands for all', async () => {
  const { config } = await server.start();
  await runLoads([new ModelingTypesLoadDataCommand()]);
  const { types, typesSave, typeMap } = config.modeling;
  expect(types.map(({ label }) => label)).toEqual(['全部', '平开', '推拉']);
  // typesSave lacks the entry for all, so it has 2 against the 3 in types.
  expect([typesSave!.length, types[1]!.children.map(({ label }) => label)]).toEqual([2, ['全部', '客厅', '卧室']]);
  expect([types[1]!.parent!.label, typeMap.get('0')]).toEqual(['住宅', types[0]]);
});

describe('quotation', () => {
  const fan = (type: number, openMode: number) =>
    new TemplateFanData({ code: 'fan', id: '1', fanID: '9', type, openMode });
  test.each([
    ['frame', new TemplateFrameData({ code: 'frame', id: '1' }), 'K 1', 'K 1'],
    ['mullion', new TemplateStickData({ code: 'stick', id: '1' }), 'undefined 1', 'T 1'],
    ['fixed sash', fan(0, 0), 'D 9', 'D 9'],
    ['opening sash', fan(1, 201), 'S 9', 'S 9'],
    ['fixed mesh', fan(5, 0), 'S 9', 'D 9'],
    [
      'corner post without a design',
      new TemplateCornerData({ code: 'corner', id: '1' }),
      'ZJL undefined',
      'ZJL undefined',
    ],
  ])('%s', async (_part, template, price, limit) => {
    await server.start();
    // Price and limit don't always agree on a part: a fixed mesh is priced as S but limited as D,
    // and the mullion has no price type, which the template string turns into the word undefined.
    // Sashes go by fanID, hence the 9.
    const [prices, limits] = [PRICES.fields(template)!, LIMITS.fields(template)!];
    expect([`${prices.type} ${prices.project_id}`, `${limits.type} ${limits.object_id}`]).toEqual([price, limit]);
  });

  test.each([
    [`kwth>3000?'JT-01':''`, ['JT-01']],
    [`"A1"+"B"+'CC'`, ['A1', 'CC']],
    [`'a'>b'|'?1:"x^y"`, []],
    [`"A|B"==mode?"K123":"K456"`, ['K123', 'K456']],
    ['', []],
  ])('numbers quoted by %s', (formula, numbers) => {
    // The rows show what counts: text in single or double quotes, at least two characters long,
    // with no | or ^ in it. So "B" drops out of the second row and "A|B" out of the fourth.
    expect(quotedNumbers(formula)).toEqual(numbers);
  });

  test('materials that have failed to come are asked for again', async () => {
    const { config } = await server.start();
    const product = config.product.list.get('1101')!;
    await runLoads([new FrameListLoadDataCommand(product)]);
    const plan = config.project.data!;
    const { id: schemeID, part } = config.scheme.frames.getItemAt(0)!;
    const frame = new PartFrameData({ code: 'frame', schemeID, schemeType: 'frame', number: part!.number });
    plan.parts.set(frame.id, frame);
    // Each run uses a new command on the same plan, and names() empties the record, so a result
    // tells the requests of that run alone.
    const load = async (): Promise<unknown[]> => {
      const command = new QuotationBudgetLoadDataCommand(plan);
      await runLoads([command]);
      return [command.success, new Set(await names())];
    };
    await server.seen();
    await server.spoil({ match: 'erp materiel/list', action: 'drop' });
    // runLoads does not throw for the dropped reply; success tells of it. The next run asks only
    // for the list that failed, since the rest was kept, and the third needs nothing.
    expect((await load())[0]).toBe(false);
    await server.spoil();
    expect(await load()).toEqual([true, new Set(['erp materiel/list'])]);
    expect(await load()).toEqual([true, new Set()]);
  });
});

describe('the price sheet of a stored plan', () => {
  test('comes back with its lines, shown or not', async () => {
    await server.start();
    const lines = [
      { id: 'a', label: '门窗基价', price: 680.456, amount: 680.456, hostBale: 'K1' },
      { id: 'b', label: '异形加价', price: 300, deleted: true },
      { id: 'c', label: '免费项', price: 0 },
      { id: 'd', label: '运费', price: 50, isCustom: true },
    ];
    const priceJSON = base64(JSON.stringify({ modified: true, amount: 730.46, items: lines }));
    const { datas: saved } = await server.call('platform userplan/create', planFields('客厅', { priceJSON }));
    const { datas } = await server.call('platform userplan/getone', { id: saved.planid });
    const plan = new ProjectData({ pricejson_file: datas.pricejson_file });
    await runLoads([new ProjectRelativeJsonLoadData(plan, 'price')]);

    const sheet = plan.price as PriceData;
    const labels = (items: readonly { label: string }[]): string => items.map(({ label }) => label).join();
    // A deleted line and one with a price of 0 are not in view; the custom line is in view but
    // kept out of items.
    expect([labels(sheet.itemsInView), labels(sheet.items)]).toEqual(['门窗基价,运费', '门窗基价,异形加价,免费项']);
    expect(sheet.modified).toBe(true);
    const json = sheet.toJSONObject() as { amount: number; items: { label: string; price: number }[] };
    // 680.456 is written as 680.46, and with the 50 for 运费 that makes the amount of 730.46. The
    // lines in view come first, then the deleted one, while the line with price 0 is left out.
    expect([json.amount, json.items[0]!.price, labels(json.items)]).toEqual([730.46, 680.46, '门窗基价,运费,异形加价']);
  });

  test('leaves the plan as it is when it doesn’t come', async () => {
    const { prompts } = await server.start();
    const plan = new ProjectData({ pricejson_file: `${server.url}files/none.json` });
    await runLoads([new ProjectRelativeJsonLoadData(plan, 'price')]);
    expect([plan.price, prompts.length]).toEqual([null, 1]);
  });
});
