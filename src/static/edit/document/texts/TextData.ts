import { SerialData } from '../graph/SerialData';

/** Base of the texts beside the parts. */
export class TextData extends SerialData {
  /** Set when the text is drawn. */
  declare view: object | null;
  declare private chosen: boolean;

  protected override __initProp(): void {
    super.__initProp();
    this.view ??= null;
    this.chosen ??= false;
  }

  get selected(): boolean {
    return this.chosen;
  }

  set selected(value: boolean) {
    this.chosen = value;
    if (this.view) (this.view as { selected?: boolean }).selected = value;
  }

  /** Tells selection and menus what the text is. */
  get code(): string {
    return '';
  }
}
