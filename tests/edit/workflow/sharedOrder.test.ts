import type { JsonMap } from '@edit/framework/records/VO';
import { ProjectSaveCommand } from '@edit/workflow/saving/ProjectSaveCommand';
import { EditorServer, run } from '@tests/fixtures/EditorServer';
import { Random } from '@tests/fixtures/Random';
import { expect, test } from 'vitest';
import { storeWindow } from './planStore';

const server = EditorServer.forTests();
const STEPS = 20;

test.each([1, 2, 3, 4])('an order that two people change has what was typed last (%i)', async (seed) => {
  const random = new Random(seed);
  const plans = [await storeWindow(server), await storeWindow(server)].map(({ id }) => id);
  await server.call('platform orders/batchOrder', { id: plans.join(), buyer_name: '林晓', order_type: 21 });
  const { config, logics } = await server.start({ plan_id: plans[0] });
  const { order, project } = config;
  const orderid = order.orderID;
  const log: string[] = [];

  const stored = async (): Promise<Record<string, object>> => {
    const { datas } = await server.call('platform orders/getone', { id: orderid });
    const lines = (datas as JsonMap).extend_order_goods as readonly JsonMap[];
    return Object.fromEntries(
      lines.map(({ extends: more, goods_num, rec_id, remark }) => {
        return [String(rec_id), { goods_num, remark, install: (more as JsonMap).install }];
      }),
    );
  };
  const wanted = await stored();

  const steps = {
    count: () => logics.property.changeCount(random.between(1, 9)),
    remark() {
      order.rec.remark = `阳台${random.between(1, 99)}`;
      logics.project.invalidateSave();
    },
    place: () => logics.orderOption.changeInstall(`南卧${random.between(1, 99)}`),
    async phone() {
      const { rec_id } = random.pick(order.data!.goodsList)!;
      const install = `书房${random.between(1, 99)}`;
      await server.call('platform orders/goodsremark', { editid: rec_id, install });
      wanted[rec_id] = { ...wanted[rec_id], install };
    },
    async colleague() {
      const { plan_id: planid, rec_id } = random.pick(order.data!.goodsList)!;
      const [num, goods_remark] = [random.between(1, 9), `客厅${random.between(1, 99)}`];
      await server.call('platform orders/updategoods', { orderid, rec_id, planid, num, goods_remark });
      wanted[rec_id] = { ...wanted[rec_id], goods_num: num, remark: goods_remark };
    },
    async look() {
      const now = { ...wanted[order.recID], ...order.rec.unsaved };
      await logics.orderMain.refreshOrder();
      expect(order.rec, log.join()).toMatchObject(now);
    },
    open: () => logics.orderMain.openLine(random.pick(order.data!.goodsList)!),
    async save() {
      wanted[order.recID] = { ...wanted[order.recID], ...order.rec.unsaved };
      await run(new ProjectSaveCommand(project.data!, { tip: false }));
      expect(await stored(), log.join()).toEqual(wanted);
    },
  };
  for (let i = 0; i < STEPS; i++) {
    const name = random.pick(Object.keys(steps) as (keyof typeof steps)[])!;
    log.push(name);
    await steps[name]();
    const { count, install } = project.data!;
    expect([count, install], log.join()).toEqual([order.rec.goods_num, order.rec.install ?? '']);
  }
  await steps.save();
});

test('who copies a window also sees the one that a colleague has added', async () => {
  const [plan, other] = [await storeWindow(server), await storeWindow(server)];
  await server.call('platform orders/batchOrder', { id: plan.id, buyer_name: '林晓', order_type: 21 });
  const { config, logics } = await server.start({ plan_id: plan.id });
  const { order } = config;
  await server.call('platform orders/addgoods', { orderid: order.orderID, planid: other.id, saveAs: '0', num: 1 });
  await logics.orderMain.copyLine();
  expect(order.data!.goodsList.map(({ goods_sn }) => goods_sn.slice(-2))).toEqual(['01', '02', '03']);
  expect(order.recID).toBe(order.data!.goodsList[2]!.rec_id);
});
