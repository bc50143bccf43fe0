/*
 * Checks how loaded records behave as live data and what they give back when stored: edges, arcs,
 * areas, layouts, boxes and rulers. Small cases come from openEdge, which opens a plan with a
 * single edge, and larger ones from the stored plans "corner" and "window". For the switch of
 * coordinates, the vertices and edges are turned into one JSON string before and after, so that
 * any difference left behind by the way there and back shows up.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { BoundBoxData } from '@edit/document/graph/BoundBoxData';
import type { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import { LayoutData } from '@edit/document/graph/LayoutData';
import { VertexUtil } from '@edit/document/graph/VertexUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { withCoords } from '@edit/document/plan/withCoords';
import { RulerData } from '@edit/document/rulers/RulerData';
import type { JsonMap } from '@edit/framework/records/VO';
import { openPlan, planSession, storedPlan } from '@tests/fixtures/plans';

beforeEach(() => {
  planSession();
});

/** A plan with one edge between two vertices. */
function openEdge(x: number, y: number, more: JsonMap = {}): EdgeData {
  // The first vertex stays at the origin, so x and y are also the direction of the edge. The extra
  // fields are spread last and may replace the code, which is how the arc tests get an arc.
  const vertexes = [
    { id: 'a', x: 0, z: 0 },
    { id: 'b', x, z: y },
  ];
  return openPlan({ vertexes, edges: { id: 'e', code: 0, p1ID: 'a', p2ID: 'b', ...more } }).edges.get('e')!;
}

// The direction has a tolerance: 0.4 off over a length of 10 still counts as straight.
test.each([
  [10, 0.4, 'horizontal', 1],
  [0.4, 10, 'vertical', 1],
  [10, 10, 'oblique', 1],
  [-10, 0, 'horizontal', -1], // an angle of exactly pi
])('an edge to (%d, %d) is %s and flips edge materials by %d', (x, y, direction, flip) => {
  const edge = openEdge(x, y);
  expect([edge.direction, edge.sapwoodFlipX]).toEqual([direction, flip]);
});

test('vertices keep a thousandth, store y as z, and a known one ignores a second record', () => {
  const vertex = openEdge(1, 1).p1!;
  vertex.x = 10.12345;
  // toEqual tells -0 from 0, so rounding this value must not leave a negative zero in the record.
  vertex.y = -0.0005;
  expect(vertex.toJSONObject()).toEqual({ id: 'a', x: 10.123, z: 0 });
  expect(VertexUtil.retrieveData({ id: 'a', x: 99 })).toBe(vertex);
  // The result follows the order asked for and drops unknown ids, so it can be shorter than the
  // list of ids.
  expect(VertexUtil.retrieveDatas(['b', 'nobody', 'a'])!.map(({ id }) => id)).toEqual(['b', 'a']);
});

describe('arcs', () => {
  test('without a stored height rise an eighth of the chord, upward on the canvas', () => {
    const arc = openEdge(800, 0, { code: 1 }) as EdgeArcData;
    expect(arc.arcHeight).toBe(100);
    expect([arc.assist.x, arc.assist.y]).toEqual([expect.closeTo(400), expect.closeTo(-100)]);
    // With half a chord of 400 and a height of 100, the radius is (400² + 100²) / 200 = 850. The
    // centre therefore lies 850 − 100 = 750 below the chord.
    expect(arc.arcCenter).toMatchObject({ x: 400, y: 750 });
    expect(arc.toJSONObject().arcInfoData).toBeNull();
  });

  // The radius is (400² + h²) / 2h: 850 for a height of 100, 400 for half a circle, about 464 for
  // 700. In the last case the height exceeds the radius and the centre lies on the bulging side of
  // the chord, which the way back from the centre has to notice.
  test.each([
    ['a minor arc', 800, 100],
    ['half a circle', 800, 400],
    ['a major arc', 800, 700],
    ['one that hangs down', 800, -100],
  ])('%s gets its height back from its centre', (_name, chord, arcHeight) => {
    // On the canvas an arc that rises runs through rising angles.
    const arc = openEdge(chord, 0, { code: 1, arcHeight, clockwise: arcHeight < 0 }) as EdgeArcData;
    expect(EdgeUtil.calculateArcHeight(arc)).toBeCloseTo(arcHeight, 1);
    // The drawn arc starts at p1 whichever way it turns.
    expect(arc.geom.start.x).toBe(0);
  });

  test('keep the height that they were first drawn with when they are stored after a resize', () => {
    const arc = openEdge(800, 0, { code: 1 }) as EdgeArcData;
    expect(arc.arcHeight).toBe(100);
    // An eighth of the new chord would be 50. Reading arcHeight before the resize is what settles
    // it at 100, so that line can not be dropped.
    arc.p2!.x = 400;
    expect(arc.toJSONObject().arcHeight).toBe(100);
  });

  test('keep a label that they can not read', () => {
    const arc = openEdge(800, 0, { code: 1, arcInfoData: 'R=1' }) as EdgeArcData;
    expect(arc.arcInfoData).toBeNull();
    // The unreadable text is null to the code but goes back into the record as it came, so storing
    // a plan does not lose it.
    expect(arc.toJSONObject().arcInfoData).toBe('R=1');
  });
});

