import { beforeEach, expect, test, vi } from 'vitest';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { EventBus } from '@edit/framework/messages/EventBus';
import { guardPage } from '@edit/shell/leaving/guardPage';
import { LocalPlanUtil } from '@edit/workflow/kept/LocalPlanUtil';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { addFirstFrame } from '@tests/fixtures/frames';
import { openSession, type Session } from '@tests/fixtures/session';

class WidthCommand extends DWCommand {
  constructor(
    private readonly width: number,
    private readonly fails = false,
  ) {
    super();
  }

  override processExecute(): void {
    this.config.project.data!.holeWidth = this.width;
    if (this.fails) throw new Error('no room');
  }
}

let session: Session;
let plan: ProjectData;
beforeEach(() => {
  session = openSession();
  plan = session.config.project.data!;
});

const edit = (width: number): void => session.presenter.execute(new WidthCommand(width));
const undo = (): void => session.presenter.undo();
const redo = (): void => session.presenter.redo();
const discount = (): void => void session.logics.project.invalidateSave();
const check = (): void => session.logics.project.work.markChecked();
const save = (): void => void session.logics.project.invalidateSave(false);

test.each([
  ['undone edits leave nothing to save', [() => edit(2), () => edit(3), undo, undo], false],
  ['a save before the undo', [() => edit(2), save, undo], true],
  ['a save before two undos', [() => edit(2), () => edit(3), save, undo, undo], true],
  ['back to what was saved', [() => edit(2), save, () => edit(3), undo], false],
  ['saved after the undo', [() => edit(2), undo, save], false],
  ['a discount stays', [() => edit(2), discount, undo], true],
  ['the result of a check doesn’t', [() => edit(2), check, undo], false],
  ['redone after a save, and undone again', [() => edit(2), undo, save, redo, undo], false],
])('%s', (_case, steps, unsaved) => {
  for (const step of steps) step();
  expect(plan.needSave).toBe(unsaved);
});

test('the result of a check can be stored, and isn’t the user’s work', () => {
  loadDemoCatalog();
  addFirstFrame();
  save();
  const marks = (): boolean[] => [plan.needSave, session.logics.project.work.isUnsaved];
  edit(2);
  undo();
  check();
  expect(marks()).toEqual([true, false]);
  edit(3);
  check();
  expect(marks()).toEqual([true, true]);
});

test('who names the plan has put down the tool that they drew with, and leaves by one press of the back key', () => {
  loadDemoCatalog();
  addFirstFrame();
  const { keyboard, leaf, project } = session.logics;
  const back = (): boolean => keyboard.back();
  const pickLight = (): void => leaf.addLeaf(session.config.product.data!.brights[0]!);
  pickLight();
  expect([back(), back()]).toEqual([true, false]);
  pickLight();
  project.saveAs();
  session.alerts.at(-1)?.buttons[0]!.callback!(); // its opening is empty
  expect(back()).toBe(false);
});

test('the browser asks before its tab is closed over unsaved work, unless the user has given that up', async () => {
  const page = new EventTarget();
  guardPage(page);
  const asks = (): boolean => !page.dispatchEvent(new Event('beforeunload', { cancelable: true }));
  expect(asks()).toBe(false);
  loadDemoCatalog();
  addFirstFrame();
  expect(asks()).toBe(true);
  session.logics.project.work.giveUp();
  expect(asks()).toBe(false);
  edit(2);
  expect(asks()).toBe(true);
  save();
  expect(asks()).toBe(false);
  page.dispatchEvent(new Event('pagehide')); // and with it the copy that was made while it asked
  expect(await LocalPlanUtil.list()).toEqual([]);
});

test('who keeps the drawing hears of changes that no command makes, such as a discount', () => {
  const hear = vi.fn();
  const listening = EventBus.on('updateBtn', hear);
  session.logics.project.invalidateSave();
  listening.destory();
  expect(hear).toHaveBeenCalledOnce();
});

test('results are stale after an edit, its undo and its redo', () => {
  const calculated = { needValidate: false, passValidate: 1, needCalculate: false, needPrice: false, model: {} };
  const stale = { needValidate: true, passValidate: 0, needCalculate: true, needPrice: true, model: null };
  for (const step of [() => edit(2), undo, redo]) {
    Object.assign(plan, calculated);
    step();
    expect(plan).toMatchObject(stale);
  }
});

test('an edit that fails leaves the results as they were', () => {
  const model = {};
  Object.assign(plan, { needValidate: false, passValidate: 1, needPrice: false, model });
  session.presenter.execute(new WidthCommand(2, true));
  expect(session.failures.splice(0)).toHaveLength(1);
  expect(plan).toMatchObject({
    holeWidth: 2000,
    needValidate: false,
    passValidate: 1,
    needPrice: false,
    needSave: false,
  });
  expect([plan.model === model, session.presenter.undoable]).toEqual([true, false]);
});
