import { EdgeCode } from '@edit/codes/EdgeCode';
import { BaseData } from '@edit/framework/records/BaseData';
import { flag, num, record } from '@edit/framework/records/record';

/** One side of a frame design. */
export class PositionData extends record(BaseData, {
  index: num('index'),
  /** An EdgeCode: what the side becomes where it may be an arc. */
  edgeCode: num('type', EdgeCode.LINE),
  enableArc: flag('enable_spe'),
}) {}
