import { EditReach, reachOf } from '@edit/document/plan/EditReach';
import type { KeptCuts, ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import type { PartTextData } from '@edit/document/texts/PartTextData';
import { DWLogic } from '@edit/framework/commands/DWLogic';
import { Refresh } from '@edit/framework/commands/Refresh';
import { RefusedError } from '@edit/framework/errors/RefusedError';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { assign } from '@edit/framework/records/assign';
import { Journal, type Write } from '@edit/framework/records/Journal';
import { pick } from '@edit/framework/records/pick';
import { isRemark } from '@shared/plans/isRemark';

/** A plan between two edits. */
export interface PlanState {
  readonly plan: ProjectData | null;
  readonly edits: number;
}

/**
 * What is stale of the open plan: its validation, lists, price and model, and its stored copy. Commands hold no marks:
 * they are set by what was written, when a command ends, and again after its undo and redo.
 */
export class PlanMarks extends DWLogic {
  private saves = 0;
  /** Grows with what no undo takes back, such as a discount. */
  private lasting = 0;
  /** Grows with every change, undo and redo that a save would store. */
  edits = 0;
  /** What the user was ready to lose. */
  private givenUp: PlanState | null = null;

  protected get data(): ProjectData | null {
    return this.config.project.data;
  }

  /** Whether work would be lost with the page that the user hasn't given up. */
  get hasUnsavedWork(): boolean {
    const { data } = this;
    if (!data || this.isGivenUp) return false;
    return data.notes.length > 0 || (data.needSave && !(data.empty && !data.holeList.length));
  }

  protected get state(): PlanState {
    return { plan: this.data, edits: this.edits };
  }

  protected isNow(state: PlanState | null): boolean {
    return state?.plan === this.data && state?.edits === this.edits;
  }

  protected get isGivenUp(): boolean {
    return this.isNow(this.givenUp);
  }

  /**
   * The plan goes out to be stored as it is now. From here on nobody knows whether the server still has a former state, also
   * when no answer comes.
   * @returns the edits so far, which the answer is about
   */
  beginSave(): number {
    this.saves++;
    return this.edits;
  }

  /** A stored plan was opened. What has been brought up to date in it isn't the user's work. */
  beginStored(): void {
    this.settleDrawing();
    this.giveUp();
  }

  /** A server has the drawing as it is now. Its order may not know of that yet. */
  settleDrawing(): void {
    const { data: plan } = this;
    if (!plan) return;
    plan.storedModules = plan.modules.map(({ id }) => id);
    const remarks = plan.modules.flatMap(({ orderOptions }) => orderOptions ?? []).filter(isRemark);
    plan.storedPlace = { ...pick(plan, 'holeList', 'install'), remarks: remarks.map(({ value }) => String(value)) };
  }

  /** Nothing is left of the drawing that a server has of the plan: another one was begun in its place. */
  get isReplaced(): boolean {
    const { data: plan } = this;
    if (!plan?.id || !plan.storedModules.length) return false;
    return !plan.modules.some(({ id }) => plan.storedModules.includes(id));
  }

  /** The user leaves the page, and has been asked. */
  giveUp(state: PlanState | null = this.state): void {
    this.givenUp = state;
  }

  /** The page may go before the user has written all notes. */
  holdNotes(notes: readonly PartTextData[]): void {
    const { data } = this;
    if (!data || !(notes.length || data.notes.length)) return;
    data.notes = notes;
    this.edits++;
    this.logics.toolBar.updateState();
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
    this.markUnsaved();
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
    if (data?.id && !data.cuts && !data.needSave) this.offerSave();
  }

  /** For what isn't the user's work: there is something to save, but leaving it is no loss. */
  offerSave(): void {
    if (!ProjectUtil.retrieveSavable()) return; // it is printed as another server has it
    this.withoutWork(() => this.invalidateSave());
  }

  private withoutWork(mark: () => void): void {
    const isWork = this.hasUnsavedWork;
    mark();
    if (!isWork) this.giveUp();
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

  private mark(marks: Partial<ProjectData>): void {
    if (this.data) assign(this.data, marks);
  }

  /**
   * The plan differs from its stored copy, or has been stored. An undo gives the former mark back, unless the plan has
   * been stored since: then the undone plan is one that nobody has stored. Nor does it when something was changed that
   * stays.
   * @returns the former mark
   */
  invalidateSave(need = true): boolean {
    if (!need) return this.markStored();
    if (!Refresh.inCommand) this.lasting++;
    return this.markUnsaved();
  }

  /** There is the result of a check to be stored. An undo of the edit before takes that along. */
  markChecked(): void {
    this.withoutWork(() => this.markUnsaved());
  }

  private markUnsaved(): boolean {
    const plan = this.data;
    if (!plan) return false;
    const former = plan.needSave;
    // Its check may be done anew, but nobody can store that, nor has to.
    if (ProjectUtil.retrieveLock()) return former;
    let before = former;
    let { lasting, saves } = this;
    Journal.write(
      () => {
        before = plan.needSave;
        ({ lasting, saves } = this);
        this.edits++;
        plan.needSave = true;
      },
      () => {
        this.edits++;
        plan.needSave = before || this.saves !== saves || this.lasting !== lasting;
      },
      null,
    );
    this.logics.toolBar.updateState();
    return former;
  }

  private markStored(): boolean {
    const plan = this.data;
    if (!plan) return false;
    const former = plan.needSave;
    this.saves++;
    plan.needSave = false;
    this.logics.toolBar.updateState();
    return former;
  }
}
