import { isMobile } from '@shared/people/isMobile';
import { isSomebodyElse } from '@shared/people/isSomebodyElse';
import { PersonFilling } from '@shared/people/PersonFilling';
import { pick } from '@edit/framework/records/pick';
import type { CustomerRecord } from '../customers';
import { FormErrors, isFilled } from '../forms/FormErrors';
import { completeRegion } from '../regions';
import { readSettings } from '../requests/readSettings';
import type { FormPress, Outcome } from '../requests/press';
import { readData } from '../tooler';
import { createPreOrder } from './createPreOrder';

/** Of the pictures that an upright form takes. */
export const MOST_PICTURES = 5;

const empty = () => ({
  buyer_name: '',
  buyer_phone: '',
  /** Names of province, city and district, parted by blanks. */
  area_info: '',
  area_arr: [] as string[],
  street: '',
  order_message: '',
});

/** Whom it is for. */
const PERSON = ['buyer_name', 'buyer_phone', 'area_info', 'street'] as const;

const personOf = (customer: CustomerRecord | null) => ({
  buyer_name: customer?.true_name ?? '',
  buyer_phone: customer?.mob_phone ?? '',
  area_info: customer?.area_info || (readData('area_info') ?? ''),
  street: customer?.project_address ?? '',
});

type IntentionFields = ReturnType<typeof empty>;

/** The upright lists' form for a customer who wants windows. */
export class NewIntention {
  fields = empty();
  images: string[] = [];
  /** The customer that the form was filled in with. */
  private customer: CustomerRecord | null = null;
  private readonly filling = new PersonFilling<(typeof PERSON)[number]>({
    name: 'buyer_name',
    tel: 'buyer_phone',
    region: 'area_info',
    address: 'street',
  });
  /** The name may be typed, else it comes from the list of customers. */
  is_add = true;
  readonly errors = new FormErrors<IntentionFields>({
    buyer_name: [[isFilled, '请填写顾客姓名']],
    buyer_phone: [
      [isFilled, '请填写顾客手机'],
      [isMobile, '手机号错误'],
    ],
    street: [[isFilled, '请填写工程地址']],
  });

  /**
   * @param hasCustomers the form offers the store's customers, and begins anew each time; else it keeps its texts
   * @param reload shows a new order in the list
   */
  constructor(
    private readonly hasCustomers: boolean,
    private readonly reload: () => unknown,
  ) {}

  /** All that was filled in. */
  get contents() {
    const { customer, fields, images } = this;
    return { customer, fields, images };
  }

  /** @param contents as they were before */
  restore(contents: NewIntention['contents']): void {
    Object.assign(this, contents);
    this.filling.begin(personOf(contents.customer), false);
  }

  async open(): Promise<void> {
    if (this.hasCustomers) this.clear();
    await Promise.all([this.takeArea(readData('area_info') ?? ''), this.hasCustomers && this.readRights()]);
  }

  private clear(): void {
    this.fields = empty();
    this.images = [];
    this.customer = null;
    this.filling.begin(personOf(null), false);
    this.errors.clear();
  }

  /** Reads whether names may be typed. If that fails, the former answer stays. */
  private async readRights(): Promise<void> {
    const settings = await readSettings('design_customer_add');
    if (settings) this.is_add = settings.design_customer_add === '1';
  }

  private async takeArea(area_info: string): Promise<void> {
    const { fields } = this;
    fields.area_info = area_info;
    fields.area_arr = [];
    await completeRegion(fields);
  }

  /** The notes below telephone and address. */
  get notes() {
    return this.filling.notes(pick(this.fields, ...PERSON));
  }

  async choose(customer: CustomerRecord): Promise<void> {
    const texts = this.filling.choose(pick(this.fields, ...PERSON), personOf(customer));
    this.customer = customer;
    this.errors.take(this.fields, texts);
    await this.takeArea(texts.area_info);
  }

  /** Id of the customer; empty for somebody new. */
  private get buyer_id(): string {
    const { customer, fields } = this;
    if (!customer) return '';
    const { mob_phone, true_name } = customer;
    return isSomebodyElse([true_name, mob_phone], [fields.buyer_name, fields.buyer_phone]) ? '' : customer.id;
  }

  /** True when the order is there. */
  async submit({ request_id }: FormPress = {}): Promise<Outcome> {
    const { errors, fields, images } = this;
    if (!errors.checkAll(fields) || !(await completeRegion(fields))) return false;
    const { area_info, ...sent } = fields;
    const buyer = this.hasCustomers && { buyer_id: this.buyer_id };
    const wish = { ...sent, address: fields.street, ...buyer, request_id };
    const outcome = await createPreOrder(wish, images, { loading: '意向单创建中', timeout: 30_000 });
    if (outcome !== true) return outcome;
    // The form may have been opened anew meanwhile.
    if (this.images === images) this.images = [];
    if (this.hasCustomers && this.fields === fields) this.clear();
    void this.reload();
    return true;
  }
}
