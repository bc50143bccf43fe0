import { isSomebodyElse } from '@edit/catalog/business/isSomebodyElse';
import { pick } from '@edit/framework/records/pick';
import { UUIDUtil } from '@edit/framework/utils/UUIDUtil';
import { changedSince } from '@edit/server/http/isMeantAgain';
import { LastingCalls } from '@edit/server/http/LastingCalls';
import { accountOf } from './account/renewSession';
import { askCustomers, type CustomerRecord } from './customers';
import { mayCorrect } from './forms/mayReplace';
import { isSameID } from './orders/orderRights';
import { type Fields, isSuccess, type ReplyEnvelope, type Result } from './requests/plusHttp';
import { isDecided } from './requests/press';

/** A customer whom the server knows already; undefined when it knows nobody, null when it doesn't say. */
async function findCustomer(
  keyword: string,
  isMeant: (known: CustomerRecord) => boolean,
): Promise<CustomerRecord | null | undefined> {
  const wish = { keyword, currentPage: 1, pageSize: 100, clerk_id: 'all' };
  const reply = await askCustomers<{ list?: CustomerRecord[] }>('list', wish);
  return reply?.data.datas && isSuccess(reply.data) ? reply.data.datas.list?.find(isMeant) : null;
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

type Person = ReturnType<typeof personOf>;

const isSamePerson = (one: Person, other: Person): boolean =>
  one.true_name === other.true_name && one.mob_phone === other.mob_phone;

/** Others may have corrected their name or their telephone by now. @param id none in an answer that was spoilt */
async function findMade(id: string | undefined, ...people: readonly Person[]): ReturnType<typeof findCustomer> {
  const isMade = (known: CustomerRecord): boolean =>
    id ? isSameID(known.id, id) : people.some((person) => isSamePerson(personOf({ ...known }), person));
  for (const keyword of new Set(people.flatMap(({ mob_phone, true_name }) => [mob_phone, true_name]))) {
    const found = await findCustomer(keyword, isMade);
    if (found !== undefined) return found;
  }
  return undefined;
}

/** A press without an answer, with those that followed in the same form: what they said may have arrived, too. */
interface LostPress extends Fields {
  readonly later?: readonly Fields[];
}

const pressesOf = ({ later = [], ...first }: LostPress): readonly [Fields, ...Fields[]] => [first, ...later];

/** The press before that got no answer, if it was about the same customer. */
function lostFor(wish: Fields): LostPress | undefined {
  const person = personOf(wish);
  const isMeant = (last: LostPress, isGivenUp: boolean): boolean =>
    pressesOf(last)
      .map(personOf)
      .some((former) => {
        // One form is about one person, whatever is corrected in it. In the next only the same name and phone are.
        if (isGivenUp) return isSamePerson(former, person);
        return !isSomebodyElse([former.true_name, former.mob_phone], [person.true_name, person.mob_phone]);
      });
  return LastingCalls.find(newCustomer(), isMeant)?.fields;
}

/** What was typed since the lost press follows as a correction. @returns null also for who would rather not */
async function correct(made: CustomerRecord, lost: LostPress, wish: Fields): Result<ReplyEnvelope> {
  const [first, ...later] = pressesOf(lost);
  const changed = Object.keys(changedSince(first, wish, later)); // others may have corrected the rest
  const changes = pick(wish, ...changed.filter((name) => name in wish)); // the first form may have asked for more
  if (!Object.keys(changes).length) return { data: { code: 200 } };
  const { area_id, city_id, client_sn, province_id, ...texts } = made; // numbers are the server's
  if (!(await mayCorrect(texts, [first, ...later], changes))) return null;
  return askCustomers('update', { ...made, base_time: made.edit_time, ...changes, id: made.id });
}

/**
 * Adds a customer, and answers with their id. Where no answer comes they may have arrived all the same: who presses again,
 * also after a reload, means the same one, with what was typed since.
 */
export async function addCustomer(wish: Fields): Result<ReplyEnvelope<string>> {
  const lost = lostFor(wish);
  const sent = { ...wish, request_id: lost?.request_id ?? UUIDUtil.createUID() };
  LastingCalls.keep(newCustomer(), lost ? { ...lost, later: [...(lost.later ?? []), wish] } : sent);
  const first = lost && personOf(lost);
  const known = first && (await findCustomer(first.mob_phone, (one) => isSamePerson(personOf({ ...one }), first)));
  if (known === null) return null;
  const reply = known ? { data: { code: 200, datas: known.id } } : await askCustomers<string>('create', sent);
  if (!isDecided(reply)) return reply;
  if (first && isSuccess(reply.data)) {
    const made = known ?? (await findMade(reply.data.datas, ...[...pressesOf(lost), wish].map(personOf)));
    if (made === null) return null;
    if (made === undefined) {
      LastingCalls.drop(sent);
      return addCustomer(wish); // the answer is about somebody who was deleted since
    }
    const correction = await correct(made, lost, sent);
    if (!correction || !isSuccess(correction.data)) return correction;
  }
  LastingCalls.drop(sent);
  return reply;
}
