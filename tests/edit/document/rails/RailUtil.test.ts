/*
 * Checks where the struts and fills of a sash are placed, and when rails may be added to it. A
 * fresh plan before each test holds an area 800 wide and 1000 high at (100, 200), with one fan and
 * its four side bars, and the tests read or alter that fan.
 */
import { beforeEach, expect, test } from 'vitest';
import { RailPlaceUtil } from '@edit/calculation/follow/RailPlaceUtil';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import { RailUtil } from '@edit/document/rails/RailUtil';
import type { Rectangle } from '@edit/geometry/plane/Rectangle';
import { addArea, addPart, openPlan } from '../parts/openPlan';

let fan: PartFanData;
beforeEach(() => {
  openPlan();
  addArea('a', 800, 1000, 100, 200);
  // A bar of 40 mm on each side.
  const sides = [0, 1, 2, 3].map((i) => ({ code: 'section_fan', number: 'SZL', parentID: 'fan', edgeID: `ae${i}` }));
  fan = addPart({
    id: 'fan',
    code: 'fan',
    areaID: 'a',
    type: 1,
    fillRails: [
      { index: 1, percentHeight: 0.4 },
      { index: 2, percentHeight: 0.6 },
    ],
    strutRails: { index: 1 },
  });
  sides.forEach((side, i) => addPart({ ...side, position: `S_${i}`, track: 1 }));
  fan.track = 1;
});

const box = (rect: Rectangle | null): number[] => [rect!.x, rect!.y, rect!.width, rect!.height];

test('struts and fills are stacked from the foot of the sash', () => {
  const [low, high] = fan.fillRails!;
  // The lower share, 0.4 of 1000, counts up from the foot at y = 1200, so the strut is centred on
  // 800 and takes 775 to 825. The fills end at the strut and at the side bars, 1200 - 40 = 1160
  // for the low one.
  expect(box(RailPlaceUtil.getShapeRectRailStrut(fan.strutRails![0]!))).toEqual([140, 775, 720, 50]);
  expect(box(RailPlaceUtil.getShapeRectRailFill(low!))).toEqual([140, 825, 720, 335]);
  expect(box(RailPlaceUtil.getShapeRectRailFill(high!))).toEqual([140, 240, 720, 535]);
  // Bars and strut are ignored here: 0.6 * 1000 = 600.
  expect(box(RailPlaceUtil.getShapeRectRailFill(high!, { exact: true, full: true }))).toEqual([100, 200, 800, 600]);
});

test('rails fit into sashes without any, but not into a mesh', () => {
  expect(RailUtil.addable(fan)).toBe(false);
  fan.strutRails = null;
  expect(RailUtil.addable(fan)).toBe(true);
  fan.type = 5;
  expect(RailUtil.addable(fan)).toBe(false);
});
