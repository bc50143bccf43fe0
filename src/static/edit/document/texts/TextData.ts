import { SerialData } from '../graph/SerialData';

/** Base of the texts beside the parts. */
export class TextData extends SerialData {
  /** Set by whoever draws the text. */
  declare view: object | null;
  declare selected: boolean;

  protected override __initProp(): void {
    super.__initProp();
    this.view ??= null;
    this.selected ??= false;
  }

  /** Tells selection and menus what the text is. */
  get code(): string {
    return '';
  }
}
