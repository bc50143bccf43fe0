/*
 * Follows unsaved work through everything that may replace it: a new plan, a model from the
 * library, leaving the editor, saving into an order and keeping a copy on the device. The start of
 * a new drawing and the execution of a save are replaced by stubs, so the tests count calls in
 * started and compare the options gathered in saves. The typical path is an action on project, one
 * or more answers to its questions, and settled before the outcome is read. Setting success
 * decides whether the stubbed save succeeds.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { ModelingData } from '@edit/catalog/products/ModelingData';
import type { ProjectLogic } from '@edit/controllers/plans/ProjectLogic';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { ProjectClearCommand } from '@edit/edits/plan/ProjectClearCommand';
import { assign } from '@edit/framework/records/assign';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { LocalPlanUtil } from '@edit/workflow/kept/LocalPlanUtil';
import { ProjectSaveCommand, type SaveOptions } from '@edit/workflow/saving/ProjectSaveCommand';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { planValues, run } from '@tests/fixtures/edits';
import { addBeside, addFirstFrame } from '@tests/fixtures/frames';
import { mockPanel } from '@tests/fixtures/mockPanel';
import { openSession, type Session } from '@tests/fixtures/session';
import { until } from '@tests/fixtures/until';

let session: Session;
let project: ProjectLogic;
let plan: ProjectData;
let started: ReturnType<typeof vi.fn>;
let saves: SaveOptions[];
let success: boolean;
beforeEach(() => {
  session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
  ({ project } = session.logics);
  plan = session.config.project.data!;
  started = vi.spyOn(session.logics.modeling, 'create').mockReturnValue();
  saves = [];
  success = true;
  // A plain function, because the stub needs the command as its this. The options are noted at
  // once, but the success flag is set only after an await, so the command is still executing when
  // the caller returns.
  vi.spyOn(ProjectSaveCommand.prototype, 'processExecute').mockImplementation(async function (
    this: ProjectSaveCommand,
  ) {
    saves.push(this.options);
    await Promise.resolve();
    this.project.saveSuccess = success;
  });
});
afterEach(async () => {
  vi.restoreAllMocks();
  // Copies on the device can outlast a session, so they are removed here to keep them out of the
  // next test's list.
  for (const { id } of await LocalPlanUtil.list()) await LocalPlanUtil.remove(id);
});

/**
 * The three sets are compared whole with what a save received. A save chosen in answer to a
 * question about a new plan shows a tip, one on the way out does not, and orKeep marks the save
 * that may end on the device.
 */
const USUAL: SaveOptions = { saveAs: false, tip: true, split: false, openFolder: false };
const SILENT: SaveOptions = { ...USUAL, tip: false };
const KEPT: SaveOptions = { ...SILENT, orKeep: true };

/**
 * Has to be awaited before saves or started are read, as a save goes on after the call that began
 * it.
 */
const settled = () => until(() => expect(session.presenter.executing).toBe(false));
/** Presses a button of the last question. */
const answer = (label: string): void =>
  session.alerts
    .at(-1)!
    .buttons.find((button) => button.label === label)!
    .callback?.();

describe('another plan', () => {
  test('starts at once when there is nothing to save', () => {
    project.newPlan();
    addFirstFrame();
    // With the flag off, a drawing that has a frame counts as saved. Together with the empty plan
    // before it that makes two starts and no question.
    plan.needSave = false;
    project.newPlan();
    expect([started.mock.calls.length, session.alerts]).toEqual([2, []]);
  });

  test.each([
    ['否', 1, [{}]],
    ['取消', 0, [{}]],
  ])('after the question about unsaved work: %s', (label, plans) => {
    addFirstFrame();
    // Any value but null will do. It shows whether the old plan's details were dropped, which must
    // happen only if a new plan really starts.
    session.config.yun.projectInfo = [{}];
    project.newPlan();
    expect(session.alerts[0]).toMatchObject({ title: '提示', msg: '该方案尚未保存，需要保存吗？' });
    answer(label);
    expect([started.mock.calls.length, saves]).toEqual([plans, []]);
    expect(session.config.yun.projectInfo === null).toBe(plans === 1);
  });

  test('from the library is unsaved work, whatever was given up before', () => {
    addFirstFrame();
    const model = assign(new ModelingData(), { json: planValues() });
    // Giving up settles the work drawn so far. The model opened next must not inherit that and has
    // to count as unsaved again.
    project.work.giveUp();
    project.create(model);
    expect(project.work.isUnsaved).toBe(true);
  });

  test('from a model that was one line of an order is the whole window', () => {
    const first = addFirstFrame();
    addBeside(first, DockUtil.RIGHT);
    assign(plan, { hasHostIDs: true, hostIDs: [first.id] });
    // Narrows the plan to the first frame before it is written out. The model made from it must
    // still open with both frames as its own and the width of the whole.
    project.updateDesign();
    project.create(assign(new ModelingData(), { json: plan.toJSONObject() }));
    const { holeWidth, ownModules } = session.config.project.data!;
    expect([ownModules.length, holeWidth]).toEqual([2, 3000]);
  });

  test.each([
    ['after the save', true, 1],
    ['not after one that has failed', false, 0],
  ])('%s', async (_name, suc, plans) => {
    success = suc;
    addFirstFrame();
    // The id makes it a stored plan, so the save needs no name from the plan panel.
    plan.id = '7';
    project.newPlan();
    answer('是');
    expect(session.alerts.at(-1)!.msg).toBe('有分隔未填充扇，请确定设计方案，是否继续？');
    // Two answers are needed: the first chooses to save, the second accepts that the frame has no
    // leaf in it.
    answer('是');
    await settled();
    // A failed save is attempted all the same, so saves holds one entry in both cases, but no new
    // plan begins after it.
    expect([saves, started.mock.calls.length]).toEqual([[USUAL], plans]);
  });
});

