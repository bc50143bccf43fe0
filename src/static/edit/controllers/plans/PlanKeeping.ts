import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CommandEvent } from '@edit/framework/events/CommandEvent';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { Logger } from '@edit/framework/messages/Logger';
import { assign } from '@edit/framework/records/assign';
import { pick } from '@edit/framework/records/pick';
import { Network } from '@edit/framework/session/Network';
import { LocalPlanUtil } from '@edit/workflow/kept/LocalPlanUtil';
import { peopleNow } from '@edit/workflow/people';
import { type SaveOptions, ProjectSaveCommand } from '@edit/workflow/saving/ProjectSaveCommand';
import { PlanDrafts } from './PlanDrafts';
import type { PlanState } from './PlanWork';

const NAMES = ['label', 'user', 'tel', 'parentId', 'planType'] as const;

/** How the open plan gets to the server, or stays on this device where there is no network. */
export abstract class PlanKeeping extends PlanDrafts {
  /** What the user was last asked to keep. */
  private offered: PlanState | null = null;
  /** Grows with each choice of whom the plan is for. */
  private choices = 0;

  /** The connection is gone. It may come and go: what was asked about once is asked about again when it has changed. */
  offerToKeep(): void {
    if (this.work.isUnsaved && !this.work.isNow(this.offered)) this.askToKeep();
  }

  /**
   * A window of an order is kept unasked. The question goes when there is a connection again.
   * @param then once the plan is safe
   * @param first when the user agrees
   */
  protected askToKeep(then?: () => void, first = (): void => {}): void {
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

  /** Keeps the plan on this device. Where there is a connection, however slow, the server is tried before. */
  saveLocal(then = (): void => {}, wasTried = Network.isLost): void {
    const plan = this.data;
    if (!plan) return;
    if (wasTried) return void this.keep(plan, then);
    this.saveThen(plan, { tip: false, orKeep: true }, () => {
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
    if (this.data === plan) this.work.giveUp(state); // the page may go
    CVPrompt.show('方案已保存到本地！');
    then();
  }

  /**
   * What a button does that offers this device once a save has failed; null where nothing would get lost.
   * @param isCopy a copy was to be saved, under the names that the plan has now
   */
  wayToKeep(isCopy: boolean): (() => void) | null {
    const { data: plan } = this;
    if (!plan || !(isCopy || this.work.isUnsaved)) return null;
    const name = isCopy ? this.namesOf(plan) : null;
    return () => {
      if (name) this.becomeCopy(plan, name);
      this.saveLocal(undefined, true);
    };
  }

  /** The plan is for another customer. */
  takeChoice(): void {
    this.choices++;
    this.invalidateSave();
  }

  /**
   * Forms let a customer be chosen for the plan before they are confirmed.
   * @returns for who leaves the form: the plan is called as before, and for whom it was
   */
  holdNames(): () => void {
    const { data: plan } = this;
    if (!plan) return () => {};
    const nameAsBefore = this.namesOf(plan);
    const names = (): string => JSON.stringify([pick(plan, ...NAMES), peopleNow().customer]);
    const stored = (): string => [plan.id, plan.edit_time].join(' ');
    const others = (): number => this.work.edits - this.choices;
    const [before, storedBefore, othersBefore, { id, needSave }] = [names(), stored(), others(), plan];
    return () => {
      const isTheirs = plan.id !== id; // it was stored as a plan of the chosen customer
      if (plan !== this.data || isTheirs || names() === before) return;
      nameAsBefore();
      if (stored() !== storedBefore) return void this.invalidateSave(); // it went out with the others
      if (others() !== othersBefore) return; // something else is unsaved, too
      plan.needSave = needSave;
      this.logics.toolBar.updateState();
    };
  }

  /** What the plan panel writes: how the plan is called, whom it is for, where it lies. @returns writes that again */
  protected namesOf(plan: ProjectData): () => void {
    const { customer } = this.config;
    const names = pick(plan, ...NAMES);
    const buyer = customer.data?.clone() ?? null;
    return () => {
      assign(plan, names);
      customer.data = buyer;
    };
  }

  /** What the plan was made from stays as it is, on the server or on this device. */
  becomeCopy(plan: ProjectData, name = (): void => {}): void {
    LocalPlanUtil.becomeCopy(plan);
    const unanswered = { own: plan.unanswered.copy, copy: '' };
    assign(plan, { id: '', clerkID: '', yun3d_id: '', edit_time: '', placing: null, unanswered });
    this.logics.project.resetOrder(false);
    name();
  }

  /** @param then also after a save that has failed */
  protected saveThen(plan: ProjectData, options: SaveOptions = {}, then = (): void => {}): void {
    const save = new ProjectSaveCommand(plan, options);
    const go = (): void => {
      save.removeEventListener(CommandEvent.COMMAND_END, go);
      then();
    };
    save.addEventListener(CommandEvent.COMMAND_END, go);
    this.execute(save);
  }
}
