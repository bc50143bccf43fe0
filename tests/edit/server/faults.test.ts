import { describe, expect, test, vi } from 'vitest';
import { ModelingData } from '@edit/catalog/products/ModelingData';
import type { SchemeLeafData } from '@edit/catalog/schemes/SchemeLeafData';
import { BrandType } from '@edit/codes/BrandType';
import { ProjectData } from '@edit/document/plan/ProjectData';
import type { DWCommand } from '@edit/framework/commands/DWCommand';
import { Network } from '@edit/framework/session/Network';
import { CommandEvent } from '@edit/framework/events/CommandEvent';
import { QueueEvent } from '@edit/framework/events/QueueEvent';
import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import { VO } from '@edit/framework/records/VO';
import type { DWConfig } from '@edit/framework/session/DWConfig';
import { CommunitySearchCommand } from '@edit/server/business/CommunitySearchCommand';
import { CustomerListLoadDataCommand } from '@edit/server/business/CustomerListLoadDataCommand';
import { DealerListLoadDataCommand } from '@edit/server/business/DealerListLoadDataCommand';
import { OrderListLoadCommand } from '@edit/server/business/OrderListLoadCommand';
import { OrderTypeListLoadDataCommand } from '@edit/server/business/OrderTypeListLoadDataCommand';
import { PrintPlanListCommand } from '@edit/server/business/PrintPlanListCommand';
import { SettingsLoadDataCommand } from '@edit/server/business/SettingsLoadDataCommand';
import { StoreLoadDataCommand } from '@edit/server/business/StoreLoadDataCommand';
import { LoadDataCommand } from '@edit/server/http/LoadDataCommand';
import { MemoryReplyStore } from '@edit/server/http/ReplyStore';
import { ResponseCacheDB } from '@edit/server/http/ResponseCacheDB';
import { GauzeListLoadDataCommand } from '@edit/server/materials/GauzeListLoadDataCommand';
import { GlassListLoadDataCommand } from '@edit/server/materials/GlassListLoadDataCommand';
import { MaterialListLoadDataCommand } from '@edit/server/materials/MaterialListLoadDataCommand';
import { MetalListLoadDataCommand } from '@edit/server/materials/MetalListLoadDataCommand';
import { MetalPackListLoadDataCommand } from '@edit/server/materials/MetalPackListLoadDataCommand';
import { SapwoodCornerListLoadDataCommand } from '@edit/server/materials/SapwoodCornerListLoadDataCommand';
import { SapwoodListLoadDataCommand } from '@edit/server/materials/SapwoodListLoadDataCommand';
import { SectionBomListLoadDataCommand } from '@edit/server/materials/SectionBomListLoadDataCommand';
import { SectionGroupLoadDataCommand } from '@edit/server/materials/SectionGroupLoadDataCommand';
import { SectionJsonLoadDataCommand } from '@edit/server/materials/SectionJsonLoadDataCommand';
import { SectionListLoadDataCommand } from '@edit/server/materials/SectionListLoadDataCommand';
import { TechnicsListLoadDataCommand } from '@edit/server/materials/TechnicsListLoadDataCommand';
import { TechnicsTypeLoadDataCommand } from '@edit/server/materials/TechnicsTypeLoadDataCommand';
import { YarnListLoadDataCommand } from '@edit/server/materials/YarnListLoadDataCommand';
import { ProjectListLoadDataCommand } from '@edit/server/plans/ProjectListLoadDataCommand';
import { ProjectRelativeJsonLoadData } from '@edit/server/plans/ProjectRelativeJsonLoadData';
import { BomCollectCommand } from '@edit/server/products/BomCollectCommand';
import { BomListLoadDataCommand } from '@edit/server/products/BomListLoadDataCommand';
import { BrandBomProductListLoadCommand } from '@edit/server/products/BrandBomProductListLoadCommand';
import { BrandListLoadDataCommand } from '@edit/server/products/BrandListLoadDataCommand';
import { ModelingListLoadDataCommand } from '@edit/server/products/ModelingListLoadDataCommand';
import { ModelingLoadDataCommand } from '@edit/server/products/ModelingLoadDataCommand';
import { ModelingTypesLoadDataCommand } from '@edit/server/products/ModelingTypesLoadDataCommand';
import { PackCornerListLoadDataCommand } from '@edit/server/products/PackCornerListLoadDataCommand';
import { PackListLoadDataCommand } from '@edit/server/products/PackListLoadDataCommand';
import { ProductListLoadDataCommand } from '@edit/server/products/ProductListLoadDataCommand';
import { QuotationBudgetTemplateLoadDataCommand } from '@edit/server/quotation/QuotationBudgetTemplateLoadDataCommand';
import { QuotationLimitTemplateLoadDataCommand } from '@edit/server/quotation/QuotationLimitTemplateLoadDataCommand';
import { QuotationPriceTemplateLoadDataCommand } from '@edit/server/quotation/QuotationPriceTemplateLoadDataCommand';
import { runLoads } from '@edit/server/runLoads';
import { CornerListLoadDataCommand } from '@edit/server/schemes/CornerListLoadDataCommand';
import { FrameListLoadDataCommand } from '@edit/server/schemes/FrameListLoadDataCommand';
import { GlassSchemesLoadDataCommand } from '@edit/server/schemes/GlassSchemesLoadDataCommand';
import { LeafListLoadDataCommand } from '@edit/server/schemes/LeafListLoadDataCommand';
import { OrderOptionListLoadDataCommand } from '@edit/server/schemes/OrderOptionListLoadDataCommand';
import { StickListLoadDataCommand } from '@edit/server/schemes/StickListLoadDataCommand';
import { TransferLoadDataCommand } from '@edit/server/schemes/TransferLoadDataCommand';
import { CityListLoadDataCommand } from '@edit/spare/server/CityListLoadDataCommand';
import { LoadVenderListCommand } from '@edit/spare/server/LoadVenderListCommand';
import { PrintListCommand } from '@edit/spare/server/PrintListCommand';
import { StickFanListLoadDataCommand } from '@edit/server/schemes/StickFanListLoadDataCommand';
import { StoreMaterialListLoadDataCommand } from '@edit/spare/server/StoreMaterialListLoadDataCommand';
import { EditorServer } from '@tests/fixtures/EditorServer';
import { productLoads } from './productLoads';

