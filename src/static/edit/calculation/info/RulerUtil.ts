import { PartCode } from '@edit/document/codes/PartCode';
import type { RulerData } from '@edit/document/graph/RulerData';
import type { PartCornerData } from '@edit/document/parts/PartCornerData';
import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { DWConfig } from '@edit/framework/session/DWConfig';

/** Both hardware rulers at once. */
const ALL_METAL_RULERS = 2;

/** Answers which rulers are shown and how they move. */
export class RulerUtil extends NoInstance {
  /** The axis along which a ruler is moved away from what it measures: level rulers move up and down. */
  static getRulerDirection(ruler: RulerData): 'x' | 'y' {
    const host = ruler.host as { code?: unknown } | null;
    if (host?.code === 'project') return (host as ProjectData).rulerH === ruler ? 'y' : 'x';
    if (host?.code === PartCode.CORNER) return (host as PartCornerData).edge?.direction === 'horizontal' ? 'y' : 'x';
    if (host?.code !== PartCode.FRAME) return 'x';
    const frame = host as PartFrameData;
    const { rulerHLv1, rulerStickHL, rulerStickHR, rulerComplexH, rulerLeafH } = frame;
    const level = [rulerHLv1, rulerStickHL, rulerStickHR, rulerComplexH, rulerLeafH];
    return frame.rulerHLv2 === ruler || level.some((rulers) => rulers.get(ruler.partID) === ruler) ? 'y' : 'x';
  }

  /** Whether a hardware ruler shows while the user hasn't switched it: 0 is the height above the sill, 1 above ground. */
  static getDefaultMetalRulerSetting(type: number): boolean {
    const { metalRulerMode } = DWConfig.instance;
    return metalRulerMode === type || metalRulerMode === ALL_METAL_RULERS;
  }
}
