/*
 * Checks how a plan is measured, how its modules chain together, when it may be edited, how it
 * gets names and numbers, and how it is parsed, written and logged. The plans come from the
 * fixtures: openPlan turns a stored or built file into live records, and the tests read the
 * results back from the plan or from the helper they called. Much of this works on the shared
 * DWConfig.instance, which several tests change, so planSession runs before every test.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { OrderData } from '@edit/catalog/business/OrderData';
import { OrderGoodsData } from '@edit/catalog/business/OrderGoodsData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { OperationUtil } from '@edit/document/plan/OperationUtil';
import { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { StaticsUtil } from '@edit/document/plan/StaticsUtil';
import { PartMetalTextData } from '@edit/document/texts/PartMetalTextData';
import type { JsonMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { buildPlanFile, openPlan, planSession, storedPlan } from '@tests/fixtures/plans';

beforeEach(() => {
  planSession();
});

describe('the size of the hole', () => {
  const corner = (id: string, more: JsonMap = {}): JsonMap => ({
    id,
    code: 'corner',
    width: 100,
    height: 900,
    ...more,
  });
  const sizeOf = (parts: JsonMap[]): number[] => {
    const plan = openPlan({ parts });
    ProjectUtil.calculateSize(plan);
    return [plan.holeWidth, plan.holeHeight, plan.holeAcreage];
  };
  // Posts add no area. A single post sets the size itself, but of several only the one marked main
  // does; with none marked the size stays 2000 by 2000. A width of 0 gives way to the length, and
  // a free level post swaps its sides.
  test.each([
    ['without modules', [], [2000, 2000, 4]],
    ['of two posts, none of them the main one', [corner('a'), corner('b')], [2000, 2000, 0]],
    ['of the main post', [corner('a'), corner('b', { main: true })], [100, 900, 0]],
    ['of a coupling', [corner('a', { width: 0, length: 20 })], [20, 900, 0]],
    ['of a free level post', [corner('a', { isFree: true })], [900, 100, 0]],
  ])('%s', (_name, parts, size) => {
    expect(sizeOf(parts as JsonMap[])).toEqual(size);
  });

  test('of frames and the posts between them', () => {
    const plan = openPlan({ ...storedPlan('corner'), hosts: undefined });
    plan.hostIDs = [];
    ProjectUtil.calculateSize(plan);
    expect([plan.holeWidth, plan.minX, plan.maxX]).toEqual([2100, 0, 2100]);
    expect(plan.holeAcreage).toBeCloseTo(1.125 + 1 + 0.1);
  });
});

test('chains of modules: a turn is marked, but ends the chain', () => {
  const plan = openPlan(storedPlan('corner'));
  const main = plan.parts.get('q-main') as PartFrameData;
  expect(plan.registParts).toEqual({ 'q-main': true, 'q-corner': true });
  expect(ProjectUtil.getNearFrame(main, 'r')?.id).toBe('q-side');
  expect(ProjectUtil.getEndPart(main, 'l')).toBeNull();
  // The post q-corner turns the run, so getLinedParts stops there although getNearFrame finds
  // q-side behind it. getLinkedParts starts with the module itself and goes on round the turn.
  expect(ProjectUtil.getLinedParts(main, 'r').map(({ id }) => id)).toEqual(['q-corner']);
  expect(ProjectUtil.getLinkedParts(main).map(({ id }) => id)).toEqual(['q-main', 'q-corner', 'q-side']);
});

test.each([
  ['erp', '10', true],
  ['erp', '11', false],
  ['cvn', '3', true],
  ['cvn', '4', false],
  ['cvn', '6', false],
])('in %s mode a plan whose order is in state %s is editable: %s', (runMode, order_state, editable) => {
  const config = Object.assign(DWConfig.instance, { runMode });
  config.order.data = new OrderData({ order_state });
  expect(ProjectUtil.retrieveEditable()).toBe(editable);
  // A customer_editor of 2 opens state 6 as well; the other states keep their answer.
  config.order.rec = new OrderGoodsData({ customer_editor: 2 });
  expect(ProjectUtil.retrieveEditable()).toBe(editable || order_state === '6');
  // A plan of the other type is closed in either mode, even with the customer_editor set above.
  config.project.planType = runMode === 'erp' ? 'cvn' : 'erp';
  expect(ProjectUtil.retrieveEditable()).toBe(false);
});

test('names and numbers', () => {
  const time = new Date(2024, 1, 3, 5, 7, 9, 4);
  // Months count from 0 in a Date, so this is February: month 2, day 3, hour 5 and minute 7 are
  // joined without padding.
  expect(ProjectUtil.createName(time)).toBe('新建方案2357');
  expect(['新建方案2357', '新建方案2357-南'].map(ProjectUtil.isCreated)).toEqual([true, false]);
  expect(ProjectUtil.createNumber(time)).toMatch(/^CV20240203050709004\d{1,3}\.\d+$/);
  const plan = new ProjectData();
  expect(plan.number).toBe(plan.number);
});

describe('a plan', () => {
  test('reads the server record first and the plan file after it', () => {
    const plan = new ProjectData({ id: '7' });
    // Kept for the identity check below: parse has to fill this wall, not replace it.
    const wall = plan.frameWall;
    plan.parse({ id: '7', planname: 'A', plan_img: 'a.png', same_level_projects: [{ id: '8' }] });
    DWConfig.instance.project.data = plan;
    plan.parse(storedPlan('corner'), false);
    expect([plan.label, plan.parts.length, plan.hostIDs]).toEqual(['A', 9, ['q-main', 'q-corner']]);
    expect(plan.frameWall).toBe(wall);
    expect([plan.rulerV.editable, plan.rulerV.rulerType]).toEqual([false, 1]);
    expect(DWConfig.instance.project.listMap.get('8')).toBe(plan.projectList[0]);
    // What the server adds later takes nothing from the design.
    plan.parts.delete('q-later');
    // The record that follows holds neither parts nor rulers, so it must not bring q-later back or
    // reset this offset: the 9 parts became 8 and stay 8.
    plan.rulerH.offset = 9;
    plan.parse({ edit_time: '1' }, false);
    expect([plan.parts.length, plan.rulerH.offset]).toEqual([8, 9]);
  });

  test('goes on with its own labels, whatever plans a list shows', () => {
    openPlan(storedPlan('corner'));
    // Merely creating another plan leaves the numbering alone; making a new one current, as below,
    // starts it again at K1.
    new ProjectData({ id: '8' });
    expect(StaticsUtil.createNumber('K')).toBe('K3');
    DWConfig.instance.project.data = new ProjectData({ id: 'new' });
    expect(StaticsUtil.createNumber('K')).toBe('K1');
  });

  test('leads its own records to each other while another plan is open', () => {
    const first = openPlan(buildPlanFile(31));
    // Both plans hold the same ids, and the second is the one opened last. A lookup through the
    // open plan would hand the first plan's edge a vertex of the second.
    const second = openPlan(buildPlanFile(31));
    expect(first.edges.get('w0-m')!.p1).toBe(first.vertexes.get('w0-mt'));
    expect(second.edges.get('w0-m')!.p1).toBe(second.vertexes.get('w0-mt'));
  });

  test('marks its results as stale only when the number of windows changes', () => {
    const plan = new ProjectData();
    plan.needBudget = plan.needPrice = plan.needPackage = false;
    plan.count = 1;
    expect(plan.needPrice).toBe(false);
    plan.count = 2;
    expect([plan.needBudget, plan.needPrice, plan.needPackage]).toEqual([true, true, true]);
  });

  test('keeps the names that the user has given to hardware, also while nobody looks at it from above', () => {
    const plan = openPlan(buildPlanFile(31));
    // Only w0-r-handle is a part of this plan, so the text for the other id is dropped when the
    // plan is written.
    for (const partID of ['w0-r-handle', 'gone'])
      plan.metalTexts.set(partID, new PartMetalTextData({ partID, label: '把手', edited: true }));
    const { metalTexts } = plan.toJSONObject().resources as { metalTexts: JsonMap[] };
    expect(metalTexts.map(({ partID }) => partID)).toEqual(['w0-r-handle']);
  });

  test('has an outline of the wall opening', () => {
    const plan = openPlan(storedPlan('window'));
    expect(plan.contour).toMatchObject({ length: 2400, height: 1500 });
    expect(new ProjectData().contour.length).toBe(-40000);
  });
});

test('the log gets one line for each event and forgets what is older than two weeks once it is long', () => {
  const plan = new ProjectData();
  DWConfig.instance.userName = 'demo';
  const on = (day: number): Date => new Date(2026, 2, day, 8, 9, 7);
  OperationUtil.record('x', plan, on(5));
  expect(plan.operation).toBe('[2026-03-05 08:09:07]操作人：demo x\n');
  OperationUtil.record('y', plan, on(7));
  const short = plan.operation;
  // Two weeks before 20 March is 6 March, so the line of the 5th has expired, yet a short log is
  // left as it is. Only after the 10,000 characters below does the same call drop that line.
  OperationUtil.clearHistory(plan, on(20));
  expect(plan.operation).toBe(short);
  OperationUtil.record('z'.repeat(10_000), plan, on(8));
  OperationUtil.clearHistory(plan, on(20));
  expect(plan.operation).toMatch(/^\[2026-03-07 08:09:07\]操作人：demo y\n\[2026-03-08.*z\n$/);
  OperationUtil.clearHistory(plan, new Date(2027, 0, 1));
  expect(plan.operation).toBe('');
});
