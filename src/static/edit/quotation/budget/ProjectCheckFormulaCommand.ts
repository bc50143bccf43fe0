/*
 * Finds the catalog numbers that a plan's formulas yield but the loaded catalog lacks, and loads
 * those items. The numbers are gathered by profile type over all parts first, so that each type
 * needs one request at most. ProjectExportBudgetCommand runs this and waits for its end before it
 * makes the list, as FormulaLines looks the items up without loading them.
 */
import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { ProfileType } from '@edit/codes/ProfileType';
import type { PartData } from '@edit/document/parts/PartData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { Command } from '@edit/framework/commands/Command';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { GlassListLoadDataCommand } from '@edit/server/materials/GlassListLoadDataCommand';
import { MetalListLoadDataCommand } from '@edit/server/materials/MetalListLoadDataCommand';
import { MetalPackListLoadDataCommand } from '@edit/server/materials/MetalPackListLoadDataCommand';
import { SectionListLoadDataCommand } from '@edit/server/materials/SectionListLoadDataCommand';
import { YarnListLoadDataCommand } from '@edit/server/materials/YarnListLoadDataCommand';
import { UNLIMITED } from '@edit/server/requestIDs';
import { runLoads } from '@edit/server/runLoads';
import { VariableUtil } from '../formula/VariableUtil';
import { FormulaLines } from './FormulaLines';

const BY_NUMBER = 2;
/**
 * Keyed by profile type. Accessories by length have no entry, because check files their numbers
 * under sections.
 */
const LOADS: Readonly<Record<number, (numbers: string[]) => Command>> = {
  [ProfileType.SECTION]: (numbers) => SectionListLoadDataCommand.byNumbers(numbers),
  [ProfileType.ACCESS_NUM]: (numbers) => new MetalListLoadDataCommand(null, null, 1, UNLIMITED, numbers.join()),
  [ProfileType.ACCESS_PAK]: (numbers) => new MetalPackListLoadDataCommand(null, numbers.join()),
  [ProfileType.FILL_GLASS]: (numbers) => new GlassListLoadDataCommand(null, null, 1, UNLIMITED, numbers.join()),
  [ProfileType.FILL_YARN]: (numbers) => new YarnListLoadDataCommand(null, numbers.join()),
};

/** Loads the items that the formulas of a plan name by their numbers. */
export class ProjectCheckFormulaCommand extends DWCommand {
  constructor(private readonly project: ProjectData) {
    super({ sync: false, revokable: false });
  }

  override processExecute(): void {
    const missing = new Map<number, Set<string>>();
    for (const part of this.project.parts.toArray()) if (!part.hasFailed) this.check(part, missing);
    // Object keys are text, so the type is turned back into a number to find its set. Types with
    // nothing missing make no request.
    const loads = Object.entries(LOADS).flatMap(([type, load]) => {
      const numbers = missing.get(Number(type));
      return numbers ? [load([...numbers])] : [];
    });
    // The end is told only after the loads are through, and also when there was nothing to load.
    void runLoads(loads, { limit: 1 }).then(() => this.commandEnd());
  }

  private check(part: PartData, missing: Map<number, Set<string>>): void {
    // The same conditions as in FormulaLines.add: a part that adds no lines needs no items.
    if (!isPart(part, ...WITH_FORMULAS) || !part.visible || !part.template || !PartUtil.inHost(part)) return;
    for (const formula of part.template.quotationBudgets ?? []) {
      const { formulaProfileID, profileIDType } = formula;
      // Fill words size a drawn pane and name no item, so they must not be looked up as numbers.
      if (profileIDType !== BY_NUMBER || FormulaLines.fillWord(formula, part)) continue;
      const { code, data } = VariableUtil.value(formulaProfileID, part, this.project, 2, true);
      const number = code === 400 ? '' : String(data ?? '');
      // Only the load is shared with sections; the lookup below still asks by the formula's own
      // type.
      const type = formula.profileType === ProfileType.ACCESS_LEN ? ProfileType.SECTION : formula.profileType;
      if (!number || ProfileUtil.retrieveProfileID(formula.profileType, number)) continue;
      // The set keeps a number once, however many formulas yield it.
      missing.set(type, (missing.get(type) ?? new Set()).add(number));
    }
  }
}

/** Parts whose designs have formulas. */
export const WITH_FORMULAS = [
  PartCode.FRAME,
  PartCode.STICK,
  PartCode.TRANSFER,
  PartCode.CORNER,
  PartCode.LEAF,
  PartCode.FAN,
] as const;
