import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { LoadDataCommand } from '@edit/server/http/LoadDataCommand';

/** Deletes a stored plan on the server. */
export class ProjectDeleteCommand extends LoadDataCommand {
  constructor(readonly project: ProjectData) {
    super({ revokable: false });
  }

  override processExecute(): void {
    this.changeCall('userplan/delete', { id: this.project.id }, { about: this.project });
  }

  override processResult(): void {
    if (this.plan?.id === this.project.id) this.logics.project.drop(); // what is unsaved of it goes with it
    CVPrompt.show('方案删除成功！');
    this.commandEnd();
  }
}
