import { beforeAll, expect, test, vi } from 'vitest';
import { PartCode } from '@edit/codes/PartCode';
import { PriceData } from '@edit/document/plan/PriceData';
import type { NoticeData } from '@edit/framework/messages/NoticeData';
import type { JsonMap } from '@edit/framework/records/VO';
import type { Panels } from '@edit/framework/registries/Panels';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { ResponseCacheDB } from '@edit/server/http/ResponseCacheDB';
import { PartVisibleChangeCommand } from '@edit/edits/parts/PartVisibleChangeCommand';
import { ProjectResultsCommand } from '@edit/quotation/ProjectResultsCommand';
import { ProjectSaveCommand } from '@edit/workflow/saving/ProjectSaveCommand';
import { EditorServer, run } from '@tests/fixtures/EditorServer';
import { run as edit } from '@tests/fixtures/edits';
import { mockPanel } from '@tests/fixtures/mockPanel';
import type { Session } from '@tests/fixtures/session';
import { until } from '@tests/fixtures/until';
import { storePlan, storeWindow } from './planStore';

const server = EditorServer.forTests();
let file: { parts: JsonMap[] };
beforeAll(async () => void ({ file } = (await storeWindow(server)) as never));

/** Stores the window as it would look after a change of the catalog, and opens it. */
async function open(change: (part: JsonMap) => void): Promise<Session & { notices: NoticeData[] }> {
  const stored = structuredClone(file);
  stored.parts.forEach(change);
  const session = await server.start({ plan_id: await storePlan(server, stored) });
  const notices: NoticeData[] = [];
  vi.spyOn(session.logics.notice, 'tip').mockImplementation((notice) => void notices.push(notice));
  return Object.assign(session, { notices });
}

const texts = ({ alerts }: Session): string => alerts.map(({ msg }) => msg).join('\n');
const partsOf = (code: 'frame' | 'stick' | 'leaf') => DWConfig.instance.project.data!.partsOf(code);
const validated = ({ presenter }: Session): Promise<void> =>
  until(() => expect([presenter.executing, DWConfig.instance.project.data!.validating]).toEqual([false, false]));

test('a plan that was stored without its cut list can be saved with it, and needn’t', async () => {
  const { config, logics } = await open(() => {});
  const plan = config.project.data!;
  config.project.planType = 'erp'; // of another server, which this session can't save to
  await run(new ProjectResultsCommand(plan));
  expect([plan.needCalculate, plan.needSave]).toEqual([false, false]);
  config.project.planType = 'cvn';
  plan.needCalculate = true;
  await run(new ProjectResultsCommand(plan));
  expect([plan.cuts, plan.needSave, logics.project.work.isUnsaved]).toEqual([null, true, false]);
  await run(new ProjectSaveCommand(plan));
  const later = await server.start({ plan_id: plan.id });
  expect(later.config.project.data!.cuts).toMatchObject(plan.cuts!);
  await run(new ProjectResultsCommand(later.config.project.data!));
  expect(later.config.project.data!.needSave).toBe(false);
});

test('a plan that is older than its designs asks to be validated, takes them over and is calculated', async () => {
  const session = await open((part) => {
    if ('editTime' in part) part.editTime = 1;
  });
  const plan = session.config.project.data!;
  expect([plan.schemeOutdated, plan.needValidate]).toEqual([true, true]);
  expect(texts(session)).toContain('建库数据有更新，请点击数据验证并保存！');
  const bars = partsOf('frame').flatMap((frame) => frame.children).length;

  session.logics.toolBar.validate();
  await validated(session);
  for (const code of ['frame', 'stick', 'leaf'] as const)
    for (const part of partsOf(code)) expect(part.editTime, code).toBe((part.template as unknown as JsonMap).editTime);
  expect(session.notices.map(({ message }) => message)).toContain('方案已按最新的建库数据更新！');
  expect([plan.passValidate, plan.needCalculate, partsOf('frame').flatMap((frame) => frame.children).length]).toEqual([
    1,
    false,
    bars,
  ]);
  expect(plan.schemeOutdated, 'as whoever leaves the plan is told').toBe(false);
});

