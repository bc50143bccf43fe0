/*
 * Checks the geometry of edges and the trial changes made to them: arc heights, edges that lie on
 * each other, and the room that sides, arcs and mullions have to move. Loose edges come from
 * edgeOf and arcOf and belong to no plan, while addFrame, addRectangle and addMullion enter
 * divided frames in the plan that is opened before each test. On the canvas y grows downwards, so
 * the upper side of a frame lies at y 0 and an arc that rises above it has negative y.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { EdgeCode } from '@edit/codes/EdgeCode';
import type { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import { EdgeChangeUtil } from '@edit/document/graph/EdgeChangeUtil';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { EdgeDragUtil } from '@edit/document/graph/EdgeDragUtil';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import { VertexUtil } from '@edit/document/graph/VertexUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { withCoords } from '@edit/document/plan/withCoords';
import type { JsonMap } from '@edit/framework/records/VO';
import { Rect2D } from '@edit/geometry/plane/Rect2D';
import { openPlan, planSession } from '@tests/fixtures/plans';
import { addFrame, addMullion, addRectangle } from './mullions';

let plan: ProjectData;
// Each test gets an empty plan, because some calls below take no plan and would otherwise find
// edges of an earlier test.
beforeEach(() => {
  planSession();
  plan = openPlan({});
});

/** An edge that is in no plan. */
function edgeOf(x1: number, y1: number, x2: number, y2: number, raw: JsonMap = {}): EdgeData {
  const [p1, p2] = [VertexUtil.createData({ x: x1, z: y1 }), VertexUtil.createData({ x: x2, z: y2 })];
  // The ends are assigned as objects because a record names its vertices by id, and these vertices
  // are in no plan where an id could be looked up.
  return Object.assign(EdgeUtil.createData({ code: EdgeCode.LINE, ...raw }), { p1, p2 });
}

/**
 * The height is worked out last, since it follows from the ends, the direction and the centre. The
 * centre is a plain pair of coordinates, hence the cast.
 */
const arcOf = (x1: number, x2: number, clockwise: boolean, center: { x: number; y: number }): EdgeArcData => {
  const arc = edgeOf(x1, 0, x2, 0, { code: EdgeCode.ARC, clockwise }) as EdgeArcData;
  arc.arcCenter = center as never;
  arc.calculateArcHeight();
  return arc;
};

describe('arc heights', () => {
  // The chord is 1000 long. A centre 375 below it gives a radius of √(500² + 375²) = 625 and a
  // height of 625 − 375 = 250; a centre 375 above it gives 625 + 375 = 1000.
  test.each([
    ['half a circle', false, { x: 500, y: 0 }, 500],
    ['half a circle, the other way', true, { x: 500, y: 0 }, -500],
    ['less than half', false, { x: 500, y: 375 }, 250],
    ['more than half', false, { x: 500, y: -375 }, 1000],
  ])('%s', (_name, clockwise, center, height) => {
    expect(arcOf(0, 1000, clockwise, center).arcHeight).toBeCloseTo(height);
    // Mirrored, an arc of the same flag bulges the other way.
    const mirrored = withCoords(plan, 'a3d', () => arcOf(0, 1000, clockwise, center).arcHeight);
    expect(mirrored).toBeCloseTo(-height);
  });

  test('without one it is an eighth of the chord', () => {
    const arc = edgeOf(0, 0, 800, 0, { code: EdgeCode.ARC }) as EdgeArcData;
    expect([arc.arcHeight, arc.assist.x, arc.assist.y]).toEqual([100, 400, -100]);
  });

  test('the pieces of an arc share its centre in both coordinates', () => {
    const top = addFrame({ shape: 'arc' }, { x: 500, y: 500 }, 1000);
    // The upper end must lie on the half circle of radius 500 about (500, 500). At 200 left of the
    // centre it is √(500² − 200²) ≈ 458.3 above it, so y is about 41.7. Off the arc, a piece would
    // find no parent and addMullion would throw.
    addMullion(top, [300, 500], [300, 500 - Math.sqrt(500 ** 2 - 200 ** 2)]);
    const arc = top.edges[0] as EdgeArcData;
    const pieces = arc.children!.toArray() as readonly EdgeArcData[];
    const heights = pieces.map(({ arcHeight }) => arcHeight);
    withCoords(plan, 'a3d', () => {
      // toBe asks for the very same centre object, not for equal coordinates, so a piece can not
      // drift away from its whole.
      for (const piece of pieces) expect(piece.arcCenter).toBe(arc.arcCenter);
      expect(arc.assist.y).toBeGreaterThan(arc.p1!.y);
    });
    // Compared after the callback has ended, so this checks the way back: the heights noted before
    // the switch return to within 0.005.
    pieces.forEach((piece, i) => expect(piece.arcHeight).toBeCloseTo(heights[i]!, 2));
  });
});

