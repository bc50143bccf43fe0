import { UUIDUtil } from '@edit/framework/utils/UUIDUtil';
import { toast } from '../tooler';
import { type Fields, isOvertaken, type ReplyEnvelope, type Result } from './plusHttp';

interface Press {
  readonly id: string;
  /** When it was known that no answer comes, as a count of such losses; a press on its way may still get one. */
  lostAt: number;
}

/** Whether the server has done it or refused it. Other codes say nothing of either. */
export const isDecided = <T extends { readonly data: ReplyEnvelope }>(reply: T | null): reply is T =>
  reply !== null && ['200', '400'].includes(String(reply.data.code));

/** Presses that got no answer so far, by what they ask for. How long they are the ones that are meant: see `isMeantAgain`. */
const unanswered = new Map<string, Press>();
let losses = 0;
/** Counts the presses that were refused since others had been faster. */
let overtaken = 0;

const nameOf = (address: string, fields: Fields): string => `${address} ${JSON.stringify(fields)}`;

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
  const wish = nameOf(address, fields);
  const before = losses;
  const own = unanswered.get(wish) ?? { id: UUIDUtil.createUID(), lostAt: Infinity };
  own.lostAt = Infinity;
  unanswered.set(wish, own);
  const reply = await ask({ request_id: own.id, ...fields });
  if (!isDecided(reply)) {
    own.lostAt = ++losses;
    return reply;
  }
  if (isOvertaken(reply.data)) overtaken++;
  // Whoever has got an answer since a loss means a new press, also where it looks like the lost one.
  for (const [other, one] of unanswered) if (one === own || one.lostAt <= before) unanswered.delete(other);
  return reply;
}

/** What adds something. It may still be on its way, and would be there twice. */
const ADDS = /=(allcopy|create\w*|batchOrder) /;

/**
 * Reads records of a server. Whoever sees them as they are by now means a new change, also where it looks like one whose
 * answer was lost: others may have changed them since.
 * @param records how the addresses of all calls begin that change them
 */
export async function look<T>(records: string, ask: () => Result<ReplyEnvelope<T>>): Result<ReplyEnvelope<T>> {
  const before = losses;
  const reply = await ask();
  if (!isDecided(reply)) return reply;
  for (const [wish, { lostAt }] of unanswered)
    if (lostAt <= before && wish.startsWith(records) && !ADDS.test(wish)) unanswered.delete(wish);
  return reply;
}

/** What became of it is known without an answer: the next one is new. */
export const forgetPress = (address: string, fields: Fields): void => void unanswered.delete(nameOf(address, fields));

/** How often a form is sent, at most. */
const TRIES = 5;

/**
 * Sends a form, which names the `edit_time` of its record. When others have changed that while the form was on its way, the
 * server refuses it, and it is filled and sent once more: nobody's changes are undone, and nobody has to press again.
 * @param send fills the form with its record as it is by now, and sends it. True is accepted, whatever was refused meanwhile
 */
export async function sendRenewed<T>(send: () => Promise<T>): Promise<T> {
  for (let tries = 1; ; tries++) {
    const before = overtaken;
    const answer = await send();
    if (overtaken === before || answer === true) return answer;
    if (tries < TRIES) continue;
    toast('其他人正在修改同一内容，请稍后重试');
    return answer;
  }
}
