import type { Module } from '@edit/codes/kinds';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DWConfig } from '@edit/framework/session/DWConfig';

/** Finds the frames and corner posts that have changed since one follower of the plan last asked. */
export class PlanWatch {
  private plan: ProjectData | null = null;
  private seen = -1;
  private settings = '';

  /**
   * @param all whether everything is wanted, changed or not
   * @param inputs what else all of it depends on
   */
  look(plan: ProjectData, all: boolean, inputs: readonly unknown[] = []): readonly Module[] {
    const { changes } = plan;
    const settings = JSON.stringify([DWConfig.instance.setting.data, inputs]);
    const whole = all || this.plan !== plan || this.settings !== settings;
    const modules = whole ? plan.modules : changes.since(this.seen);
    this.plan = plan;
    this.settings = settings;
    this.seen = changes.now;
    return modules;
  }
}
