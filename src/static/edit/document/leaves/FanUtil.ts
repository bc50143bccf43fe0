import type { TemplateFanData } from '@edit/catalog/templates/TemplateFanData';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { MathUtil } from '@edit/geometry/MathUtil';
import { PartUtil } from '../parts/PartUtil';
import { planOf } from '../profiles/inPlan';
import { ShapeUtil } from '../profiles/ShapeUtil';
import type { PartFanData } from './PartFanData';

/** Sashes lose this much of their opacity for each one in front of them, down to the least. */
const FADE = 0.2;
const FAINTEST = 0.4;

/** Makes sashes and answers what concerns a whole one. */
export class FanUtil extends NoInstance {
  /** @param numEdges sides of a free shape, which gets its bars and hardware once for each of them */
  static createData(template: TemplateFanData, deep = true, numEdges = 4): PartFanData {
    const fan = PartUtil.construct(PartCode.FAN, template.generatePartRaw());
    const free = template.shape === 'free';
    const children = (deep && template.children) || [];
    PartUtil.createChildren(fan, children, numEdges, 'S', (child) => free && !PartUtil.AREA_PARTS.has(child.code));
    return fan;
  }

  /** Opacity in the drawing: sashes on rear tracks shine through. */
  static getAlpha(fan: PartFanData): number {
    const { leaf, split, track } = fan;
    if (!leaf || track <= 1) return 1;
    return Math.max(FAINTEST, 1 - FADE * PartUtil.retrieveFansByLeaf(leaf, split).indexOf(fan));
  }

  /** Of the calculated fill, or before that of the opening, in mm. */
  static calculateFanWidth(fan: PartFanData): number {
    const sides = PartUtil.retrieveFillInFan(fan)?.layout.fillShape?.sections;
    return sides ? ShapeUtil.calcLineRect(sides).width : (fan.area?.bounds.width ?? 0);
  }

  /** A sash that stands on the foot of its frame, without a frame bar below it, gives way to the frame's hanging feet. */
  static calculateHeightWithFeet(fan: PartFanData, height: number): number {
    const { area, frame } = fan;
    const feet = Number(frame?.hangingFeet?.height ?? 0);
    const whole = frame?.area;
    const bottom = area?.edges[3];
    if (!feet || !whole || !bottom) return height;
    const foot = planOf(fan)?.coords === 'a3d' ? 'top' : 'bottom';
    if (!MathUtil.equal(area.bounds[foot], whole.bounds[foot], DesignConsts.ACCURACY)) return height;
    return bottom.superEdge.parts.some((part) => isPart(part, PartCode.SECTION_FRAME)) ? height : height - feet;
  }
}
