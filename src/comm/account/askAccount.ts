import { appConfig } from '../appConfig';
import { type Fields, httpPost, type ReplyEnvelope, type Result } from '../requests/plusHttp';
import { press } from '../requests/press';

/** Asks the account server: "center/setcenter". */
export const askAccount = <T = any>(call: string, fields: Fields = {}): Result<ReplyEnvelope<T>> =>
  httpPost<ReplyEnvelope<T>>(`${appConfig.loginHost}yunapi/${call}`, fields);

/** Has it change something: "center/changepass". */
export const changeAccount = (call: string, fields: Fields): Result<ReplyEnvelope> =>
  press(`account ${call}`, fields, (all) => askAccount(call, all));
