import { NoInstance } from '@edit/framework/core/NoInstance';
import { parseMap } from '@edit/framework/records/VO';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { UUIDUtil } from '@edit/framework/utils/UUIDUtil';
import type { Fields } from './request';

/** In ms. Whoever comes back later than that has found out what became of it, and means another one. */
const LIFE = 10 * 60_000;

interface LastingCall {
  readonly name: string;
  readonly time: number;
  readonly fields: Fields;
  /** Paths of the pictures that went along. */
  readonly pictures?: readonly string[];
  /** Its form was given up. */
  readonly isGivenUp?: boolean;
}

/**
 * Calls without an answer so far that would cost money if they were made twice. They outlive the page: who reloads one
 * that waits too long presses again. By names that say which record they are about, and by the id of their press.
 */
export class LastingCalls extends NoInstance {
  /** The latest one that a wish still means. @param isMeant most ask `isMeantAgain` */
  static find(name: string, isMeant: (sent: Fields, isGivenUp: boolean) => boolean): LastingCall | undefined {
    return LastingCalls.all.findLast((call) => call.name === name && isMeant(call.fields, call.isGivenUp ?? false));
  }

  /** That of a form that is still open. */
  static current(name: string): Fields | undefined {
    return LastingCalls.all.findLast((call) => call.name === name && !call.isGivenUp)?.fields;
  }

  /** Whether there is one whose form wasn't given up. @param kind a part of its name */
  static has(kind: string, isMeant: (sent: Fields) => boolean): boolean {
    return LastingCalls.all.some(({ fields, isGivenUp, name }) => name.includes(kind) && !isGivenUp && isMeant(fields));
  }

  /** The id of a press that is known by its name alone: of the one before, as long as that has no answer. */
  static pressFor(name: string): string {
    const request_id = String(LastingCalls.current(name)?.request_id ?? UUIDUtil.createUID());
    LastingCalls.keep(name, { request_id });
    return request_id;
  }

  /** Who sends something else of that name has given up what went before. */
  static keep(name: string, fields: Fields, pictures?: readonly string[]): void {
    const others = LastingCalls.all.filter((call) => call.fields.request_id !== fields.request_id);
    const isMeant = (call: LastingCall): boolean => call.name === name;
    LastingCalls.store([...others.map(givenUpIf(isMeant)), { name, time: Date.now(), fields, pictures }]);
  }

  static giveUp(isMeant: (name: string) => boolean): void {
    LastingCalls.store(LastingCalls.all.map(givenUpIf(({ name }) => isMeant(name))));
  }

  static dropGivenUp(isMeant: (name: string) => boolean): void {
    LastingCalls.store(LastingCalls.all.filter(({ isGivenUp, name }) => !isGivenUp || !isMeant(name)));
  }

  /** The server has answered. */
  static drop({ request_id }: Fields): void {
    const { all } = LastingCalls;
    const others = all.filter(({ fields }) => fields.request_id !== request_id);
    if (others.length < all.length) LastingCalls.store(others);
  }

  private static store(calls: readonly LastingCall[]): void {
    StorageUtil.keep(StorageUtil.CALLS, JSON.stringify({ calls }));
  }

  private static get all(): readonly LastingCall[] {
    const { calls } = parseMap(StorageUtil.local.getItem(StorageUtil.CALLS)) ?? {};
    if (!Array.isArray(calls)) return [];
    return (calls as readonly LastingCall[]).filter(({ time }) => Math.abs(Date.now() - time) < LIFE);
  }
}

const givenUpIf =
  (isMeant: (call: LastingCall) => boolean) =>
  (call: LastingCall): LastingCall =>
    isMeant(call) ? { ...call, isGivenUp: true } : call;
