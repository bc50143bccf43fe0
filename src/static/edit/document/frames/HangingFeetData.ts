import { link, record, text } from '@edit/framework/records/record';
import { SerialData } from '../graph/SerialData';
import { OrderOptionUtil } from '../parts/OrderOptionUtil';

/** Feet that the main frame hangs above the floor by. */
export class HangingFeetData extends record(SerialData, {
  heightOptionID: text('heightOptionID'),
  /** The order option that asks for the height. */
  heightOption: link('heightOptionID', (id) => OrderOptionUtil.retrieveOption(id)),
  /** In mm. */
  height: text('height'),
}) {
  constructor(raw?: object | string | null, rootName = 'hangingFeet') {
    super(raw, rootName);
  }
}
