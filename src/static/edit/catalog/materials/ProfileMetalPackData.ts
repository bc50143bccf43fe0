import { ProfileType } from '@edit/codes/ProfileType';
import { ResourceCode } from '@edit/codes/ResourceCode';
import { num, record, text } from '@edit/framework/records/record';
import { DataUtil } from '@edit/framework/utils/DataUtil';
import { MetalPackItemData } from './MetalPackItemData';
import { ProfileMetalData } from './ProfileMetalData';
import { ProfileUtil } from './ProfileUtil';

/** A bundle of hardware items. It looks like its main item. */
export class ProfileMetalPackData extends record(ProfileMetalData, {
  metalMainID: text('accessories_id'),
  /** Parts remember it, to notice that their pack was changed. */
  updateTime: num('edit_time'),
}) {
  /** None when the pack lists none. */
  declare metals: readonly MetalPackItemData[] | null;

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    this.metals = DataUtil.resolveArr(null, this.data.metal_ids as object[], MetalPackItemData) ?? null;
  }

  override get code(): string {
    return ResourceCode.METAL_PACK;
  }

  override get type(): number {
    return ProfileType.ACCESS_PAK;
  }

  get metalMain(): ProfileMetalData | null {
    return ProfileUtil.retrieveMetal(this.metalMainID);
  }

  override get length(): number {
    return this.metalMain?.length ?? 0;
  }

  override get width(): number {
    return this.metalMain?.width ?? 0;
  }

  override get height(): number {
    return this.metalMain?.height ?? 0;
  }

  override get centerX(): number {
    return this.metalMain?.centerX ?? 0;
  }

  override get centerY(): number {
    return this.metalMain?.centerY ?? 0;
  }

  override get image(): string {
    return this.metalMain?.image ?? '';
  }

  override get source(): string {
    return this.metalMain?.source ?? '';
  }

  override get bitmapData(): unknown {
    return this.metalMain?.bitmapData ?? null;
  }

  override set bitmapData(_value: unknown) {}

  override get thumb(): unknown {
    return this.metalMain?.thumb ?? null;
  }

  override set thumb(_value: unknown) {}
}
