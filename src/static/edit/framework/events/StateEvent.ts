import { KXEvent } from './KXEvent';

/** A command or queue has gone from one state to another. */
export class StateEvent extends KXEvent {
  static readonly STATE_CHANGE = 'stateChange';

  constructor(
    type: string,
    readonly stateOld = '',
    readonly stateNew = '',
    bubbles = false,
    cancelable = false,
  ) {
    super(type, bubbles, cancelable);
  }
}
