import { isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { CornerUtil } from '@edit/document/corners/CornerUtil';
import { FrameInfoUtil } from '@edit/document/plan/FrameInfoUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { JsonMap } from '@edit/framework/records/VO';

/** What a shop would miss, by the keys of a frame's and a post's record. */
const LOOK = [
  ...(['length', 'height', 'segmentsHorizontal', 'segmentsVertical', 'colorLabel'] as const),
  ...(['labelsLeafActive', 'numLeafBrights', 'labelsFanGlass', 'labelsFanYarn'] as const),
] as const;

/**
 * The windows that a plan shows beside its own: it is one line of an order, and they are others. Whatever is drawn of them
 * here, they are made and paid as their own lines have them.
 */
export class Neighbours {
  /** How each was drawn when the plan came, until the user has read that it belongs elsewhere. */
  private readonly known = new Map<Module, string>();

  look({ modules, ownModules }: ProjectData): void {
    this.known.clear();
    for (const module of modules) if (!ownModules.includes(module)) this.known.set(module, lookOf(module));
  }

  /** @returns the numbers of those that are drawn in another way now, each once */
  takeChanged({ modules }: ProjectData): string[] {
    const changed = [...this.known].filter(([module, look]) => !modules.includes(module) || lookOf(module) !== look);
    for (const [module] of changed) this.known.delete(module);
    return changed.map(([{ bale }]) => bale);
  }
}

function lookOf(module: Module): string {
  const record: JsonMap = {};
  if (isPart(module, PartCode.FRAME)) FrameInfoUtil.exportInfo(module, record);
  else CornerUtil.exportInfo(module, record);
  return JSON.stringify(LOOK.map((key) => record[key]));
}
