import { num, record } from '@edit/framework/records/record';
import { VO } from '@edit/framework/records/VO';

/** A circle of a drawing, in mm with y pointing down. */
export class CircleData extends record(VO, {
  x: num('x', 0),
  y: num('y', 0),
  radius: num('radius', 0),
}) {
  constructor(raw?: object | string | null) {
    super(raw, 'circle');
  }
}
