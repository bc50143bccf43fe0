import { Presenter } from '@edit/framework/commands/Presenter';
import { Network } from '@edit/framework/session/Network';
import type { Flashvars } from '@edit/framework/session/flashvars';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { InitProjectCommand } from '@edit/workflow/InitProjectCommand';
import { mockPanel } from '@tests/fixtures/mockPanel';
import { planValues } from '@tests/fixtures/edits';
import { EditorServer } from '@tests/fixtures/EditorServer';
import type { Session } from '@tests/fixtures/session';
import { until } from '@tests/fixtures/until';
import { afterEach, beforeAll, describe, expect, test, vi } from 'vitest';
import { storeWindow } from './planStore';

const server = EditorServer.forTests();
afterEach(() => void vi.restoreAllMocks());

/** The commands that the presenter was given, without the fixture's own. */
async function startWatched(boot: Partial<Flashvars> = {}): Promise<Session & { names: string[] }> {
  const execute = vi.spyOn(Presenter.prototype, 'execute');
  const session = await server.start(boot);
  return { ...session, names: execute.mock.calls.slice(1).map(([command]) => command.className) };
}

const START = [
  'InitDWCommand',
  'InitMenuCommand',
  'LoadingDisplayCommand',
  'StoreLoadDataCommand',
  'SettingsLoadDataCommand',
  'PrintPlanListCommand',
  'RailListCreateDataCommand',
  'BrandBomProductListLoadCommand',
  'OrderTypeListLoadDataCommand',
];
const END = ['InitDesigner3DCommand', 'InitProjectCommand'];

test.each([
  ['cvn', [...START, ...END]],
  ['erp', [...START, 'DealerListLoadDataCommand', ...END]],
])('a session of the mode "%s" starts in order, and nothing can be undone', async (runMode, expected) => {
  const { alerts, config, names, presenter, prompts } = await startWatched({ runMode, planType: runMode });
  expect(names).toEqual([...expected, 'LoadingDisplayCommand']); // the last one hides what the third has shown
  expect([alerts, prompts, presenter.undoable, presenter.redoable]).toEqual([[], [], false, false]);
  expect(config.dealer.list.length > 0).toBe(runMode === 'erp');
});

const CALLS = {
  cvn: ['platform store/getone', 'platform printinfo/getlist'],
  erp: ['erp stores/getone', 'erp printinfo/getlist', 'erp stores/searlist'],
};
/** How often the start asks before it gives up, where not twice. Dealers are also asked for ahead. */
const TRIES: Readonly<Record<string, number>> = {
  'platform store/getone': 1,
  'erp stores/getone': 1,
  'erp stores/searlist': 3,
};
const COMMON = ['erp setting/list', 'erp brands/search', 'erp basic_formType/getlist'];

describe.each(['cvn', 'erp'] as const)('a session of the mode "%s" starts', (runMode) => {
  test.each([...CALLS[runMode], ...COMMON])('without %s, and tells the user once', async (match) => {
    vi.spyOn(Network, 'regain').mockResolvedValue(); // what is dropped of the catalog is asked for again at once
    for (const action of ['drop', 'empty', 'code400', 'html']) {
      await server.spoil({ match, action, times: action === 'drop' ? (TRIES[match] ?? 2) : 1 });
      const { alerts, config, presenter, prompts } = await server.start({ runMode, planType: runMode });
      await until(() => expect([action, alerts.length + prompts.length]).toEqual([action, 1]));
      expect([config.project.data?.empty, presenter.executing, presenter.undoable]).toEqual([true, false, false]);
    }
    await server.spoil();
  });
});

describe('the user first sees', () => {
  let id: string;
  beforeAll(async () => void ({ id } = await storeWindow(server)));

  const library = ['library'];
  test.each<[string, Partial<Flashvars>, string[], string[]]>([
    ['the library', {}, [], library],
    ['the library, for an order', { orderid: '31' }, ['OrderLoadDataCommand'], library],
    ['the library for a brand and series', { brand_id: '10', sys_id: '11' }, [], library],
    ['what the customer asked for, not the plan', { guid: '7', plan_id: '1' }, ['OrderIntensionLoadDataCommand'], []],
    ['the plan, not the order', { plan_id: '1', orderid: '31' }, ['ProjectOpenNewestCommand'], []],
    ['a library model', { modeling_id: '61' }, ['ModelingLoadDataCommand', 'ProjectOpenCommand'], []],
  ])('%s', async (_name, boot, commands, panels) => {
    const { config, logics, presenter, views } = await server.start(boot);
    await until(() => expect(presenter.executing).toBe(false));
    const shown: string[] = [];
    const setVisible = (visible: boolean): void => void (visible && shown.push('library'));
    views.setPanel('modeling', mockPanel<'modeling'>({ setVisible }));
    config.order.orderID = boot.orderid ?? '';
    const execute = vi.spyOn(presenter, 'execute').mockReturnValue();
    vi.spyOn(logics.design, 'displayLoading').mockReturnValue();
    new InitProjectCommand().execute();
    const names = execute.mock.calls
      .map(([command]) => command.className)
      .filter((name) => !name.startsWith('Loading'));
    expect([names, [...new Set(shown)]]).toEqual([commands, panels]);
  });

  test.each<[string, Partial<Flashvars>]>([
    ['1101', {}],
    ['1201', { brand_id: '10', sys_id: '12' }],
    ['1102', { brand_id: '10', sys_id: '11', pro_id: '1102' }],
  ])('product %s, to begin with, also where the list comes late', async (product, boot) => {
    for (const action of [undefined, 'drop']) {
      await server.spoil(action ? { match: 'erp brands/search', action, times: 1 } : undefined);
      const { config } = await server.start(boot);
      await until(() => expect([config.product.data?.id, config.bom.data?.id]).toEqual([product, product.slice(0, 2)]));
    }
  });

  test('a plan that another page has left here, once', async () => {
    await server.start({ plan_id: id });
    const { operation, ...file } = planValues();
    const { config, logics, presenter } = await server.start();
    StorageUtil.local.setItem('local_plan', JSON.stringify({ ...file, customername: '王女士' }));
    const start = async (): Promise<void> => {
      new InitProjectCommand().execute();
      await until(() => expect(presenter.executing).toBe(false));
    };
    await start();
    expect(config.project.data).toMatchObject({ id: '', user: '王女士', emptyParts: false });
    expect(StorageUtil.local.getItem('local_plan')).toBe('');
    logics.project.create();
    await start();
    expect(config.project.data!.empty).toBe(true);
  });

  test('why what was left here is no plan', async () => {
    const { alerts, config, presenter } = await server.start();
    StorageUtil.local.setItem('local_plan', 'no plan');
    new InitProjectCommand().execute();
    await until(() => expect(presenter.executing).toBe(false));
    expect([alerts.map(({ msg }) => msg), config.project.data!.empty]).toEqual([['方案数据无效！'], true]);
  });
});
