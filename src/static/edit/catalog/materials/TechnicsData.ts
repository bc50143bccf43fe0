import { flag, num, record, text } from '@edit/framework/records/record';
import { ProfileFillData } from './ProfileFillData';

/** How a glass make-up is processed. The one numbered "000" stands for nothing. */
export class TechnicsData extends record(ProfileFillData, {
  label: text('technics_name'),
  source: text('technics_img'),
  basicType: text('btype_id'),
  basicTypeName: text('basic_boli_typename'),
  // The 3D material.
  lucency: num('lucency', 1),
  reflect: flag('reflect'),
  memo: text('comment'),
  price: num('price', 0),
}) {
  override toPreview(): object | null {
    if (this.number === '000') return null;
    const { id, reflect, source, lucency, basicType } = this;
    return { id, reflect, source, lucency, basicType };
  }
}
