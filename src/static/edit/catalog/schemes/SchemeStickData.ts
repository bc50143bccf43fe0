import { SchemeType } from '@edit/codes/SchemeType';
import { num, record, text } from '@edit/framework/records/record';
import { SchemePartData } from './SchemePartData';

/** Design of a mullion. */
export class SchemeStickData extends record(SchemePartData, {
  index: num('index'),
  label: text('stick_name'),
  image: text('stick_img'),
  plateID: text('tframe_code'),
  /** A StickShape. */
  shape: text('shape'),
}) {
  static override readonly interfaces: readonly string[] = ['IPlate'];

  override get code(): string {
    return SchemeType.STICK;
  }

  /** Mullions have none, but formulas ask every scheme for its number. */
  override get number(): string {
    return '';
  }
}
