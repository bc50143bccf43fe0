import { askPlatform, changePlatform } from './askPlatform';
import { type Fields, isSuccess, type ReplyEnvelope, type Result } from './plusHttp';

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
}

/** Another name with another phone is somebody else; one of the two alone is a correction. */
export const isSomebodyElse = (
  { mob_phone, true_name }: Pick<CustomerRecord, 'mob_phone' | 'true_name'>,
  name: string,
  phone: string,
): boolean => true_name !== name && mob_phone !== phone;

export const askCustomers = <T = any>(
  call: 'list' | 'create' | 'update' | 'delete',
  fields: Fields,
): Result<ReplyEnvelope<T>> => (call === 'list' ? askPlatform : changePlatform)<T>('client', call, fields);

/** Id of a customer whom the server knows already, empty for a new one; null when it doesn't say. */
export async function findCustomer(true_name: string, mob_phone: string): Promise<string | null> {
  const reply = await askCustomers<{ list?: CustomerRecord[] }>('list', { keyword: mob_phone, clerk_id: 'all' });
  if (!reply || !isSuccess(reply.data)) return null;
  const { list = [] } = reply.data.datas ?? {};
  return list.find((known) => known.true_name === true_name && known.mob_phone === mob_phone)?.id ?? '';
}
