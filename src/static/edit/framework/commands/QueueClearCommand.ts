import { DWCommand } from './DWCommand';

/** Forgets what could be undone and redone. */
export class QueueClearCommand extends DWCommand {
  constructor() {
    super({ revokable: false });
  }

  override processExecute(): void {
    this.presenter.historyClear();
  }
}
