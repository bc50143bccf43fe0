import type { SchemeBomCornerData } from '@edit/catalog/schemes/SchemeBomCornerData';
import type { SchemeFrameData } from '@edit/catalog/schemes/SchemeFrameData';
import { EdgeCode } from '@edit/codes/EdgeCode';
import { isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { DockUtil } from '@edit/edits/frames/DockUtil';

/** Whether something can be joined there: left, top, right and bottom. */
export type Sides = readonly boolean[];

const NONE: Sides = [false, false, false, false];
const TOP = 1;
const BOTTOM = 3;
const LETTERS = ['l', 't', 'r', 'b'] as const;
const STRAIGHT = 180;
/** Such a post can be given any angle. */
const TURNABLE = 2;

const only = (side: number, isFree: boolean): Sides => NONE.map((_, each) => each === side && isFree);
const hasWall = ({ leftWall, topWall, rightWall, bottomWall }: PartFrameData, side: number): boolean =>
  Boolean([leftWall, topWall, rightWall, bottomWall][side]);
const isJoined = (part: Module, side: number): boolean => DockUtil.getNeighbour(part, side) !== null;
const shapeOf = ({ template }: PartFrameData): string => (template as { shape?: string } | null)?.shape ?? '';

/** A straight upper edge is the second one of an outline. */
const topEdge = ({ area }: PartFrameData) => area?.edges[TOP] ?? null;

/** Where a new frame fits against another one. Corner posts between two frames don't count. */
export function sidesForFrame({ shape }: SchemeFrameData, frame: PartFrameData): Sides {
  const edge = topEdge(frame);
  const sides = LETTERS.map((letter, side) => !hasWall(frame, side) && !ProjectUtil.getNearFrame(frame, letter));
  if (edge?.p1?.y !== edge?.p2?.y) sides[TOP] = false;
  const own = shapeOf(frame);
  if (shape === 'circular' || own === 'circular') return NONE;
  if (own === 'arc') return only(BOTTOM, shape === 'square' && sides[BOTTOM]!);
  return shape === 'arc' ? only(TOP, sides[TOP]!) : sides;
}

/** Where a new corner post fits against a frame or another post. */
export function sidesForCorner(scheme: SchemeBomCornerData, part: Module): Sides {
  if (isPart(part, PartCode.FRAME)) {
    const isFree = (side: number): boolean => !hasWall(part, side) && !isJoined(part, side);
    if (shapeOf(part) === 'arc') return only(BOTTOM, isFree(BOTTOM) && topEdge(part)?.code === EdgeCode.LINE);
    return NONE.map((_, side) => isFree(side) && part.area !== null && AreaUtil.findSideEdge(part.area, side) !== null);
  }
  const { isFree, angle, lock, shape } = part;
  const isStraight = angle === STRAIGHT || lock === TURNABLE;
  if (isFree || !isStraight || (scheme.angle !== STRAIGHT && scheme.angleLock !== TURNABLE)) return NONE;
  const ends = shape === 'corner_v' ? 0 : 1;
  return NONE.map((_, side) => side % 2 === ends && !isJoined(part, side));
}

/** Where a wall fits against a frame. */
export const sidesForWall = (frame: PartFrameData): Sides =>
  NONE.map((_, side) => !isJoined(frame, side) && !hasWall(frame, side));
