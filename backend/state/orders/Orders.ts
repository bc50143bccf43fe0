import { randomBytes } from 'node:crypto';
import type { Fields } from '../../calls/Fields';
import type { Page } from '../../calls/paging';
import { Refusal } from '../../calls/Refusal';
import type { Catalog } from '../../Catalog';
import type { Clock } from '../Clock';
import { type Db, recordOf, rowID } from '../Db';
import { editOf, requireSeen } from '../edits';
import { isEntitled, isLeader, type Member, type Members } from '../members/Members';
import type { Stores } from '../members/Stores';
import type { Models } from '../plans/Models';
import type { Plans } from '../plans/Plans';
import { orderLink } from '../plans/previewLinks';
import type { StoredRecord } from '../readers';
import { answerPage, contains, type Filters, holds, madeBy, Search } from '../Search';
import { corrected, readHeader } from './orderFields';
import { OrderLines } from './OrderLines';
import { factoryReply, orderReply } from './orderReply';
import * as states from './orderStates';
import { OrderSteps } from './OrderSteps';
import { Photos } from './Photos';

export interface OrderRow {
  readonly order_id: number;
  readonly store_id: string;
  /** Id of the clerk who looks after it. */
  readonly clerk_id: string;
  /** 1: the factory's own, made of the store's order `source`. */
  readonly factory: number;
  readonly source: number | null;
  readonly order_sn: string;
  readonly state: string;
  readonly intention: number;
  /** Names the order in addresses for customers. */
  readonly share: string;
  readonly created: number;
  readonly record: string;
}

const FILTERS: Filters = {
  order_sn: contains('order_sn'),
  skey: `(${contains('order_sn')} OR ${holds('buyer_name')} OR ${holds('buyer_phone')})`,
  buyer_name: holds('buyer_name'),
  buyer_phone: holds('buyer_phone'),
  add_username: madeBy('add_username', 'orders'),
  address: `(${holds('address')} OR ${holds('community_name')})`,
  service_store: holds('service_store'),
  brand_id: `EXISTS (SELECT 1 FROM goods
    WHERE goods.order_id = orders.order_id AND json_extract(goods.record, '$.brand_id') = ?)`,
};

export interface OrderParts {
  readonly catalog: Catalog;
  readonly clock: Clock;
  readonly db: Db;
  readonly members: Members;
  readonly models: Models;
  readonly plans: Plans;
  readonly stores: Stores;
}

/** The orders of the stores and, apart from them, those that the factory makes of them. */
export class Orders {
  readonly lines: OrderLines;
  readonly steps: OrderSteps;
  readonly photos: Photos;

  /** @param isFactory which of the two a call means */
  constructor(
    private readonly parts: OrderParts,
    private readonly isFactory: boolean,
  ) {
    this.lines = new OrderLines(parts, this);
    this.steps = new OrderSteps(parts, this);
    this.photos = new Photos(parts, this);
  }

  // Reading

  list(member: Member, fields: Fields, page: Page): object {
    const search = this.visible(member).days(fields).clerk(fields.id('clerk_id')).by(fields, FILTERS);
    const tabs = this.isFactory ? states.FACTORY_TABS : states.TABS;
    search.and(conditionOf(tabs, fields.id('order_state') || 'all'));
    const confirmation = fields.id('storeConfirm_order');
    if (confirmation) search.and(conditionOf(states.CONFIRMATIONS, confirmation));

    const order = 'created DESC, order_id DESC';
    return answerPage<OrderRow>(this.parts.db, 'orders', search, { order, page }, (row) => this.answer(row));
  }

  /** How many orders each tab holds, as texts. */
  counts(member: Member, clerkID: string): object {
    const counts = this.isFactory ? states.FACTORY_COUNTS : states.COUNTS;
    const search = this.visible(member).clerk(clerkID);
    const sums = Object.entries(counts).map(([key, condition]) => `coalesce(sum(${condition}), 0) AS "${key}"`);
    const found = this.parts.db.get<Record<string, number>>(
      `SELECT ${sums.join(', ')} FROM orders WHERE ${search.sql}`,
      ...search.values,
    )!;
    return Object.fromEntries(Object.keys(counts).map((key) => [key, String(found[key])]));
  }

