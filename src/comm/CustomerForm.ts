import { useStore } from '@phone/store';
import type { CustomerRecord } from './customers';
import { FormErrors, isFilled, isMobile } from './FormErrors';
import { completeRegion } from './regions';
import { readData } from './tooler';

const empty = () => ({
  true_name: '',
  client_sn: '',
  mob_phone: '',
  community_name: '',
  house_number: '',
  element_number: '',
  room_number: '',
  project_address: '',
  client_remark: '',
  /** Names of province, city and district, parted by blanks, and their ids. */
  area_info: '',
  area_arr: [] as string[],
  /** Only known customers have a kind. */
  client_type: undefined as string | undefined,
});

export type CustomerFields = ReturnType<typeof empty>;

/** Edits a customer, on a copy: what is given up has changed nothing. */
export class CustomerForm {
  fields = empty();
  id = '';
  readonly errors = new FormErrors<CustomerFields>({
    true_name: [[isFilled, '顾客姓名必填']],
    mob_phone: [
      [isFilled, '顾客手机必填'],
      [isMobile, '手机号码错误'],
    ],
    area_info: [[(text) => !this.hasRegion || isFilled(text), '区域信息必填']],
    project_address: [[isFilled, '工程地址必填']],
  });

  /** @param hasRegion customers have a region, which a new one shares with the store */
  constructor(readonly hasRegion = true) {}

  /** @param record none for a new customer */
  async start(record: Partial<CustomerRecord> = {}): Promise<void> {
    const { id = '', province_id, city_id, area_id, ...known } = record;
    const area_info = id ? (known.area_info ?? '') : useStore().storeInfo.area_info || readData('area_info') || '';
    const ids = [province_id, city_id, area_id].map((part) => part ?? '');
    const fields = { ...empty(), ...known, client_remark: known.client_remark ?? '', area_info };
    this.id = id;
    this.fields = { ...fields, area_arr: ids.some(Boolean) ? ids : [] };
    this.errors.clear();
    await completeRegion(this.fields);
  }

  /** What the server is sent; null while something is missing. */
  async toWish(): Promise<Record<string, unknown> | null> {
    const { errors, fields, id } = this;
    if (!errors.checkAll(fields)) return null;
    if (!(await completeRegion(fields)) && this.hasRegion) return null;
    const [province_id = '', city_id = '', area_id = ''] = fields.area_arr;
    return { ...(id && { id }), ...fields, buyer_phone: fields.mob_phone, province_id, city_id, area_id };
  }
}
