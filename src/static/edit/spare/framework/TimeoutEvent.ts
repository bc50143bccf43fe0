/*
 * Carries a text besides the usual event settings, which go on to the base class.
 */
import { KXEvent } from '@edit/framework/events/KXEvent';

/** Something took too long. */
export class TimeoutEvent extends KXEvent {
  static readonly TIMEOUT = 'timeout';

  constructor(
    type: string,
    readonly text = '',
    bubbles = false,
    cancelable = false,
  ) {
    super(type, bubbles, cancelable);
  }
}