test('text for logs', () => {
  const edge = edgeOf(100, 50, 1300, 50, { index: 2 });
  // The last two arguments are taken off both ends: (1300 − 100, 50 − 50) is printed as (1200,0).
  expect(EdgeUtil.toString(edge, 100, 50)).toBe('[index:2, (0,0),(1200,0)]');
});

describe('the edge that another one lies on', () => {
  // These are makers, not edges, because the body of a describe runs while tests are collected,
  // before any beforeEach. The edges are made inside the test, when the session is ready.
  const edge = edgeOfLater(0, 0, 400, 0);
  const same = edgeOfLater(0, 0, 400, 0);
  const reversed = edgeOfLater(400, 0, 0, 0);
  const longer = edgeOfLater(-100, 0, 900, 0);
  const apart = edgeOfLater(500, 0, 900, 0);
  const beside = edgeOfLater(0, 3, 400, 3);
  // The index points into the row's own list, and each winner stands last, so taking the first
  // candidate would fail. In the first row the identical edge at 2 beats the reversed one at 1 and
  // the longer one at 0. An index of -1 reads undefined, which becomes null.
  test.each([
    ['the same ends go first', [longer, reversed, same], 2],
    ['then the same ends reversed', [longer, reversed], 1],
    ['then one that holds it', [apart, longer], 1],
    ['then any on the line', [beside, apart], 1],
    ['none beside it', [beside], -1],
  ])('%s', (_name, makers, index) => {
    const candidates = makers.map((make) => make());
    expect(EdgeUtil.findConcidence(edge(), candidates)).toBe(candidates[index] ?? null);
  });

  test('an arc lies on one of the same circle', () => {
    const piece = arcOf(0, 1000, false, { x: 500, y: 375 });
    const other = arcOf(0, 1000, false, { x: 500, y: 0 });
    const whole = arcOf(0, 1000, false, { x: 500, y: 375 });
    // The straight edge has the same ends as the piece and still loses, so ends alone do not
    // decide for an arc. The circles do: piece and whole have a radius of 625, the other arc one
    // of 500.
    expect(EdgeUtil.findConcidence(piece, [other, same()], whole)).toBe(whole);
    expect(EdgeUtil.findConcidence(piece, other)).toBeNull();
  });

  function edgeOfLater(...place: [number, number, number, number]) {
    return () => edgeOf(...place);
  }
});

