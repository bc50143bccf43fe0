import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { Logger } from '@edit/framework/messages/Logger';
import { LocalPlanUtil } from '@edit/workflow/kept/LocalPlanUtil';
import { PlanMarks } from './PlanMarks';

/** What is unsaved of the open plan lies on this device, too: its page may crash, or go without a question. */
export class PlanDrafts extends PlanMarks {
  /** What the device has, see `draftKey`. */
  private kept = '';
  private keeping = Promise.resolve(true);
  private isFull = false;

  /**
   * The user rests, or the page goes, or it is hidden and may never come back.
   * @returns whether nothing gets lost then
   */
  async keepUnsaved(): Promise<boolean> {
    const { data: plan } = this;
    if (!plan || this.work.isGivenUp) return true;
    if (!this.work.isUnsaved) {
      // Fingers slip: what was in an emptied plan is offered again.
      if (!plan.empty || !this.presenter.undoable) LocalPlanUtil.forget(plan);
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
    this.work.giveUp();
    this.kept = '';
    if (this.data) LocalPlanUtil.forget(this.data);
  }

  /** What the user has given up or had kept counts as unsaved again. */
  protected reclaim(): void {
    this.kept = '';
    this.work.giveUp(null);
    void this.keepUnsaved();
  }

  /** The same for the same state of a plan in the same place. An order may have given it another id. */
  private draftKey({ id, localId }: ProjectData): string {
    return [this.work.edits, id, localId].join(' ');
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
    const isDrawnOn = plan === this.data && plan.needSave;
    // The user has had it kept meanwhile, as it is now.
    if (isDrawnOn && this.work.isGivenUp && LocalPlanUtil.isWanted(plan)) return LocalPlanUtil.update(plan);
    this.kept = '';
    const drawnOn = isDrawnOn && this.work.isUnsaved ? plan : null;
    LocalPlanUtil.settle(plan, drawnOn).catch((error: unknown) => Logger.log(error)); // the next rest tries again
  }
}
