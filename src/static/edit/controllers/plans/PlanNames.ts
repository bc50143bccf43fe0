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
  /** How often another customer was chosen for the plan. */
  private choices = 0;

  constructor(private readonly work: PlanWork) {
    super();
  }

  /** To be called when another customer was chosen for the plan. */
  takeChoice(): void {
    this.choices++;
    this.work.invalidateSave();
  }

  /**
   * Remembers name and customer while a form is open, where they change before the form is confirmed.
   * @returns restores them, for when the form is left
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
      const isTheirs = plan.id !== id; // it was stored as a new plan, for the chosen customer
      if (plan !== this.plan || isTheirs || names() === before) return;
      nameAsBefore();
      if (stored() !== storedBefore) return void this.work.invalidateSave(); // the chosen customer was stored with it
      if (others() !== othersBefore) return; // something else is unsaved, too
      plan.needSave = needSave;
      this.logics.toolBar.updateState();
    };
  }

  /** The name, customer and folder of a plan, which the plan panel writes. @returns writes them again */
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
