import { isDeepStrictEqual } from 'node:util';
import type { Fields } from '../../calls/Fields';
import { Refusal } from '../../calls/Refusal';
import type { DemoStore } from '../../demo/DemoStore';
import { isDrawable, type PlanFile } from '../../demo/painter/planPicture';
import type { Clock } from '../Clock';
import { type Db, recordOf } from '../Db';
import { editOf, requireSeen } from '../edits';
import type { Member, Members } from '../members/Members';
import type { Stores } from '../members/Stores';
import { readSent, type StoredRecord } from '../readers';
import { CHANGES, madeByClerk, makingOf, mergeSave } from './planFields';
import { contentOf, drawingOf, readFiles, readScheme, SHEETS } from './planFiles';
import { type PlanFileStore, UNDRAWN } from './PlanFileStore';
import { PlanFolders, WHOM } from './PlanFolders';
import { changeBuyer, type Copies, copiesOf, correctedOrder, orderOf, recordWithBuyer, usesOf } from './planOrders';
import { PlanReplies, rewrite } from './PlanReplies';
import { drawnTimeOf, type PlanRow, PlanRows } from './PlanRows';

interface SavedPlan extends Copies {
  readonly id: string;
  readonly edit_time: number;
  readonly order_id?: number;
  readonly rec_id?: number;
}

/** How a copy differs from its plan. */
export interface PlanCopy {
  readonly clerk_id: string;
  readonly created: number;
  readonly inOrder: boolean;
  /** The user has ordered the plan, and the order gets this copy. */
  readonly isOrdered?: boolean;
  readonly record?: StoredRecord;
  /** It is for another customer, and leaves out what was noted about the first one's opening. */
  readonly isPassedOn?: boolean;
  /** Ids of the parts that it shows, joined by ","; without them all. */
  readonly hosts?: string;
  readonly folder?: { readonly id?: number; readonly name: string };
}

/** Empties what a stored plan has for its own opening only. */
const OF_OPENING = { holeList: [], install: '', order_remark: '', rec_remark: '' };

/** The stores' plans with their drawings, price sheets and pictures. */
export class Plans {
  readonly rows: PlanRows;
  readonly replies: PlanReplies;
  private readonly folders: PlanFolders;

  constructor(
    private readonly db: Db,
    private readonly clock: Clock,
    readonly files: PlanFileStore,
    /** The labels of a province, a city and a district. */
    areaText: (...ids: unknown[]) => string,
    private readonly stores: Stores,
    private readonly members: Members,
    private readonly demo: Pick<DemoStore, 'accounts' | 'plans' | 'store'>,
  ) {
    this.rows = new PlanRows(db);
    this.replies = new PlanReplies(db, this.rows, files, areaText);
    this.folders = new PlanFolders(db, clock, this.rows);
  }

  /** Adds the demo's plans that the store has never had. Its users may have changed or deleted the others. */
  stock(): void {
    const { accounts, plans, store } = this.demo;
    this.db.transaction(() => {
      const last = this.db.lastID('plan');
      for (const plan of plans.filter(({ id }) => Number(id) > last)) {
        const { clerk_id, created, folder, id, picture, price, record, scheme } = plan;
        const maker = accounts.find((account) => account.clerk_id === clerk_id)!;
        this.db.insert('plan', {
          id: Number(id),
          store_id: String(store.store_id),
          clerk_id,
          created,
          folder: folder ? Number(folder.id) : null,
          folder_name: folder?.name ?? null,
          record: JSON.stringify({ ...record, is_clerk: madeByClerk(maker) }),
          scheme,
        });
        this.files.add(Number(id), UNDRAWN, picture);
        if (price) {
          const sheet = { key: 'pricejson_file', type: 'application/json', ending: 'json', body: Buffer.from(price) };
          this.files.add(Number(id), sheet);
        }
      }
    });
  }