const server = EditorServer.forTests();

/** Each loader, asking for what is there already. */
function loaders(config: DWConfig): DWCommand[] {
  const { bom, product: products, profile, scheme } = config;
  const series = bom.list.get('11')!;
  const product = products.list.get('1101')!;
  const brand = series.brand!;
  const leaf = scheme.leafs.getItemAt(0)!;
  const { part } = scheme.frames.getItemAt(0)!;
  const section = profile.sections.get('161')!;
  const group = profile.sections.get('101')!;
  const model = new ModelingData({ id: '1' });
  const region = { province_id: '10', city_id: '101', area_id: '10101', searchKey: '' };
  return [
    new StoreLoadDataCommand(),
    new SettingsLoadDataCommand(),
    new PrintPlanListCommand(),
    new PrintListCommand(),
    new BrandBomProductListLoadCommand(BrandType.CHANNEL),
    new OrderTypeListLoadDataCommand(),
    new DealerListLoadDataCommand(),
    new CityListLoadDataCommand(),
    new CustomerListLoadDataCommand(),
    new CommunitySearchCommand(region),
    new ProjectListLoadDataCommand(),
    new OrderListLoadCommand(),
    new LoadVenderListCommand(),
    new ModelingTypesLoadDataCommand(),
    new ModelingListLoadDataCommand(),
    new ModelingLoadDataCommand(model),
    new BrandListLoadDataCommand(BrandType.CHANNEL),
    new BomListLoadDataCommand(brand, BrandType.CHANNEL),
    new ProductListLoadDataCommand(series, BrandType.CHANNEL),
    new BomCollectCommand(series),
    new FrameListLoadDataCommand(product),
    new StickListLoadDataCommand(product),
    new StickFanListLoadDataCommand(series),
    new LeafListLoadDataCommand(product),
    new CornerListLoadDataCommand(series),
    new TransferLoadDataCommand([{ track: 1, scheme: scheme.transfers.getItemAt(0)!, leaf: leaf as SchemeLeafData }]),
    new MetalListLoadDataCommand(null, ['601']),
    new MetalPackListLoadDataCommand(['651']),
    new GlassListLoadDataCommand(null, ['411']),
    new GlassSchemesLoadDataCommand(['421']),
    new YarnListLoadDataCommand(['441']),
    new GauzeListLoadDataCommand(['451']),
    new TechnicsListLoadDataCommand(['431']),
    new TechnicsTypeLoadDataCommand(),
    new SectionListLoadDataCommand(null, ['101']),
    new SectionBomListLoadDataCommand(series),
    new SectionGroupLoadDataCommand({ 101: group }),
    new SectionJsonLoadDataCommand(section),
    new MaterialListLoadDataCommand(series),
    new MaterialListLoadDataCommand(['31']),
    new StoreMaterialListLoadDataCommand(),
    new SapwoodListLoadDataCommand(series),
    new SapwoodCornerListLoadDataCommand(series),
    new OrderOptionListLoadDataCommand(series),
    new OrderOptionListLoadDataCommand(scheme.corners.getItemAt(0)!),
    new PackListLoadDataCommand(series),
    new PackCornerListLoadDataCommand(series),
    new QuotationPriceTemplateLoadDataCommand(part!),
    new QuotationLimitTemplateLoadDataCommand(part!),
    new QuotationBudgetTemplateLoadDataCommand(part!),
    new ProjectRelativeJsonLoadData(new ProjectData({ pricejson_file: `${server.url}files/price.json` }), 'price'),
  ];
}

