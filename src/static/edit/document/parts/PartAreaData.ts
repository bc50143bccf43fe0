import { link, record, text } from '@edit/framework/records/record';
import { AreaUtil } from '../graph/AreaUtil';
import { PartData } from './PartData';

/** A part that owns one area of the design graph. */
export class PartAreaData extends record(PartData, {
  areaID: text('areaID'),
  area: link('areaID', (id) => AreaUtil.retrieveData(id)),
}) {}