  /**
   * Adds a plan, or replaces the one with the given id, as a whole.
   * @returns also the order that the plan is in: it may have been placed since the plan was opened
   */
  save(member: Member, fields: Fields, id: string, planname: string): SavedPlan {
    const scheme = fields.decoded('schemeJSON') ?? '';
    const plan = readScheme(scheme);
    const files = readFiles(fields);
    const now = this.clock.now();

    return this.db.transaction(() => {
      const old = id ? this.rows.changeable(member, id) : undefined;
      const folder = this.folders.ofSave(member, fields, old);
      const known: StoredRecord = old ? recordOf(old) : { user_name: member.truename, is_clerk: madeByClerk(member) };
      const edit = editOf(old, member, now, '方案', fields.number('base_time'));
      const sent = mergeSave(known, fields);
      const merged: StoredRecord = { ...sent, holeList: this.files.pathsOf(sent.holeList) };
      const record: StoredRecord = {
        ...merged,
        planname,
        service_store: this.stores.name(String(merged.service_id || member.store_id)),
        plan_num: Number(plan.count) || 1,
        plan_acreage: Number(plan.acreage) || 0,
        ...edit,
        drawn_time: old && this.isAsBefore(old, merged, plan, files) ? drawnTimeOf(old) : edit.edit_time,
        vr_outdated: Number(known.vr_outdated === 1 || (old !== undefined && this.isRedrawn(old, known, plan))),
      };

      const text = JSON.stringify(record);
      const saved = old ? this.replace(old, text, scheme) : this.add(member, now, text, scheme);
      if (folder) this.folders.put(saved, { name: planname, ...folder });
      this.files.replace(saved, files);
      const { order_id, rec_id } = orderOf(this.db, saved) ?? {};
      const more = { ...copiesOf(this.db, saved, record), ...(order_id && { order_id, rec_id }) };
      return { id: String(saved), edit_time: edit.edit_time, ...more };
    });
  }

  private add({ clerk_id, store_id }: Member, created: number, record: string, scheme: string): number {
    return this.db.insert('plan', { store_id, clerk_id, created, record, scheme });
  }

  /** Replaces a plan. If its line was deleted meanwhile, it is listed like other plans from now on. */
  private replace({ id }: PlanRow, record: string, scheme: string): number {
    this.db.run(
      `UPDATE plan SET record = ?, scheme = ?,
         in_order = in_order AND EXISTS (SELECT 1 FROM goods WHERE plan_id = plan.id AND is_del = '0') WHERE id = ?`,
      record,
      scheme,
      id,
    );
    return id;
  }

  /**
   * Changes what a list shows of a plan, but not its drawing. In a folder, the name is that of the folder, and the
   * customer that of all its plans.
   * @returns what couldn't be changed
   */
  change(member: Member, fields: Fields): readonly string[] {
    return this.db.transaction(() => {
      const row = this.rows.changeable(member, fields.id('id'));
      const now = this.clock.now();
      const edit = editOf(row, member, now, '方案', fields.number('base_time'));
      const { planname, ...changes } = readSent(CHANGES, fields);
      // Before the folder's other plans: they may be in the same order, which changes with them.
      const order = correctedOrder(this.db, row.id, changes);
      if (order) editOf(order, member, now, '订单', fields.number('order_time'));
      const left = row.folder === null ? [] : this.folders.changeCustomer(member, row, changes);
      const orders = this.ordersLeft(row, changes);
      changeBuyer(this.db, row.id, changes, (known) => editOf(known, member, now, '订单'));
      const assigned = this.members.assign(member, fields, row.clerk_id);
      const record = {
        ...recordOf(row),
        drawn_time: drawnTimeOf(row),
        ...changes,
        ...(planname && row.folder === null ? { planname } : {}),
        ...edit,
      };
      this.rows.write(row.id, record);
      if (assigned) this.folders.handOver(row, assigned);
      if (planname && row.folder !== null) this.folders.rename(row.folder, String(planname));
      return [
        ...(left.length ? [`方案“${left.join('”、“')}”的订单不能再修改`] : []),
        ...(orders.length ? [`订单 ${orders.join('、')} 的顾客信息未修改，需要时请在订单中修改`] : []),
      ];
    });
  }

