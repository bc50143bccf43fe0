import { until } from '@tests/fixtures/until';
import { afterAll, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { CustomerForm } from '@phone/comm/forms/CustomerForm';
import { readData } from '@phone/comm/tooler';
import { CustomersModel } from '@phone/pages/customKX/CustomersModel';
import { formatTree, ModelLibrary } from '@phone/pages/model/ModelLibrary';
import { SidePlans } from '@phone/pages/servePlan/SidePlans';
import { PlansModel } from '@phone/pages/servePlanKX/PlansModel';
import type { TestPhone } from '@phone/platform/TestPhone';
import { useStore } from '@phone/store';
import { buildDemoStore } from '../../../backend/demo/DemoStore';
import { type RunningBackend, startBackend } from '../../../backend/server';
import { fieldsOf } from '../startPhone';
import { connectPhone, control } from '../connectPhone';

let backend: RunningBackend;
let phone: TestPhone;

beforeAll(async () => {
  backend = await startBackend({ port: 0, dataDir: ':memory:', testMode: true, demo: buildDemoStore() });
});
afterAll(() => backend.close());

async function signIn(name: string): Promise<void> {
  phone = await connectPhone(backend, name);
  await useStore().needMember();
}
beforeEach(async () => {
  await control(backend, 'reset', {});
  await signIn('demo');
});

describe('customers', () => {
  const open = async (): Promise<CustomersModel> => {
    const model = new CustomersModel();
    model.onLoad();
    await until(() => expect(model.list.rows).not.toHaveLength(0));
    return model;
  };
  const lastSent = (call: string): Record<string, unknown> =>
    fieldsOf(phone.requests.findLast(({ url }) => url.endsWith(call))!);

  test('a new one has the store’s region, and is found by name', async () => {
    const model = await open();
    expect(model.canAdd).toBe(true);
    phone.storage.setItem('area_info', '东岚省 岚城市 湖东区');
    const form = new CustomerForm();
    await form.start();
    expect(await form.toWish()).toBeNull();
    expect(form.errors.texts).toMatchObject({ true_name: '顾客姓名必填', mob_phone: '顾客手机必填', area_info: '' });
    Object.assign(form.fields, { true_name: '新顾客', mob_phone: '13811112222', project_address: '新街1号' });
    model.list.search = { buyer_name: '周' };
    expect(await model.save((await form.toWish())!)).toBe(true);
    expect(model.list.isSearching, 'an earlier search doesn’t hide them').toBe(false);
    expect(lastSent('=create')).toMatchObject({ buyer_phone: '13811112222', area_id: form.fields.area_arr[2] });
    model.search({ client_sn: '', true_name: '新顾客', project_address: '', clerk_id: '', client_type: '' });
    await until(() => expect(model.list.rows).toMatchObject([{ true_name: '新顾客', client_sn: 'C0813' }]));
    expect(lastSent('=list')).toMatchObject({ buyer_name: '新顾客', clerk_id: 'all', currentPage: 1 });
  });

  test('nobody is added without their region because the regions didn’t come', async () => {
    await control(backend, 'faults', { match: 'area/get_allarea', action: 'code400', text: '系统繁忙', times: 2 });
    phone.storage.setItem('area_info', '东岚省 岚城市 湖东区');
    const form = new CustomerForm();
    await form.start();
    Object.assign(form.fields, { true_name: '新顾客', mob_phone: '13811112222', project_address: '新街1号' });
    expect([await form.toWish(), phone.toasts.at(-1)]).toEqual([null, '系统繁忙']);
    expect(await form.toWish()).toMatchObject({ area_id: '10101' });
  });

  test('opening and confirming one changes nothing', async () => {
    const model = await open();
    const [before] = model.list.rows;
    const form = new CustomerForm();
    await form.start(before);
    await model.save((await form.toWish())!);
    await until(() => expect(model.list.rows[0]).toEqual(before));
    expect(form.notice).toBe('');
    form.fields.mob_phone = '13811112222'; // their orders keep the former one
    expect(form.notice).toContain('已有订单和方案不变');
  });

  test('clerks change their own, unless the store lets nobody', async () => {
    await signIn('clerk');
    const model = await open();
    const own = useStore().currentStore.clerk_id!;
    expect([model.canEdit({ id: '1', clerk_id: own }), model.canEdit({ id: '1', clerk_id: 'x' })]).toEqual([
      true,
      false,
    ]);
    expect(model.canEdit({ id: '1' })).toBe(false);
    model.settings = { design_customer_edit: '2' };
    expect(model.canEdit({ id: '1', clerk_id: own })).toBe(false);
  });

  test('deleting asks first, and keeps the search', async () => {
    const model = await open();
    const [{ id, true_name }] = model.list.rows as [{ id: string; true_name: string }];
    model.search({ client_sn: '', true_name, project_address: '', clerk_id: '', client_type: '' });
    await until(() => expect(model.list.rows).toHaveLength(1));
    let answer: (() => unknown) | undefined;
    model.remove(model.list.rows[0]!, { show: (_text, callback) => void (answer = callback) });
    expect(phone.toasts).toEqual([]);
    await answer!();
    await until(() => expect(model.list.isEmpty).toBe(true));
    expect([phone.toasts, lastSent('=delete').id]).toEqual([['删除成功'], id]);
  });
});

describe('plans', () => {
  test('a page that has changed them has the list load everything anew', async () => {
    phone.pages.open('pages/servePlanKX/servePlanKX');
    const page = phone.pages.top!;
    const model = new PlansModel(page);
    await model.onLoad();
    model.onSearchOk({ planname: '不存在' } as never);
    await until(() => expect(model.list.isEmpty).toBe(true));
    model.onShow();
    expect(model.list.isEmpty).toBe(true);
    phone.pages.setOptions(page, { refresh: '1' });
    model.onShow();
    await until(() => expect(model.list.rows.length).toBeGreaterThan(5));
    expect(page.options).toEqual({});
  });

  test('on its side: what the search leaves open isn’t sent, and the editor’s return loads anew', async () => {
    vi.useFakeTimers({ toFake: ['setTimeout'] });
    const model = new SidePlans();
    const day = '2027-01-01';
    await model.list.find({ order_sn: '', buyer_name: '孙', settimearr: [day, day] });
    expect(Object.keys(fieldsOf(phone.requests.at(-1)!)).sort()).toEqual(
      ['buyer_name', 'currentPage', 'key', 'setapp', 'setfnn'].sort(),
    );
    const [plan] = model.list.rows;
    model.design(plan!);
    vi.runAllTimers();
    vi.useRealTimers();
    expect([phone.pages.top!.route, readData('plan_id')]).toEqual(['pages/index/index', plan!.id]);
    const found = model.list.rows.length;
    model.onShow();
    await until(() => expect(model.list.rows.length).toBeGreaterThan(found));
    model.list.drop(plan!);
    expect(model.list.rows).not.toContain(plan);
  });
});

describe('the library of models', () => {
  test('opens on the first product, and a press on a node shows its windows', async () => {
    const model = new ModelLibrary();
    await model.handleClick('channel');
    expect(model.produces.length).toBeGreaterThan(0);
    const [brand] = model.setTree;
    await model.handleNodeClick(brand!.children[0]!, 'choose');
    expect(fieldsOf(phone.requests.at(-1)!)).toMatchObject({ brand_id: brand!.id, pro_id: '', type: 2 });
    model.onPreview({ id: '1' });
    expect(phone.toasts).toEqual(['该门窗没有模型']);
    model.onUse(model.produces[0]!);
    expect([readData('brand_id'), readData('sys_id')]).toEqual([brand!.id, brand!.children[0]!.id]);
    expect(JSON.parse(readData('curProduce')!)).toMatchObject({ id: model.produces[0]!.id });
  });

  test.each(['brands/search', 'window_library/secondlist'])('%s can be asked for again', async (match) => {
    await control(backend, 'faults', { match, action: 'code400', text: '系统繁忙', times: 1 });
    const model = new ModelLibrary();
    await model.handleClick('channel');
    expect([model.lacks === null, model.produces.length]).toEqual([false, 0]);
    await model.retry();
    expect([model.lacks, model.produces.length > 0]).toEqual([null, true]);
  });

  test('brands, series and products with the same id are told apart', async () => {
    const model = new ModelLibrary();
    model.setTree = formatTree([
      { id: 1, brand_name: 'A' },
      { id: 2, brand_name: 'B', productsys: [{ id: 1, sys_name: 'B1', products: [{ id: 1, pro_name: 'x' }] }] },
    ]);
    const series = model.setTree[1]!.children[0]!;
    await model.handleNodeClick(series, 'choose');
    expect(fieldsOf(phone.requests.at(-1)!)).toMatchObject({ brand_id: '2', sys_id: '1', pro_id: '' });
    await model.handleNodeClick(series, 'open');
    expect(series.expand).toBe(false);
  });
});