describe('switching the coordinates', () => {
  let plan: ProjectData;
  let before: string;
  const state = (): string => JSON.stringify([plan.vertexes.toArray(), plan.edges.toArray()]);
  beforeEach(() => {
    plan = openPlan(storedPlan('corner'));
    withCoords(plan, 'a3d', () => {}); // heights of divided arcs now follow from their wholes
    // Taken only after that first switch, or the heights it changes would look like a failed way
    // back in the tests below.
    before = state();
  });

  test('mirrors the design and turns the arcs, and goes back exactly', () => {
    const arc = plan.edges.get('be1') as EdgeArcData;
    // Held from before the switch: the mirrored y is compared with this one, while arc.assist
    // gives the new point.
    const { assist } = arc;
    withCoords(plan, 'a3d', () => {
      expect(plan.vertexes.get('b0')).toMatchObject({ x: 0, y: 0 });
      expect(plan.vertexes.get('b1')).toMatchObject({ x: 0, y: 1000 });
      expect(arc.clockwise).toBe(true);
      expect(arc.assist.y).toBeCloseTo(1000 - assist.y);
      // These coordinates are already in force, so setting them again must neither mirror the
      // design a second time nor disturb the return to "flash".
      plan.coords = 'a3d';
    });
    expect(plan.coords).toBe('flash');
    expect(state()).toBe(before);
  });

  test('goes back after an error and after work that takes its time', async () => {
    const fail = (): never => {
      throw new Error('no');
    };
    expect(() => withCoords(plan, 'a3d', fail)).toThrow('no');
    expect(state()).toBe(before);
    const work = withCoords(plan, 'a3d', async () => Promise.reject(new Error('later')));
    // With asynchronous work the switch lasts until the promise settles, not just until withCoords
    // returns. Code that runs in between sees mirrored coordinates.
    expect(plan.coords).toBe('a3d');
    await expect(work).rejects.toThrow('later');
    expect(state()).toBe(before);
  });
});

test('areas stand in order, know their sides and measure their outline', () => {
  const plan = openPlan(storedPlan('window'));
  const top = plan.areas.get('a-top')!;
  expect(top.children!.map(({ id }) => id)).toEqual(['a-left', 'a-right']);
  expect(top.children![1]!.superArea).toBe(top);
  expect([top.acreage, top.center.x, top.frame?.id]).toEqual([3.6, 1200, 'p-frame']);
  // Both right corners move, so the outline stays a rectangle. The width was not asked for before,
  // but acreage and center were, and bounds must still follow the vertices.
  plan.vertexes.get('v-rt')!.x = plan.vertexes.get('v-rb')!.x = 3000;
  expect(top.bounds.width).toBe(3000);
  const edge = plan.edges.get('e-top-l')!;
  expect([edge.level, edge.superEdge.id, edge.superPart?.id]).toEqual([1, 'e-top', 'p-k1']);
  edge.area = null;
  expect(edge.area!.id).toBe('a-left'); // found by the sides that the area lists
});

test('layouts and boxes', () => {
  const layout = new LayoutData({ length: 5, point: { x: 1, y: 2 }, bound2d: { rotation: 90 }, arcLength: 7 });
  expect([layout.meshScaleX, layout.visible]).toEqual([1, true]);
  expect(layout.toJSONObject().point).toEqual({ x: 1, y: 2 });
  // The reset is partial: point, box and length are cleared, while arcLength and bound2d survive.
  layout.reset();
  const json = layout.toJSONObject();
  expect([json.point, json.boundBox, json.length, json.arcLength]).toEqual([undefined, undefined, 0, 7]);
  expect(json.bound2d).toEqual({ rotation: 90 });

  const box = new BoundBoxData({ fbl: { x: 10.125, y: -10.125, z: 0 }, matrix: [1] });
  // Values are kept to two places and halves go up, so 10.125 becomes 10.13 but -10.125 becomes
  // -10.12. A corner that was not given is stored as zeros.
  expect(box.toJSONObject()).toMatchObject({ fbl: { x: 10.13, y: -10.12, z: 0 }, otr: { x: 0, y: 0, z: 0 } });
  expect(box.toJSONObject()).not.toHaveProperty('matrix');
});

test('rulers move across what they measure, and the worked-out axis is not stored', () => {
  const plan = openPlan(storedPlan('window'));
  const frame = plan.mainFrame!;
  const rulers = [
    plan.rulerH,
    plan.rulerV,
    frame.rulerHLv2,
    frame.rulerHLv1.get('e-top')!,
    frame.rulerVLv1.get('e-left')!,
  ];
  // Horizontal rulers move in y and vertical ones in x; the last, which belongs to nothing, falls
  // back to x.
  expect([...rulers, new RulerData()].map(({ direction }) => direction)).toEqual(['y', 'x', 'y', 'y', 'x', 'x']);
  expect(frame.rulerHLv2.toJSONObject()).not.toHaveProperty('direction');
});
