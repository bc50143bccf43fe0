import { KXObject } from '../core/KXObject';
import { PresenterStartedError } from '../errors/errors';
import type { Command } from './Command';
import { RevokableCommandQueue } from './RevokableCommandQueue';

/** Runs commands, and undoes and redoes them. */
export class Presenter extends KXObject {
  private static registered: Presenter | null = null;

  readonly queue = new RevokableCommandQueue();
  /** Where it shows its work, as given to `start`. */
  app: unknown = null;

  static get presenter(): Presenter | null {
    return Presenter.registered;
  }

  start(app: unknown, ...args: unknown[]): void {
    if (Presenter.registered) throw new PresenterStartedError(this);
    Presenter.registered = this;
    this.app = app;
    this.setup(...args);
  }

  setup(..._args: unknown[]): void {}

  /** A queued command waits for its turn and enters the history; any other runs at once and doesn't enter it. */
  execute(command: Command, queued = true): void {
    if (queued) this.queue.execute(command);
    else command.execute();
  }

  get undoable(): boolean {
    return this.queue.undoable;
  }

  get redoable(): boolean {
    return this.queue.redoable;
  }

  get executing(): boolean {
    return this.queue.executing;
  }

  get executingList(): ReadonlyMap<number, Command> {
    return this.queue.executingCommands;
  }

  undo(): void {
    this.queue.undo();
  }

  redo(): void {
    this.queue.redo();
  }

  historyClear(): void {
    this.queue.historyClear();
  }

  clear(): void {
    this.queue.clear();
  }

  close(): void {
    this.queue.close();
  }
}
