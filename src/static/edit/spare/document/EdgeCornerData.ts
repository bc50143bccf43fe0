import { EdgeSimpleData } from '@edit/document/graph/EdgeSimpleData';
import { num, record } from '@edit/framework/records/record';

/** An edge that turns by an angle. No edge code stands for it: stored edges never load as this. */
export class EdgeCornerData extends record(EdgeSimpleData, { turnAngle: num('turnAngle') }) {}
