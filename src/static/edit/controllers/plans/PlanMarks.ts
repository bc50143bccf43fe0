import { EditReach, reachOf } from '@edit/document/plan/EditReach';
import type { KeptCuts, ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh } from '@edit/framework/commands/Refresh';
import { RefusedError } from '@edit/framework/errors/RefusedError';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { assign } from '@edit/framework/records/assign';
import { Journal, type Write } from '@edit/framework/records/Journal';
import { PlanWork } from './PlanWork';

/**
 * What is stale of the open plan: its validation, lists, price and model, and its stored copy. Commands hold no marks:
 * they are set by what was written, when a command ends, and again after its undo and redo.
 */
export class PlanMarks extends DWLogic {
  readonly work = new PlanWork();

  protected get data(): ProjectData | null {
    return this.config.project.data;
  }

  /** Says why the plan and its order may not be changed. False, and silent, when they may. */
  refusesEdits(): boolean {
    const lock = ProjectUtil.retrieveLock();
    if (lock) CVPrompt.show(lock);
    return lock !== '';
  }

  /** Marks what an edit has made out of date. One of a locked plan is taken back. */
  markWritten(writes: readonly Write[]): void {
    const reach = this.data ? reachOf(this.data, writes) : EditReach.NONE;
    if (reach === EditReach.NONE) return;
    const lock = ProjectUtil.retrieveLock();
    if (lock) throw new RefusedError(lock);
    const markStale = (): void => {
      if (reach === EditReach.COUNT) this.invalidateCheck();
      if (reach === EditReach.DESIGN) this.invalidateValidate();
      if (reach === EditReach.LAYOUT) this.invalidateCalculate();
    };
    if (reach >= EditReach.LAYOUT) this.leaveCuts(this.data!);
    markStale();
    Refresh.repeat(markStale);
    this.work.markUnsaved();
  }

  /** Each design has the cuts that it was saved with itself, also after an undo or redo across a save. */
  private leaveCuts(plan: ProjectData): void {
    let others: KeptCuts | null = null;
    const swap = (): void => Journal.aside(() => ([plan.cuts, others] = [others, plan.cuts]));
    Journal.write(swap, swap, null);
  }

  /**
   * The design has changed, or it has been validated.
   * @param pass the result of a validation, -1 to keep the present one
   */
  invalidateValidate(need = true, pass = 0): void {
    if (need) {
      this.logics.edge.clearTips();
      this.logics.notice.clear();
      this.mark({ needValidate: true, passValidate: 0 });
      this.invalidateCalculate();
    } else this.mark({ needValidate: false, ...(pass > -1 && { passValidate: pass }) });
    const { quick } = this.config.menu;
    if (quick && this.data) quick.enabled = this.data.hasPassed || this.data.emptyParts;
    this.logics.toolBar.updateState();
  }

  /** The plan has to be checked once more, though it is as it was quoted: if its price changes, that is news. */
  invalidateCheck(): void {
    const { priceOutdated } = this.data ?? {};
    this.invalidateValidate();
    this.mark({ priceOutdated });
  }

  /** Sizes are stale, and with them all that is made from them. */
  invalidateCalculate(need = true): void {
    this.mark({ needCalculate: need });
    if (!need) return this.offerCuts();
    this.invalidateModel();
    this.invalidateBudgetAndPrice();
  }

  /** Plans that were stored without a cut list can be saved with it now. */
  private offerCuts(): void {
    const { data } = this;
    if (data?.id && !data.cuts && !data.needSave) this.work.offerSave();
  }

  invalidateModel(need = true): void {
    this.mark({ needModel: need, ...(need && { model: null }) });
  }

  invalidateBudgetAndPrice(need = true): void {
    this.mark({ needBudget: need, needPrice: need, priceOutdated: need, ...(need && { budget: null }) });
  }

  /** For changes outside of commands, which mark what they have written by themselves. */
  invalidateDesign(): void {
    this.mark({ cuts: null });
    this.invalidateValidate();
    this.invalidateSave();
  }

  /**
   * The plan differs from its stored copy, or has been stored.
   * @returns the former mark
   */
  invalidateSave(need = true): boolean {
    return this.work.invalidateSave(need);
  }

  private mark(marks: Partial<ProjectData>): void {
    if (this.data) assign(this.data, marks);
  }
}
