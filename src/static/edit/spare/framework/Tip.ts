/**
 * Pairs a message with a type whose title is looked up on each read; unlisted types get the notice
 * title.
 */
const TITLES: Readonly<Record<number, string>> = { 0: 'Error : ', 2: 'Record : ' };

/** A titled message. */
export class Tip {
  constructor(
    readonly content = '',
    public type = 0,
  ) {}

  get title(): string {
    return TITLES[this.type] ?? 'Notice : ';
  }

  toString(): string {
    return this.content;
  }
}
