import { ProfileUtil } from '@edit/calculation/profiles/ProfileUtil';
import { ProfileType } from '@edit/catalog/codes/ProfileType';
import { PartCode } from '@edit/document/codes/PartCode';
import { ValidateStateConsts } from '@edit/document/codes/ValidateStateConsts';
import type { PartData } from '@edit/document/parts/PartData';
import { isPart } from '@edit/document/parts/kinds';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { PartUtil } from '@edit/document/registry/PartUtil';
import type { Command } from '@edit/framework/commands/Command';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { GlassListLoadDataCommand } from '@edit/server/loaders/GlassListLoadDataCommand';
import { MetalListLoadDataCommand } from '@edit/server/loaders/MetalListLoadDataCommand';
import { MetalPackListLoadDataCommand } from '@edit/server/loaders/MetalPackListLoadDataCommand';
import { UNLIMITED } from '@edit/server/loaders/requestIDs';
import { runLoads } from '@edit/server/loaders/runLoads';
import { SectionListLoadDataCommand } from '@edit/server/loaders/SectionListLoadDataCommand';
import { YarnListLoadDataCommand } from '@edit/server/loaders/YarnListLoadDataCommand';
import { VariableUtil } from '../formula/VariableUtil';
import { FormulaLines } from './FormulaLines';

const BY_NUMBER = 2;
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
    super(false, false);
  }

  override processExecute(): void {
    const missing = new Map<number, Set<string>>();
    for (const part of this.project.parts.toArray())
      if (part.host?.passValidate !== ValidateStateConsts.FAILED) this.check(part, missing);
    const loads = Object.entries(LOADS).flatMap(([type, load]) => {
      const numbers = missing.get(Number(type));
      return numbers ? [load([...numbers])] : [];
    });
    void runLoads(loads, 1).then(() => this.commandEnd());
  }

  private check(part: PartData, missing: Map<number, Set<string>>): void {
    if (!isPart(part, ...WITH_FORMULAS) || !part.visible || !part.template || !PartUtil.inHost(part)) return;
    for (const formula of part.template.quotationBudgets ?? []) {
      const { formulaProfileID, profileIDType } = formula;
      if (profileIDType !== BY_NUMBER || FormulaLines.fillWord(formula, part)) continue;
      const { code, data } = VariableUtil.value(formulaProfileID, part, this.project, 2, true);
      const number = code === 400 ? '' : String(data ?? '');
      const type = formula.profileType === ProfileType.ACCESS_LEN ? ProfileType.SECTION : formula.profileType;
      if (!number || ProfileUtil.retrieveProfileID(formula.profileType, number)) continue;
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
