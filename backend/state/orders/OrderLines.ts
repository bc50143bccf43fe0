import type { Fields } from '../../calls/Fields';
import { Refusal } from '../../calls/Refusal';
import { recordOf, rowID } from '../Db';
import { editOf, editTimeOf, requireSeen } from '../edits';
import type { Member } from '../members/Members';
import { usesOf } from '../plans/planOrders';
import type { PlanRow } from '../plans/PlanRows';
import type { PlanCopy } from '../plans/Plans';
import { modelLink } from '../plans/previewLinks';
import { blank, type StoredRecord } from '../readers';
import { figuresOf, OWN_NAMES, readLine, readRemarks, readSubOrders } from './orderFields';
import type { OrderParts, OrderRow, Orders } from './Orders';

export interface GoodsRow {
  readonly rec_id: number;
  readonly order_id: number;
  readonly plan_id: number;
  readonly goods_sn: string;
  readonly is_del: string;
  readonly created: number;
  readonly record: string;
}

/** State of a line before the factory has changed it. */
export const FRESH = { factory_audit: 1, customer_editor: 1, reject_goods_message: '', order_type: '21', goods_num: 1 };

const round = (value: number): number => Math.round(value * 100) / 100;

/** The goods of orders: each line is a plan, with the figures that it had when it was ordered. */
export class OrderLines {
  constructor(
    private readonly parts: OrderParts,
    private readonly orders: Orders,
  ) {}

  of(order: OrderRow, isDeleted = '0'): Record<string, unknown>[] {
    const rows = this.parts.db.all<GoodsRow>(
      'SELECT * FROM goods WHERE order_id = ? AND is_del = ? ORDER BY rec_id',
      order.order_id,
      isDeleted,
    );
    return rows.map((row) => this.answer(order, row));
  }

  /** Whether the factory has given a rejected order back for changes, or one line of it, which may be a deleted one. */
  isReleased({ order_id: id }: OrderRow, line?: number): boolean {
    const lines = this.parts.db.all<GoodsRow>('SELECT * FROM goods WHERE order_id = ?', id);
    return lines.some(
      (row) =>
        (line === undefined ? row.is_del === '0' : row.rec_id === line) && Number(recordOf(row).customer_editor) === 2,
    );
  }

  /** A line of the member's store whose order may be changed. */
  changeable(member: Member, id: string): { order: OrderRow; line: GoodsRow } {
    const line = this.parts.db.get<GoodsRow>('SELECT * FROM goods WHERE rec_id = ?', rowID(id));
    if (!line) throw new Refusal('子订单不存在');
    return { order: this.orders.changeable(member, String(line.order_id), line.rec_id), line };
  }

  /** @param plan whose figures the line takes over */
  add(member: Member, order: OrderRow, plan: PlanRow, more: StoredRecord = {}, now = this.parts.clock.now()): GoodsRow {
    const { db } = this.parts;
    const { n } = db.get<{ n: number }>('SELECT count(*) AS n FROM goods WHERE order_id = ?', order.order_id)!;
    const figures = recordOf(plan);
    const record = {
      ...FRESH,
      goods_num: Number(figures.plan_num) || FRESH.goods_num,
      ...figuresOf(figures),
      ...more,
      user_name: member.truename,
      edit_name: member.truename,
      edit_time: now,
    };
    const id = db.insert('goods', {
      order_id: order.order_id,
      plan_id: plan.id,
      goods_sn: `${order.order_sn}-${String(n + 1).padStart(2, '0')}`,
      created: now,
      record: JSON.stringify(record),
    });
    return db.get<GoodsRow>('SELECT * FROM goods WHERE rec_id = ?', id)!;
  }

