import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import type { LoadDataCommand } from '../http/LoadDataCommand';
import { runLoads } from '../runLoads';

/** Loads what the templates of a plan's parts still lack. */
export abstract class PlanTemplatesLoadCommand extends DWCommand {
  private complete = true;

  constructor(protected readonly target: ProjectData) {
    super({ sync: false, revokable: false });
  }

  /** Whether nothing is missing any more. */
  get success(): boolean {
    return this.complete;
  }

  /** One load for each template that waits for something. */
  protected abstract createLoads(): LoadDataCommand[];

  override async processExecute(): Promise<void> {
    const loads = this.createLoads();
    await runLoads(loads, { unasked: this.unasked });
    this.complete = loads.every((load) => load.success);
  }
}
