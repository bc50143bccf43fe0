import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { SchemeUtil } from '@edit/catalog/schemes/SchemeUtil';
import { PartCode } from '@edit/codes/PartCode';
import { SchemeType } from '@edit/codes/SchemeType';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { StickAddAllCommand } from '@edit/edits/mullions/StickAddAllCommand';
import { Line2D } from '@edit/geometry/plane/Line2D';
import { Point } from '@edit/geometry/plane/Point';
import { readAbilities } from '@edit/shell/panels/readAbilities';
import { ProjectValidateCommand } from '@edit/quotation/check/ProjectValidateCommand';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { stickScheme } from '@tests/fixtures/fillings';
import { addBeside, addFirstFrame } from '@tests/fixtures/frames';
import { openSession, type Session } from '@tests/fixtures/session';

let session: Session;
/** The plans that were validated. */
let runs: unknown[];
beforeEach(() => {
  session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
  runs = [];
  const { presenter } = session;
  const execute = presenter.execute.bind(presenter);
  vi.spyOn(presenter, 'execute').mockImplementation((command) => {
    if (command instanceof ProjectValidateCommand) runs.push(command.project);
    else execute(command);
  });
});
afterEach(() => void vi.restoreAllMocks());

test.each([
  ['asks', 1, ['有分隔未填充扇，请确定设计方案，是否继续？'], 0, 0],
  ['fills', 2, [], 1, 1],
  ['leaves them', 3, [], 0, 1],
  ['does nothing', 4, [], 0, 0],
])('before it validates a plan with openings, the editor %s', (_what, setting, questions, filled, validated) => {
  const { alerts, config, logics } = session;
  const fill = vi.spyOn(logics.leaf, 'addbright').mockReturnValue(undefined as never);
  addFirstFrame();
  config.setting.boli_auto = setting;
  logics.toolBar.validate();
  expect([alerts.map(({ msg }) => msg), fill.mock.calls.length, runs.length]).toEqual([questions, filled, validated]);
});

test('windows of other lines of the order are neither filled nor divided, nor do they keep the plan from being whole', () => {
  const { config, logics, presenter } = session;
  const plan = config.project.data!;
  const own = addFirstFrame();
  addBeside(own, DockUtil.RIGHT);
  logics.part.partDisable([own]);
  logics.leaf.addbright();
  const { bottom, left, top } = own.bounds!;
  const middle = (top + bottom) / 2;
  const ends = [new Point(left, middle), new Point(left + 10_000, middle)] as const;
  presenter.execute(new StickAddAllCommand(new Line2D(...ends), ends, stickScheme('line_h')));
  const placed = plan.partsOf(PartCode.LEAF, PartCode.STICK);
  expect(placed.map(({ code, frame }) => [code, frame])).toEqual([
    [PartCode.STICK, own],
    [PartCode.LEAF, own],
    [PartCode.LEAF, own],
  ]);
  expect(plan.areaEmpty).toBe(false);
});

test('parts whose design is gone or withdrawn keep a plan from being validated', () => {
  const { alerts, logics, config } = session;
  const frame = addFirstFrame();
  const scheme = SchemeUtil.retrieveData(frame.schemeID, SchemeType.FRAME)!;
  const { ispublish } = scheme;
  scheme.ispublish = 0;
  expect(logics.toolBar.checkSchemeExist()).toEqual({ exist: false, frames: [frame], sticks: [], leafs: [] });
  logics.toolBar.validateInternal();
  expect([alerts.at(-1)?.msg, runs.length]).toEqual(['方案已删除或下线，继续会删除相关的框梃扇，是否继续？', 0]);
  scheme.ispublish = ispublish;
  logics.toolBar.validateInternal();
  expect(runs).toEqual([config.project.data]);
});

test('the server prints the stored plan: one with changes is saved first', () => {
  const { config, logics } = session;
  config.project.printable = true;
  addFirstFrame();
  expect(readAbilities().canPrint).toBe(false);
  logics.project.invalidateSave(false);
  expect(readAbilities().canPrint).toBe(true);
});
