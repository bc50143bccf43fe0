import type { Command } from '@edit/framework/commands/Command';
import { ParallelQueue } from '@edit/framework/commands/ParallelQueue';
import { QueueEvent } from '@edit/framework/events/QueueEvent';

interface Wishes {
  /** How many run at once. */
  readonly limit?: number;
  /**
   * The user doesn't wait for them yet: they leave room for other requests, and failures aren't told. What is missing
   * is asked for again when it is needed.
   */
  readonly unasked?: boolean;
}

/** Runs commands beside the presenter's queue, and resolves when the last of them has ended, well or not. */
export function runLoads(
  commands: readonly Command[],
  { unasked = false, limit = unasked ? 2 : 6 }: Wishes = {},
): Promise<void> {
  const queue = new ParallelQueue();
  queue.limit = limit;
  for (const command of commands) {
    command.unasked = unasked;
    queue.push(command);
  }
  return new Promise((resolve) => {
    queue.addEventListener(QueueEvent.QUEUE_END, () => resolve());
    queue.execute();
  });
}
