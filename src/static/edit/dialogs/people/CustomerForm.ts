import { reactive, watch } from 'vue';
import type { CustomerData } from '@edit/catalog/business/CustomerData';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import type AddressView from '@edit/kit/AddressView.vue';

type Regions = ReturnType<InstanceType<typeof AddressView>['getData']>;

/** Names and mobile numbers of customers, as their forms hold them. */
export interface CustomerFields {
  label: string;
  tel: string;
  communityName: string;
  houseNumber: string;
  elementNumber: string;
  roomNumber: string;
  projectAddress: string;
}

const EMPTY: CustomerFields = {
  label: '',
  tel: '',
  communityName: '',
  houseNumber: '',
  elementNumber: '',
  roomNumber: '',
  projectAddress: '',
};
const KEYS = Object.keys(EMPTY) as (keyof CustomerFields)[];

export const isMobile = (text: string): boolean => /^1.{10}$/.test(text);

/** What a form knows of a customer. The record is written only when the form is confirmed. */
export class CustomerForm {
  readonly fields = reactive({ ...EMPTY });
  /** What is missing, by field. It stands there until the field is changed. */
  readonly errors = reactive<Record<string, string>>({});

  /** The address of whom the form was filled in for: another one was typed. */
  private given = '';

  constructor() {
    watch(
      () => ({ ...this.fields }),
      (now, before) => {
        for (const key of KEYS) if (now[key] !== before[key]) this.errors[key] = '';
      },
    );
  }

  /** Shows at a field what is wrong with it, and nothing elsewhere. */
  refuse(field = '', text = ''): void {
    for (const key of Object.keys(this.errors)) delete this.errors[key];
    if (field) this.errors[field] = text;
  }

  read(customer: CustomerData | null): void {
    for (const key of KEYS) this.fields[key] = customer?.[key] ?? '';
    this.given = this.fields.projectAddress;
  }

  /** Another customer is chosen while the form is open. An address that was typed doesn't give way to theirs without a word. */
  choose(customer: CustomerData | null): void {
    const { fields, given } = this;
    const typed = fields.projectAddress;
    this.read(customer);
    const { projectAddress } = fields;
    if (!typed || typed === given || typed === projectAddress) return;
    if (projectAddress) CVPrompt.show(`工程地址“${typed}”已换成顾客的“${projectAddress}”`);
    else fields.projectAddress = typed;
  }

  /** @param regions taken over when all three are known */
  write(customer: CustomerData, regions: Regions | undefined): void {
    customer.take(this.fields);
    const { area, city, province } = regions ?? {};
    if (!province || !city || !area) return;
    customer.provinceID = province.value;
    customer.cityID = city.value;
    customer.areaID = area.value;
    customer.areaLabel = [province, city, area].map(({ label }) => label).join('-');
    customer.areaInfo = [province, city, area].map(({ label }) => label).join(' ');
  }

  /** The address that region and community give; null while a part is missing. */
  address(regions: Regions | undefined, mark: string): string | null {
    const { area, city, province } = regions ?? {};
    if (!province || !city || !area) return null;
    return [province.label, city.label, area.label, this.fields.communityName].join(mark);
  }

  /** Why the customer can't be stored, by field. */
  check(customer: CustomerData | null, regions: Regions | undefined): [keyof CustomerFields | 'region', string] | null {
    const { label, projectAddress, tel } = this.fields;
    if (!label.trim()) return ['label', '顾客姓名不能为空！'];
    if (!isMobile(tel)) return ['tel', '请输入正确的11位手机号码！'];
    const isKnown = customer?.provinceID && customer.cityID && customer.areaID;
    if (!isKnown && !(regions?.province && regions.city && regions.area)) return ['region', '请填写完整省市区信息！'];
    return projectAddress.trim() ? null : ['projectAddress', '工程地址不能为空！'];
  }
}
