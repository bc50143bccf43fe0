import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import type { SapwoodData } from '@edit/catalog/materials/SapwoodData';
import { EdgeCode } from '@edit/codes/EdgeCode';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFillData } from '@edit/document/fills/PartFillData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import type { LayoutData, LayoutEdge } from '@edit/document/graph/LayoutData';
import { FanUtil } from '@edit/document/leaves/FanUtil';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { isBaselineBar } from '@edit/document/profiles/baselineBar';
import { inward } from '@edit/document/profiles/inPlan';
import { lineOf } from '@edit/document/profiles/lineOf';
import { SASH_BARS } from '@edit/document/profiles/mainBars';
import { SapwoodUtil } from '@edit/document/profiles/SapwoodUtil';
import type { Line } from '@edit/document/profiles/ShapeLines';
import { ShapeUtil } from '@edit/document/profiles/ShapeUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { ArgumentShapeNotCloseError } from '@edit/framework/errors/errors';
import { Memo } from '@edit/framework/records/Memo';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { Shape2D } from '@edit/geometry/plane/Shape2D';
import { Shape2DUtil } from '@edit/geometry/plane/Shape2DUtil';
import { ShapeSectionUtil } from '@edit/geometry/plane/ShapeSectionUtil';

/** What the calculation finds of a fill; the margins are those to the bounds of its frame. */
export interface FillLayout {
  layout: Partial<LayoutData> & { fillShape: Shape2D };
  margins: Pick<PartFillData, 'marginFrameL' | 'marginFrameR' | 'marginFrameT' | 'marginFrameB'>;
}

/** Digits to which the sides of an outline are simplified. */
const SIMPLE = 1;

const cuts = new Memo<PartFillData, Shape2D | null>();

/** Lays out fills and sashes in the 3D mode, in mm. */
export class FillLayoutUtil extends NoInstance {
  /** None where the bars leave no room: the outline would cross itself. */
  static calculateFill(fill: PartFillData): FillLayout | null {
    const { number, frame, profile } = fill;
    const bars = barsAround(fill);
    const lines = bars.map(({ bar, edge, sapwood }) => FillLayoutUtil.getGeomFillSide(fill, bar, sapwood, edge));
    const edges = bars.map(({ edge }) => edge);
    const sides = ShapeUtil.closeOutline(ShapeUtil.stepBack(edges, lines));
    const { arcSegment } = DWConfig.instance;
    if (sides.length < 2 || isFolded(lines, sides)) return null;
    const fillShape = simplify(sides);
    if (!fillShape || Shape2DUtil.selfIntersect(fillShape, DesignConsts.ACCURACY)) return null;
    // In a flat half disc, the moved arc and its chord can pass each other without crossing.
    if (Shape2DUtil.clockwise(fillShape) !== Shape2DUtil.clockwise(fill.area!.shape)) return null;

    // Not those of the points: these may miss the highest one of an arc by some hundredths of a mm.
    const outer = ShapeUtil.calcLineRect(fillShape.sections);
    const { left, top: foot, width: length, height } = outer;
    const sapwood = bars.find((each) => each.sapwood)?.sapwood;
    const around = frame?.area?.bounds ?? outer;
    const round = (value: number): number => MathUtil.float(value, 2);
    return {
      layout: {
        fillShape,
        points: Shape2DUtil.points(fillShape, arcSegment).map(({ x, y }) => ({
          x: round(x - left),
          y: round(y - foot),
        })),
        edges: sides.map((side) => edgeOf(side, left, foot)),
        x: left - (frame?.layout.offsetX ?? 0),
        z: foot - (frame?.layout.offsetZ ?? 0),
        width: (profile as { thickness?: number } | null)?.thickness ?? 1,
        length,
        height,
        ...(sapwood && { y: SapwoodUtil.retrieveOffset(sapwood, sapwoodProfileOf(fill), 'y', number) }),
      },
      margins: {
        marginFrameL: outer.left - around.left,
        marginFrameR: around.right - outer.right,
        // The frame's foot is the top of its bounds here.
        marginFrameT: around.bottom - outer.bottom,
        marginFrameB: outer.top - around.top,
      },
    };
  }

  /**
   * The outline that a fill is cut to, on the sketch as well. None where the catalog has no edge material for it, or hasn't
   * told yet how wide a mullion beside it is.
   */
  static retrieveCut(fill: PartFillData): Shape2D | null {
    return cuts.get(fill, () => {
      const isKnown = barsAround(fill).every(({ bar, sapwood }) => {
        const outer = bar && outerOf(fill, bar);
        return sapwood && (!isPart(outer, PartCode.SECTION_STICK) || outer.profile);
      });
      return isKnown ? (FillLayoutUtil.calculateFill(fill)?.layout.fillShape ?? null) : null;
    });
  }

