/*
 * Checks how openings are cut by mullions and joined again when a mullion goes. Most tests build a
 * window in a fresh plan, edit it through the mullion helpers and then call check, which compares
 * the undivided openings with the whole window; a few call AreaSplitUtil directly. A seeded run
 * mixes cuts and joins on several outlines and undoes them step by step. The last group divides a
 * leaf into openings by shares of its width.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { TemplateLeafData } from '@edit/catalog/templates/TemplateLeafData';
import { AreaCode } from '@edit/codes/AreaCode';
import { EdgeCode } from '@edit/codes/EdgeCode';
import type { AreaData } from '@edit/document/graph/AreaData';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import type { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import { EdgeUtil } from '@edit/document/graph/EdgeUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { AreaStickFanData } from '@edit/document/sashBars/AreaStickFanData';
import { AreaSplitUtil } from '@edit/edits/mullions/AreaSplitUtil';
import { Journal } from '@edit/framework/records/Journal';
import type { JsonMap } from '@edit/framework/records/VO';
import { assign } from '@edit/framework/records/assign';
import { Arc2D } from '@edit/geometry/plane/Arc2D';
import { Shape2D } from '@edit/geometry/plane/Shape2D';
import { Shape2DUtil } from '@edit/geometry/plane/Shape2DUtil';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import { addFrame, addMullion, addRectangle, cornersOf, removeMullion } from '@tests/edit/document/graph/mullions';
import { openPlan, planSession } from '@tests/fixtures/plans';

let plan: ProjectData;
beforeEach(() => {
  planSession();
  plan = openPlan({});
});

/**
 * The order of the records counts too, because the snapshots are compared as arrays: an undo that
 * puts a record back in another place makes the comparison fail.
 */
const graph = (): JsonMap[] =>
  [plan.vertexes, plan.edges, plan.areas].flatMap((records) => records.toArray().map((each) => each.toJSONObject()));

/** The openings that nothing divides, from left to right. */
const openings = (): AreaData[] =>
  plan.areas
    .toArray()
    .filter((area) => !area.numChildren)
    .sort((a, b) => a.center.x - b.center.x);

/** What must hold after every edit, or the next one finds no edge to lie on. */
function check(top: AreaData): void {
  // The openings are taken from the whole plan, so the sum fits only while the plan holds a single
  // window. Tests that add a helper rectangle therefore don't call check.
  const parts = openings();
  const sum = parts.reduce((total, area) => total + Shape2DUtil.acreage(area.shape), 0);
  // A ratio within 0.0005 of 1 shows that the pieces neither overlap nor leave a gap worth
  // noticing, whatever the size of the window.
  expect(sum / Shape2DUtil.acreage(top.shape)).toBeCloseTo(1, 3);
  for (const area of parts) {
    expect(area.closed).toBe(true);
    expect(Shape2DUtil.clockwise(area.shape)).toBe(true);
    // Finding the id isn't enough: the plan must hold the very object that the area uses, or a
    // later edit would change a copy.
    for (const vertex of area.vertexes) expect(plan.vertexes.get(vertex.id)).toBe(vertex);
    for (const edge of area.edges) {
      expect(plan.edges.get(edge.id)).toBe(edge);
      // An undivided window is its own opening, and its sides are exempt. For pieces, a parent may
      // be absent, but one that is set must be the object registered in the plan.
      if (area !== top) expect(edge.parent && plan.edges.get(edge.parent.id)).toBe(edge.parent);
    }
  }
}

