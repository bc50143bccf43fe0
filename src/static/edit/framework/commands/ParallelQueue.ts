import { CommandEvent } from '../events/CommandEvent';
import type { Command } from './Command';
import { CommandPriorityConsts } from './CommandPriorityConsts';
import { Executor } from './Executor';
import { Queue } from './Queue';

/**
 * Runs several commands at once, three unless told otherwise. Fill it with `push`, listen for "queueEnd" and start it
 * with `execute`. A command that fails is reported, and the others go on.
 */
export class ParallelQueue extends Queue {
  /** The waiting commands, in the order of their turn. */
  commandsIdle: Command[] = [];
  protected readonly executor = new Executor();
  private handing = false;

  constructor() {
    super();
    this.executor.limit = 3;
    this.executor.addEventListener(CommandEvent.COMMAND_START, (event: CommandEvent) => this.begun(event.command));
    this.executor.addEventListener(CommandEvent.COMMAND_END, (event: CommandEvent) => this.ended(event.command));
  }

  get limit(): number {
    return this.executor.limit;
  }

  set limit(count: number) {
    this.executor.limit = count;
  }

  /** How many wait. */
  get lave(): number {
    return this.commandsIdle.length;
  }

  /** How many run. */
  get num(): number {
    return this.executor.num;
  }

  get executingCommands(): ReadonlyMap<number, Command> {
    return this.executor.commands;
  }

  execute(command?: Command): void {
    this.begin();
    if (command) this.take(command, true);
    else this.executeCommand();
  }

  protected begin(): void {
    if (this.running) return;
    this.running = true;
    this.queueStart();
  }

  /** Adds the command to those that wait, without starting anything. */
  push(command: Command): void {
    this.take(command, false);
  }

  private take(command: Command, run: boolean): void {
    if (command.priority === CommandPriorityConsts.HIGHEST) this.callHighest(command, run);
    else if (command.priority === CommandPriorityConsts.HIGH) this.callHigh(command, run);
    else this.callNormal(command, run);
  }

  callNormal(command: Command, run = true): void {
    this.commandsIdle.push(command);
    if (run) this.executeCommand();
  }

  callHigh(command: Command, run = true): void {
    this.commandsIdle.unshift(command);
    if (run) this.executeCommand();
  }

  callHighest(command: Command, run = true): void {
    if (run) this.executor.execute(command);
    else this.commandsIdle.unshift(command);
    if (run) this.executeCommand();
  }

  /** Whether waiting commands may start. */
  protected get open(): boolean {
    return this.running;
  }

  /**
   * Starts the waiting commands that can start, and ends the run when none is left. A command that ends at once calls
   * this again; the loop that started it goes on instead, so that no number of commands exhausts the stack.
   */
  executeCommand(): void {
    if (this.handing || !this.open) return;
    this.handing = true;
    try {
      while (this.open && this.lave && this.executor.acceptable) this.executor.execute(this.commandsIdle.shift()!);
    } finally {
      this.handing = false;
    }
    if (!this.open || this.lave || this.num) return;
    this.running = false;
    this.queueEnd();
  }

  protected begun(command: Command): void {
    this.stepStart(command);
  }

  protected ended(command: Command): void {
    try {
      this.stepEnd(command);
    } finally {
      this.executeCommand();
    }
  }

  /** Stops starting commands. Those that run go on to their end; no end of the queue is announced. */
  close(): void {
    this.running = false;
  }

  clear(): void {
    this.close();
    this.commandsIdle = [];
  }

  /** Lets a waiting command go last. */
  delay(command: Command): boolean {
    const index = this.commandsIdle.indexOf(command);
    if (index < 0 || index === this.lave - 1) return false;
    this.commandsIdle.push(...this.commandsIdle.splice(index, 1));
    return true;
  }

  /** Lets a waiting command go first. */
  shift(command: Command): boolean {
    const index = this.commandsIdle.indexOf(command);
    if (index <= 0 || command.executing) return false;
    this.commandsIdle.unshift(...this.commandsIdle.splice(index, 1));
    return true;
  }

  /** Takes a command out, also one that runs: it ends unheard. */
  remove(command: Command): boolean {
    const index = this.commandsIdle.indexOf(command);
    if (this.executor.exist(command)) this.executor.remove(command);
    else if (index >= 0) this.commandsIdle.splice(index, 1);
    else return false;
    if (!this.lave && !this.num) this.running = false;
    return true;
  }

  exist(command: Command): boolean {
    return this.indexOf(command) !== -1;
  }

  /** -2 for a running command, -1 for an unknown one. */
  indexOf(command: Command): number {
    return this.executor.exist(command) ? -2 : this.commandsIdle.indexOf(command);
  }
}
