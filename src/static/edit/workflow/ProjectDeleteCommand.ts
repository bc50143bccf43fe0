import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { LoadDataCommand } from '@edit/server/http/LoadDataCommand';
import { withoutEmpty } from './orders/OrderUpdateCommand';

/** Deletes a stored plan on the server, unless others have changed it since it was loaded. */
export class ProjectDeleteCommand extends LoadDataCommand {
  constructor(readonly project: ProjectData) {
    super({ revokable: false });
  }

  override processExecute(): void {
    const { plan, project } = this;
    const { id } = project;
    // Saved here, it is newer than in the list that it was chosen in.
    const times = [project, ...(plan?.id === id ? [plan] : [])].map(({ edit_time }) => Number(edit_time));
    const base_time = Math.max(...times) || '';
    this.changeCall('userplan/delete', { id, ...withoutEmpty({ base_time }) }, { about: project });
  }

  override processResult(): void {
    if (this.plan?.id === this.project.id) this.logics.project.drop(); // what is unsaved of it goes with it
    CVPrompt.show('方案删除成功！');
    this.commandEnd();
  }
}
