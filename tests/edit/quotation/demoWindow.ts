import { DWConfig } from '@edit/framework/session/DWConfig';
import type { PartData } from '@edit/document/parts/PartData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { designPlan } from '@tests/fixtures/designPlan';
import type { Flashvars } from '@edit/framework/session/flashvars';
import { openSession, type Session } from '@tests/fixtures/session';
import { type Design, MODELS } from '../../../backend/demo/definitions/plans';
import { calculate } from '../calculation/layout/calculated';

/** A window of 1500 x 1200 with a mullion at 600: a fixed light on the left, on the right a sash. */
export const WINDOW = MODELS[0]!.design;

/** A session with a calculated plan of the demo store. */
export function openDesign(design: Design = WINDOW, boot: Partial<Flashvars> = {}): Session & { plan: ProjectData } {
  const session = openSession(boot);
  loadDemoCatalog();
  designPlan(design);
  const plan = session.config.project.data!;
  calculate(plan);
  return { ...session, plan };
}

/** The part of a kind, in the plan's order. */
export function partOf<T extends PartData>(code: string, place = 0): T {
  return DWConfig.instance.project.data!.parts.find('code', code).at(place) as T;
}
