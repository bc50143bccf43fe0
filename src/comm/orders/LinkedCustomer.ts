import { isSomebodyElse } from '@edit/catalog/business/isSomebodyElse';
import { recordNote } from '@edit/catalog/business/recordNote';
import { askCustomers, type CustomerRecord, loadCustomer } from '../customers';
import { FormEdits } from '../forms/FormEdits';
import { mayReplace } from '../forms/mayReplace';
import { addCustomer } from '../newCustomer';
import { once } from '../requests/once';
import { errorOf, isSuccess, type ReplyEnvelope, type Result } from '../requests/plusHttp';
import { sendRenewed } from '../requests/press';
import { toast } from '../tooler';
import { personOf } from './planBuyers';

/** What the form of an order says of its customer. */
export const noBuyer = () => ({
  customername: '',
  customertel: '',
  /** Ids of province, city and district. */
  area_arr: [] as string[],
  /** Their names. */
  area_info: '',
  community_name: '',
  project_address: '',
  /** Of the customer that the order is linked to. */
  buyer_id: '',
});

type BuyerFields = ReturnType<typeof noBuyer>;

export const fieldsOf = (customer: CustomerRecord): BuyerFields => ({
  buyer_id: customer.id,
  customername: customer.true_name ?? '',
  customertel: customer.mob_phone ?? '',
  community_name: customer.community_name ?? '',
  project_address: customer.project_address ?? '',
  area_info: customer.area_info ?? '',
  area_arr: [customer.province_id ?? '', customer.city_id ?? '', customer.area_id ?? ''],
});

const customerOf = (fields: BuyerFields): CustomerRecord => ({
  id: fields.buyer_id,
  true_name: fields.customername,
  mob_phone: fields.customertel,
  community_name: fields.community_name,
  project_address: fields.project_address,
  area_info: fields.area_info,
  province_id: fields.area_arr[0] ?? '',
  city_id: fields.area_arr[1] ?? '',
  area_id: fields.area_arr[2] ?? '',
});

/** The customer of the store whom a new order is linked to. The form may say something else of them than their record. */
export class LinkedCustomer {
  /** As it was chosen or saved; none where the order is for somebody unknown. */
  record: CustomerRecord | null = null;
  /** Ends when the customer of the plans has been looked for. */
  settled: Promise<void> = Promise.resolve();
  /** Changes of the record that got no answer: what was taken back since may have arrived. */
  private sent: { readonly over: CustomerRecord; readonly edits: FormEdits<BuyerFields> } | null = null;

  constructor(private readonly fields: BuyerFields) {}

  /** @param id of whoever the plans were drawn for */
  find(id: string): void {
    this.settled = this.look(id);
  }

  /** A plan may have been given to somebody else since, and still name its first customer. */
  private async look(id: string): Promise<void> {
    const { fields } = this;
    const wish = { keyword: fields.customername, currentPage: 1, pageSize: 100, clerk_id: 'all' };
    const reply = await askCustomers<{ list?: CustomerRecord[] }>('list', wish);
    const known = reply?.data.datas?.list?.find((one) => one.id === id);
    if (!known || this.record || isSomebodyElse([known.true_name, known.mob_phone], personOf(fields))) return;
    this.record = known;
    fields.buyer_id = id;
  }

  /** @param record as a draft has kept it. Drafts of earlier versions don't */
  restore(record: CustomerRecord | null | undefined): void {
    if (this.fields.buyer_id) this.record = record ?? customerOf(this.fields);
  }

  /** Name and telephone were typed: both may be another one's by now. */
  check(): void {
    const { fields, record } = this;
    if (!record || !isSomebodyElse([record.true_name, record.mob_phone], personOf(fields))) return;
    this.record = null;
    fields.buyer_id = '';
  }

  /** What stands below the fields of telephone and address. */
  get notes() {
    const { fields, record } = this;
    return {
      customertel: recordNote(record?.mob_phone, fields.customertel),
      project_address: recordNote(record?.project_address, fields.project_address),
    };
  }

  /** Keeps what the form says for later orders. */
  async save(): Promise<void> {
    await this.settled;
    await once('customer', async () => {
      const reply = await sendRenewed(() => (this.fields.buyer_id ? this.change() : this.create()));
      if (reply) toast(isSuccess(reply.data) ? '保存成功' : errorOf(reply.data));
    });
  }

  private async create(): Result<ReplyEnvelope> {
    const { id: none, ...wish } = customerOf(this.fields);
    const reply = await addCustomer({ ...wish, buyer_phone: wish.mob_phone });
    if (!reply || !isSuccess(reply.data)) return reply;
    const id = String(reply.data.datas ?? '');
    this.fields.buyer_id = id;
    this.record = { ...wish, id };
    return reply;
  }

  /** What the form says, as changes of what stands in the record. */
  private compare(record: CustomerRecord): FormEdits<BuyerFields> {
    const typed = { ...this.fields };
    const edits = new FormEdits(this.fields);
    edits.fill({ ...typed, ...fieldsOf(record) });
    Object.assign(this.fields, typed);
    return edits;
  }

  /** What others have written since the customer was chosen stays, but for what was typed here. */
  private async change(): Result<ReplyEnvelope> {
    const { fields, record } = this;
    const now = await loadCustomer(record!);
    if (!now) return null;
    const edits = this.sent?.over === record ? this.sent!.edits : this.compare(record!);
    edits.fill({ ...fields, ...fieldsOf(now) });
    this.sent = { over: now, edits };
    this.record = now;
    if (!(await mayReplace(edits.takeOthers()))) return null;
    const wish = customerOf(fields);
    const reply = await askCustomers('update', { ...wish, buyer_phone: wish.mob_phone, base_time: now.edit_time });
    if (reply && isSuccess(reply.data)) this.record = { ...now, ...wish };
    return reply;
  }
}