test('a stored plan isn’t replaced by an empty drawing', async () => {
  plan.id = '7';
  project.newPlanCheck();
  await settled();
  expect([session.prompts, saves]).toEqual([['方案内容为空！'], []]);
});

test('nor unasked by a window that was begun in its place', async () => {
  addFirstFrame();
  assign(plan, { id: '7', label: '露台封窗', user: '郑嘉怡' });
  // Marks the present drawing as the one that belongs to the stored plan. Later drawings are
  // measured against it.
  project.work.settleDrawing();
  const ask = (): string[] => {
    // Empties the list first, so the result holds only the questions raised by this check.
    session.alerts.length = 0;
    project.newPlanCheck();
    return session.alerts.map(({ msg }) => msg);
  };
  const unfilled = '有分隔未填充扇，请确定设计方案，是否继续？';
  // The original frame is still there, so an addition counts as further work on the plan and
  // raises no question about overwriting.
  addBeside(plan.mainFrame!, DockUtil.RIGHT);
  expect(ask(), 'one beside it').toEqual([unfilled]);
  // Nothing of the settled drawing remains after this, and the frame drawn next would overwrite
  // the stored design. Agreeing to that leads on to the question about unfilled frames.
  run(new ProjectClearCommand());
  addFirstFrame();
  expect(ask()).toEqual(['保存将覆盖方案“露台封窗”（郑嘉怡）的原有设计，是否继续？']);
  answer('覆盖');
  expect(session.alerts.at(-1)!.msg).toBe(unfilled);
  project.work.settleDrawing();
  expect(ask(), 'it is the plan’s own by now').toEqual([unfilled]);
});

describe('leaving for something else', () => {
  // Shared by the cases below, hence cleared before each of them.
  const go = vi.fn();
  beforeEach(() => void go.mockClear());

  test.each([
    ['saved under its name', '是', true, 1],
    ['when that fails the user stays', '是', false, 0],
    ['given up', '否', true, 1],
    ['kept', '取消', true, 0],
  ])('%s', async (_name, label, suc, times) => {
    success = suc;
    addFirstFrame();
    // Puts a copy on the device beforehand, to see which answers remove it.
    await LocalPlanUtil.keep(plan, false);
    project.leave(go);
    answer(label);
    if (label === '是') {
      answer('是'); // although nothing fills the frame
      project.submit(); // the plan panel has asked for its name
    }
    await settled();
    expect([go.mock.calls.length, started.mock.calls.length]).toEqual([times, 0]);
    // Only giving up removes the copy. Cancelling leaves it, and so does the stubbed save, which
    // never touches the device.
    expect(await LocalPlanUtil.list()).toHaveLength(label === '否' ? 0 : 1);
    if (label !== '否') return;
    project.leave(go);
    expect(session.alerts).toHaveLength(1); // what was given up is asked about once
  });
});

test('who would rather not name the plan can still leave it while it is stored for an order', async () => {
  addFirstFrame();
  project.leave(() => {});
  answer('是');
  answer('是'); // the plan panel asks for its name, and is closed
  // The executor of a promise runs at once, so end holds the real resolver as soon as the next
  // statement is done. The empty function merely gives it a value until then.
  let end = (): void => {};
  void project.leaving.followSave(new Promise((resolve) => (end = resolve)));
  const go = vi.fn();
  // Asks to leave while the store is still pending; go may run only after that has ended.
  project.leave(go);
  // Both flags must be set before end is called, because they are what tells the waiting leave
  // that the plan was stored.
  assign(plan, { needSave: false, saveSuccess: true });
  end();
  await until(() => expect(go).toHaveBeenCalledOnce());
});

test('a plan of several frames goes into the open order before it is left, whole or split', async () => {
  const setNewPlan = vi.fn();
  session.views.setPanel('orderResult', mockPanel<'orderResult'>({ setNewPlan }));
  session.config.order.orderID = '31';
  addBeside(addFirstFrame(), 2);
  const go = vi.fn();
  project.leave(go);
  answer('是');
  answer('是'); // although nothing fills the frames
  // The answers alone do not lead away. The order panel is asked first how the frames should go
  // in, and leaving waits for that choice.
  expect([go.mock.calls.length, setNewPlan.mock.calls]).toEqual([0, [[false]]]);
  // Choosing to split saves with split set, and only then is go called.
  project.saving.addToOrder(true);
  await settled();
  expect([go.mock.calls.length, saves]).toEqual([1, [{ ...SILENT, split: true }]]);
});

