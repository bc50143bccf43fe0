import { allowMultipleToast, showDialog, showLoadingToast, showToast, type ToastWrapperInstance } from 'vant';
import type { Question } from './Phone';

/** Messages lie above every page, and turn with them. */
const PLACE = '#screen';

/** What a phone says in its own windows. */
export class BrowserMessages {
  private loading: ToastWrapperInstance | null = null;
  private last: Promise<unknown> = Promise.resolve();

  constructor() {
    allowMultipleToast(); // a message stays when the loading sign goes
  }

  toast(message: string): void {
    showToast({ message, teleport: PLACE, wordBreak: 'break-word' });
  }

  /** One at a time: the kit has a single window for them. */
  ask({ title, content, showCancel = true }: Question): Promise<boolean> {
    const wish = { title, message: content, showCancelButton: showCancel, teleport: PLACE, closeOnPopstate: false };
    const answer = this.last.then(() =>
      showDialog(wish).then(
        () => true,
        () => false,
      ),
    );
    this.last = answer;
    return answer;
  }

  showLoading(message: string): void {
    this.loading ??= showLoadingToast({ message, duration: 0, teleport: PLACE });
  }

  hideLoading(): void {
    this.loading?.close();
    this.loading = null;
  }
}
