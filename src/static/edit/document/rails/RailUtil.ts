import type { SchemeRailData } from '@edit/catalog/schemes/SchemeRailData';
import { FanType } from '@edit/codes/FanType';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { DWConfig } from '@edit/framework/session/DWConfig';
import type { PartFanData } from '../leaves/PartFanData';

/** The glazing rails that divide a sash into stacked fills, counted from its foot. */
export class RailUtil extends NoInstance {
  static retrieveData(id: string): SchemeRailData | null {
    return DWConfig.instance.scheme.rails.get(id) ?? null;
  }

  /** Share of the height of the whole fill, as it is cut, up to the middle of the strut above so many fills. */
  static shareBelow({ fillRails }: PartFanData, count: number): number {
    return (fillRails ?? []).slice(0, count).reduce((sum, rail) => sum + rail.percentHeight, 0);
  }

  /** Mullions inside a sash divide its fill in another way. */
  static addable(fan: PartFanData): boolean {
    return fan.type !== FanType.GAUZE && !fan.strutRails?.length && !fan.areaStickFan?.splits.length;
  }

  static changable(_fan: PartFanData | null, value: unknown): boolean {
    return value != null && value !== '' && !Number.isNaN(Number(value));
  }
}
