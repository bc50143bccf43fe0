import { SillConsts } from '@edit/catalog/drawings/SillConsts';
import { ColorData } from '@edit/catalog/materials/ColorData';
import type { ProfileSectionData } from '@edit/catalog/materials/ProfileSectionData';
import type { SapwoodData } from '@edit/catalog/materials/SapwoodData';
import { cloneJson } from '@edit/framework/records/cloneJson';
import type { JsonMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { PartPositionData } from '../parts/PartPositionData';

/** The sill bar under a frame. It is always made of the built-in profile, whatever it stores. */
export class PartSectionSillData extends PartPositionData {
  declare private ownColors: ColorData;

  override parse(raw?: object | string | null, replace = true): void {
    super.parse(raw, replace);
    this.ownColors = new ColorData(this.data.colors as JsonMap | undefined);
  }

  override get colors(): ColorData {
    return this.ownColors;
  }

  override get bale(): string {
    return this.getProperty('bale') as string;
  }

  override set bale(value: string) {
    this.setProperty('bale', value);
  }

  /** Also entered in the catalog, so that drawing and 3D find it like any other. */
  override get profile(): ProfileSectionData {
    if (!SillConsts.PROFILE_001) SillConsts.init();
    const profile = SillConsts.PROFILE_001!;
    if (!profile.json) profile.json = cloneJson(SillConsts.DXF_001);
    const { sections } = DWConfig.instance.profile;
    if (!sections.get(profile.id)) sections.set(profile.id, profile);
    return profile;
  }

  override set profile(_value: ProfileSectionData | null) {}

  override get sapwood(): SapwoodData {
    if (!SillConsts.SAPWOOD_001) SillConsts.init();
    const sapwood = SillConsts.SAPWOOD_001!;
    const { list } = DWConfig.instance.sapwood;
    if (!list.get(sapwood.id)) list.set(sapwood.id, sapwood);
    return sapwood;
  }

  override set sapwood(_value: SapwoodData | null) {}

  override get outlined(): boolean {
    return false;
  }
}
