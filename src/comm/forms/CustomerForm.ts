import { useStore } from '@phone/store';
import { isMobile } from '@shared/people/isMobile';
import type { CustomerRecord } from '../customers';
import type { Figure } from '../orders/records';
import { completeRegion } from '../regions';
import type { Fields } from '../requests/plusHttp';
import type { FormPress, Outcome } from '../requests/press';
import { readData } from '../tooler';
import { FormEdits } from './FormEdits';
import { FormErrors, isFilled, tidyMobile } from './FormErrors';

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
  /** Only known customers have a kind, and an `edit_time`. */
  client_type: undefined as string | undefined,
  base_time: undefined as Figure | undefined,
});

export type CustomerFields = ReturnType<typeof empty>;

/** Orders and plans have copies of these fields, which don't follow a change. */
const COPIED: readonly (keyof CustomerFields)[] = ['true_name', 'mob_phone', 'project_address'];

function fieldsOf({ province_id, city_id, area_id, ...known }: Partial<CustomerRecord>): CustomerFields {
  const ids = [province_id, city_id, area_id].map((part) => part ?? '');
  return {
    ...empty(),
    ...known,
    mob_phone: tidyMobile(String(known.mob_phone ?? '')),
    client_remark: known.client_remark ?? '',
    area_info: known.area_info ?? '',
    area_arr: ids.some(Boolean) ? ids : [],
    base_time: known.edit_time,
  };
}

/** Edits a copy of a customer, so that leaving the form changes nothing. */
export class CustomerForm {
  fields = empty();
  /** As the form was opened with it; none for a new customer. */
  record: CustomerRecord | null = null;
  private edits = new FormEdits(this.fields);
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

  get id(): string {
    return this.record?.id ?? '';
  }

  /** A note above the button, when existing orders and plans won't follow a change. */
  get notice(): string {
    const isCopied = this.record !== null && this.edits.changedKeys.some((key) => COPIED.includes(key));
    return isCopied ? '已有订单和方案不变，请在订单中修改' : '';
  }

  /** What the user has changed. */
  get contents(): Partial<CustomerFields> {
    return this.edits.contents;
  }

  /** @param changes all that differs from the record now */
  restore(changes: Partial<CustomerFields>): void {
    this.edits.restore(changes);
  }

  /** @param send true when they are accepted */
  async submit(send: (wish: Fields) => Promise<Outcome>, { request_id }: FormPress = {}): Promise<Outcome> {
    const wish = await this.toWish();
    return wish ? send({ ...wish, request_id }) : false;
  }

  /** @param record none for a new customer */
  async start(record: CustomerRecord | null = null): Promise<void> {
    this.record = record;
    this.fields = empty();
    this.edits = new FormEdits(this.fields);
    const area_info = useStore().storeInfo.area_info || readData('area_info') || '';
    this.fill(record ?? { area_info });
    this.errors.clear();
    await completeRegion(this.fields);
  }

  /** Fills in the record, except for what the user has changed. */
  fill(record: Partial<CustomerRecord>): void {
    this.edits.fill(fieldsOf(record));
  }

  /** The fields for the server; null while something is missing. */
  async toWish(): Promise<Record<string, unknown> | null> {
    const { errors, fields, id } = this;
    if (!errors.checkAll(fields)) return null;
    if (!(await completeRegion(fields)) && this.hasRegion) return null;
    const [province_id = '', city_id = '', area_id = ''] = fields.area_arr;
    return { ...(id && { id }), ...fields, buyer_phone: fields.mob_phone, province_id, city_id, area_id };
  }
}
