import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DWConfig } from '@edit/framework/session/DWConfig';

/** The open plan as it is at a moment. */
export interface DesignMoment {
  readonly plan: ProjectData | null;
  readonly time: number;
}

export function designNow(): DesignMoment {
  const plan = DWConfig.instance.project?.data ?? null;
  return { plan, time: plan?.changes.now ?? 0 };
}

/** Whether nothing of the plan has changed since. */
export function isSameDesign(then: DesignMoment): boolean {
  const { plan, time } = designNow();
  return plan === then.plan && time === then.time;
}
