import type { Command } from './Command';
import { ParallelQueue } from './ParallelQueue';

/** Runs one command at a time, in the order they were given. */
export class SequenceQueue extends ParallelQueue {
  constructor() {
    super();
    this.executor.limit = 1;
  }

  override get limit(): number {
    return 1;
  }

  override set limit(_count: number) {}

  /** The command goes last, whatever its priority. */
  override execute(command?: Command): void {
    this.begin();
    if (command) this.commandsIdle.push(command);
    this.executeCommand();
  }
}
