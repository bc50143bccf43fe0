import { expect, test } from 'vitest';
import type { PartCornerData } from '@edit/document/corners/PartCornerData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { BoundBoxData } from '@edit/document/graph/BoundBoxData';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import { VertexUtil } from '@edit/document/graph/VertexUtil';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { CalculateUtil } from '@edit/document/plan/CalculateUtil';
import type { JsonMap } from '@edit/framework/records/VO';
import { ProjectCalculateCommand } from '@edit/quotation/ProjectCalculateCommand';
import { rectangle } from '@tests/fixtures/Drawing';
import { startDrawing } from './calculated';

/** A post of 80 x 80 along an upright line, 1200 high from the foot of the first frame. */
function addPost(x: number, raw: JsonMap): PartCornerData {
  const [from, to] = [1200, 0].map((z) => VertexUtil.createData({ x, z }));
  for (const end of [from!, to!]) VertexUtil.registData(end);
  const edge = EdgeUtil.createData({ code: 0, p1ID: from!.id, p2ID: to!.id });
  EdgeUtil.registData(edge);
  const post = PartUtil.createData({
    code: 'corner',
    width: 80,
    length: 80,
    shape: 'corner_v',
    edgeID: edge.id,
    ...raw,
  });
  PartUtil.registData(post);
  return post as PartCornerData;
}

/** Joins modules from left to right. */
function join(...modules: (PartFrameData | PartCornerData)[]): void {
  modules.forEach((module, i) => {
    module.rigupLeft = modules[i - 1] ?? null;
    module.rigupRight = modules[i + 1] ?? null;
  });
}

const at = (box: BoundBoxData | null, key: 'fbl' | 'fbr' | 'btr' | 'obc'): number[] => {
  const { x, y, z } = box![key];
  return [x, y, z].map((value) => Math.round(value * 100) / 100 + 0);
};

test('a frame beside the main one stands in its plane', () => {
  const { plan, drawing } = startDrawing();
  const main = drawing.frame(rectangle(1500, 1200));
  const next = drawing.frame(rectangle(600, 900, 1500, 100));
  join(main, next);
  new ProjectCalculateCommand(plan).execute();
  expect(at(main.layout.boundBox, 'btr')).toEqual([1500, 70, 1200]);
  expect(at(next.layout.boundBox, 'fbl')).toEqual([1500, 0, 200]);
  expect(next.layout).toMatchObject({ x: 1500, y: 0, z: 200, rotationZ: 0, offsetX: 1500, offsetZ: 200 });
});

test.each([
  // The run turns towards the room, about the inner line of the post.
  ['a square corner', [90], -90, [1500, 0, 0], [1500, -600, 0]],
  ['two blunt corners', [135, 135], -90, [1500, 0, 0], [1500, -600, 0]],
  ['a straight joint', [180], 0, [1580, 0, 0], [2180, 0, 0]],
  ['a corner to the outside', [270], 90, [1500, 70, 0], [1500, 670, 0]],
])('a frame behind %s', (_case, angles, turn, start, end) => {
  const { plan, drawing } = startDrawing();
  const main = drawing.frame(rectangle(1500, 1200));
  const posts = angles.map((angle, i) => addPost(1540 + 80 * i, { angle }));
  const next = drawing.frame(rectangle(600, 1200, 1500 + 80 * posts.length));
  join(main, ...posts, next);
  new ProjectCalculateCommand(plan).execute();
  expect(next.layout.rotationZ).toBeCloseTo(turn, 6);
  const box = next.layout.boundBox;
  // Past the outside corner the faces have changed places: the frame's back starts at the post.
  const [from, to] = turn > 0 ? [box!.bbl, box!.bbr] : [box!.fbl, box!.fbr];
  const rounded = [from, to].map(({ x, y, z }) => [x, y, z].map((value) => Math.round(value * 100) / 100 + 0));
  expect(rounded).toEqual([start, end]);
});

test('a wall of twenty frames that has lost its main frame has no chain, and says so at once', () => {
  const { drawing } = startDrawing();
  drawing.frame(rectangle(500, 500, -2000));
  const wall = Array.from({ length: 20 }, (_, i) =>
    drawing.frame(rectangle(500, 500, (i % 5) * 500, Math.floor(i / 5) * 500)),
  );
  wall.forEach((frame, i) => {
    frame.position = '2';
    if (i % 5 > 0) frame.rigupLeft = wall[i - 1]!;
    if (i % 5 < 4) frame.rigupRight = wall[i + 1]!;
    frame.rigupTop = wall[i - 5] ?? null;
    frame.rigupBottom = wall[i + 5] ?? null;
  });
  expect(wall.map((frame) => CalculateUtil.getPartChainList(frame).length)).toEqual(Array(20).fill(0));
  wall[19]!.position = '-1'; // placed freely: from there it goes on to the main frame
  expect(CalculateUtil.getPartChainList(wall[0]!).at(-2)).toBe(wall[19]);
});

test('in the plan view level joints end a chain', () => {
  const { drawing } = startDrawing();
  const main = drawing.frame(rectangle(1500, 1200));
  const post = addPost(1540, { angle: 90 });
  const next = drawing.frame(rectangle(600, 1200, 1580));
  join(main, post, next);
  expect(CalculateUtil.getPartChainList(next, true)).toEqual([next, post, main]);
  post.shape = 'corner_h';
  expect(CalculateUtil.getPartChainList(next, true)).toEqual([]);
  expect(CalculateUtil.getPartChainList(next)).toEqual([next, post, main]);
});
