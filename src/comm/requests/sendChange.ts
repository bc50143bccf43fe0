import { toast } from '../tooler';
import { once } from './once';
import { errorOf, isSuccess, type ReplyEnvelope, type Result } from './plusHttp';

/**
 * Sends a change, one at a time for each record, and tells the user how it went. True when the server has accepted it.
 * @param record "order 7001"
 * @param done shown on success, by default the server's text; nothing when empty
 */
export async function sendChange(record: string, ask: () => Result<ReplyEnvelope>, done?: string): Promise<boolean> {
  const isAccepted = await once(record, async () => {
    const reply = await ask();
    if (!reply) return false;
    const isDone = isSuccess(reply.data);
    const text = isDone ? (done ?? reply.data.datas) : errorOf(reply.data);
    if (text) toast(text);
    return isDone;
  });
  return isAccepted ?? false;
}
