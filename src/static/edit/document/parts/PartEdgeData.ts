import { link, record, text } from '@edit/framework/records/record';
import { EdgeUtil } from '../graph/EdgeUtil';
import { PartData } from './PartData';

/** A part that lies on one edge of the design graph. */
export class PartEdgeData extends record(PartData, {
  edgeID: text('edgeID'),
  edge: link('edgeID', (id) => EdgeUtil.retrieveData(id)),
}) {}
