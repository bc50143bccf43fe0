import type { Call } from '../../calls/Endpoint';
import { Refusal } from '../../calls/Refusal';
import { type Line, readWindow, type SheetWindow } from './readWindow';

/** An order or a plan as it is printed. */
export interface Sheet {
  readonly number: string;
  /** In seconds since 1970. */
  readonly time: number;
  /** When windows or prices were changed since, likewise: two papers of one order may name two sums. */
  readonly changed?: number;
  readonly customer: { readonly name: string; readonly phone: string; readonly address: string };
  readonly message: string;
  readonly windows: readonly SheetWindow[];
}

/** In seconds: what is still written while an order or a plan is being made is no change of it. */
const MAKING = 60;

function lastChange(made: number, edits: readonly unknown[]): number | undefined {
  const last = Math.max(...edits.map(Number));
  return last > made + MAKING ? last : undefined;
}

/** The address may begin with names of its region, and say the community itself. */
function placeOf(region = '', community = '', address = ''): string {
  const names = region.split(' ').filter(Boolean);
  const own = names.reduce(
    (rest, name) => (rest.startsWith(name) ? rest.slice(name.length).replace(/^[\s-]+/, '') : rest),
    address.trim(),
  );
  return [...names, own.includes(community) ? '' : community, own].filter(Boolean).join(' ');
}

function readPlan(call: Call, id: string): Sheet {
  const { created } = call.backend.plans.rows.find(call.member, id);
  const window = readWindow(call, id);
  const plan = window.plan as Record<string, string>;
  const { customername, customertel, edit_time, order_remark } = plan;
  const address = placeOf(plan.area_info, plan.community_name, plan.project_address);
  return {
    number: id,
    time: created,
    changed: lastChange(created, [edit_time]),
    customer: { name: customername ?? '', phone: customertel ?? '', address },
    message: order_remark ?? '',
    windows: [window],
  };
}

function readOrder(call: Call, id: string): Sheet {
  const { factoryOrders, orders } = call.backend;
  const isStores = call.backend.db.get('SELECT 1 FROM orders WHERE order_id = ? AND NOT factory', Number(id));
  const known = isStores ? orders : factoryOrders;
  const order = known.open(call.member, id) as Line;
  const { order_message: message, reciver_info } = order.extend_order_common as Line;
  const { area, community_name, street } = reciver_info as Record<string, string>;
  const lines = order.extend_order_goods as Line[];
  const removed = (known.open(call.member, id, true) as Line).extend_order_goods as Line[];
  const edits = [...lines, ...removed].map(({ edit_time }) => edit_time);
  return {
    number: order.order_sn,
    time: Date.parse(`${order.user_add_time}T00:00`) / 1000 || order.add_time, // the day that the user has chosen
    changed: lastChange(order.add_time, edits),
    customer: { name: order.buyer_name, phone: order.buyer_phone, address: placeOf(area, community_name, street) },
    message: message ?? '',
    windows: lines.map((line) => readWindow(call, String(line.plan_id), line)),
  };
}

export function readSheet(call: Call, id: string, isPlan: boolean): Sheet {
  const sheet = isPlan ? readPlan(call, id) : readOrder(call, id);
  if (sheet.windows.length === 0) throw new Refusal('订单没有可打印的子订单');
  return sheet;
}
