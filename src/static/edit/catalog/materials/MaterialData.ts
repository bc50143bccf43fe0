import { ResourceCode } from '@edit/codes/ResourceCode';
import { num, record, text } from '@edit/framework/records/record';
import { ResourceData } from './ResourceData';

/** A colour that profiles are made in. */
export class MaterialData extends record(ResourceData, {
  label: text('colorname'),
  number: text('colorcode'),
  colorType: text('color_type'),
  /** Addresses of the texture and of its normal map. */
  diffuse: text('color_img'),
  normal: text('temp_img'),
  /** In its series. */
  price: num('sys_price', 0),
  univalent: num('price', 0),
}) {
  /** The loaded textures and their bytes. */
  declare diffuseData: unknown;
  declare diffuseBytes: unknown;
  declare normalData: unknown;
  declare normalBytes: unknown;

  protected override __initProp(): void {
    super.__initProp();
    this.diffuseData ??= null;
    this.diffuseBytes ??= null;
    this.normalData ??= null;
    this.normalBytes ??= null;
  }

  override get code(): string {
    return ResourceCode.MATERIAL;
  }

  override get image(): unknown {
    return this.diffuseData;
  }

  /** Its entry in the calculated model. */
  toPreview(): object {
    return { id: this.id, diffuse: this.image, normal: this.normal };
  }
}
