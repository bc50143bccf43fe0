import { ProjectExportModelCommand } from '@edit/calculation/layout/ProjectExportModelCommand';
import { D3MatBaseLogic } from '@edit/controllers/model3d/D3MatBaseLogic';
import { GlbModel } from '@edit/model3d/export/GlbModel';
import { ModelExporter } from '@edit/model3d/export/ModelExporter';
import type { DesignModel } from '@edit/model3d/geometry/ModelPart';
import { D3ProjectModel } from '@edit/model3d/scene/D3ProjectModel';
import type { SurfaceKit } from '@edit/model3d/scene/SurfaceKit';
import { ProjectVaildateSapwoodCommand } from '@edit/quotation/check/ProjectVaildateSapwoodCommand';
import { ProjectCalculateCommand } from '@edit/quotation/ProjectCalculateCommand';
import { startEditor } from '@tests/fixtures/startEditor';
import { bench } from './bench';
import { designedPlan, SIZES } from './plans';

startEditor();

// Surfaces are pictures, which need a screen.
D3MatBaseLogic.kit = {
  pictures: {},
  copy: () => ({ width: 256, height: 256 }),
  createTexture: () => null,
  createMaterial: () => null,
} as unknown as SurfaceKit;

async function modelled(size: number): Promise<DesignModel> {
  const plan = designedPlan(size);
  for (const Command of [ProjectVaildateSapwoodCommand, ProjectCalculateCommand, ProjectExportModelCommand])
    new Command(plan).execute();
  const data = plan.model as DesignModel;
  await new D3ProjectModel(data, new Set()).ready; // profiles and hardware are at hand from now on
  return data;
}

await bench('Building a plan in 3D', SIZES, modelled, (data) => new D3ProjectModel(data, new Set()).ready);
await bench('Writing its model file', SIZES, modelled, async (data) => {
  const exporter = new ModelExporter({ accessLen: true, sectionQuality: 'high', sillOffsetY: 0, sectionOffsetY: 0 });
  return (await GlbModel.create(await exporter.createProject(data, 0, 0, 0), true, '')).write();
});
