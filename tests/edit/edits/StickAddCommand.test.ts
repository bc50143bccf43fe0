import { beforeEach, describe, expect, test } from 'vitest';
import { EdgeCode } from '@edit/codes/EdgeCode';
import { PartCode } from '@edit/codes/PartCode';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { PartStickData } from '@edit/document/mullions/PartStickData';
import type { PartPositionData } from '@edit/document/parts/PartPositionData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { GlassHoleAddCommand } from '@edit/edits/fills/GlassHoleAddCommand';
import { GlassSchemeChangeCommand } from '@edit/edits/fills/GlassSchemeChangeCommand';
import { ElevationArcChangeCommand } from '@edit/edits/frames/ElevationArcChangeCommand';
import { FrameDelCommand } from '@edit/edits/frames/FrameDelCommand';
import { StickAddAllCommand } from '@edit/edits/mullions/StickAddAllCommand';
import { StickAddCommand } from '@edit/edits/mullions/StickAddCommand';
import { StickEquipartitionAddCommand } from '@edit/edits/mullions/StickEquipartitionAddCommand';
import { ArcMathUtil } from '@edit/geometry/ArcMathUtil';
import { Arc2DUtil } from '@edit/geometry/plane/Arc2DUtil';
import { Line2D } from '@edit/geometry/plane/Line2D';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { ShapeSectionUtil } from '@edit/geometry/plane/ShapeSectionUtil';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { expectRoundTrip, planValues, run } from '@tests/fixtures/edits';
import { addLeaf, addMullion, level, stickScheme, upright } from '@tests/fixtures/fillings';
import { addFirstFrame } from '@tests/fixtures/frames';
import { addSashBar, loadSashBars, panesOf } from '@tests/fixtures/sashBars';
import { openSession, type Session } from '@tests/fixtures/session';
import { buildDemoStore } from '../../../backend/demo/DemoStore';

let session: Session;
let plan: ProjectData;
/** 2000 by 2000 mm, from 9000 to 11000 on both axes. */
let frame: PartFrameData;
beforeEach(() => {
  session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
  plan = session.config.project.data!;
  frame = addFirstFrame();
});

const boxes = (): number[][] =>
  frame.area!.children!.map(({ bounds: { left, top, width, height } }) =>
    [left - 9000, top - 9000, width, height].map((value) => Math.round(value * 100) / 100),
  );
const lights = (): string[] =>
  (plan.parts.find('code', PartCode.LEAF) as readonly PartLeafData[]).map(
    ({ area, bale, scheme }) => `${bale} ${scheme!.label} ${area!.edges.length}`,
  );
const free = (points: [number, number][], code: number = EdgeCode.LINE): StickAddCommand =>
  new StickAddCommand(
    stickScheme('free'),
    frame.area!,
    points.map(([x, y]) => ({ x: 9000 + x, y: 9000 + y })),
    code,
  );

test('mullions divide the frame, whichever way they are drawn, and never one another', () => {
  const { stick } = expectRoundTrip(
    new StickAddCommand(stickScheme('line_v'), frame.area!, upright(frame.area!, 600).reverse()),
  );
  expect([stick!.bale, stick!.edge!.p1!.y, stick!.edge!.p2!.y]).toEqual(['T1', 11000, 9000]);
  const [bar] = stick!.children as PartPositionData[];
  const [, top, , bottom] = frame.area!.edges;
  expect([bar!.edge, bar!.lapA!.part, bar!.lapB!.part]).toEqual([stick!.edge, bottom!.superPart, top!.superPart]);

  const right = frame.area!.children![1]!;
  const { stick: second } = expectRoundTrip(new StickAddCommand(stickScheme('line_h'), right, level(right, 500)));
  expect(second!.edge!.p1!.lapEdge).toBe(stick!.edge);
  expect(boxes()).toEqual([
    [0, 0, 600, 2000],
    [600, 0, 1400, 500],
    [600, 500, 1400, 1500],
  ]);
  expect(frame.area!.splits).toEqual([stick!.edge, second!.edge]);
  expect(right.home).toBeUndefined();
});

