import type { Command } from '../commands/Command';
import { KXEvent } from './KXEvent';

/** A queue has started or ended, or one of its commands has. */
export class QueueEvent extends KXEvent {
  static readonly STEP_START = 'stepStart';
  static readonly STEP_END = 'stepEnd';
  static readonly QUEUE_START = 'queueStart';
  static readonly QUEUE_END = 'queueEnd';

  constructor(
    type: string,
    readonly command: Command | null = null,
    bubbles = false,
    cancelable = false,
  ) {
    super(type, bubbles, cancelable);
  }

  override clone(): QueueEvent {
    return new QueueEvent(this.type, this.command, this.bubbles, this.cancelable);
  }
}
