import type { ProjectData } from '@edit/document/plan/ProjectData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import { LeafAllAddCommand } from '@edit/edits/leaves/LeafAllAddCommand';
import type { JsonMap } from '@edit/framework/records/VO';
import { DWPresenter } from '@edit/framework/session/DWPresenter';
import { ProjectExportBudgetCommand } from '@edit/quotation/budget/ProjectExportBudgetCommand';
import { ProjectValidateCommand } from '@edit/quotation/check/ProjectValidateCommand';
import { OrderAddCommand } from '@edit/workflow/orders/OrderAddCommand';
import { ProjectResultsCommand } from '@edit/quotation/ProjectResultsCommand';
import { ProjectSaveCommand } from '@edit/workflow/saving/ProjectSaveCommand';
import { EditorServer, run } from '@tests/fixtures/EditorServer';
import { Random } from '@tests/fixtures/Random';
import { until } from '@tests/fixtures/until';
import { EDITS } from '@tests/fixtures/walk/EDITS';
import { expect, test } from 'vitest';
import { chooseProduct } from '../server/productLoads';

const server = EditorServer.forTests();

/** What changes a window and leaves it whole. */
const STEPS = `
  addFrame addCorner resizeFrame bendFrame addMullion addLeaf divideSash changePost
  changeColor changeGlassScheme changeMetal addHole cancelFill thickenWall changeCount`.match(/\w+/g)!;
const MOST_FRAMES = 3;

function draw(plan: ProjectData, random: Random): void {
  const { instance: presenter } = DWPresenter;
  for (const step of ['addFrame', 'addLeaf', ...Array.from({ length: 10 }, () => random.pick(STEPS)!)]) {
    const edit = step === 'addFrame' && plan.frames.length >= MOST_FRAMES ? null : EDITS[step]!(plan, random);
    if (edit) presenter.execute(edit);
  }
  presenter.execute(new LeafAllAddCommand(null, AreaUtil.retrieveAreasEmpty()));
}

/** What is cut, and the lines of the price sheet. */
async function listsOf(plan: ProjectData): Promise<string[]> {
  await run(new ProjectExportBudgetCommand(plan));
  const { accessLensInView, fillsInView, sectionsInView } = plan.budget!;
  return [
    ...[...sectionsInView, ...accessLensInView].map((bar) => [bar.bale, bar.profileID, bar.finalSize, bar.count]),
    ...fillsInView.map((pane) => [pane.bale, pane.label, pane.finalWidth, pane.finalHeight, pane.count]),
    ...plan.price!.itemsInView.map(({ amount, bale, label }) => [bale, label, amount]),
  ].map(String);
}

async function linesOf(order: string): Promise<JsonMap[]> {
  const { datas } = await server.call('platform orders/getone', { id: order });
  return [(datas as JsonMap).extend_order_goods].flat() as JsonMap[];
}
const FIGURES = ['goods_amount', 'goods_num', 'goods_l', 'goods_h', 'goods_acreage', 'check_type'];
const figuresOf = (line: JsonMap): unknown[] => FIGURES.map((key) => Number(line[key]));

test.each([1, 2, 3, 5])('ordered window by window, a plan costs and takes the same (%i)', async (seed) => {
  const { config, logics } = await server.start();
  await chooseProduct('1101');
  const plan = config.project.data!;
  const random = new Random(seed);
  draw(plan, random);
  await run(new ProjectValidateCommand(plan, false));
  const isDiscounted = random.chance(0.3);
  if (isDiscounted) logics.price.changeDiscount(null, 0.95);
  const lists = await listsOf(plan);
  const { count, ownModules, price } = plan;
  await run(new ProjectSaveCommand(plan, { tip: false }));
  Object.assign(config.customer.data!, { label: '林晓', tel: '13000000155' });
  const details = { num: count, projectName: '', orderTypeID: '21', pro_type: '20', remark: '' };
  await run(new OrderAddCommand(details, false, true, true));
  await until(() => expect(DWPresenter.instance.executing).toBe(false));

  const { orderID } = config.order;
  const lines = await linesOf(orderID);
  expect(lines).toHaveLength(ownModules.length);
  expect(lines.reduce((sum, line) => sum + Number(line.goods_amount), 0)).toBeCloseTo(price!.amount, 2);
  const parts: string[] = [];
  for (const { plan_id } of lines) {
    const session = await server.start({ plan_id: String(plan_id) });
    const part = session.config.project.data!;
    await run(new ProjectResultsCommand(part));
    parts.push(...(await listsOf(part)));
    if (!isDiscounted) session.logics.project.invalidateDesign(); // which asks about the discount
    await run(new ProjectSaveCommand(part, { tip: false }));
  }
  expect(parts.sort()).toEqual(lists.sort());
  expect((await linesOf(orderID)).map(figuresOf)).toEqual(lines.map(figuresOf));
});
