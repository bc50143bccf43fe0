import { RevocableQueueEvent } from '../events/RevocableQueueEvent';
import type { Command } from './Command';
import { follow } from './follow';
import { RevokableCommand } from './RevokableCommand';
import { SequenceQueue } from './SequenceQueue';

/** Runs commands one at a time and keeps those that can be undone. */
export class RevokableCommandQueue extends SequenceQueue {
  /** Newest first. */
  commandsUndo: RevokableCommand[] = [];
  /** In the order in which they were undone. */
  commandsRedo: RevokableCommand[] = [];
  /** Changes made since a step was undone, by the step that is redone next, each with the step that it follows. */
  private readonly intruders = new WeakMap<RevokableCommand, [RevokableCommand, RevokableCommand | undefined][]>();
  private longest = 50;
  private playing = false;

  /** How many steps can be undone; 0 for all. */
  get maxHistoryLength(): number {
    return this.longest;
  }

  set maxHistoryLength(length: number) {
    this.longest = length;
    if (length > 0) this.commandsUndo.length = Math.min(length, this.undoHistoryLength);
  }

  get undoHistoryLength(): number {
    return this.commandsUndo.length;
  }

  get redoHistoryLength(): number {
    return this.commandsRedo.length;
  }

  get undoable(): boolean {
    return this.undoHistoryLength > 0;
  }

  get redoable(): boolean {
    return this.redoHistoryLength > 0;
  }

  /** Also after `close`, the end of a running command lets the next one start. Only an undo has to be over first. */
  protected override get open(): boolean {
    return !this.playing;
  }

  /** Filed before its end is announced. A command that failed has changed nothing, so that the redo list stays true. */
  protected override ended(command: Command): void {
    if (command instanceof RevokableCommand && command.revokable && !command.failed) {
      this.commandsRedo = [];
      this.pushCommandToUndos(command);
    }
    super.ended(command);
  }

  /**
   * Adds a change that is no step of its own, such as a check that moves mullions, to the newest step. The steps that
   * can be redone were made without it, so the next redo takes it back first.
   */
  follow(command: RevokableCommand): void {
    const [newest] = this.commandsUndo;
    newest?.followers.push(command);
    const next = this.commandsRedo.at(-1);
    if (next) this.intruders.set(next, [...(this.intruders.get(next) ?? []), [command, newest]]);
  }

  private expel(next: RevokableCommand): void {
    for (const [command, step] of [...(this.intruders.get(next) ?? [])].reverse()) {
      command.undo();
      step?.followers.pop();
    }
    this.intruders.delete(next);
  }

  undo(): void {
    const command = this.commandsUndo[0];
    if (!command || this.busy) return;
    this.commandsUndo.shift();
    this.play(
      command,
      () => command.undo(),
      RevocableQueueEvent.UNDO_START,
      RevocableQueueEvent.UNDO_END,
      () => {
        if (command.failed) this.commandsUndo.unshift(command);
        else this.pushCommandToRedos(command);
      },
    );
  }

  redo(): void {
    const command = this.commandsRedo.at(-1);
    if (!command || this.busy) return;
    this.commandsRedo.pop();
    this.play(
      command,
      () => {
        this.expel(command);
        command.redo();
      },
      RevocableQueueEvent.REDO_START,
      RevocableQueueEvent.REDO_END,
      () => {
        if (command.failed) this.pushCommandToRedos(command);
        else this.pushCommandToUndos(command);
      },
    );
  }

  private get busy(): boolean {
    return this.executing || this.num > 0;
  }

  private play(command: RevokableCommand, run: () => void, start: string, end: string, file: () => void): void {
    follow(command, run, {
      start: () => {
        this.running = this.playing = true;
        this.dispatchEvent(new RevocableQueueEvent(start, command));
      },
      end: () => {
        this.running = this.playing = false;
        file();
        this.dispatchEvent(new RevocableQueueEvent(end, command));
      },
    });
    if (this.lave) this.execute(); // given while it was playing
  }

  pushCommandToUndos(command: RevokableCommand): void {
    if (!command.revokable) return;
    if (this.longest > 0 && this.undoHistoryLength >= this.longest) this.commandsUndo.pop()?.destroy();
    this.commandsUndo.unshift(command);
  }

  pushCommandToRedos(command: RevokableCommand): void {
    this.commandsRedo.push(command);
  }

  historyClear(): void {
    this.commandsUndo = [];
    this.commandsRedo = [];
  }

  override clear(): void {
    super.clear();
    this.historyClear();
  }
}
