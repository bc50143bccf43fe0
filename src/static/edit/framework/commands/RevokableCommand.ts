import { Journal, type Write } from '../records/Journal';
import { Command } from './Command';
import { Refresh, type Requests } from './Refresh';
import { RevokableCommandStateConsts } from './RevokableCommandStateConsts';
import { RevokableCommandRedoState, RevokableCommandUndoState } from './states';

export interface CommandOptions {
  /** Ends with its work; any other command ends when a promise or a call says so. */
  sync?: boolean;
  /** One that changes nothing of the design is no step of the history. */
  revokable?: boolean;
}

/**
 * A command that can be taken back. `processExecute` edits; undo and redo play back what it wrote, and ask again for the
 * refreshes it asked for, so they need no code of their own. What fails half-way leaves everything as it was.
 *
 * Only synchronous work is recorded: an asynchronous command fetches first and then runs an edit.
 */
export class RevokableCommand extends Command {
  static override readonly STATES = [...Command.STATES, RevokableCommandUndoState, RevokableCommandRedoState];

  /** Whether an edit is at work: all that it executes is part of it. */
  private static editing = false;
  readonly revokable: boolean;
  /** Changes that were made after this step and are no steps of their own: they are undone and redone with it. */
  readonly followers: RevokableCommand[] = [];
  private journal: Journal | null = null;
  private requests: Requests | null = null;

  constructor({ sync = true, revokable = true }: CommandOptions = {}) {
    super(sync, RevokableCommand.STATES);
    this.revokable = revokable;
  }

  override execute(): void {
    if (!this.available) return;
    this.run(() => {
      let waiting: void | Promise<void> = undefined;
      const requests = Refresh.collect(() => {
        const journal = Journal.record(() => {
          waiting = this.edit();
        });
        if (this.revokable) this.journal = journal;
      });
      if (this.revokable) this.requests = requests;
      return waiting;
    }, this.sync);
  }

  private edit(): void | Promise<void> {
    if (!this.revokable || RevokableCommand.editing) return this.processExecute();
    let waiting: void | Promise<void>;
    RevokableCommand.editing = true;
    try {
      waiting = this.processExecute();
    } finally {
      RevokableCommand.editing = false;
    }
    this.edited(Journal.changes);
    return waiting;
  }

  /** Called once for the outermost command, with what is different now. What it does belongs to the edit. */
  protected edited(_changes: readonly Write[]): void {}

  undo(): void {
    this.play(RevokableCommandStateConsts.UNDO, () => {
      for (const follower of [...this.followers].reverse()) follower.undo();
      this.processUndo();
    });
  }

  redo(): void {
    this.play(RevokableCommandStateConsts.REDO, () => {
      this.processRedo();
      for (const follower of this.followers) follower.redo();
    });
  }

  /** Override it only for what isn't data, such as a selection; no command runs in here. */
  processUndo(): void {
    this.journal?.undo();
  }

  /** As `processUndo`. */
  processRedo(): void {
    this.journal?.redo();
  }

  /** A command that has run can always be played back, even when it wouldn't be available for a first run. */
  private play(state: string, work: () => void): void {
    if (!this.revokable || !(this.journal || this.available)) return;
    this.run(() => {
      this.state = state;
      Refresh.collect(() => {
        Journal.record(work);
        this.requests?.repeat();
      });
    }, true);
  }

  override destroy(): void {
    super.destroy();
    this.journal = null;
    this.requests = null;
    this.followers.length = 0;
  }
}
