import type { SchemeRailData } from '@edit/catalog/schemes/SchemeRailData';
import { FanType } from '@edit/codes/FanType';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import type { PartFanData } from '../leaves/PartFanData';
import { ShapeUtil } from '../profiles/ShapeUtil';
import { StickFanUtil } from '../sashBars/StickFanUtil';
import type { FillRail } from './FillRail';
import type { StrutRail } from './StrutRail';

const HALF_STRUT = DesignConsts.THICKNESS_SECTION_STICK_FAN / 2;

/** The glazing rails that divide a sash into stacked fills, counted from its foot. In mm, y downward. */
export class RailUtil extends NoInstance {
  static retrieveData(id: string): SchemeRailData | null {
    return DWConfig.instance.scheme.rails.get(id) ?? null;
  }

  /** The band that a strut is drawn as, centred on the top of its fill. */
  static getShapeRectRailStrut({ fan, index }: StrutRail): Rectangle | null {
    const bounds = fan && boundsOf(fan);
    if (!bounds) return null;
    const { inner, outer } = bounds;
    const y = outer.bottom - outer.height * shareBelow(fan, index);
    return new Rectangle(inner.x, y - HALF_STRUT, inner.width, 2 * HALF_STRUT);
  }

  /**
   * The band of one fill between the struts.
   * @param options.exact from the middle of one strut to the middle of the next
   * @param options.full across the whole sash, its bars included
   */
  static getShapeRectRailFill(
    { fan, index }: FillRail,
    { exact = false, full = false }: { exact?: boolean; full?: boolean } = {},
  ): Rectangle | null {
    const bounds = fan && boundsOf(fan);
    if (!bounds) return null;
    const { inner, outer } = bounds;
    let low = outer.bottom - outer.height * shareBelow(fan, index - 1);
    let high = outer.bottom - outer.height * shareBelow(fan, index);
    if (!exact) {
      low = index === 1 ? inner.bottom : low - HALF_STRUT;
      high = index === fan.fillRails?.length ? inner.top : high + HALF_STRUT;
    }
    const { x, width } = full ? outer : inner;
    return new Rectangle(x, high, width, low - high);
  }

  /** Mullions inside a sash divide its fill in another way. */
  static addable(fan: PartFanData): boolean {
    return fan.type !== FanType.GAUZE && !fan.strutRails?.length && !fan.areaStickFan?.splits.length;
  }

  static changable(_fan: PartFanData | null, value: unknown): boolean {
    return value != null && value !== '' && !Number.isNaN(Number(value));
  }
}

/** Share of the sash's height that the first fills take. */
const shareBelow = (fan: PartFanData, count: number): number =>
  (fan.fillRails ?? []).slice(0, count).reduce((sum, rail) => sum + rail.percentHeight, 0);

/** The inside of the sash, and its outside. */
function boundsOf(fan: PartFanData): { inner: Rectangle; outer: Rectangle } | null {
  const [inner, outer] = [true, false].map((inside) => {
    const points = ShapeUtil.getShapePointsFan(fan, inside);
    if (!points?.length) return null;
    return ShapeUtil.calcRect(fan.offsetInStickFan ? StickFanUtil.pointsG2L(points, fan) : points);
  });
  return inner && outer ? { inner, outer } : null;
}
