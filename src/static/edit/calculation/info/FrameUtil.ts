import type { SchemeFrameData } from '@edit/catalog/resources/SchemeFrameData';
import type { TemplateFrameData } from '@edit/catalog/templates/TemplateFrameData';
import type { TemplatePartData } from '@edit/catalog/templates/TemplatePartData';
import type { AreaData } from '@edit/document/graph/AreaData';
import type { PartCornerData } from '@edit/document/parts/PartCornerData';
import type { PartFrameData } from '@edit/document/parts/PartFrameData';
import { OpenPlan } from '@edit/document/plan/OpenPlan';
import { PartUtil } from '@edit/document/registry/PartUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { Shape2D } from '@edit/geometry/plane/Shape2D';
import { ShapeSectionUtil } from '@edit/geometry/plane/ShapeSectionUtil';
import { AreaUtil } from '../graph/AreaUtil';

/** How far sides may be off level or upright, in mm. */
const UPRIGHT = 0.6;

/** Makes frames and answers what concerns a whole one. */
export class FrameUtil extends NoInstance {
  /** @param numEdges sides of a free shape, which gets its bars once for each of them */
  static createData(template: TemplateFrameData, deep = true, numEdges = 4): PartFrameData {
    const frame = PartUtil.construct(template.code, template.generatePartRaw()) as PartFrameData;
    const free = template.shape === 'free';
    const black = template.shape === 'drawblack';
    if (free) frame.numEdges = numEdges;
    const children = (deep && template.children) || [];
    const perSide = (child: TemplatePartData): boolean => (free || black) && !PartUtil.AREA_PARTS.has(child.code);
    PartUtil.createChildren(frame, black ? children.slice(0, 1) : children, numEdges, 'K', perSide);
    return frame;
  }

  /** The first design that a drawn outline fits, arcs where it has arcs; else the first that takes any outline. */
  static findAppropriateScheme(outline: Shape2D, schemes: readonly SchemeFrameData[]): SchemeFrameData | null {
    const { numVertices, sections } = outline;
    const fits = ({ numEdges, part }: SchemeFrameData): boolean =>
      numEdges === numVertices &&
      sections.every(
        (section, i) => !ShapeSectionUtil.isArc(section) || (part as TemplateFrameData).positions[i]?.enableArc,
      );
    return schemes.find(fits) ?? schemes.find((scheme) => scheme.part?.shape === 'free') ?? null;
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

  /** 3 under an elevation arc, else 1 with an arc for a side, 2 with a slanted side, 0 for upright rectangles alone. */
  static getAreaShape(area: AreaData): 0 | 1 | 2 | 3 {
    if (area.frame?.arcInfo) return 3;
    const areas = withDescendants(area);
    if (areas.some((each) => each.hasCurve)) return 1;
    return areas.some((each) => !each.numChildren && !isUpright(each)) ? 2 : 0;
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

function withDescendants(area: AreaData): AreaData[] {
  return [area, ...(area.children ?? []).flatMap(withDescendants)];
}

/** Four corners in one upright rectangle, with room for drawings that aren't exact. */
function isUpright({ vertexes }: AreaData): boolean {
  const [a, b, c, d] = vertexes;
  if (vertexes.length !== 4 || !a || !b || !c || !d) return false;
  const near = (p: number, q: number): boolean => Math.abs(p - q) < UPRIGHT;
  return near(a.x, b.x) && near(b.y, c.y) && near(c.x, d.x) && near(d.y, a.y);
}
