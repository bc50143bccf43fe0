import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { RunMode } from '@edit/framework/session/RunMode';
import { painted } from '@edit/framework/utils/painted';
import { runLoads } from '@edit/server/runLoads';
import { ProjectSaveCommand } from '../saving/ProjectSaveCommand';
import { tellStoredAnew } from '../saving/tellStoredAnew';
import { ModelSaveCVNCommand } from './ModelSaveCVNCommand';
import { ModelSaveERPCommand } from './ModelSaveERPCommand';

/** Publishes the 3D model of the open plan, which is saved first. */
export class PublishModelCommand extends DWCommand {
  constructor() {
    super({ sync: false, revokable: false });
  }

  override async processExecute(): Promise<void> {
    const { config, logics, plan } = this;
    if (!plan) return;
    const release = logics.design.holdLoading('模型发布中，请稍候...');
    try {
      await painted();
      if (!plan.needSave && !ProjectUtil.retrieveLock() && (await tellStoredAnew(plan))) return;
      if (plan.needSave) {
        await runLoads([new ProjectSaveCommand(plan, { tip: false })]);
        if (!plan.saveSuccess) return;
      }
      const { gc_id, type_id } = config.yun;
      const isStore = config.runMode === RunMode.ERP;
      await runLoads([isStore ? new ModelSaveERPCommand(plan) : new ModelSaveCVNCommand(plan, type_id, gc_id)]);
    } finally {
      release();
    }
  }
}