  /** @param deleted answers the lines that were taken out in place of the others */
  open(member: Member, id: string, deleted = false): object {
    return this.answer(this.find(member, id), deleted ? '1' : '0');
  }

  /** Intentions that name a sample window's place, newest first. */
  fromShowroom(member: Member): OrderRow[] {
    const search = this.visible(member).and("intention AND json_extract(record, '$.site') != ''");
    return this.parts.db.all(`SELECT * FROM orders WHERE ${search.sql} ORDER BY order_id DESC`, ...search.values);
  }

  find(member: Member, id: string): OrderRow {
    const search = this.visible(member).and('order_id = ?', rowID(id));
    const row = this.parts.db.get<OrderRow>(`SELECT * FROM orders WHERE ${search.sql}`, ...search.values);
    if (!row) throw new Refusal('订单不存在');
    return row;
  }

  private visible(member: Member): Search {
    this.requireRight(member);
    const search = new Search()
      .and('store_id = ?', member.store_id)
      .and('factory = ?', Number(this.isFactory))
      .and('NOT deleted');
    const seesOwnOnly = !isLeader(member) && member.is_storeorder === '2';
    return seesOwnOnly ? search.and('clerk_id = ?', member.clerk_id) : search;
  }

  private requireRight(member: Member): void {
    if (this.isFactory && !isLeader(member) && member.is_f_order !== '2') throw new Refusal('没有工厂订单的权限');
  }

  // Changing

  /** An order that the member looks after, or any order of a store that they lead. */
  own(member: Member, id: string): OrderRow {
    const row = this.find(member, id);
    if (!isEntitled(member, row)) throw new Refusal('没有权限修改他人的订单');
    return row;
  }

  /** An order in a state that lets it be changed. @param line when only one of its lines is meant */
  changeable(member: Member, id: string, line?: number): OrderRow {
    const row = this.own(member, id);
    if (!states.isChangeable(row.state, () => this.lines.isReleased(row, line)))
      throw new Refusal('当前订单状态不能修改');
    return row;
  }

  update(member: Member, fields: Fields, id: string): void {
    this.parts.db.transaction(() => {
      const row = this.own(member, id);
      const header = this.header(member, fields);
      const assigned = this.parts.members.assign(member, fields, row.clerk_id);
      // A rejected order can't be changed, but given to another clerk, as its own may have left.
      const isHandOver = assigned && row.state === states.REJECTED;
      if (!isHandOver) this.changeable(member, id);
      else if (!isSaid(recordOf(row), header) && !this.lines.isReleased(row))
        throw new Refusal('已驳回订单只能更换业务员');
      const edit = editOf(row, member, this.parts.clock.now(), '订单', fields.number('base_time'));
      this.write(row, {
        ...header,
        ...edit,
        ...(assigned && { add_username: assigned.truename }),
      });
      if (assigned)
        this.parts.db.run('UPDATE orders SET clerk_id = ? WHERE order_id = ?', assigned.clerk_id, row.order_id);
    });
  }

  /** @param base see `requireSeen` */
  delete(member: Member, id: string, base?: number): void {
    const row = this.own(member, id);
    if (!states.DELETABLE.includes(row.state)) throw new Refusal('当前订单状态不能删除');
    requireSeen(row, '订单', base, this.lines.of(row));
    this.parts.db.run('UPDATE orders SET deleted = 1 WHERE order_id = ?', row.order_id);
  }

