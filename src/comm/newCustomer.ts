import { isSomebodyElse } from '@edit/catalog/business/isSomebodyElse';
import { UUIDUtil } from '@edit/framework/utils/UUIDUtil';
import { changedSince } from '@edit/server/http/isMeantAgain';
import { LastingCalls } from '@edit/server/http/LastingCalls';
import { accountOf } from './account/renewSession';
import { askCustomers, type CustomerRecord } from './customers';
import { type Fields, isSuccess, type ReplyEnvelope, type Result } from './requests/plusHttp';
import { isDecided } from './requests/press';

/** A customer whom the server knows already; undefined when it knows nobody, null when it doesn't say. */
async function findCustomer({
  mob_phone,
  true_name,
}: ReturnType<typeof personOf>): Promise<CustomerRecord | null | undefined> {
  const reply = await askCustomers<{ list?: CustomerRecord[] }>('list', { keyword: mob_phone, clerk_id: 'all' });
  if (!reply || !isSuccess(reply.data)) return null;
  const { list = [] } = reply.data.datas ?? {};
  return list.find((known) => known.true_name === true_name && known.mob_phone === mob_phone);
}

const newCustomer = (): string => `newCustomer ${accountOf()}`;

/** The new customer that no answer came for, as they were sent: for a draft of the form. */
export const unansweredCustomer = (): Fields | null => LastingCalls.current(newCustomer()) ?? null;

/** Who goes on with the draft means the same customer. */
export function resumeCustomer(sent: Fields | null | undefined): void {
  if (sent) LastingCalls.keep(newCustomer(), sent);
}

/** Who has given the form up and writes something else means another one, also of the same name. */
export const giveUpCustomer = (): void => LastingCalls.giveUp((name) => name === newCustomer());

/** Forms name the phone in one of two ways. */
const personOf = ({ buyer_phone, mob_phone = buyer_phone, true_name }: Fields) => ({
  true_name: String(true_name),
  mob_phone: String(mob_phone),
});

async function findOneOf(...names: ReturnType<typeof personOf>[]): ReturnType<typeof findCustomer> {
  for (const name of names) {
    const found = await findCustomer(name);
    if (found !== undefined) return found;
  }
  return undefined;
}

/**
 * Adds a customer, and answers with their id. Where no answer comes they may have arrived all the same: who presses again,
 * also after a reload, means the same one, with what was typed since.
 */
export async function addCustomer(wish: Fields): Result<ReplyEnvelope<string>> {
  const call = newCustomer();
  const person = personOf(wish);
  const isMeant = (last: Fields, isGivenUp: boolean): boolean => {
    const { mob_phone, true_name } = personOf(last);
    // One form is about one person, whatever is corrected in it. In the next only the same name and phone are.
    if (isGivenUp) return true_name === person.true_name && mob_phone === person.mob_phone;
    return !isSomebodyElse([true_name, mob_phone], [person.true_name, person.mob_phone]);
  };
  const lost = LastingCalls.find(call, isMeant)?.fields;
  const sent = { ...wish, request_id: lost?.request_id ?? UUIDUtil.createUID() };
  LastingCalls.keep(call, lost ?? sent);
  const known = lost ? await findCustomer(personOf(lost)) : undefined;
  if (known === null) return null;
  const reply = known ? { data: { code: 200, datas: known.id } } : await askCustomers<string>('create', sent);
  if (!isDecided(reply)) return reply;
  if (lost && isSuccess(reply.data)) {
    const made = known ?? (await findOneOf(personOf(lost), person));
    if (made === undefined) {
      LastingCalls.drop(sent);
      return addCustomer(wish); // the answer is about somebody who was deleted since
    }
    const changes = changedSince(lost, sent); // others may have corrected the rest
    if (Object.keys(changes).length > 0) {
      const base_time = made?.edit_time;
      const correction = await askCustomers('update', { ...made, base_time, ...changes, id: reply.data.datas });
      if (!correction || !isSuccess(correction.data)) return correction;
    }
  }
  LastingCalls.drop(sent);
  return reply;
}
