import type { AlertButton } from '../registries/panels/AlertPanel';
import { ReferViews } from '../registries/ReferViews';

/** For what has to be read: a mere message gives way to the next one. */
export const READ: AlertButton = { label: '确定', callback: () => {} };

/** A titled message with buttons. Nothing waits for the user: what follows a choice is in the button's callback. */
export class CVAlert {
  /** The first button stands out; without any there is "确定", which only closes. */
  static show(title = '', msg = '', _unused: unknown = null, ...buttons: AlertButton[]): null {
    ReferViews.instance?.cvalert?.setContent({ title, msg, buttons });
    return null;
  }

  /** @returns whether the user says yes, for what can wait for that */
  static ask(question: string, yes = '是', no = '否'): Promise<boolean> {
    return new Promise((resolve) => {
      const answer = (label: string, isYes: boolean) => ({ label, callback: () => resolve(isYes) });
      CVAlert.show('提示', question, null, answer(yes, true), answer(no, false));
    });
  }
}
