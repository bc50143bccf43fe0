import { ProjectCalculateCommand } from '@edit/quotation/ProjectCalculateCommand';
import { ProjectExportModelCommand } from '@edit/calculation/layout/ProjectExportModelCommand';
import { D3MatBaseLogic } from '@edit/controllers/model3d/D3MatBaseLogic';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { DesignModel } from '@edit/model3d/geometry/ModelPart';
import { PreviewWalls } from '@edit/model3d/geometry/PreviewWalls';
import { D3ProjectModel } from '@edit/model3d/scene/D3ProjectModel';
import type { SurfaceKit } from '@edit/model3d/scene/SurfaceKit';
import { ProjectVaildateSapwoodCommand } from '@edit/quotation/check/ProjectVaildateSapwoodCommand';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { designPlan } from '@tests/fixtures/designPlan';
import { openSession, type Session } from '@tests/fixtures/session';
import { afterAll, beforeAll, vi } from 'vitest';
import type { DemoStore } from '../../../backend/demo/DemoStore';
import { type Design, MODELS, PLANS } from '../../../backend/demo/definitions/plans';

/** The demo store's designs that can be made. */
export const DESIGNS = [...MODELS, ...PLANS.filter(({ state }) => state !== 2)].map(
  ({ design, id, name }) => [id, name, design] as const,
);

/** Surfaces are pictures, which need a screen. */
export function useNoPictures(): void {
  beforeAll(() => {
    const kit = {
      pictures: {},
      copy: () => ({ width: 256, height: 256 }),
      createTexture: () => null,
      createMaterial: () => null,
    };
    D3MatBaseLogic.kit = kit as unknown as SurfaceKit;
  });
  afterAll(() => void (D3MatBaseLogic.kit = null));
}

/** @param change what is done to the design before it is calculated */
export async function buildModel(
  design: Design,
  change?: (plan: ProjectData, demo: DemoStore) => void,
): Promise<{ model: D3ProjectModel; session: Session }> {
  const session = openSession();
  const demo = loadDemoCatalog();
  designPlan(design);
  const plan = session.config.project.data!;
  change?.(plan, demo);
  new ProjectVaildateSapwoodCommand(plan).execute();
  new ProjectCalculateCommand(plan).execute();
  new ProjectExportModelCommand(plan).execute();
  vi.spyOn(session.logics.d3Metal, 'loadMetals').mockResolvedValue(true);
  const data = plan.model as DesignModel;
  PreviewWalls.add(data, plan, { x: 0, y: 0 });
  const model = new D3ProjectModel(data, new Set(Object.keys(plan.registParts)));
  await model.ready;
  model.updateMatrixWorld(true);
  return { model, session };
}
