import { num, record, text } from '@edit/framework/records/record';
import { TextData } from './TextData';

/** Base of the labels in the plan view. Each drawing sets the anchor anew; the offset is where the user moved it from there. */
export class PlanformTextData extends record(TextData, {
  label: text('label'),
  partID: text('partID'),
  anchorX: num('anchorX', 0),
  anchorY: num('anchorY', 0),
  offsetX: num('offsetX', 0),
  offsetY: num('offsetY', 0),
}) {
  get x(): number {
    return this.anchorX + this.offsetX;
  }

  get y(): number {
    return this.anchorY + this.offsetY;
  }
}