describe('saving before it', () => {
  test('an outdated plan has to be validated first', () => {
    Object.assign(plan, { id: '7', schemeOutdated: true });
    project.saveInternal();
    expect([session.alerts[0]!.msg, saves]).toEqual(['该方案数据已过期，请先点击数据验证！', []]);
  });

  test('a plan without a name gets one in its panel', () => {
    // Stubbed so that the call can be checked without a plan panel.
    const shown = vi.spyOn(project, 'displayView').mockReturnValue();
    project.saveInternal();
    expect([session.config.project.saveType, shown.mock.calls, saves]).toEqual(['create', [[true, 'create']], []]);
  });

  // A single frame is saved into the order at once and a new plan begins. With two, the panel
  // opens in another state and waits for a choice, so nothing is saved yet.
  test.each([
    [1, 's1', [SILENT], 1],
    [2, 's0', [], 0],
  ])('a plan of %i frames goes into the open order', async (frames, state, expected, plans) => {
    const panel = { setVisible: vi.fn(), setCurrentState: vi.fn(), setNewPlan: vi.fn() };
    session.views.setPanel('orderResult', mockPanel<'orderResult'>(panel));
    session.config.order.orderID = '31';
    const first = addFirstFrame();
    if (frames > 1) addBeside(first, 2);
    project.saveInternal();
    await settled();
    expect([panel.setVisible, panel.setCurrentState].map(({ mock }) => mock.calls)).toEqual([[[true]], [[state]]]);
    expect([saves, started.mock.calls.length]).toEqual([expected, plans]);
    // A later save, which asks nothing, stays with its plan.
    session.config.permission = true;
    session.config.setting.autoSplit = 1;
    project.save();
    await settled();
    // Only the last call counts here, as the earlier save may have told the panel something else.
    expect(panel.setNewPlan.mock.lastCall).toEqual([false]);
  });
});

describe('without a network', () => {
  const saveLocal = async (): Promise<void> => {
    // The stubbed save is made to fail, as it would without a server, which leaves the device as
    // the place for the plan.
    success = false;
    project.saveLocal();
    await settled();
  };

  test('a plan is kept on the device, once, and opens from there as it was', async () => {
    addFirstFrame();
    assign(plan, { id: '77', label: '客厅', user: '李先生', holeList: ['https://photo.test/1.png'] });
    // The telephone number is held with the customer and not set on the plan, yet it has to come
    // back with the opened copy.
    session.config.customer.data!.tel = '138';
    await saveLocal();
    plan.label = '书房';
    await saveLocal();
    // Two saves of the same plan leave one copy, and the new label shows that it is the later one.
    const [kept, ...others] = await LocalPlanUtil.list();
    expect([saves, others]).toEqual([[KEPT, KEPT], []]);
    // Must be read before the plan is opened, since the session holds another plan object
    // afterwards.
    const { vertexes, parts } = planValues();
    project.open(kept!.file, { local: true });
    await settled();
    const opened = session.config.project.data!;
    expect(opened).not.toBe(plan);
    const { holeList, localId } = plan;
    expect(opened).toMatchObject({
      id: '77',
      label: '书房',
      user: '李先生',
      tel: '138',
      holeList,
      localId,
      needSave: true,
    });
    expect([planValues().vertexes, (planValues().parts as []).length]).toEqual([vertexes, (parts as []).length]);
    // The opened plan has taken over the same localId, and removing that one id empties the list.
    await LocalPlanUtil.remove(localId);
    expect(await LocalPlanUtil.list()).toEqual([]);
  });

  test.each([
    ['others see none of it', '8', 0],
    ['who drew while the server couldn’t say who it was finds it', '', 1],
  ])('%s', async (_case, member, found) => {
    // The copy is filed under whoever is signed in when it is kept, and the list is then asked for
    // by 9. One kept by 8 stays out of that list.
    StorageUtil.local.setItem('clerk_id', member);
    await LocalPlanUtil.keep(plan);
    StorageUtil.local.setItem('clerk_id', '9');
    expect(await LocalPlanUtil.list()).toHaveLength(found);
  });

  test('the user hears of a browser without room', async () => {
    vi.spyOn(LocalPlanUtil, 'keep').mockRejectedValue(new Error('full'));
    await saveLocal();
    expect(session.alerts.at(-1)!.msg).toBe('浏览器存储空间不足，方案没有保存到本地！');
  });
});

test('the count is one at least, and only a change is a step', () => {
  const { property } = session.logics;
  // Of the four calls only the first 3 is a step: 0 is raised to 1, which the count already was,
  // and the second 3 changes nothing.
  for (const count of [0, 1, 3, 3]) property.changeCount(count);
  expect([plan.count, session.presenter.queue.undoHistoryLength]).toEqual([3, 1]);
  property.changeCount(-2);
  expect(plan.count).toBe(1);
});
