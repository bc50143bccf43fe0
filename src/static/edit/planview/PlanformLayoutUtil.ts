import { isPart, type Module } from '@edit/codes/kinds';
import { LeafType } from '@edit/codes/LeafType';
import { PartCode } from '@edit/codes/PartCode';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { LayoutBoxData } from '@edit/document/graph/LayoutBoxData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { PartStickData } from '@edit/document/mullions/PartStickData';
import { CalculateUtil } from '@edit/document/plan/CalculateUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { MathUtil } from '@edit/geometry/MathUtil';
import { Point } from '@edit/geometry/plane/Point';
import { Point2DUtil } from '@edit/geometry/plane/Point2DUtil';

const { PLANFORM_FRAME_HEIGHT: DEPTH } = DesignConsts;
/** Length of a post that runs on straight. */
const STRAIGHT = DEPTH / 2;

export interface LeafEntry {
  readonly part: PartLeafData;
  readonly fans: readonly PartFanData[];
  /** Its sides in the front view. */
  minX?: number;
  maxX?: number;
}

/** What the view from above shows of a frame. */
export interface FrameEntry {
  readonly part: PartFrameData;
  leafs: readonly LeafEntry[];
  /** Upright mullions. */
  sticks: readonly PartStickData[];
}

/** Left and right. */
type End = 'l' | 'r';
const other = (end: End): End => (end === 'l' ? 'r' : 'l');

/** Places frames and corner posts as they are seen from above: each starts where the one before it ends. In mm. */
export class PlanformLayoutUtil extends NoInstance {
  /** Boxes of all modules on the way from the main frame to this one. Those that have one keep it. */
  static calculateLayout(module: Module): void {
    const chain = CalculateUtil.getPartChainList(module, true).reverse();
    const [main] = chain;
    if (!isPart(main, PartCode.FRAME)) return;
    if (!main.layout.bound2d) PlanformLayoutUtil.calcFrameMain(main);
    for (const [i, part] of chain.entries()) {
      const previous = chain[i - 1];
      if (!previous || part.layout.bound2d) continue;
      const box = new LayoutBoxData();
      box.part = part;
      box.rotation = previous.layout.bound2d!.rotation;
      part.layout.bound2d = box;
      const afterFrame = isPart(previous, PartCode.FRAME);
      if (isPart(part, PartCode.FRAME)) {
        if (afterFrame) PlanformLayoutUtil.calcFByF(part, previous);
        else PlanformLayoutUtil.calcFByC(part, previous);
      } else if (afterFrame) PlanformLayoutUtil.calcCByF(part, previous);
      else PlanformLayoutUtil.calcCByC(part, previous);
    }
  }

  /** The main frame lies as in the front view, its indoor face on y = 0. */
  static calcFrameMain(frame: PartFrameData): LayoutBoxData {
    const box = new LayoutBoxData();
    const { left = 0, right = 0 } = frame.bounds ?? {};
    box.part = frame;
    frame.layout.bound2d = box;
    box.bl = new Point(left, 0);
    box.br = new Point(right, 0);
    box.tl = new Point(left, -DEPTH);
    box.tr = new Point(right, -DEPTH);
    return box;
  }

  /** Frames without a post between them stand in line, as far apart as in the front view. */
  static calcFByF(frame: PartFrameData, previous: PartFrameData): void {
    const [box, before] = [boxOf(frame), boxOf(previous)];
    const distance = (frame.bounds?.left ?? 0) - (previous.bounds?.left ?? 0);
    for (const face of ['b', 't'] as const) {
      box[`${face}l`] = along(before[`${face}l`], box, distance);
      box[`${face}r`] = along(box[`${face}l`], box, frame.width);
    }
  }

  static calcFByC(frame: PartFrameData, previous: PartCornerData): void {
    const end: End = previous.rigupRight === frame ? 'r' : 'l';
    run(boxOf(frame), farFaces(previous, end), end, frame.width);
  }

  static calcCByF(corner: PartCornerData, previous: PartFrameData): void {
    const end: End = corner.rigupLeft === previous ? 'r' : 'l';
    const before = boxOf(previous);
    join(corner, { b: before[`b${end}`], t: before[`t${end}`] }, end);
  }

  static calcCByC(corner: PartCornerData, previous: PartCornerData): void {
    const end: End = previous.rigupRight === corner ? 'r' : 'l';
    join(corner, farFaces(previous, end), end);
  }

  /** Keeps the leaves that open, and the mullions that stand beside them. */
  static findLeafStickChainList(frame: FrameEntry): void {
    frame.leafs = frame.leafs.filter(({ part }) => part.type === LeafType.ACTIVE);
    for (const leaf of frame.leafs) {
      const sides = (leaf.part.area?.vertexes ?? []).map(({ x }) => x);
      leaf.minX = Math.min(...sides);
      leaf.maxX = Math.max(...sides);
    }
    frame.sticks = frame.sticks.filter(({ edge }) => {
      const x = edge?.p1?.x;
      return x !== undefined && !frame.leafs.some(({ maxX, minX }) => x > minX! && x < maxX!);
    });
  }
}

/** Where a module ends: on its indoor and on its outdoor face. */
interface Faces {
  readonly b: Point;
  readonly t: Point;
}

const boxOf = (module: Module): LayoutBoxData => module.layout.bound2d!;

const along = (point: Point, { rotation }: LayoutBoxData, distance: number): Point =>
  Point2DUtil.offset(point, MathUtil.angleToRadian(rotation), distance);

/** A strip from these faces on, toward that end. */
function run(box: LayoutBoxData, faces: Faces, end: End, length: number): void {
  const way = end === 'r' ? length : -length;
  for (const face of ['b', 't'] as const) {
    box[`${face}${other(end)}`] = faces[face].clone();
    box[`${face}${end}`] = along(faces[face], box, way);
  }
}

/** The faces at a post's end. A post that turns has one point on both sides of the turn, and two on the outside. */
function farFaces(corner: PartCornerData, end: End): Faces {
  const box = boxOf(corner);
  if (box.rect) return { b: box[`b${end}`], t: box[`t${end}`] };
  const outer = box[`o${end}`];
  return corner.angle <= 180 ? { b: box.oc, t: outer } : { b: outer, t: box.oc };
}

/** A post on these faces: it runs on straight, or turns about the face that the room's angle is on. */
function join(corner: PartCornerData, faces: Faces, end: End): void {
  const box = boxOf(corner);
  const { angle } = corner;
  box.rect = angle === 180;
  if (box.rect) return run(box, faces, end, STRAIGHT);
  const turn = (end === 'r' ? 1 : -1) * (180 - angle);
  const [pivot, outer] = angle <= 180 ? [faces.b, faces.t] : [faces.t, faces.b];
  box.rotation += turn;
  box.oc = pivot.clone();
  box[`o${other(end)}`] = outer.clone();
  box[`o${end}`] = Point2DUtil.rotate(outer, MathUtil.angleToRadian(turn), pivot);
}
