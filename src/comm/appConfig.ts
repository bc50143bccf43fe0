import { readHosts } from '@phone/settings/hosts';

const { cvnHost, erpHost, loginHost, webHost } = readHosts();

export interface StateTab {
  readonly label: string;
  readonly value: string | number;
  readonly color?: string;
}

const orderStateMap: readonly Required<StateTab>[] = [
  { label: '全部订单', value: 'all', color: '#666666' },
  { label: '意向单', value: 1, color: '#1890ff' },
  { label: '未量尺', value: 2, color: '#1890ff' },
  { label: '未下单', value: 3, color: '#1890ff' },
  { label: '已下单', value: 4, color: '#00aa00' },
  { label: '已接单', value: 5, color: '#00aa00' },
  { label: '已驳回订单', value: 6, color: '#1890ff' },
  { label: '已取消', value: '000', color: '#ff0000' },
];

const orderWantMap: readonly StateTab[] = [
  { label: '全部订单', value: 'all_pre' },
  { label: '未提交', value: 'is_pre_order' },
  { label: '已提交', value: 'app_submit' },
  { label: '已取消', value: '0' },
];

const erpOrderStateMap: readonly StateTab[] = [
  { label: '全部订单', value: 'all' },
  { label: '门店待确定', value: 'storeConfirm_1' },
  { label: '门店已确定', value: 'storeConfirm_2' },
  { label: '客服未审核', value: 'order_10' },
  { label: '财务未审核', value: 'order_12' },
  { label: '待终审', value: 'order_14' },
  { label: '待排产', value: 'order_20' },
  { label: '待入库', value: 'order_21' },
  { label: '待发货', value: 'order_22' },
  { label: '已完成', value: 'order_40' },
  { label: '已取消', value: 'order_000' },
  { label: '驳回操作', value: 'order_100' },
];

interface HasState {
  readonly order_state?: string | number | null;
}

/** Servers write a state as a number or as text. */
const isSame = (a: unknown, b: unknown): boolean => String(a) === String(b);

const NEXT: Readonly<Record<string, string>> = { 1: '提交', 2: '确认量尺', 3: '下单厂家' };
const PREVIOUS: Readonly<Record<string, string>> = { 2: '驳回意向', 3: '返量尺', 4: '返下单' };

/** Servers of the build, and the tables of states. All addresses end with "/". */
export const appConfig = {
  /** The platform: "mapi/index.php?app=…&fnn=…". */
  cvnHost,
  /** Only shown. Requests go to the stored `erpHost`, which the signed-in store names. */
  erpHost,
  /** Accounts: "yunapi/…". */
  loginHost,
  /** Hosted copies of the pages, and updates. */
  webHost,
  /** Scheme of a store's server, whose name comes without one. */
  http_prefix: loginHost.startsWith('http:') ? 'http://' : 'https://',
  canEdit: true,

  orderStateMap,
  orderWantMap,
  erpOrderStateMap,

  /** How a plan's last validation came out, by its code. */
  checkState: {
    0: { key: '#000000', text: '未验算', status: 'default' },
    1: { key: 'green', text: '验算成功', status: 'success' },
    2: { key: 'red', text: '验算失败', status: 'error' },
    3: { key: '#1890ff', text: '限制警告', status: 'processing' },
    4: { key: 'orange', text: '限制不通过', status: 'warning' },
  } as Readonly<Record<string, { key: string; text: string; status: string }>>,

  getCurState: ({ order_state }: HasState): string =>
    orderStateMap.find(({ value }) => isSame(value, order_state))?.label ?? '',
  /** Name of the step forward. */
  getNextState: ({ order_state }: HasState): string => NEXT[String(order_state)] ?? '提交',
  /** Name of the step back. */
  getPrevState: ({ order_state }: HasState): string => PREVIOUS[String(order_state)] ?? '提交',
  showBackBtn: (state: string | number): boolean => [2, 3, 4].includes(Number(state)),
  showDeleteBtn: (state: string | number): boolean => [0, 1, 2, 3].includes(Number(state)),
  showForwardBtn: (state: string | number): boolean => Number(state) !== 0 && !(Number(state) >= 4),
};
