import { isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { PartCornerData } from '../corners/PartCornerData';
import type { PartFrameData } from '../frames/PartFrameData';
import type { PartData } from '../parts/PartData';
import type { WallData } from '../walls/WallData';

/** Left, top, right, bottom. */
export type Side = 'l' | 't' | 'r' | 'b';

const isFrame = (part: PartData | WallData | null): part is PartFrameData => isPart(part, PartCode.FRAME);

/** Whether a chain of modules goes straight on past the corner post. */
const straight = (corner: PartCornerData): boolean => corner.angle % 180 === 0;

/** Walks along chains of frames and corner posts that are joined to each other. */
export abstract class PlanChains extends NoInstance {
  static getNearPart(part: Module, side: Side): Module | null {
    if (side === 'l') return part.rigupLeft;
    if (side === 'r') return part.rigupRight;
    if (!isFrame(part)) return null;
    return side === 't' ? part.rigupTop : part.rigupBottom;
  }

  /** The first frame on that side, past any corner posts. */
  static getNearFrame(part: Module, side: Side): PartFrameData | null {
    return walk(PlanChains.getNearPart(part, side), side).find(isFrame) ?? null;
  }

  static getEndPart(part: Module, side: Side): Module | null {
    return walk(PlanChains.getNearPart(part, side), side).at(-1) ?? null;
  }

  /** The modules on that side for as far as they stand in one line. */
  static getLinedParts(part: Module, side: Side): Module[] {
    if (!isFrame(part) && !straight(part)) return [];
    const parts = walk(PlanChains.getNearPart(part, side), side);
    const turn = parts.findIndex((next) => !isFrame(next) && !straight(next));
    return turn < 0 ? parts : parts.slice(0, turn + 1);
  }

  /** Marks, by id, the part and all that hangs together with it. Corner posts that stand free are no part of a chain. */
  static getRegistList(part: Module | null, marks: Record<string, true>): void {
    if (!part || marks[part.id] || (!isFrame(part) && part.isFree)) return;
    marks[part.id] = true;
    if (!isFrame(part) && !straight(part)) return;
    for (const side of ['l', 'r', 't', 'b'] as const)
      PlanChains.getRegistList(PlanChains.getNearPart(part, side), marks);
  }

  /** The part and everything that can be reached from it. */
  static getLinkedParts(part: Module | null, excluded: Module | null = null, withWalls = false): (Module | WallData)[] {
    if (!part || part === excluded) return [];
    const list: (Module | WallData)[] = [part];
    PlanChains.findLinkedPart(part, list, excluded, withWalls);
    return list;
  }

  static findLinkedPart(
    part: Module,
    list: (Module | WallData)[],
    excluded: Module | null = null,
    withWalls = false,
  ): void {
    for (const side of ['l', 'r', 't', 'b'] as const) {
      const next = PlanChains.getNearPart(part, side);
      if (!next || next === excluded || list.includes(next)) continue;
      list.push(next);
      PlanChains.findLinkedPart(next, list, excluded, withWalls);
    }
    if (!withWalls || !isFrame(part)) return;
    const { leftWall, topWall, rightWall, bottomWall, bgWall } = part;
    for (const wall of [leftWall, topWall, rightWall, bottomWall, bgWall]) if (wall) list.push(wall);
  }

  /** The part and what can be reached from it to the left and right alone. */
  static getRightLeftParts(part: Module | null, excluded: Module | null = null): Module[] {
    if (!part || part === excluded) return [];
    const list = [part];
    PlanChains.findRightLeftPart(part, list, excluded);
    return list;
  }

  static findRightLeftPart(part: Module, list: Module[], excluded: Module | null = null): void {
    for (const side of ['l', 'r'] as const) {
      const next = PlanChains.getNearPart(part, side);
      if (!next || next === excluded || list.includes(next)) continue;
      list.push(next);
      PlanChains.findRightLeftPart(next, list, excluded);
    }
  }
}

/** The module and those after it. Corner posts have only a left and a right, which stand for top and bottom too. */
function walk(start: Module | null, side: Side): Module[] {
  const parts = new Set<Module>();
  const back = side === 'l' || side === 't';
  for (let next = start; next && !parts.has(next); next = back ? next.rigupLeft : next.rigupRight) parts.add(next);
  return [...parts];
}
