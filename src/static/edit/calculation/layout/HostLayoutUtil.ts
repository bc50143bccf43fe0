import { isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { BoundBoxData } from '@edit/document/graph/BoundBoxData';
import { CalculateUtil } from '@edit/document/plan/CalculateUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { assign } from '@edit/framework/records/assign';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { Matrix4Like } from '@edit/geometry/space/Matrix4';
import { Matrix4Helper } from '@edit/geometry/space/Matrix4Helper';
import { Vector3, type Vector3Like } from '@edit/geometry/space/Vector3';
import { Vector3DHelper } from '@edit/geometry/space/Vector3DHelper';
import { Vector3DUtil } from '@edit/geometry/space/Vector3DUtil';

// A corner of a box is named by its face (front, back), level (bottom, top) and side (left, right).
type Face = 'f' | 'b';
type Level = 'b' | 't';
type Side = 'l' | 'r';

/** The directions of a placed module: along its width, its depth and its height. */
interface Axes {
  X: Vector3;
  Y: Vector3;
  Z: Vector3;
}

/** How a corner post continues from the module before it. */
interface Turn {
  /** The side on which it starts, and 1 or -1 for the way it turns. */
  side: Side;
  sign: 1 | -1;
  /** Its inner line is the start of the front face. */
  front: boolean;
}

/** Sine of a turn about y beyond which those about x and z can't be told apart. */
const POLE = 0.9999999;
const LEVELS = ['b', 't'] as const;
const SIDES = ['l', 'r'] as const;

const isFrame = (module: Module): module is PartFrameData => isPart(module, PartCode.FRAME);
const other = (side: Side): Side => (side === 'l' ? 'r' : 'l');
const scaled = ({ x, y, z }: Vector3Like, by: number): Vector3 => new Vector3(x * by, y * by, z * by);
const sum = (...vectors: Vector3Like[]): Vector3 => vectors.reduce<Vector3>(Vector3DHelper.add, new Vector3());
const isConvex = (corner: PartCornerData): boolean => corner.angle <= 180;
const isUpright = (corner: PartCornerData): boolean => corner.edge?.direction === 'vertical';

/**
 * Places frames and corner posts in space, each against the one before it on the way from the main frame: x across the
 * plan, y through the wall and growing outward, z up. The plan is in its 3D mode.
 */
export class HostLayoutUtil extends NoInstance {
  /**
   * Places the module and all on its way to the main frame that have no box yet. Without a way it stays unplaced, as does
   * what lies beyond a module that has lost its place in a damaged plan.
   */
  static calculateLayout(module: Module): void {
    const [main, ...rest] = CalculateUtil.getPartChainList(module).reverse();
    if (!main?.bounds || !isFrame(main)) return;
    if (!main.layout.boundBox) HostLayoutUtil.calcFrameMain(main);
    let previous: Module = main;
    for (const next of rest) {
      if (!next.layout.boundBox) {
        if (!next.bounds) return;
        const box = new BoundBoxData();
        box.matrix.elements = [...previous.layout.boundBox!.matrix.elements];
        box.part = next;
        next.layout.boundBox = box;
        if (isFrame(next))
          if (isFrame(previous)) HostLayoutUtil.calcFByF(next, previous);
          else HostLayoutUtil.calcFByC(next, previous);
        else if (isFrame(previous)) HostLayoutUtil.calcCByF(next, previous);
        else HostLayoutUtil.calcCByC(next, previous);
      }
      previous = next;
    }
  }

  static calcFrameMain(frame: PartFrameData): BoundBoxData {
    const box = new BoundBoxData();
    box.part = frame;
    frame.layout.boundBox = box;
    bend(frame);
    const { left, top } = frame.bounds!;
    fillFrame(frame, 'f', 'b', 'l', new Vector3(left, 0, top), sizesOf(frame));
    return box;
  }

  /** A frame beside or above another stands in the same plane. */
  static calcFByF(frame: PartFrameData, previous: PartFrameData): void {
    const { X, Z } = axesOf(frame);
    const before = previous.layout.boundBox!;
    bend(frame);
    let shift = 0;
    if (frame === previous.rigupLeft) shift = frame.layout.boundBox!.arcOffset;
    else if (frame === previous.rigupRight) shift = -before.arcOffset;
    const own = frame.bounds!;
    const its = previous.bounds!;
    const start = sum(before.fbl, scaled(X, own.left - its.left + shift), scaled(Z, own.top - its.top));
    fillFrame(frame, 'f', 'b', 'l', start, sizesOf(frame));
    const { rotationX, rotationY, rotationZ } = previous.layout;
    assign(frame.layout, { ...frame.layout.boundBox!.fbl, rotationX, rotationY, rotationZ });
  }

  static calcFByC(frame: PartFrameData, previous: PartCornerData): void {
    const { X, Z } = axesOf(frame);
    const before = previous.layout.boundBox!;
    bend(frame);
    const upright = isUpright(previous);
    const face: Face = isConvex(previous) ? 'f' : 'b';
    const follows = upright ? previous === frame.rigupLeft : previous === frame.rigupTop;
    const side: Side = follows ? 'l' : 'r';
    // A straight joint is as wide as the post; round any other turn the frame starts at the inner line.
    const anchor = previous.angle === 180 ? before[`ob${other(side)}`] : before.ibc;
    const { x, y } = frame.bounds!;
    const from = previous.edge!.p1!;
    const start = sum(anchor, upright ? scaled(Z, y - from.y) : scaled(X, x - from.x));
    const sizes = sizesOf(frame);
    if (upright) fillFrame(frame, face, 'b', side, start, sizes);
    else fillFrame(frame, face, follows ? 't' : 'b', 'l', start, sizes);
    const { fbl, matrix } = frame.layout.boundBox!;
    assign(frame.layout, { ...fbl, ...rotationsOf(matrix) });
  }

  static calcCByF(corner: PartCornerData, previous: PartFrameData): void {
    const { X, Z } = axesOf(previous);
    const before = previous.layout.boundBox!;
    const upright = isUpright(corner);
    const follows = upright ? corner === previous.rigupRight : corner === previous.rigupBottom;
    const convex = isConvex(corner);
    const face: Face = convex ? 'f' : 'b';
    const { x, y } = previous.bounds!;
    const from = corner.edge!.p1!;
    const inner = upright
      ? sum(before[`${face}b${follows ? 'r' : 'l'}`], scaled(Z, from.y - y))
      : sum(before[`${face}${follows ? 'b' : 't'}l`], scaled(X, from.x - x));
    const turn: Turn = { side: follows ? 'l' : 'r', sign: follows ? -1 : 1, front: convex };
    placeCorner(corner, previous, inner, turn);
    const { rotationX, rotationY, rotationZ } = previous.layout;
    assign(corner.layout, { rotationX, rotationY, rotationZ });
  }

  static calcCByC(corner: PartCornerData, previous: PartCornerData): void {
    const { X, Z } = axesOf(previous);
    const before = previous.layout.boundBox!;
    const follows = corner === previous.rigupRight;
    const side: Side = follows ? 'l' : 'r';
    const sameSide = isConvex(corner) === isConvex(previous);
    const anchor = sameSide && previous.angle % 180 !== 0 ? before.ibc : before[`ob${other(side)}`];
    const [from, its] = [corner.edge!.p1!, previous.edge!.p1!];
    const inner = sum(anchor, isUpright(corner) ? scaled(Z, from.y - its.y) : scaled(X, from.x - its.x));
    placeCorner(corner, previous, inner, { side, sign: follows ? -1 : 1, front: sameSide });
    assign(corner.layout, rotationsOf(before.matrix));
  }

  static getAxis(matrix: Matrix4Like, x: number, y: number, z: number): Vector3 {
    return Matrix4Helper.transformVector(matrix, new Vector3(x, y, z));
  }

  /** In radians, for turns about x, then y, then z, each about the axes that the former have turned. */
  static matrixGetRotation({ elements }: Matrix4Like): Vector3 {
    const at = (row: number, column: number): number => elements[row + 4 * column]!;
    const y = Math.asin(MathUtil.clamp(at(0, 2), -1, 1));
    if (Math.abs(at(0, 2)) >= POLE) return new Vector3(Math.atan2(at(2, 1), at(1, 1)), y, 0);
    return new Vector3(Math.atan2(-at(1, 2), at(2, 2)), y, Math.atan2(-at(0, 1), at(0, 0)));
  }
}

function axesOf(module: Module): Axes {
  const { matrix } = module.layout.boundBox!;
  const axis = (x: number, y: number, z: number): Vector3 => HostLayoutUtil.getAxis(matrix, x, y, z);
  return { X: axis(1, 0, 0), Y: axis(0, 1, 0), Z: axis(0, 0, 1) };
}

function rotationsOf(matrix: Matrix4Like): { rotationX: number; rotationY: number; rotationZ: number } {
  const { x, y, z } = HostLayoutUtil.matrixGetRotation(matrix);
  const [rotationX, rotationY, rotationZ] = [x, y, z].map((angle) => MathUtil.radianToAngle(angle)) as [
    number,
    number,
    number,
  ];
  return { rotationX, rotationY, rotationZ };
}

/** A frame that is bent along its width reaches only as far as its chord. */
function bend(frame: PartFrameData): void {
  const box = frame.layout.boundBox!;
  if (!frame.arcInfo) return;
  box.arcY = true;
  box.arcOffset = frame.width - frame.arcInfo.chordLength;
}

function sizesOf(frame: PartFrameData): Axes {
  const { X, Y, Z } = axesOf(frame);
  return {
    X: scaled(X, frame.width - frame.layout.boundBox!.arcOffset),
    Y: scaled(Y, frame.thickness),
    Z: scaled(Z, frame.height),
  };
}

/** Fills the eight corners of a frame's box from the one that is known. */
function fillFrame(
  frame: PartFrameData,
  face: Face,
  level: Level,
  side: Side,
  start: Vector3,
  { X, Y, Z }: Axes,
): void {
  const box = frame.layout.boundBox!;
  for (const f of ['f', 'b'] as const)
    for (const v of ['b', 't'] as const)
      for (const s of ['l', 'r'] as const)
        box[`${f}${v}${s}`] = sum(
          start,
          f === face ? new Vector3() : scaled(Y, face === 'f' ? 1 : -1),
          v === level ? new Vector3() : scaled(Z, level === 'b' ? 1 : -1),
          s === side ? new Vector3() : scaled(X, side === 'l' ? 1 : -1),
        );
}

/** Fills a post's box from the bottom of its inner line, about which the run of modules turns. */
function placeCorner(corner: PartCornerData, previous: Module, inner: Vector3, { side, sign, front }: Turn): void {
  const { X, Y, Z } = axesOf(previous);
  const { width, length, angle } = corner;
  const box = corner.layout.boundBox!;
  const upright = isUpright(corner);
  const axis = upright ? Z : X;
  const outward = isConvex(corner) ? 1 : -1;
  const turn = 180 - angle;
  const leg = (turn % 180 === 0 ? 90 : turn) * sign * outward;
  const square = turn % 90 === 0;
  const far = other(side);
  if (turn !== 180) Matrix4Helper.appendRotation(box.matrix, MathUtil.angleToRadian(turn * sign), axis);

  const faceA = sum(inner, scaled(Y, outward * width));
  const reach = scaled(Vector3DUtil.rotate(Y, axis, leg), square ? length : width);
  const faceB = sum(inner, reach);
  const diagonal = 2 * width * Math.cos(MathUtil.angleToRadian(leg / 2));
  const tip = square ? sum(faceA, reach) : sum(inner, scaled(Vector3DUtil.rotate(Y, axis, leg / 2), diagonal));
  const up = scaled(axis, corner.edge!.length);
  box.ibc = inner;
  box[`ob${side}`] = faceA;
  box[`ob${far}`] = faceB;
  box.obc = tip;
  box.itc = sum(inner, up);
  box.otl = sum(box.obl, up);
  box.otr = sum(box.obr, up);
  box.otc = sum(tip, up);

  // The block that the post takes in line with the module before it. Its lines run up, or from left to right.
  const depth = Math.abs(Vector3DHelper.dotProduct(Vector3DHelper.subtract(faceB, inner), upright ? X : Z));
  const aside = scaled(Vector3DUtil.rotate(Y, axis, 90 * sign), depth);
  const lines = [
    [box.ibc, box.itc],
    [faceA, box[`ot${side}`]],
  ] as const;
  const [first, second] = front ? lines : [...lines].reverse();
  for (const end of [0, 1] as const)
    for (const beside of [false, true]) {
      const level: Level = upright ? LEVELS[end] : beside === (sign === -1) ? 'b' : 't';
      const flank: Side = upright ? (beside ? far : side) : SIDES[end];
      const by = beside ? aside : new Vector3();
      box[`f${level}${flank}`] = sum(first[end], by);
      box[`b${level}${flank}`] = sum(second[end], by);
    }
  assign(corner.layout, inner);
}
