/*
 * Checks how a plan begins and ends in the editor: created blank, from a library model or from a
 * measured site, then closed, then left for another page. Tests act on the shared session through
 * its logics or by executing commands, and read the outcome from its config and presenter. The
 * tests for leaving also swap the global window for a stub, so that a navigation shows up as a
 * changed href or a mock call.
 */
import { ModelingData } from '@edit/catalog/products/ModelingData';
import { OrderData } from '@edit/catalog/business/OrderData';
import { StoreData } from '@edit/catalog/business/StoreData';
import { ProjectData } from '@edit/document/plan/ProjectData';
import { ExitDWCommand } from '@edit/workflow/ExitDWCommand';
import { ProjectCreateCommand } from '@edit/workflow/ProjectCreateCommand';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { addFirstFrame, boxOf } from '@tests/fixtures/frames';
import { storedPlan } from '@tests/fixtures/plans';
import { openSession, type Session } from '@tests/fixtures/session';
import { until } from '@tests/fixtures/until';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';

let session: Session;
/**
 * Replaces the shared session, so a test can call it midway to go on from a fresh state or in
 * another run mode.
 */
const start = (runMode = 'erp'): void => {
  session = openSession({ runMode });
  loadDemoCatalog();
};
// Wrapped in an arrow because Vitest passes its context to hooks, which would otherwise arrive as
// runMode.
beforeEach(() => start());

describe('a new plan', () => {
  test('has nothing to undo or to save', () => {
    addFirstFrame();
    session.logics.project.create();
    const plan = session.config.project.data!;
    expect([plan.empty, plan.needSave, session.presenter.undoable]).toEqual([true, false, false]);
    expect(plan.label).toMatch(/^新建方案/);
  });

  test('takes over the design of a library model', () => {
    // The overrides come after the spread and so win over the stored values. None of them may
    // reach the new plan: count 7 becomes 1, while install and operation become empty.
    const json = { ...storedPlan('window'), number: 'M-9', count: 7, install: '卧室', operation: [{ id: 1 }] };
    const model = Object.assign(new ModelingData({ id: '9' }), { json });
    session.presenter.execute(new ProjectCreateCommand({ planname: 'A' }, model));
    const plan = session.config.project.data!;
    expect([plan.label, plan.frames.length, plan.needSave]).toEqual(['A', 1, true]);
    expect([plan.count, plan.install, plan.toJSONObject().operation]).toEqual([1, '', '']);
    expect(plan.number).not.toBe('M-9');
  });

  // Each side is a pair of start and end, and each end is the next side's start, closing an
  // outline 1200 wide and 1500 high.
  const SIDES = [
    [
      { x: 0, y: 0 },
      { x: 0, y: 1500 },
    ], // against the clock
    [
      { x: 0, y: 1500 },
      { x: 1200, y: 1500 },
    ],
    [
      { x: 1200, y: 1500 },
      { x: 1200, y: 0 },
    ],
    [
      { x: 1200, y: 0 },
      { x: 0, y: 0 },
    ],
  ];
  // Entries without an outLine add no frame, so the three in the first case give one box, as x, y,
  // width and height. Holes leave the plan without frames.
  test.each([
    ['the main opening', [{ index: 1 }, { index: 0 }, { index: 0, outLine: SIDES }], [[0, 0, 1200, 1500]]],
    ['an opening with holes in it', [{ outLine: SIDES, holes: [SIDES] }], []],
  ])('on a measured site: %s', async (_name, projectInfo, frames) => {
    session.config.yun.projectInfo = projectInfo;
    session.logics.project.newProject();
    // The frames are read only once the presenter has stopped executing, as newProject is not
    // awaited.
    await until(() => expect(session.presenter.executing).toBe(false));
    const plan = session.config.project.data!;
    const { dataOffSetX, dataOffSetY } = session.config;
    // Takes the drawing offset off the position only, since a size does not shift with it.
    const boxes = plan.frames.map(boxOf).map(([x, y, ...size]) => [x! - dataOffSetX, y! - dataOffSetY, ...size]);
    expect(boxes).toEqual(frames);
    expect(session.presenter.undoable).toBe(false);
  });
});

