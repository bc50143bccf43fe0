import { SchemeType } from '@edit/codes/SchemeType';
import { num, record, text, toggle } from '@edit/framework/records/record';
import { SchemePartData } from './SchemePartData';

/** Design of a mullion inside a sash. */
export class SchemeStickFanData extends record(SchemePartData, {
  index: num('index'),
  label: text('mullion_name'),
  image: text('mullion_img'),
  number: text('mullion_code'),
  /** The main bars are cut too where it cuts the sash's. */
  interrupt: toggle('is_horizontal'),
  shape: text('shape'),
  price: num('price', 0),
}) {
  override get code(): string {
    return SchemeType.STICK_FAN;
  }
}
