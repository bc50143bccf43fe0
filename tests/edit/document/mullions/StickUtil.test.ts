/*
 * Checks which edge a mullion laps onto, which mullions go when one is deleted, where a drawn line
 * asks for new ones and which base line a bar gets. openSquare turns short descriptions of
 * mullions into vertex, edge and part records and loads them in one go, so mullions may name each
 * other in any order. The calls that need the design either get an area or part of that plan, or
 * work on the plan that is open.
 */
import { beforeEach, expect, test } from 'vitest';
import type { PartSectionStickData } from '@edit/document/mullions/PartSectionStickData';
import type { PartStickData } from '@edit/document/mullions/PartStickData';
import { StickUtil } from '@edit/document/mullions/StickUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { JsonMap } from '@edit/framework/records/VO';
import { Line2D } from '@edit/geometry/plane/Line2D';
import { Point } from '@edit/geometry/plane/Point';
import { openPlan, planSession } from '@tests/fixtures/plans';

/** A square of 1000 mm with mullions across it; each ends on the sides or mullions that it names. */
function openSquare(mullions: [string, number[], string, string][]): ProjectData {
  // The order fixes the ids that the tests use: e0 is the left side, e1 the upper, e2 the right
  // and e3 the lower one.
  const corners = [
    [0, 1000],
    [0, 0],
    [1000, 0],
    [1000, 1000],
  ];
  const vertexes: JsonMap[] = corners.map(([x, z], i) => ({ id: `v${i}`, x, z }));
  const edges: JsonMap[] = corners.map((_, i) => ({
    id: `e${i}`,
    code: 0,
    p1ID: `v${i}`,
    p2ID: `v${(i + 1) % 4}`,
    index: i,
    areaID: 'a',
  }));
  const parts: JsonMap[] = [{ id: 'frame', code: 'frame', areaID: 'a' }];
  for (const [id, [x1, y1, x2, y2], from, to] of mullions) {
    // A mullion is tied to what it ends on by lapEdgeID alone. The area is not divided, so these
    // plans have one opening however many mullions they hold.
    vertexes.push({ id: `${id}1`, x: x1, z: y1, lapEdgeID: from }, { id: `${id}2`, x: x2, z: y2, lapEdgeID: to });
    edges.push({ id, code: 0, p1ID: `${id}1`, p2ID: `${id}2` });
    parts.push({ id: `${id}-part`, code: 'stick', parentID: 'frame', edgeID: id });
  }
  const area = {
    id: 'a',
    code: 0,
    index: 0,
    main: true,
    vertex: corners.map((_, i) => `v${i}`),
    edge: corners.map((_, i) => `e${i}`),
  };
  return openPlan({ vertexes, edges, areas: area, parts });
}

beforeEach(() => {
  planSession();
});

// At the corner (0, 0) both e0 and e1 are possible. A mullion along one of them laps onto the
// other, not onto the edge it runs along; between the two directions the upper side e1 wins, even
// for the steep line to (100, 900).
test.each([
  ['at 45 degrees from the top left', [0, 0], [500, 500], 'e1'],
  ['along the top', [0, 0], [500, 0], 'e0'],
  ['along the left side', [0, 0], [0, 500], 'e1'],
  ['steeply from the top left', [0, 0], [100, 900], 'e1'],
])('a mullion %s laps onto the edge that carries it', (_name, [x, y], [u, v], edge) => {
  const area = openSquare([]).areas.get('a')!;
  expect(StickUtil.getLapEdge(new Point(x, y), new Point(u, v), area)?.id).toBe(edge);
});

test('with a mullion go those that end on it, also when they end on each other', () => {
  const plan = openSquare([
    ['m', [500, 0, 500, 1000], 'e1', 'e3'],
    ['n', [500, 400, 1000, 400], 'm', 'o'],
    ['o', [800, 0, 800, 1000], 'n', 'e3'],
    ['other', [0, 700, 400, 700], 'e0', 'e0'],
  ]);
  // n and o end on each other, so a search that did not remember what it had found would never
  // finish. Each is listed once, those that depend on others come first and the mullion asked
  // about comes last. The one on e0 is left alone.
  const found = StickUtil.findRelativeSticksToDel(plan.parts.get('m-part') as PartStickData);
  expect(found.map(({ id }) => id)).toEqual(['o-part', 'n-part', 'm-part']);
});

test('a line through the design asks for a mullion in each opening once', () => {
  openSquare([]);
  const line = new Line2D(new Point(500, 0), new Point(500, 1000));
  // The line stays the same and only the drawn stretch varies. From 200 to 300 it lies inside the
  // square and the mullion is extended to both sides, 0 and 1000; from 1200 to 1300 it is outside
  // and yields nothing.
  const find = (from: number, to: number) => [
    ...StickUtil.findCrossings(line, [new Point(500, from), new Point(500, to)], { shape: 'line_v' } as never),
  ];
  expect(find(200, 300)).toMatchObject([{ area: { id: 'a' }, sp: { x: 500, y: 0 }, ep: { x: 500, y: 1000 } }]);
  expect(find(1200, 1300)).toEqual([]);
  // From just under a corner to the upper side: nothing would be left above the mullion.
  const flat = [new Point(0, 0.6), new Point(600, 0)] as const;
  expect([...StickUtil.findCrossings(new Line2D(...flat), flat, { shape: 'line_h' } as never)]).toEqual([]);
});

// Sites 1 and 5 mirror each other: with the leaf on the same side, one gives 0 where the other
// gives 1, and changing the side swaps them.
test.each([
  [1, true, 'XQS', 0],
  [1, false, 'XZZ', 1],
  [2, true, 'XZJ', 0.5],
  [3, true, 'XJG', 1],
  [4, true, 'XFJ', 1],
  [5, true, 'XZZ', 1],
  [5, false, 'XQS', 0],
])('base site %d with the leaf on side %s puts the bar on %s', (site, side, baselabel, baseline) => {
  // The result is written into the bar that is passed in, so an empty object shows exactly which
  // fields are set.
  const bar = {} as PartSectionStickData;
  StickUtil.optimizeBaseLine(bar, site, side);
  expect(bar).toEqual({ baselabel, baseline });
});
