/*
 * Checks which sides of a frame can be dragged and how far, on a plan that openWindow builds: a
 * ring of five edges split by one mullion, where each half has child edges that name the side or
 * mullion they lie on. The tests vary the lap code at the mullion's upper end and the extra part
 * records, and dragable turns the loaded plan into the ids that EdgeDragUtil accepts. Some tests
 * then replace an end point on the loaded plan to reach states that the records do not describe.
 */
import { beforeEach, expect, test } from 'vitest';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { EdgeDragUtil } from '@edit/document/graph/EdgeDragUtil';
import { VertexUtil } from '@edit/document/graph/VertexUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { JsonMap } from '@edit/framework/records/VO';
import { openPlan, planSession } from '@tests/fixtures/plans';

beforeEach(() => void planSession());

/**
 * A frame of 1200 by 1000 mm with an upright mullion at 500, whose upper end cuts through the frame: the upper side is
 * two edges, "left" and "right", that meet there.
 * @param lap how the mullion's upper end is joined
 */
function openWindow(lap: string, more: JsonMap[] = []): ProjectData {
  // Vertex m is a corner of the ring and so cuts the upper side in two, while n lies on the lower
  // side without being in the ring; lapEdgeID is what ties it to "south".
  const places = { a: [0, 1000], b: [0, 0], m: [500, 0], c: [1200, 0], d: [1200, 1000], n: [500, 1000] } as const;
  const ring = ['a', 'b', 'm', 'c', 'd'] as const;
  const names = ['west', 'left', 'right', 'east', 'south'];
  // Each id is taken by index, so names must keep the order of ring. The modulo closes the ring:
  // "south" runs from d at index 4 back to a at index 0.
  const sides = ring.map((p1ID, index) => ({
    id: names[index],
    code: 0,
    index,
    p1ID,
    p2ID: ring[(index + 1) % 5],
    areaID: 'top',
  }));
  /** A piece of a side that borders one half. */
  const piece = (id: string, parentID: string, p1ID: string, p2ID: string, areaID: string): JsonMap => ({
    id,
    parentID,
    p1ID,
    p2ID,
    areaID,
    code: 0,
  });
  // Both halves walk their corners the same way round as the ring, so the mullion appears in
  // opposite directions: l2 runs from m to n, r0 from n to m.
  const halves = {
    l: [piece('l0', 'west', 'a', 'b', 'l'), piece('l1', 'left', 'b', 'm', 'l'), piece('l2', 'stick', 'm', 'n', 'l')],
    r: [piece('r0', 'stick', 'n', 'm', 'r'), piece('r1', 'right', 'm', 'c', 'r'), piece('r2', 'east', 'c', 'd', 'r')],
  };
  halves.l.push(piece('l3', 'south', 'n', 'a', 'l'));
  halves.r.push(piece('r3', 'south', 'd', 'n', 'r'));
  const area = (id: string, vertex: string[]): JsonMap => ({
    id,
    code: 1,
    parentID: 'top',
    vertex,
    edge: [0, 1, 2, 3].map((i) => `${id}${i}`),
  });
  return openPlan({
    vertexes: Object.entries(places).map(([id, [x, z]]) => ({ id, x, z, ...(id === 'n' && { lapEdgeID: 'south' }) })),
    edges: [...sides, { id: 'stick', code: 0, p1ID: 'n', p2ID: 'm', areaID: 'top' }, ...halves.l, ...halves.r],
    areas: [
      { id: 'top', code: 0, main: true, vertex: ring, edge: names, split: 'stick' },
      area('l', ['a', 'b', 'm', 'n']),
      area('r', ['n', 'm', 'c', 'd']),
    ],
    parts: [
      { id: 'frame', code: 'frame', areaID: 'top' },
      ...names.map((edgeID) => ({ id: `k-${edgeID}`, code: 'section_frame', parentID: 'frame', edgeID })),
      { id: 't', code: 'stick', parentID: 'frame', edgeID: 'stick' },
      {
        id: 'bar',
        code: 'section_stick',
        parentID: 't',
        edgeID: 'stick',
        lapA: { type: '90A', partID: 'k-south' },
        lapB: { type: lap },
      },
      ...more,
    ],
  });
}

const dragable = (plan: ProjectData): string[] =>
  plan.edges.toArray().flatMap((edge) => (EdgeDragUtil.dragable(edge) ? [edge.id] : []));

// Only the upper end varies, as the lower one keeps 90A. The codes ending in L free the side to
// the right of the mullion, those ending in R the one to the left.
test.each([
  ['90A', []],
  ['90D', ['left', 'right']],
  ['45L', ['right']],
  ['90L', ['right']],
  ['45R', ['left']],
  ['90R', ['left']],
])('beside a mullion joined as %s these sides can be dragged: %s', (lap, sides) => {
  expect(dragable(openWindow(lap))).toEqual(sides);
});

test('a side with a leaf below it stays', () => {
  expect(dragable(openWindow('90D', [{ id: 'leaf', code: 'leaf', parentID: 'frame', areaID: 'l' }]))).toEqual([
    'right',
  ]);
});

test('only one of two pieces can be dragged off the other', () => {
  const plan = openWindow('90D');
  const left = plan.edges.get('left')!;
  // The left side now ends at 200 on the mullion, while the right one still ends at m; breaked
  // links the new vertex to m.
  const moved = VertexUtil.createData({ x: 500, z: 200 });
  moved.breaked = plan.vertexes.get('m')!;
  left.p2 = moved;
  expect([EdgeDragUtil.dragable(left), EdgeDragUtil.dragable(plan.edges.get('right')!)]).toEqual([true, false]);
});

test('a side is dragged along the mullion, up to the next corner', () => {
  const plan = openWindow('90D');
  const line = EdgeDragUtil.getDragLimitLine(plan.edges.get('left')!);
  // The way stops at 999, one short of the lower corners at 1000.
  expect([line.u, line.start.y, line.end.y]).toEqual([0, 0, 999]);
});

test('corners that limit a mullion', () => {
  const plan = openWindow('90A');
  const edge = plan.edges.get('stick') as EdgeData;
  // Where it ends at corners of the frame, it is held there.
  expect(EdgeDragUtil.getLapEdgeVertexs(edge)).toEqual([]);
  const end = VertexUtil.createData({ x: 500, z: 300 });
  // With the upper end inside the frame, the limits left are d and a, the ends of "south", onto
  // which n laps.
  edge.p2 = end;
  expect(EdgeDragUtil.getLapEdgeVertexs(edge)).toEqual(['d', 'a'].map((id) => plan.vertexes.get(id)));
});
