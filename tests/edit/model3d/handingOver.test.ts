import { unzipSync } from 'fflate';
import { BoxGeometry, DoubleSide, Group, Mesh, MeshStandardMaterial, Texture } from 'three';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { ProjectExportModelCommand } from '@edit/calculation/layout/ProjectExportModelCommand';
import { D3MetalData } from '@edit/catalog/materials/D3MetalData';
import { D3MatBaseLogic } from '@edit/controllers/model3d/D3MatBaseLogic';
import type { DesignModel, ModelPart } from '@edit/model3d/geometry/ModelPart';
import type { SurfaceKit } from '@edit/model3d/scene/SurfaceKit';
import { openDesign } from '../quotation/demoWindow';

// Surfaces are pictures, which need a screen.
beforeAll(() => {
  const picture = (websrc = '') => ({
    width: 256,
    height: 256,
    websrc,
    toBlob: (take: BlobCallback) => take(new Blob(['picture'])),
  });
  const kit = { pictures: {}, copy: () => picture(), createTexture: () => null, createMaterial: () => null };
  D3MatBaseLogic.kit = { ...kit, normalImage: picture('grain.jpg') } as unknown as SurfaceKit;
});
afterAll(() => void (D3MatBaseLogic.kit = null));

test('a store that keeps its models itself gets them piece by piece, the common grain last', async () => {
  const { logics, plan } = openDesign();
  new ProjectExportModelCommand(plan).execute();
  vi.spyOn(logics.d3Metal, 'loadMetals').mockResolvedValue(true);
  const files = new Map<string, string>();
  const target = { addFile: (key: string, name: string) => void files.set(key, name) };
  expect(await logics.d3Export.export4ERP(plan.model as DesignModel, target)).toBe(true);
  const pictures = [...files.keys()].filter((key) => key.startsWith('fad'));
  expect([...files.keys()]).toEqual(['glb', 'animation', ...pictures]);
  expect(pictures).toEqual(pictures.map((_key, i) => `fad${i}`));
  expect(files.get(pictures.at(-1)!)).toBe('grain.jpg');
  expect(await logics.d3Export.export4ERP({ ...(plan.model as DesignModel), parts: [] } as never, target)).toBe(false);
});

/**
 * Fixed lights whose glass has so many corners: each triangle between them has six in the model, three on either face.
 *
 * @param more what else stands in each of them
 */
const panesOf = (corners: readonly number[], more: readonly ModelPart[] = []): DesignModel => {
  const fans = corners.map((count, i) => {
    const point = Array.from({ length: count }, (_, k) => ({
      x: 1000 * Math.cos((2 * Math.PI * k) / count),
      y: 1000 * Math.sin((2 * Math.PI * k) / count),
    }));
    const glass = { id: `glass ${i}`, code: 'glass', layout: { length: 2000, width: 24, height: 2000, point } };
    return { id: `fan ${i}`, code: 'fan', openMode: 0, parts: [glass, ...more] };
  });
  const leaf = { id: 'leaf', code: 'leaf', parts: fans };
  return { parts: [{ id: 'frame', code: 'frame', parts: [leaf] }] };
};
const LARGE = '模型创建成功，该模型面数较大，会影响设计性能，建议使用栎岸设计系列进行设计！';
const HUGE = '模型创建成功，该模型面数超过6万面，会严重影响设计时页面的性能，';
const REFUSED = '固定单扇顶点数量太大，该部件模型不创建！';

test.each([
  ['30,000 triangles', [7502, 7502], [], true],
  ['more', [7502, 7503], [LARGE], true],
  ['60,000 triangles', [10_002, 10_002, 10_002], [LARGE], true],
  ['more', [10_002, 10_002, 10_003], [HUGE], true],
  ['a part as large as the format takes, and one that is larger', [10_924, 10_925], [REFUSED], true],
  ['nothing that the format takes', [10_925], [REFUSED, '模型发布失败！'], false],
])('the user reads what %s mean for a published model', async (_size, corners, told, isPublished) => {
  const { alerts, logics, prompts } = openDesign();
  const record: { md5?: string; zip?: string } = {};
  expect(await logics.d3Export.export4CVN(panesOf(corners), null, record)).toBe(isPublished);
  expect([...prompts, ...alerts.map(({ msg }) => msg)]).toEqual(told);
  expect('zip' in record).toBe(isPublished);
});

test('hardware keeps its surface, and a picture that only its own model held gets a file', async () => {
  const { logics } = openDesign();
  const textureOf = (image: object, mimeType = ''): Texture =>
    Object.assign(new Texture(image as HTMLImageElement), { userData: { mimeType } });
  const [brushed, far] = [{ width: 64, height: 64 }, { src: 'https://files.example/metal/far.png' }];
  const steel = new MeshStandardMaterial({ name: 'steel', color: 0xff0000, roughness: 0.2, metalness: 0.9 });
  Object.assign(steel, { map: textureOf(brushed, 'image/jpeg'), normalMap: textureOf(far), side: DoubleSide });
  Object.assign(steel, { roughnessMap: textureOf(brushed), alphaTest: 0.5 });
  const handle = new D3MetalData('7', 'ZS-01');
  handle.object = new Group().add(new Mesh(new BoxGeometry(), steel));
  vi.spyOn(logics.d3Metal, 'getMetal').mockReturnValue(handle);

  const record: { zip?: string } = {};
  const metal = { id: 'handle', code: 'metal_fan', profile: { source: '7' } };
  // Without light, other surfaces show their pictures alone.
  await logics.d3Export.export4CVN(panesOf([4], [metal]), null, record, false);
  const files = unzipSync(Buffer.from(record.zip!, 'base64'));
  const model = Buffer.from(unzipSync(files.glb!)['obj.glb']!);
  const { images, materials } = JSON.parse(model.toString('utf8', 20, 20 + model.readUInt32LE(12)));
  const [own] = Object.keys(files).filter((name) => name.startsWith('IME_'));
  expect(own).toMatch(/^IME_[\da-f]{32}\.jpg$/);
  const pictureOf = ({ index }: { index: number }): string => images[index].uri;
  expect(materials[0].extensions).toHaveProperty('KHR_materials_unlit');
  const { normalTexture, pbrMetallicRoughness: finish, ...more } = materials[1];
  expect([finish.baseColorTexture, finish.metallicRoughnessTexture, normalTexture].map(pictureOf)).toEqual([
    own,
    own,
    far.src,
  ]);
  expect(finish).toMatchObject({ baseColorFactor: [1, 0, 0, 1], metallicFactor: 0.9, roughnessFactor: 0.2 });
  expect(more).toMatchObject({ name: 'steel', alphaMode: 'MASK', alphaCutoff: 0.5, doubleSided: true });
  expect(more).not.toHaveProperty('extensions');
});

test('hardware on a frame is no bar, whatever its number', async () => {
  const { logics, plan } = openDesign();
  new ProjectExportModelCommand(plan).execute();
  const { parts } = plan.model as { parts: (ModelPart & { parts: ModelPart[] })[] };
  const sizes: number[] = [];
  const target = {
    addFile: (key: string, _name: string, data: { length: number }) => void (key === 'glb' && sizes.push(data.length)),
  };
  await logics.d3Export.export4ERP({ parts }, target);
  const bar = parts[0]!.parts.find(({ code }) => code === 'section_frame')!;
  parts[0]!.parts.push({ ...bar, code: 'metal_frame' });
  await logics.d3Export.export4ERP({ parts }, target);
  expect(sizes[1]).toBe(sizes[0]);
});