describe('a mullion', () => {
  test('leaves two pieces that begin at their lower left corners and share its ends', () => {
    const top = addRectangle(1000, 1000);
    const { edge, pieces } = addMullion(top, [400, 1000], [400, 0]);
    const [left, right] = openings() as [AreaData, AreaData];
    // y grows downwards, so a lower left corner has the largest y, and the corners run up the left
    // side, along the top and down the right.
    expect([left, right].map(cornersOf)).toEqual([
      [
        [0, 1000],
        [0, 0],
        [400, 0],
        [400, 1000],
      ],
      [
        [400, 1000],
        [400, 0],
        [1000, 0],
        [1000, 1000],
      ],
    ]);
    // Corner 2 of the left piece is corner 1 of the right one, at (400, 0), and corner 3 is corner
    // 0, at (400, 1000). The mullion runs between the same two points.
    expect([left.vertexes[2], left.vertexes[3]]).toEqual([right.vertexes[1], right.vertexes[0]]);
    expect([edge.p1, edge.p2]).toEqual([right.vertexes[0], right.vertexes[1]]);
    expect(pieces.map(({ index, code }) => [index, code])).toEqual([
      [0, AreaCode.SUB],
      [1, AreaCode.SUB],
    ]);
    // The mullion ends on the top and the bottom, so those two sides have two children, while the
    // left and right sides have one.
    expect(top.edges.map((side) => side.children!.length)).toEqual([1, 2, 1, 2]);
    check(top);
  });

  test('beside a corner keeps the corner', () => {
    const top = addRectangle(1000, 1000);
    addMullion(top, [2, 1000], [2, 0]);
    // The foot of the mullion is only 2 away from the corner and must not be taken for it.
    expect(cornersOf(openings()[0]!)[0]).toEqual([0, 1000]);
    check(top);
  });

  function addArch(): AreaData {
    // A half circle of radius 500 about (500, 500), with its crown at (500, 0).
    const arch = new Arc2D({ x: 0, y: 500 }, { x: 1000, y: 500 }, { x: 500, y: 500 }, false);
    const sides = [new Vector2D(0, 1500, 0, 500), arch, new Vector2D(1000, 500, 1000, 1500)];
    return addFrame({ numEdges: 4 }, new Shape2D([...sides, new Vector2D(1000, 1500, 0, 1500)]));
  }

  test('whose end was drawn a little beside an arch leaves pieces that begin at their lower left corners', () => {
    // At x = 800 the arch is at y = 500 - sqrt(500² - 300²) = 100, so the end was drawn 0.3 beyond
    // it.
    addMullion(addArch(), [800, 1500], [800, 99.7]);
    expect(openings().map((area) => cornersOf(area)[0])).toEqual([
      [0, 1500],
      [800, 1500],
    ]);
  });

  test('along part of an arch leaves arcs about the same centre', () => {
    const top = addArch();
    addMullion(top, [200, 1500], [200, 100]);
    const arcs = openings()
      .flatMap(({ edges }) => edges)
      .filter(({ code }) => code === EdgeCode.ARC) as EdgeArcData[];
    expect(arcs.map(({ arcCenter, clockwise }) => [arcCenter!.x, arcCenter!.y, clockwise])).toEqual([
      [500, 500, false],
      [500, 500, false],
    ]);
    // Sagitta of a chord: r - sqrt(r² - (c/2)²).
    const chord = Math.hypot(200, 400);
    // The left arc runs from (0, 500) to (200, 100). Its chord is about 447.2, which gives a
    // height of about 52.8.
    expect(arcs[0]!.arcHeight).toBeCloseTo(500 - Math.sqrt(500 ** 2 - (chord / 2) ** 2), 2);
    check(top);
  });

  test('in the area of a sash leaves areas of the same sash', () => {
    const area = addRectangle(800, 600);
    const whole = AreaUtil.createStickFanArea({ area } as never);
    whole.fanID = 'fan';
    whole.parent = area;
    // The edge is borrowed from a small rectangle elsewhere in the plan; its ends are then moved
    // to y = 300, so that it crosses the sash area from side to side.
    const edge = addMullion(addRectangle(10, 10), [0, 5], [10, 5]).edge;
    assign(edge.p1!, { x: 0, y: 300 });
    assign(edge.p2!, { x: 800, y: 300 });
    const pieces = AreaSplitUtil.splitData(whole, edge) as AreaStickFanData[];
    expect(pieces.map(({ code, fanID }) => [code, fanID])).toEqual([
      [AreaCode.STICK_FAN, 'fan'],
      [AreaCode.STICK_FAN, 'fan'],
    ]);
  });

  test.each([
    ['ends off the outline', [500, 500], [500, 0]],
    ['has no length', [500, 0], [500, 0]],
  ] as const)('that %s is refused, and the plan stays as it was', (_name, from, to) => {
    const top = addRectangle(1000, 1000);
    const before = graph();
    // The call throws inside the journal, and the snapshot taken before must still match: neither
    // stray vertices nor half a cut may remain.
    expect(() => Journal.record(() => addMullion(top, from, to))).toThrow();
    expect(graph()).toEqual(before);
  });
});

