import { isPart, type Module } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { PocketType } from '@edit/codes/PocketType';
import { CornerUtil } from '@edit/document/corners/CornerUtil';
import { FrameInfoUtil } from '@edit/document/plan/FrameInfoUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import type { JsonMap } from '@edit/framework/records/VO';
import { MathUtil } from '@edit/geometry/MathUtil';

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
  private of: ProjectData | null = null;
  /** How each was drawn when the plan came. */
  private readonly known = new Map<Module, Look>();
  /** By what it differs from that, as the user has read. */
  private readonly told = new Map<Module, readonly string[]>();

  look(plan: ProjectData): void {
    const { modules, ownModules } = plan;
    this.of = plan;
    this.known.clear();
    this.told.clear();
    for (const module of modules) if (!ownModules.includes(module)) this.known.set(module, lookOf(module, plan));
  }

  /** @returns the numbers of those that are drawn in another way now: once for their sizes, and again for their colour */
  takeChanged(plan: ProjectData): string[] {
    if (plan !== this.of) return []; // a new one has none
    const changed = [...this.known].flatMap(([module, look]) => {
      const now = plan.modules.includes(module) ? lookOf(module, plan) : {};
      const others = Object.keys(look).filter((key) => now[key] !== look[key]);
      const told = this.told.get(module) ?? [];
      this.told.set(module, others);
      return others.some((key) => !told.includes(key)) ? module : [];
    });
    return changed.map((module) => (hasCasing(module) ? `${module.bale}（含包套）` : module.bale));
  }
}

type Look = Readonly<Record<string, string>>;

/** The casing belongs to one frame, and goes around all. */
function hasCasing(module: Module): boolean {
  const type = module.orderOptions?.find(({ variable }) => variable === 'btlx')?.value;
  return Boolean(type) && type !== PocketType.POCKET_NONE;
}

function lookOf(module: Module, plan: ProjectData): Look {
  const record: JsonMap = {};
  if (isPart(module, PartCode.FRAME)) FrameInfoUtil.exportInfo(module, record);
  else CornerUtil.exportInfo(module, record);
  const { height, width } = ProjectUtil.calculateProjectRect(plan);
  const around = hasCasing(module) ? [width, height].map((size) => MathUtil.float(size, 2)) : [];
  return Object.fromEntries([...LOOK.map((key) => [key, String(record[key])]), ['around', String(around)]]);
}