describe('a fixed light', () => {
  test('goes on in both pieces', () => {
    addLeaf(frame.area!, '固定亮');
    expectRoundTrip(new StickAddCommand(stickScheme('line_v'), frame.area!, upright(frame.area!, 600)));
    expect(lights()).toEqual(['L2 固定亮 4', 'L3 固定亮 4']);
    session.presenter.undo();
    expect(lights()).toEqual(['L1 固定亮 4']);
  });

  test.each([
    ['undivided', false],
    ['divided by a bar', true],
  ])('%s, keeps its glass in both, and each hole in the piece where it was drilled', (_light, divided) => {
    const leaf = addLeaf(frame.area!, '固定亮');
    const glass = (): PartGlassData[] => [...plan.partsOf(PartCode.GLASS)];
    const [old] = glass();
    const other = old!.temGlass!.optionGlasses!.find((scheme) => scheme !== old!.glass)!;
    run(new GlassSchemeChangeCommand(old!, other, false));
    for (const left of [400, 1500]) run(new GlassHoleAddCommand(old!, { left, top: 700 }));
    if (divided) {
      loadSashBars(buildDemoStore());
      addSashBar(panesOf(plan.partsOf(PartCode.FAN)[0]!)[0]!, 'line_h', 1500);
    }
    expectRoundTrip(new StickAddCommand(stickScheme('line_v'), leaf.area!, upright(frame.area!, 1000)));
    const pieces = glass().map((each) => [each.glass!.id, ...each.holeInfo.map(({ left }) => left)].join());
    expect(pieces.sort()).toEqual([`${other.id},1500`, `${other.id},400`]);
  });

  test('takes another design where the shape asks for it', () => {
    addLeaf(frame.area!, '固定亮');
    expectRoundTrip(
      free([
        [0, 1500],
        [800, 0],
      ]),
    );
    expect(lights()).toEqual(['L2 异形固定亮 3', 'L3 异形固定亮 5']);
  });
});

test('the segments of a polyline are mitred where they meet', () => {
  const { stick } = expectRoundTrip(
    free(
      [
        [0, 1200],
        [700, 1000],
        [1000, 0],
      ],
      EdgeCode.COMPLEX,
    ),
  );
  const { children, p1, p2 } = stick!.edge!;
  const segments = children!.toArray();
  // It begins at the end that lies further along the outline.
  expect([p1!.y, p2!.y]).toEqual([9000, 10200]);
  expect([p1!.hostEdge, p2!.hostEdge]).toEqual(segments);
  const [left, top] = frame.area!.edges;
  const bars = stick!.children as PartPositionData[];
  expect(bars.map(({ lapA, lapB, position }) => [position, lapA!.type, lapA!.part, lapB!.type, lapB!.part])).toEqual([
    ['T_0', '90A', top!.superPart, '45B', bars[1]],
    ['T_1', '45A', bars[0], '90A', left!.superPart],
  ]);
  expect(frame.area!.children!.map(({ edges }) => edges.length)).toEqual([4, 6]);
});

test('an arched mullion', () => {
  const command = new StickAddCommand(
    stickScheme('line_h'),
    frame.area!,
    level(frame.area!, 800),
    EdgeCode.ARC,
    true,
    300,
  );
  const { stick } = expectRoundTrip(command);
  expect((stick!.edge as EdgeArcData).assist).toMatchObject({ x: 10000, y: 9500 });
  expect(boxes()).toEqual([
    [0, 0, 2000, 800],
    [0, 500, 2000, 1500],
  ]);
});

test.each([
  ['ends before a bar', [900, 900], 1, 0],
  ['runs along one', [0, 2000], 0, 1],
] as const)('a mullion that %s changes nothing', (_name, end, failures, prompts) => {
  addLeaf(frame.area!, '固定亮');
  const before = planValues();
  session.presenter.execute(free([[0, 700], [...end]]));
  expect([session.failures.splice(0).length, session.prompts.length]).toEqual([failures, prompts]);
  expect(planValues()).toEqual(before);
});

test('right beside a mullion that ends a trace off its arch there is no room for another one', () => {
  const { area } = addFirstFrame('arc');
  const { left, bottom } = area!.bounds;
  const arch = area!.shape.sections.find(ShapeSectionUtil.isArc)!;
  const at = (x: number): PointLike[] => [
    { x: left + x, y: bottom },
    { x: left + x, y: Arc2DUtil.evalY(arch, left + x)![0]! },
  ];
  addMullion(area!, at(900)).edge!.p2!.y -= 0.2;
  const before = planValues();
  session.presenter.execute(new StickAddCommand(stickScheme('line_v'), area!.children![0]!, at(898.7)));
  expect(session.prompts).toEqual(['尺寸超出了限制范围！']);
  expect(planValues()).toEqual(before);
});

