import { num, record, text } from '@edit/framework/records/record';
import { SerialData } from '../graph/SerialData';

/** A ruler of the view from above. Each drawing sets the anchor anew; the offset is how far it was moved from there. */
export class PlanformRulerData extends record(SerialData, {
  offset: num('offset', 0),
  anchorX: num('anchorX', 0),
  anchorY: num('anchorY', 0),
  partID: text('partID'),
}) {}