  /** Orders with copies of a plan whose customer is corrected. They keep theirs. */
  private ordersLeft(row: PlanRow, changes: StoredRecord): readonly string[] {
    const known = recordWithBuyer(this.db, row);
    const isCorrected = WHOM.some((key) => changes[key] !== undefined && changes[key] !== (known[key] ?? ''));
    if (!isCorrected) return [];
    // The plan may be used again for the next customer, which the last one's order has nothing to do with.
    return copiesOf(this.db, row.id, known).copies_sn;
  }

  /** @param base see `requireSeen` */
  delete(member: Member, id: string, base?: number): void {
    this.db.transaction(() => {
      const row = this.rows.own(member, id);
      requireSeen(row, '方案', base);
      const [order] = usesOf(this.db, row.id);
      if (order) throw new Refusal(`订单 ${order.order_sn} 正在使用该方案，不能删除`);
      this.db.run('DELETE FROM plan WHERE id = ?', row.id);
    });
  }

  /** Its drawing stays as it is, to the letter. @returns the copy's id */
  copy(plan: PlanRow, copy: PlanCopy): number {
    const { id, store_id } = plan;
    const scheme = this.rows.drawing(id);
    const { hosts, isPassedOn } = copy;
    const changes = { ...(hosts !== undefined && { hosts }), ...(isPassedOn && { install: '' }) };
    const copied = this.db.insert('plan', {
      store_id,
      clerk_id: copy.clerk_id,
      created: copy.created,
      in_order: Number(copy.inOrder),
      ordered_from: copy.isOrdered ? id : null,
      record: JSON.stringify({
        ...recordOf(plan),
        edit_time: copy.created,
        ...copy.record,
        ...(isPassedOn && OF_OPENING),
      }),
      scheme: Object.keys(changes).length ? rewrite(scheme, changes) : scheme,
    });
    this.files.copy(id, copied);
    if (isPassedOn) this.files.leaveRemarks(copied);
    if (copy.hosts !== undefined) {
      const drawing = JSON.parse(scheme) as PlanFile & { readonly planformUploaded?: boolean };
      if (isDrawable({ ...drawing, hosts: copy.hosts })) this.files.replaceOne(copied, UNDRAWN);
      // These pictures show the whole plan. The editor makes new ones when the copy is saved.
      this.files.remove(copied, 'covering_img', ...(drawing.planformUploaded ? [] : ['topview_img']));
      const price = this.files.splitPrices(copied, copy.hosts.split(','));
      if (price !== null)
        this.db.run("UPDATE plan SET record = json_set(record, '$.price', ?) WHERE id = ?", price, copied);
    }
    if (copy.folder) this.folders.put(copied, copy.folder);
    return copied;
  }

  /** Whether a save has only changed what the plan's order also has: the customer, and how many are wanted. */
  private isAsBefore(
    old: PlanRow,
    merged: StoredRecord,
    plan: Record<string, unknown>,
    files: ReturnType<typeof readFiles>,
  ): boolean {
    const { id } = old;
    const isOrdered = orderOf(this.db, id) !== undefined;
    const drawing = ({ count, operation, ...file }: Record<string, unknown>): unknown => [file, isOrdered || count];
    const isSheetSame = ({ body, key }: (typeof files)[number]): boolean =>
      contentOf(this.files.sheet(id, key)) === contentOf(JSON.parse(body.toString()));
    return (
      isDeepStrictEqual(makingOf(merged), makingOf(recordOf(old))) &&
      files.filter(({ key }) => key in SHEETS).every(isSheetSame) &&
      isDeepStrictEqual(drawing(plan), drawing(readScheme(this.rows.drawing(id))))
    );
  }

  /** Whether the published 3D model differs from the plan that is being stored. */
  private isRedrawn({ id }: PlanRow, { yun3d_id }: StoredRecord, plan: Record<string, unknown>): boolean {
    return Boolean(yun3d_id) && drawingOf(plan) !== drawingOf(readScheme(this.rows.drawing(id)));
  }

  /** @param model the plan's 3D model that customers may look at. @param isOutdated it shows something else by now */
  setModel(id: number, model: string, isOutdated = false): void {
    const changes = JSON.stringify({ yun3d_id: model, vr_outdated: Number(isOutdated) });
    this.db.run('UPDATE plan SET record = json_patch(record, ?) WHERE id = ?', changes, id);
  }
}
