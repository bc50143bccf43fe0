import { HERE } from '../addresses';
import type { DemoAccount } from '../DemoStore';

const PLACE = {
  province_id: '10',
  city_id: '101',
  area_id: '10101',
  area_info: '东岚省 岚城市 湖东区',
};

/** The server adds `server_ip`, its own public address. */
export const STORE = {
  store_id: '125',
  store_name: '栎岸演示门店',
  number: 'MD001',
  seller_name: '林演示',
  store_phone: '13000000001',
  member_id: '901',
  distribution_id: '7',
  distribution_name: '栎岸渠道',
  parent_id: '100',
  parent_name: '栎岸门窗工厂',
  ...PLACE,
  store_address: '样板路1号',
  discount: '1',
  store_discount: '1',
  autoSplit: '2',
};

/** Dealers below the store: one with a discount and a price factor of its own, one with hardly any data. */
export const DEALERS = [
  {
    store_id: '126',
    store_name: '青溪演示店',
    number: 'MD002',
    seller_name: '周演示',
    store_phone: '13000000002',
    province_id: '10',
    city_id: '102',
    area_id: '10201',
    area_info: '东岚省 青溪市 上溪区',
    store_address: '溪畔路2号',
    showccname: 'MD002-青溪演示店',
    discount: '0.8',
    store_discount: '1.2',
    storeType: '2',
    storeTypeName: '加盟',
  },
  { store_id: '127', store_name: '岭北演示店', number: 'MD003' },
];

export const SETTINGS = {
  boli_auto: 3,
  autoSplit: 3,
  line_mode: 1,
  hasRigupText: 2,
  showMullionCode: 2,
  customer_edit: 1,
  customer_must: 1,
  // Allows adding customers on the phone.
  design_customer_add: 1,
  design_customer_edit: 1,
};

const CLERK = { is_clerk: '2', is_f_order: '2', is_allowapp: '1' };

export const ACCOUNTS: readonly DemoAccount[] = [
  {
    ...CLERK,
    name: 'demo',
    truename: '林演示',
    mobile: '13000000001',
    wx_name: '林师傅',
    is_clerk: '1',
    clerk_id: '901',
  },
  { ...CLERK, name: 'clerk', truename: '陈店员', mobile: '13000000011', clerk_id: 'c1' },
  { ...CLERK, name: 'blocked', truename: '停用账号', mobile: '13000000012', clerk_id: 'c2', is_allowapp: '0' },
  // Sells for two stores.
  { ...CLERK, name: 'agent', truename: '许两岸', mobile: '13000000013', clerk_id: 'c4' },
  { ...CLERK, name: 'agent', truename: '许两岸', mobile: '13000000013', clerk_id: 'c4', store_id: '126' },
  // Sees only their own orders and customers, and none of the factory's.
  {
    ...CLERK,
    name: 'trainee',
    truename: '赵见习',
    mobile: '13000000014',
    clerk_id: 'c5',
    is_f_order: '1',
    lock_customer: '2',
    is_storeorder: '2',
  },
];

const area = (value: string, label: string): object => ({ value, label });
const city = (value: string, label: string, areas: readonly [string, string]): object => ({
  value,
  label,
  children: areas.map((name, i) => area(`${value}0${i + 1}`, name)),
});

/** Three levels: clients expect an area in every city. */
export const REGIONS = [
  {
    value: '10',
    label: '东岚省',
    children: [city('101', '岚城市', ['湖东区', '湖西区']), city('102', '青溪市', ['上溪区', '下溪区'])],
  },
  {
    value: '20',
    label: '西岭省',
    children: [city('201', '岭北市', ['松前区', '松后区']), city('202', '石桥市', ['桥头区', '桥尾区'])],
  },
];

export const ORDER_TYPES = { 1: '家装', 2: '工程', 21: '标准单' };

/** The first form is printed by this server, the second by the report server. */
export const PRINTS = [
  { id: '1', tpl_code: 'BJD', tpl_name: '报价单', domain: HERE },
  { id: '2', tpl_code: 'XLD', tpl_name: '下料单', rpx_url: 'xld.rpx' },
];

/** Name, housing estate and street, none of which exist. */
const CUSTOMERS = [
  ['周雅琴', '湖畔花园', '滨湖路10号'],
  ['陈建明', '湖畔花园', '滨湖路10号'],
  ['何婉清', '云栖雅苑', '云栖路28号'],
  ['吴志远', '望湖公馆', '望湖街3号'],
  ['郑嘉怡', '梧桐里', '梧桐路56号'],
  ['孙立群', '云栖雅苑', '云栖路28号'],
  ['许国栋', '老码头公寓', '码头街17号'],
  ['唐宁', '梧桐里', '梧桐路56号'],
  ['沈秋月', '望湖公馆', '望湖街3号'],
  ['黄启明', '东岸别墅', '东岸路8号'],
  ['罗文博', '东岸别墅', '东岸路8号'],
  ['冯晓彤', '湖畔花园', '滨湖路12号'],
] as const;

/** Every third belongs to the clerk; the seventh has no region, the eighth no type. */
export function customers() {
  return CUSTOMERS.map(([true_name, community_name, project_address], i) => {
    const no = String(i + 1).padStart(2, '0');
    return {
      id: String(801 + i),
      client_sn: `C08${no}`,
      true_name,
      mob_phone: `130000001${no}`,
      ...(i !== 7 && { client_type: i % 2 === 0 ? '1' : '2' }),
      ...(i !== 6 && PLACE),
      project_address,
      community_name,
      house_number: String((i % 4) + 1),
      element_number: String((i % 2) + 1),
      room_number: `${(i % 9) + 1}01`,
      clerk_id: i % 3 === 2 ? 'c1' : '901',
      create_time: 1700000000 + i * 86400,
    };
  });
}