test.each([
  ['glass', 'glassID', '404404', 'ID：404404的玻璃方案已被停用，请重新选择！'],
  ['metal_fan', 'profileID', '404404', 'ID：404404的五金已停用，请为执手重选五金！'],
  ['metal_fan', 'profileID', '0', undefined], // none was wanted there
] as const)('a newer design puts no other %s in the place of %s %s', async (code, key, id, message) => {
  const isChanged = (part: JsonMap): boolean => part.code === code && part.type !== 2; // and no pack
  const session = await open((part) => {
    if ('editTime' in part) part.editTime = 1;
    if (isChanged(part)) part[key] = id;
  });
  const plan = session.config.project.data!;
  session.logics.toolBar.validate();
  await validated(session);
  const found = plan.partsOf(code).map((part) => part.toJSONObject());
  expect(new Set(found.filter(isChanged).map((part) => part[key]))).toEqual(new Set([id]));
  expect(session.notices.filter(({ type }) => type === 'error')[0]?.message).toBe(message);
});

test.each(['profileID', 'sapwoodID'])(
  'a bar whose %s is gone counts in no list until it has a new one',
  async (key) => {
    const session = await open((part) => {
      if (part.code === PartCode.SECTION_FAN) part[key] = '404404';
    });
    const plan = session.config.project.data!;
    plan.needValidate = false; // it had passed
    plan.passValidate = 1;
    await run(new ProjectResultsCommand(plan));
    expect([plan.needValidate, plan.needCalculate, session.prompts.at(-1)]).toEqual([
      true,
      true,
      '建库数据有更新，请点击数据验证并保存！',
    ]);
    await run(new ProjectResultsCommand(plan));
    expect([plan.passValidate, plan.needCalculate]).toEqual([1, false]);
  },
);

test('a profile that was chosen by hand doesn’t give way to the usual one without a word', async () => {
  const { config, notices } = await open((part) => {
    if (part.code === PartCode.SECTION_STICK) Object.assign(part, { profileDiy: true, profileID: '404404' });
  });
  const plan = config.project.data!;
  plan.needValidate = true;
  await run(new ProjectResultsCommand(plan));
  expect([plan.passValidate, notices.map(({ message }) => message)]).toEqual([1, ['自选型材已停用，已改为中梃料！']]);
});

test('a window whose profile is gone isn’t ordered as it is', async () => {
  const { config, logics, prompts } = await open((part) => {
    if (part.code === PartCode.SECTION_FAN) part.profileID = '404404';
  });
  Object.assign(config.project.data!, { needValidate: false, needSave: false, passValidate: 1 });
  await server.seen();
  await logics.order.submitOrder({ num: 1, projectName: '', orderTypeID: '21', pro_type: '20', remark: '' });
  expect((await server.seen()).map(({ name }) => name)).not.toContain('platform orders/addo');
  expect(prompts).toContain('建库数据有更新，请点击数据验证并保存！');
});

test('a pane that comes out in another size than it was quoted with is named', async () => {
  const session = await open((part) => {
    if (part.code === PartCode.GLASS) Object.assign(part.layout as JsonMap, { length: 500, height: 1100 });
  });
  const plan = session.config.project.data!;
  Object.assign(plan, { price: new PriceData(), priceOutdated: false });
  await run(new ProjectResultsCommand(plan));
  const sizes = plan.partsOf(PartCode.GLASS).map(({ layout: { height, length } }) => `${length}×${height}`);
  expect(session.notices.map(({ message }) => message)).toEqual(sizes.map((size) => `玻璃尺寸由500×1100变为${size}！`));
});

