/*
 * Shows the panels for orders, plans, customers and dealers in a browser, each on a session opened
 * for the test. The tests set the order and plan in `config`, hand data to a panel through
 * `setData`, and then press buttons or look for texts. Calls that would open a plan, ask the
 * server or close a panel are replaced by spies where a test counts them. Several tests depend on
 * the width of the window, or on whether the open plan is empty, since both decide which panels
 * give way to each other.
 */
import { DealerData } from '@edit/catalog/business/DealerData';
import { OrderData } from '@edit/catalog/business/OrderData';
import OrderMainPanel from '@edit/shell/panels/OrderMainPanel.vue';
import OrderManager from '@edit/dialogs/orders/OrderManager.vue';
import OrderPanel from '@edit/dialogs/orders/OrderPanel.vue';
import CustomerList from '@edit/dialogs/people/CustomerList.vue';
import DealerList from '@edit/dialogs/people/DealerList.vue';
import ProjectPanel from '@edit/dialogs/plans/ProjectPanel.vue';
import { ProjectData } from '@edit/document/plan/ProjectData';
import type { Panels } from '@edit/framework/registries/Panels';
import { ReferViews } from '@edit/framework/registries/ReferViews';
import { HttpUtils } from '@edit/server/http/HttpUtils';
import Navigator from '@edit/shell/panels/Navigator.vue';
import NoticeQueue from '@edit/shell/panels/NoticeQueue.vue';
import { ProjectCreateCommand } from '@edit/workflow/ProjectCreateCommand';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { pressDrawing } from '@tests/fixtures/pressDrawing';
import { openSession } from '@tests/fixtures/session';
import { showPage, showPanel } from '@tests/fixtures/showPanel';
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { h, nextTick } from 'vue';

test('orders show their lines, whose plans are opened if they have one', async () => {
  const { config, logics } = openSession({ runMode: 'cvn' });
  // Keeps the press from loading a plan, and records the id it was asked for.
  const open = vi.spyOn(logics.project, 'open').mockReturnValue();
  config.orderList.list = [
    new OrderData({ order_id: '1', order_sn: 'D1', order_state: '000' }),
    new OrderData({
      order_id: '2',
      order_sn: 'D2',
      order_state: 1,
      extend_order_goods: [
        { rec_id: '3', plan_id: '0', check_type: 3 },
        { rec_id: '4', plan_id: '77', check_type: 9 },
      ],
    }),
  ];
  const panel = showPanel<Panels['orderManager']>(OrderManager);
  panel.setCurrentState('manager');
  panel.setVisible(true);
  panel.setListData();
  // Each order is a row group of its own, in the order of the list. The state '000' reads as
  // cancelled and 1 as new.
  const orders = page.getByRole('rowgroup');
  await expect.element(orders.nth(0)).toHaveTextContent('已取消');
  await expect.element(orders.nth(1)).toHaveTextContent('新订单');
  const buttons = page.getByRole('button', { name: '打开' });
  // Both buttons belong to the second order, as the first has no lines.
  expect(buttons.elements()).toHaveLength(2);
  // A `plan_id` of '0' stands for no plan: the line has its button, but pressing it opens nothing.
  await buttons.nth(0).click();
  expect(open).not.toHaveBeenCalled();
  await buttons.nth(1).click();
  await expect.poll(() => open.mock.calls).toEqual([['77']]);
});

test('whoever leaves the library goes on with the line of the open plan', () => {
  const { config } = openSession({ runMode: 'cvn' });
  const lines = ['3', '4'].map((id) => ({ rec_id: id, plan_id: `7${id}` }));
  config.order.data = new OrderData({ order_id: '1', extend_order_goods: lines });
  config.project.data!.id = '74';
  const panel = showPanel<Panels['orderMain']>(OrderMainPanel);
  panel.setData(config.order.data);
  panel.restoreRec();
  expect(config.order.recID).toBe('4');
});

test('how many are wanted follows undo and redo', async () => {
  const { config, logics, presenter } = openSession({ runMode: 'cvn' });
  const panel = showPanel<Panels['orderMain']>(OrderMainPanel);
  config.order.data = new OrderData({ order_id: '1', extend_order_goods: [{ rec_id: '3', goods_num: 1 }] });
  panel.setData(config.order.data, true);
  // The count is changed for the selected line, so one has to be selected first. Undo must then
  // bring back the 1 it came with.
  logics.orderMain.selectRec(config.order.data.goodsList[0]!);
  logics.property.changeCount(3);
  await expect.element(page.getByText('X3/')).toBeVisible();
  presenter.undo();
  await expect.element(page.getByText('X1/')).toBeVisible();
  presenter.redo();
  await expect.element(page.getByText('X3/')).toBeVisible();
});

