import { ResourceCode } from '@edit/codes/ResourceCode';
import { num, record, text, toggle } from '@edit/framework/records/record';
import { ProfileData } from './ProfileData';

/** A hardware item. Lengths in mm. */
export class ProfileMetalData extends record(ProfileData, {
  label: text('name'),
  /** Machining is exported for items that have one. */
  discern: text('discernCode'),
  unit: text('unitname'),
  price: text('price'),
  univalent: num('price'),
  // The model's size and where its centre lies.
  length: num('model_l', 0),
  width: num('model_w', 0),
  height: num('model_h', 0),
  centerX: num('offset_x', 0),
  centerY: num('offset_y', 0),
  metalColor: text('color'),
  /** It needs a hole in the glass. */
  glassHoleOpen: toggle('is_boli_hold'),
  glassHoleOffset: num('boli_hold_offset', 0),
  holeImgLeft: text('left_hold_img'),
  holeImgRight: text('right_hold_img'),
}) {
  declare bitmapBytes: unknown;
  declare private pictures: { bitmapData: unknown; thumb: unknown };

  protected override __initProp(): void {
    super.__initProp();
    this.bitmapBytes ??= null;
    this.pictures ??= { bitmapData: null, thumb: null };
  }

  override get code(): string {
    return ResourceCode.METAL;
  }

  override get image(): string {
    return this.getProperty('materiel_img') as string;
  }

  /** Id of the 3D model. */
  override get source(): string {
    return this.getProperty('model_z_id') as string;
  }

  /** The loaded picture. */
  get bitmapData(): unknown {
    return this.pictures.bitmapData;
  }

  set bitmapData(value: unknown) {
    this.pictures.bitmapData = value;
  }

  get thumb(): unknown {
    return this.pictures.thumb;
  }

  set thumb(value: unknown) {
    this.pictures.thumb = value;
  }
}
