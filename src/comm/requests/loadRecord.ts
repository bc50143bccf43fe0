import { toast } from '../tooler';
import { errorOf, isSuccess, type ReplyEnvelope, type Result } from './plusHttp';

/** The content of an answer; null without one, as the user has been told. */
export async function loadRecord<T>(answer: Result<ReplyEnvelope<T>>): Promise<T | null> {
  const reply = await answer;
  if (!reply) return null;
  const record = isSuccess(reply.data) && reply.data.datas;
  if (!record) toast(errorOf(reply.data));
  return record || null;
}
