import { DWCommand } from '@edit/framework/commands/DWCommand';
import { LoadingDisplayCommand } from '@edit/framework/session/LoadingDisplayCommand';
import { RunMode } from '@edit/framework/session/RunMode';
import { runLoads } from '@edit/server/runLoads';
import { ProjectSaveCommand } from '../saving/ProjectSaveCommand';
import { ModelSaveCVNCommand } from './ModelSaveCVNCommand';
import { ModelSaveERPCommand } from './ModelSaveERPCommand';

/** Publishes the 3D model of the open plan, which is saved first. */
export class PublishModelCommand extends DWCommand {
  constructor() {
    super({ sync: false, revokable: false });
  }

  override async processExecute(): Promise<void> {
    const { config, plan } = this;
    if (!plan) return;
    if (plan.needSave) {
      await runLoads([new ProjectSaveCommand(plan, { tip: false })]);
      if (!plan.saveSuccess) return;
    }
    new LoadingDisplayCommand(true, '模型发布中，请稍候...').execute();
    try {
      const { gc_id, type_id } = config.yun;
      const isStore = config.runMode === RunMode.ERP;
      await runLoads([isStore ? new ModelSaveERPCommand(plan) : new ModelSaveCVNCommand(plan, type_id, gc_id)]);
    } finally {
      new LoadingDisplayCommand(false).execute();
    }
  }
}
