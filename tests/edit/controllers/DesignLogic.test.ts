import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import type { DesignLogic } from '@edit/controllers/panels/DesignLogic';
import { ProjectValidateCommand } from '@edit/quotation/check/ProjectValidateCommand';
import { openSession, type Session } from '@tests/fixtures/session';
import { until } from '@tests/fixtures/until';

let session: Session;
let design: DesignLogic;
beforeEach(() => {
  session = openSession();
  ({ design } = session.logics);
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

describe('the loading view', () => {
  const late = vi.fn();
  const later = vi.fn();
  beforeEach(() => {
    vi.useFakeTimers();
    late.mockClear();
    later.mockClear();
  });

  test('calls the action of the latest display when the first one is over time', () => {
    design.displayLoading(true, '保存中', 30, late);
    vi.advanceTimersByTime(20_000);
    design.displayLoading(true, '验证中', 30, later);
    vi.advanceTimersByTime(10_000);
    expect([late.mock.calls.length, later.mock.calls.length]).toEqual([0, 1]);
    design.displayLoading(true, null, 5, late);
    vi.advanceTimersByTime(5000);
    expect(late).toHaveBeenCalledOnce();
  });

  test('stays with its words from the first to the last step of a work, also when works overlap', () => {
    const said: (string | boolean)[] = [];
    const setVisible = (visible: boolean): void => void said.push(visible);
    session.views.setPanel('loading', { setContent: (text) => said.push(text), setVisible });
    const release = design.holdLoading('方案保存中');
    design.displayLoading(true, '加载系列数据');
    design.displayLoading(false);
    const open = design.holdLoading('正在打开方案');
    open();
    open();
    expect(said).toEqual(['方案保存中', true, '正在打开方案', true]);
    release();
    design.displayLoading(true, '上传中');
    expect(said.slice(4)).toEqual([false, '上传中', true]);
  });

  test('has no time-out once it is hidden, or shown without an action', () => {
    design.displayLoading(true, '保存中', 30, late);
    design.displayLoading(false);
    design.displayLoading(true, '保存中', 30, late);
    design.displayLoading(true, '下单中');
    vi.advanceTimersByTime(60_000);
    expect(late).not.toHaveBeenCalled();
  });
});

describe('the modes', () => {
  test.each([
    ['editor', 'editor', ['close 3D', 'close model']],
    ['editor', 'preview', ['open 3D']],
    ['editor', 'modeling', ['open model']],
    ['preview', 'editor', ['close 3D', 'close 3D', 'close model']],
    ['preview', 'modeling', ['close 3D', 'open model']],
    ['modeling', 'preview', ['close model', 'open 3D']],
  ] as const)('from "%s" to "%s"', (from, to, expected) => {
    design.switchMode('preview'); // so that there is a mode before
    design.switchMode(from);
    const steps: string[] = [];
    const say = (what: string) => (open: boolean) => void steps.push(`${open ? 'open' : 'close'} ${what}`);
    vi.spyOn(design, 'displayPreview').mockImplementation(say('3D'));
    vi.spyOn(design, 'displayModeling').mockImplementation(say('model'));
    design.switchMode(to);
    expect([session.config.editMode, steps]).toEqual([to, expected]);
  });
});

describe('the 3D preview', () => {
  const preview = () => vi.spyOn(session.logics.d3Preview, 'preview').mockReturnValue();

  test('of an up-to-date plan is shown at once', () => {
    const plan = Object.assign(session.config.project.data!, { needValidate: false, needCalculate: false });
    plan.needModel = false;
    const shown = preview();
    design.switchMode('preview');
    expect(shown).toHaveBeenCalledWith(plan, 'high');
  });

  test.each([
    ['is shown after the plan has been validated', false, 'preview', 1],
    ['gives way when the validation has changed order options', true, 'editor', 0],
  ])('%s', async (_name, changed, mode, times) => {
    vi.spyOn(ProjectValidateCommand.prototype, 'processExecute').mockImplementation(async function (
      this: ProjectValidateCommand,
    ) {
      const { project } = this;
      if (changed) project.orderOptionsChanged = true;
      else Object.assign(project, { passValidate: 1, needCalculate: false });
    });
    const shown = preview();
    design.switchMode('preview');
    await until(() => expect(session.presenter.executing).toBe(false));
    expect([session.config.editMode, shown.mock.calls.length]).toEqual([mode, times]);
  });
});

test('leaving asks only for unsaved work', () => {
  const leave = vi.spyOn(design, 'exitInternal').mockReturnValue();
  const plan = session.config.project.data!;
  plan.needSave = true;
  design.exit(true); // it is empty
  vi.spyOn(plan, 'empty', 'get').mockReturnValue(false);
  design.exit();
  expect([leave.mock.calls.length, session.alerts.length]).toEqual([2, 0]);
  design.exit(true, true);
  const [question] = session.alerts;
  expect(question).toMatchObject({
    msg: '该方案尚未保存，需要保存吗？',
    buttons: [{ label: '是' }, { label: '否' }, { label: '取消' }],
  });
  question!.buttons[1]!.callback!();
  expect([leave.mock.calls.length, design.save]).toEqual([3, true]);
});
