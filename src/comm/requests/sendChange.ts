import { toast } from '../tooler';
import { once } from './once';
import { errorOf, isSuccess, type ReplyEnvelope, type Result } from './plusHttp';

/**
 * Sends a change, one at a time for each record. True when the server has accepted it; the user is told either way.
 * @param record "order 7001"
 * @param done said when it is accepted; else the server's own words are, and nothing when empty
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
