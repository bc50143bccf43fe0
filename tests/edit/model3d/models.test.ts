import { Box3, type Mesh, type Object3D, Triangle, Vector3 } from 'three';
import { GLTFLoader } from 'three/addons/loaders/GLTFLoader.js';
import { expect, test } from 'vitest';
import { EdgeCode } from '@edit/codes/EdgeCode';
import { FanOpenMode } from '@edit/codes/FanOpenMode';
import { RailPlaceUtil } from '@edit/calculation/follow/RailPlaceUtil';
import { PartCode } from '@edit/codes/PartCode';
import { EdgeCodeChangeCommand } from '@edit/edits/frames/EdgeCodeChangeCommand';
import { FanAllAddRailCommand } from '@edit/edits/rails/FanAllAddRailCommand';
import { FrameSillHeightChangeCommand } from '@edit/edits/frames/FrameSillHeightChangeCommand';
import { ElevationArcChangeCommand } from '@edit/edits/frames/ElevationArcChangeCommand';
import { WallAddCommand } from '@edit/edits/walls/WallAddCommand';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { ArcMathUtil } from '@edit/geometry/ArcMathUtil';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import { describeOpenings } from '@edit/model3d/export/describeOpenings';
import { GlbModel } from '@edit/model3d/export/GlbModel';
import { ModelExporter } from '@edit/model3d/export/ModelExporter';
import { facingOf } from '@edit/model3d/geometry/facingOf';
import { listOf, type ModelPart } from '@edit/model3d/geometry/ModelPart';
import type { OpeningDescription, OpeningStep } from '@edit/model3d/geometry/OpeningUtil';
import { D3ActionRotate, D3ActionTranslate } from '@edit/model3d/scene/D3Action';
import type { D3Mesh } from '@edit/model3d/scene/D3Mesh';
import { run as edit } from '@tests/fixtures/edits';
import { RailListCreateDataCommand } from '@edit/server/schemes/RailListCreateDataCommand';
import { addSashBar, loadSashBars, panesOf } from '@tests/fixtures/sashBars';
import { MODELS, PLANS } from '../../../backend/demo/definitions/plans';
import { BarEnds, openEdgesInside } from './BarEnds';
import { buildModel, DESIGNS, useNoPictures } from './buildModel';

useNoPictures();

test.each(DESIGNS)('%s %s stands in 3D as it was calculated', async (_id, _name, design) => {
  const { model, session } = await buildModel(design);
  const { contour, parts } = session.config.project.data!;
  // Drain plates stand out beyond the posts of a bay.
  const outline = new Box3();
  for (const bar of model.profiles) if (bar.code !== PartCode.SECTION_FRAME_ACCESS) outline.expandByObject(bar);
  const size = outline.getSize(new Vector3());
  expect(size.x).toBeCloseTo(contour.length, 1);
  expect(size.z).toBeCloseTo(Math.max(...design.frames.map(({ height }) => height)), 1);

  expect(model.profiles.length).toBeGreaterThan(3);
  const ends = new BarEnds(model.profiles, model.bounds);
  const lengths = new Map<string, number>();
  for (const bar of model.profiles) {
    const name = `${bar.code} ${bar.pos}`;
    expect(openEdgesInside(bar), name).toBe(0);
    expect(ends.loose(bar, session.logics.d3Section.getSection(bar.sectionID)!), name).toEqual([]);
    bar.geometry.computeBoundingBox();
    const { max, min } = bar.geometry.boundingBox!;
    lengths.set(bar.uid, Math.max(max.z - min.z, lengths.get(bar.uid) ?? 0));
  }
  // Halves of a bar may be shorter than the whole.
  for (const [id, length] of lengths) expect(length).toBeCloseTo(parts.get(id)!.layout.length, 1);
});

test('a sash that mullions divide stands in 3D with its panes and beads', async () => {
  const { model, session } = await buildModel(MODELS[0]!.design, (plan, demo) => {
    loadSashBars(demo);
    const fan = plan.partsOf(PartCode.FAN).at(-1)!;
    addSashBar(panesOf(fan)[0]!, 'line_v', 450);
    addSashBar(panesOf(fan)[1]!, 'line_h', 500);
  });
  const ends = new BarEnds(model.profiles, model.bounds);
  for (const bar of model.profiles)
    expect(ends.loose(bar, session.logics.d3Section.getSection(bar.sectionID)!), `${bar.code} ${bar.pos}`).toEqual([]);
  const own = model.profiles.filter(({ code }) => code.startsWith(PartCode.SECTION_STICK_FAN));
  expect(own).toHaveLength(7); // two bars, and five beads of them: one was cut in two
});

