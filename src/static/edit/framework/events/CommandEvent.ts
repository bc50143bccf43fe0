import type { Command } from '../commands/Command';
import { KXEvent } from './KXEvent';

/** A command has started or ended. */
export class CommandEvent extends KXEvent {
  static readonly COMMAND_START = 'commandStart';
  static readonly COMMAND_END = 'commandEnd';

  constructor(
    type: string,
    readonly command: Command,
    bubbles = false,
    cancelable = false,
  ) {
    super(type, bubbles, cancelable);
  }

  override clone(): CommandEvent {
    return new CommandEvent(this.type, this.command, this.bubbles, this.cancelable);
  }
}
