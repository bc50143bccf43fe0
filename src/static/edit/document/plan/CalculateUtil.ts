import { isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { NoInstance } from '@edit/framework/core/NoInstance';
import type { PartFrameData } from '../frames/PartFrameData';
import { OpenPlan } from './OpenPlan';
import type { ProjectData } from './ProjectData';

/** In the order in which chains are looked for. */
function neighbours(module: Module, uprightOnly = false): Module[] {
  const sides = [module.rigupLeft, module.rigupRight];
  if (isPart(module, PartCode.FRAME) && !uprightOnly) sides.push(module.rigupTop, module.rigupBottom);
  return sides.filter((side) => side !== null);
}

/** Finds how frames and corner posts hang together. */
export class CalculateUtil extends NoInstance {
  /** Of each module, all modules linked with it; as the last search for a chain found them. */
  static relationDic: ReadonlyMap<Module, readonly Module[]> = new Map();
  /** The state of the plan that they were found in. */
  private static found: { plan: ProjectData; revision: number } | null = null;

  /** Adds the module and everything linked with it. */
  static findRelations(module: Module | null, list: Module[], known = new Set(list)): void {
    if (!module || known.has(module)) return;
    known.add(module);
    list.push(module);
    for (const next of neighbours(module)) CalculateUtil.findRelations(next, list, known);
  }

  private static updateRelations(plan: ProjectData | null): void {
    const { found } = CalculateUtil;
    if (plan && found?.plan === plan && found.revision === plan.parts.revision) return;
    const groups = new Map<Module, readonly Module[]>();
    for (const module of [...(plan?.frames ?? []), ...(plan?.corners ?? [])]) {
      if (groups.has(module)) continue;
      const group: Module[] = [];
      CalculateUtil.findRelations(module, group);
      for (const member of group) if (!groups.has(member)) groups.set(member, group);
    }
    CalculateUtil.relationDic = groups;
    CalculateUtil.found = plan && { plan, revision: plan.parts.revision };
  }

  /**
   * The modules from this one to the main frame, both included; empty when there is no way.
   * @param uprightOnly only past upright joints, as the plan view shows them
   */
  static getPartChainList(module: Module, uprightOnly = false): Module[] {
    const plan = OpenPlan.data;
    CalculateUtil.updateRelations(plan);
    const chain: Module[] = [];
    CalculateUtil.findChain(module, chain, uprightOnly, plan?.mainFrame ?? null);
    return chain;
  }

  /**
   * Extends the chain to the main frame, if there is a way. A group of modules that was placed freely ends at its frame
   * with position "-1" instead, and the main frame follows it.
   * @param tried modules that no way leads on from
   */
  static findChain(
    module: Module,
    chain: Module[],
    uprightOnly: boolean,
    mainFrame: PartFrameData | null,
    tried = new Set<Module>(),
  ): boolean {
    tried.add(module);
    chain.push(module);
    if (module === mainFrame) return true;
    if (isPart(module, PartCode.FRAME) || !uprightOnly || module.shape === 'corner_v')
      for (const next of neighbours(module, uprightOnly))
        if (!tried.has(next) && CalculateUtil.findChain(next, chain, uprightOnly, mainFrame, tried)) return true;
    const free = isPart(module, PartCode.FRAME) && module.position === '-1';
    if (free && mainFrame && !CalculateUtil.relationDic.get(module)?.includes(mainFrame)) {
      chain.push(mainFrame);
      return true;
    }
    chain.pop();
    return false;
  }
}
