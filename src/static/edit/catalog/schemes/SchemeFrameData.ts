import { SchemeType } from '@edit/codes/SchemeType';
import { num, record, text } from '@edit/framework/records/record';
import { SchemePartData } from './SchemePartData';

/** Design of an outer frame. */
export class SchemeFrameData extends record(SchemePartData, {
  index: num('index'),
  label: text('frame_name'),
  image: text('frame_img'),
  number: text('frame_code'),
  /** Plates are equal across the products of a series: a product switch keeps designs by them. */
  plateID: text('tframe_code'),
  shape: text('shape'),
  numEdges: num('num_edges'),
  price: num('price', 0),
  Custom_frame_thickness: num('Custom_frame_thickness', 0),
}) {
  static override readonly interfaces: readonly string[] = ['IPlate'];

  override get code(): string {
    return SchemeType.FRAME;
  }
}
