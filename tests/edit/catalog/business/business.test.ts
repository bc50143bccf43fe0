/*
 * Checks how raw server fields of stores, settings, orders and goods lines become the values that
 * the editor reads. Before each test a fresh, empty configuration is made, and the goods test then
 * sets its mode, permission and order record. The rest compare defaults, merged readings and
 * derived texts.
 */
import { OrderData } from '@edit/catalog/business/OrderData';
import { OrderGoodsData } from '@edit/catalog/business/OrderGoodsData';
import { SettingData } from '@edit/catalog/business/SettingData';
import { StoreData } from '@edit/catalog/business/StoreData';
import type { DWConfig } from '@edit/framework/session/DWConfig';
import { beforeEach, expect, test } from 'vitest';
import { catalogConfig } from '../catalogConfig';

let config: DWConfig;
beforeEach(() => void (config = catalogConfig()));

test.each([
  ['10.0.0.5:8080', 'https://p.example/', 'https://10.0.0.5:8080/'],
  ['erp.example', 'http://p.example/', 'http://erp.example/'],
  ['erp.example@evil.example', 'http://p.example/', null],
  ['evil.example/erp.example', 'http://p.example/', null],
  ['', 'http://p.example/', null],
])('the server %j of a store', (server_ip, platform, address) => {
  // The protocol comes from the platform address and the port is kept. A text holding more than
  // host and port gives null, as an empty one does.
  expect(new StoreData({ server_ip }).erpHost(platform)).toBe(address);
});

test('a store that has set nothing', () => {
  expect(new SettingData()).toMatchObject({
    lineMode: 1,
    boli_auto: 3,
    autoSplit: 3,
    isAllowModifyOrder: true,
    hasRigupText: true,
    editCustmer: true,
    planaSketch: true,
    showMullionCode: false,
    isPassGlass: false,
  });
  // An empty text differs from a missing field: line_mode '' gives 0, while no line_mode gives 1.
  // The '32' in the list switches on both glass flags but not the metal one.
  const set = new SettingData({ ListRemoveCheck: '32', line_mode: '', customer_edit: 2 });
  expect(set).toMatchObject({ isPassGlass: true, isPassGlassTechnics: true, isPassMetal: false });
  expect(set).toMatchObject({ lineMode: 0, editCustmer: false });
});

test.each([
  ['erp', null, 10, 1, true],
  ['erp', null, 12, 1, false],
  ['cvn', null, 3, 1, true],
  ['cvn', null, 4, 1, false],
  ['cvn', null, 6, 1, false],
  ['cvn', null, 6, 2, true],
  ['cvn', true, 4, 1, true],
])(
  'goods in mode %s, permission %s, state %s, customer may edit %s',
  (runMode, permission, state, editor, batchable) => {
    Object.assign(config, { runMode, permission });
    config.order.rec = new OrderGoodsData({ customer_editor: editor });
    const order = new OrderData({ order_state: state, extend_order_goods: { rec_id: '7501' } });
    expect(order.batchable).toBe(batchable);
    // Without extend_order_goods the order is not batchable in any row, not even where a
    // permission of true lets state 4 pass.
    expect(new OrderData({ order_state: state }).batchable).toBe(false);
  },
);

test('an order keeps its remark with or without a common part', () => {
  const order = new OrderData({});
  order.remark = '加急';
  expect([order.state, order.remark]).toEqual(['10', '加急']);
  order.parse({ extend_order_common: { order_message: '送货上门', reciver_info: { address: '湖东区1号' } } }, false);
  expect(order).toMatchObject({ remark: '送货上门', customer_address: '湖东区1号' });
  order.remark = '改期';
  // Merging a record without extend_order_common must leave the remark typed just before, while
  // the state still changes.
  order.parse({ order_state: '12' }, false);
  expect([order.state, order.remark]).toEqual(['12', '改期']);
});

test('a goods line shows how its plan was validated', () => {
  const goods = new OrderGoodsData({ goods_spec: 'A|B|1.5', settle_amount: 3, check_type: 1 });
  expect(goods).toMatchObject({
    goods_acreage: '1.5',
    settle_amount: 0,
    validateState: '验算通过',
    validateColor: 0x0eb50e,
  });
  goods.install = '阳台';
  goods.restore(); // a new line has nowhere yet
  expect(goods.install).toBeUndefined();
  // A running validation hides the stored result: check_type is still 1, yet text and colour
  // change.
  goods.validating = true;
  expect(goods).toMatchObject({ validateState: '数据验证中', validateColor: 0 });
});
