import { num, record, text } from '@edit/framework/records/record';
import { ProfileFillData } from './ProfileFillData';

/** Glass: one pane of a make-up. */
export class ProfileGlassData extends record(ProfileFillData, {
  materialType: num('basic_boli_id'),
  materialTypeName: text('basic_boli_typename'),
  maxAcreage: num('max_area', 0.95),
  // The 3D material.
  lucency: num('lucency', 0.95),
  reflect: num('reflect', 0.06),
  colorDepth: num('color_depth', 1),
  price: num('price', 0),
  memo: text('comment'),
}) {
  override toPreview(): object {
    const { lucency, materialType: type, materialTypeName: typeName } = this;
    return { ...super.toPreview(), lucency, type, typeName };
  }
}
