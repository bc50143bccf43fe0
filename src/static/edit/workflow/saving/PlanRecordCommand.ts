import type { ProjectData } from '@edit/document/plan/ProjectData';
import { type JsonMap, parseMap } from '@edit/framework/records/VO';
import { LoadDataCommand } from '@edit/server/http/LoadDataCommand';
import type { Reply } from '@edit/server/http/Reply';
import { START_QUESTIONS } from '@edit/server/http/START_QUESTIONS';

/** Asks what the server says of a stored plan by now. */
export class PlanRecordCommand extends LoadDataCommand {
  record: JsonMap = {};

  constructor(private readonly project: Pick<ProjectData, 'id'>) {
    super({ revokable: false });
  }

  override processExecute(): void {
    this.processLoad(...START_QUESTIONS.plan(this.config, this.config.project.planType, this.project.id));
  }

  override processResult(reply: Reply): void {
    this.record = parseMap(this.payloadOf(reply)) ?? {};
    this.commandEnd();
  }
}
