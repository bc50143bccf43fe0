import { UUIDUtil } from '@edit/framework/utils/UUIDUtil';
import { toast } from '../tooler';
import { errorOf, type Fields, isSuccess, type ReplyEnvelope, type Result } from './plusHttp';

/** Whether the server has done it or refused it. Other codes may mean either. */
export const isDecided = <T extends { readonly data: ReplyEnvelope }>(reply: T | null): reply is T =>
  reply !== null && ['200', '400'].includes(String(reply.data.code));

/**
 * Sends a request that adds or changes something, with an id for each press: the server carries it out only once, also
 * when a browser repeats it by itself.
 * @param fields have the id already for a form that is sent again
 */
export const press = <T>(fields: Fields, ask: (fields: Fields) => Result<ReplyEnvelope<T>>): Result<ReplyEnvelope<T>> =>
  ask({ ...fields, request_id: fields.request_id ?? UUIDUtil.createUID() });

/** How a form is sent: under the same id from its first press until the server has answered. */
export interface FormPress {
  readonly request_id?: string;
  readonly isRepeat?: boolean;
}

/** How sending a form has ended. Without an answer it may have arrived, and the form stays as it was sent. */
export type Outcome = boolean | 'no answer';

/**
 * For forms that add something.
 * @param done shown on success, by default the server's text
 */
export async function sendNew(answer: Result<ReplyEnvelope>, done?: string): Promise<Outcome> {
  const reply = await answer;
  if (!isDecided(reply)) return 'no answer';
  const isDone = isSuccess(reply.data);
  toast(isDone ? (done ?? reply.data.datas) : errorOf(reply.data));
  return isDone;
}
