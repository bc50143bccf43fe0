import { OpenPlan } from '../plan/OpenPlan';
import type { ProjectData } from '../plan/ProjectData';

interface Recorded {
  home?: { plan: ProjectData } | undefined;
}

/** The record's own plan: one that isn't entered yet belongs to the plan that is being edited. */
export function planOf(record: Recorded): ProjectData | null {
  return record.home?.plan ?? OpenPlan.data;
}

/** From an edge's direction to the inside of its area, in radians; the plan's coordinates mirror it. */
export function inward(record: Recorded): number {
  return planOf(record)?.offsetAngle ?? Math.PI / 2;
}
