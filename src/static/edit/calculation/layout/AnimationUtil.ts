import { FanOpenMode } from '@edit/codes/FanOpenMode';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';

/** How a sash turns when it opens in the 3D preview. */
export interface Animation {
  /** In degrees. */
  rotateAngle: number;
  /** The hinge: upright along z, level along x, through a point in layout coordinates. */
  rotateAxis: { axis: 'x' | 'z'; x: number; y: number; z: number };
}

const {
  OPEN_LEFT_IN,
  OPEN_LEFT_OUT,
  OPEN_RIGHT_IN,
  OPEN_RIGHT_OUT,
  OPEN_UP_IN,
  OPEN_UP_OUT,
  OPEN_DOWN_IN,
  OPEN_DOWN_OUT,
} = FanOpenMode;

/** Sides of a sash. */
const LEFT = 0;
const TOP = 1;
const RIGHT = 2;
const BOTTOM = 3;

const SIDE_HUNG: readonly number[] = [OPEN_LEFT_IN, OPEN_LEFT_OUT, OPEN_RIGHT_IN, OPEN_RIGHT_OUT];
const TOP_OR_BOTTOM_HUNG: readonly number[] = [OPEN_UP_IN, OPEN_UP_OUT, OPEN_DOWN_IN, OPEN_DOWN_OUT];
const INWARD: readonly number[] = [OPEN_LEFT_IN, OPEN_RIGHT_IN, OPEN_UP_IN, OPEN_DOWN_IN];
/** Modes that turn clockwise about their axis. */
const NEGATIVE: readonly number[] = [OPEN_LEFT_IN, OPEN_RIGHT_OUT, OPEN_UP_IN, OPEN_DOWN_OUT];

/** Sashes that open two ways: sideways, and about their top or bottom. */
const BOTH_WAYS: Readonly<Record<number, readonly [number, number]>> = {
  [FanOpenMode.OPEN_LEFT_UP_IN]: [OPEN_LEFT_IN, OPEN_UP_IN],
  [FanOpenMode.OPEN_LEFT_UP_OUT]: [OPEN_LEFT_OUT, OPEN_UP_OUT],
  [FanOpenMode.OPEN_RIGHT_UP_IN]: [OPEN_RIGHT_IN, OPEN_UP_IN],
  [FanOpenMode.OPEN_RIGHT_UP_OUT]: [OPEN_RIGHT_OUT, OPEN_UP_OUT],
  [FanOpenMode.OPEN_LEFT_DOWN_IN]: [OPEN_LEFT_IN, OPEN_DOWN_IN],
  [FanOpenMode.OPEN_LEFT_DOWN_OUT]: [OPEN_LEFT_OUT, OPEN_DOWN_OUT],
  [FanOpenMode.OPEN_RIGHT_DOWN_IN]: [OPEN_RIGHT_IN, OPEN_DOWN_IN],
  [FanOpenMode.OPEN_RIGHT_DOWN_OUT]: [OPEN_RIGHT_OUT, OPEN_DOWN_OUT],
};

/** Describes how opening sashes move. */
export class AnimationUtil extends NoInstance {
  /** None for sashes that stay shut, slide, fold or are pushed out. */
  static retrieveAnimation(fan: PartFanData): Animation | [Animation, Animation] | null {
    const { actionMode } = fan;
    if (SIDE_HUNG.includes(actionMode)) return AnimationUtil.createLR(fan, actionMode);
    if (TOP_OR_BOTTOM_HUNG.includes(actionMode)) return AnimationUtil.createTB(fan, actionMode);
    const both = BOTH_WAYS[actionMode];
    return both ? [AnimationUtil.createLR(fan, both[0]), AnimationUtil.createTB(fan, both[1])] : null;
  }

  /** About the left or right bar. */
  static createLR(fan: PartFanData, mode: number, angle = 60): Animation {
    const left = mode === OPEN_LEFT_IN || mode === OPEN_LEFT_OUT;
    const side = left ? LEFT : RIGHT;
    const hinge = hingeOf(fan, side, mode, true);
    const at = hinge
      ? { x: hinge.x + hinge.inset * (left ? 1 : -1), y: hinge.y }
      : { x: fan.area?.edges[side]?.p1?.x ?? 0, y: 0 };
    return { rotateAngle: signed(angle, mode), rotateAxis: { axis: 'z', ...at, z: 0 } };
  }

  /** About the top or bottom bar. */
  static createTB(fan: PartFanData, mode: number, angle = 15): Animation {
    const top = mode === OPEN_UP_IN || mode === OPEN_UP_OUT;
    const side = top ? TOP : BOTTOM;
    const hinge = hingeOf(fan, side, mode, false);
    const at = hinge
      ? { y: hinge.y, z: hinge.z + hinge.inset * (top ? 1 : -1) }
      : { y: 0, z: fan.area?.edges[side]?.p1?.y ?? 0 };
    return { rotateAngle: signed(angle, mode), rotateAxis: { axis: 'x', x: 0, ...at } };
  }
}

const signed = (angle: number, mode: number): number => (NEGATIVE.includes(mode) ? -angle : angle);

/** Where the bar on the hinge side lies; y is that of its face towards which the sash opens. */
function hingeOf(
  fan: PartFanData,
  side: number,
  mode: number,
  needsProfile: boolean,
): { x: number; y: number; z: number; inset: number } | null {
  const bar = PartUtil.retrieveSectionFanByFan(fan, side, needsProfile);
  if (!bar) return null;
  const { x, y, z } = bar.layout;
  const { left, top, bottom } = PartUtil.retrieveSectionsBounds(bar);
  return { x, y: y + (INWARD.includes(mode) ? top : bottom), z, inset: left };
}