  /** @param more what the form doesn't say */
  create(member: Member, fields: Fields, more: StoredRecord = {}, isIntention = false): OrderRow {
    this.requireRight(member);
    const { clerk_id, truename } = this.parts.members.assign(member, fields, member.clerk_id) ?? member;
    const header = this.header(member, fields);
    const record = { ...(header.service_id ? {} : this.ownStore(member)), ...header, ...more, add_username: truename };
    return this.insert({
      store_id: member.store_id,
      clerk_id,
      factory: Number(this.isFactory),
      intention: Number(isIntention),
      source: null,
      state: this.isFactory ? states.FACTORY_NEW : states.NEW,
      created: this.parts.clock.now(),
      record: JSON.stringify(record),
    });
  }

  /** The store serves the customer and takes the delivery, unless a form names another one. */
  ownStore(member: Member): StoredRecord {
    const store = this.parts.stores.find(member.store_id) ?? {};
    return {
      service_id: member.store_id,
      service_store: store.store_name,
      service_name: store.seller_name,
      service_phone: store.store_phone,
      reciver_province_id_s: store.province_id,
      reciver_city_id_s: store.city_id,
      reciver_area_id_s: store.area_id,
      reciver_street_s: store.store_address,
    };
  }

  insert(row: Omit<OrderRow, 'order_id' | 'order_sn' | 'share'> & { order_id?: number }): OrderRow {
    const { db } = this.parts;
    const day = new Date(row.created * 1000);
    const [year, month, date] = [day.getFullYear() % 100, day.getMonth() + 1, day.getDate()];
    const begin = (row.factory ? 'G' : 'D') + [year, month, date].map((part) => String(part).padStart(2, '0')).join('');
    // Deleted ones count too: a number is given once.
    const { n } = db.get<{ n: number }>(
      "SELECT count(*) AS n FROM orders WHERE store_id = ? AND order_sn LIKE ? || '%'",
      row.store_id,
      begin,
    )!;
    const id = db.insert('orders', {
      ...row,
      order_sn: begin + String(n + 1).padStart(3, '0'),
      share: randomBytes(16).toString('hex'),
    });
    return db.get<OrderRow>('SELECT * FROM orders WHERE order_id = ?', id)!;
  }

  write(row: OrderRow, changes: StoredRecord): void {
    const text = JSON.stringify(corrected(recordOf(row), changes));
    this.parts.db.run('UPDATE orders SET record = ? WHERE order_id = ?', text, row.order_id);
  }

  /** What a form says of an order as a whole. A dealer is one that the member can choose. */
  private header(member: Member, fields: Fields): StoredRecord {
    const header = readHeader(fields);
    const dealer = String(header.service_id ?? '');
    if (!dealer) return header;
    const { catalog, stores } = this.parts;
    const known = [...stores.visibleTo(member), catalog.tables.store].find(({ store_id }) => store_id === dealer);
    if (!known) throw new Refusal('门店不存在');
    return { ...header, service_store: known.store_name };
  }

  // Answering

  answer(row: OrderRow, isDeleted = '0'): Record<string, unknown> {
    const { catalog } = this.parts;
    const lines = this.lines.of(row, isDeleted);
    const reply = orderReply(catalog, row, lines, this.photos.of(row));
    const more = this.isFactory ? factoryReply(row, this.sourceNumber(row)) : {};
    return { ...reply, vr_url: orderLink(this.parts, row, lines), ...more };
  }

  private sourceNumber({ source }: OrderRow): string {
    const order = this.parts.db.get<OrderRow>('SELECT order_sn FROM orders WHERE order_id = ?', source);
    return order?.order_sn ?? '';
  }
}

/** Whether a form leaves the record as it is. */
const isSaid = (record: StoredRecord, header: StoredRecord): boolean =>
  Object.entries(header).every(([key, value]) => value === (record[key] ?? ''));

function conditionOf(conditions: Readonly<Record<string, string>>, wanted: string): string {
  if (!Object.hasOwn(conditions, wanted)) throw new Refusal('订单状态无效');
  return conditions[wanted]!;
}
