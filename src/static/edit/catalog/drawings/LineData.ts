import { num, record } from '@edit/framework/records/record';
import { VO } from '@edit/framework/records/VO';

/** A line of a drawing, in mm with y pointing down. */
export class LineData extends record(VO, {
  startX: num('startX', 0),
  startY: num('startY', 0),
  endX: num('endX', 0),
  endY: num('endY', 0),
}) {
  constructor(raw?: object | string | null) {
    super(raw, 'line');
  }
}
