import { isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { NoInstance } from '@edit/framework/core/NoInstance';

const LINKS = ['rigupLeft', 'rigupTop', 'rigupRight', 'rigupBottom'] as const;
const LETTERS = ['l', 't', 'r', 'b'] as const;

/** Joins frames and corner posts. Sides count as those of a rectangle: 0 left, 1 top, 2 right, 3 bottom. */
export class DockUtil extends NoInstance {
  static readonly LEFT = 0;
  static readonly TOP = 1;
  static readonly RIGHT = 2;
  static readonly BOTTOM = 3;
  /** Joined to nothing; of corner posts the level ones. */
  static readonly FREE = 9;
  static readonly FREE_VERTICAL = 10;

  /** Where a chain of modules ends on that side; the module itself when nothing is joined to it there. */
  static retrieveEnd(part: Module, side: number): Module {
    return ProjectUtil.getEndPart(part, LETTERS[side]!) ?? part;
  }

  /** Joins a module to that side of another, or takes whatever is joined there off again. */
  static join(part: Module, side: number, neighbour: Module | null): void {
    const old = DockUtil.getNeighbour(part, side);
    if (old && old !== neighbour) link(old, opposite(side), null);
    link(part, side, neighbour);
    if (neighbour) link(neighbour, opposite(side), part);
  }

  static getNeighbour(part: Module, side: number): Module | null {
    return isPart(part, PartCode.FRAME) ? part[LINKS[side]!] : part[postLink(side)];
  }
}

const opposite = (side: number): number => (side + 2) % 4;

/** A corner post has two neighbours: left or above, and right or below. */
const postLink = (side: number) => (side < DockUtil.RIGHT ? 'rigupLeft' : 'rigupRight');

function link(part: Module, side: number, to: Module | null): void {
  if (isPart(part, PartCode.FRAME)) part[LINKS[side]!] = to;
  else part[postLink(side)] = to;
}