test.each([
  // Left side below the arch, so the cut runs from corner to corner.
  ['up', { x: 500, y: 1250 }, 250],
  ['down', { x: 500, y: 750 }, -250],
])('an arched mullion that bulges %s replaces both legs of its path', (_name, center, rise) => {
  const top = addRectangle(1000, 2000);
  const middle = 1000 - rise;
  // For a rise of 250 the crown is at 750, the radius 312500 / 500 = 625 and the centre at y =
  // 1375. A rise of -250 makes the radius negative, which puts the centre at 625, above the crown
  // at 1250.
  const radius = (500 ** 2 + rise ** 2) / (2 * rise);
  const at = { x: 500, y: middle + radius };
  // The computed centre must be on the same side of the cut as the rough one in the table, which
  // serves only for this comparison.
  expect(Math.sign(at.y - 1000)).toBe(Math.sign(center.y - 1000));
  // The bent path belongs to a second rectangle of the same size, so top is still undivided when
  // splitData2 cuts it.
  const { edge } = addMullion(addRectangle(1000, 2000), [0, 1000], [500, middle], [1000, 1000]);
  const pieces = AreaSplitUtil.splitData2(top, edge, at);
  const sum = pieces.reduce((total, area) => total + Shape2DUtil.acreage(area.shape), 0);
  // A precision of -3 allows the sum to be off by less than 500 in 2,000,000.
  expect(sum).toBeCloseTo(2e6, -3);
  for (const piece of pieces) {
    const [arc, ...others] = piece.edges.filter(({ code }) => code === EdgeCode.ARC) as EdgeArcData[];
    // Had both legs of the path stayed, a piece would have five edges; the one arc in their place
    // makes four.
    expect([piece.edges.length, others.length]).toEqual([4, 0]);
    expect(arc!.assist.x).toBeCloseTo(500);
    expect(arc!.assist.y).toBeCloseTo(middle);
  }
});

describe('joining', () => {
  test('leaves no trace of a mullion at whose end another one begins', () => {
    const top = addFrame({ shape: 'arc' }, { x: 1000, y: 1000 });
    const { edge } = addMullion(top, [400, 1000], [400, 200]);
    // This bar starts 0.4 below the upper end of the first one, so the two meet only within a
    // tolerance.
    addMullion(openings()[1]!, [400, 200.4], [1600, 200.4]);
    removeMullion(edge);
    check(top);
  });

  test('gives back the opening that was cut, its halved sides whole again', () => {
    const top = addRectangle(1200, 1000);
    addMullion(top, [800, 1000], [800, 0]);
    const { edge } = addMullion(openings()[0]!, [0, 400], [800, 400]);
    const joined = removeMullion(edge);
    expect(cornersOf(joined)).toEqual([
      [0, 1000],
      [0, 0],
      [800, 0],
      [800, 1000],
    ]);
    // The level bar had halved the left side and the mullion at x = 800. Both count as one edge
    // again, the third with the remaining mullion as its parent.
    expect(joined.edges.map(({ parent }) => parent)).toEqual([top.edges[0], top.edges[1], top.splits[0], top.edges[3]]);
    check(top);
  });

  test('keeps the corner between two bars in one line', () => {
    const top = addFrame(
      { numEdges: 5 },
      new Shape2D([
        new Vector2D(0, 1000, 0, 0),
        new Vector2D(0, 0, 600, 0),
        new Vector2D(600, 0, 1200, 0),
        new Vector2D(1200, 0, 1200, 1000),
        new Vector2D(1200, 1000, 0, 1000),
      ]),
    );
    addMullion(top, [900, 1000], [900, 0]);
    // The second mullion ends exactly where the two upper bars of the frame meet.
    const { edge } = addMullion(openings()[0]!, [600, 1000], [600, 0]);
    const joined = removeMullion(edge);
    // The upper side keeps two edges, with parents 1 and 2, although they lie in one line: an edge
    // has one parent, so merging them would lose a bar. The 0 in fourth place is the index of the
    // remaining mullion.
    expect(joined.edges.map(({ parent }) => parent?.index ?? -1)).toEqual([0, 1, 2, 0, 4]);
    check(top);
  });

  test('needs a side that both have', () => {
    const top = addRectangle(900, 1000);
    addMullion(top, [300, 1000], [300, 0]);
    addMullion(openings()[1]!, [600, 1000], [600, 0]);
    const [left, middle, right] = openings() as [AreaData, AreaData, AreaData];
    // The middle opening lies between these two, so they have no common side and the result is
    // null.
    expect(AreaSplitUtil.combineData(left, right)).toBeNull();
    expect(AreaSplitUtil.combineData(left, middle)).not.toBeNull();
  });

  test('halves of a disc become two arcs again, on the vertices of the frame', () => {
    const top = addFrame({ shape: 'circular' }, { x: 0, y: 0 }, 1000);
    // With a radius of 500 about (0, 0), the line x = -300 meets the circle at y = 400 and y =
    // -400.
    addMullion(top, [-300, 400], [-300, -400]);
    const { edge } = addMullion(openings()[1]!, [0, 500], [0, -500]);
    removeMullion(edge);
    check(top);
    removeMullion(top.splits[0]!);
    check(top);
  });
});

