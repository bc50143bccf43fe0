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
import { MathUtil } from '@edit/geometry/MathUtil';
import type { BudgetAccessLenData } from './BudgetAccessLenData';
import type { BudgetFillData } from './BudgetFillData';
import type { BudgetItemData } from './BudgetItemData';
import { isListed, ProjectExportBudgetCommand } from './ProjectExportBudgetCommand';

const SEPARATOR = '、';

const isRect = (pane: PartGlassData | PartYarnData): boolean =>
  (!pane.area || AreaUtil.isRectangle(pane.area)) && !(isPart(pane, PartCode.GLASS) && pane.holeInfo.length);

/** Lists equal sizes once, with their count. */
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

const barOf = ({ bale, label, partName, position }: BudgetAccessLenData): string =>
  [bale, partName || label, position].join(' ').trim();

/** The name of a pane, with the panes and processing that the user has chosen. */
function nameOf(pane: PartGlassData | PartYarnData): string {
  const name = isPart(pane, PartCode.GLASS) ? GlassUtil.createGlassLabel(pane) : '';
  return name && name !== GlassUtil.retrieveDefaultLabel(pane as PartGlassData) ? name : pane.label;
}

/**
 * The sizes that a plan keeps of its cut list. The list itself is made from today's catalog: when the shop has changed
 * a profile since a window was ordered, its bars get other lengths than its other parts were made for.
 */
export class KeptCutsUtil extends NoInstance {
  /** Of a calculated plan. */
  static of(plan: ProjectData): KeptCuts {
    const { accessLensInView, fillsInView, sectionsInView } = ProjectExportBudgetCommand.list(plan);
    const sizes = new Map<string, unknown[]>();
    const add = (name: string, size: unknown): void => void sizes.set(name, [...(sizes.get(name) ?? []), size]);
    const seals = new Set<object>(accessLensInView);
    for (const line of [...sectionsInView, ...accessLensInView]) {
      const { cut, finalSize, position } = line;
      const isSawn = Boolean(position) || !seals.has(line);
      const height = MathUtil.float(Number(line.getProperty('arcHeight')) || 0, 1);
      const all = [finalSize, isSawn && cut, height && `弧高${height}`];
      add(barOf(line), all.filter(Boolean).join(' '));
    }
    // Panes that the shop's formulas size: those between rails and security meshes, and in some series all.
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
   * Sizes at the time when the plan was saved, for the lines that have other sizes now. Parts of the window may have
   * been made by them, so the user decides which sizes the rest is cut to.
   * @returns by the ids of the lines
   */
  static formerSizes(plan: ProjectData): ReadonlyMap<string, string> {
    const { budget, cuts, parts } = plan;
    const sizes = new Map<string, string>();
    if (!budget || !cuts) return sizes;
    const now = KeptCutsUtil.of(plan);
    const compare = ({ id }: BudgetItemData, ...names: readonly string[]): void => {
      const changed = names.find((name) => cuts[name] !== now[name]);
      if (changed) sizes.set(id, countAlike(cuts[changed]));
    };
    for (const line of [...budget.sectionsInView, ...budget.accessLensInView]) compare(line, barOf(line));
    for (const line of budget.fillsInView) {
      const pane = parts.get(line.partID);
      const { bale } = pane ?? line;
      const drawn = pane && isPart(pane, PartCode.GLASS, PartCode.YARN) ? nameOf(pane) : '';
      compare(line, `${bale} ${drawn}`, `${bale} ${descOf(line)}`);
    }
    return sizes;
  }
}
