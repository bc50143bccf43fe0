import type { PartMetalTextData } from '@edit/document/texts/PartMetalTextData';
import { PlanformText } from './PlanformText';

/** The name of a piece of hardware, which the user may write anew. */
export class PlanformMetalText extends PlanformText {
  declare readonly record: PartMetalTextData;

  /** A name of the user's own, which the hardware keeps; without one it shows none. @returns whether it is another one */
  write(text: string): boolean {
    const { record } = this;
    const label = text || PlanformText.BLANK;
    const isNew = label !== record.label;
    record.label = label;
    record.edited = true;
    return isNew;
  }
}
