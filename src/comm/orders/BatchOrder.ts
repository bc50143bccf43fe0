import { pick } from '@edit/framework/records/pick';
import { isMobile } from '@shared/people/isMobile';
import { PersonFilling } from '@shared/people/PersonFilling';
import type { CustomerRecord } from '../customers';
import { FormErrors, isFilled } from '../forms/FormErrors';
import type { PlanRecord } from '../plans';
import { completeRegion } from '../regions';
import { askPlatform } from '../requests/askPlatform';
import { isSuccess } from '../requests/plusHttp';
import { type FormPress, type Outcome, sendNew } from '../requests/press';
import { readSettings } from '../requests/readSettings';
import { toast } from '../tooler';
import { askOrders } from './askOrders';
import { fieldsOf, LinkedCustomer, noBuyer } from './LinkedCustomer';
import { buyerOf, isFor } from './planBuyers';

interface OrderType {
  readonly key: string;
  readonly value: string;
}

const empty = () => ({ ...noBuyer(), order_type: '', order_remark: '' });

type OrderFields = ReturnType<typeof empty>;

/** Whom the order is for. */
const PERSON = ['customername', 'customertel', 'area_info', 'community_name', 'project_address'] as const;

/** One order for several plans of a group. The form keeps its values as long as the page lives. */
export class BatchOrder {
  fields = empty();
  private plans: readonly PlanRecord[] = [];
  private readonly customer = new LinkedCustomer(this.fields);
  private readonly filling = new PersonFilling<(typeof PERSON)[number]>({
    name: 'customername',
    tel: 'customertel',
    region: 'area_info',
    community: 'community_name',
    address: 'project_address',
  });
  /** The customer that the form was last filled in with. */
  private buyer = '';
  order_types: readonly OrderType[] = [];
  /** Settings of the store; `customer_edit` "2": customers are chosen, never typed. */
  customEditInfo: { readonly customer_edit?: string } = {};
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

  /** Opens the form for some plans. It is filled in with their customer, unless that is the same as last time. */
  open(plans: readonly PlanRecord[]): void {
    this.plans = plans;
    const buyer = buyerOf(plans) ?? { id: '' };
    const text = JSON.stringify(fieldsOf(buyer));
    if (text === this.buyer) return;
    this.buyer = text;
    const fields = { ...fieldsOf(buyer), buyer_id: '' };
    this.errors.take(this.fields, fields);
    this.filling.begin(pick(fields, ...PERSON), true);
    this.customer.record = null;
    if (buyer.id) this.customer.find(buyer.id);
  }

  /** The notes below telephone and address. */
  get notes() {
    return this.filling.notes(pick(this.fields, ...PERSON));
  }

  chooseCustomer(customer: CustomerRecord): void {
    this.customer.record = customer;
    const next = fieldsOf(customer);
    const texts = this.filling.choose(pick(this.fields, ...PERSON), pick(next, ...PERSON));
    const area_arr = texts.area_info === next.area_info ? next.area_arr : []; // else they are looked up
    this.errors.take(this.fields, { ...texts, area_arr, buyer_id: next.buyer_id });
  }

  /** All that was filled in. */
  get contents() {
    return { ...this.fields, linked: this.customer.record };
  }

  /** @param contents as they were before */
  restore({ linked, ...fields }: BatchOrder['contents']): void {
    Object.assign(this.fields, fields);
    this.customer.record = linked;
    this.filling.begin(pick(fieldsOf(this.customer.record ?? { id: '' }), ...PERSON), false);
  }

  onCustomerInput(): void {
    this.customer.check();
  }

  /** Keeps the customer for later orders. */
  async saveCustomer(): Promise<void> {
    const { area_info, customername, customertel } = this.fields;
    if (![customername, customertel, area_info].every(isFilled)) return toast('顾客姓名、顾客手机、省市区不能为空');
    if (!isMobile(customertel)) return toast('手机号码格式错误');
    if (await completeRegion(this.fields)) await this.customer.save();
  }

  /** Plans that were drawn for somebody else, who keeps them: the order gets copies. */
  private get copied(): readonly PlanRecord[] {
    return this.plans.filter((plan) => !isFor(plan, this.fields));
  }

  /** True when the plans are ordered. */
  async submit(planname: string, ids: readonly string[], { request_id }: FormPress = {}): Promise<Outcome> {
    const { errors, fields } = this;
    if (!errors.checkAll(fields) || !(await completeRegion(fields))) return false;
    await this.customer.settled;
    // These three have other names in the request.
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
      request_id,
    };
    const outcome = await sendNew(askOrders('batchOrder', wish), '下单成功');
    if (outcome === true && this.copied.length) this.buyer = ''; // the next opening fills the form in again
    return outcome;
  }
}