  /**
   * The room that a sash's fill takes on the sketch: as it is cut, it reaches into the bars of the sash. Where the catalog
   * has no edge material for these, the outline of the sash counts.
   */
  static retrieveRoom(fan: PartFanData): Rectangle {
    const fill = PartUtil.retrieveFillInFan(fan);
    const cut = fill && FillLayoutUtil.retrieveCut(fill);
    return cut ? ShapeUtil.calcLineRect(cut.sections) : ShapeUtil.calcRect(ShapeUtil.getShapePointsFan(fan));
  }

  /**
   * The line of one side of a fill.
   * @param main the sash's bar on that side
   */
  static getGeomFillSide(
    fill: PartFillData,
    main: PartSectionData | null,
    sapwood: SapwoodData | null,
    edge: EdgeData,
  ): Line {
    const reverse = SapwoodUtil.retrieveReverse(sapwood);
    let distance = SapwoodUtil.retrieveOffset(sapwood, sapwoodProfileOf(fill), 'x', fill.number, reverse);
    const outer = main && outerOf(fill, main);
    if (isBaselineBar(outer)) distance -= ShapeUtil.calculateOffset(outer, main!, reverse);
    // The one line of a mullion inside a sash has a fill on either side of it.
    const line = isPart(main, PartCode.SECTION_STICK_FAN) ? edge : (main?.edge ?? edge);
    return ShapeUtil.offset(lineOf(line), distance, false, inward(fill));
  }

  /** The room that a sash's fill takes, or without one its area. */
  static calculateFan(fan: PartFanData): Partial<LayoutData> {
    const sides = PartUtil.retrieveFillInFan(fan)?.layout.fillShape?.sections ?? [];
    const fanRect = FillLayoutUtil.calculateBounds(sides, fan.area?.bounds ?? new Rectangle());
    const { x: fanX, y: fanY, width, height } = fanRect;
    const fanHeight = FanUtil.calculateHeightWithFeet(fan, height);
    return { length: width, height, fanX, fanY, fanRect, fanWidth: width, fanHeight };
  }

  /** What the lines cover, the bulges of arcs included. */
  static calculateBounds(lines: readonly Line[], fallback: Rectangle): Rectangle {
    return lines.length ? ShapeUtil.calcLineRect(lines) : fallback.clone();
  }
}

/** The sash's bars around a fill. Until the plan is checked, their edge materials are those that it will find. */
function barsAround(fill: PartFillData) {
  const { area, bom, product, track } = fill;
  return (area?.edges ?? []).map((edge) => {
    const bar = PartUtil.retrieveSectionMainByEdge(edge, track, { superParts: true, level: SASH_BARS });
    return { edge, bar, sapwood: bar?.sapwood ?? SapwoodUtil.retrieveDataByEdge(edge, bom, product, track) };
  });
}

/** The bar of frame or mullion that the sash's one lies on. */
const outerOf = ({ track }: PartFillData, { edge }: PartSectionData) =>
  PartUtil.retrieveSectionMainByEdge(edge, track, { superParts: true });

const sapwoodProfileOf = (fill: PartFillData) => ProfileUtil.retrieveSapwoodProfileByPart(fill);

/** Whether some side runs backwards: the bars beside it take more than the whole room. */
function isFolded(lines: readonly Line[], sides: readonly Line[]): boolean {
  return lines.length === sides.length && lines.some((line, i) => ShapeUtil.runsBack(line, sides[i]!));
}

/** None where so little room is left that sides merge away and the outline comes apart. */
function simplify(sides: readonly Line[]): Shape2D | null {
  try {
    return Shape2DUtil.optimize(new Shape2D(sides), SIMPLE);
  } catch (error) {
    if (!(error instanceof ArgumentShapeNotCloseError)) throw error;
    return null;
  }
}

function edgeOf(side: Line, left: number, foot: number): LayoutEdge {
  const { __start: from, __end: to } = side;
  const ends = { sx: from.x - left, sz: from.y - foot, ex: to.x - left, ez: to.y - foot };
  if (!ShapeSectionUtil.isArc(side)) return { code: EdgeCode.LINE, ...ends };
  const { __h: h, __k: k, clockwise } = side;
  return { code: EdgeCode.ARC, ...ends, cx: h - left, cz: k - foot, clockwise };
}
