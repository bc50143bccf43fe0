import { isSomebodyElse } from '@shared/people/isSomebodyElse';
import { askCustomers, type CustomerRecord, loadCustomer } from '../customers';
import { FormEdits } from '../forms/FormEdits';
import { once } from '../requests/once';
import { errorOf, isSuccess, type ReplyEnvelope, type Result } from '../requests/plusHttp';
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

/** The store's customer that a new order is linked to. Their record may differ from the form. */
export class LinkedCustomer {
  /** As it was chosen or saved; none for somebody unknown. */
  record: CustomerRecord | null = null;
  /** Resolves when `find` has ended. */
  settled: Promise<void> = Promise.resolve();

  constructor(private readonly fields: BuyerFields) {}

  /** @param id of the customer that the plans were drawn for */
  find(id: string): void {
    this.settled = this.look(id);
  }

  /** Looks for the customer of the plans, also by name: the id may be that of a plan's first customer. */
  private async look(id: string): Promise<void> {
    const { fields } = this;
    const wish = { keyword: fields.customername, currentPage: 1, pageSize: 100, clerk_id: 'all' };
    const reply = await askCustomers<{ list?: CustomerRecord[] }>('list', wish);
    const known = reply?.data.datas?.list?.find((one) => one.id === id);
    if (!known || this.record || isSomebodyElse([known.true_name, known.mob_phone], personOf(fields))) return;
    this.record = known;
    fields.buyer_id = id;
  }

  /** Ends the link when another name and telephone were typed. */
  check(): void {
    const { fields, record } = this;
    if (!record || !isSomebodyElse([record.true_name, record.mob_phone], personOf(fields))) return;
    this.record = null;
    fields.buyer_id = '';
  }

  /** Keeps what the form says for later orders. */
  async save(): Promise<void> {
    await this.settled;
    await once('customer', async () => {
      const reply = await (this.fields.buyer_id ? this.change() : this.create());
      if (reply) toast(isSuccess(reply.data) ? '保存成功' : errorOf(reply.data));
    });
  }

  private async create(): Result<ReplyEnvelope> {
    const { id: none, ...wish } = customerOf(this.fields);
    const reply = await askCustomers<string>('create', { ...wish, buyer_phone: wish.mob_phone });
    if (!reply || !isSuccess(reply.data)) return reply;
    const id = String(reply.data.datas ?? '');
    this.fields.buyer_id = id;
    this.record = { ...wish, id };
    return reply;
  }

  /** Changes the record. What others have changed of it meanwhile then stands in the fields that weren't typed in. */
  private async change(): Result<ReplyEnvelope> {
    const known = this.record!;
    const wish = customerOf(this.fields);
    const reply = await askCustomers('update', { ...wish, buyer_phone: wish.mob_phone, base_time: known.edit_time });
    const now = reply && (await loadCustomer(known));
    if (!now || this.record !== known) return reply;
    new FormEdits(this.fields, fieldsOf(known)).fill(fieldsOf(now));
    this.record = now;
    return reply;
  }
}
