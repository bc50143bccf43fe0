import { Holder } from '../core/Holder';
import { KXEventDispatcher } from '../events/KXEventDispatcher';
import { StateEvent } from '../events/StateEvent';
import { CommandStateConsts } from './CommandStateConsts';
import type { State } from './states';
import { StateUtil } from './StateUtil';

type StateClass = new () => State;

/** State objects keep nothing, so that all commands of a kind share theirs. */
const stores = new Map<readonly StateClass[], Holder<State>>();

function storeOf(states: readonly StateClass[]): Holder<State> {
  let store = stores.get(states);
  if (!store) {
    stores.set(states, (store = new Holder()));
    for (const Type of states) {
      const state = new Type();
      store.registData(state.name, state);
    }
  }
  return store;
}

/** Base of commands and queues: goes from state to state and announces each change. */
export class StateMachine extends KXEventDispatcher {
  /** State objects by name; none once destroyed. */
  stateStore: Holder<State> | null;
  private last: string = CommandStateConsts.INITIALIZE;
  private current: string = CommandStateConsts.IDLE;

  constructor(states: readonly StateClass[]) {
    super();
    this.stateStore = storeOf(states);
  }

  get lastState(): string {
    return this.last;
  }

  get state(): string {
    return this.current;
  }

  set state(name: string) {
    if (name === this.current) return;
    this.last = this.current;
    this.current = name;
    StateUtil.__changeState(this.last, name, this.stateStore);
    this.dispatchEvent(new StateEvent(StateEvent.STATE_CHANGE, this.last, name));
  }

  override destroy(): void {
    this.stateStore = null;
  }
}
