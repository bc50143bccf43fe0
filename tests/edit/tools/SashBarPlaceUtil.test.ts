import { beforeEach, expect, test } from 'vitest';
import { PartCode } from '@edit/codes/PartCode';
import type { AreaStickFanData } from '@edit/document/sashBars/AreaStickFanData';
import { SashBarPlaceUtil } from '@edit/tools/drawing/SashBarPlaceUtil';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { addLeaf } from '@tests/fixtures/fillings';
import { addFirstFrame } from '@tests/fixtures/frames';
import { panesOf } from '@tests/fixtures/sashBars';
import { openSession } from '@tests/fixtures/session';

/** Of a sash of 2000 by 2000 mm, from 9000 to 11000 on both axes. */
let pane: AreaStickFanData;
beforeEach(() => {
  const { config } = openSession();
  loadDemoCatalog();
  addLeaf(addFirstFrame().area!, '右内开');
  [pane] = panesOf(config.project.data!.partsOf(PartCode.FAN)[0]!) as [AreaStickFanData];
});

test.each([
  ['a quarter', 9480, 9500],
  ['a third', 9680, 9666.667],
  ['a corner before all others', 9030, 9000],
  ['nothing that is too far', 9400, 9400],
])('a mullion snaps to %s', (_what, at, snapped) => {
  for (const axis of ['x', 'y'] as const) {
    const place = SashBarPlaceUtil.snap({ x: at, y: at }, SashBarPlaceUtil.findPlaces(pane, axis), axis, 40);
    expect(place[axis]).toBeCloseTo(snapped, 2);
    expect(place[axis === 'x' ? 'y' : 'x']).toBe(at);
  }
});

test('it runs from side to side, but not along one', () => {
  const ends = SashBarPlaceUtil.findEnds(pane, { x: 9700, y: 9400 }, 'y')!;
  expect(ends.map(({ x, y }) => [x, y])).toEqual([
    [9000, 9400],
    [11000, 9400],
  ]);
  expect(SashBarPlaceUtil.findEnds(pane, { x: 9000, y: 9400 }, 'x')).toBeNull();
});