  /**
   * Adds the plan that a form names, whole or split into its windows.
   * @returns the new lines, and whether there may be several
   */
  order(member: Member, order: OrderRow, fields: Fields): { lines: readonly GoodsRow[]; isSplit: boolean } {
    const plan = this.parts.plans.rows.find(member, fields.id('planid'));
    const more = readLine(fields);
    const windows = readSubOrders(fields);
    const name = fields.text('project_name') || String(recordOf(plan).planname); // as it was typed for the order
    if (windows.length === 0) {
      const isCopy = fields.id('saveAs') === '1';
      if (plan.public && !isCopy) throw new Refusal('该方案为公开方案，请先另存再绑定订单！');
      const ordered = isCopy
        ? this.copyPlan(member, plan, { isOrdered: true, record: { planname: name } })
        : this.orFreshCopy(member, plan);
      return { lines: [this.add(member, order, ordered, more)], isSplit: false };
    }

    // The call has their sizes; all else comes from the stored plan, which must be the one that the user has seen.
    editOf(plan, member, this.parts.clock.now(), '方案', fields.number('edit_time'));
    let folder: PlanCopy['folder'] = { name };
    const lines = windows.map(({ items: hosts, record }, i) => {
      const planname = `${name}-${i + 1}`;
      const part = this.copyPlan(member, plan, { hosts, record: { ...record, planname }, folder, isOrdered: true });
      folder = { name, id: part.folder! };
      return this.add(member, order, part, more);
    });
    return { lines, isSplit: true };
  }

  /** Takes over what has changed in a line's plan, or binds the line to another one. */
  update(member: Member, fields: Fields): Record<string, unknown> {
    const { line, order } = this.changeable(member, fields.id('rec_id'));
    if (line.is_del === '1') throw new Refusal(`子订单 ${line.goods_sn} 已被删除`);
    const { clock, db, plans } = this.parts;
    return db.transaction(() => {
      const wanted = plans.rows.find(member, fields.id('planid') || String(line.plan_id));
      const plan = wanted.id === line.plan_id ? wanted : this.orFreshCopy(member, wanted);
      const known = { ...recordOf(line), ...(plan.id !== line.plan_id && { inPlan: {} }) };
      const figures = figuresOf(recordOf(plan), known);
      const edit = editOf(line, member, clock.now(), '子订单', fields.number('base_time'));
      this.write(line, { ...figures, ...readLine(fields), ...edit });
      db.run('UPDATE goods SET plan_id = ? WHERE rec_id = ?', plan.id, line.rec_id);
      return this.answer(order, db.get<GoodsRow>('SELECT * FROM goods WHERE rec_id = ?', line.rec_id)!);
    });
  }

  /** Copies the lines of another order, which go on to show the same plans. */
  take(order: OrderRow, from: OrderRow): void {
    this.parts.db.run(
      `INSERT INTO goods (order_id, plan_id, goods_sn, created, record)
       SELECT ?, plan_id, ? || '-' || substr('0' || row_number() OVER (ORDER BY rec_id), -2), ?, record
       FROM goods WHERE order_id = ? AND is_del = '0' ORDER BY rec_id`,
      order.order_id,
      order.order_sn,
      order.created,
      from.order_id,
    );
  }

  private write(row: GoodsRow, changes: StoredRecord): void {
    const text = JSON.stringify({ ...recordOf(row), ...changes });
    this.parts.db.run('UPDATE goods SET record = ? WHERE rec_id = ?', text, row.rec_id);
  }

  steer({ order_id: id }: OrderRow, changes: StoredRecord): void {
    const lines = this.parts.db.all<GoodsRow>('SELECT * FROM goods WHERE order_id = ?', id);
    for (const line of lines) this.write(line, changes);
  }

  /**
   * Takes a line out of its order, or puts it back. It can't come back when its plan was changed or ordered since: its
   * size and price would differ from those of its sheets.
   * @param base see `requireSeen`
   */
  setDeleted(member: Member, id: string, isDeleted: boolean, base?: number): void {
    const { line, order } = this.changeable(member, id);
    requireSeen(line, '子订单', base);
    if (!isDeleted && line.is_del === '1') this.requireUntouched(line);
    const now = this.parts.clock.now();
    this.parts.db.run('UPDATE goods SET is_del = ? WHERE rec_id = ?', isDeleted ? '1' : '0', line.rec_id);
    this.write(line, editOf(line, member, now, '子订单'));
    this.orders.write(order, editOf(order, member, now, '订单'));
  }

