import { EventBus } from '../messages/EventBus';
import { Logger } from '../messages/Logger';
import type { Write } from '../records/Journal';
import { inEditor } from '../registries/inEditor';
import { DWPresenter } from '../session/DWPresenter';
import { Refresh } from './Refresh';
import { RevokableCommand } from './RevokableCommand';

/**
 * Base of the editor's commands.
 *
 *     export class DripBarMoveCommand extends DWCommand {
 *       constructor(private readonly bar: DripBarData, private readonly offset: number) {
 *         super();
 *       }
 *
 *       override processExecute(): void {
 *         this.bar.offset = this.offset;
 *         this.logics.sketch.updateParts(this.bar);
 *       }
 *     }
 *
 * A command that changes the structure or the sizes of the design ends with `project.updateDesign()` instead, which
 * brings in line what follows from the edit, see `DesignFollowUtil`. It refuses what can't be done by throwing a
 * `RefusedError`, also after the first changes. A command may `execute()` others: all are one step of the history.
 */
export class DWCommand extends inEditor(RevokableCommand) {
  /** In ms, of the last start. */
  private executeTime = 0;

  /** Marks what follows from the written fields as out of date. */
  protected override edited(writes: readonly Write[]): void {
    this.logics.project?.markWritten(writes);
  }

  get presenter(): DWPresenter {
    return DWPresenter.instance;
  }

  override undo(): void {
    super.undo();
    this.logics.select?.dropVanished();
  }

  override redo(): void {
    super.redo();
    this.logics.select?.dropVanished();
  }

  override commandStart(): void {
    if (this.executing) return;
    super.commandStart();
    Logger.log(`${this.className}.start`);
    this.executeTime = Date.now();
  }

  override commandEnd(): void {
    if (!this.executing) return;
    Logger.log(`${this.className}.end ${Date.now() - this.executeTime}ms`);
    super.commandEnd();
    // Once for all that a command has run.
    if (!Refresh.inCommand) EventBus.emit('updateBtn');
  }
}
