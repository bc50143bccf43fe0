import { ProfileType } from '@edit/codes/ProfileType';
import { ResourceCode } from '@edit/codes/ResourceCode';
import { num, record, text } from '@edit/framework/records/record';
import { MathUtil } from '@edit/geometry/MathUtil';
import { ProfileData } from './ProfileData';

/** Base of the materials that fill an opening. */
export class ProfileFillData extends record(ProfileData, {
  label: text('boliname'),
  source: text('boli_img'),
  type: num('materieltype'),
  univalent: text('price'),
}) {
  /** The loaded texture and its bytes. */
  declare diffuseData: unknown;
  declare diffuseBytes: unknown;
  declare transparentData: unknown;
  declare transparentBytes: unknown;

  protected override __initProp(): void {
    super.__initProp();
    this.diffuseData ??= null;
    this.diffuseBytes ??= null;
    this.transparentData ??= null;
    this.transparentBytes ??= null;
  }

  override get code(): string {
    return ResourceCode.FILL;
  }

  override get image(): unknown {
    return this.diffuseData;
  }

  /** In mm. */
  get thickness(): number {
    const usual = this.type === ProfileType.FILL_YARN ? 2 : 14;
    return MathUtil.float(this.getProperty('thickness', 'number', usual) as number, 2);
  }
}