describe('windows that are divided and joined again and again', () => {
  const seeds = [1, 2, 3, 4, 5, 6];
  const shapes: [string, JsonMap][] = [
    ['a rectangle', { shape: 'square', numEdges: 4 }],
    ['an L', { shape: 'missing_tr', numEdges: 6 }],
    ['a cut corner', { shape: 'ladder_tl', numEdges: 5 }],
    ['an arch', { shape: 'arc' }],
    ['a disc', { shape: 'circular' }],
    ['a hexagon', { shape: 'free', numEdges: 6 }],
  ];

  /** Numbers from 0 to 1, the same for the same seed. */
  const random = (seed: number) => () => (seed = (seed * 16807) % 2147483647) / 2147483647;

  /** A way through an opening, level, upright or slanted, and sometimes with a bend. */
  function cut(area: AreaData, next: () => number): [number, number][] | null {
    const { left, top, width, height } = area.bounds;
    // Narrow openings are left alone, so repeated cuts can't shrink them without end.
    if (Math.min(width, height) < 120) return null;
    const x = left + width * (0.2 + 0.6 * next());
    const y = top + height * (0.2 + 0.6 * next());
    const slant = next() < 0.4 ? 0.2 * next() : 0;
    // The line passes 9 beyond the bounds at both ends, so that it really crosses the outline. The
    // slant is below 0.2 and the place lies between 0.2 and 0.8, so the shifted end still falls
    // within the opening's height or width.
    const line =
      next() < 0.5
        ? new Vector2D(left - 9, y - height * slant, left + width + 9, y)
        : new Vector2D(x + width * slant, top - 9, x, top + height + 9);
    const hits = Shape2DUtil.intersectVector(area.shape, line, 2) ?? [];
    // A mullion needs one start and one end; a line that meets the outline more or less often is
    // given up.
    if (hits.length !== 2) return null;
    const places = hits.map((hit): [number, number] => [hit.x, hit.y]);
    const bend = { x: (hits[0]!.x + hits[1]!.x) / 2 + 15, y: (hits[0]!.y + hits[1]!.y) / 2 + 20 };
    // The bend, 25 away from the middle of the line, goes between the two hits, so the path stays
    // in order.
    if (next() < 0.3 && Shape2DUtil.nexusPoint(area.shape, bend, 0) === 1) places.splice(1, 0, [bend.x, bend.y]);
    return places;
  }

  test.each(shapes.flatMap(([name, template]) => seeds.map((seed) => ({ name, template, seed }))))(
    '$name, $seed',
    ({ template, seed }) => {
      // The whole run follows from the seed, so a failing case can be repeated by its name.
      const next = random(seed * 7919);
      const top = addFrame(template, { x: 5000, y: 5000 });
      const states = [graph()];
      const journals: Journal[] = [];
      for (let step = 0; step < 14; step++) {
        const all = openings();
        const area = all[Math.floor(next() * all.length)]!;
        const places = cut(area, next);
        // Only what nothing else ends on can go.
        const free = top.splits.filter((split) => new Set(AreaUtil.findSideAreasByStickEdge(split)).size === 2);
        // With no free mullion the index is 0 and gone is undefined, which the next step allows
        // for.
        const gone = free[Math.floor(next() * free.length)];
        // A step that can neither cut nor join still adds its journal, so the journals stay in
        // pace with the snapshots.
        journals.push(
          Journal.record(() => {
            if (places && (!gone || next() < 0.65)) addMullion(area, ...places);
            else if (gone) removeMullion(gone);
          }),
        );
        check(top);
        // This comes before the snapshot and outside the recorded step, so the states compared
        // later include its effect.
        EdgeUtil.updateArcsCenter();
        states.push(graph());
      }
      // There is one state more than there are journals: 15 against 14. Each round compares the
      // newest state and then undoes the step that led to it; the state before the first step is
      // left for the last check.
      for (const journal of journals.toReversed()) {
        expect(graph()).toEqual(states.pop());
        journal.undo();
      }
      expect(graph()).toEqual(states.pop());
    },
  );
});

