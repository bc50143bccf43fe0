import { PreviewEnv } from '../PreviewEnv';
import { formOf, request } from './request';

export interface VoteReply {
  msg: string;
  /** Of the vote, for the details that follow it. */
  id?: string;
  /** The server has refused it; `msg` says why. */
  error?: true;
}

export async function sendVote(fields: Readonly<Record<string, unknown>>): Promise<VoteReply | undefined> {
  const url = `${PreviewEnv.getShortHost}/mapi/index.php?app=orders&fnn=vote`;
  const reply = await request(url, formOf(fields));
  if (reply?.code === 200) return reply.datas as VoteReply;
  if (reply?.code === 400) return { msg: String(reply.datas?.error ?? reply.datas), error: true };
  return undefined;
}