test('a sash with rails stands in 3D with them, between its beads and its panes, as it is drawn', async () => {
  const { model, session } = await buildModel(MODELS[0]!.design, (plan) => {
    edit(new RailListCreateDataCommand());
    const rail = DWConfig.instance.rails.find(({ label }) => label === '三等分')!;
    edit(new FanAllAddRailCommand(plan.partsOf(PartCode.FAN).at(-1)!, rail));
  });
  const ends = new BarEnds(model.profiles, model.bounds);
  const rails = model.profiles.filter(({ pos }) => pos === '');
  expect(rails).toHaveLength(4); // two halves each
  for (const bar of rails) expect(ends.loose(bar, session.logics.d3Section.getSection(bar.sectionID)!)).toEqual([]);
  const sash = session.config.project.data!.partsOf(PartCode.FAN).at(-1)!;
  const middles = rails.map((bar) => Math.round(new Box3().setFromObject(bar).getCenter(new Vector3()).z));
  // A third of the glass, which stands from 83 to 1117, and two.
  expect([middles[0], middles[2]]).toEqual([428, 772]);
  const drawn = sash.strutRails!.map((strut) => RectangleUtil.getCenter(RailPlaceUtil.getShapeRectRailStrut(strut)!).y);
  expect(drawn.map((y) => Math.round(sash.frame!.bounds!.bottom - y))).toEqual([428, 772]);
});

test.each(DESIGNS)('%s %s is published as it is shown', async (_id, _name, design) =>
  expectPublishedAsShown(await buildModel(design)),
);

test('so is a frame that is bent in plan, with the floor and ceiling of its balcony', async () => {
  const built = await buildModel(PLANS[0]!.design, (plan) => {
    const frame = plan.mainFrame!;
    new ElevationArcChangeCommand(frame, null, ArcMathUtil.calcArc1(frame.width, 300)).execute();
  });
  const { max, min } = new Box3().setFromObject(built.model);
  expect([min.z, max.z]).toEqual([-120, 1620]);
  expect(max.y - min.y).toBeGreaterThan(300);
  await expectPublishedAsShown(built);
});

async function expectPublishedAsShown({ model, session }: Awaited<ReturnType<typeof buildModel>>): Promise<void> {
  session.config.threed.project = model;
  const options = { accessLen: true, sectionQuality: 'high', sillOffsetY: 0, sectionOffsetY: 0 } as const;
  const exporter = new ModelExporter(options);
  const project = await exporter.createProject(model.data, 0, 0, 0);
  for (const material of session.logics.d3Export.collectMaterial) material.diffuseImage = null; // pictures need a screen
  const glb = await GlbModel.create(project, true, '');
  expect(glb.refused).toEqual([]);
  const { scene } = await new GLTFLoader().parseAsync(glb.write(facingOf(model.data)).buffer as ArrayBuffer, '');
  const published = measure(scene);
  const shown = measure(model);
  for (const side of ['min', 'max'] as const) expect(published.box[side].distanceTo(shown.box[side])).toBeLessThan(0.5);
  expect(published.area / shown.area).toBeCloseTo(1, 2);
  expect(scene.children[0]!.userData.facing).toBeCloseTo(facingOf(model.data));

  // With all sashes open, too.
  const nodes = new Map<string, Object3D>();
  scene.traverse((node) => nodes.set((node.userData.name as string | undefined) ?? node.name, node));
  const description = describeOpenings(project, exporter.frameInfos, session.config.yun.type_id === '20');
  expect(description.leafs).toHaveLength(model.animation.leafs.length);
  openSashes(description, nodes);
  openSashes(model.animation, model.fanContents);
  const [open, shownOpen] = [measure(scene).box, measure(model).box];
  for (const side of ['min', 'max'] as const) expect(open[side].distanceTo(shownOpen[side])).toBeLessThan(0.5);
}

function openSashes({ leafs }: OpeningDescription, nodes: ReadonlyMap<string, Object3D>): void {
  for (const { animation, content } of leafs.flatMap(({ fans }) => fans)) {
    const [step] = animation as [OpeningStep];
    const action = new (step.rotate ? D3ActionRotate : D3ActionTranslate)(nodes.get(content)!, step);
    action.delta = 1;
    action.update();
  }
}

