import { isReplaced } from '@phone/settings/newVersion';
import { RefusedError } from '../errors/RefusedError';
import { CVPrompt } from './CVPrompt';
import { Logger } from './Logger';

/** Errors that nobody is left to catch: work that ran by itself has failed, and the editor goes on. */
export class Failures {
  /** Tells the user what happened to their work, and the developer why. */
  static report(error: unknown, message = '操作失败，请重试！'): void {
    const refused = error instanceof RefusedError;
    if (!refused) console.error(error);
    Logger.log(error);
    CVPrompt.show(refused ? error.message : message);
  }

  /** A part of the page didn't come. Where that is because of a new version, the page tells so by itself. */
  static async reportMissing(error: unknown): Promise<void> {
    if (!(await isReplaced())) Failures.report(error, '网络错误');
  }
}
