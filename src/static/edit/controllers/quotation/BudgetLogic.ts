import type { ProfileSectionData } from '@edit/catalog/materials/ProfileSectionData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { DWCommand } from '@edit/framework/commands/DWCommand';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { CommandEvent } from '@edit/framework/events/CommandEvent';
import type { Panels } from '@edit/framework/registries/Panels';
import type { LineEditor } from '@edit/framework/registries/panels/LineEditor';
import { BudgetAccessLenData } from '@edit/quotation/budget/BudgetAccessLenData';
import type { BudgetData } from '@edit/quotation/budget/BudgetData';
import { BudgetSectionData } from '@edit/quotation/budget/BudgetSectionData';
import { KeptCutsUtil } from '@edit/quotation/budget/KeptCutsUtil';
import { ProjectExportBudgetCommand } from '@edit/quotation/budget/ProjectExportBudgetCommand';
import { ProjectResultsCommand } from '@edit/quotation/ProjectResultsCommand';
import { ProjectPreValidateCommand } from '@edit/server/quotation/ProjectPreValidateCommand';

type Line = BudgetAccessLenData;

/** Values of a line that the user adds. */
const NEW_LINE = { unit: 'mm', originSize: 0.01, finalSize: 0.01, lapA: '45/', lapB: '45\\' };
/** Below the address of the shop's server. */
const SAMPLES = 'data/upload/temp/';

/** The cut and material list, and the lines of it that are made by hand. */
export class BudgetLogic extends DWLogic {
  /** Opens the panel at once, and brings the list up to date. */
  displayView(visible: boolean): void {
    const { plan, views } = this;
    this.logics.design.displayView(views.budget, visible);
    if (!visible) return;
    views.budget?.setData(plan?.budget ?? null);
    const isUsable = plan && !plan.empty && plan.hasPassed;
    views.budget?.setBusy(isUsable ?? false);
    if (isUsable) void this.bringUpToDate(plan).then(() => plan === this.plan && this.listChanged());
  }

  /** Checks, calculates and lists the plan, as far as that is needed. */
  private async bringUpToDate(plan: ProjectData): Promise<void> {
    const isStale = plan.needValidate || plan.needCalculate;
    if (!isStale && !plan.needBudget && plan.budget) return;
    const step = isStale ? new ProjectResultsCommand(plan) : new ProjectPreValidateCommand(plan);
    await this.run(step);
    // A list that lacks what couldn't be loaded would look complete.
    if (step.success && plan === this.plan) await this.run(new ProjectExportBudgetCommand(plan));
  }

  private run(command: DWCommand): Promise<void> {
    return new Promise((resolve) => {
      command.addEventListener(CommandEvent.COMMAND_END, () => resolve());
      this.execute(command);
    });
  }

  private listChanged(): void {
    const { plan, views } = this;
    const isCurrent = plan && !plan.needCalculate;
    views.budget?.setData(this.budget, isCurrent ? KeptCutsUtil.formerSizes(plan) : undefined);
    views.budget?.setBusy(false);
  }

  /** Leads the panel to one of its lists: bars, counted and long accessories, panes. */
  switchTab(index: number): void {
    this.views.budget?.switchTab(index);
  }

  // --- lines made by hand ---

  /**
   * Opens the editor of a bar, or closes it.
   * @param commit when it closes: puts what was edited into the list
   * @param line to be edited; left out, it is a new one
   */
  displaySection(visible: boolean, commit = false, line: BudgetSectionData | null = null): void {
    const { budget, views } = this;
    const edited = this.showEditor(views.sectionAdd, visible, line ?? new BudgetSectionData(NEW_LINE), !line);
    if (budget && commit && edited) this.store(edited, budget.sections, budget.sectionsInView);
  }

  /** The same for an accessory that is cut to length. */
  displayOther(visible: boolean, commit = false, line: BudgetAccessLenData | null = null): void {
    const { budget, views } = this;
    const edited = this.showEditor(views.otherAdd, visible, line ?? new BudgetAccessLenData(NEW_LINE), !line);
    this.logics.sketch.updateThumb();
    if (budget && commit && edited) this.store(edited, budget.accessLens, budget.accessLensInView);
  }

  deleteSection(line: BudgetSectionData): void {
    this.remove(line, this.budget?.sectionsInView);
  }

  deleteOther(line: BudgetAccessLenData): void {
    this.remove(line, this.budget?.accessLensInView);
  }

  /**
   * Opens the choice of a profile for the editor of a line, or closes it.
   * @param commit when it closes: gives the editor the profile
   */
  displaySectionSelector(
    visible: boolean,
    commit = false,
    editor: Panels['sectionAdd' | 'otherAdd'] | null = null,
    profile: ProfileSectionData | null = null,
  ): void {
    const { sectionSelector } = this.views;
    this.logics.design.displayView(sectionSelector, visible);
    if (!commit) {
      if (sectionSelector) sectionSelector.panel = editor;
      return;
    }
    const asking = editor ?? sectionSelector?.panel;
    if (!asking?.data || !profile) return;
    asking.label = profile.label;
    asking.data.profile = profile;
  }

  private get budget(): BudgetData | null {
    return this.plan?.budget ?? null;
  }

  /** @returns what was edited, when the editor closes */
  private showEditor<T extends Line>(
    editor: LineEditor<T> | undefined,
    visible: boolean,
    line: T,
    isNew: boolean,
  ): T | null {
    this.logics.design.displayView(editor, visible);
    if (!visible) return editor?.data ?? null;
    editor?.reset();
    if (editor) {
      editor.data = line.clone();
      editor.data.firstAdd = isNew;
    }
    return null;
  }

  private store<T extends Line>(edited: T, lines: T[], shown: T[]): void {
    const known = lines.find(({ id }) => id === edited.id);
    edited.firstAdd = false;
    if (known) known.parse(edited.toJSONObject());
    else for (const list of [lines, shown]) list.push(edited);
    this.linesEdited();
  }

  /** It stays in the file. */
  private remove<T extends Line>(line: T, shown: T[] = []): void {
    const place = shown.lastIndexOf(line);
    if (place < 0) return;
    line.deleted = true;
    shown.splice(place, 1);
    this.linesEdited();
  }

  private linesEdited(): void {
    this.logics.project.invalidateSave();
    this.listChanged();
  }

  // --- sample drawings ---

  /** The section of a profile, as the shop's server takes it. */
  downloadSectionCADDemo(): void {
    this.openSample('kssy.dxf');
  }

  /** The outline of a pane. */
  downloadFillCADDemo(): void {
    this.openSample('blxd.dxf');
  }

  private openSample(file: string): void {
    window.open(`${this.config.erpHost}${SAMPLES}${file}`, '_blank', 'noopener');
  }
}
