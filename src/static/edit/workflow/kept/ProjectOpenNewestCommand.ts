import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { runLoads } from '@edit/server/runLoads';
import { localIdOf, storedIdOf } from '@shared/plans/KeptPlanTable';
import { type OpenOptions, ProjectOpenCommand } from '../opening/ProjectOpenCommand';
import { ProjectCloseCommand } from '../ProjectCloseCommand';
import { LocalPlanUtil } from './LocalPlanUtil';
import { isOpenElsewhere } from './openElsewhere';
import { ProjectOpenLocalCommand } from './ProjectOpenLocalCommand';

/** Opens a stored plan, with the unsaved changes that this device has of it. */
export class ProjectOpenNewestCommand extends DWCommand {
  constructor(
    private readonly id: string,
    private readonly options: OpenOptions = {},
  ) {
    super({ sync: false, revokable: false });
  }

  override async processExecute(): Promise<void> {
    const kept = (await LocalPlanUtil.list()).find((plan) => storedIdOf(plan) === this.id);
    const isTaken = kept !== undefined && (await isOpenElsewhere(localIdOf(kept)));
    if (isTaken) CVPrompt.show('该方案已在另一个窗口中打开！');
    if (!kept || isTaken) return runLoads([new ProjectOpenCommand(this.id, this.options)]);
    const open = new ProjectOpenLocalCommand(kept.file, !kept.isWanted);
    await runLoads([open]);
    if (!open.opened || this.plan?.id === this.id) return;
    // Its order was placed meanwhile: shows the plan as the server has it, and as it is made.
    await runLoads([new ProjectCloseCommand(), new ProjectOpenCommand(this.id)], { limit: 1 });
    CVPrompt.show(`${ProjectUtil.retrieveLock()}。您未保存的修改在“打开方案”中！`);
  }
}
