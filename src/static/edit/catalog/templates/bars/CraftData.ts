import { num, record, text } from '@edit/framework/records/record';
import { VO } from '@edit/framework/records/VO';

/** A machining operation of a bar. A value that begins with "exp:" is a formula, any other is taken as it stands. */
export class CraftData extends record(VO, {
  name: text('name'),
  /** 1 to 9: the routine that works out the machining values. */
  type: num('type', 1),
  formulaCode: text('process_temp'),
  formulaProfileWidth: text('materiel_w'),
  formulaProfileHeight: text('materiel_h'),
  formulaReverse: text('is_reverse'),
  /** Along the bar. */
  formulaOffsetX: text('offset_x'),
  formulaLengthX: text('length_x'),
  /** Across the bar. */
  formulaOffsetY: text('offset_y'),
  /** In depth. */
  formulaOffsetZ: text('offset_z'),
  formulaSurface: text('process_position'),
}) {
  constructor(raw?: object | string | null) {
    super(raw, 'craft');
  }
}
