import { SchemeType } from '@edit/codes/SchemeType';
import { num, record, text } from '@edit/framework/records/record';
import { SchemePartData } from './SchemePartData';

/** Design of a transfer frame. It has no main template, but one for each use by a leaf. */
export class SchemeTransferData extends record(SchemePartData, {
  index: num('index'),
  label: text('transfer_name'),
  image: text('transfer_img'),
  track: num('track', 1),
  numEdges: num('num_edges', 4),
}) {
  override get code(): string {
    return SchemeType.TRANSFER;
  }

  override get number(): string {
    return '';
  }
}
