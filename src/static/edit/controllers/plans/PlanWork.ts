import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import type { PartTextData } from '@edit/document/texts/PartTextData';
import { Refresh } from '@edit/framework/commands/Refresh';
import { KXObject } from '@edit/framework/core/KXObject';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { Logger } from '@edit/framework/messages/Logger';
import { Journal } from '@edit/framework/records/Journal';
import { pick } from '@edit/framework/records/pick';
import { inEditor } from '@edit/framework/registries/inEditor';
import { DWPresenter } from '@edit/framework/session/DWPresenter';
import { LocalPlanUtil } from '@edit/workflow/kept/LocalPlanUtil';
import { isRemark } from '@shared/plans/isRemark';

/** A plan between two edits. */
export interface PlanState {
  readonly plan: ProjectData | null;
  readonly edits: number;
}

/**
 * What the user has done to the open plan: whether a server has it, or at least this device, and what of it they were
 * ready to lose.
 */
export class PlanWork extends inEditor(KXObject) {
  private saves = 0;
  /** Grows with what no undo takes back, such as a discount. */
  private lasting = 0;
  /** Grows with every change, undo and redo that a save would store. */
  edits = 0;
  /** What the user was ready to lose. */
  private givenUp: PlanState | null = null;
  /** What the device has, see `draftKey`. */
  private kept = '';
  private keeping = Promise.resolve(true);
  private isFull = false;

  /** Whether work would be lost with the page that the user hasn't given up. */
  get isUnsaved(): boolean {
    const { plan } = this;
    if (!plan || this.isGivenUp) return false;
    return plan.notes.length > 0 || (plan.needSave && !(plan.empty && !plan.holeList.length));
  }

  get state(): PlanState {
    return { plan: this.plan, edits: this.edits };
  }

  isNow(state: PlanState | null): boolean {
    return state?.plan === this.plan && state?.edits === this.edits;
  }

  get isGivenUp(): boolean {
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
    const { plan } = this;
    if (!plan) return;
    plan.storedModules = plan.modules.map(({ id }) => id);
    const remarks = plan.modules.flatMap(({ orderOptions }) => orderOptions ?? []).filter(isRemark);
    plan.storedPlace = { ...pick(plan, 'holeList', 'install'), remarks: remarks.map(({ value }) => String(value)) };
  }

  /** Nothing is left of the drawing that a server has of the plan: another one was begun in its place. */
  get isReplaced(): boolean {
    const { plan } = this;
    if (!plan?.id || !plan.storedModules.length) return false;
    return !plan.modules.some(({ id }) => plan.storedModules.includes(id));
  }

  /** The user leaves the page, and has been asked. */
  giveUp(state: PlanState | null = this.state): void {
    this.givenUp = state;
  }

  /** The page may go before the user has written all notes. */
  holdNotes(notes: readonly PartTextData[]): void {
    const { plan } = this;
    if (!plan || !(notes.length || plan.notes.length)) return;
    plan.notes = notes;
    this.edits++;
    this.logics.toolBar.updateState();
  }

  /** For what isn't the user's work: there is something to save, but leaving it is no loss. */
  offerSave(): void {
    if (!ProjectUtil.retrieveSavable()) return; // it is printed as another server has it
    this.withoutWork(() => this.invalidateSave());
  }

  private withoutWork(mark: () => void): void {
    const isWork = this.isUnsaved;
    mark();
    if (!isWork) this.giveUp();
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

  markUnsaved(): boolean {
    const { plan } = this;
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
    const { plan } = this;
    if (!plan) return false;
    const former = plan.needSave;
    this.saves++;
    plan.needSave = false;
    this.logics.toolBar.updateState();
    return former;
  }

  // --- on this device: the page may crash, or go without a question ---

  /**
   * The user rests, or the page goes, or it is hidden and may never come back.
   * @returns whether nothing gets lost then
   */
  async keepUnsaved(): Promise<boolean> {
    const { plan } = this;
    if (!plan || this.isGivenUp) return true;
    if (!this.isUnsaved) {
      // Fingers slip: what was in an emptied plan is offered again.
      if (!plan.empty || !DWPresenter.instance.undoable) LocalPlanUtil.forget(plan);
      return true;
    }
    if (this.kept !== this.draftKey(plan)) {
      this.keeping = LocalPlanUtil.keep(plan, false).then(
        () => true,
        (error: unknown) => this.missDraft(error),
      );
      this.kept = this.draftKey(plan); // which has got its place by now
    }
    return this.keeping;
  }

  /** The user doesn't want what is unsaved of the open plan: it isn't offered again. */
  drop(): void {
    this.giveUp();
    this.kept = '';
    if (this.plan) LocalPlanUtil.forget(this.plan);
  }

  /** What the user has given up or had kept counts as unsaved again. */
  reclaim(): void {
    this.kept = '';
    this.giveUp(null);
    void this.keepUnsaved();
  }

  /** The same for the same state of a plan in the same place. An order may have given it another id. */
  private draftKey({ id, localId }: ProjectData): string {
    return [this.edits, id, localId].join(' ');
  }

  /** It is tried again. The user can only save more often, and reads that once. */
  private missDraft(error: unknown): false {
    Logger.log(error);
    this.kept = '';
    if (!this.isFull) CVPrompt.show('浏览器存储空间不足，未保存的设计没有备份，请及时保存！');
    this.isFull = true;
    return false;
  }

  /** The server has the plan, as it was when it was sent. */
  leaveDevice(plan: ProjectData): void {
    const isDrawnOn = plan === this.plan && plan.needSave;
    // The user has had it kept meanwhile, as it is now.
    if (isDrawnOn && this.isGivenUp && LocalPlanUtil.isWanted(plan)) return LocalPlanUtil.update(plan);
    this.kept = '';
    const drawnOn = isDrawnOn && this.isUnsaved ? plan : null;
    LocalPlanUtil.settle(plan, drawnOn).catch((error: unknown) => Logger.log(error)); // the next rest tries again
  }
}
