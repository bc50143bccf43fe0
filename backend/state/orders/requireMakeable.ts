import { ValidateStateConsts } from '../../../src/static/edit/codes/ValidateStateConsts';
import { Refusal } from '../../calls/Refusal';
import { recordOf } from '../Db';
import type { PlanRow } from '../plans/PlanRows';
import type { StoredRecord } from '../readers';
import { figuresOf } from './orderFields';
import type { GoodsRow } from './OrderLines';
import type { OrderParts, OrderRow } from './Orders';

/** The figures by which a line is made and paid. */
const MEASURES = ['goods_l', 'goods_h', 'goods_acreage', 'goods_amount'];

/** Refuses an order with a line whose plan can't be made. */
export function requireMakeable(parts: OrderParts, { factory, order_id: id }: OrderRow): void {
  const lines = parts.db.all<GoodsRow>("SELECT * FROM goods WHERE order_id = ? AND is_del = '0'", id);
  const checkOf = (row: GoodsRow): unknown => recordOf(row).check_type;
  const isBehind = (row: GoodsRow): boolean => {
    const plan = parts.db.get<PlanRow>('SELECT record FROM plan WHERE id = ?', row.plan_id);
    if (!plan) return false;
    const [line, figures] = [recordOf(row), figuresOf(recordOf(plan))];
    return MEASURES.some((key) => Number(line[key]) !== Number(figures[key]));
  };
  const { FAILED, UN_CHECKED } = ValidateStateConsts;
  const faults: readonly [findFault: (line: GoodsRow) => unknown, text: string][] = [
    [(line) => checkOf(line) === FAILED, '验算未通过，请修改方案后再下单'],
    // Without a check, the price may be that of another size.
    [(line) => checkOf(line) === UN_CHECKED, '还没有验证，请在设计中验证并保存后再下单'],
    // The plan was saved, but its line wasn't. Lines of the factory's own order stay as they were placed.
    [(line) => !factory && isBehind(line), '的尺寸或报价与方案不一致，请在设计中核对并保存后再下单'],
  ];
  for (const [findFault, text] of faults) {
    const line = lines.find(findFault);
    if (line) throw new Refusal(`子订单 ${line.goods_sn} ${text}`);
  }
  for (const { goods_sn, plan_id } of lines) requireOffered(parts, plan_id, `子订单 ${goods_sn} `);
}

/** Refuses a plan with something that the shop no longer has. @param name what it is called */
export function requireOffered({ catalog, plans }: OrderParts, plan: number, name: string): void {
  const { hardware, glassSchemes, packs, sections } = catalog.tables;
  const drawing = JSON.parse(plans.rows.drawing(plan)) as { parts?: StoredRecord[] | StoredRecord };
  const pieces = [drawing.parts ?? []].flat();
  const divided = new Set(pieces.filter(({ railID }) => railID).map(({ id }) => id)); // their panes have glass of their own
  const lacks = (id: unknown, ...tables: (readonly { readonly id?: unknown }[])[]): boolean =>
    Boolean(id) && id !== '0' && !tables.flat().some((record) => record.id === id);
  const kinds: readonly [name: string, isGone: (part: StoredRecord) => boolean][] = [
    ['型材', ({ code, profileID }) => String(code).startsWith('section_') && lacks(profileID, sections)],
    [
      '玻璃',
      ({ code, glassID, parentID }) => code === 'glass' && !divided.has(parentID) && lacks(glassID, glassSchemes),
    ],
    ['五金', ({ code, profileID }) => code === 'metal_fan' && lacks(profileID, hardware, packs)],
  ];
  for (const [kind, isGone] of kinds)
    if (pieces.some(isGone)) throw new Refusal(`${name}的${kind}已停用，请在设计中重新验证后再下单`);
}
