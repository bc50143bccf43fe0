import type { Fields } from '../calls/Fields';
import type { Page } from '../calls/paging';
import { Refusal } from '../calls/Refusal';
import type { DemoStore } from '../demo/DemoStore';
import type { Clock } from './Clock';
import { type Db, recordOf, rowID } from './Db';
import { editOf, requireSeen } from './edits';
import { isEntitled, isLeader, type Member } from './members/Members';
import { blank, first, id, PHONE, readSent, region, type Rows, same, type StoredRecord, text } from './readers';
import { answerPage, type Filters, holds, Search } from './Search';

interface Row {
  readonly id: number;
  readonly clerk_id: string;
  readonly created: number;
  readonly record: string;
}

/** Keys of a stored customer, and the fields that fill them. */
const RECORD: Rows = {
  ...same(text, ['true_name', 'client_sn', 'client_remark', 'project_address', 'community_name']),
  ...same(text, ['house_number', 'element_number', 'room_number']),
  ...same(id, ['client_type', 'community_id']),
  mob_phone: first(text('buyer_phone', PHONE), text('mob_phone', PHONE)),
  province_id: region('province_id', 0),
  city_id: region('city_id', 1),
  area_id: region('area_id', 2),
};

const EMPTY = blank(Object.keys(RECORD));

const FILTERS: Filters = {
  buyer_sn: holds('client_sn'),
  buyer_name: holds('true_name'),
  project_address: holds('project_address'),
  client_type: "json_extract(record, '$.client_type') = ?",
  keyword: `(${['true_name', 'mob_phone', 'client_sn', 'project_address'].map((key) => holds(key)).join(' OR ')})`,
};

const at = (key: string): string => `json_extract(record, '$.${key}')`;

/** Where a new customer lives, and what is typed of the estate's name. */
const ESTATES: Filters = {
  province: `${at('province_id')} = ?`,
  city: `${at('city_id')} = ?`,
  region: `${at('area_id')} = ?`,
  querty: holds('community_name'),
};

/** The stores' customers. */
export class Customers {
  constructor(
    private readonly db: Db,
    private readonly clock: Clock,
    private readonly areaText: (...ids: unknown[]) => string,
    private readonly demo: Pick<DemoStore, 'accounts' | 'customers' | 'settings' | 'store'>,
  ) {}

  stock(): void {
    const last = this.db.lastID('customer');
    const { accounts, customers, store } = this.demo;
    this.db.transaction(() => {
      for (const customer of customers.filter((known) => Number(known.id) > last)) {
        const { id: number, clerk_id, create_time, area_info, ...record } = customer;
        const member_truename = accounts.find((account) => account.clerk_id === clerk_id)?.truename ?? '';
        this.db.insert('customer', {
          id: Number(number),
          store_id: String(store.store_id),
          clerk_id: String(clerk_id),
          created: Number(create_time),
          record: JSON.stringify({ ...record, member_truename }),
        });
      }
    });
  }

  /** Newest first. */
  list(member: Member, fields: Fields, page: Page): object {
    const search = new Search().and('store_id = ?', member.store_id).clerk(fields.id('clerk_id')).by(fields, FILTERS);
    if (!isLeader(member) && member.lock_customer !== '1') search.and('clerk_id = ?', member.clerk_id);
    return answerPage<Row>(this.db, 'customer', search, { order: 'id DESC', page }, (row) => this.answer(row));
  }

  /** Housing estates, as the store's own customers name them. */
  estates(member: Member, fields: Fields): object[] {
    const search = new Search()
      .and('store_id = ?', member.store_id)
      .and(`${at('community_name')} != ''`)
      .by(fields, ESTATES);
    const first = this.db.all<Pick<Row, 'id' | 'record'>>(
      `SELECT min(id) AS id, record FROM customer WHERE ${search.sql} GROUP BY ${at('community_name')} ORDER BY id`,
      ...search.values,
    );
    return first.map((customer) => {
      const { community_name: name, project_address: street = '' } = recordOf(customer);
      return { id: String(customer.id), name, street };
    });
  }

  /** @returns the new customer's id */
  create(member: Member, fields: Fields): string {
    const record: StoredRecord = { ...readSent(RECORD, fields), member_truename: member.truename };
    checkName(record);
    return this.db.transaction(() => {
      const created = this.db.insert('customer', {
        store_id: member.store_id,
        clerk_id: member.clerk_id,
        created: this.clock.now(),
        record: JSON.stringify(record),
      });
      // Clients show a number, but send none.
      const client_sn = record.client_sn || `C${String(created).padStart(4, '0')}`;
      const numbered = JSON.stringify({ ...record, client_sn });
      this.db.run('UPDATE customer SET record = ? WHERE id = ?', numbered, created);
      return String(created);
    });
  }

  update(member: Member, fields: Fields): string {
    return this.write(member, this.changeable(member, fields.id('id')), fields);
  }

  private write(member: Member, row: Row, fields: Fields): string {
    const edit = editOf(row, member, this.clock.now(), '顾客', fields.number('base_time'));
    const record = { ...recordOf(row), ...readSent(RECORD, fields), ...edit };
    checkName(record);
    this.db.run('UPDATE customer SET record = ? WHERE id = ?', JSON.stringify(record), row.id);
    return String(row.id);
  }

  /** The ERP servers' clients send known customers again instead of changing them. */
  createOrUpdate(member: Member, fields: Fields): string {
    const { true_name, mob_phone } = readSent(RECORD, fields);
    const known = this.db.get<Row>(
      `SELECT * FROM customer WHERE store_id = ? AND json_extract(record, '$.true_name') = ?
       AND json_extract(record, '$.mob_phone') = ?`,
      member.store_id,
      String(true_name ?? ''),
      String(mob_phone ?? ''),
    );
    if (!known) return this.create(member, fields);
    return this.mayChange(member, known) ? this.write(member, known, fields) : String(known.id);
  }

  /** Plans and orders keep the name. @param base see `requireSeen` */
  delete(member: Member, number: string, base?: number): void {
    const row = this.changeable(member, number);
    requireSeen(row, '顾客', base);
    this.db.run('DELETE FROM customer WHERE id = ?', row.id);
  }

  private changeable(member: Member, number: string): Row {
    const find = 'SELECT * FROM customer WHERE id = ? AND store_id = ?';
    const row = this.db.get<Row>(find, rowID(number), member.store_id);
    if (!row) throw new Refusal('顾客不存在');
    if (!this.mayChange(member, row)) throw new Refusal('没有权限修改该顾客');
    return row;
  }

  private mayChange(member: Member, row: Row): boolean {
    return isEntitled(member, row) && String(this.demo.settings.design_customer_edit) !== '2';
  }

  private answer({ id: number, clerk_id, created, record }: Row): object {
    const customer = { ...EMPTY, ...(JSON.parse(record) as Record<string, unknown>) };
    return {
      edit_time: created,
      ...customer,
      id: String(number),
      clerk_id,
      create_time: created,
      area_info: this.areaText(customer.province_id, customer.city_id, customer.area_id),
      address: customer.project_address,
    };
  }
}

function checkName({ true_name: name }: StoredRecord): void {
  if (!String(name ?? '').trim()) throw new Refusal('请输入顾客姓名');
}
