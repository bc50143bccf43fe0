import { PartCode } from '@edit/codes/PartCode';
import { MathUtil } from '@edit/geometry/MathUtil';
import { type DesignModel, listOf } from './ModelPart';

/**
 * Which way a design is seen from the room, as a turn about the upright axis: that of its frames in the middle, wide ones
 * counting for more. A bay would else turn one of its sides to the viewer.
 */
export function facingOf({ parts }: DesignModel): number {
  let [across, along] = [0, 0];
  for (const { code, contour, layout } of listOf(parts)) {
    if (code !== PartCode.FRAME) continue;
    const turn = MathUtil.angleToRadian(layout?.rotationZ ?? 0);
    const length = contour?.length ?? 0;
    across += length * Math.sin(turn);
    along += length * Math.cos(turn);
  }
  return Math.atan2(across, along);
}
