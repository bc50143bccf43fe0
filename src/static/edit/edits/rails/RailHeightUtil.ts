import { RailPlaceUtil } from '@edit/calculation/follow/RailPlaceUtil';
import { FanType } from '@edit/codes/FanType';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { FillRail } from '@edit/document/rails/FillRail';
import { NoInstance } from '@edit/framework/core/NoInstance';

/** Fixed and opening glass are one class, meshes take no rails. */
const CLASSES: readonly (readonly number[])[] = [[FanType.GLASS, FanType.BRIGHT], [FanType.YARN]];

/** Heights of the stacked fills of a sash as it is now, in mm. The last calculation may have known another one. */
export class RailHeightUtil extends NoInstance {
  /** Of all together. */
  static heightOf(fan: PartFanData): number {
    return RailPlaceUtil.bounds(fan).height;
  }

  static get({ fan, percentHeight }: FillRail): number {
    return fan ? RailHeightUtil.heightOf(fan) * percentHeight : 0;
  }

  static set(rail: FillRail, fan: PartFanData, height: number): void {
    const whole = RailHeightUtil.heightOf(fan);
    rail.percentHeight = whole ? height / whole : 0;
    rail.realHeight = height;
  }

  /** The sashes of a leaf whose fills are divided alike, by track and place. */
  static retrieveFans(leaf: PartLeafData, type: number): PartFanData[] {
    const types = CLASSES.find((each) => each.includes(type)) ?? [];
    const fans = PartUtil.retrieveFansByLeaf(leaf).filter((fan) => types.includes(fan.type));
    return fans.sort((a, b) => a.track - b.track || a.split - b.split);
  }
}
