import { link, num, record, text } from '@edit/framework/records/record';
import { SerialData } from '../graph/SerialData';
import type { OrderOptionData } from '../parts/OrderOptionData';

/** Options are given to a casing, not looked up: their answers belong to the frame. */
const given = (): OrderOptionData | null => null;

/**
 * The casing around the opening in the wall. Lengths in mm. Across the wall, from outside to inside: casing board, cover
 * plates, frame, cover plates, casing board; together they are as thick as the wall.
 */
export class BordureData extends record(SerialData, {
  holeWidth: num('holeWidth', 2000),
  holeHeight: num('holeHeight', 2000),
  holeThickness: num('holeThickness', 0),
  /** 1 around a window, 2 around a door. */
  useType: num('useType', 1),
  /** Wrapped sides. */
  borderNum: num('borderNum', 4),
  wrappingMode: num('wrappingMode', 0),
  bordureOccupyTop: num('bordureOccupyTop', 0),
  bordureOccupyBottom: num('bordureOccupyBottom', 0),
  gussetOccupyTop: num('gussetOccupyTop', 0),
  gussetOccupyBottom: num('gussetOccupyBottom', 0),
  frameOccupy: num('frameOccupy', 0),
  /** Width of one cover plate, how far neighbours overlap, how many there are, what the last one is cut to. */
  gussetHeight: num('gussetHeight', 0),
  gussetLap: num('gussetLap', 0),
  gussetNum: num('gussetNum', 0),
  gussetRemainder: num('gussetRemainder', 0),
  /** The casing's kind, its material and its plates. */
  bordureTypeOptionID: text('bordureTypeOptionID'),
  bordureTypeOption: link('bordureTypeOptionID', given),
  bordureProfileOptionID: text('bordureProfileOptionID'),
  bordureProfileOption: link('bordureProfileOptionID', given),
  gussetProfileOptionID: text('gussetProfileOptionID'),
  gussetProfileOption: link('gussetProfileOptionID', given),
  bordureProfileName: text('bordureProfileName'),
}) {
  constructor(raw?: object | string | null, rootName = 'bordure') {
    super(raw, rootName);
  }

  /** The wrapped sides, in the order "左右上下"; the number 0 when none was chosen. */
  get wrappingPosition(): string | number {
    return (this.data.wrappingPosition as string | number | undefined) ?? 0;
  }

  set wrappingPosition(value: string | number) {
    this.setProperty('wrappingPosition', value);
  }
}
