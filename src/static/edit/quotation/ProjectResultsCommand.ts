import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { painted } from '@edit/framework/utils/painted';
import { ProjectPreValidateCommand } from '@edit/server/quotation/ProjectPreValidateCommand';
import { runLoads } from '@edit/server/runLoads';
import { LimitCheckUtil } from './check/LimitCheckUtil';
import { ProjectValidateCommand } from './check/ProjectValidateCommand';
import { CheckedPlanOutdated } from './outdated/CheckedPlanOutdated';
import { ProjectCalculateCommand } from './ProjectCalculateCommand';

interface ResultsOptions {
  /** False shows neither progress nor the result of a check. */
  readonly tip?: boolean;
  /** False only checks whether the shop still has all that the plan is made of. Sizes and prices stay. */
  readonly renew?: boolean;
}

/**
 * Works out anew what follows from a plan: sizes, 3D model and price. A plan that has to be checked is checked first.
 * When something of the catalog doesn't load, the user is told and all stays as it was: sizes and prices made without
 * it would look complete.
 */
export class ProjectResultsCommand extends DWCommand {
  constructor(
    readonly project: ProjectData,
    private readonly options: ResultsOptions = {},
  ) {
    super({ sync: false, revokable: false });
  }

  /** Whether the plan has passed, and its results are those of the design as it is now. */
  get success(): boolean {
    return !this.project.needCalculate && this.project.hasPassed;
  }

  override async processExecute(): Promise<void> {
    const { options, project } = this;
    const { renew = true, tip = true } = options;
    if (project.needValidate) return runLoads([new ProjectValidateCommand(project, tip)]);
    const { design } = this.logics;
    if (tip) design.displayLoading(true);
    try {
      if (tip) await painted();
      const load = new ProjectPreValidateCommand(project);
      await runLoads([load]);
      // A plan that was edited during the load has to be checked first.
      if (!load.success || project !== this.plan || project.needValidate) return;
      if (this.isOutdated() || !renew) return;
      await runLoads([new ProjectCalculateCommand(project)]);
      if (load.limitLoader?.success) LimitCheckUtil.checkAgain(project);
    } finally {
      if (tip) design.displayLoading(false);
    }
  }

  /**
   * Whether the shop has taken something away since the plan was checked, which would be missing in its price. The plan
   * keeps what it has until the next check, which names it.
   */
  private isOutdated(): boolean {
    const check = new CheckedPlanOutdated();
    check.execute();
    if (!check.outdated) return false;
    this.logics.project.invalidateCheck();
    CVPrompt.show('建库数据有更新，请点击数据验证并保存！');
    return true;
  }
}