describe('a divided leaf', () => {
  const widths = (template: JsonMap): number[] => {
    const area = addRectangle(1200, 900);
    const { edges, areas } = AreaSplitUtil.divideLeaf(area, new TemplateLeafData({ numSplits: 3, ...template }));
    // Three openings need two bars between them, and the pieces hang directly under the leaf's
    // area.
    expect([edges.length, ...areas.map(({ parent }) => parent)]).toEqual([2, area, area, area]);
    expect(areas.every((piece) => piece.leaf && AreaUtil.isRectangle(piece))).toBe(true);
    // An index of -1 marks a side that lies on a dividing bar, as its parent is no side of the
    // area. The middle piece has two of them.
    expect(areas.map((piece) => piece.edges.map(({ parent }) => area.edges.indexOf(parent!)))).toEqual([
      [0, 1, -1, 3],
      [-1, 1, -1, 3],
      [-1, 1, 2, 3],
    ]);
    return areas.map(({ bounds }) => bounds.width);
  };
  // Shares of 1, 2 and 1 divide 1200 by 4, which gives 300, 600 and 300. leafOrder counts from 1,
  // and a place beyond the last opening leaves the shares equal.
  test.each([
    ['equal openings', { averageOptimize: 1 }, [400, 400, 400]],
    ['one twice as wide', { leafMagnification: 2, leafOrder: 2 }, [300, 600, 300]],
    ['a share of 0 counts as 1', { leafMagnification: 0, leafOrder: 2 }, [400, 400, 400]],
    ['a place that there isn’t', { leafMagnification: 2, leafOrder: 7 }, [400, 400, 400]],
  ])('%s', (_name, template, expected) => {
    expect(widths(template)).toEqual(expected);
  });

  test('gets openings of one width', () => {
    const area = addRectangle(1200, 900);
    const template = new TemplateLeafData({ numSplits: 3, leafMagnification: 2 });
    // The bars must be in area.splits first, since updateDivideLeaf is given nothing but the area.
    // It sets them at 1200 / 3 = 400 and at 800, despite the magnification of 2.
    area.splits = AreaSplitUtil.divideLeaf(area, template).edges;
    AreaSplitUtil.updateDivideLeaf({ area } as never);
    expect(area.splits.map(({ p1, p2 }) => [p1!.x, p1!.y, p2!.x, p2!.y])).toEqual([
      [400, 900, 400, 0],
      [800, 900, 800, 0],
    ]);
  });
});
