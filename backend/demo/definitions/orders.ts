/** One of the store's orders, or of those that the factory keeps; the oldest first. */
export interface OrderDefinition {
  /** "1" to "6" and "0" of the store; from "10" on, "000" and "100" of the factory. */
  readonly state: string;
  /** Ids of the plans that its lines are made from. */
  readonly plans?: readonly string[];
  /** The same for lines that were taken out again. */
  readonly deleted?: readonly string[];
  /** Id of the customer. */
  readonly customer: string;
  readonly day: string;
  /** The clerk looks after it, and not the owner. */
  readonly byClerk?: boolean;
  /** Begun on the phone, before there was a plan. */
  readonly isIntention?: boolean;
  /** How often each line's window is wanted. */
  readonly count?: number;
  readonly message?: string;
  readonly reason?: string;
  /** Names of the demo's photos. */
  readonly photos?: readonly string[];
  /** Where the sample window stands that the customer has seen. */
  readonly site?: string;
  /** Place in the list of the store's order that the factory's belongs to. */
  readonly source?: number;
  /** "1": the factory waits for the store's confirmation; "2": it has it. */
  readonly confirmation?: string;
}

export const ORDERS: readonly OrderDefinition[] = [
  { state: '5', plans: ['5001'], customer: '801', day: '2026-12-01', message: '主卧先装，客户元旦前入住' },
  { state: '0', plans: ['5003'], customer: '804', day: '2026-12-04', reason: '客户改用木窗' },
  { state: '5', plans: ['5002'], customer: '802', day: '2026-12-05', byClerk: true, count: 2 },
  { state: '6', plans: ['5003'], customer: '804', day: '2026-12-08', reason: '半圆窗无法做转角，请改图' },
  { state: '4', plans: ['5006', '5007'], deleted: ['5008'], customer: '806', day: '2026-12-14', byClerk: true },
  { state: '0', plans: ['5001'], customer: '807', day: '2026-12-15', byClerk: true },
  { state: '4', plans: ['5009'], customer: '810', day: '2026-12-23', photos: ['day'], message: '三面飘窗，需吊装' },
  { state: '6', plans: ['5007'], customer: '803', day: '2026-12-23', byClerk: true, reason: '防盗网颜色缺货' },
  { state: '3', plans: ['5008'], customer: '809', day: '2026-12-24', byClerk: true, reason: '玻璃厚度与图纸不符' },
  { state: '3', plans: ['5002'], customer: '805', day: '2026-12-26', message: '阳台加装隐形纱网' },
  // Not at the end, with which lists begin: these have no price yet.
  { state: '0', customer: '805', day: '2026-12-26', isIntention: true, reason: '客户暂不装修' },
  {
    state: '1',
    customer: '802',
    day: '2026-12-26',
    isIntention: true,
    site: '展厅一层 A 区',
    photos: ['day', 'evening'],
    message: '看过展厅样窗，想要同款内开内倒',
  },
  { state: '1', customer: '809', day: '2026-12-27', byClerk: true, isIntention: true, message: '整屋换窗，先量尺' },
  {
    state: '2',
    plans: ['5006'],
    customer: '811',
    day: '2026-12-27',
    photos: ['evening', 'day'],
    message: '入户门需与电梯厅瓷砖对缝；客户白天上班，周末上午或工作日晚上七点以后联系，上门前请先打电话',
  },
  { state: '2', plans: ['5001'], customer: '803', day: '2026-12-28', byClerk: true, message: '旧窗需拆除' },
  { state: '1', plans: ['5010'], customer: '812', day: '2026-12-28', byClerk: true },
  { state: '1', plans: ['5001', '5002', '5006'], customer: '808', day: '2026-12-29' },
];

export const FACTORY_ORDERS: readonly OrderDefinition[] = [
  { state: '40', plans: ['5001'], customer: '801', day: '2026-12-02', source: 0, confirmation: '2' },
  { state: '22', plans: ['5003'], customer: '804', day: '2026-12-06' },
  { state: '20', plans: ['5002'], customer: '802', day: '2026-12-07', byClerk: true, count: 2, source: 2 },
  { state: '100', plans: ['5003'], customer: '804', day: '2026-12-09', source: 3, reason: '半圆窗无法做转角，请改图' },
  { state: '21', plans: ['5009'], customer: '810', day: '2026-12-12' },
  { state: '12', plans: ['5006', '5007'], customer: '806', day: '2026-12-16', byClerk: true, source: 4 },
  { state: '14', plans: ['5007'], customer: '808', day: '2026-12-18', confirmation: '1', message: '请确认执手颜色' },
  { state: '10', plans: ['5009'], customer: '810', day: '2026-12-24', source: 6, confirmation: '1' },
  { state: '000', plans: ['5008'], customer: '809', day: '2026-12-25', byClerk: true, source: 8 },
];

export interface SampleWindowDefinition {
  readonly id: string;
  readonly guid: string;
  readonly site: string;
  /** Id of the library's model that it shows. */
  readonly model: string;
}

/** Windows that stand in the showroom. */
export const SAMPLE_WINDOWS: readonly SampleWindowDefinition[] = [
  { id: '8101', guid: 'YC-0001', site: '展厅一层 A 区', model: '61' },
  { id: '8102', guid: 'YC-0002', site: '展厅一层 B 区', model: '62' },
  { id: '8103', guid: 'YC-0003', site: '展厅二层楼梯口', model: '63' },
];
