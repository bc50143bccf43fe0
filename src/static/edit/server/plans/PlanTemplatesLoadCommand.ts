import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { Network } from '@edit/framework/session/Network';
import { atMost } from '@edit/framework/utils/atMost';
import type { LoadDataCommand } from '../http/LoadDataCommand';
import { runLoads } from '../runLoads';

/** Many a line that is gone is back by then, in ms. */
const PAUSE = 2000;
const LIMIT = 6;

/** Loads what the templates of a plan's parts still lack. What doesn't come is asked for once more before anybody is told. */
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
    if (this.unasked) return this.load({ unasked: true });
    await this.load({ unasked: true, limit: LIMIT });
    if (this.complete) return;
    await atMost(PAUSE, Network.regain());
    await this.load({ limit: LIMIT });
  }

  private async load(wishes: Parameters<typeof runLoads>[1]): Promise<void> {
    const loads = this.createLoads();
    await runLoads(loads, wishes);
    this.complete = loads.every((load) => load.success);
  }
}
