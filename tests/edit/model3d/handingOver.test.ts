import { ProjectExportModelCommand } from '@edit/calculation/layout/ProjectExportModelCommand';
import { D3MatBaseLogic } from '@edit/controllers/model3d/D3MatBaseLogic';
import type { DesignModel } from '@edit/model3d/geometry/ModelPart';
import type { SurfaceKit } from '@edit/model3d/scene/SurfaceKit';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { openDesign } from '../quotation/demoWindow';

// Surfaces are pictures, which need a screen.
beforeAll(() => {
  const picture = (websrc = '') => ({
    ...{ width: 256, height: 256, websrc },
    toBlob: (take: BlobCallback) => take(new Blob(['picture'])),
  });
  const kit = { pictures: {}, copy: () => picture(), createTexture: () => null, createMaterial: () => null };
  D3MatBaseLogic.kit = { ...kit, normalImage: picture('grain.jpg') } as unknown as SurfaceKit;
});
afterAll(() => void (D3MatBaseLogic.kit = null));

test('a store that keeps its models itself gets them piece by piece, the common grain last', async () => {
  const { logics, plan } = openDesign();
  new ProjectExportModelCommand(plan).execute();
  vi.spyOn(logics.d3Metal, 'loadMetals').mockResolvedValue();
  const files = new Map<string, string>();
  const target = { addFile: (key: string, name: string) => void files.set(key, name) };
  expect(await logics.d3Export.export4ERP(plan.model as DesignModel, target)).toBe(true);
  const pictures = [...files.keys()].filter((key) => key.startsWith('fad'));
  expect([...files.keys()]).toEqual(['glb', 'animation', ...pictures]);
  expect(pictures).toEqual(pictures.map((_key, i) => `fad${i}`));
  expect(files.get(pictures.at(-1)!)).toBe('grain.jpg');
  expect(await logics.d3Export.export4ERP({ ...(plan.model as DesignModel), parts: [] } as never, target)).toBe(false);
});
