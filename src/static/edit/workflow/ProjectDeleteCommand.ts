import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { LoadDataCommand } from '@edit/server/http/LoadDataCommand';

/** Deletes a stored plan on the server, unless others have changed it since it was loaded. */
export class ProjectDeleteCommand extends LoadDataCommand {
  constructor(readonly project: ProjectData) {
    super({ revokable: false });
  }

  override processExecute(): void {
    const { plan, project } = this;
    const { id } = project;
    // A plan that was saved here is newer than its entry in the list.
    const times = [project, plan].map((one) => (one?.id === id ? Number(one.edit_time) : 0));
    this.changeCall('userplan/delete', { id, base_time: Math.max(...times) || '' });
  }

  override processResult(): void {
    if (this.plan?.id === this.project.id) this.logics.project.work.drop(); // its unsaved changes are deleted, too
    CVPrompt.show('方案删除成功！');
    this.commandEnd();
  }
}
