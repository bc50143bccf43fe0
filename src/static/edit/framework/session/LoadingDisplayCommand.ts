import { DWCommand } from '../commands/DWCommand';
import { TimerUtil } from '../utils/TimerUtil';

/** Shows or hides the loading view. */
export class LoadingDisplayCommand extends DWCommand {
  constructor(
    private readonly display: boolean,
    private readonly message = '加载中...',
  ) {
    super({ sync: false, revokable: false });
  }

  override processExecute(): void {
    this.logics.design.displayLoading(this.display, this.message);
    TimerUtil.callLater(10, () => this.commandEnd()); // the page draws it before the next load begins
  }
}
