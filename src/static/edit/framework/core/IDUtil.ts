import { NoInstance } from './NoInstance';

/** Hands out instance numbers and the counters kept by kind. */
export class IDUtil extends NoInstance {
  /** Counter of the whole library; objects, events and errors share it. */
  static id = 0;
  static readonly IDS = new Map<string, number>();

  static generateID(kind = ''): number {
    if (!kind) return ++IDUtil.id;
    const next = (IDUtil.IDS.get(kind) ?? 0) + 1;
    IDUtil.IDS.set(kind, next);
    return next;
  }

  /** Lets a kind start at a number; a counter is never lowered. */
  static registID(kind: string, start: number): void {
    const current = IDUtil.IDS.get(kind);
    if (current === undefined || (current !== 0 && current < start)) IDUtil.IDS.set(kind, start);
  }

  /** 21 digits of local time, down to the millisecond, and a random tail. */
  static generateTimestanpID(now = new Date()): string {
    const parts: [number, number][] = [
      [now.getFullYear(), 4],
      [now.getMonth() + 1, 2],
      [now.getDate(), 2],
      [now.getHours(), 2],
      [now.getMinutes(), 2],
      [now.getSeconds(), 2],
      [now.getMilliseconds(), 3],
      [Math.floor(Math.random() * 10000), 4],
    ];
    return parts.map(([value, width]) => IDUtil.formatUint(value, width)).join('');
  }

  static formatUint(value: number, width: number): string {
    return String(value).padStart(width, '0');
  }
}
