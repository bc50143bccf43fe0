import type { ProjectData } from '@edit/document/plan/ProjectData';
import { parseMap } from '@edit/framework/records/VO';
import { RunMode } from '@edit/framework/session/RunMode';
import { LoadDataCommand } from '@edit/server/http/LoadDataCommand';
import type { Reply } from '@edit/server/http/Reply';
import { START_QUESTIONS } from '@edit/server/http/START_QUESTIONS';

/** Asks the platform which published model a plan has there: one may have been stored although its answer was lost. */
export class ModelFindCommand extends LoadDataCommand {
  constructor(private readonly project: ProjectData) {
    super({ revokable: false });
  }

  override processExecute(): void {
    this.processLoad(...START_QUESTIONS.plan(this.config, RunMode.CVN, this.project.id));
  }

  override processResult(reply: Reply): void {
    const { yun3d_id } = parseMap(this.payloadOf(reply)) ?? {};
    if (Number(yun3d_id)) this.project.yun3d_id = String(yun3d_id); // "0" says none, too
    this.commandEnd();
  }
}
