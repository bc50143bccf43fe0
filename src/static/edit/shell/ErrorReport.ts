import { NoInstance } from '@edit/framework/core/NoInstance';
import { flashvars } from '@edit/framework/session/flashvars';

/** Names this page to the report server. */
const APP = 'editor';

/** Tells the report server of errors that nothing has caught. */
export class ErrorReport extends NoInstance {
  static subscribe(): void {
    window.addEventListener('error', ({ error, message }) => ErrorReport.send(error ?? message));
    window.addEventListener('unhandledrejection', ({ reason }) => ErrorReport.send(reason));
  }

  private static send(error: unknown): void {
    const { reportHost } = flashvars;
    if (reportHost) new Image().src = `${reportHost}/files/wrong/add?${ErrorReport.write(error)}`;
  }

  /** The fields of a report. The session key may stand in any of them, and goes nowhere. */
  static write(error: unknown): string {
    const { message = String(error), stack = '' } = (error ?? {}) as Partial<Error>;
    const [, at = '', before = '', file = '', line = '', column = ''] = FRAME.exec(stack) ?? [];
    const place = { file, line, column, func: at || before };
    const fields = { message, ...place, navigator: navigator.userAgent, url: location.href, app: APP };
    return Object.entries(fields)
      .map(([name, value]) => `${name}=${encodeURIComponent(hideKey(value))}`)
      .join('&');
  }
}

/** "at work (https://host/main.js:1:20)", "at https://…:1:20" or "work@https://…:1:20". */
const FRAME = /(?:at (?:(.+?) \()?|^(.*?)@)?((?:https?|file):.+?):(\d+):(\d+)/m;

function hideKey(text: string): string {
  const clean = text.replace(/([?&#])key=[^&#\s]*&?/gi, '$1');
  return flashvars.key ? clean.replaceAll(flashvars.key, '***') : clean;
}
