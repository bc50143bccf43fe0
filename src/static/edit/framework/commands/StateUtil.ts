/*
 * Looks up state objects by name and calls their hooks; a null store or an unregistered name is
 * skipped silently.
 */
import type { Holder } from '../core/Holder';
import { NoInstance } from '../core/NoInstance';
import type { State } from './states';

type Store = Holder<State> | null;

/** Runs the hooks of the state objects in a store. */
export class StateUtil extends NoInstance {
  static __freezeState(name: string, store: Store): void {
    // retrieveData gives false for an empty name, and ?. does not stop at false, so it is turned
    // into undefined first.
    (store?.retrieveData(name) || undefined)?.freeze();
  }

  static __activeState(name: string, store: Store): void {
    (store?.retrieveData(name) || undefined)?.active();
  }

  static __changeState(from: string, to: string, store: Store): void {
    StateUtil.__freezeState(from, store);
    StateUtil.__activeState(to, store);
  }
}
