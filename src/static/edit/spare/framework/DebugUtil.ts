import { NoInstance } from '@edit/framework/core/NoInstance';

export class DebugUtil extends NoInstance {
  /** Runs a trial whose failure doesn't matter. */
  static execute<T, A extends unknown[]>(work: (...args: A) => T, _ignored?: unknown, ...args: A): T | undefined {
    try {
      return work(...args);
    } catch {
      return undefined; // that is what it is for
    }
  }
}
