import type { JsonMap } from '@edit/framework/records/VO';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { designRows } from '@tests/fixtures/designPlan';
import { openPlan } from '@tests/fixtures/plans';
import { MODELS } from '../backend/demo/definitions/plans';

/** Parts of the plans that are measured. */
export const SIZES = [50, 500, 2_000];

const files = new Map<number, JsonMap>();

/** A plan file with so many parts: windows in rows, designed by the editor's commands. The catalog must be loaded. */
export function planFile(size: number): JsonMap {
  if (!files.has(size)) {
    openPlan({});
    designRows(MODELS[0]!.design, size);
    files.set(size, DWConfig.instance.project.data!.toJSONObject());
  }
  return files.get(size)!;
}

export const designedPlan = (size: number): ProjectData => openPlan(planFile(size));
