import { CommandEvent } from '../events/CommandEvent';
import { Failures } from '../messages/Failures';
import { CommandPriorityConsts } from './CommandPriorityConsts';
import { CommandStateConsts } from './CommandStateConsts';
import { StateMachine } from './StateMachine';
import {
  CommandFinishedState,
  CommandIdleState,
  CommandInitializeState,
  CommandRunningState,
  type State,
} from './states';

/**
 * A piece of work that announces its start and its end, and always ends: a synchronous one with its work, one that
 * answers a promise when that is settled, any other asynchronous one when it calls `commandEnd` or `commandFail`.
 */
export class Command extends StateMachine {
  static readonly STATES: readonly (new () => State)[] = [
    CommandInitializeState,
    CommandIdleState,
    CommandRunningState,
    CommandFinishedState,
  ];

  /** Its place in a queue, see `CommandPriorityConsts`. */
  priority: number = CommandPriorityConsts.NORMAL;
  /** Started without the user's asking: its failure isn't reported. */
  unasked = false;
  private running = false;
  /** The error that the last run has failed with. */
  failure: unknown = null;

  constructor(
    readonly sync = true,
    states = Command.STATES,
  ) {
    super(states);
  }

  /** False when something is missing that the work needs; the command is then skipped. */
  get available(): boolean {
    return true;
  }

  get executing(): boolean {
    return this.running;
  }

  get failed(): boolean {
    return this.failure !== null;
  }

  execute(): void {
    if (this.available) this.run(() => this.processExecute(), this.sync);
  }

  processExecute(): void | Promise<void> {}

  /** Work that fails ends the command too, and the caller gets the error: a composite fails as a whole. */
  protected run(work: () => void | Promise<void>, ends: boolean): void {
    this.failure = null;
    let waiting: void | Promise<void>;
    try {
      this.commandStart();
      waiting = work();
    } catch (error) {
      this.failure = error;
      this.commandEnd();
      throw error;
    }
    if (waiting)
      waiting
        .then(
          () => this.commandEnd(),
          (error: unknown) => this.commandFail(error),
        )
        .catch(Failures.report);
    else if (ends) this.commandEnd();
  }

  commandStart(): void {
    if (this.running) return;
    this.running = true;
    this.state = CommandStateConsts.RUNNING;
    this.dispatchEvent(new CommandEvent(CommandEvent.COMMAND_START, this));
  }

  commandEnd(): void {
    if (!this.running) return;
    this.running = false;
    this.state = CommandStateConsts.FINISHED;
    this.dispatchEvent(new CommandEvent(CommandEvent.COMMAND_END, this));
  }

  /** Ends an asynchronous command whose work has failed. Nobody is left to catch the error, so the user is told. */
  commandFail(error: unknown): void {
    if (!this.running) return;
    this.failure = error;
    Failures.report(error);
    this.commandEnd();
  }

  /** Ends a running command at once. */
  close(): void {
    this.commandEnd();
  }
}