test('a cut list shows what comes out in another length than when the plan was saved', async () => {
  const { config: first } = await open(() => {});
  await run(new ProjectSaveCommand(first.project.data!));
  const { config, logics, presenter, views } = await server.start({ plan_id: first.project.data!.id });
  const plan = config.project.data!;
  const setData = vi.fn<Panels['budget']['setData']>();
  views.setPanel('budget', mockPanel<'budget'>({ setBusy: () => {}, setData, setVisible: () => {} }));
  const list = async (): Promise<unknown[]> => {
    logics.budget.displayView(true);
    await until(() => expect(plan.needBudget).toBe(false));
    await until(() => expect(presenter.executing).toBe(false));
    const [budget, formerSizes] = setData.mock.lastCall!;
    const lines = new Map(budget!.sectionsInView.map((line) => [line.id, `${line.bale} ${line.finalSize}`]));
    return [...formerSizes!].map(([id, size]) => [lines.get(id), size]);
  };
  expect(await list()).toEqual([]);
  const bar = 'T1 梃主料 T_0';
  plan.cuts = { ...plan.cuts, [bar]: '1110 90-90、1110 90-90' }; // by the profile of that time
  expect(await list()).toEqual([['T1 1116', '1110 90-90（2件）']]);

  const { cuts } = plan;
  edit(new PartVisibleChangeCommand(partsOf('leaf')[0]!, false));
  expect(plan.cuts, 'of another design').toBeNull();
  presenter.undo();
  expect(plan.cuts).toEqual(cuts);
  presenter.redo();
  edit(new PartVisibleChangeCommand(partsOf('leaf')[1]!, false));
  await run(new ProjectSaveCommand(plan));
  const saved = plan.cuts;
  presenter.undo();
  expect(plan.cuts, 'of a design that was never saved').toBeNull();
  presenter.redo();
  expect([saved !== null, plan.cuts]).toEqual([true, saved]);
});

test('a leaf whose design no longer exists is named, and the rest goes on without it', async () => {
  const gone = file.parts.find(({ code }) => code === PartCode.LEAF)!;
  const session = await open((part) => {
    if (part.schemeID === gone.schemeID) part.schemeID = '404404';
  });
  expect(session.config.project.data!.schemeOutdated).toBe(true);
  session.alerts.length = 0;
  session.logics.toolBar.validate();
  expect(texts(session)).toBe('方案已删除或下线，继续会删除相关的框梃扇，是否继续？');

  const { plan } = session.logics.project;
  const left = partsOf('leaf').filter(({ schemeID }) => schemeID !== '404404');
  const [yes] = session.alerts[0]!.buttons;
  yes!.callback!();
  await validated(session);
  expect(partsOf('leaf')).toEqual(left);
  expect([plan!.passValidate, plan!.needCalculate]).toEqual([1, false]);
  session.presenter.undo();
  expect(partsOf('leaf').length).toBeGreaterThan(left.length);
});

test('a page that is open over a change of the catalog says so before it prices anything', async () => {
  const { config, prompts } = await open(() => {});
  const { now } = Date;
  let hours = 0;
  vi.spyOn(Date, 'now').mockImplementation(() => now() + hours * 3600_000);
  const price = async (): Promise<string> => {
    prompts.length = 0;
    config.project.data!.needCalculate = true;
    await run(new ProjectResultsCommand(config.project.data!));
    await new Promise((resolve) => setTimeout(resolve, 50)); // it asks beside its work
    return prompts.join();
  };
  await price();
  hours = 1;
  await server.call('erp sys_collect/addsys', { sys_id: 12, type: 1 });
  expect(await price(), 'a new favourite changes no price').toBe('');

  Object.assign(ResponseCacheDB.instance, { revision: 'yesterday-1' });
  expect(await price(), 'it has only just asked').toBe('');
  for (hours of [2, 3]) expect(await price()).toContain('重新打开页面后生效');
});
