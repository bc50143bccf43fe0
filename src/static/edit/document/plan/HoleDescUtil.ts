import { GlassHoleType } from '@edit/codes/GlassHoleType';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { PartGlassHoleData } from '../fills/PartGlassHoleData';

const { FRAME_LEFT_TOP, FRAME_RIGHT_TOP, FRAME_LEFT_BOTTOM, FRAME_RIGHT_BOTTOM } = GlassHoleType;
const { GLASS_LEFT_TOP, GLASS_RIGHT_TOP, GLASS_LEFT_BOTTOM, GLASS_RIGHT_BOTTOM } = GlassHoleType;

type Words = Readonly<Record<string, string>>;

/** Puts the holes of a glass into words, as they are printed on orders. */
export class HoleDescUtil extends NoInstance {
  /** Corners by the position of the hole. */
  static readonly HOLE_DIC: Words = {
    [FRAME_LEFT_TOP]: '左上角',
    [GLASS_LEFT_TOP]: '左上角',
    [FRAME_RIGHT_TOP]: '右上角',
    [GLASS_RIGHT_TOP]: '右上角',
    [FRAME_LEFT_BOTTOM]: '左下角',
    [GLASS_LEFT_BOTTOM]: '左下角',
    [FRAME_RIGHT_BOTTOM]: '右下角',
    [GLASS_RIGHT_BOTTOM]: '右下角',
  };
  /** The sides that it is measured from: left or right, ... */
  static readonly LR_DIC: Words = {
    [FRAME_LEFT_TOP]: '左',
    [GLASS_LEFT_TOP]: '左',
    [FRAME_RIGHT_TOP]: '右',
    [GLASS_RIGHT_TOP]: '右',
    [FRAME_LEFT_BOTTOM]: '左',
    [GLASS_LEFT_BOTTOM]: '左',
    [FRAME_RIGHT_BOTTOM]: '右',
    [GLASS_RIGHT_BOTTOM]: '右',
  };
  /** ... top or bottom. */
  static readonly TB_DIC: Words = {
    [FRAME_LEFT_TOP]: '上',
    [GLASS_LEFT_TOP]: '上',
    [FRAME_RIGHT_TOP]: '上',
    [GLASS_RIGHT_TOP]: '上',
    [FRAME_LEFT_BOTTOM]: '下',
    [GLASS_LEFT_BOTTOM]: '下',
    [FRAME_RIGHT_BOTTOM]: '下',
    [GLASS_RIGHT_BOTTOM]: '下',
  };

  /** @param number of the hole among those of its glass, from 1 */
  static exportDesc(hole: PartGlassHoleData, number = 0): string {
    const { type, position, r, width, height, offRealH, offRealV } = hole;
    const mm = (value: number): number => MathUtil.float(value, 2);
    const round = type === 0;
    // Print templates search the texts for these very words, the one comma of another kind included.
    const size = round ? `圆形，半径：${mm(r)}` : `方形，宽：${mm(width)}, 高：${mm(height)}`;
    const place = round ? '圆心' : HoleDescUtil.HOLE_DIC[position];
    const across = `距${HoleDescUtil.LR_DIC[position]}：${mm(offRealH)}`;
    return `孔${number}，${size}${place}${across}，距${HoleDescUtil.TB_DIC[position]}：${mm(offRealV)}`;
  }
}
