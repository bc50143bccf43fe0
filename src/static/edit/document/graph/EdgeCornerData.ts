import { num, record } from '@edit/framework/records/record';
import { EdgeSimpleData } from './EdgeSimpleData';

/** An edge that turns by an angle. No edge code stands for it: stored edges never load as this. */
export class EdgeCornerData extends record(EdgeSimpleData, { turnAngle: num('turnAngle') }) {}
