import { appConfig } from '../appConfig';
import { type Fields, httpPost, type ReplyEnvelope, type Result } from '../plusHttp';

/** Asks the account server: "center/changepass". */
export const askAccount = <T = any>(call: string, fields: Fields = {}): Result<ReplyEnvelope<T>> =>
  httpPost<ReplyEnvelope<T>>(`${appConfig.loginHost}yunapi/${call}`, fields);
