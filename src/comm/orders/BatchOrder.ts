import { isCalledAfter, isForOtherPlace, isPassedOn } from '@edit/catalog/business/isPassedOn';
import { isSomebodyElse } from '@edit/catalog/business/isSomebodyElse';
import { PersonFilling } from '@edit/catalog/business/PersonFilling';
import { recordNote } from '@edit/catalog/business/recordNote';
import { notesOf } from '@edit/document/parts/notesOf';
import { pick } from '@edit/framework/records/pick';
import { addCustomer, askCustomers, type CustomerRecord, giveUpCustomer, loadCustomer } from '../customers';
import { askPlatform } from '../askPlatform';
import { FormEdits } from '../FormEdits';
import { FormErrors, isFilled, isMobile, tidyMobile } from '../FormErrors';
import { mayReplace } from '../mayReplace';
import { once } from '../once';
import { errorOf, httpGet, isSuccess, type ReplyEnvelope, type Result } from '../plusHttp';
import type { PlanRecord } from '../plans';
import { sendRenewed } from '../press';
import { readSettings } from '../readSettings';
import { completeRegion } from '../regions';
import { toast } from '../tooler';
import { phone } from '@phone/platform/Phone';
import { askOrders } from './askOrders';
import { NewOrder } from './NewOrder';

interface OrderType {
  readonly key: string;
  readonly value: string;
}

const empty = () => ({
  customername: '',
  customertel: '',
  /** Ids of province, city and district. */
  area_arr: [] as string[],
  /** Their names. */
  area_info: '',
  order_type: '',
  order_remark: '',
  community_name: '',
  project_address: '',
  /** Of the customer that the order is linked to. */
  buyer_id: '',
});

type OrderFields = ReturnType<typeof empty>;

/** Whom the order is for. */
const PERSON = ['customername', 'customertel', 'area_info', 'community_name', 'project_address'] as const;

const fieldsOf = (customer: CustomerRecord) => ({
  buyer_id: customer.id,
  customername: customer.true_name ?? '',
  customertel: customer.mob_phone ?? '',
  community_name: customer.community_name ?? '',
  project_address: customer.project_address ?? '',
  area_info: customer.area_info ?? '',
  area_arr: [customer.province_id ?? '', customer.city_id ?? '', customer.area_id ?? ''],
});

const personOf = ({ customername = '', customertel = '' }: Pick<PlanRecord, 'customername' | 'customertel'>) =>
  [customername, customertel] as const;

/** Null for plans of several people. Else the newest plan says it: their number may have been corrected there. */
function buyerOf(plans: readonly PlanRecord[]): CustomerRecord | null {
  const [newest, ...others] = [...plans].sort((one, other) => Number(other.edit_time) - Number(one.edit_time));
  if (!newest?.customername) return null;
  const { customerID: id = '', customername: true_name, customertel = '' } = newest;
  const isAnother = (plan: PlanRecord): boolean => isSomebodyElse(personOf(plan), [true_name, customertel]);
  return others.some(isAnother) ? null : { ...newest, id, true_name, mob_phone: tidyMobile(customertel) };
}

