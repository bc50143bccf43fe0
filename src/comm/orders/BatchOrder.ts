import { addCustomer, askCustomers, type CustomerRecord, giveUpCustomer, isSomebodyElse } from '../customers';
import { askPlatform } from '../askPlatform';
import { FormErrors, isFilled, isMobile } from '../FormErrors';
import { once } from '../once';
import { errorOf, isSuccess } from '../plusHttp';
import { readSettings } from '../readSettings';
import { completeRegion } from '../regions';
import { toast } from '../tooler';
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

/** One order for several plans of a group. The form keeps its values as long as the page lives. */
export class BatchOrder {
  fields = empty();
  /** The linked customer as it was chosen or saved. */
  private linked: Pick<CustomerRecord, 'mob_phone' | 'true_name'> | null = null;
  order_types: readonly OrderType[] = [];
  /** Settings of the store; `customer_edit` "2": customers are chosen, never typed. */
  customEditInfo: { readonly customer_edit?: string } = {};
  readonly order = new NewOrder();
  readonly errors = new FormErrors<ReturnType<typeof empty>>({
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
    const { area_info, community_name, project_address } = this.fields;
    this.fields.project_address = [area_info, community_name, project_address].join(' ');
  }

  chooseCustomer(customer: CustomerRecord): void {
    const { id, true_name = '', mob_phone = '', province_id = '', city_id = '', area_id = '' } = customer;
    this.errors.take(this.fields, {
      buyer_id: id,
      customername: true_name,
      customertel: mob_phone,
      community_name: customer.community_name ?? '',
      project_address: customer.project_address ?? '',
      area_info: customer.area_info ?? '',
      area_arr: [province_id, city_id, area_id],
    });
    this.link();
  }

  /** All that was filled in, and what was sent of it without an answer. */
  get contents() {
    return { ...this.fields, unanswered: this.order.unanswered };
  }

  /** @param contents as they were when the app was ended */
  restore({ unanswered, ...fields }: BatchOrder['contents']): void {
    Object.assign(this.fields, fields);
    if (fields.buyer_id) this.link();
    this.order.resume(unanswered);
  }

  /** Who has left the form and writes something else means another order, and another customer. */
  giveUp(): void {
    this.order.giveUp();
    giveUpCustomer();
  }

  private link(): void {
    this.linked = { true_name: this.fields.customername, mob_phone: this.fields.customertel };
  }

  onCustomerInput(): void {
    const { customername, customertel } = this.fields;
    if (!this.linked || !isSomebodyElse(this.linked, customername, customertel)) return;
    this.linked = null;
    this.fields.buyer_id = '';
  }

  /** Keeps the customer for later orders. */
  async saveCustomer(): Promise<void> {
    const { area_info, community_name, customername, customertel, project_address } = this.fields;
    if (![customername, customertel, area_info].every(isFilled)) return toast('顾客姓名、顾客手机、省市区不能为空');
    if (!isMobile(customertel)) return toast('手机号码格式错误');
    if (!(await completeRegion(this.fields))) return;
    const [province_id = '', city_id = '', area_id = ''] = this.fields.area_arr;
    const wish = {
      true_name: customername,
      buyer_phone: customertel,
      community_name,
      project_address,
      province_id,
      city_id,
      area_id,
    };
    await once('customer', async () => {
      const { buyer_id } = this.fields;
      const reply = await (buyer_id ? askCustomers('update', { ...wish, id: buyer_id }) : addCustomer(wish));
      if (!reply) return;
      if (!isSuccess(reply.data)) return toast(errorOf(reply.data));
      // Only a new customer's answer is an id.
      if (!buyer_id) this.fields.buyer_id = String(reply.data.datas ?? '');
      this.linked = { true_name: customername, mob_phone: customertel };
      toast('保存成功');
    });
  }

  /** True when the plans are ordered. */
  async submit(planname: string, ids: readonly string[]): Promise<boolean> {
    const { errors, fields } = this;
    if (!errors.checkAll(fields) || !(await completeRegion(fields))) return false;
    // The others go under their own names.
    const { customername: buyer_name, customertel: buyer_phone, project_address: addr_info, ...others } = fields;
    const [province_id_s = '', city_id_s = '', area_id_s = ''] = fields.area_arr;
    const wish = {
      ...others,
      id: ids.join(),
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
    if (reply) toast('下单成功');
    return reply !== null;
  }
}