  private requireUntouched(line: GoodsRow): void {
    const { db } = this.parts;
    const name = `子订单 ${line.goods_sn} 的方案`;
    const plan = db.get<PlanRow>('SELECT * FROM plan WHERE id = ?', line.plan_id);
    if (!plan) throw new Refusal(`${name}已被删除，不能恢复`);
    const [use] = usesOf(db, plan.id);
    if (use) throw new Refusal(`${name}已在订单 ${use.order_sn} 中，不能恢复`);
    if (editTimeOf(plan) > editTimeOf(line)) throw new Refusal(`${name}在删除后已被修改，不能恢复，请用该方案重新下单`);
  }

  /** Writes the texts of a line that the phone can change. */
  remark(member: Member, fields: Fields): void {
    const { line } = this.changeable(member, fields.id('editid'));
    const edit = editOf(line, member, this.parts.clock.now(), '子订单', fields.number('base_time'));
    this.write(line, { ...readRemarks(fields), ...edit });
  }

  /** Adds copies of lines to their own order, each with a plan of its own. */
  copy(member: Member, orderID: string, ids: readonly string[]): void {
    const { db, plans } = this.parts;
    db.transaction(() => {
      const order = this.orders.changeable(member, orderID);
      if (ids.length === 0) throw new Refusal('请选择要复制的子订单');
      for (const id of new Set(ids)) {
        const line = db.get<GoodsRow>(
          "SELECT * FROM goods WHERE rec_id = ? AND order_id = ? AND is_del = '0'",
          rowID(id),
          order.order_id,
        );
        if (!line) throw new Refusal('子订单不存在');
        const { factory_audit, customer_editor, reject_goods_message, ...record } = recordOf(line);
        this.add(member, order, this.copyPlan(member, plans.rows.find(member, String(line.plan_id))), record);
      }
    });
  }

  copyPlan(member: Member, plan: PlanRow, copy: Partial<PlanCopy> = {}): PlanRow {
    const { clock, models, plans } = this.parts;
    const id = plans.copy(plan, { clerk_id: member.clerk_id, created: clock.now(), inOrder: true, ...copy });
    const { vr_outdated, yun3d_id } = recordOf(plan);
    const model = models.copy(String(yun3d_id ?? ''), id, plan.store_id);
    // After a split, the copied model still shows all windows of the plan.
    if (model) plans.setModel(id, model, vr_outdated === 1 || copy.hosts !== undefined);
    return plans.rows.find(member, String(id));
  }

  /** The plan itself, or a copy if it isn't the member's to give away. */
  orFreshCopy(member: Member, plan: PlanRow): PlanRow {
    return this.parts.plans.rows.isTaken(member, plan) ? this.copyPlan(member, plan, { isOrdered: true }) : plan;
  }

  answer(order: OrderRow, row: GoodsRow): Record<string, unknown> {
    const record = recordOf(row);
    const { brand_id, inPlan, install, multi_color, planname, ...figures } = record;
    const price = round(Number(record.goods_amount) * Number(record.goods_num));
    const isPlaced = order.factory === 1 || ['4', '5'].includes(order.state);
    return {
      ...blank([...OWN_NAMES, 'remark']),
      ...figures,
      rec_id: String(row.rec_id),
      order_id: String(row.order_id),
      plan_id: String(row.plan_id),
      goods_sn: row.goods_sn,
      goods_name: planname,
      goods_price: price,
      sell_price: price,
      Settle_amount: price,
      goods_uint: '樘',
      goods_spec: `${record.goods_l}x${record.goods_h}|${record.goods_acreage}`,
      goods_image: this.parts.plans.files.addressesOf(row.plan_id).plan_img,
      yungoods_sn: isPlaced ? row.goods_sn : '',
      be_pre_optimize: '1',
      be_schedule: '1',
      be_quote: '1',
      ...modelLink(this.parts, row.plan_id),
      createTime: row.created,
      is_del: row.is_del,
      extends: {
        planname,
        install,
        check_state: 2,
        check_time: 0,
        note: '',
        order_state: order.state,
        clerk_id: order.clerk_id,
      },
    };
  }
}
