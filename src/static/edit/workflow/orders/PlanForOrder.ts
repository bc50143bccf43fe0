import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { ProjectResultsCommand } from '@edit/quotation/ProjectResultsCommand';
import { runLoads } from '@edit/server/runLoads';
import { ProjectSaveCommand } from '../saving/ProjectSaveCommand';
import { goesApart, saveApart } from '../saving/saveApart';
import { tellStoredAnew } from '../saving/tellStoredAnew';

/** What the server needs before it can order a plan: nothing, the plan as it is now, or that as a plan of its own. */
type Saving = 'none' | 'plain' | 'apart';

/** The open plan on its way into a new order, which the server makes of the plan that it has. */
export class PlanForOrder {
  /** The order gets a copy, and the plan stays in the lists. */
  isCopied = false;
  /** The plan was saved for this order. */
  isSaved = false;
  /** A colleague's plan is ordered as it is stored. */
  private readonly isOwn = !ProjectUtil.retrieveLock();

  constructor(readonly plan: ProjectData) {}

  /** Whether the shop still has all that the plan is made of, as it had when the plan passed. */
  async passesStill(): Promise<boolean> {
    const { isOwn, plan } = this;
    if (!isOwn || !plan.needCalculate || plan.needValidate) return true;
    await runLoads([new ProjectResultsCommand(plan, { tip: false, renew: false })]);
    return !plan.needValidate;
  }

  /**
   * Brings the plan to the server as far as it isn't there.
   * @param name of the order's plan, where the user's own isn't the order's
   * @param leaveForm closes the form of the order, for a plan that has to be opened anew
   * @returns false when the plan stays as it is, since the user has to look at it again
   */
  async save(name: string, leaveForm: () => void): Promise<boolean> {
    const { isOwn, plan } = this;
    const saving = isOwn ? await this.chooseSaving(leaveForm) : 'none';
    if (!saving) return false;
    this.isCopied = Boolean(plan.id) && saving !== 'apart';
    this.isSaved = saving !== 'none';
    if (!plan.id) plan.label = name;
    if (saving === 'apart') await saveApart(plan, name);
    if (saving === 'plain') await runLoads([new ProjectSaveCommand(plan, { tip: false })]);
    return true;
  }

  private async chooseSaving(leaveForm: () => void): Promise<Saving | null> {
    const { plan } = this;
    const isApart = goesApart(plan, DWConfig.instance.customer.data!);
    const isChanged = plan.needSave || !plan.id;
    const isStoredAnew = !isChanged && (await tellStoredAnew(plan, leaveForm));
    if (isStoredAnew) return null;
    if (isApart) return 'apart';
    return isChanged || isStoredAnew === null ? 'plain' : 'none'; // when it isn't known what is stored, the save finds out
  }
}
