import type { ProjectData } from '@edit/document/plan/ProjectData';
import { parseMap } from '@edit/framework/records/VO';
import { LoadDataCommand } from '@edit/server/http/LoadDataCommand';
import type { Reply } from '@edit/server/http/Reply';
import { START_QUESTIONS } from '@edit/server/http/START_QUESTIONS';
import { runLoads } from '@edit/server/runLoads';

class StoredTimeCommand extends LoadDataCommand {
  time = 0;

  constructor(private readonly project: ProjectData) {
    super({ revokable: false });
  }

  override processExecute(): void {
    this.processLoad(...START_QUESTIONS.plan(this.config, this.config.project.planType, this.project.id));
  }

  override processResult(reply: Reply): void {
    this.time = Number(parseMap(this.payloadOf(reply))?.edit_time ?? 0);
    this.commandEnd();
  }
}

/**
 * Whether a colleague has stored the plan since it was opened here, or nobody can say so. What a server does with a plan by
 * its id it does with theirs: a save tells the user before.
 */
export async function isStoredAnew(plan: ProjectData): Promise<boolean> {
  if (!plan.edit_time) return false; // a copy that was made for the user
  const load = new StoredTimeCommand(plan);
  await runLoads([load], { unasked: true });
  return !load.success || load.time > Number(plan.edit_time);
}