test.each([
  [1024, '展开订单'],
  [1280, '收起订单'],
])('a press on the drawing, %i px wide, leaves a panel to "%s"', async (width, handle) => {
  await page.viewport(width, 800);
  const { config } = openSession({ runMode: 'cvn' });
  const panel = showPanel<Panels['orderMain']>(OrderMainPanel);
  config.order.data = new OrderData({ order_id: '1', extend_order_goods: [{ rec_id: '3', plan_id: '73' }] });
  // The plan counts as drawn without anything being drawn in it.
  vi.spyOn(config.project.data!, 'empty', 'get').mockReturnValue(false);
  panel.setData(config.order.data, true);
  // The panel starts unfolded at both widths, because `setData` got true. The press then folds it
  // at 1024, where the handle offers 展开订单, and leaves it alone at 1280.
  await expect.element(page.getByRole('button', { name: '收起订单' })).toBeVisible();
  pressDrawing();
  await expect.element(page.getByRole('button', { name: handle })).toBeVisible();
});

test('on a phone the catalog makes way for an open order, until a press on the drawing', async () => {
  // Registered before the size is changed, so the window gets its usual size back even when an
  // expectation fails.
  onTestFinished(() => page.viewport(1280, 800));
  await page.viewport(844, 390);
  const { config } = openSession({ runMode: 'cvn' });
  // Filled by the `ref` function while the page is drawn, so it can be used once `showPage` has
  // run.
  let panel!: Panels['orderMain'];
  showPage(() => [h(Navigator), h(OrderMainPanel, { ref: (view) => void (panel = view as never) })]);
  const catalog = page.getByRole('tab', { name: '框梃' });
  await expect.element(catalog).toBeVisible();
  config.order.data = new OrderData({ order_id: '1', extend_order_goods: [{ rec_id: '3', plan_id: '73' }] });
  panel.setData(config.order.data, true);
  await expect.element(catalog).toBeVisible(); // a new window begins with it
  // The same call as above is repeated with a plan that isn't empty, and that alone makes the
  // catalog give way.
  vi.spyOn(config.project.data!, 'empty', 'get').mockReturnValue(false);
  panel.setData(config.order.data, true);
  await expect.element(catalog).not.toBeInTheDocument(); // nobody can reach it
  // The press folds the order, and the catalog comes back in the room this leaves.
  pressDrawing();
  await expect.element(catalog).toBeVisible();
});

test('on a phone findings make way for the lines of an open order, and leave its buttons free', async () => {
  onTestFinished(() => page.viewport(1280, 800));
  await page.viewport(844, 390);
  const { config, logics } = openSession({ runMode: 'cvn' });
  const add = vi.spyOn(logics.orderMain, 'newLine').mockReturnValue();
  let panel!: Panels['orderMain'];
  // Registers the findings under `ReferViews`, where the test itself and other panels can reach
  // them.
  const findings = (view: unknown): void => void (ReferViews.instance.notice = view as Panels['notice']);
  showPage(() => [
    h(NoticeQueue, { ref: findings }),
    h(OrderMainPanel, { ref: (view) => void (panel = view as never) }),
  ]);
  config.order.data = new OrderData({ order_id: '1', extend_order_goods: [{ rec_id: '3', plan_id: '73' }] });
  // Without the second argument the order stays folded, so there is room for the findings until
  // 展开订单 is pressed.
  panel.setData(config.order.data);
  // Even an empty list brings up the panel with its heading, which is all this test needs.
  ReferViews.instance.notice!.setData([]);
  await expect.element(page.getByText('提示消息')).toBeVisible();
  await page.getByRole('button', { name: '展开订单' }).click();
  await expect.element(page.getByText('提示消息')).not.toBeInTheDocument();
  // The click goes through the browser, so it would not arrive if the findings still covered the
  // button.
  await page.getByRole('button', { name: '新建子订单' }).click();
  await expect.poll(() => add.mock.calls.length).toBe(1);
  await expect.element(page.getByRole('button', { name: '收起订单' })).toBeVisible(); // there is nothing new to draw
});

test('the list of orders stays until the answer to a binding has come', async () => {
  const { logics } = openSession({ runMode: 'cvn' });
  const close = vi.spyOn(logics.orderManager, 'close').mockReturnValue();
  const panel = showPanel<Panels['orderManager']>(OrderManager);
  panel.setCurrentState('bind');
  panel.setVisible(true);
  // While the binding is under way there is no button to close the list. The failure has to bring
  // it back, or the list could not be left.
  panel.switchState('loading', '订单绑定中，请稍后...');
  const button = page.getByRole('button', { name: '关闭' });
  await expect.element(button).not.toBeInTheDocument();
  panel.switchState('failure', '绑定订单失败');
  await button.click();
  expect(close).toHaveBeenCalledOnce();
});

