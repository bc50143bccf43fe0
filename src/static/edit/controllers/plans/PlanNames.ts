import type { ProjectData } from '@edit/document/plan/ProjectData';
import { KXObject } from '@edit/framework/core/KXObject';
import { assign } from '@edit/framework/records/assign';
import { pick } from '@edit/framework/records/pick';
import { inEditor } from '@edit/framework/registries/inEditor';
import { peopleNow } from '@edit/workflow/people';
import type { PlanWork } from './PlanWork';

const NAMES = ['label', 'user', 'tel', 'parentId', 'planType'] as const;

/** How the open plan is called, and whom it is for. */
export class PlanNames extends inEditor(KXObject) {
  /** Grows with each choice of whom the plan is for. */
  private choices = 0;

  constructor(private readonly work: PlanWork) {
    super();
  }

  /** The plan is for another customer. */
  takeChoice(): void {
    this.choices++;
    this.work.invalidateSave();
  }

  /**
   * Forms let a customer be chosen for the plan before they are confirmed.
   * @returns for who leaves the form: the plan is called as before, and for whom it was
   */
  hold(): () => void {
    const { plan } = this;
    if (!plan) return () => {};
    const nameAsBefore = this.of(plan);
    const names = (): string => JSON.stringify([pick(plan, ...NAMES), peopleNow().customer]);
    const stored = (): string => [plan.id, plan.edit_time].join(' ');
    const others = (): number => this.work.edits - this.choices;
    const [before, storedBefore, othersBefore, { id, needSave }] = [names(), stored(), others(), plan];
    return () => {
      const isTheirs = plan.id !== id; // it was stored as a plan of the chosen customer
      if (plan !== this.plan || isTheirs || names() === before) return;
      nameAsBefore();
      if (stored() !== storedBefore) return void this.work.invalidateSave(); // it went out with the others
      if (others() !== othersBefore) return; // something else is unsaved, too
      plan.needSave = needSave;
      this.logics.toolBar.updateState();
    };
  }

  /** What the plan panel writes: how the plan is called, whom it is for, where it lies. @returns writes that again */
  of(plan: ProjectData): () => void {
    const { customer } = this.config;
    const names = pick(plan, ...NAMES);
    const buyer = customer.data?.clone() ?? null;
    return () => {
      assign(plan, names);
      customer.data = buyer;
    };
  }
}
