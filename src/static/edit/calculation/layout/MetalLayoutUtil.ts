import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import { FanType } from '@edit/codes/FanType';
import { childrenOf } from '@edit/codes/kinds';
import { MetalOrient } from '@edit/codes/MetalOrient';
import { PartCode } from '@edit/codes/PartCode';
import type { LayoutData } from '@edit/document/graph/LayoutData';
import type { PartMetalFrameData } from '@edit/document/hardware/PartMetalFrameData';
import { FanUtil } from '@edit/document/leaves/FanUtil';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { isBaselineBar } from '@edit/document/profiles/baselineBar';
import { inward } from '@edit/document/profiles/inPlan';
import { levelOfMetal } from '@edit/document/profiles/mainBars';
import { SapwoodUtil } from '@edit/document/profiles/SapwoodUtil';
import type { Line } from '@edit/document/profiles/ShapeLines';
import { ShapeUtil } from '@edit/document/profiles/ShapeUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Arc2DUtil } from '@edit/geometry/plane/Arc2DUtil';
import { Line2DUtil } from '@edit/geometry/plane/Line2DUtil';
import { Point } from '@edit/geometry/plane/Point';
import { Shape2DUtil } from '@edit/geometry/plane/Shape2DUtil';
import { ShapeSectionUtil } from '@edit/geometry/plane/ShapeSectionUtil';
import type { Vector2D } from '@edit/geometry/plane/Vector2D';

/** Hardware sits a little inside the middle of its bar: at this share of its start and end line together. */
const SEAT = 0.6;
/** Series whose hardware heights count from the middle of the bar. */
const FROM_MIDDLE = 2;
/** Value of `theftproofCrosserHandleHeight` by which the mesh says how high the handle stands. */
const BY_MESH = 2;

const round = (value: number): number => MathUtil.float(value, 2);

/** Lays out hardware in the 3D mode: lengths in mm, angles in degrees. */
export class MetalLayoutUtil extends NoInstance {
  static calculateMetal(metal: PartMetalFrameData): Partial<LayoutData> {
    const { frame, orient, rotation } = metal;
    const bar = barOf(metal);
    const seat = seatOf(metal, bar);
    const line = bar?.layout.line ?? metal.edge!.geom;
    const straight = !ShapeSectionUtil.isArc(line);
    const point = straight ? raise(metal, seat, pointOn(metal, seat, line), line) : pointOn(metal, seat);
    const { length = 0, width = 0, height = 0 } = metal.profile as { length?: number; width?: number; height?: number };
    const outside = orient === MetalOrient.OUT;
    return {
      length,
      width,
      height,
      ...(straight && alongBar(metal, bar, line, point)),
      x: point.x - (frame?.layout.offsetX ?? 0),
      z: point.y - (frame?.layout.offsetZ ?? 0),
      ...(bar?.sapwood && { y: faceOf(bar, outside) }),
      rotationY: rotation,
      rotationZ: outside ? 180 : 0,
    };
  }
}

/** The bar that the item names by its number, else the main one of its edge. */
function barOf(metal: PartMetalFrameData): PartSectionData | null {
  const { edge, bindNumber, track } = metal;
  const named = PartUtil.retrieveSectionByNumber(edge?.parts ?? [], bindNumber, track);
  if (named?.profile) return named;
  return PartUtil.retrieveSectionMainByEdge(edge, track, { level: levelOfMetal(metal), needsProfile: true });
}

/** The line along the bar that hardware is fitted on. */
function seatOf(metal: PartMetalFrameData, bar: PartSectionData | null): Line {
  const { geom } = metal.edge!;
  const { profile, sapwood, number } = bar ?? {};
  if (!bar || !profile) return geom;
  const [start, end] = ['XQS', 'XZZ'].map((code) => offsetOf(bar, code)) as [number, number];
  const reverse = SapwoodUtil.retrieveReverse(sapwood!);
  let distance = (SapwoodUtil.retrieveOffset(sapwood!, profile, 'x', number) + SEAT * (start + end)) * reverse;
  const main = PartUtil.retrieveSectionMainByEdge(bar.edge, metal.track, { superParts: true });
  if (isBaselineBar(main)) distance -= ShapeUtil.calculateOffset(main, bar, reverse);
  return ShapeUtil.offset(geom, distance, false, inward(metal));
}

/** Where a line of the bar's profile lies once its edge material has placed it. */
function offsetOf({ profile, sapwood, number }: PartSectionData, code: string): number {
  const scaleX = SapwoodUtil.retrieveScale(sapwood, profile, 'x', number);
  const scaleY = SapwoodUtil.retrieveScale(sapwood, profile, 'y', number);
  const rotation = SapwoodUtil.retrieveRotation(sapwood, profile, number);
  return ProfileUtil.retrieveOffset(profile!, code, scaleX, scaleY, -rotation);
}

