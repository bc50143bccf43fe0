import { allowMultipleToast, showDialog, showLoadingToast, showToast, type ToastWrapperInstance } from 'vant';
import { pausePresses } from '@shared/page/pausePresses';
import type { Question } from './Phone';

/** Messages lie above every page, and turn with them. */
const PLACE = '#screen';

/** Of the loading sign, in ms. */
const DELAY = 400;

/** What a phone says in its own windows. */
export class BrowserMessages {
  private message: ToastWrapperInstance | null = null;
  private loading: ToastWrapperInstance | null = null;
  private timer: ReturnType<typeof setTimeout> | undefined;
  /** How many waits the loading sign stands for. */
  private waiting = 0;
  private last: Promise<unknown> = Promise.resolve();

  constructor() {
    allowMultipleToast(); // a message stays when the loading sign goes
  }

  /** A new message takes the place of the last one: two of them would lie on each other. */
  toast(message: string): void {
    if (this.message) this.message.open({ message });
    else {
      const onClose = (): void => void (this.message = null);
      this.message = showToast({ message, position: 'top', teleport: PLACE, wordBreak: 'break-word', onClose });
    }
  }

  hideToast(): void {
    this.message?.close();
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
    this.last = answer.then(pausePresses);
    return answer;
  }

  /** Most answers come before anybody would read it. */
  showLoading(message: string): void {
    this.waiting++;
    clearTimeout(this.timer);
    this.timer = setTimeout(() => {
      this.loading ??= showLoadingToast({ message, duration: 0, teleport: PLACE });
    }, DELAY);
  }

  hideLoading(): void {
    if (--this.waiting) return;
    clearTimeout(this.timer);
    this.loading?.close();
    this.loading = null;
  }
}
