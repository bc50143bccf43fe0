import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { ProfileType } from '@edit/codes/ProfileType';
import { GlassUtil } from '@edit/document/fills/GlassUtil';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartYarnData } from '@edit/document/fills/PartYarnData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import { SectionUtil } from '@edit/document/parts/SectionUtil';
import type { KeptCuts, ProjectData } from '@edit/document/plan/ProjectData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { CVAlert, READ } from '@edit/framework/messages/CVAlert';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { BudgetFillData } from './BudgetFillData';
import { isListed, ProjectExportBudgetCommand } from './ProjectExportBudgetCommand';

const SEPARATOR = '、';
/** Changes that one message names. */
const SHOWN = 12;

const isRect = (pane: PartGlassData | PartYarnData): boolean =>
  (!pane.area || AreaUtil.isRectangle(pane.area)) && !(isPart(pane, PartCode.GLASS) && pane.holeInfo.length);

/** Equal pieces are told once. */
function countAlike(sizes = '无'): string {
  const all = sizes.split(SEPARATOR);
  const tell = (size: string): string => {
    const { length } = all.filter((each) => each === size);
    return length > 1 ? `${size}（${length}件）` : size;
  };
  return [...new Set(all)].map(tell).join(SEPARATOR);
}

/** @param isIrregular more is done to the pane than to cut a rectangle */
const tellPane = (width: number, height: number, isIrregular: boolean): string =>
  `${MathUtil.float(width, 1)}×${MathUtil.float(height, 1)}${isIrregular ? ' 异形' : ''}`;

/** What a pane is made of: a glass by all its layers. */
const descOf = (line: BudgetFillData): string =>
  (line.type === ProfileType.FILL_GLASS && String(line.getProperty('fanDesc') ?? '')) || line.label;

/** Panes and processing that somebody has chosen belong to the name. */
function nameOf(pane: PartGlassData | PartYarnData): string {
  const name = isPart(pane, PartCode.GLASS) ? GlassUtil.createGlassLabel(pane) : '';
  return name && name !== GlassUtil.retrieveDefaultLabel(pane as PartGlassData) ? name : pane.label;
}

/**
 * What a plan remembers of its cut list. The list itself is made from today's catalog: when the shop has changed a profile
 * since a window was ordered, its bars come out in other lengths than its other parts were made for.
 */
export class KeptCutsUtil extends NoInstance {
  /** Of a calculated plan. */
  static of(plan: ProjectData): KeptCuts {
    const { accessLensInView, fillsInView, sectionsInView } = ProjectExportBudgetCommand.list(plan);
    const sizes = new Map<string, unknown[]>();
    const add = (name: string, size: unknown): void => void sizes.set(name, [...(sizes.get(name) ?? []), size]);
    const seals = new Set<object>(accessLensInView);
    for (const line of [...sectionsInView, ...accessLensInView]) {
      const { bale, cut, finalSize, label, partName, position } = line;
      const isSawn = Boolean(position) || !seals.has(line);
      const height = MathUtil.float(Number(line.getProperty('arcHeight')) || 0, 1);
      const all = [finalSize, isSawn && cut, height && `弧高${height}`];
      add([bale, partName || label, position].join(' ').trim(), all.filter(Boolean).join(' '));
    }
    // Those between rails and security meshes are cut by the shop's formulas, and in some series all.
    const byFormula = fillsInView.filter(
      ({ count, layerIndex, type }) => count > 0 && !(layerIndex > 1) && type !== ProfileType.FILL_TECHNICS,
    );
    const sized = new Set(byFormula.map(({ partID }) => partID));
    for (const pane of plan.partsOf(PartCode.GLASS, PartCode.YARN)) {
      const { bale, cancle, fan, id, layout } = pane;
      if (!(layout.length > 0) || cancle || fan?.rail || SectionUtil.breaked(pane)) continue;
      if (sized.has(id) && !isListed(pane)) continue;
      add(`${bale} ${nameOf(pane)}`, tellPane(layout.length, layout.height, !isRect(pane)));
    }
    for (const line of byFormula) {
      const { bale } = plan.parts.get(line.partID) ?? line;
      add(`${bale} ${descOf(line)}`, tellPane(line.finalWidth, line.finalHeight, line.isIrregular === 1));
    }
    return Object.fromEntries([...sizes].map(([name, each]) => [name, each.join(SEPARATOR)]));
  }

  /**
   * Says what is cut in another way than when the plan was saved: other parts of the window may be made by now, and somebody
   * has to decide by which sizes the rest is cut.
   * @param now the list of today's catalog
   */
  static tellChanges(plan: ProjectData, now = KeptCutsUtil.of(plan)): void {
    const { cuts, hasHostIDs } = plan;
    if (!cuts) return;
    // A line of an order may have just some frames of its plan.
    const names = new Set([...Object.keys(now), ...(hasHostIDs ? [] : Object.keys(cuts))]);
    const changes = [...names].filter((name) => cuts[name] !== now[name]);
    if (!changes.length) return;
    const shown = changes
      .slice(0, SHOWN)
      .map((name) => `${name}：${countAlike(cuts[name])} → ${countAlike(now[name])}`);
    const more = changes.length > SHOWN ? `\n等共${changes.length}项` : '';
    const text = '程序或建库数据有更新，以下内容与保存方案时不同，请核对后再下料：';
    CVAlert.show('算料', `${text}\n${shown.join('\n')}${more}`, null, READ);
  }

  /** The workshop's sheet has today's list from now on. */
  static keep(plan: ProjectData): void {
    const now = KeptCutsUtil.of(plan);
    KeptCutsUtil.tellChanges(plan, now);
    plan.cuts = now;
  }
}
