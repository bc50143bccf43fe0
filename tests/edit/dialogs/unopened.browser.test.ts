import { beforeEach, expect, test, vi } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import CrossView from '@edit/dialogs/drawing/CrossView.vue';
import ResourceYarns from '@edit/dialogs/materials/ResourceYarns.vue';
import OrderOption from '@edit/dialogs/orders/OrderOption.vue';
import ProcessView from '@edit/dialogs/quotation/ProcessView.vue';
import type { Panels } from '@edit/framework/registries/Panels';
import { SashMovement } from '@edit/model3d/geometry/OpeningUtil';
import type { D3ProjectModel } from '@edit/model3d/scene/D3ProjectModel';
import { CrossCutData } from '@edit/planview/CrossCutData';
import type { BudgetSectionData } from '@edit/quotation/budget/BudgetSectionData';
import { InitMenuCommand } from '@edit/server/business/InitMenuCommand';
import Menu from '@edit/shell/panels/Menu.vue';
import ProjectView from '@edit/spare/dialogs/ProjectView.vue';
import { showPanel } from '@tests/fixtures/showPanel';
import { openDesign } from '../quotation/demoWindow';

// Panels that no button of the editor opens: other pages may.

let session: ReturnType<typeof openDesign>;
beforeEach(() => {
  session = openDesign();
});

const button = (name: string) => page.getByRole('button', { name, exact: true });

test('the drawing of a bar is moved, zoomed and turned to its other faces', async () => {
  const panel = showPanel<Panels['process']>(ProcessView);
  session.views.setPanel('process', panel);
  const bar = { height: 1000, length: 60, width: 50, lapA: '45A', lapB: '45B' };
  session.config.threed.project = { tmpType: SashMovement.SWINGS } as D3ProjectModel; // so the lock has holes
  session.logics.process.displayView(true, { id: '7001', data: {} } as unknown as BudgetSectionData, bar, true);
  const drawing = page.getByAltText('D');
  await expect.element(drawing).toBeVisible();
  await expect.element(page.getByRole('img', { name: '料单二维码' })).toBeVisible();
  const box = () => (drawing.element() as HTMLElement).getBoundingClientRect();
  const sheet = drawing.element().parentElement!;
  await expect.poll(() => box().width).toBeLessThanOrEqual(sheet.clientWidth); // it is shown as a whole
  const whole = box();
  await commands.takePicture('body', 'bar-faces');

  await button('放大').click();
  expect(box().width).toBeCloseTo(whole.width * 1.25, 0);
  expect(box().left + box().width / 2).toBeCloseTo(whole.left + whole.width / 2, 0);
  const send = (type: string, clientX: number, clientY: number) =>
    sheet.dispatchEvent(new PointerEvent(type, { clientX, clientY, isPrimary: true, pointerId: 1, bubbles: true }));
  sheet.setPointerCapture = () => {};
  const { left, top } = box();
  for (const [type, x, y] of [
    ['pointerdown', 500, 400],
    ['pointermove', 540, 430],
    ['pointerup', 540, 430],
  ] as const)
    send(type, x, y);
  await expect.poll(() => [box().left - left, box().top - top].map(Math.round)).toEqual([40, 30]);
  await button('还原').click();
  await expect.poll(() => box()).toEqual(whole);

  await page.getByRole('tab', { name: 'B' }).click();
  await expect.element(page.getByAltText('B')).toBeVisible();
});

test('what belongs to a tab of the top menu floats below it, until the pointer leaves', async () => {
  new InitMenuCommand().execute();
  const panel = showPanel<Panels['menu']>(Menu);
  session.views.setPanel('menu', panel);
  const { menu } = session.logics;
  const open = vi.spyOn(menu, 'orderManagement').mockReturnValue();
  const [file, , price] = session.config.menu.data;
  const hover = (data = file!): void => menu.showMenuSubFloat({ data, x: 300, width: 60 });
  hover();
  await expect.element(page.getByRole('menuitem', { name: '新建方案' })).toBeVisible();
  await commands.takePicture('body', 'menu-float');
  hover(price);
  await expect.element(page.getByRole('menuitem', { name: '快速下料' })).toBeDisabled();
  window.dispatchEvent(new PointerEvent('pointermove', { clientX: 900, clientY: 100 }));
  await expect.element(page.getByRole('menu')).not.toBeInTheDocument();
  hover();
  await page.getByRole('menuitem', { name: '打开订单' }).click();
  expect(open).toHaveBeenCalledOnce();
  await expect.element(page.getByRole('menu')).not.toBeInTheDocument();
});

test('places for screen sashes', async () => {
  const panel = showPanel<Panels['yarns']>(ResourceYarns);
  panel.setVisible(true);
  const tiles = page.getByRole('group', { name: '纱扇' }).getByRole('button');
  await expect
    .poll(() => tiles.elements().map((tile) => tile.ariaPressed))
    .toEqual(['true', ...Array(11).fill('false')]);
  await commands.takePicture('body', 'chooser-screen-sashes');
  await button('取消').click();
  await expect.element(page.getByRole('dialog')).not.toBeInTheDocument();
});

test('the summary of a plan', async () => {
  session.plan.count = 3;
  session.plan.price = { amount: 0.1 } as never;
  showPanel(ProjectView);
  await expect.element(page.getByText('￥0.3')).toBeVisible();
  await commands.takePicture('body', 'plan-summary');
});

test('answers for an order count at once, and are checked', async () => {
  const panel = showPanel<Panels['orderOption']>(OrderOption);
  panel.setVisible(true);
  await userEvent.type(page.getByRole('textbox', { name: '备注' }), '先装主卧{Tab}');
  const [frame] = session.logics.property.getOptions();
  expect(frame!.data.orderOptions!.find(({ label }) => label === '备注')!.value).toBe('先装主卧');
  await commands.takePicture('body', 'order-options');
  session.plan.needValidate = false;
  await button('确认').click();
  expect(session.plan.needValidate).toBe(true);
  await userEvent.keyboard('{Escape}');
});

test('a cut through the design', async () => {
  const panel = showPanel<Panels['cross']>(CrossView);
  panel.setVisible(true);
  panel.setData(new CrossCutData(session.plan, 'y', session.plan.mainFrame!.center!.y));
  await expect.element(page.getByAltText('剖面图')).toBeVisible();
  await commands.takePicture('body', 'cross-section');
});
