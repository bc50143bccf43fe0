import { beforeEach, describe, expect, test } from 'vitest';
import { EdgeCode } from '@edit/codes/EdgeCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { EdgeArcData } from '@edit/document/graph/EdgeArcData';
import type { EdgeData } from '@edit/document/graph/EdgeData';
import { WallData } from '@edit/document/walls/WallData';
import { CornerAddCommand } from '@edit/edits/corners/CornerAddCommand';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { EdgeArcHeightChangeCommand } from '@edit/edits/frames/EdgeArcHeightChangeCommand';
import { EdgeCodeChangeCommand } from '@edit/edits/frames/EdgeCodeChangeCommand';
import { FrameAddCommand } from '@edit/edits/frames/FrameAddCommand';
import { VertexAllChangeCommand } from '@edit/edits/frames/VertexAllChangeCommand';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import { StickAddCommand } from '@edit/edits/mullions/StickAddCommand';
import { Arc2D } from '@edit/geometry/plane/Arc2D';
import { Point, type PointLike } from '@edit/geometry/plane/Point';
import { Shape2D } from '@edit/geometry/plane/Shape2D';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { expectRoundTrip, planValues, run } from '@tests/fixtures/edits';
import { cornerScheme, level, stickScheme } from '@tests/fixtures/fillings';
import { addBeside, addFirstFrame, boxOf, frameScheme, rectangle } from '@tests/fixtures/frames';
import { openSession, type Session } from '@tests/fixtures/session';

const { LEFT, TOP, RIGHT, BOTTOM } = DockUtil;

const ADJUSTED = '输入的数值不在范围内，已自动调整！';
let session: Session;
beforeEach(() => {
  session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
});

/** As the overall ruler and the handles of a frame do it. */
function resize(
  frame: PartFrameData,
  axis: 'x' | 'y',
  size: number,
  direction?: 'left' | 'right',
): VertexChangeCommand {
  return new VertexChangeCommand(frame, axis, size, { direction });
}

/** From 9000, 9200 down to 11000, with an arch on top whose centre is this far below the corners. */
function addArchedFrame(width: number, depth: number): PartFrameData {
  const right = 9000 + width;
  const { sections } = rectangle(9000, 9200, right, 11000);
  const center = new Point(9000 + width / 2, 9200 + depth);
  const arch = new Arc2D(new Point(9000, 9200), new Point(right, 9200), center, false);
  const shape = new Shape2D([sections[0]!, arch, sections[2]!, sections[3]!]);
  return run(new FrameAddCommand(frameScheme('free'), null, DockUtil.FREE, true, shape)).frame!;
}

function addWall(frame: PartFrameData, position: number, bounds: object): WallData {
  const wall = new WallData({ type: 'rigup', position, ...bounds });
  wall.frame = frame;
  session.config.project.data!.walls.set(wall.id, wall);
  frame[(['leftWall', 'topWall', 'rightWall', 'bottomWall'] as const)[position]!] = wall;
  return wall;
}

test.each([NaN, Infinity])('%d is no size', (size) => {
  const frame = addFirstFrame();
  const before = planValues();
  expect(run(resize(frame, 'x', size)).failed).toBe(true);
  expect(planValues()).toEqual(before);
});

test.each([
  ['left', LEFT, [8840, 9000, 160, 700]],
  ['right', RIGHT, [12000, 9000, 160, 700]],
  ['below', BOTTOM, [9000, 9700, 3000, 160]],
] as const)('a post stays at a half disc that is resized: %s', (_name, side, expected) => {
  const frame = addFirstFrame('arc');
  const { corner } = run(new CornerAddCommand(cornerScheme('90°转角'), frame, side));
  run(resize(frame, 'x', 3000));
  expectRoundTrip(resize(frame, 'y', 700));
  const { left, top, width, height } = corner!.bounds!;
  expect([left, top, width, height].map(Math.round)).toEqual(expected);
});

