import type { ProjectData } from '@edit/document/plan/ProjectData';
import { KXObject } from '@edit/framework/core/KXObject';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { inEditor } from '@edit/framework/registries/inEditor';
import { HttpUtils } from '@edit/server/http/HttpUtils';
import { unsavedPeople } from '@edit/workflow/people';
import type { SaveOptions } from '@edit/workflow/saving/ProjectSaveCommand';
import type { PlanState, PlanWork } from './PlanWork';
import { saveThen } from './saveThen';

/**
 * Every way out of the open plan leads through here: to another plan, and out of the editor. Unsaved work is first offered to
 * be saved, and a save under way is waited for.
 */
export class PlanLeaving extends inEditor(KXObject) {
  /** The plan is on its way to the server. */
  private saving: Promise<void> | null = null;
  /** The user waits for a save to leave the plan. Other ways out are ignored meanwhile. */
  private isLeaving = false;
  /** The state of the plan that the user has given up to leave it. */
  private dropped: PlanState | null = null;

  constructor(private readonly work: PlanWork) {
    super();
  }

  /**
   * @param go leaves, once nothing can get lost or the user has given it up
   * @param stay when they would rather not
   */
  leave(go: () => void, stay: (() => void) | null = null): void {
    // The save's answer is about this plan and the open order, and needed even if the device has all that is sent.
    if (this.saving) return void this.awaitSave(this.saving, go, stay);
    if (!this.work.isUnsaved) return go();
    const save = { label: '是', callback: () => this.logics.project.newPlanCheck(go) };
    const drop = { label: '否', callback: () => this.giveUpFor(go) };
    const question = `该方案${this.hasOrderEdits ? '和订单信息' : ''}尚未保存，需要保存吗？`;
    CVAlert.show('提示', question, null, save, drop, { label: '取消', callback: stay });
  }

  /** Whether the order has unsaved changes: the question names them, as the plan itself may have none. */
  private get hasOrderEdits(): boolean {
    const { rec, recID } = this.config.order;
    const { customer, dealer } = unsavedPeople();
    return recID !== '' && Object.keys({ ...customer, ...dealer, ...rec.unsaved }).length > 0;
  }

  /** Waits for the save and only then asks about unsaved work: the question would be out of date otherwise. */
  private async awaitSave(saving: Promise<void>, go: () => void, stay: (() => void) | null): Promise<void> {
    if (this.isLeaving) return stay?.();
    const { plan } = this;
    this.isLeaving = true;
    const release = this.logics.design.holdLoading('方案保存中，请稍后...', HttpUtils.stopWaiting);
    try {
      await saving.catch(() => {});
    } finally {
      release();
      this.isLeaving = false;
    }
    // A save that has failed says why, and asks what to do.
    if (plan === this.plan && !plan?.saveSuccess) stay?.();
    else this.leave(go, stay);
  }

  private giveUpFor(go: () => void): void {
    this.dropped = this.work.state;
    this.work.drop();
    go();
  }

  /** To be called when leaving has failed: what was given up for it is unsaved again. */
  stay(): void {
    if (this.work.isNow(this.dropped)) this.work.reclaim();
  }

  /** Lets `leave` wait for the end of a save. */
  followSave(save: Promise<void>): Promise<void> {
    const saving = save.finally(() => {
      if (this.saving === saving) this.saving = null;
    });
    return (this.saving = saving);
  }

  /** As `saveThen`. @param next what the user is leaving the plan for, if they are */
  saveToLeave(plan: ProjectData, options: SaveOptions, next: (() => void) | null, then: () => void): void {
    this.isLeaving = next !== null;
    saveThen(plan, options, () => {
      this.isLeaving = false;
      then();
    });
  }
}
