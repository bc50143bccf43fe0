import type { AlertButton } from '../registries/panels/AlertPanel';
import { ReferViews } from '../registries/ReferViews';

/** The button of messages that have to be read: one without buttons gives way to the next message. */
export const READ: AlertButton = { label: '确定', callback: () => {} };

/** A titled message with buttons. `show` doesn't wait for the user: the button's callback runs after the choice. */
export class CVAlert {
  /** The first button stands out; without any there is "确定", which only closes. */
  static show(title = '', msg = '', _unused: unknown = null, ...buttons: AlertButton[]): null {
    ReferViews.instance?.cvalert?.setContent({ title, msg, buttons });
    return null;
  }

  /** @returns whether the user says yes */
  static ask(question: string): Promise<boolean> {
    return new Promise((answer) => {
      const yes = { label: '是', callback: () => answer(true) };
      CVAlert.show('提示', question, null, yes, { label: '否', callback: () => answer(false) });
    });
  }
}