describe('the whole size of a frame', () => {
  test.each([
    ['right', 'x', RIGHT, 2500, [9000, 9000, 2500, 2000], [11500, 9000, 1000, 2000]],
    ['left', 'x', LEFT, 2500, [8500, 9000, 2500, 2000], [7500, 9000, 1000, 2000]],
    ['right', 'y', BOTTOM, 1500, [9000, 9000, 2000, 1500], [9000, 10500, 2000, 2000]],
    ['left', 'y', TOP, 1500, [9000, 9500, 2000, 1500], [9000, 7500, 2000, 2000]],
  ] as const)('the %s side along %s takes its neighbours along', (direction, axis, side, size, own, other) => {
    const frame = addFirstFrame();
    const neighbour = addBeside(frame, side);
    expectRoundTrip(resize(frame, axis, size, direction));
    expect([boxOf(frame), boxOf(neighbour)]).toEqual([own, other]);
  });

  test('walls move or grow with it', () => {
    const frame = addFirstFrame();
    const right = addWall(frame, RIGHT, { left: 11000, top: 9000, right: 11120, bottom: 11000 });
    const top = addWall(frame, TOP, { left: 9000, top: 8880, right: 11000, bottom: 9000 });
    const bottom = addWall(frame, BOTTOM, { left: 9000, top: 11000, right: 11000, bottom: 11120 });
    bottom.autoSuit = false;
    expectRoundTrip(resize(frame, 'x', 2300));
    expect([right, top, bottom].map((wall) => [wall.left, wall.right])).toEqual([
      [11300, 11420],
      [9000, 11300],
      [9000, 11000],
    ]);
  });

  test('the label of a corner post goes along with it', () => {
    const frame = addFirstFrame();
    const post = run(new CornerAddCommand(cornerScheme('90°转角'), addBeside(frame, RIGHT), TOP)).corner!;
    const [label] = session.config.project.data!.cornerTexts.toArray();
    const place = (): number[] => [post.bounds!.left, label!.x, label!.y];
    const [left, x, y] = place() as [number, number, number];
    expectRoundTrip(resize(frame, 'x', 2500));
    expect(place()).toEqual([left + 500, x + 500, y]);
  });

  test.each([
    ['upright', RIGHT, 'y'],
    ['level', BOTTOM, 'x'],
  ] as const)('it stays at the end of an %s post, too', (_name, side, axis) => {
    const frame = addFirstFrame();
    run(new CornerAddCommand(cornerScheme('90°转角'), frame, side));
    const [label] = session.config.project.data!.cornerTexts.toArray();
    const place = label![axis];
    expectRoundTrip(resize(frame, axis, 1500));
    expect(label![axis]).toBe(place - 500);
  });

  test('an arched top keeps its height, and the frame above stays on it', () => {
    const frame = addArchedFrame(1000, 525); // 200 high
    const below = addBeside(frame, BOTTOM);
    expect(boxOf(frame)).toEqual([9000, 9000, 1000, 2000]);
    expectRoundTrip(resize(frame, 'y', 1200));
    expect(boxOf(frame)).toEqual([9000, 9000, 1000, 1200]);
    expect(frame.area!.vertexes.map(({ y }) => y)).toEqual([10200, 9200, 9200, 10200]);
    expect(below.bounds!.top).toBe(10200);
  });

  test('a half disc stays one when it is made narrower, and the post on it comes down', () => {
    const frame = addFirstFrame('arc');
    const post = run(new CornerAddCommand(cornerScheme('90°转角'), frame, TOP)).corner!;
    expectRoundTrip(resize(frame, 'x', 1200));
    expect([frame.width, frame.height, post.bounds!.bottom]).toEqual([1200, 600, frame.bounds!.top]);
  });

  test.each([
    ['a lower one', 'right', 600, [9000, 9000, 2000, 600], 9600, []],
    ['a lower one whose foot stays', 'left', 600, [9000, 9400, 2000, 600], 10000, []],
    ['but none is more than a semicircle', 'left', 1200, [9000, 9000, 2000, 1000], 10000, [ADJUSTED]],
  ] as const)('the height of a half disc is that of its arch: %s', (_name, direction, height, box, foot, prompts) => {
    const frame = addFirstFrame('arc'); // 2000 by 1000, down to 10000
    const below = addBeside(frame, BOTTOM);
    expectRoundTrip(resize(frame, 'y', height, direction));
    expect([boxOf(frame).map(Math.round), below.bounds!.top, session.prompts]).toEqual([box, foot, prompts]);
  });

  test('a frame with a sunken top is at least as high as that is deep', () => {
    const frame = addFirstFrame();
    const arc = run(new EdgeCodeChangeCommand(frame.area!.edges[1]!, EdgeCode.ARC)).edgeNew as EdgeArcData;
    run(new EdgeArcHeightChangeCommand(arc, -900));
    expect([1000, 800].map((height) => run(resize(frame, 'y', height)).failed)).toEqual([false, true]);
    expect(frame.height).toBe(1000);
  });

  test('labels of joints go along', () => {
    const frame = addFirstFrame();
    addBeside(frame, RIGHT);
    const { anguleTexts } = session.config.project.data!;
    const labels = (): unknown[] => anguleTexts.toArray().map(({ label, x, y, sumAxis }) => [label, x, y, sumAxis]);
    expectRoundTrip(resize(frame, 'y', 1500));
    expect(labels()).toEqual([['拼', 11000, 10580, 'y,1500']]);
    session.presenter.undo();
    expect(labels()).toEqual([['拼', 11000, 11080, 'y,2000']]);
  });

  test.each([
    [
      'ends on the arch of its frame',
      'arc',
      'line_v',
      [9400, 9200, 9400, 10000],
      0,
      '弧形框添加梃后不允许再修改整体尺寸！',
    ],
    ['is an arch without room', 'square', 'line_h', [9000, 9400, 11000, 9400], 300, '包含弧梃的框不允许修改整体尺寸！'],
  ] as const)('stays as it is when a mullion %s', (_name, shape, stick, [x1, y1, x2, y2], arch, refusal) => {
    const frame = addFirstFrame(shape);
    const ends = [
      { x: x1, y: y1 },
      { x: x2, y: y2 },
    ];
    run(new StickAddCommand(stickScheme(stick), frame.area!, ends, arch ? EdgeCode.ARC : EdgeCode.LINE, true, arch));
    const before = planValues();
    run(resize(frame, arch ? 'y' : 'x', 1200));
    expect([planValues(), session.prompts]).toEqual([before, [refusal]]);
  });

  test('below a mullion, only the lower side moves, also when it is arched', () => {
    const { area } = addFirstFrame();
    run(new EdgeCodeChangeCommand(area!.edges[3]!, EdgeCode.ARC)); // 250 high
    const { stick } = run(new StickAddCommand(stickScheme('line_h'), area!, level(area!, 800)));
    const stretch = { min: 9800, pos: 11000, max: area!.bounds.bottom };
    expectRoundTrip(new VertexChangeCommand(area!.frame!, 'y', 1300, { stretch }));
    expect([stick!.edge!.p1!.y, area!.vertexes.map(({ y }) => y)]).toEqual([9800, [11100, 9000, 9000, 11100]]);
  });

  test('several frames in one step', () => {
    const first = addFirstFrame();
    const second = addBeside(first, RIGHT);
    expectRoundTrip(new VertexAllChangeCommand([resize(first, 'y', 1500), resize(second, 'y', 1500)]));
    expect([first.height, second.height]).toEqual([1500, 1500]);
  });
});

