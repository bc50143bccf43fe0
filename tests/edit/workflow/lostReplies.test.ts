import { beforeAll, expect, test, vi } from 'vitest';
import type { TemplateLeafData } from '@edit/catalog/templates/TemplateLeafData';
import { PartCode } from '@edit/codes/PartCode';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { JsonMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { ProjectCheckDatasOutdatedOutdated } from '@edit/quotation/outdated/ProjectCheckDatasOutdatedOutdated';
import { missingDesigns } from '@edit/server/products/missingDesigns';
import { ProjectPreValidateCommand } from '@edit/server/quotation/ProjectPreValidateCommand';
import { runLoads } from '@edit/server/runLoads';
import { EditorServer, run } from '@tests/fixtures/EditorServer';
import { planValues } from '@tests/fixtures/edits';
import type { Session } from '@tests/fixtures/session';
import { until } from '@tests/fixtures/until';
import { answersOf, storePlan, storeWindow } from './planStore';

/** A plan of the demo store: three windows with posts between them. */
const BAY = '5009';

const server = EditorServer.forTests();
let id: string;
beforeAll(async () => void ({ id } = await storeWindow(server)));

/** The plan, and what is there of the catalog to go on with. */
const contents = ({ bom, profile, scheme }: DWConfig) => ({
  plan: planValues(),
  profiles: Object.values(profile).map((held: { length: number }) => held.length),
  glass: scheme.leafs.toArray().flatMap(({ templates }) => templates.map((each) => Object(each).glassDefault?.id)),
  posts: scheme.corners.toArray().map(({ orderOptions }) => orderOptions?.length),
  packs: bom.list.get('11')!.cornerPacks?.length,
});

/** Opens the plan, then once more; the first time one call fails. */
async function openTwice(plan: string, failing?: string, action = 'drop'): Promise<ReturnType<typeof contents>> {
  const { alerts, config, logics, presenter, prompts } = await server.start();
  vi.spyOn(logics.navigator, 'loadProductDetail').mockReturnValue(); // it works beside the opening
  for (const match of [failing, undefined]) {
    await server.spoil(match ? { match, action } : undefined);
    logics.project.open(plan);
    await until(() => expect(presenter.executing).toBe(false));
    // What the server refuses stays missing, and the user is told each time.
    const told = match !== undefined || action === 'code400';
    expect(alerts.splice(0).length + prompts.splice(0).length > 0).toBe(told);
  }
  return contents(config);
}

test.each(['metal/list', 'materiel_packet/getmall', 'leafsingle_boli/sysgetall', 'glass/list', 'systurn/packageList'])(
  'what is missing without %s comes with the next opening',
  async (call) => {
    const expected = await openTwice(id);
    expect(await openTwice(id, `erp ${call}`)).toEqual(expected);
  },
);

test.each(['materiel/list', 'turn_order_options/list'])(
  'what its posts lack without %s comes with the next opening',
  async (call) => {
    const { plan: _plan, ...catalog } = await openTwice(BAY);
    expect(await openTwice(BAY, `erp ${call}`)).toMatchObject(catalog);
  },
);

test('what the server refuses is not asked for at every opening', async () => {
  const call = 'erp leafsingle_boli/sysgetall';
  await server.seen();
  await openTwice(id, call, 'code400');
  expect((await server.seen()).filter(({ name }) => name === call).length).toBe(1);
});

test('the drawing of a profile comes with the next validation', async () => {
  const { config } = await server.start({ plan_id: id });
  const { sections } = config.profile;
  const known = new Set(sections.keys());
  const validate = (): Promise<number> => run(new ProjectPreValidateCommand(DWConfig.instance.project.data!));
  await validate();
  const profile = sections.toArray().find(({ group, id: own }) => !group && !known.has(own))!;

  const { config: later, logics } = await server.start({ plan_id: id });
  vi.spyOn(logics.notice, 'tip').mockReturnValue();
  await server.spoil({ match: new URL(profile.source).pathname.slice(1), action: 'drop' });
  await validate();
  await server.spoil();
  const drawn = (): boolean => later.profile.sections.get(profile.id)!.json !== null;
  expect(drawn()).toBe(false);
  await validate();
  expect(drawn()).toBe(true);
});

test.each(['metal/list', 'materiel_packet/getmall', 'glass/list', 'leafsingle_boli/sysgetall'])(
  'a plan without the reply of %s fails the check, and the next validation asks for it again',
  async (call) => {
    await server.spoil({ match: `erp ${call}`, action: 'drop' });
    const { config } = await server.start({ plan_id: id });
    await server.spoil();
    const outdated = (): boolean => {
      const check = new ProjectCheckDatasOutdatedOutdated();
      check.execute();
      return check.outdated;
    };
    expect(outdated()).toBe(true);
    await run(new ProjectPreValidateCommand(config.project.data!));
    expect(outdated()).toBe(false);
  },
);

test.each([
  ['nothing', []],
  ['erp sysmaterials/list', ['erp sysmaterials/list', 'erp materiel_combine/getJson']],
  ['erp sysoffer/list', ['erp sysoffer/list']],
  ['erp materiel_combine/getJson', ['erp materiel_combine/getJson']],
])('a check finds what was fetched ahead of it, and asks for what failed then: %s', async (match, asked) => {
  const session = await server.start({ plan_id: id });
  const { alerts, config, prompts } = session;
  await until(() => expect(session.logics.navigator.isComing).toBe(false));
  const plan = config.project.data!;
  for (const action of ['drop', 'code400', 'code401']) {
    await server.spoil({ match, action });
    await ProjectPreValidateCommand.ahead(plan);
  }
  expect([alerts, prompts, config.notices]).toEqual([[], [], []]);
  await server.spoil();
  await server.seen();
  expect((await validate(session)).passValidate).toBe(1);
  expect([...new Set((await server.seen()).map(({ name }) => name))]).toEqual(asked);
});

test('leaves without their transfer frames aren’t offered, and come whole when they are asked for again', async () => {
  const { config } = await server.start();
  const product = config.product.list.get('1101')!;
  for (const [action, count] of [
    ['drop', 0],
    ['code400', 7],
    [undefined, 9],
  ] as const) {
    await server.spoil(action && { match: 'erp transferinfo/alllist', action });
    await runLoads(missingDesigns(product));
    expect(product.leafs).toHaveLength(count);
  }
  const bars = product.leafs.flatMap(({ part }) => (part as TemplateLeafData).children!.map(({ code }) => code));
  expect(bars).toContain(PartCode.TRANSFER);
});

/** One with a sash that opens outwards, in a transfer frame. */
const AWNING = '5010';

async function validate({ alerts, logics, presenter }: Session): Promise<ProjectData> {
  alerts.length = 0;
  logics.project.invalidateDesign();
  logics.toolBar.validate();
  const plan = logics.project.plan!;
  await until(() => expect([presenter.executing, plan.validating]).toEqual([false, false]));
  return plan;
}

/** The price and the hardware of a stored plan, validated once the server answers again. */
async function quote(id: string, fault?: { match: string; action: string }): Promise<object> {
  await server.spoil(fault);
  const session = await server.start({ plan_id: id });
  await server.spoil();
  const { passValidate, price } = await validate(session);
  const { labelsMetalTotal } = (planValues() as { info: { labelsMetalTotal: string[] } }).info;
  const asked = session.alerts.map(({ msg }) => msg);
  return { passValidate, price: price!.price, labelsMetalTotal, asked, answers: answersOf(session.config) };
}

test.each([
  ['systurn/alllist', 'drop'],
  ['frameinfo/alllist', 'drop'],
  ['leafsingle_boli/sysgetall', 'drop'],
  ['leafsingle_boli/sysgetall', 'code400'],
  ['syscolor/syslist', 'code400'],
  ['metal/list', 'code400'],
  ['order_options/list', 'drop'],
])('a bay window that was opened without %s (%s) is quoted as a whole', async (call, action) => {
  expect(await quote(BAY, { match: `erp ${call}`, action })).toEqual(await quote(BAY));
});

test.each(['drop', 'code400'])(
  'no window passes whose profiles have no size, and the next check finds it: %s',
  async (action) => {
    const session = await server.start({ plan_id: BAY });
    await server.spoil({ match: 'erp materiel_combine/getJson', action });
    expect((await validate(session)).passValidate).toBe(0);
    await server.spoil();
    const { passValidate, mainFrame } = await validate(session);
    expect([passValidate, mainFrame!.thickness]).toEqual([1, 70]);
  },
);

test('a leaf that was changed in the catalog is renewed with all that belongs to it', async () => {
  await server.start();
  const stored = (await server.call('platform userplan/getone', { id: AWNING })).datas as {
    jsondata: { parts: JsonMap[] };
  };
  for (const part of stored.jsondata.parts) if ('editTime' in part) part.editTime = 1;
  const plan = await storePlan(server, stored.jsondata);
  const bars = async (match?: string): Promise<string[]> => {
    await server.spoil(match ? { match, action: 'drop' } : undefined);
    const session = await server.start({ plan_id: plan });
    await server.spoil();
    const { parts } = await validate(session);
    return parts.toArray().map(({ code }) => code);
  };
  const expected = await bars();
  expect(expected).toContain(PartCode.TRANSFER);
  for (const match of ['erp transferinfo/alllist', 'erp leafsingle_boli/sysgetall', 'erp leafall/leafallinfo'])
    expect(await bars(match), match).toEqual(expected);
});
