import { NoInstance } from '../core/NoInstance';
import { EventBus } from '../messages/EventBus';

/**
 * Whether servers can be reached. The page asks one now and then, and whenever "doubt" is heard on the event bus. There,
 * "off-line" tells that nobody answers any more, "on-line" that somebody does again.
 */
export class Network extends NoInstance {
  /** The phone says that its connection carries no plans. */
  static isSlow = false;
  /** Nobody answers. What browsers say of it is only a reason to ask: to some, a server in the house is no network. */
  static isLost = false;

  /** Nothing can be checked or saved now. */
  static get isWeak(): boolean {
    return Network.isSlow || Network.isLost;
  }

  /** Resolves when somebody answers again. */
  static regain(): Promise<void> {
    return new Promise((resolve) => {
      const listener = EventBus.on('on-line', () => {
        listener.destory();
        resolve();
      });
    });
  }

  /** The server was asked whether it is there. */
  static note(isAnswered: boolean): void {
    if (isAnswered !== Network.isLost) return;
    Network.isLost = !isAnswered;
    EventBus.emit(isAnswered ? 'on-line' : 'off-line');
  }

  /** Any request may show that things have changed. It proves nothing: browsers answer some from their cache. */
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
