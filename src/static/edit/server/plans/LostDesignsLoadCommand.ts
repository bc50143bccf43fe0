import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { completeLacking } from '../lacking';
import { runLoads } from '../runLoads';
import { lostDesignLoads } from './planLoads';

/** Brings what a plan's parts are made of, when some of it is still on its way, or has got lost there. */
export class LostDesignsLoadCommand extends DWCommand {
  /** False when it got lost again. */
  success = true;

  constructor(private readonly target: ProjectData) {
    super({ sync: false, revokable: false });
  }

  override get available(): boolean {
    return this.logics.navigator.isComing || lostDesignLoads(this.target).length > 0;
  }

  override async processExecute(): Promise<void> {
    await this.logics.navigator.offered; // what gets lost there is asked for after it
    const loads = lostDesignLoads(this.target);
    await runLoads(loads);
    this.success = loads.every(({ lost }) => !lost);
    // A refusal doesn't say that the designs are gone.
    if (loads.every(({ lost, success }) => !lost && success)) completeLacking(this.target);
  }
}
