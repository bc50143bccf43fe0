/*
 * Exercises the controllers behind the menus and panels: printing, orders, preferences, the
 * network display and the lists of colours and options. A fresh session with the demo catalog is
 * made before the tests, and panels are replaced by mocks that record what the controller tells
 * them. Requests are either stubbed or answered by hand, which lets a test decide when and in what
 * order results arrive. What the user would read is taken from the session's prompts and alerts.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { MenuData } from '@edit/catalog/business/MenuData';
import { PartCode } from '@edit/codes/PartCode';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { EventBus } from '@edit/framework/messages/EventBus';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { flashvars } from '@edit/framework/session/flashvars';
import { LocalSettingsStore } from '@edit/framework/session/LocalSettingsStore';
import { Network } from '@edit/framework/session/Network';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { OrderListLoadCommand } from '@edit/server/business/OrderListLoadCommand';
import { HttpUtils } from '@edit/server/http/HttpUtils';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { addBeside, addFirstFrame } from '@tests/fixtures/frames';
import { mockPanel } from '@tests/fixtures/mockPanel';
import { openSession, type Session } from '@tests/fixtures/session';
import { until } from '@tests/fixtures/until';

let session: Session;
beforeEach(() => {
  session = openSession();
  loadDemoCatalog();
});
// Some spies sit on shared objects such as HttpUtils and StorageUtil.local and would otherwise
// last into the next test.
afterEach(() => vi.restoreAllMocks());

describe('printing', () => {
  const HOST = 'https://shop.test/';
  let opened: string[];
  beforeEach(() => {
    opened = [];
    const { config } = session;
    Object.assign(flashvars, { cvnHost: HOST, erpHost: HOST });
    // The ampersand in the key shows that it gets encoded: the expected addresses contain a%26b.
    Object.assign(config, { key: 'a&b', cvnHost: HOST, erpHost: HOST });
    config.project.data!.id = '77';
    const subscription = EventBus.on('print', (url: string) => opened.push(url));
    // Vitest runs a function returned from beforeEach after the test, so the listeners don't pile
    // up.
    return () => subscription.destory();
  });

  const print = (report: string, domin = ''): void => {
    const form = new MenuData('报价单', null, 'printPlan', 160, true, ['BJD', report, 'plan/data']);
    session.logics.menu.executeMenuItemCallback(Object.assign(form, { domin }));
  };

  // A report name leads to showReport.jsp, an empty one to handle/print. An order id takes the
  // place of the plan's 77 and also drops the plan marker: ids stays empty, or the suffix -plan is
  // missing.
  test.each([
    [
      'a report of the plan',
      'bj.rpx',
      '',
      'demo/reportJsp/showReport.jsp?rpx=bj.rpx&getkey=a%26b&urls=plan/data&id=77&ids=plan',
    ],
    [
      'a report of its order',
      'bj.rpx',
      '9',
      'demo/reportJsp/showReport.jsp?rpx=bj.rpx&getkey=a%26b&urls=plan/data&id=9&ids=',
    ],
    ['a form of the plan', '', '', 'handle/print/BJD-77-plan?getkey=a%26b'],
    ['a form of its order', '', '9', 'handle/print/BJD-9?getkey=a%26b'],
  ])('%s', (_what, report, order, address) => {
    session.config.order.orderID = order;
    print(report, HOST);
    expect(opened).toEqual([HOST + address]);
  });

  test('the key goes to no other server, and menus run nothing but what they offer', () => {
    // The first address begins like HOST but names another server, and the last is empty. None is
    // opened, and there is one prompt for each.
    for (const domin of ['https://shop.test.evil/', 'javascript:alert(1)//', '']) print('', domin);
    expect([opened, session.prompts.length]).toEqual([[], 3]);
    // Objects inherit a member called constructor, so a plain lookup by name would find one. The
    // test passes here if the call doesn't throw.
    session.logics.menu.executeMenuItemCallback(new MenuData('', null, 'constructor'));
  });
});

test("only checked plans of one's own are bound to orders; the list of orders always opens", async () => {
  const { config, logics, views } = session;
  const modes: string[] = [];
  views.setPanel('orderManager', mockPanel<'orderManager'>({ setCurrentState: (mode) => void modes.push(mode) }));
  vi.spyOn(logics.orderManager, 'goto').mockImplementation(() => {});
  const plan = config.project.data!;
  addFirstFrame();
  logics.menu.manageOrder('bind');
  // The first attempt to bind came before this and leaves no mode behind. From here on the plan
  // counts as checked.
  plan.passValidate = 1;
  logics.menu.manageOrder('bind');
  // The panel gets its state only after a while, so the test has to wait before it makes the plan
  // a foreign one.
  await until(() => expect(modes).toEqual(['bind']));
  plan.sourcetype = '2';
  logics.menu.bindOrder();
  logics.menu.manageOrder('manager');
  expect([modes, session.alerts.length]).toEqual([['bind', 'manager'], 1]);
});

test('orders that come late give way to those that were asked for since', () => {
  const { config, views } = session;
  const shown: string[][] = [];
  const setListData = () => void shown.push(config.orderList.list.map(({ order_sn }) => order_sn));
  views.setPanel('orderManager', mockPanel<'orderManager'>({ setListData }));
  // Both commands exist before a result comes in. The second is the newer request, so the result
  // of the first is dropped even though it arrives first.
  const loads = ['all', 'new'].map((order_sn) => ({ order_sn, load: new OrderListLoadCommand() }));
  for (const { load, order_sn } of loads) load.processResult({ code: 200, datas: { list: [{ order_sn }] } });
  expect(shown).toEqual([['new']]);
});

test("preferences count at once, are kept, and say so when they can't be", () => {
  const { config, logics, prompts } = session;
  const { setting } = logics;
  setting.changeMaxHistoryLength(250);
  setting.changeMaxHistoryLength(NaN);
  setting.changeReverseRuler(true);
  setting.changeFontSize('sizeRuler', 90);
  // Neither 250 nor NaN is taken over as the length of the history, which is 100 afterwards.
  expect([config.maxHistoryLength, config.reverseRuler, config.fonts.sizeRuler]).toEqual([100, true, 90]);
  const stored = () => LocalSettingsStore.getLocal(DesignConsts.TITLE).data;
  // The stored names can differ from those in the config: reverseRuler is kept as rulerReverse.
  expect(stored()).toMatchObject({ maxHistoryLength: 100, rulerReverse: true, fonts: { sizeRuler: 90 } });
  vi.spyOn(StorageUtil.local, 'setItem').mockImplementation(() => {
    throw new Error('full');
  });
  setting.changePartitionRuler(false);
  // The change holds for this session although it couldn't be stored, and the user is told once.
  expect([config.equipartitionRuler, prompts]).toEqual([
    false,
    ['系统设置不允许使用共享对象缓存，当前设置不会被保存！'],
  ]);
});

test('one probe at a time tells how fast the server answers', () => {
  const { logics, views } = session;
  session.config.erpHost = 'https://shop.test/';
  const shown: unknown[][] = [];
  views.setPanel('netStatus', { update: (...state) => void shown.push(state) });
  // The stub never answers, so the first probe stays open and the second call of detectNet sends
  // nothing.
  const post = vi.spyOn(HttpUtils, 'post').mockImplementation(() => {});
  logics.netStatus.detectNet();
  logics.netStatus.detectNet();
  expect(post).toHaveBeenCalledTimes(1);
  // The fourth argument of post is the error callback. Calling it shows 0 in red and ends the
  // probe, so the next detectNet may send again.
  post.mock.calls[0]![3]!(new Error('no network'));
  logics.netStatus.detectNet();
  // These values sit on the borders: 299 is still green, 300 is yellow and 1000 is red.
  for (const milliseconds of [299, 300, 1000]) logics.netStatus.analyzeStatus(milliseconds);
  expect(post).toHaveBeenCalledTimes(2);
  expect(shown).toEqual([
    [0, '#ff0000'],
    [299, '#00CC00'],
    [300, '#FFCC00'],
    [1000, '#FF0000'],
  ]);
});

test('a page in place of the server’s answer is no network, unless the server has always answered so', () => {
  const { config, logics } = session;
  config.erpHost = 'https://shop.test/';
  const post = vi.spyOn(HttpUtils, 'post');
  const isLostAfter = (result: unknown): boolean => {
    // The answer comes within the call of post, so Network.isLost can be read straight after
    // detectNet.
    post.mockImplementationOnce((_url, _fields, onResult) => void onResult!({ result }));
    logics.netStatus.detectNet();
    return Network.isLost;
  };
  const page = '<!doctype html><title>WLAN</title>';
  // The order matters. The first page is accepted because no other answer is known yet; after 'ok'
  // the same page means that the network is lost, until a proper answer ends that.
  expect([page, 'ok', page, { code: 200 }].map(isLostAfter)).toEqual([false, false, true, false]);
});

test('lists of colours and options go by module numbers', () => {
  const { property } = session.logics;
  const plan = session.config.project.data!;
  const first = addFirstFrame();
  const second = addBeside(first, DockUtil.RIGHT);
  [first.bale, second.bale] = ['K10', 'K2'];
  vi.spyOn(first.bom!, 'multicolor', 'get').mockReturnValue(true);
  vi.spyOn(first.bom!, 'showColorZ', 'get').mockReturnValue(true);
  const sides = ['室内色', '室外色', '撞色'];
  // Each frame contributes its three colours in a row, with all of K10 before K2.
  expect(property.getColors().map(({ label }) => label)).toEqual(
    ['K10', 'K2'].flatMap((bale) => sides.map((side) => bale + side)),
  );
  expect(property.getOptions().map(({ label }) => label)).toEqual(['K10', 'K2']);
  plan.hostIDs = [first.id]; // a line of an order asks for its own frames only
  expect(property.getOptions().map(({ data }) => data)).toEqual([first]);
  plan.hostIDs = [];
  // getParts puts K2 before K10, unlike the two lists above.
  expect(property.getParts(PartCode.FRAME)).toEqual([second, first]);
});
