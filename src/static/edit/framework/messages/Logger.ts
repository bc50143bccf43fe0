/** Debug lines for the log panel, kept only while debugging is on. */
export class Logger {
  static debug = false;
  static view: { push(text: string): void } | null = null;

  static log(...values: unknown[]): void {
    if (Logger.debug) Logger.view?.push(values.join(','));
  }

  static clear(): void {}
}