/** The loaded lists of records, which aren't among the records' own values. */
const LISTS = [
  'packs',
  'cornerPacks',
  'corners',
  'cornerUsing',
  'materialsA',
  'materialsB',
  'sapwoods',
  'cornerSapwoods',
  'orderOptions',
  'sections',
  'frames',
  'sticks',
  'leafs',
  'bomsChannel',
  'productsChannel',
  'json',
  'collected',
];

/** All that the configuration holds. */
function contentOf(value: unknown): unknown {
  if (value instanceof KeyedCollection) return value.toArray().map((item) => contentOf(item));
  if (Array.isArray(value)) return value.map((item) => contentOf(item));
  if (!(value instanceof VO)) return value;
  const lists = LISTS.map((name) => (value as unknown as Record<string, unknown>)[name]);
  return [value.data, lists.map((list) => (Array.isArray(list) ? list.length : Boolean(list)))];
}

function snapshot(config: DWConfig): Record<string, unknown> {
  const { brand, bom, product, scheme, profile, material, sapwood, order, ...rest } = config;
  const { store, dealer, setting, printList, menu, city, customer, project, orderList, modeling, rails, technics } =
    rest;
  const holders = { brand, bom, product, scheme, profile, material, sapwood, order };
  const others = { store, dealer, printList, menu, city, customer, project, orderList, modeling, technics };
  const entries = Object.entries({ ...holders, ...others }).flatMap(([name, holder]) =>
    Object.entries(holder as object).map(([field, value]) => [`${name}.${field}`, contentOf(value)] as const),
  );
  return Object.fromEntries([...entries, ['setting', setting.data], ['rails', rails.length]]);
}

/** What must not get lost, as a text. A category's parent has it among its children. */
const contentText = (config: DWConfig): string =>
  JSON.stringify(snapshot(config), (field, value: unknown) => (field === 'parent' ? undefined : value));

const SECRET = /[0-9a-f]{64}/;

describe('whatever a server answers, a load ends once, the user reads one message, and nothing is lost', () => {
  test.each(['drop', 'cut', 'status', 'empty', 'html', 'nodatas', 'code400', 'code401', 'code500'])(
    '%s',
    async (action) => {
      const { config, logics, presenter, alerts, prompts } = await server.start();
      await runLoads([...productLoads(config.product.list.get('1101')!), new TechnicsTypeLoadDataCommand()]);
      ResponseCacheDB.instance = new ResponseCacheDB(new MemoryReplyStore());
      const tip = vi.spyOn(logics.notice, 'tip').mockReturnValue();
      vi.spyOn(Network, 'regain').mockResolvedValue(); // it is asked again at once
      const before = contentText(config);
      await server.spoil({ match: '*', action });

      // Of a change, only the code is read.
      const commands = loaders(config).filter(
        (command) => action !== 'nodatas' || !(command instanceof BomCollectCommand),
      );
      const results: object[] = [];
      for (const command of commands) {
        command.addEventListener(CommandEvent.COMMAND_END, () => {
          const messages = [...alerts.splice(0).map(({ title, msg }) => title + msg), ...prompts.splice(0)];
          const notices = tip.mock.calls.splice(0).length;
          results.push({
            name: command.className,
            messages: messages.length || notices,
            secret: SECRET.test(messages.join()),
            isKept: contentText(config) === before,
            success: command instanceof LoadDataCommand && command.success,
          });
        });
        presenter.execute(command);
      }
      await new Promise((resolve) => presenter.queue.addEventListener(QueueEvent.QUEUE_END, resolve));
      await server.spoil();
      const good = { messages: 1, secret: false, isKept: true, success: false };
      expect(results).toEqual(commands.map(({ className: name }) => ({ name, ...good })));
    },
  );

  test('a late answer is waited for', async () => {
    const { config } = await server.start();
    await server.spoil({ match: 'erp setting/list', action: 'delay', ms: 50 });
    ResponseCacheDB.instance = new ResponseCacheDB(new MemoryReplyStore());
    const load = new SettingsLoadDataCommand();
    await runLoads([load]);
    await server.spoil();
    expect([load.success, config.setting.autoSplit]).toEqual([true, 3]);
  });

  test('a reply that our own handling stumbles over', async () => {
    const { config, presenter, failures } = await server.start();
    vi.spyOn(config.setting, 'parse').mockImplementation(() => {
      throw new Error('stumbled');
    });
    const [load, next] = [new SettingsLoadDataCommand(), new OrderTypeListLoadDataCommand()];
    presenter.execute(load);
    presenter.execute(next);
    await new Promise((resolve) => presenter.queue.addEventListener(QueueEvent.QUEUE_END, resolve));
    expect([load.success, next.success, String(failures.splice(0))]).toEqual([false, true, 'Error: stumbled']);
  });
});
