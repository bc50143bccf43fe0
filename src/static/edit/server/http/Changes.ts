import { NoInstance } from '@edit/framework/core/NoInstance';
import { UUIDUtil } from '@edit/framework/utils/UUIDUtil';
import { isMeantAgain, isSame } from './isMeantAgain';
import { LastingCalls } from './LastingCalls';
import type { Fields } from './request';

export interface Change {
  /** As they go out. */
  readonly fields: Fields;
  /** It was sent before, and got no answer. */
  readonly isRepeat: boolean;
  /** It isn't what is wanted by now: the answer is about the earlier wish, and the rest has to follow. */
  readonly isOutdated: boolean;
}

/** What was to be done, how it went out and when, in ms, and whether its form was given up. The session's key isn't kept. */
export type UnansweredCall = readonly [call: string, fields: Fields, time?: number, isGivenUp?: boolean];

interface Sent {
  readonly fields: Fields;
  readonly time: number;
  /** Its form was given up: only the very same wish still is a repeat. */
  readonly isGivenUp?: boolean;
}

/** Servers know a change again for a day. */
const MEMORY = 23 * 3600_000;

/**
 * What adds or changes something on a server. Each change has an id, made once a press, by which the server knows it
 * again: it does nothing twice, and answers a repeat as it did the first time. Browsers repeat by themselves when a
 * connection closes early; users press again when no answer has come, and then the same call goes out first.
 */
export class Changes extends NoInstance {
  /** Without an answer, by whom they are about and what was to be done. */
  private static readonly open = new WeakMap<object, Map<string, Sent>>();

  /**
   * @param about the record that it is about; none where a second press is another wish
   * @param isAbout whether the wish still is that of a call without an answer, see `isMeantAgain`
   * @param lasts also that of a page that is gone; the wish names its record then
   */
  static begin(
    url: string,
    wish: Fields,
    about: object | null = null,
    isAbout: (sent: Fields) => boolean = () => true,
    lasts = false,
  ): Change {
    const calls = about && (Changes.open.get(about) ?? new Map<string, Sent>());
    const call = nameOf(url, wish);
    const open = calls?.get(call);
    const isMeant = (sent: Fields, isGivenUp = false): boolean => isMeantAgain(sent, wish, isGivenUp, isAbout);
    const isOpen = open && isMeant(open.fields, open.isGivenUp);
    const lasting = lasts ? LastingCalls.find(call, isMeant)?.fields : undefined;
    const known = isOpen ? open.fields : lasting;
    const fields = known
      ? { ...known, ...('key' in wish && { key: wish.key }) }
      : { request_id: UUIDUtil.createUID(), ...wish };
    const time = isOpen ? open.time : Date.now();
    if (about && calls) Changes.open.set(about, calls.set(call, { fields, time }));
    if (lasts) LastingCalls.keep(call, keyless(fields));
    return { fields, isRepeat: known !== undefined, isOutdated: known !== undefined && !isSame(known, wish) };
  }

  /** Calls about a record that have no answer, for whoever keeps it longer than the page. */
  static unanswered(about: object): readonly UnansweredCall[] {
    const calls = [...(Changes.open.get(about) ?? [])];
    return calls.map(([call, { fields, isGivenUp, time }]) => [call, keyless(fields), time, isGivenUp]);
  }

  /**
   * Whether one about a plan may have arrived without an answer.
   * @param kind a part of its name
   * @param isMeant by default all but those whose form was given up: what came of these is like anybody else's
   */
  static isUnsure(
    about: { readonly id: string },
    kind: string,
    isMeant = (_sent: Fields, isGivenUp = false): boolean => !isGivenUp,
  ): boolean {
    if (LastingCalls.has(kind, (sent) => sent.planid === about.id && isMeant(sent))) return true;
    return [...(Changes.open.get(about) ?? [])].some(
      ([call, { fields, isGivenUp }]) => call.includes(kind) && isMeant(fields, isGivenUp),
    );
  }

  /** The record is there again. */
  static resume(about: object, calls: readonly UnansweredCall[]): void {
    const sent = calls.map(
      ([call, fields, time = 0, isGivenUp = false]) => [call, { fields, isGivenUp, time }] as const,
    );
    Changes.open.set(about, new Map(sent));
  }

  /** Who has left the form of a call means something else next. @param kind a part of its name @param id of its record */
  static giveUp(about: object, kind: string, id: string): void {
    const calls = Changes.open.get(about);
    for (const [call, sent] of calls ?? []) if (call.includes(kind)) calls!.set(call, { ...sent, isGivenUp: true });
    LastingCalls.giveUp((call) => call.includes(kind) && call.split(' ').includes(id));
  }

  /** The user knows what became of the given-up ones, and wants the same once more. */
  static dropGivenUp(about: object, kind: string, id: string): void {
    const calls = Changes.open.get(about);
    for (const [call, sent] of calls ?? []) if (call.includes(kind) && sent.isGivenUp) calls!.delete(call);
    LastingCalls.dropGivenUp((call) => call.includes(kind) && call.split(' ').includes(id));
  }

  /** Those that servers don't know again, so that they would be done a second time. */
  static forgotten(about: object): readonly Fields[] {
    return [...(Changes.open.get(about)?.values() ?? [])].filter(isForgotten).map(({ fields }) => fields);
  }

  /** What became of them was found out in another way. */
  static dropForgotten(about: object): void {
    const calls = Changes.open.get(about);
    for (const [call, sent] of calls ?? []) if (isForgotten(sent)) calls!.delete(call);
  }

  /** The server has done it, or has refused to. @param fields as they went out */
  static end(url: string, fields: Fields, about: object | null = null): void {
    if (about) Changes.open.get(about)?.delete(nameOf(url, fields));
    LastingCalls.drop(fields);
  }
}

/** The same for what does the same with the same records of the server. */
const nameOf = (url: string, wish: Fields): string => [url, ...TARGET.map((name) => wish[name] ?? '')].join(' ');
const TARGET = ['app', 'fnn', 'id', 'planid', 'editid', 'orderid', 'rec_id'];

/** Also when the device's clock has been set right since: then nobody knows how long ago it was. */
const isForgotten = ({ time }: Sent): boolean => Math.abs(Date.now() - time) > MEMORY;

const keyless = ({ key, ...fields }: Fields): Fields => fields;
