import { PointSnapUtil, type SnapTargets } from '@edit/tools/snapping/PointSnapUtil';
import { CloseAlignUtil } from '@edit/tools/snapping/CloseAlignUtil';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { addFirstFrame } from '@tests/fixtures/frames';
import { openSession } from '@tests/fixtures/session';
import { beforeEach, describe, expect, test } from 'vitest';

describe('a drawn line that ends near', () => {
  const drawn: SnapTargets = { edges: [], points: [{ x: 0, y: 0 }], drawn: true };
  test.each([
    ['a level line', [1000, 20], [1000.2, 0]],
    ['a level line from below', [1000, -30], [1000.45, 0]],
    ['no direction', [1000, 140], [1000, 140]],
    ['its own start', [8, 9], [0, 0]],
    ['in line with its start', [7, 900], [0, 900]],
  ])('%s', (_name, [x, y], place) => {
    const point = PointSnapUtil.snap({ x: x!, y: y! }, drawn, { axes: 'd', radius: 15, lockAngle: true });
    expect([point.x, point.y].map((value) => Math.round(value * 100) / 100 + 0)).toEqual(place);
  });
});

test.each([
  ['a level line', [1000.4, 20], [1000, 0]],
  ['a slanting line', [800.4, 299.7], [800, 300]],
  ['a corner in line with another one', [407, 900.4], [400.25, 900]],
])('%s is drawn in whole millimetres', (_name, [x, y], place) => {
  const [origin, other] = [
    { x: 0, y: 0 },
    { x: 400.25, y: -700 },
  ];
  const drawn = { edges: [], points: [other, origin], drawn: true };
  const rules = { axes: 'd', radius: 15, lockAngle: true, origin } as const;
  expect(PointSnapUtil.snap({ x: x!, y: y! }, drawn, rules)).toEqual({ x: place[0], y: place[1] });
});

describe('in a frame from 9000 to 11000', () => {
  let targets: SnapTargets;
  beforeEach(() => {
    openSession({ runMode: 'erp' });
    loadDemoCatalog();
    const { edges, vertexes: points } = addFirstFrame().area!;
    targets = { edges, points };
  });
  const snap = (x: number, y: number, axes: 'x' | 'y' | 'd' = 'd', radius = 15): number[] => {
    const point = PointSnapUtil.snap({ x, y }, targets, { axes, radius });
    return [point.x, point.y];
  };

  test.each([
    ['onto a corner', [9008, 9007], [9000, 9000]],
    ['onto the middle of a side', [10006, 9010], [10000, 9000]],
    ['onto a third of it', [9660, 10992], [9666.667, 11000]],
    ['onto the side', [9200, 9012], [9200, 9000]],
    ['in line with a quarter', [9495, 9200], [9500, 9200]],
    ['nowhere', [9200, 9200], [9200, 9200]],
  ])('%s', (_name, [x, y], place) => {
    snap(x!, y!).forEach((value, i) => expect(value).toBeCloseTo(place[i]!, 2));
  });

  test('an upright line only takes places along the level sides', () => {
    expect(snap(10007, 9504, 'x')).toEqual([10000, 9504]);
    expect(snap(10007, 9504, 'y')).toEqual([10007, 9500]);
  });
});

test.each([
  [105, [60, 140, 100], 100],
  [120, [100, 140], 100],
  [50, [100], null],
  [30, [0], 0],
  [60, [100], null],
])('the line nearest to %i in %j is %s', (value, lines, line) => {
  expect(CloseAlignUtil.getClosePot(value, lines)).toBe(line);
});
