import { num, record, text } from '@edit/framework/records/record';
import type { PartData } from '../parts/PartData';
import { TextData } from './TextData';

/** A text that the user typed. */
export class PartTextData extends record(TextData, {
  type: text('type'),
  label: text('label'),
  x: num('x', 0),
  y: num('y', 0),
  index: num('index', 0),
  fontSize: num('fontSize', 90),
}) {
  /** The part it belongs to; only the text of the hanging feet has one. */
  declare part: PartData | null;

  constructor(raw?: object | string | null, rootName = 'text') {
    super(raw, rootName);
  }

  protected override __initProp(): void {
    super.__initProp();
    this.part ??= null;
  }

  override get code(): string {
    return 'text';
  }
}
