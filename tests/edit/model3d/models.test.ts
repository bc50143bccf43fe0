import { ProjectCalculateCommand } from '@edit/calculation/layout/ProjectCalculateCommand';
import { ProjectExportModelCommand } from '@edit/calculation/layout/ProjectExportModelCommand';
import { D3MatBaseLogic } from '@edit/controllers/model3d/D3MatBaseLogic';
import { describeOpenings } from '@edit/model3d/export/describeOpenings';
import { GlbModel } from '@edit/model3d/export/GlbModel';
import { ModelExporter } from '@edit/model3d/export/ModelExporter';
import type { DesignModel } from '@edit/model3d/geometry/ModelPart';
import type { OpeningContent } from '@edit/model3d/geometry/OpeningUtil';
import { PreviewWalls } from '@edit/model3d/geometry/PreviewWalls';
import type { D3Mesh } from '@edit/model3d/scene/D3Mesh';
import type { D3ProfileMesh } from '@edit/model3d/scene/D3ProfileMesh';
import { D3ActionRotate } from '@edit/model3d/scene/D3Action';
import { D3ProjectModel } from '@edit/model3d/scene/D3ProjectModel';
import { matrixWithin } from '@edit/model3d/scene/measure';
import type { SurfaceKit } from '@edit/model3d/scene/SurfaceKit';
import { ProjectVaildateSapwoodCommand } from '@edit/workflow/ProjectVaildateSapwoodCommand';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { designPlan } from '@tests/fixtures/designPlan';
import { openSession, type Session } from '@tests/fixtures/session';
import { Box3, type Mesh, type Object3D, Triangle, Vector3 } from 'three';
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { type Design, MODELS, PLANS } from '../../../backend/demo/definitions/plans';

// Surfaces are pictures, which need a screen.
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

async function build(design: Design): Promise<{ model: D3ProjectModel; session: Session }> {
  const session = openSession();
  loadDemoCatalog();
  designPlan(design);
  const plan = session.config.project.data!;
  new ProjectVaildateSapwoodCommand(plan).execute();
  new ProjectCalculateCommand(plan).execute();
  new ProjectExportModelCommand(plan).execute();
  vi.spyOn(session.logics.d3Metal, 'loadMetals').mockResolvedValue();
  const data = plan.model as DesignModel;
  PreviewWalls.add(data, plan, { x: 0, y: 0 });
  const model = new D3ProjectModel(data, new Set(Object.keys(plan.registParts)));
  await model.ready;
  return { model, session };
}

const sound = [...MODELS, ...PLANS.filter(({ state }) => state !== 2)].map(
  ({ design, id, name }) => [id, name, design] as const,
);

test.each(sound)('%s %s stands in 3D as it was calculated', async (_id, _name, design) => {
  const { model, session } = await build(design);
  const { contour } = session.config.project.data!;
  // Arches are drawn in straight steps, and posts stand out a little.
  expect(Math.abs(model.length - contour.length)).toBeLessThan(5);
  expect(Math.abs(model.height - contour.height)).toBeLessThan(5);
  expect(model.profiles.length).toBeGreaterThan(3);
  for (const bar of model.profiles) expect(openEdgesInside(bar), `${bar.code} ${bar.pos}`).toBe(0);
});

/** Edges of one triangle only that lie at neither end of the bar: gaps in its surface. */
function openEdgesInside(bar: D3ProfileMesh): number {
  const { index, attributes } = bar.geometry;
  const { position } = attributes;
  const keyOf = (i: number): string =>
    [position!.getX(i), position!.getY(i), position!.getZ(i)].map((value) => Math.round(value * 100)).join();
  const edges = new Map<string, number[]>();
  for (let i = 0; i < index!.count; i++) {
    const [a, b] = [index!.getX(i), index!.getX(i % 3 === 2 ? i - 2 : i + 1)];
    const [first, second] = [keyOf(a), keyOf(b)].sort();
    if (first === second) continue;
    const key = `${first} ${second}`;
    edges.set(key, [...(edges.get(key) ?? []), a, b]);
  }
  const { planes } = bar;
  const atEnd = (i: number): boolean => {
    const point = new Vector3().fromBufferAttribute(position!, i);
    if (Math.abs(point.z) < 0.1 || Math.abs(point.z - bar.height) < 0.1) return true;
    return planes.some(
      (cut) =>
        cut &&
        Math.abs(
          new Vector3()
            .copy(point)
            .sub(cut.point as Vector3)
            .dot(new Vector3().copy(cut.normal as Vector3)),
        ) < 0.1,
    );
  };
  return [...edges.values()].filter((ends) => ends.length === 2 && !ends.every(atEnd)).length;
}