test.each([
  ['line_h', [9000, 10000], [11000, 10000]],
  ['line_v', [10000, 9000], [10000, 11000]],
] as const)('a mullion (%s) may end in the inner corner of an L', (shape, [x, y], [u, v]) => {
  run(new FrameDelCommand(frame));
  const { area } = addFirstFrame('missing_tr');
  const ends = [new Point(x, y), new Point(u, v)] as const;
  expectRoundTrip(new StickAddAllCommand(new Line2D(...ends), ends, stickScheme(shape)));
  expect(area!.children!.map(({ bounds }) => bounds.width * bounds.height).sort((a, b) => a - b)).toEqual([1e6, 2e6]);
});

test('a frame that is no rectangle any more loses its elevation arc', () => {
  run(new ElevationArcChangeCommand(frame, null, ArcMathUtil.calcArc1(2000, 200)));
  addMullion(frame.area!, upright(frame.area!, 600));
  expect(frame.arcInfo).not.toBeNull();
  const [left] = frame.area!.children!;
  const { x, y } = left!.vertexes[0]!;
  const ends = [new Point(x, y - 500), new Point(x + 300, y)];
  expectRoundTrip(new StickAddCommand(stickScheme('free'), left!, ends));
  expect(frame.arcInfo).toBeNull();
});

describe('equal openings', () => {
  const divide = (count: number): string[] => {
    run(new StickEquipartitionAddCommand(stickScheme('line_v'), frame.area!, count));
    return sticks().map(({ equipartitionGroup }) => equipartitionGroup);
  };
  const sticks = () => plan.parts.find('code', PartCode.STICK) as readonly PartStickData[];

  test('aren’t made of a sash that opens', () => {
    addLeaf(frame.area!, '左内开');
    expect(new StickEquipartitionAddCommand(stickScheme('line_v'), frame.area!, 2).available).toBe(false);
  });

  test('are made in one step and belong together', () => {
    expectRoundTrip(new StickEquipartitionAddCommand(stickScheme('line_h'), frame.area!, 3));
    expect(boxes().map(([, top, , height]) => [top, height])).toEqual([
      [0, 500],
      [500, 500],
      [1000, 500],
      [1500, 500],
    ]);
    session.presenter.undo();
    expect(sticks()).toEqual([]);
    expect(divide(3)).toEqual(['R1', 'R1', 'R1']);
  });

  test('take in a parallel mullion beside them, but no other', () => {
    expect(divide(1)).toEqual(['R1']);
    const [left, right] = frame.area!.children!;
    expect(addMullion(left!, upright(left!, 300)).equipartitionGroup).toBe('R1');
    expect(addMullion(right!, level(right!, 300)).equipartitionGroup).toBe('');
    const { left: x, bottom, top } = frame.area!.children![0]!.bounds;
    const slanted = [new Point(x, bottom - 200), new Point(x + 200, top)];
    const command = new StickAddCommand(stickScheme('free'), frame.area!.children![0]!, slanted);
    expect(run(command).stick!.equipartitionGroup).toBe('');
  });
});

describe('a stroke across the design', () => {
  const draw = (openings: number): StickAddAllCommand => {
    run(new StickEquipartitionAddCommand(stickScheme('line_v'), frame.area!, openings - 1));
    const ends: [Point, Point] = [new Point(8950, 10000), new Point(11050, 10000)];
    return new StickAddAllCommand(new Vector2D(...ends), ends, stickScheme('line_h'));
  };

  test.each([
    [1, 1],
    [3, 3],
    [12, 10],
  ])('%i openings get %i mullions in one step', (openings, mullions) => {
    const count = (): number => plan.parts.find('code', PartCode.STICK).length;
    const command = draw(openings);
    const before = count();
    expectRoundTrip(command);
    expect(count() - before).toBe(mullions);
    session.presenter.undo();
    expect(count()).toBe(before);
  });

  test('passes by leaves that open', () => {
    const command = draw(2);
    const [left, right] = frame.area!.children!;
    addLeaf(left!, '右内开');
    run(command);
    expect([left!.home, right!.home]).toEqual([plan.areas, undefined]);
  });
});