test.each([
  ['90°转角', 90],
  ['90°转角', 270],
  ['135°转角', 135],
])('the post %s stands between its frames at %d°, not in one of them', async (post, angle) => {
  const frame = { width: 900, height: 1200, opening: '固定亮' };
  const { model, session } = await buildModel({ product: '1101', post, frames: [frame, frame, frame] }, (plan) => {
    for (const corner of plan.corners) corner.angle = angle;
  });
  const posts = model.profiles.filter(({ code }) => code === PartCode.SECTION_CORNER);
  expect(posts).toHaveLength(4); // each has two halves: the smaller one, between the frames, and that around it
  expect(posts.map(({ color }) => color).join('')).toBe(angle > 180 ? 'baba' : 'abab');
  const places = posts.flatMap((bar) => {
    const { position } = bar.geometry.attributes;
    const middle = new Box3().setFromObject(bar).getCenter(new Vector3());
    const corners = Array.from({ length: position!.count }, (_, i) =>
      new Vector3().fromBufferAttribute(position!, i).applyMatrix4(bar.matrixWorld),
    );
    return [middle, ...corners];
  });
  for (const { layout } of session.config.project.data!.frames) {
    const { bbl, fbl, fbr } = layout.boundBox!;
    const start = new Vector3().copy(fbl);
    const sides = [fbr, bbl].map((end) => new Vector3().copy(end).sub(start));
    const isInside = (place: Vector3): boolean =>
      sides.every((side) => Math.abs(place.clone().sub(start).dot(side) / side.lengthSq() - 0.5) < 0.49);
    expect(places.filter(isInside)).toEqual([]);
  }
});

test.each([0, 1, 2, 3])('the hole in the wall is where the frame is, when side %i bulges', async (side) => {
  const design = { product: '1101', frames: [{ width: 900, height: 1200, opening: '固定亮' }] };
  const { model, session } = await buildModel(design, (plan) => {
    new EdgeCodeChangeCommand(plan.mainFrame!.area!.edges[side]!, EdgeCode.ARC).execute();
    const wall = new WallAddCommand();
    wall.execute();
    const { bottom, left, right, top } = plan.mainFrame!.bounds!;
    Object.assign(wall.wall!, { left: left - 500, top: top - 500, right: right + 500, bottom: bottom + 500 });
  });
  const { contour } = session.config.project.data!;
  const [hole] = model.data.walls![0]!.shape.inside;
  const [xs, ys] = [hole!.map(({ x }) => x), hole!.map(({ y }) => y)];
  const reach = [Math.min(...xs), Math.min(...ys), Math.max(...xs), Math.max(...ys)];
  for (const [i, place] of [0, 0, contour.length, contour.height].entries()) expect(reach[i]).toBeCloseTo(place, 0);
});

test.each([
  ['set for it', 1, [0, 1000]],
  ['below another frame', 0, []],
])('a line of an order stands on its own sill: one %s', async (_which, host, expected) => {
  const frames = [1500, 1000].map((width) => ({ width, height: 1200, opening: '固定亮' }));
  const { model } = await buildModel({ product: '1101', frames }, (plan) => {
    plan.hostIDs = [plan.frames[host]!.id];
    new FrameSillHeightChangeCommand(plan, 'sillHeight', 900).execute();
    plan.hostIDs = [plan.frames[1]!.id];
  });
  const xs = model.data.walls!.flatMap(({ shape }) => shape.outside.flat()).map(({ x }) => x - 1500);
  expect(xs.length ? [Math.min(...xs), Math.max(...xs)] : []).toEqual(expected);
});

test('a line of an order shows its own frames', async () => {
  const { design } = PLANS.find(({ name }) => name === '书房三面飘窗')!;
  let size = { width: 0, height: 0 };
  const { model } = await buildModel(design, (plan) => {
    const [, own] = plan.frames;
    plan.hostIDs = [own!.id];
    size = own!.bounds!;
  });
  expect(listOf(model.data.parts)).toHaveLength(1);
  expect(Math.max(model.length, model.width)).toBeCloseTo(size.width);
  expect(model.height).toBeCloseTo(size.height);
});

