import { UUIDUtil } from '@edit/framework/utils/UUIDUtil';
import type { Fields, ReplyEnvelope, Result } from './plusHttp';

/** Ids of presses that got no answer, by what they ask for. */
const unanswered = new Map<string, string>();

/**
 * Sends what adds or changes something, with an id made once a press: by it the server does nothing twice, whether a
 * browser sends the request again by itself or somebody presses again since no answer came.
 * @param address also says what is to be done
 * @param fields may bring an id of their own, of a press that outlives others
 */
export async function press<T>(
  address: string,
  fields: Fields,
  ask: (fields: Fields) => Result<ReplyEnvelope<T>>,
): Result<ReplyEnvelope<T>> {
  const wish = `${address} ${JSON.stringify(fields)}`;
  const request_id = unanswered.get(wish) ?? UUIDUtil.createUID();
  unanswered.set(wish, request_id);
  const reply = await ask({ request_id, ...fields });
  // Whoever has got an answer since means a new press, also where it looks like an old one.
  if (reply && ['200', '400'].includes(String(reply.data.code))) unanswered.clear();
  return reply;
}
