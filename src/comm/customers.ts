import { askPlatform, changePlatform } from './requests/askPlatform';
import { loadRecord } from './requests/loadRecord';
import type { Fields, ReplyEnvelope, Result } from './requests/plusHttp';

/** Somebody the store designs and sells windows for. */
export interface CustomerRecord {
  readonly id: string;
  readonly client_sn?: string;
  readonly true_name?: string;
  readonly mob_phone?: string;
  /** "1" a prospect, "2" has bought. */
  readonly client_type?: string;
  /** Names of province, city and district, parted by blanks. */
  readonly area_info?: string;
  readonly province_id?: string;
  readonly city_id?: string;
  readonly area_id?: string;
  readonly community_name?: string;
  readonly house_number?: string;
  readonly element_number?: string;
  readonly room_number?: string;
  readonly project_address?: string;
  readonly client_remark?: string;
  readonly clerk_id?: string;
  readonly member_truename?: string;
  readonly create_time?: string | number;
  readonly edit_time?: string | number;
}

export const askCustomers = <T = any>(
  call: 'list' | 'create' | 'update' | 'delete',
  fields: Fields,
): Result<ReplyEnvelope<T>> => (call === 'list' ? askPlatform : changePlatform)<T>('client', call, fields);

/** Loads a customer again. One who isn't found is returned as known, since the server says what can still be done. */
export async function loadCustomer(known: CustomerRecord): Promise<CustomerRecord | null> {
  const { client_sn, id, mob_phone } = known;
  const search = client_sn ? { buyer_sn: client_sn } : { keyword: mob_phone };
  const wish = { get_name: 1, currentPage: 1, pageSize: 100, ...search, clerk_id: 'all' };
  const found = await loadRecord(askCustomers<{ list?: CustomerRecord[] }>('list', wish));
  return found && (found.list?.find((one) => one.id === id) ?? known);
}
