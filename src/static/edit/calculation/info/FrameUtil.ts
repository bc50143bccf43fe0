import type { TemplateFrameData } from '@edit/catalog/templates/TemplateFrameData';
import type { TemplatePartData } from '@edit/catalog/templates/TemplatePartData';
import type { AreaData } from '@edit/document/graph/AreaData';
import type { PartCornerData } from '@edit/document/parts/PartCornerData';
import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import type { PartSectionFrameData } from '@edit/document/parts/PartSectionFrameData';
import { OpenPlan } from '@edit/document/plan/OpenPlan';
import { PartUtil } from '@edit/document/registry/PartUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import { AreaUtil } from '../graph/AreaUtil';

/** Makes frames and answers what concerns a whole one. */
export class FrameUtil extends NoInstance {
  /**
   * A frame from its template. One of a free shape gets its bars once for each side.
   * @param numEdges sides of a free shape
   */
  static createData(template: TemplateFrameData, deep = true, numEdges = 4): PartFrameData {
    const { shape } = template;
    const frame = PartUtil.construct(template.code, template.generatePartRaw()) as PartFrameData;
    if (shape === 'free') frame.numEdges = numEdges;
    if (!deep) return frame;
    const bars = (template.children ?? []).filter((child) => PartUtil.SECTIONS.has(child.code));
    const others = (template.children ?? []).filter((child) => !bars.includes(child));
    const add = (child: TemplatePartData, position?: string): void => {
      const part = PartUtil.createData(child, true, numEdges) as PartSectionFrameData;
      if (position) part.position = position;
      part.parent = frame;
    };
    const perSide = shape === 'free' ? bars : shape === 'drawblack' ? bars.slice(0, 1) : [];
    if (perSide.length) for (const bar of perSide) for (let i = 0; i < numEdges; i++) add(bar, `K_${i}`);
    else for (const bar of bars) add(bar);
    for (const child of others) add(child);
    return frame;
  }

  /** The depth of the deepest frame bar, in mm. */
  static calculateThickness(frame: PartFrameData): number {
    return Math.max(0, ...PartUtil.retrieveFrameInFrame(frame).map((bar) => bar.profile?.bounds.height ?? 0));
  }

  /**
   * From the floor to the frame's foot, in mm.
   * @param view the floor as it is drawn, which keeps a high sill short
   */
  static calculateFrameSillHeight(frame: PartFrameData, view = false): number {
    const plan = frame.home?.plan ?? OpenPlan.data;
    const bounds = frame.area?.bounds;
    if (!plan || !bounds) return 0;
    const { bottom, realBottom } = plan.frameWall;
    const foot = plan.coords === 'a3d' ? plan.offsetZ - bounds.top : bounds.bottom;
    return (view ? bottom : realBottom) - foot;
  }

  static hasIndex3(frame: PartFrameData): boolean {
    return PartUtil.retrieveFrameInFrame(frame).some((bar) => bar.position === 'K_3');
  }

  /** Whether the area, or any area inside it, is no rectangle. */
  static checkSpecialFrame(area: AreaData): boolean {
    return !AreaUtil.isRectangle(area) || (area.children ?? []).some((child) => FrameUtil.checkSpecialFrame(child));
  }

  /**
   * The frame's area with the corner posts that belong to it, in m².
   * @param accurate by the frame's outline, not by its bounding box
   */
  static calculageAcreage(frame: PartFrameData, accurate = false): number {
    const { rigupLeft, rigupRight, rigupTop, rigupBottom } = frame;
    const attached = [rigupLeft, rigupRight, rigupTop, rigupBottom]
      .filter((part) => (part as PartCornerData | null)?.belong === frame)
      .reduce((sum, part) => sum + MathUtil.float((part as PartCornerData).acreage, 4), 0);
    return MathUtil.float((accurate ? frame.accurateAcreage : frame.acreage) + attached, 4);
  }
}
