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

/** Follows what the user does to the open plan: whether a server or this device has it, and what they have given up. */
export class PlanWork extends inEditor(KXObject) {
  private saves = 0;
  /** Number of changes that no undo takes back, such as a discount. */
  private lasting = 0;
  /** Number of changes, undos and redos that a save would store. */
  edits = 0;
  /** The state that the user has given up. */
  private givenUp: PlanState | null = null;
  /** The state that the device has, see `draftKey`. */
  private kept = '';
  private keeping = Promise.resolve(true);
  private isFull = false;

  /** Whether closing the page would lose work that the user hasn't given up. */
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
   * To be called before the plan is sent. From then on its former state counts as overwritten, even if no answer comes.
   * @returns the edits so far, which the answer is about
   */
  beginSave(): number {
    this.saves++;
    return this.edits;
  }

  /** To be called when a stored plan was opened. What was brought up to date in it isn't the user's work. */
  beginStored(): void {
    this.settleDrawing();
    this.giveUp();
  }

  /** To be called when a server has the drawing as it is now. Its order may still have to follow. */
  settleDrawing(): void {
    const { plan } = this;
    if (!plan) return;
    plan.storedModules = plan.modules.map(({ id }) => id);
    const remarks = plan.modules.flatMap(({ orderOptions }) => orderOptions ?? []).filter(isRemark);
    plan.storedPlace = { ...pick(plan, 'holeList', 'install'), remarks: remarks.map(({ value }) => String(value)) };
  }

  /** Whether none of the stored frames are left, since another window was begun in their place. */
  get isReplaced(): boolean {
    const { plan } = this;
    if (!plan?.id || !plan.storedModules.length) return false;
    return !plan.modules.some(({ id }) => plan.storedModules.includes(id));
  }

  /** To be called when the user leaves without saving, or has kept the plan. */
  giveUp(state: PlanState | null = this.state): void {
    this.givenUp = state;
  }

  /** Keeps notes while they are written, since the page may end. */
  holdNotes(notes: readonly PartTextData[]): void {
    const { plan } = this;
    if (!plan || !(notes.length || plan.notes.length)) return;
    plan.notes = notes;
    this.edits++;
    this.logics.toolBar.updateState();
  }

  /** Marks the plan as unsaved for what isn't the user's work: it can be left without a question. */
  offerSave(): void {
    if (!ProjectUtil.retrieveSavable()) return; // another server has the plan
    this.withoutWork(() => this.invalidateSave());
  }

  private withoutWork(mark: () => void): void {
    const isWork = this.isUnsaved;
    mark();
    if (!isWork) this.giveUp();
  }

  /**
   * Marks the plan as unsaved, or as stored. An undo brings the former mark back, unless the plan was stored in between
   * or changed by something that no undo takes back.
   * @returns the former mark
   */
  invalidateSave(need = true): boolean {
    if (!need) return this.markStored();
    if (!Refresh.inCommand) this.lasting++;
    return this.markUnsaved();
  }

  /** Marks the result of a check as unsaved. An undo of the edit before also takes this mark back. */
  markChecked(): void {
    this.withoutWork(() => this.markUnsaved());
  }

  markUnsaved(): boolean {
    const { plan } = this;
    if (!plan) return false;
    const former = plan.needSave;
    // A locked plan can be checked anew, but not stored.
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
   * Keeps unsaved work on this device. Called when the user rests, and when the page ends or is hidden.
   * @returns whether nothing gets lost then
   */
  async keepUnsaved(): Promise<boolean> {
    const { plan } = this;
    if (!plan || this.isGivenUp) return true;
    if (!this.isUnsaved) {
      // The user may have emptied the plan by mistake: what was in it is offered again.
      if (!plan.empty || !DWPresenter.instance.undoable) LocalPlanUtil.forget(plan);
      return true;
    }
    if (this.kept !== this.draftKey(plan)) {
      this.keeping = LocalPlanUtil.keep(plan, false).then(
        () => true,
        (error: unknown) => this.missDraft(error),
      );
      this.kept = this.draftKey(plan); // read again, since the plan may have got its `localId`
    }
    return this.keeping;
  }

  /** Drops the unsaved changes of the open plan, which aren't offered again. */
  drop(): void {
    this.giveUp();
    this.kept = '';
    if (this.plan) LocalPlanUtil.forget(this.plan);
  }

  /** Makes what the user has given up, or had kept, count as unsaved again. */
  reclaim(): void {
    this.kept = '';
    this.giveUp(null);
    void this.keepUnsaved();
  }

  /** Identifies a state of the plan and its place on the device. An order may have given it another id. */
  private draftKey({ id, localId }: ProjectData): string {
    return [this.edits, id, localId].join(' ');
  }

  /** Lets the next attempt try again, and tells the user once to save more often. */
  private missDraft(error: unknown): false {
    Logger.log(error);
    this.kept = '';
    if (!this.isFull) CVPrompt.show('浏览器存储空间不足，未保存的设计没有备份，请及时保存！');
    this.isFull = true;
    return false;
  }

  /** To be called when the server has the plan as it was sent: the device then keeps later changes only. */
  leaveDevice(plan: ProjectData): void {
    const isDrawnOn = plan === this.plan && plan.needSave;
    // The user has kept the later changes themselves.
    if (isDrawnOn && this.isGivenUp && LocalPlanUtil.isWanted(plan)) return LocalPlanUtil.update(plan);
    this.kept = '';
    const drawnOn = isDrawnOn && this.isUnsaved ? plan : null;
    LocalPlanUtil.settle(plan, drawnOn).catch((error: unknown) => Logger.log(error)); // the next rest tries again
  }
}
