import { expect, test } from 'vitest';
import { CustomerData } from '@edit/catalog/business/CustomerData';
import { DealerData } from '@edit/catalog/business/DealerData';
import { CustomerForm } from '@edit/dialogs/people/CustomerForm';
import type { JsonMap } from '@edit/framework/records/VO';
import { ProjectOpenCommand } from '@edit/workflow/opening/ProjectOpenCommand';
import { CustomerSaveCommand } from '@edit/workflow/orders/CustomerSaveCommand';
import { ProjectSaveCommand } from '@edit/workflow/saving/ProjectSaveCommand';
import { EditorServer, run } from '@tests/fixtures/EditorServer';
import { storeOpenPlan, storeWindow } from './planStore';

const server = EditorServer.forTests();

test('a plan stays its customer’s when it is opened after another one and saved', async () => {
  await storeWindow(server);
  const [first, second] = [await storeOpenPlan(server, { customerid: '7' }), await storeOpenPlan(server)];
  const { config, logics } = await server.start({ plan_id: first });
  const customerOf = async (id: string): Promise<unknown> => {
    logics.project.invalidateSave();
    await server.seen();
    await run(new ProjectSaveCommand(config.project.data!));
    const save = (await server.seen()).find(({ name }) => name.includes('userplan/create'));
    expect(save!.fields.planid).toBe(id);
    return save!.fields.customerid ?? '';
  };
  expect(await customerOf(first)).toBe('7');
  await run(new ProjectOpenCommand(second));
  expect(await customerOf(second)).toBe('');
});

test('storing a customer never writes over another one', async () => {
  const { config, logics } = await server.start();
  const current = config.customer.data!;
  const send = async (): Promise<[string, string | undefined]> => {
    await server.seen();
    await run(new CustomerSaveCommand(current));
    const [call] = await server.seen();
    return [call!.name, call!.fields.id];
  };
  const place = { provinceID: '1', cityID: '11', areaID: '111', projectAddress: '湖滨路 1 号' };
  current.take({ label: '林晓', tel: '13000000155', ...place });
  expect((await send())[0]).toContain('client/create');
  const { id } = current;
  expect(current.customerID).toBe(id); // orders name it
  expect(await send()).toEqual([expect.stringContaining('client/update'), id]);

  const form = new CustomerForm();
  Object.assign(form.fields, { label: '周宁', tel: current.tel });
  form.write(current, undefined);
  expect((await send())[0]).toContain('client/create');

  logics.customer.setCustomer(new CustomerData({ id, customer_id: id, true_name: '林晓', mob_phone: '13000000155' }));
  expect(await send()).toEqual([expect.stringContaining('client/update'), id]);
  logics.customer.clear();
  expect([current.id, current.customerID]).toEqual(['', '']);
});

test.each([false, true])(
  'a customer who was chosen in a form that is left isn’t the plan’s (stored: %s)',
  async (isStored) => {
    const { config, logics } = await server.start({ plan_id: (await storeWindow(server)).id });
    const plan = config.project.data!;
    const names = (): unknown[] => [plan.user, plan.tel, config.customer.data!.label];
    const before = names();
    const leave = logics.project.names.hold();
    logics.customer.setCustomer(new CustomerData({ true_name: '何婉清', mob_phone: '13000000103' }));
    expect(names()).not.toEqual(before);
    if (isStored) await run(new ProjectSaveCommand(plan));
    leave();
    expect([names(), plan.needSave]).toEqual([before, isStored]);

    const leaveAgain = logics.project.names.hold();
    logics.customer.setCustomer(new CustomerData({ true_name: '何婉清', mob_phone: '13000000103' }));
    logics.dealer.setDealer(new DealerData({ store_id: '126' }));
    leaveAgain();
    expect([names(), plan.needSave]).toEqual([before, true]); // the plan has another store
  },
);

test('a new plan that was stored for the customer of a form stays theirs when the form is left', async () => {
  const { config, logics } = await server.start({ plan_id: (await storeWindow(server)).id });
  const plan = config.project.data!;
  plan.id = '';
  const leave = logics.project.names.hold();
  logics.customer.setCustomer(new CustomerData({ true_name: '何婉清', mob_phone: '13000000103' }));
  await run(new ProjectSaveCommand(plan));
  leave();
  expect([plan.user, config.customer.data!.label, plan.needSave]).toEqual(['何婉清', '何婉清', false]);
});

test('an order that is passed on to another customer has nothing of the first one’s', async () => {
  const { id } = await storeWindow(server);
  const region = { province_id: '10', city_id: '101', area_id: '10101', community_name: '云栖雅苑' };
  const buyer = { buyer_name: '林晓', buyer_phone: '13000000101', addr_info: '云栖路28号', ...region };
  await server.call('platform orders/batchOrder', { id, order_type: 21, ...buyer });
  const { config, logics } = await server.start({ plan_id: id });
  const next = { true_name: '何婉清', mob_phone: '13000000103', project_address: '东岸路8号' };
  logics.customer.setCustomer(new CustomerData(next));
  await run(new ProjectSaveCommand(config.project.data!));
  const { datas } = await server.call('platform orders/getone', { id: config.order.orderID });
  expect((datas as JsonMap).extend_order_common).toMatchObject({
    reciver_name: next.true_name,
    reciver_info: { address: next.project_address, area: '', community_name: '', tel_phone: next.mob_phone },
  });
});

test.each([
  ['they were chosen', false],
  ['their plan was saved', true],
])('who stores a customer reads first what others have written since %s', async (_when, isOpened) => {
  const read = async (): Promise<JsonMap> => {
    const { datas } = await server.call('platform client/list', { keyword: '苏文' });
    return (datas as { list: JsonMap[] }).list[0]!;
  };
  const address = { project_address: '湖滨路1号', province_id: '10', city_id: '101', area_id: '10101' };
  await server.call('platform client/create', { true_name: '苏文', buyer_phone: '13000000177', ...address });
  const customer = await read();
  const id = String(customer.id);
  await storeWindow(server);
  const names = { customerid: id, customername: '苏文', customertel: '13000000177', ...address };
  const plan_id = isOpened ? await storeOpenPlan(server, names) : '';
  const { alerts, config, logics, prompts } = await server.start({ plan_id });
  if (!isOpened) logics.customer.setCustomer(new CustomerData({ ...customer, customer_id: id }));
  const current = config.customer.data!;
  current.take({ projectAddress: '湖滨路2号' });
  await server.call('platform client/update', { id, buyer_phone: '13000000178', room_number: '502' });
  await logics.order.saveCustomer(current);
  expect(prompts.at(-1)).toContain('修改为：苏文，13000000178，');
  current.take({ tel: '13000000178' });
  await logics.order.saveCustomer(current);
  expect([alerts, await read()]).toMatchObject([
    [],
    { mob_phone: '13000000178', project_address: '湖滨路2号', room_number: '502' },
  ]);
});
