import { NoInstance } from '@edit/framework/core/NoInstance';
import { parseMap } from '@edit/framework/records/VO';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import type { Fields } from './request';

/** In ms. Whoever comes back later than that has found out what became of it, and means another one. */
const LIFE = 10 * 60_000;

interface LastingCall {
  readonly time: number;
  readonly fields: Fields;
  /** Its form was given up: only the very same wish still is a repeat. */
  readonly isGivenUp?: boolean;
}

/**
 * Calls without an answer so far that would cost money if they were made twice. They outlive the page: who reloads one
 * that waits too long presses again. By names that say which record they are about.
 */
export class LastingCalls extends NoInstance {
  static get(name: string): Fields | undefined {
    return LastingCalls.all.get(name)?.fields;
  }

  static isGivenUp(name: string): boolean {
    return LastingCalls.all.get(name)?.isGivenUp ?? false;
  }

  static giveUp(isMeant: (name: string) => boolean): void {
    const calls = [...LastingCalls.all].map(([name, call]) => [
      name,
      isMeant(name) ? { ...call, isGivenUp: true } : call,
    ]);
    if (calls.length) StorageUtil.keep(StorageUtil.CALLS, JSON.stringify(Object.fromEntries(calls)));
  }

  /** @param fields null once the server has answered */
  static set(name: string, fields: Fields | null): void {
    const { all } = LastingCalls;
    if (fields) all.set(name, { time: Date.now(), fields });
    else if (!all.delete(name)) return;
    StorageUtil.keep(StorageUtil.CALLS, JSON.stringify(Object.fromEntries(all)));
  }

  private static get all(): Map<string, LastingCall> {
    const stored = Object.entries(parseMap(StorageUtil.local.getItem(StorageUtil.CALLS)) ?? {}) as [
      string,
      LastingCall,
    ][];
    return new Map(stored.filter(([, { time }]) => Math.abs(Date.now() - time) < LIFE));
  }
}
