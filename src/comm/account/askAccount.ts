import { useStore } from '@phone/store';
import { appConfig } from '../appConfig';
import { type Fields, httpPost, type ReplyEnvelope, type Result } from '../requests/plusHttp';
import { press } from '../requests/press';
import { sendChange } from '../requests/sendChange';

/** Asks the account server: "center/setcenter". */
export const askAccount = <T = any>(call: string, fields: Fields = {}): Result<ReplyEnvelope<T>> =>
  httpPost<ReplyEnvelope<T>>(`${appConfig.loginHost}yunapi/${call}`, fields);

/** Changes something of the signed-in member, who is shown with it from then on: "center/changepass". */
export async function changeAccount(call: string, fields: Fields): Promise<boolean> {
  const ask = (): Result<ReplyEnvelope> => press(fields, (all) => askAccount(call, all));
  const isDone = await sendChange('account', ask);
  if (isDone) void useStore().loadUserData();
  return isDone;
}
