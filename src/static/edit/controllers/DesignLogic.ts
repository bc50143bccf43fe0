import { DWLogic } from '@edit/framework/commands/DWLogic';
import { QueueClearCommand } from '@edit/framework/commands/QueueClearCommand';

/** The shell of the editor: modes, panels, loading view. */
export class DesignLogic extends DWLogic {
  private callFunc: (() => void) | null = null;
  private timeout: ReturnType<typeof setTimeout> | undefined;

  /** @param callFunc runs when the view is still there after the seconds, such as the cancelling of what it waits for */
  displayLoading(
    visible: boolean,
    content: string | null = null,
    seconds = 0,
    callFunc: (() => void) | null = null,
  ): void {
    this.callFunc = callFunc;
    if (visible) {
      if (content) this.changeLoadingContent(content);
    } else {
      clearTimeout(this.timeout);
      this.timeout = undefined;
    }
    this.views.loading?.setVisible(visible);
    if (callFunc)
      this.timeout ??= setTimeout(() => {
        this.timeout = undefined;
        this.callFunc?.();
      }, seconds * 1000);
  }

  changeLoadingContent(text: string): void {
    this.views.loading?.setContent(text);
  }

  clearQueue(): void {
    this.execute(new QueueClearCommand());
  }
}