describe('a corner inside the frame', () => {
  /** The notch of 1000 by 1000 at the upper right. */
  const moveNotch = (length: number): number => {
    const frame = addFirstFrame('missing_tr');
    const corner = frame.area!.vertexes.find(({ x }) => x > 9000 && x < 11000)!;
    expectRoundTrip(new VertexChangeCommand(frame, 'x', length, { stretch: { min: 9000, pos: corner.x, max: 11000 } }));
    expect(boxOf(frame)).toEqual([9000, 9000, 2000, 2000]);
    return corner.x;
  };
  test.each([
    ['moves alone', 600, 9600, []],
    ['stays clear of the next side', 1995, 10990, [ADJUSTED]],
  ])('%s', (_name, length, x, prompts) => {
    expect(moveNotch(length)).toBe(x);
    expect(session.prompts).toEqual(prompts);
  });
});

describe('a mullion', () => {
  /** In the largest opening of the frame. */
  const addStick = (frame: PartFrameData, name: string, ...points: PointLike[]): EdgeData => {
    const [area = frame.area!] = (frame.area!.children ?? []).toSorted((a, b) => b.acreage - a.acreage);
    return run(new StickAddCommand(stickScheme(name), area, points)).stick!.edge!;
  };
  const endsOf = ({ p1, p2 }: EdgeData): number[][] =>
    [p1!, p2!].map(({ x, y }) => [x, y]).sort((a, b) => a[1]! - b[1]!);

  test('under an arch follows it sideways, but is as high as the arch is', () => {
    const frame = addFirstFrame('arc'); // a radius of 1000 around 10000, 10000
    const edge = addStick(frame, 'line_v', { x: 9400, y: 9200 }, { x: 9400, y: 10000 });
    const moved = [
      [10600, 9200],
      [10600, 10000],
    ];
    expectRoundTrip(new VertexChangeCommand(frame, 'x', 1600, { stretch: { min: 9000, pos: 9400, max: 11000 } }));
    expect(endsOf(edge)).toEqual(moved);
    run(new VertexChangeCommand(frame, 'y', 500, { stretch: { min: 9000, pos: 9200, max: 10000 } }));
    expect(endsOf(edge)).toEqual(moved);
  });

  test('close to the corner of an arched frame ends on the arch, however narrow the frame gets', () => {
    const frame = addArchedFrame(2000, 3937.5); // 125 high
    const edge = addStick(
      frame,
      'line_v',
      { x: 10990, y: 13137.5 - Math.sqrt(4062.5 ** 2 - 990 ** 2) },
      { x: 10990, y: 11000 },
    );
    expectRoundTrip(resize(frame, 'x', 1000));
    // The radius is 1062.5 now, and the centre 937.5 below the corners.
    expect(endsOf(edge)[0]).toEqual([9995, expect.closeTo(10137.5 - Math.sqrt(1062.5 ** 2 - 495 ** 2), 2)]);
    expect(frame.area!.children!.map(({ closed }) => closed)).toEqual([true, true]);
  });

  test('does not pass another one, also where arches above and below leave nothing level with its ends', () => {
    const frame = addFirstFrame();
    for (const side of [1, 3]) run(new EdgeCodeChangeCommand(frame.area!.edges[side]!, EdgeCode.ARC));
    const rise = (x: number): number => Math.sqrt(2125 ** 2 - (x - 10000) ** 2) - 1875;
    const [outer, inner] = [9400, 9900].map((x) =>
      addStick(frame, 'line_v', { x, y: 9000 - rise(x) }, { x, y: 11000 + rise(x) }),
    );
    const before = planValues();
    run(new VertexChangeCommand(frame, 'x', 200, { stretch: { min: 9000, pos: 9900, max: 11000 } }));
    expect([outer!.p1!.x, inner!.p1!.x, session.prompts]).toEqual([9400, 9900, ['尺寸超出了限制范围！']]);
    expect(planValues()).toEqual(before);
  });

  test('never leaves another one without a bar to end on', () => {
    const frame = addFirstFrame();
    addStick(frame, 'free', { x: 9000, y: 10000 }, { x: 10000, y: 9000 });
    const level = addStick(frame, 'line_h', { x: 9500, y: 9500 }, { x: 11000, y: 9500 });
    addStick(frame, 'line_v', { x: 9600, y: 9500 }, { x: 9600, y: 11000 });
    // Higher up the slanted one leaves less room for it.
    const move = (length: number): VertexChangeCommand =>
      run(new VertexChangeCommand(frame, 'y', length, { stretch: { min: 9000, pos: 9500, max: 11000 } }));
    move(200);
    expect([level.p1!.y, session.prompts]).toEqual([9500, ['尺寸超出了限制范围！']]);
    move(450);
    expect(endsOf(level)).toEqual([
      [9550, 9450],
      [11000, 9450],
    ]);
  });
});
