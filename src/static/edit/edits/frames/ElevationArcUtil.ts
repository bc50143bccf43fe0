import type { ElevationArc, PartFrameData } from '@edit/document/frames/PartFrameData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { ArcMathUtil } from '@edit/geometry/ArcMathUtil';

/** Halvings after which a double can't be divided any further. */
const HALVINGS = 60;

/** The arc of a frame that is bent along its width. */
export class ElevationArcUtil extends NoInstance {
  /**
   * The arc that was measured on site, if any. Sites may send no more than its chord.
   * @param width of the unrolled frame, in mm
   */
  static measured(width: number): ElevationArc | null {
    const [site] = (DWConfig.instance.yun.projectInfo ?? []) as { arcInfo?: Partial<ElevationArc> | null }[];
    return site?.arcInfo ? ElevationArcUtil.complete(site.arcInfo, width) : null;
  }

  /**
   * The arc once the frame has another width. It keeps its height, as far as a semicircle has room for it.
   * @param arcLength of the unrolled frame, in mm
   * @param fixedRadius that every arc of the plan has to have; 0 for none
   */
  static stretch({ chordHeight }: ElevationArc, arcLength: number, fixedRadius = 0): ElevationArc | null {
    if (fixedRadius > 0) return ArcMathUtil.calcArc3(arcLength, fixedRadius);
    const height = Math.min(chordHeight, arcLength / Math.PI);
    return height > 0 ? ArcMathUtil.calcArc1(arcLength, height) : null;
  }

  /**
   * What a frame of a width is offered: the arc that it has, as far as a semicircle has room for it.
   * @param fixedRadius that every arc of the plan has to have; 0 for none
   */
  static offer({ arcInfo, width }: PartFrameData, fixedRadius = 0): ElevationArc {
    if (fixedRadius) return ArcMathUtil.calcArc3(width, fixedRadius);
    return ArcMathUtil.calcArc1(width, Math.min(arcInfo?.chordHeight ?? width / (2 * Math.PI), width / Math.PI));
  }

  /** The arc of a chord and a height, or why there is none. */
  static fromChord(chord: number, height: number, fixedRadius = 0): ElevationArc | string {
    if (Number.isNaN(chord) || Number.isNaN(height)) return '请输入数字';
    if (!height) return '弧高不能为0';
    if (chord <= 0 || height < 0) return '请输入正确的数字';
    if (fixedRadius) return chord > 2 * fixedRadius ? '弦长不能超过直径' : ArcMathUtil.calcArc4(chord, fixedRadius);
    return height > chord / 2 ? '弧高不能超过半径' : ArcMathUtil.calcArc2(chord, height);
  }

  /** Works out what an arc record lacks. None when it describes no arc. */
  static complete(arc: Partial<ElevationArc>, width: number): ElevationArc | null {
    const [chord, height, radius, angle, length] = [
      arc.chordLength,
      arc.chordHeight,
      arc.radius,
      arc.angle,
      arc.arcLength,
    ].map((value) => (Number(value) > 0 && Number.isFinite(Number(value)) ? Number(value) : 0)) as [
      number,
      number,
      number,
      number,
      number,
    ];
    if (!chord) return null;
    if (height && radius && angle && length)
      return { arcLength: length, chordHeight: height, chordLength: chord, radius, angle };
    if (height) return ArcMathUtil.calcArc2(chord, height);
    if (radius * 2 >= chord) return ArcMathUtil.calcArc4(chord, radius);
    if (angle && angle < 2 * Math.PI) return ArcMathUtil.calcArc5(chord, angle);
    const arcLength = length || width;
    return arcLength > chord ? ArcMathUtil.calcArc5(chord, angleOf(chord / arcLength)) : null;
  }
}

/** The central angle whose chord is that share of its arc, found by halving: the share falls as the angle grows. */
function angleOf(share: number): number {
  let [low, high] = [0, 2 * Math.PI];
  for (let i = 0; i < HALVINGS; i++) {
    const angle = (low + high) / 2;
    if (Math.sin(angle / 2) / (angle / 2) > share) low = angle;
    else high = angle;
  }
  return (low + high) / 2;
}
