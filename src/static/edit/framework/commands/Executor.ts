import { CommandEvent } from '../events/CommandEvent';
import { KXEventDispatcher } from '../events/KXEventDispatcher';
import type { Command } from './Command';
import { CommandPriorityConsts } from './CommandPriorityConsts';
import { follow } from './follow';

/** Runs commands, up to a limit at a time, and announces their starts and ends. */
export class Executor extends KXEventDispatcher {
  /** The running commands by their `vid`. */
  readonly commands = new Map<number, Command>();
  limit = 5;

  get num(): number {
    return this.commands.size;
  }

  get acceptable(): boolean {
    return this.num < this.limit;
  }

  /** False when the command has to wait. One that isn't available is skipped. */
  execute(command: Command): boolean {
    if (!this.acceptable && command.priority !== CommandPriorityConsts.HIGHEST) return false;
    follow(command, () => command.execute(), {
      start: () => {
        this.commands.set(command.vid, command);
        this.dispatchEvent(new CommandEvent(CommandEvent.COMMAND_START, command));
      },
      end: () => {
        // A command that was removed meanwhile ends unannounced.
        if (this.commands.delete(command.vid)) this.dispatchEvent(new CommandEvent(CommandEvent.COMMAND_END, command));
      },
    });
    return true;
  }

  exist(command: Command): boolean {
    return this.commands.has(command.vid);
  }

  /** Ends a running command unheard: nobody who listened to it is told. */
  remove(command: Command): void {
    if (!this.commands.delete(command.vid)) return;
    command.removeEventListener(CommandEvent.COMMAND_START);
    command.removeEventListener(CommandEvent.COMMAND_END);
    command.close();
  }

  /** The commands that run go on to their end. */
  close(): void {}
}
