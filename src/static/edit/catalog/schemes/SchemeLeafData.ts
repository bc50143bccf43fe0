import { SchemeType } from '@edit/codes/SchemeType';
import { flag, link, num, record, text } from '@edit/framework/records/record';
import { SchemePartData } from './SchemePartData';
import { SchemeUtil } from './SchemeUtil';

/** Design of what fills a frame opening: its sashes with their fills and hardware. */
export class SchemeLeafData extends record(SchemePartData, {
  /** Place in the product's list of its category, from 1. */
  index: num('index'),
  label: text('leafall_name'),
  image: text('leafall_img'),
  number: text('leafall_code'),
  plateID: text('tleafall_id'),
  shape: text('shape'),
  openPosition: text('open_position'),
  numEdges: num('num_edges', 4),
  price: num('price', 0),
  /** A LeafCategory. */
  category: text('leafall_type'),
  hasTransfer: flag('have_conver'),
  transferID: text('conver_id'),
  transfer: link('conver_id', (id) => SchemeUtil.retrieveData(id, SchemeType.TRANSFER)),
  /** Written beside the leaf in the plan view. */
  planeRemark: text('plane_remark'),
}) {
  static override readonly interfaces: readonly string[] = ['IPlate'];

  override get code(): string {
    return SchemeType.LEAF;
  }
}
