import { NoInstance } from '@edit/framework/core/NoInstance';
import { DWConfig } from '@edit/framework/session/DWConfig';
import type { ProjectData } from './ProjectData';

/** The plan that lookups by id work on: the open one, or for a while another one that is read, written or measured. */
export class OpenPlan extends NoInstance {
  private static other: ProjectData | null = null;

  static get data(): ProjectData | null {
    return OpenPlan.other ?? DWConfig.instance?.project?.data ?? null;
  }

  /** Lets synchronous work find the records of this plan, whichever is open. */
  static within<T>(plan: ProjectData, work: () => T): T {
    const outer = OpenPlan.other;
    OpenPlan.other = plan;
    try {
      return work();
    } finally {
      OpenPlan.other = outer;
    }
  }
}
