import type { ProductData } from '@edit/catalog/products/ProductData';
import { ProductUtil } from '@edit/catalog/products/ProductUtil';
import type { SchemeFrameData } from '@edit/catalog/schemes/SchemeFrameData';
import type { SchemeStickData } from '@edit/catalog/schemes/SchemeStickData';
import type { TemplateFrameData } from '@edit/catalog/templates/TemplateFrameData';
import type { TemplatePartData } from '@edit/catalog/templates/TemplatePartData';
import { EdgeCode } from '@edit/codes/EdgeCode';
import { isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import type { Shape2D } from '@edit/geometry/plane/Shape2D';
import { ShapeSectionUtil } from '@edit/geometry/plane/ShapeSectionUtil';
import type { AreaData } from '../graph/AreaData';
import { AreaUtil } from '../graph/AreaUtil';
import type { EdgeData } from '../graph/EdgeData';
import { linesOf } from '../graph/kinds';
import type { PartStickData } from '../mullions/PartStickData';
import type { PartData } from '../parts/PartData';
import { PartUtil } from '../parts/PartUtil';
import { OpenPlan } from '../plan/OpenPlan';
import { ShapeLines } from '../profiles/ShapeLines';
import type { PartFrameData } from './PartFrameData';
import type { PartSectionFrameData } from './PartSectionFrameData';

/** How far sides may be off level or upright, in mm. */
const UPRIGHT = 0.6;

/** 0 of upright rectangles, 1 with arcs, 2 with slanted sides, 3 bent along its width. */
type FrameShape = 0 | 1 | 2 | 3;
type Direction = 'horizontal' | 'vertical';

/** What a frame is joined to along an axis. Corner posts know two sides only, whichever way the run goes. */
const LINKS = { x: ['rigupTop', 'rigupBottom'], y: ['rigupLeft', 'rigupRight'] } as const;

/** Makes frames and answers what concerns a whole one. */
export class FrameUtil extends NoInstance {
  // --- new frames ---

  /** @param numEdges sides of a free shape, which gets its bars once for each of them */
  static createData(template: TemplateFrameData, deep = true, numEdges = 4): PartFrameData {
    const frame = PartUtil.construct(PartCode.FRAME, template.generatePartRaw());
    const free = template.shape === 'free';
    const black = template.shape === 'drawblack';
    if (free) frame.numEdges = numEdges;
    const children = (deep && template.children) || [];
    const perSide = (child: TemplatePartData): boolean => (free || black) && !PartUtil.AREA_PARTS.has(child.code);
    PartUtil.createChildren(frame, black ? children.slice(0, 1) : children, numEdges, 'K', perSide);
    return frame;
  }

  /** The first design for an outline: with as many sides, and arcs where it has them; else one for free shapes. */
  static findAppropriateScheme(
    outline: Shape2D | AreaData,
    schemes: readonly SchemeFrameData[],
  ): SchemeFrameData | null {
    const { sections } = 'shape' in outline ? outline.shape : outline;
    const template = ({ part }: SchemeFrameData): TemplateFrameData | null => part as TemplateFrameData | null;
    const fits = (scheme: SchemeFrameData): boolean =>
      scheme.numEdges === sections.length &&
      sections.every((side, i) => !ShapeSectionUtil.isArc(side) || template(scheme)?.positions[i]?.enableArc);
    return schemes.find(fits) ?? schemes.find((scheme) => template(scheme)?.shape === 'free') ?? null;
  }

  // --- records for orders ---

  // --- what belongs to a frame ---

  /** The frame, and the mullions, leaves and sashes in it. */
  static retrievePartsInFrame(frame: PartFrameData): PartData[] {
    const parts = frame.home?.plan.partsOf(PartCode.STICK, PartCode.LEAF, PartCode.FAN) ?? [];
    return [frame, ...parts.filter((part) => part.frame === frame)];
  }

  /** The frame, and the corner posts that belong to it. */
  static retrieveCornersInFrame(frame: PartFrameData): Module[] {
    return [frame, ...PartUtil.retrieveCorners(frame.home?.plan).filter(({ belong }) => belong === frame)];
  }

  /** The frame's bars by their sides. */
  static getSections(frame: PartFrameData): PartSectionFrameData[] {
    return PartUtil.retrieveFrameInFrame(frame).sort((a, b) => a.index - b.index);
  }

  /** The lowest straight sides, without those of freely drawn frames. */
  static bottomEdges({ area, template }: PartFrameData): EdgeData[] {
    if (!area || (template as TemplateFrameData | null)?.shape === 'free') return [];
    const level = area.edges.filter(({ code, direction }) => code === EdgeCode.LINE && direction === 'horizontal');
    const foot = Math.max(...level.map(({ p1 }) => p1!.y));
    return level.filter(({ p1 }) => p1!.y === foot);
  }

  /** Whether a part of the foot has no bar. */
  static hasNoSectionFrame(frame: PartFrameData): boolean {
    return FrameUtil.bottomEdges(frame).some(({ parts }) => !parts.some(({ code }) => code === PartCode.SECTION_FRAME));
  }

  /** The mullions on a level or upright line; a polyline counts when a segment lies on it. */
  static getStickByDirection(frame: PartFrameData, direction: Direction, place: number): PartStickData[] {
    const axis = direction === 'horizontal' ? 'y' : 'x';
    return PartUtil.retrieveSticksInFrame(frame).filter(({ edge }) => {
      const lines = linesOf(edge);
      return lines.some((line) => line.direction === direction && MathUtil.equal(line.p1![axis], place, 2));
    });
  }

  /** Whether a corner of the frame lies on a level or upright line. */
  static checkAxisArea({ area }: PartFrameData, direction: string, place: number): boolean {
    const axis = direction === 'horizontal' ? 'y' : 'x';
    return area?.vertexes.some((vertex) => MathUtil.equal(vertex[axis], place, 2)) ?? false;
  }

  /**
   * The frame and those joined to it in one run, past corner posts.
   * @param axis "y" for a run from left to right, "x" for one from top to bottom
   */
  static getFrameByAxis(frame: PartFrameData, axis: 'x' | 'y'): PartFrameData[] {
    const run = new Set<Module>([frame]);
    for (const side of [0, 1] as const) {
      const next = (part: Module): Module | null =>
        isPart(part, PartCode.FRAME) ? part[LINKS[axis][side]] : part[LINKS.y[side]];
      for (let part = next(frame); part && !run.has(part); part = next(part)) run.add(part);
    }
    return [...run].filter((part) => isPart(part, PartCode.FRAME));
  }

  // --- what may be done with it ---

  /** Whether its shape may change: of the main frame while none hangs below it, of the others only if they do. */
  static retrieveCodeChangable(frame: PartFrameData): boolean {
    const below = (other: PartFrameData): boolean => other.position === '3';
    return frame.main ? !PartUtil.retrieveFrames(frame.home?.plan).some(below) : below(frame);
  }

  /** Whether the product has designs for the frame and all its mullions. */
  static canSwitchProduct(frame: PartFrameData, product: ProductData): boolean {
    const fits = (stick: PartStickData): boolean =>
      ProductUtil.findReplacableStick(product, stick.scheme as SchemeStickData | null) !== null;
    const scheme = ProductUtil.findReplacableFrame(product, frame.scheme as SchemeFrameData | null);
    return scheme !== null && PartUtil.retrieveSticksInFrame(frame).every(fits);
  }

  /** Whether the frame may be drawn as a quadrilateral of any kind. */
  static checkDrawblack(frame: PartFrameData): boolean {
    const { area, children } = frame;
    if (!area || area.numChildren || area.hasCurve || children.length < 4) return false;
    const shape = (frame.scheme?.part as TemplateFrameData | null | undefined)?.shape;
    if (AreaUtil.isRectangle(area)) return shape === 'free' || shape === 'square';
    return shape === 'square' && frame.getProperty('drawbackAngule') !== '';
  }

  // --- sizes ---

  /** The box round the corners of the frame. */
  static calculateRect({ area }: { area: AreaData | null }, rect = new Rectangle()): Rectangle {
    return area?.vertexes.length ? Object.assign(rect, ShapeLines.calcRect(area.vertexes)) : rect;
  }

  /** The depth of the first side's bar that has a profile, in mm. */
  static frameWeight({ area }: PartFrameData): number {
    for (const edge of area?.edges ?? []) {
      const profile = PartUtil.retrieveSectionMainByEdge(edge)?.profile;
      if (profile) return profile.height;
    }
    return 0;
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

  /** 3 for a frame that is bent along its width, else the shape of its opening. */
  static getFrameShape({ arcInfo, area }: PartFrameData): FrameShape {
    return arcInfo ? 3 : FrameUtil.checkFrameSahpe(area);
  }

  static getAreaShape(area: AreaData): FrameShape {
    return area.frame?.arcInfo ? 3 : FrameUtil.checkFrameSahpe(area);
  }

  /** 1 with an arc for a side, 2 with a slanted side, 0 for upright rectangles alone, by the pieces of a divided area. */
  static checkFrameSahpe(area: AreaData | null): 0 | 1 | 2 {
    const areas = area ? withDescendants(area) : [];
    if (areas.some((each) => each.hasCurve)) return 1;
    return areas.some((each) => !each.numChildren && !isUpright(each)) ? 2 : 0;
  }

  /** Whether the frame may be bent along its width: every area in it must be a rectangle. */
  static checkElevationArc(area: AreaData): boolean {
    return !FrameUtil.checkSpecialFrame(area);
  }

  /**
   * The frame's area with the corner posts that belong to it, in m².
   * @param accurate by the frame's outline, not by its bounding box
   */
  static calculageAcreage(frame: PartFrameData, accurate = false): number {
    const { rigupLeft, rigupRight, rigupTop, rigupBottom } = frame;
    const attached = [rigupLeft, rigupRight, rigupTop, rigupBottom]
      .filter((part) => isPart(part, PartCode.CORNER) && part.belong === frame)
      .reduce((sum, part) => sum + MathUtil.float(part!.acreage, 4), 0);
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
  const near = (p: number, q: number): boolean => Math.abs(p - q) <= UPRIGHT;
  return near(a.x, b.x) && near(b.y, c.y) && near(c.x, d.x) && near(d.y, a.y);
}
