import type { PartFanData } from '@edit/document/leaves/PartFanData';
import { ShapeUtil } from '@edit/document/profiles/ShapeUtil';
import type { FillRail } from '@edit/document/rails/FillRail';
import { RailUtil } from '@edit/document/rails/RailUtil';
import type { StrutRail } from '@edit/document/rails/StrutRail';
import { StickFanUtil } from '@edit/document/sashBars/StickFanUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { FillLayoutUtil } from '../layout/FillLayoutUtil';

const HALF_STRUT = DesignConsts.THICKNESS_SECTION_STICK_FAN / 2;

/** Where rails divide a sash on the sketch, in mm: at the heights that they are made at. */
export class RailPlaceUtil extends NoInstance {
  /** What they divide: the fill as it is cut. */
  static bounds(fan: PartFanData): Rectangle {
    return ownPlace(fan, FillLayoutUtil.retrieveRoom(fan));
  }

  /** The sash, or what is seen between its bars. */
  static drawn(fan: PartFanData, inner = false): Rectangle {
    return ownPlace(fan, ShapeUtil.calcRect(ShapeUtil.getShapePointsFan(fan, inner)));
  }

  /** The band that a strut is drawn as, centred on the top of its fill. */
  static getShapeRectRailStrut({ fan, index }: StrutRail): Rectangle | null {
    if (!fan?.area) return null;
    const { x, width } = RailPlaceUtil.drawn(fan, true);
    return new Rectangle(x, topOf(fan, index) - HALF_STRUT, width, 2 * HALF_STRUT);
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
    if (!fan?.area) return null;
    const inner = RailPlaceUtil.drawn(fan, true);
    let low = topOf(fan, index - 1);
    let high = topOf(fan, index);
    if (!exact) {
      low = index === 1 ? inner.bottom : low - HALF_STRUT;
      high = index === fan.fillRails?.length ? inner.top : high + HALF_STRUT;
    }
    const { x, width } = full ? RailPlaceUtil.drawn(fan) : inner;
    return new Rectangle(x, high, width, low - high);
  }
}

/** The middle of the strut above so many fills. */
function topOf(fan: PartFanData, count: number): number {
  const { bottom, height } = RailPlaceUtil.bounds(fan);
  return bottom - height * RailUtil.shareBelow(fan, count);
}

/** While its leaf is taken apart, a sash has coordinates of its own. */
const ownPlace = (fan: PartFanData, bounds: Rectangle): Rectangle =>
  fan.offsetInStickFan ? StickFanUtil.pointG2L(bounds, fan) : bounds;