test('an order that didn’t come is asked for again, in the place of plans without one', async () => {
  const { config, logics } = openSession({ runMode: 'cvn' });
  const refresh = vi.spyOn(logics.orderMain, 'refreshOrder').mockResolvedValue();
  // The id is known but the order itself has not come. This is what tells a lost order from a
  // window that has none, where 新建方案 would be offered.
  config.order.orderID = '7017';
  showPanel<Panels['orderMain']>(OrderMainPanel).setData(null);
  await page.getByRole('button', { name: '展开订单' }).click();
  expect(page.getByText('新建方案').elements()).toEqual([]);
  await page.getByRole('button', { name: '重试' }).click();
  expect(refresh).toHaveBeenCalledOnce();
});

test('a plan that is begun beside others joins their group, until another one is opened', async () => {
  const { config } = openSession({ runMode: 'cvn' });
  // The open plan is one of a group of two, so a plan begun from here belongs with them.
  config.project.data = new ProjectData({ id: '73', same_level_projects: [{ id: '72' }, { id: '73' }] });
  showPanel<Panels['orderMain']>(OrderMainPanel).setData(null);
  await page.getByRole('button', { name: '展开订单' }).click();
  await page.getByRole('button', { name: '新建方案' }).click();
  // The new plan has no id yet, so the group is remembered apart from it, by the id of the plan it
  // was begun beside.
  expect([config.project.data.id, config.project.groupID]).toEqual(['', '73']);
  // Opening a plan by any other way must clear the group, or the next save could tie it to plans
  // it has nothing to do with.
  config.project.data = new ProjectData({ id: '80' });
  expect(config.project.groupID).toBe('');
});

test('the answers beside the drawing are those of the plan that is open now', async () => {
  const { config, presenter } = openSession({ runMode: 'cvn' });
  loadDemoCatalog();
  const panel = showPanel<Panels['orderMain']>(OrderMainPanel);
  panel.setData(null);
  await page.getByRole('button', { name: '展开订单' }).click();
  await page.getByText('下单选项').click();
  const field = page.getByRole('textbox', { name: '安装位置' });
  await field.fill('主卧');
  // Held on to because the open plan is replaced below, and the old one is checked again at the
  // end.
  const before = config.project.data!;
  // Each input goes to the plan at once, without waiting for the field to be left.
  expect([before.install, before.needSave], 'while it is being typed').toEqual(['主卧', true]);
  // The same plan is handed over again. The field must not be built anew, as whoever is typing
  // would lose the focus.
  panel.setData(null); // as after a save
  await nextTick();
  await expect.element(field).toHaveFocus();
  // Now the plan does change, so the field has to show the empty answer of the new one. What is
  // typed next belongs to 书房, while the old plan keeps 主卧.
  presenter.execute(new ProjectCreateCommand({ planname: '书房' }));
  await expect.element(field).toHaveValue('');
  await field.fill('书房');
  await userEvent.tab();
  expect([before.install, config.project.data!.install]).toEqual(['主卧', '书房']);
});

test('customers that did not come are asked for again, and only then there are none', async () => {
  const { logics, views } = openSession({ runMode: 'cvn' });
  // `displayView` finds the list through the registered views, so it has to be registered before
  // it is called.
  views.setPanel('customer', showPanel<Panels['customer']>(CustomerList));
  const post = vi
    .spyOn(HttpUtils, 'post')
    .mockImplementation((_url, _vars, _result, fault) => fault!(new Error('lost')));
  logics.customer.displayView(true);
  await expect.element(page.getByText('加载失败')).toBeVisible();
  // A lost answer must not pass for a list without customers.
  expect(page.getByText('暂无顾客').elements()).toEqual([]);

  // Replaces the failure for the next request: a successful answer whose list is empty.
  post.mockImplementation((_url, _vars, result) => result!({ result: { code: 200, datas: { list: [] } } }));
  await page.getByRole('button', { name: '重试' }).click();
  await expect.element(page.getByText('暂无顾客')).toBeVisible();
  await userEvent.keyboard('{Escape}'); // the button that had the keyboard is gone
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
});

test('a store without any text can’t be chosen', async () => {
  openSession({ runMode: 'erp' });
  const panel = showPanel<Panels['dealer']>(DealerList);
  panel.setVisible(true);
  // The second dealer has an id and nothing to show, so its row would be blank.
  panel.setData([new DealerData({ store_id: '1', number: 'A01' }), new DealerData({ store_id: '2' })]);
  // `elements()` below doesn't wait, so the list has to be there before its rows are counted.
  await expect.element(page.getByRole('row', { name: 'A01' })).toBeVisible();
  expect(page.getByRole('rowgroup').last().getByRole('row').elements()).toHaveLength(1);
});

test.each([OrderPanel, ProjectPanel])(
  'where customers are only chosen, nobody types their name and telephone ($__name)',
  async (form) => {
    // Set before the form is shown, so the fields are disabled from the start. Both forms have to
    // respect it for name and telephone alike.
    openSession({ runMode: 'cvn' }).config.setting.editCustmer = false;
    showPanel<Panels['order' | 'project']>(form).setVisible(true);
    for (const name of ['顾客姓名', '顾客手机']) await expect.element(page.getByLabelText(name)).toBeDisabled();
  },
);