test.each(sound)('%s %s is published as it is shown', async (_id, _name, design) => {
  const { model, session } = await build(design);
  const options = { accessLen: true, sectionQuality: 'high', sillOffsetY: 0, sectionOffsetY: 0 } as const;
  const exporter = new ModelExporter(options);
  const project = exporter.createProject(model.data, 0, 0, 0);
  for (const material of session.logics.d3Export.collectMaterial) material.diffuseImage = null; // pictures need a screen
  const glb = new GlbModel(project, true, '');
  expect(glb.refused).toEqual([]);
  const { scene } = await new GLTFLoader().parseAsync(glb.write().buffer as ArrayBuffer, '');
  const published = measure(scene);
  const shown = measure(model);
  for (const side of ['min', 'max'] as const) expect(published.box[side].distanceTo(shown.box[side])).toBeLessThan(0.5);
  expect(published.area / shown.area).toBeCloseTo(1, 2);

  // Every movement names meshes that are there.
  const names = new Set<string>();
  scene.traverse(({ name, userData }) => names.add((userData.name as string | undefined) ?? name));
  const { leafs } = describeOpenings(project, exporter.frameInfos, session.config.yun.type_id === '20');
  expect(leafs).toHaveLength(model.animation.leafs.length);
  for (const { content } of leafs.flatMap(({ fans }) => fans)) expect(names).toContain(content);
});

test('a bay is seen from the room, a window in one plane as it was drawn', async () => {
  const designs = [PLANS.find(({ name }) => name === '书房三面飘窗')!, PLANS[0]!];
  const facing = [];
  for (const { design } of designs) facing.push((await build(design)).model.facing);
  expect(Math.abs(facing[0]!)).toBeCloseTo(Math.PI / 2);
  expect(facing[1]).toBeCloseTo(0);
});

function measure(root: Object3D): { box: Box3; area: number } {
  root.updateMatrixWorld(true);
  let area = 0;
  const corners = [new Vector3(), new Vector3(), new Vector3()] as const;
  root.traverse((node) => {
    const { geometry, isMesh, matrixWorld } = node as Mesh;
    // What has no surface isn't published.
    const { index } = isMesh && (node as D3Mesh).mat !== null ? geometry : { index: null };
    for (let i = 0; i < (index?.count ?? 0); i += 3) {
      corners.forEach((corner, k) =>
        corner.fromBufferAttribute(geometry.attributes.position!, index!.getX(i + k)).applyMatrix4(matrixWorld),
      );
      area += new Triangle(...corners).getArea();
    }
  });
  return { box: new Box3().setFromObject(root), area };
}

test.each([
  ['左内开', 0],
  ['右内开', 1],
])('%s turns about its hinge, into the room', async (opening, hinge) => {
  const { model } = await build({ product: '1101', frames: [{ width: 900, height: 1200, opening }] });
  const [{ content, animation }] = model.animation.leafs[0]!.fans as [OpeningContent];
  const node = model.fanContents.get(content)!;
  const sides = [0, 900].map((x) => new Vector3(x, 0, 600));
  const action = new D3ActionRotate(node, animation[0]!);
  action.delta = 1;
  action.update();
  const moved = sides.map((side) => side.clone().applyMatrix4(matrixWithin(node, model)).sub(side));
  expect(moved[hinge]!.length()).toBeLessThan(150);
  expect(moved[1 - hinge]!.y).toBeLessThan(-500);
});
