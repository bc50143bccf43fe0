import { num, record } from '@edit/framework/records/record';
import { VO } from '@edit/framework/records/VO';

/** An arc of a drawing, in mm. Its angles, in radians, count as if y pointed up: at angle a lies (x + r cos a, y - r sin a). */
export class ArcData extends record(VO, {
  x: num('x', 0),
  y: num('y', 0),
  radius: num('radius', 0),
  startAngle: num('startAngle', 0),
  endAngle: num('endAngle', 0),
}) {
  constructor(raw?: object | string | null) {
    super(raw, 'arc');
  }
}