/** The depth of the bar's outer or inner face. */
function faceOf(bar: PartSectionData, outside: boolean): number {
  const faces = [offsetOf(bar, 'YQS'), offsetOf(bar, 'YZZ')];
  const { sapwood, profile, number } = bar;
  return SapwoodUtil.retrieveOffset(sapwood, profile, 'y', number) + (outside ? Math.max : Math.min)(...faces);
}

const isLevel = (line: Vector2D): boolean => MathUtil.isZero(line.A, DesignConsts.ACCURACY);
const isUpright = (line: Vector2D): boolean => MathUtil.isZero(line.B, DesignConsts.ACCURACY);

/** At the item's height above the foot of its frame, or in the middle of a level bar, which may end before its edge. */
function pointOn(metal: PartMetalFrameData, seat: Line, bar: Line = seat): Point {
  const { __start: start, __end: end } = seat;
  const y = (metal.frame?.area?.bounds.top ?? 0) + metal.offset;
  if (ShapeSectionUtil.isArc(seat)) {
    const xs = Arc2DUtil.evalX(seat, y, DesignConsts.ACCURACY);
    return xs ? new Point(xs[0], y) : Arc2DUtil.nearest(seat, seat.__center);
  }
  if (isLevel(seat)) return new Point((bar.__start.x + bar.__end.x) / 2, start.y);
  if (isUpright(seat)) return new Point(start.x, MathUtil.clamp(y, start.y, end.y));
  return onSlope(seat, y);
}

/** The point of a sloping line at a height, held between its ends. */
function onSlope(line: Vector2D, y: number): Point {
  const x = MathUtil.clamp(Line2DUtil.evalX(line, y), line.__start.x, line.__end.x);
  return new Point(x, Line2DUtil.evalY(line, x));
}

/** In some series the height counts from the middle of the bar, as far as the item is from the middle of its edge. */
function raise(metal: PartMetalFrameData, seat: Line, point: Point, bar: Vector2D): Point {
  if (metal.bom?.metalAlgorithm !== FROM_MIDDLE || ShapeSectionUtil.isArc(seat) || isLevel(seat)) return point;
  const fromMiddle = metal.offset + (metal.frame?.area?.bounds.top ?? 0) - metal.edge!.center.y;
  const y = (bar.__start.y + bar.__end.y) / 2 + fromMiddle;
  return isUpright(seat) ? new Point(point.x, y) : onSlope(seat, y);
}

/** How far the item is from the ends and the middle of its bar, and from what the sash holds. */
function alongBar(
  metal: PartMetalFrameData,
  bar: PartSectionData | null,
  line: Vector2D,
  point: Point,
): Partial<LayoutData> {
  const { __start: from, __end: to } = line;
  const foot = Line2DUtil.projectPoint(line, point);
  const { meshScaleY = 1, meshRotation = 0 } = bar?.layout ?? {};
  const mirrored = meshScaleY * (Math.abs(meshRotation) === 180 ? -1 : 1) === -1;
  const level = MathUtil.equal(from.y, to.y, DesignConsts.ACCURACY);
  const low = (level ? from.x < to.x : from.y < to.y) ? from : to;
  const other = metal.orient === MetalOrient.IN ? MetalOrient.OUT : MetalOrient.IN;
  return {
    offsetBottom: Point.distance(foot, mirrored ? to : from),
    orient: mirrored ? other : metal.orient,
    offsetFanBottom: round(Point.distance(foot, low)),
    offsetCenter: round(level ? foot.x - (from.x + to.x) / 2 : foot.y - (from.y + to.y) / 2),
    ...inFan(metal, foot.y),
  };
}

/** Heights above the foot of the sash and of its glass; hardware of a frame has neither. */
function inFan(metal: PartMetalFrameData, y: number): Partial<LayoutData> {
  const { fan, index } = metal;
  if (!fan) return {};
  const mesh = fan.type === FanType.GAUZE ? childrenOf(fan, PartCode.GAUZE)[0] : undefined;
  const offsetFanBottomInFan =
    mesh?.theftproofCrosserHandleHeight === BY_MESH
      ? mesh.gauzeMetalHeight
      : round(FanUtil.calculateHeightWithFeet(fan, y - fan.layout.fanY));
  const { fanRect } = fan.layout;
  const shape = PartUtil.retrieveFillInFan(fan)?.layout.fillShape;
  if (index % 2 || !fanRect || !shape) return { offsetFanBottomInFan };
  const above = fanRect.bottom - Shape2DUtil.bounds(shape, DesignConsts.ACCURACY).bottom;
  return { offsetFanBottomInFan, offsetGlassBottom: offsetFanBottomInFan - above };
}
