import { PartCode } from '@edit/codes/PartCode';
import type { KeptCuts, ProjectData } from '@edit/document/plan/ProjectData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { CVAlert, READ } from '@edit/framework/messages/CVAlert';
import { MathUtil } from '@edit/geometry/MathUtil';
import { ProjectExportBudgetCommand } from './ProjectExportBudgetCommand';

/** Changes that one message names. */
const SHOWN = 12;

/**
 * What a plan remembers of its cut list. The list itself is made from today's catalog: when the shop has changed a profile
 * since a window was ordered, its bars come out in other lengths than its other parts were made for.
 */
export class KeptCutsUtil extends NoInstance {
  /** Of a calculated plan. */
  static of(plan: ProjectData): KeptCuts {
    const { accessLensInView, sectionsInView } = ProjectExportBudgetCommand.list(plan);
    const sizes = new Map<string, unknown[]>();
    const add = (name: string, size: unknown): void => void sizes.set(name, [...(sizes.get(name) ?? []), size]);
    for (const { bale, finalSize, label, partName, position } of [...sectionsInView, ...accessLensInView])
      add([bale, partName || label, position].join(' ').trim(), finalSize);
    // Panes between rails are cut by the shop's formulas.
    for (const { bale, cancle, fan, label: name, layout } of plan.partsOf(PartCode.GLASS, PartCode.YARN))
      if (layout.length > 0 && !cancle && !fan?.rail)
        add(`${bale} ${name}`, `${MathUtil.float(layout.length, 1)}×${MathUtil.float(layout.height, 1)}`);
    return Object.fromEntries([...sizes].map(([name, each]) => [name, each.join('、')]));
  }

  /** What the list of a calculated plan says in another way than when the plan was saved. */
  static changes(plan: ProjectData): string[] {
    const { cuts } = plan;
    if (!cuts) return [];
    const now = KeptCutsUtil.of(plan);
    // A line of an order may have just some frames of its plan.
    const names = new Set([...Object.keys(now), ...(plan.hasHostIDs ? [] : Object.keys(cuts))]);
    const isOther = (name: string): boolean => now[name] !== cuts[name];
    return [...names].filter(isOther).map((name) => `${name}：${cuts[name] ?? '无'} → ${now[name] ?? '无'}`);
  }

  /** Other parts of the window may be made by now, and somebody has to decide by which sizes the rest is cut. */
  static tellChanges(plan: ProjectData): void {
    const changes = KeptCutsUtil.changes(plan);
    if (!changes.length) return;
    const more = changes.length > SHOWN ? `\n等共${changes.length}项` : '';
    const text = '建库数据有更新，以下内容与保存方案时不同，请核对后再下料：';
    CVAlert.show('算料', `${text}\n${changes.slice(0, SHOWN).join('\n')}${more}`, null, READ);
  }

  /** The workshop's sheet has today's list from now on. */
  static keep(plan: ProjectData): void {
    KeptCutsUtil.tellChanges(plan);
    plan.cuts = KeptCutsUtil.of(plan);
  }
}
