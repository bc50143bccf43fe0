import { flag, num, record, text } from '@edit/framework/records/record';
import type { PartFrameData } from '../frames/PartFrameData';
import { SerialData } from '../graph/SerialData';

/** A label at the corner of a frame: its angle, or that another frame is joined here. In mm on the sketch. */
export class FrameAngleBaleData extends record(SerialData, {
  type: text('type'),
  /** Marks a joint. */
  rigup: flag('rigup'),
  label: text('label'),
  x: num('x', 0),
  y: num('y', 0),
  visible: flag('visible', true),
  /** Of a joint: the axis it runs along and its length, such as "y,1500". */
  sumAxis: text('sumAxis'),
}) {
  declare selected: boolean;
  /** The frame it belongs to. */
  declare part: PartFrameData | null;
  declare view: object | null;

  constructor(raw?: object | string | null) {
    super(raw, 'anguleBale');
  }

  protected override __initProp(): void {
    super.__initProp();
    this.selected ??= false;
    this.part ??= null;
    this.view ??= null;
  }

  /** Tells selection and menus what the label is. */
  get code(): string {
    return 'anguleBale';
  }
}