const customerOf = (fields: OrderFields): CustomerRecord => ({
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

const textsOf = (record: Omit<PlanRecord, 'id'>): readonly (string | undefined)[] => [
  ...personOf(record),
  record.community_name,
  record.project_address,
];

/** What was agreed on with the customer of a plan, or written of their opening. */
async function inheritedOf(plan: PlanRecord, next: OrderFields): Promise<readonly string[]> {
  const { customername, install, order_file, planname = '', pricejson_file } = plan;
  const [price, answers] = await Promise.all([
    pricejson_file ? httpGet<{ readonly modified?: boolean }>(pricejson_file) : null,
    order_file ? httpGet<Parameters<typeof notesOf>[0]>(order_file) : null,
  ]);
  return [
    ...(isCalledAfter(planname, textsOf(plan), textsOf(next)) ? [`方案名称“${planname}”沿用自原方案`] : []),
    ...(price?.data.modified ? [`${planname}（${customername}） 的报价是为原顾客调整过的`] : []),
    ...notesOf(answers?.data ?? [], install).map((note) => `${planname} 的${note}沿用自原方案`),
  ];
}

/** One order for several plans of a group. The form keeps its values as long as the page lives. */
export class BatchOrder {
  fields = empty();
  private plans: readonly PlanRecord[] = [];
  /** The linked customer as it was chosen or saved. */
  private linked: CustomerRecord | null = null;
  /** Looks for the customer of the plans. */
  private linking: Promise<void> = Promise.resolve();
  private readonly filling = new PersonFilling<(typeof PERSON)[number]>({
    name: 'customername',
    tel: 'customertel',
    region: 'area_info',
    community: 'community_name',
    address: 'project_address',
  });
  /** Whom the plans were for when the form was last filled in from them. */
  private buyer = '';
  order_types: readonly OrderType[] = [];
  /** Settings of the store; `customer_edit` "2": customers are chosen, never typed. */
  customEditInfo: { readonly customer_edit?: string } = {};
  readonly order = new NewOrder();
  readonly errors = new FormErrors<OrderFields>({
    customername: [[isFilled, '请输入顾客姓名']],
    customertel: [
      [isFilled, '请填写顾客手机'],
      [isMobile, '手机号码不正确'],
    ],
    area_info: [[isFilled, '请选择省市区']],
    order_type: [[isFilled, '请选择订单类型']],
  });

  async onLoad(): Promise<void> {
    giveUpCustomer(); // of another form
    await Promise.all([this.loadTypes(), this.loadSettings()]);
  }

  private async loadTypes(): Promise<void> {
    if (this.order_types.length) return;
    const reply = await askPlatform<Record<string, string>[]>('getapi', 'form_type', { id: 1, sid: 7 });
    if (!reply || !isSuccess(reply.data)) return;
    this.order_types = [reply.data.datas ?? []]
      .flat()
      .flatMap((entry) => Object.entries(entry).map(([key, value]) => ({ key, value })));
  }

  private async loadSettings(): Promise<void> {
    this.customEditInfo = (await readSettings('customer_edit', 'customer_must')) ?? this.customEditInfo;
  }

  get isChosenOnly(): boolean {
    return this.customEditInfo.customer_edit === '2';
  }

  get typeLabel(): string {
    return this.order_types.find(({ key }) => key === this.fields.order_type)?.value ?? '';
  }

  /** Puts region and community before the address. */
  insertArea(): void {
    this.fields.project_address = this.filling.insertRegion(pick(this.fields, ...PERSON));
  }

  /** @param plans to be ordered. The form begins with their customer, and keeps what was filled in until that is another one */
  open(plans: readonly PlanRecord[]): void {
    this.plans = plans;
    const buyer = buyerOf(plans) ?? { id: '' };
    const text = JSON.stringify(fieldsOf(buyer));
    if (text === this.buyer) return;
    this.buyer = text;
    this.fill({ ...buyer, id: '' }, 'renew');
    this.linked = null;
    if (buyer.id) this.linking = this.link(buyer.id);
  }

  /** A plan may have been given to somebody else since, and still name its first customer. */
  private async link(id: string): Promise<void> {
    const { fields } = this;
    const wish = { keyword: fields.customername, currentPage: 1, pageSize: 100, clerk_id: 'all' };
    const reply = await askCustomers<{ list?: CustomerRecord[] }>('list', wish);
    const known = reply?.data.datas?.list?.find((one) => one.id === id);
    if (!known || this.linked || isSomebodyElse([known.true_name, known.mob_phone], personOf(fields))) return;
    this.linked = known;
    fields.buyer_id = id;
  }

  /** What stands below the fields of telephone and address. */
  get notes() {
    const { fields, linked } = this;
    return {
      customertel: recordNote(linked?.mob_phone, fields.customertel),
      project_address: recordNote(linked?.project_address, fields.project_address),
    };
  }

  chooseCustomer(customer: CustomerRecord): void {
    this.fill(customer);
    this.linked = customer;
  }

  private fill(customer: CustomerRecord, how: 'choose' | 'renew' = 'choose'): void {
    const next = fieldsOf(customer);
    const { notice, texts } = this.filling[how](pick(this.fields, ...PERSON), pick(next, ...PERSON));
    const area_arr = texts.area_info === next.area_info ? next.area_arr : []; // else they are looked up
    this.errors.take(this.fields, { ...texts, area_arr, buyer_id: next.buyer_id });
    if (notice) toast(notice);
  }

  /** All that was filled in, and what was sent of it without an answer. */
  get contents() {
    return { ...this.fields, linked: this.linked, unanswered: this.order.unanswered };
  }

  /** @param contents as they were when the app was ended */
  restore({ linked, unanswered, ...fields }: BatchOrder['contents']): void {
    Object.assign(this.fields, fields);
    if (fields.buyer_id) this.linked = linked ?? customerOf(fields); // drafts of earlier versions don't say
    this.filling.begin(pick(fieldsOf(this.linked ?? { id: '' }), ...PERSON), false);
    this.order.resume(unanswered);
  }

  /** Who has left the form and writes something else means another order, and another customer. */
  giveUp(): void {
    this.order.giveUp();
    giveUpCustomer();
  }

  onCustomerInput(): void {
    const { fields, linked } = this;
    if (!linked || !isSomebodyElse([linked.true_name, linked.mob_phone], personOf(fields))) return;
    this.linked = null;
    this.fields.buyer_id = '';
  }

  /** Keeps the customer for later orders. */
  async saveCustomer(): Promise<void> {
    const { area_info, customername, customertel } = this.fields;
    if (![customername, customertel, area_info].every(isFilled)) return toast('顾客姓名、顾客手机、省市区不能为空');
    if (!isMobile(customertel)) return toast('手机号码格式错误');
    if (!(await completeRegion(this.fields))) return;
    await this.linking;
    await once('customer', async () => {
      const reply = await sendRenewed(() => (this.fields.buyer_id ? this.changeCustomer() : this.createCustomer()));
      if (reply) toast(isSuccess(reply.data) ? '保存成功' : errorOf(reply.data));
    });
  }

  private async createCustomer(): Result<ReplyEnvelope> {
    const { id: none, ...wish } = customerOf(this.fields);
    const reply = await addCustomer({ ...wish, buyer_phone: wish.mob_phone });
    if (!reply || !isSuccess(reply.data)) return reply;
    const id = String(reply.data.datas ?? '');
    this.fields.buyer_id = id;
    this.linked = { ...wish, id };
    return reply;
  }

  /** What others have written since the customer was chosen stays, but for what was typed here. */
  private async changeCustomer(): Result<ReplyEnvelope> {
    const { fields, linked } = this;
    const now = await loadCustomer(linked!);
    if (!now) return null;
    const typed = { ...fields };
    const edits = new FormEdits(fields);
    edits.fill({ ...typed, ...fieldsOf(linked!) });
    Object.assign(fields, typed);
    edits.fill({ ...typed, ...fieldsOf(now) });
    this.linked = now;
    if (!(await mayReplace(edits.takeOthers()))) return null;
    const wish = customerOf(fields);
    const reply = await askCustomers('update', { ...wish, buyer_phone: wish.mob_phone, base_time: now.edit_time });
    if (reply && isSuccess(reply.data)) this.linked = { ...now, ...wish };
    return reply;
  }

  /** Whoever they were drawn for keeps them when somebody else wants the same, or they themselves for another place. */
  private get copied(): readonly PlanRecord[] {
    return this.plans.filter((plan) => isPassedOn(textsOf(plan), textsOf(this.fields)));
  }

  /** A discount that the first customer was given goes along, and what was written of their opening, if that is meant. */
  private async mayInherit(): Promise<boolean> {
    const elsewhere = this.copied.filter((plan) => isForOtherPlace(textsOf(plan), textsOf(this.fields)));
    const inherited = await Promise.all(elsewhere.map((plan) => inheritedOf(plan, this.fields)));
    const content = `${inherited.flat().join('，')}，是否按此下单？`;
    return !inherited.flat().length || phone.ask({ title: '提示', content });
  }

  /** True when the plans are ordered. */
  async submit(planname: string, ids: readonly string[]): Promise<boolean> {
    const { errors, fields } = this;
    if (!errors.checkAll(fields) || !(await completeRegion(fields))) return false;
    await this.linking;
    if (!(await this.mayInherit())) return false;
    // The others go under their own names.
    const { customername: buyer_name, customertel: buyer_phone, project_address: addr_info, ...others } = fields;
    const [province_id_s = '', city_id_s = '', area_id_s = ''] = fields.area_arr;
    const wish = {
      ...others,
      id: ids.join(),
      ...(this.copied.length > 0 && { copied: this.copied.map(({ id }) => id).join() }),
      project_name: planname,
      buyer_name,
      buyer_phone,
      addr_info,
      order_bytype: 1,
      province_id_s,
      city_id_s,
      area_id_s,
      area_id: area_id_s,
    };
    const reply = await this.order.send(wish, (all) => askOrders('batchOrder', all));
    if (!reply) return false;
    toast('下单成功');
    if (this.copied.length) this.buyer = ''; // the next one is for whoever its plans were drawn for
    return true;
  }
}
