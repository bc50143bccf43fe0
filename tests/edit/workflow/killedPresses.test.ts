import type { JsonMap } from '@edit/framework/records/VO';
import { ProjectSaveCommand } from '@edit/workflow/saving/ProjectSaveCommand';
import { BackendProgram } from '@tests/fixtures/BackendProgram';
import { EditorServer, run } from '@tests/fixtures/EditorServer';
import { LossyProxy } from '@tests/fixtures/LossyProxy';
import { until } from '@tests/fixtures/until';
import { afterAll, expect, test } from 'vitest';
import { storeWindow } from './planStore';

/** `PRESSES=300 npx vitest run …` does it three hundred times; every second one costs a start of the back end. */
const PRESSES = Number(process.env.PRESSES ?? 8);

const program = new BackendProgram();
let address = '';
const proxy = new LossyProxy(() => address);
afterAll(async () => {
  proxy.close();
  await program.remove();
});

test('a press that dies with the back end, or whose answer gets lost, makes one record after its repeat', async () => {
  address = await program.start();
  const server = await EditorServer.at(await proxy.open());
  const { id } = await storeWindow(server);
  const { alerts, config, logics, presenter } = await server.start({ plan_id: id });
  const plan = config.project.data!;
  Object.assign(config.dealer.data!, { storeID: '125' });

  const made = async (call: string, fields: Record<string, string>): Promise<JsonMap[]> =>
    ((await server.call(`platform ${call}`, fields)).datas as { list: JsonMap[] }).list;
  const save = async (): Promise<boolean> => {
    await run(new ProjectSaveCommand(plan));
    return plan.saveSuccess;
  };
  const order = async (): Promise<boolean> => {
    // The same window for the next customer: that is meant.
    const agree = (): void =>
      alerts.splice(0).forEach(({ buttons, msg }) => /再次下单/.test(msg) && buttons[0]!.callback!());
    const asking = setInterval(agree, 10);
    const pressed = logics.order.submitOrder({
      num: 1,
      projectName: '',
      orderTypeID: '21',
      pro_type: '20',
      remark: '',
    });
    await pressed.finally(() => clearInterval(asking));
    await until(() => expect(presenter.executing).toBe(false));
    return !config.order.placable;
  };
  const began = performance.now();
  plan.id = '';
  await save();
  const usual = performance.now() - began;

  /** How many records were there before the repeat. */
  const outcomes = new Set<number>();
  let own = plan.id;
  for (let i = 0; i < PRESSES; i++) {
    const name = `第${i}次`;
    const isOrder = i % 4 > 1;
    config.project.data = plan; // orders get copies of it, one of which may be open
    logics.project.resetOrder();
    Object.assign(plan, isOrder ? { saveSuccess: true, id: own } : { id: '' });
    plan.label = name;
    Object.assign(config.customer.data!, { label: name, tel: `1300000${1000 + i}` });
    const press = isOrder ? order : save;
    const records = (): Promise<JsonMap[]> =>
      isOrder ? made('orders/list', { buyer_name: name }) : made('userplan/list', { planname: name });

    if (i % 2) {
      const pressed = press();
      await new Promise((resolve) => setTimeout(resolve, usual * 1.5 * Math.random()));
      await program.kill();
      await pressed;
      await program.start();
    } else {
      proxy.losing = isOrder ? 'addo' : 'fnn=create';
      expect(await press()).toBe(false);
    }
    const before = await records();
    expect(before.length, name).toBeLessThan(2);
    outcomes.add(before.length);
    for (let turn = 0; turn < 3 && !(isOrder ? !config.order.placable : plan.saveSuccess); turn++) await press();
    expect(await records(), name).toHaveLength(1);
    if (!isOrder) own = plan.id;
  }
  expect(outcomes).toContain(1);
  if (process.env.PRESSES) console.log(PRESSES, 'presses,', proxy.lost, 'answers lost', [...outcomes]);
}, 3_600_000);