test('a bay is seen from the room, a window in one plane as it was drawn', async () => {
  const designs = [PLANS.find(({ name }) => name === '书房三面飘窗')!, PLANS[0]!];
  const facing = [];
  for (const { design } of designs) facing.push(facingOf((await buildModel(design)).model.data));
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

/** Where the sashes of the demo store have their hinges, and which way they turn: into the room, or out. */
const HINGES: Readonly<Record<number, readonly [side: 'left' | 'right' | 'top', away: -1 | 1]>> = {
  [FanOpenMode.OPEN_LEFT_IN]: ['left', -1],
  [FanOpenMode.OPEN_LEFT_OUT]: ['left', 1],
  [FanOpenMode.OPEN_RIGHT_IN]: ['right', -1],
  [FanOpenMode.OPEN_UP_OUT]: ['top', 1],
  [FanOpenMode.OPEN_LEFT_DOWN_IN]: ['left', -1],
};

test.each(DESIGNS)('%s %s opens each sash to its side', async (_id, _name, design) => {
  const { model } = await buildModel(design);
  const fans = new Map(sashesIn(listOf(model.data.parts)).map((fan) => [fan.id, fan]));
  const moving = [...fans.values()].filter(({ openMode }) => openMode && openMode !== FanOpenMode.SLIDE_BRIGHT);
  const contents = model.animation.leafs.flatMap((leaf) => leaf.fans);
  expect(contents.map(({ content }) => content).sort()).toEqual(moving.map(({ id }) => id).sort());

  for (const { content, animation } of contents) {
    const { openMode = 0 } = fans.get(content)!;
    const node = model.fanContents.get(content)!;
    // In the coordinates of the frame, which may stand across.
    const frame = node.parent!.matrixWorld.clone().invert();
    const { min, max } = new Box3().setFromObject(node).applyMatrix4(frame);
    const middle = min.clone().add(max).multiplyScalar(0.5);
    const sides = {
      left: middle.clone().setX(min.x),
      right: middle.clone().setX(max.x),
      top: middle.clone().setZ(max.z),
      bottom: middle.clone().setZ(min.z),
    };
    const closed = node.matrix.clone().invert();
    const Action = animation[0]!.rotate ? D3ActionRotate : D3ActionTranslate;
    const action = new Action(node, animation[0]!);
    action.delta = 1;
    action.update();
    const moveOf = (side: keyof typeof sides): Vector3 =>
      sides[side].clone().applyMatrix4(closed).applyMatrix4(node.matrix).sub(sides[side]);

    const [hinge, away] = HINGES[openMode] ?? [];
    if (hinge) {
      const free = ({ left: 'right', right: 'left', top: 'bottom' } as const)[hinge];
      expect(moveOf(hinge).length(), FanOpenMode.LABLES[openMode]).toBeLessThan(150);
      expect(moveOf(free).y * away!, FanOpenMode.LABLES[openMode]).toBeGreaterThan(200);
    } else {
      const { x, y, z } = moveOf('left');
      expect([Math.abs(x), y, z]).toEqual([360, 0, 0]);
      // It slides along the others, not into the wall.
      expect(model.bounds.clone().expandByScalar(1).containsBox(new Box3().setFromObject(node))).toBe(true);
    }
  }
});

function sashesIn(parts: readonly ModelPart[]): ModelPart[] {
  return parts.flatMap((part) => [...(part.code === PartCode.FAN ? [part] : []), ...sashesIn(listOf(part.parts))]);
}

test('players of the preview find its moving nodes by the renderer’s ids', async () => {
  const { model, session } = await buildModel(MODELS[0]!.design);
  const { d3Export } = session.logics;
  const [leaf] = model.animation.leafs;
  const handle = { ...leaf!.fans[0]!, content: 'handle of another model' };
  const described = { leafs: [{ fans: [...leaf!.fans, handle] }] };
  const before = structuredClone(described);
  expect(d3Export.changeUid(described)).toBe(JSON.stringify(described)); // no 3D view yet

  session.views.setPanel('desinger3D', { getModel: () => model } as never);
  const changed = JSON.parse(d3Export.changeUid(described)) as typeof described;
  const nodes = changed.leafs[0]!.fans.map(({ content }) => model.getObjectByName(content) ?? content);
  expect(nodes).toEqual([...leaf!.fans.map(({ content }) => model.fanContents.get(content)), handle.content]);
  expect(described).toEqual(before);
});
