import { NoInstance } from '../core/NoInstance';
import { EventBus } from '../messages/EventBus';

/**
 * Whether servers can be reached. The page asks one now and then, and whenever "doubt" is heard on the event bus. It
 * sends "off-line" there when no server answers any more, and "on-line" when one does again.
 */
export class Network extends NoInstance {
  /** The phone reports a connection too slow for plans. */
  static isSlow = false;
  /** No server answers. What browsers say is only a reason to ask: some don't count a server in the house. */
  static isLost = false;

  /** Nothing can be checked or saved now. */
  static get isWeak(): boolean {
    return Network.isSlow || Network.isLost;
  }

  /** Resolves when a server answers again. */
  static regain(): Promise<void> {
    return new Promise((resolve) => {
      const listener = EventBus.on('on-line', () => {
        listener.destory();
        resolve();
      });
    });
  }

  /** Notes whether a server has answered. */
  static note(isAnswered: boolean): void {
    if (isAnswered !== Network.isLost) return;
    Network.isLost = !isAnswered;
    EventBus.emit(isAnswered ? 'on-line' : 'off-line');
  }

  /** Has the server probed when a request ends otherwise than expected; browsers answer some from their cache. */
  static async watch<T>(answer: Promise<T>): Promise<T> {
    let isAnswered = false;
    try {
      const reply = await answer;
      isAnswered = true;
      return reply;
    } finally {
      if (isAnswered === Network.isLost) EventBus.emit('doubt');
    }
  }
}