test('what an edge holds, crosses and runs beside', () => {
  const top = addRectangle(1000, 1000);
  const { edge } = addMullion(top, [400, 1000], [500, 500], [400, 0]);
  // (450, 250) is the middle of the second line, from (500, 500) to (400, 0). (400, 500) lies
  // straight between the two ends, but the bent mullion passes it at a distance.
  expect(EdgeUtil.containsVertex(edge, { x: 450, y: 250 })).toBe(true);
  expect(EdgeUtil.containsVertex(edge, { x: 400, y: 500 })).toBe(false);
  const [left, upper] = top.edges as [EdgeData, EdgeData];
  expect(EdgeUtil.contains(left.children!.getItemAt(0)!, left, left.p1!, left.p2!)).toBe(true);
  // The upper side is parted at 400, so its first piece reaches beyond a span that stops at 100.
  expect(EdgeUtil.contains(upper.children!.getItemAt(0)!, upper, upper.p1!, { x: 100, y: 0 })).toBe(false);
  expect([EdgeUtil.intersect(left, upper), EdgeUtil.intersect(left, top.edges[2]!)]).toEqual([true, false]);
  // Two edges on one line count as crossing where they overlap, here from 5 to 9.
  expect(EdgeUtil.intersect(edgeOf(0, 0, 9, 0), edgeOf(5, 0, 20, 0))).toBe(true);
  expect([EdgeUtil.flip(left, upper), EdgeUtil.flip(left, top.edges[2]!)]).toEqual([false, true]);
  expect(EdgeUtil.retrieveSideInArea(upper, top)).toBe(1);
  expect(EdgeUtil.retrieveSideInArea(top.children![0]!.edges[1]!, top.children![0]!)).toBe(-1);
  expect(EdgeUtil.retrieveEdgesInArea(top, { wholeOnly: true })).toEqual([...top.edges, ...edge.children!.toArray()]);
  // Four sides of the frame, the two lines of the mullion, and five sides for each opening: three
  // along the frame and two along the bent mullion.
  expect(EdgeUtil.retrieveEdgesInArea(top)).toHaveLength(4 + 2 + 10);
  expect(EdgeUtil.retrieveEdgesByVertex(edge.p1!, true).sort(inPlan)).toEqual(
    [edge, edge.children!.getItemAt(0)!].sort(inPlan),
  );
  // Only the expected list is sorted here, so the result itself has to come in the order of the
  // plan.
  expect(EdgeUtil.findAddStickTopEdges()).toEqual(top.children!.flatMap(({ edges }) => edges).sort(inPlan));

  function inPlan(a: EdgeData, b: EdgeData): number {
    return plan.edges.toArray().indexOf(a) - plan.edges.toArray().indexOf(b);
  }
});

describe('trial changes', () => {
  test('a side moves with the mullion that ends on it, not over it', () => {
    const top = addRectangle(1000, 1000);
    const { edge } = addMullion(top, [0, 400], [1000, 400]);
    const [left, upper, , lower] = top.edges as [EdgeData, EdgeData, EdgeData, EdgeData];
    const movable = (...edges: EdgeData[]): boolean =>
      EdgeChangeUtil.calculateEdgePositionChangable([left, upper, lower, ...edges], top, 'x', 300, 0);
    // With the mullion in the list, its end travels with the left side; without it, the side would
    // move away over that end and the change is refused.
    expect([movable(edge), movable()]).toEqual([true, false]);
    // The trial must leave nothing behind: both ends are back at 0 whether it was accepted or
    // refused.
    expect([edge.p1!.x, left.p1!.x]).toEqual([0, 0]);
  });

  test('an end slides along the edge it laps onto', () => {
    const gable = edgeOf(0, 400, 800, 0);
    const edge = edgeOf(400, 1000, 400, 200);
    edge.p2!.lapEdge = gable;
    // The gable falls from y 400 at x 0 to y 0 at x 800. Moved by 200, the edge stands at x 600,
    // where the gable is at 400 − 600 / 2 = 100. The other end laps onto nothing and keeps its y
    // of 1000.
    const line = EdgeChangeUtil.calcGeomAfterMove(edge, 'x', 200, 400)!;
    expect([line.start, line.end]).toMatchObject([
      { x: 600, y: 1000 },
      { x: 600, y: 100 },
    ]);
    edge.p2!.lapEdge = arcOf(0, 800, false, { x: 400, y: 0 });
    expect(EdgeChangeUtil.calcGeomAfterMove(edge, 'x', 200, 400)!.end.y).toBeCloseTo(-Math.sqrt(400 ** 2 - 200 ** 2));
    // A move of 500 leads to x 900, beyond the arc's end at 800, so there is no point to lap onto
    // and the result is null.
    expect(EdgeChangeUtil.calcGeomAfterMove(edge, 'x', 500, 400)).toBeNull();
  });

  test('an arc finds room up to the next mullion', () => {
    const top = addRectangle(1000, 1000);
    addMullion(top, [0, 300], [1000, 300]);
    const [, upper, , lower] = top.edges as [EdgeData, EdgeData, EdgeData, EdgeData];
    expect([EdgeChangeUtil.calculateArcChangable(upper), EdgeChangeUtil.calculateArcChangable(lower)]).toEqual([
      true,
      true,
    ]);
    const arc = arcOf(0, 1000, false, { x: 500, y: 375 });
    Object.assign(arc, { area: top });
    // Negative heights hang down into the frame. At -290 the arc stays above the mullion at y 300,
    // at -310 it would cross it.
    const heights = [500, 250, -290, -310];
    expect(heights.map((height) => EdgeChangeUtil.calculateArcHeightChangable(arc, height))).toEqual([
      true,
      true,
      true,
      false,
    ]);
  });
});

