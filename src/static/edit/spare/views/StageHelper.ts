/** Would look after a stage of its own; the canvas does. */
export class StageHelper {
  static readonly stage = true;
  readonly args: readonly unknown[];

  constructor(
    readonly app: object | null,
    readonly handler: (...args: never[]) => void,
    ...args: unknown[]
  ) {
    this.args = args;
  }
}
