import { reactive, watch } from 'vue';
import type { CustomerData } from '@edit/catalog/business/CustomerData';
import { isSomebodyElse } from '@shared/people/isSomebodyElse';
import { assign } from '@edit/framework/records/assign';
import { pick } from '@edit/framework/records/pick';
import { regionNames } from '@edit/server/business/areaLabel';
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
/** The same with the names of the region, parted by blanks. */
export type Person = Readonly<CustomerFields & { region: string }>;
const KEYS = Object.keys(EMPTY) as (keyof CustomerFields)[];

export const personOf = (customer: CustomerData | null): Person => ({
  ...pick(customer ?? EMPTY, ...KEYS),
  region: regionNames(customer ?? {})
    .join(' ')
    .trim(),
});

/** As records have them; null while one of the three is missing. */
export function regionFields({ area, city, province }: Regions) {
  if (!province || !city || !area) return null;
  const names = [province, city, area].map(({ label }) => label);
  return {
    provinceID: province.value,
    cityID: city.value,
    areaID: area.value,
    areaInfo: names.join(' '),
    areaLabel: names.join('-'),
  };
}

export const isMobile = (text: string): boolean => /^1.{10}$/.test(text);

/** What a form knows of a customer. The record is written only when the form is confirmed. */
export class CustomerForm {
  readonly fields = reactive({ ...EMPTY });
  /** What is missing, by field. It stands there until the field is changed. */
  readonly errors = reactive<Record<string, string>>({});

  constructor() {
    watch(
      () => ({ ...this.fields }),
      (now, before) => {
        for (const key of KEYS) if (now[key] !== before[key]) this.errors[key] = '';
      },
    );
  }

  /** Shows a fault at its field, and clears all others. */
  refuse(field = '', text = ''): void {
    for (const key of Object.keys(this.errors)) delete this.errors[key];
    if (field) this.errors[field] = text;
  }

  /** @param regions taken over when all three are known */
  write(customer: CustomerData, regions: Regions | undefined): void {
    const { fields } = this;
    if (isSomebodyElse([customer.label, customer.tel], [fields.label, fields.tel]))
      assign(fields, pick(EMPTY, 'houseNumber', 'elementNumber', 'roomNumber')); // no field shows them
    customer.take({ ...fields, ...(regions && regionFields(regions)) });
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