describe('closing', () => {
  // Fills each record with a marker, closes the plan and returns what is left. The two addresses
  // differ, so the result tells whether the customer's or the store's remains.
  const close = (clearOrder: boolean): string[] => {
    const { config, logics } = session;
    // Without a frame the plan would count as empty and stay open, failing the null check below.
    addFirstFrame();
    config.order.data = new OrderData();
    config.order.data.remark = 'R';
    config.customer.data!.label = 'C';
    Object.assign(config.dealer.data!, { storeName: 'D', address: '客户的街道' });
    config.store.data = new StoreData({ store_id: '125', store_address: '门店的街道' });
    logics.project.close(clearOrder);
    expect([config.project.data, config.select.selectedItems]).toEqual([null, []]);
    const { address, storeName } = config.dealer.data!;
    return [config.order.data.remark, config.customer.data!.label, storeName, address];
  };
  test('forgets order, customer and store only when it should, and on the platform never the store', () => {
    expect(close(false)).toEqual(['R', 'C', 'D', '客户的街道']);
    start();
    expect(close(true)).toEqual(['', '', '', '']);
    // In this mode the dealer keeps its name D, and its address becomes that of the store.
    start('cvn');
    expect(close(true)).toEqual(['', '', 'D', '门店的街道']);
  });

  test('an empty plan stays', () => {
    session.logics.project.close();
    expect(session.config.project.data).toBeInstanceOf(ProjectData);
  });
});

describe('leaving', () => {
  const location = { href: '', reload: vi.fn() };
  const closeAudi = vi.fn();
  const back = vi.fn();
  beforeEach(() => {
    // The location object and the mocks outlive a test, so an old href or call count would spoil
    // the next one.
    location.href = '';
    vi.clearAllMocks();
    vi.stubGlobal('window', { location, closeAudi, history: { back } });
    session.config.erpHost = 'https://erp.test/';
  });
  afterEach(() => void vi.unstubAllGlobals());
  const leave = (save = false): ExitDWCommand => {
    const exit = new ExitDWCommand(save);
    session.presenter.execute(exit);
    return exit;
  };

  test('waits for a save that went well', () => {
    // The array is evaluated from left to right, so the command has run before its alert is read.
    expect([leave(true).left, session.alerts[0]!.msg]).toEqual([false, '方案没有保存成功！']);
    session.config.project.data!.saveSuccess = true;
    expect(leave(true).left).toBe(true);
  });

  // The kind picks the list and the order id becomes the state, URL-encoded: 7&8 turns into 7%268.
  // An empty id still leaves the parameter in place.
  test.each([
    ['1', '', 'https://erp.test/Order/newolist?state='],
    ['2', '7&8', 'https://erp.test/Order/cslist?state=7%268'],
    ['3', '7', 'https://erp.test/Order/cwlist?state=7'],
  ])('an order of kind %s leads to its list', (orderType, orderID, address) => {
    session.config.orderType = orderType;
    session.config.order.orderID = orderID;
    leave();
    expect(location.href).toBe(address);
  });

  test('from anywhere else back to the page before, or by what the host offers', () => {
    leave();
    expect(back).toHaveBeenCalledOnce();
    session.config.redirect = 'net';
    leave();
    expect(closeAudi).toHaveBeenCalledOnce();
  });

  // With no page number the whole query is dropped, even though the tab is set.
  test.each([
    ['a list in its state', 'T', 'P', 'https://shop.test/list?tabkeyw=T&pagcurrent=P'],
    ['a list alone', 'T', '', 'https://shop.test/list'],
  ])('of the platform: %s', (_name, tabkeyw, pagcurrent, address) => {
    session.config.runMode = 'cvn';
    Object.assign(session.config.yun, { invokeType: 7, backurl: 'https://shop.test/list', tabkeyw, pagcurrent });
    // Gives the plan content, because an empty one survives closing and the null check would fail.
    addFirstFrame();
    leave();
    expect([location.href, session.config.project.data]).toEqual([address, null]);
  });
});
