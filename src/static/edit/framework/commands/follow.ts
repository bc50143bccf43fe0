import { CommandEvent } from '../events/CommandEvent';
import { Failures } from '../messages/Failures';
import type { Command } from './Command';

/**
 * Runs a command and tells of its start and its end, once each, also when the command or another listener fails.
 * Neither is told when the command never starts. Errors are reported.
 */
export function follow(command: Command, run: () => void, told: { start(): void; end(): void }): void {
  let started = false;
  const start = (): void => {
    command.removeEventListener(CommandEvent.COMMAND_START, start);
    started = true;
    told.start();
  };
  const end = (): void => {
    command.removeEventListener(CommandEvent.COMMAND_END, end);
    if (!started) return;
    started = false;
    told.end();
  };
  command.addEventListener(CommandEvent.COMMAND_START, start);
  command.addEventListener(CommandEvent.COMMAND_END, end);
  try {
    run();
  } catch (error) {
    Failures.report(error);
  }
  if (command.executing) return;
  command.removeEventListener(CommandEvent.COMMAND_START, start);
  end();
}
