import { childrenOf, isPart } from '@edit/codes/kinds';
import { LeafType } from '@edit/codes/LeafType';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFillData } from '@edit/document/fills/PartFillData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { OpenPlan } from '@edit/document/plan/OpenPlan';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { withCoords } from '@edit/document/plan/withCoords';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { CommandEvent } from '@edit/framework/events/CommandEvent';
import { assign } from '@edit/framework/records/assign';
import { Memo } from '@edit/framework/records/Memo';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { VariableProjectUtil } from '../formula/VariableProjectUtil';
import { BudgetData } from './BudgetData';
import { BudgetWriter } from './BudgetWriter';
import { DrawnLines } from './DrawnLines';
import { FillLines } from './FillLines';
import { FormulaLines } from './FormulaLines';
import { ProjectCheckFormulaCommand, WITH_FORMULAS } from './ProjectCheckFormulaCommand';

const BARS = [
  PartCode.SECTION_BATTEN,
  PartCode.SECTION_FAN,
  PartCode.SECTION_FAN_ACCESS,
  PartCode.SECTION_FRAME,
  PartCode.SECTION_FRAME_ACCESS,
  PartCode.SECTION_STICK,
  PartCode.SECTION_STICK_ACCESS,
  PartCode.SECTION_STICK_FAN,
  PartCode.SECTION_STICK_FAN_ACCESS,
  PartCode.SECTION_STICK_FAN_BATTEN,
  PartCode.SECTION_TRANSFER,
  PartCode.SECTION_TRANSFER_ACCESS,
] as const;

/** Which fills a series lists, by its number: all, or those of leaves of one type; with any other none. */
const LISTED_FILLS: Readonly<Record<number, string | undefined>> = { 3: LeafType.BRIGHT, 4: LeafType.ACTIVE };
const ALL_FILLS = 2;

/** Makes the cut and material list of a plan that has been calculated. Lines that were changed by hand are made anew. */
export class ProjectExportBudgetCommand extends DWCommand {
  /** @param split gives each window of the plan lines of its own, in place of one line with a count */
  constructor(
    readonly project: ProjectData,
    private readonly split = false,
  ) {
    super({ sync: false, revokable: false });
  }

  override processExecute(): void {
    const check = new ProjectCheckFormulaCommand(this.project);
    check.addEventListener(CommandEvent.COMMAND_END, () => {
      try {
        this.exportBudgets();
        this.commandEnd();
      } catch (error) {
        this.commandFail(error);
      }
    });
    check.execute();
  }

  /** Makes the list of a calculated plan without its panes, doesn't keep it in the plan, and shows no notices. */
  static list(plan: ProjectData): BudgetData {
    const budget = new BudgetData({ num: 1 });
    ReferLogics.instance.notice.collect(() => new ProjectExportBudgetCommand(plan).fill(budget, false));
    return budget;
  }

  private exportBudgets(): void {
    const { project } = this;
    this.fill((project.budget ??= new BudgetData({ num: 1 })));
    project.needBudget = false;
  }

  /** @param withPanes takes longer: some of them are drawn for the glass workshop */
  private fill(budget: BudgetData, withPanes = true): void {
    const { project, split } = this;
    assign(budget, { project, sections: [], fills: [], accessNums: [], accessLens: [] });
    const writer = new BudgetWriter(project, budget, split);
    const work = (): void => VariableProjectUtil.whileListing(budget, () => this.write(writer, withPanes));
    // Formulas find leaves from the foot up, as the calculation does.
    OpenPlan.within(project, () => withCoords(project, 'a3d', () => Memo.within(work)));
    writer.finish();
  }

  private write(writer: BudgetWriter, withPanes: boolean): void {
    const drawn = new DrawnLines(writer);
    const fills = new FillLines(writer);
    const formulas = new FormulaLines(writer, fills);
    const parts = this.project.parts.toArray().filter(({ hasFailed }) => !hasFailed);
    // The bars first: formulas of other items may read their weight.
    for (const part of parts)
      if (isPart(part, ...BARS)) drawn.addSection(part);
      else if (isPart(part, PartCode.SECTION_CORNER)) drawn.addCorner(part);
    writer.budget.updateView();
    for (const part of parts) {
      if (isPart(part, PartCode.METAL_FAN, PartCode.METAL_FRAME)) drawn.addMetal(part);
      else if (isPart(part, PartCode.GLASS)) {
        if (withPanes && isListed(part)) fills.addGlass(part);
      } else if (isPart(part, PartCode.YARN)) {
        if (withPanes && isListed(part)) fills.addYarn(part);
      } else if (isPart(part, ...WITH_FORMULAS)) formulas.add(part);
    }
    if (withPanes) this.checkRails(writer);
  }

  /** Warns of panes between rails that no formula of the shop lists: they would be missing in the order. */
  private checkRails(writer: BudgetWriter): void {
    const listed = new Set(writer.budget.fills.map(({ partID }) => partID));
    for (const fan of this.project.partsOf(PartCode.FAN)) {
      const fill = fan.rail && childrenOf(fan, PartCode.GLASS, PartCode.YARN)[0];
      if (!fill?.layout.visible || !fan.visible || listed.has(fill.id) || !isListed(fill) || !PartUtil.inHost(fan))
        continue;
      if (!fan.hasFailed) writer.warn(fan, `${fan.bale}有扇中横，但没有玻纱算料公式，料单中缺少其玻纱！`, '算料');
    }
  }
}

/** Whether the series lists a fill as it is drawn. Others are sized by formulas, if at all. */
export function isListed({ bom, leaf }: PartFillData): boolean {
  if (!bom || bom.isFillBudget === ALL_FILLS) return true;
  return leaf !== null && LISTED_FILLS[bom.isFillBudget] === leaf.type;
}
