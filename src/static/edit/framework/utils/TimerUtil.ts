import { NoInstance } from '../core/NoInstance';

export class TimerUtil extends NoInstance {
  /** Calls once after the delay in ms; it can't be cancelled. */
  static callLater<A extends unknown[]>(delay: number, work: (...args: A) => void, ...args: A): void {
    setTimeout(() => work(...args), delay);
  }

  static createTimer(_value?: unknown): void {}
}
