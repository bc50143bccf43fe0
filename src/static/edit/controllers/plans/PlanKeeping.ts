import type { ProjectData } from '@edit/document/plan/ProjectData';
import { KXObject } from '@edit/framework/core/KXObject';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { Logger } from '@edit/framework/messages/Logger';
import { assign } from '@edit/framework/records/assign';
import { inEditor } from '@edit/framework/registries/inEditor';
import { Network } from '@edit/framework/session/Network';
import { LocalPlanUtil } from '@edit/workflow/kept/LocalPlanUtil';
import type { PlanNames } from './PlanNames';
import type { PlanState, PlanWork } from './PlanWork';
import { saveThen } from './saveThen';

/** How the open plan gets to the server, or stays on this device where there is no network. */
export class PlanKeeping extends inEditor(KXObject) {
  /** What the user was last asked to keep. */
  private offered: PlanState | null = null;

  constructor(
    private readonly work: PlanWork,
    private readonly names: PlanNames,
  ) {
    super();
  }

  /** To be called when the connection is lost. Asks again only when the plan has changed since the last question. */
  offerToKeep(): void {
    if (this.work.isUnsaved && !this.work.isNow(this.offered)) this.askToKeep();
  }

  /**
   * Asks whether to keep the plan on this device, and takes the question back when the connection returns. A window of
   * an order is kept without a question.
   * @param then once the plan is kept
   * @param first when the user agrees
   */
  askToKeep(then?: () => void, first = (): void => {}): void {
    this.offered = this.work.state;
    const keep = (): void => {
      first();
      this.saveLocal(then);
    };
    if (!this.config.order.placable) return keep();
    const question = '当前没有网络，是否要保存方案到本地？';
    CVAlert.show('提示', question, null, { label: '确定', callback: keep }, { label: '取消', callback: null });
    void Network.regain().then(() => this.views.cvalert?.withdraw(question));
  }

  /** Keeps the plan on this device. With a connection, however slow, it tries the server first. */
  saveLocal(then = (): void => {}, wasTried = Network.isLost): void {
    const { plan } = this;
    if (!plan) return;
    if (wasTried) return void this.keep(plan, then);
    saveThen(plan, { tip: false, orKeep: true }, () => {
      if (!plan.saveSuccess) return void this.keep(plan, then);
      CVPrompt.show('方案保存成功！');
      then();
    });
  }

  private async keep(plan: ProjectData, then: () => void): Promise<void> {
    const { state } = this.work;
    try {
      await this.logics.sketch.updateThumb(plan, true);
      await LocalPlanUtil.keep(plan);
    } catch (error) {
      Logger.log(error);
      return void CVAlert.show('提示', '浏览器存储空间不足，方案没有保存到本地！');
    }
    if (this.plan === plan) this.work.giveUp(state); // the page may be closed
    CVPrompt.show('方案已保存到本地！');
    then();
  }

  /**
   * The action of a button that keeps the plan on this device after a failed save; null when nothing would get lost.
   * @param isCopy a copy was to be saved, under the names that the plan has now
   */
  wayToKeep(isCopy: boolean): (() => void) | null {
    const { plan } = this;
    if (!plan || !(isCopy || this.work.isUnsaved)) return null;
    const name = isCopy ? this.names.of(plan) : null;
    return () => {
      if (name) this.becomeCopy(plan, name);
      this.saveLocal(undefined, true);
    };
  }

  /** Makes the plan a copy. The one that it was made from stays as it is, on the server or on this device. */
  becomeCopy(plan: ProjectData, name = (): void => {}): void {
    LocalPlanUtil.becomeCopy(plan);
    const unanswered = { own: plan.unanswered.copy, copy: '' };
    assign(plan, { id: '', clerkID: '', yun3d_id: '', edit_time: '', placing: null, unanswered });
    this.logics.project.resetOrder(false);
    name();
  }
}