describe('the way of a mullion', () => {
  /** As the command that adds it leaves it: each end knows the edge it is on. */
  function lapped(...places: [[number, number], [number, number]]): EdgeData {
    // The first area of the plan is taken for the frame's opening, so a frame must have been added
    // before this is called.
    const top = plan.areas.toArray()[0]!;
    const { edge } = addMullion(top, ...places);
    // addMullion leaves lapEdge unset. At a corner two sides hold the end, and the first in the
    // order of the ring is taken.
    for (const end of [edge.p1!, edge.p2!]) end.lapEdge = top.edges.find((side) => EdgeUtil.containsVertex(side, end))!;
    return edge;
  }

  test('leads from side to side', () => {
    addRectangle(600, 1000);
    const edge = lapped([0, 400], [600, 400]);
    expect(EdgeDragUtil.getEdgeMoveRectangle(edge)).toMatchObject({ x: 0, y: 0, width: 0, height: 1000 });
  });

  test('ends at a corner between its ends', () => {
    addFrame({ numEdges: 6, shape: 'missing_tr' }, { x: 500, y: 500 }, 1000, 1000);
    const edge = lapped([700, 1000], [700, 0]);
    // The way reaches from the corner at x 500 to the right side at 1000, not over the full width.
    // It has no height because an upright mullion moves in x only.
    expect(EdgeDragUtil.getEdgeMoveRectangle(edge)).toMatchObject({ x: 500, width: 500, height: 0 });
  });

  test('is closed to one that ends at a corner', () => {
    addFrame({ numEdges: 6, shape: 'missing_tr' }, { x: 500, y: 500 }, 1000, 1000);
    // This mullion stands at x 500, on the corner that bounded the way in the test before. The
    // answer is null, not a rectangle without size, so callers have to check for it.
    expect(EdgeDragUtil.getEdgeMoveRectangle(lapped([500, 500], [500, 0]))).toBeNull();
  });

  test('stays clear of an arch', () => {
    const top = addFrame({ shape: 'arc' }, { x: 500, y: 500 }, 1000);
    const rect = Object.assign(new Rect2D(), { top: 0, bottom: 500 });
    expect(EdgeDragUtil.offsetCurve(top, edgeOf(100, 200, 900, 200), rect)).toBe(false);
    // Both ends lie on the arch: 400 across and 300 up from the centre (500, 500) is a distance of
    // 500. The arch is thus cut in three, the upper opening getting the middle and the lower one
    // both flanks.
    const { edge } = addMullion(top, [100, 200], [900, 200]);
    const [upper, lower] = [...top.children!].sort((a, b) => a.center.y - b.center.y);
    expect(EdgeDragUtil.offsetCurve(upper!, edge, rect)).toBe(false);
    expect(EdgeDragUtil.offsetCurve(lower!, edge, rect)).toBe(true);
  });
});
