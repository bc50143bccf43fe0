/*
 * Draws windows through fixtures, runs the calculation on them and compares bars, glass, handles
 * and the exported model with figures worked out by hand. Frames come first, then mullions, then
 * leaves, since each step fills the areas that the one before has made; the calculation follows.
 * The strings from `bars` give profile, place, length and the cuts at both ends; the lists from
 * `glasses` give width, height and the offsets in the frame. The last tests run the command
 * directly, to see what it leaves behind when it fails or has to ask.
 */
import { expect, test, vi } from 'vitest';
import type { CalculatedModel } from '@edit/calculation/layout/ProjectExportModelCommand';
import { SapwoodData } from '@edit/catalog/materials/SapwoodData';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFillData } from '@edit/document/fills/PartFillData';
import { HangingFeetData } from '@edit/document/frames/HangingFeetData';
import { MetalUtil } from '@edit/document/hardware/MetalUtil';
import type { PartMetalFanData } from '@edit/document/hardware/PartMetalFanData';
import { FanUtil } from '@edit/document/leaves/FanUtil';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { PriceData } from '@edit/document/plan/PriceData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { LapUtil } from '@edit/document/profiles/LapUtil';
import { KeyedCollection } from '@edit/framework/records/KeyedCollection';
import type { JsonMap } from '@edit/framework/records/VO';
import { ProjectCalculateCommand } from '@edit/quotation/ProjectCalculateCommand';
import { type Corner, type Drawing, rectangle } from '@tests/fixtures/Drawing';
import { addLeaf, addMullion } from '@tests/fixtures/fillings';
import { bars, calculate, glasses, SLIDER, startDrawing, WINDOW } from '../calculation/layout/calculated';

const FIXED = '固定亮';
const FREE_FIXED = '异形固定亮';

/** 1500 x 1200 with a mullion at 600: a fixed light on the left, a sash on the right. */
function drawWindow(drawing: Drawing, sash = '右内开'): void {
  const frame = drawing.frame(rectangle(1500, 1200));
  const [left, right] = drawing.mullion(frame.area!, [600, 1200], [600, 0]);
  drawing.leaf(left, FIXED);
  drawing.leaf(right, sash);
}

/**
 * Hardware at position '-1' is passed over. The cast hides that `find` may come back empty, so
 * this is for plans whose sash has a handle.
 */
const handleOf = (plan: ProjectData): PartMetalFanData =>
  plan.parts.find('code', PartCode.METAL_FAN).find((part) => (part as PartMetalFanData).position !== '-1') as never;

test('a casement window comes out as calculated by hand', () => {
  const { plan, drawing } = startDrawing();
  drawWindow(drawing);
  calculate(plan);
  expect(bars(plan)).toEqual(WINDOW.bars);
  expect(glasses(plan)).toEqual(WINDOW.glasses);
  const handle = handleOf(plan);
  // The heights count from different feet. The handle is at half of 1200; the sash bar of 1132
  // begins (1200 - 1132) / 2 = 34 up, so 600 - 34 = 566, and the glass of 1034 begins 83 up, so
  // 600 - 83 = 517.
  expect(handle.layout.toJSONObject()).toMatchObject({
    x: 647.2, // 600 + 46 + 0.6 * 62 - 36
    y: -8,
    z: 600,
    offsetBottom: 566,
    offsetFanBottom: 566,
    offsetCenter: 0,
    offsetFanBottomInFan: 517,
    offsetGlassBottom: 517,
    orient: 0,
    rotationZ: 0,
  });
  expect(plan.coords).toBe('flash');
  expect(plan).toMatchObject({ needCalculate: false, needModel: false, optimized: false });
});

test('the handle of a top-hung sash is in its middle, also where the bars beside it differ', () => {
  const { plan, drawing } = startDrawing();
  drawWindow(drawing, '上悬外开');
  calculate(plan);
  const { layout } = PartUtil.retrieveSectionMainByEdge(handleOf(plan).edge, 1, { level: 2 })!;
  expect(handleOf(plan).layout).toMatchObject({ offsetCenter: 0, offsetFanBottom: layout.length / 2 });
});

test('sliding sashes overlap in the middle', () => {
  const { plan, drawing } = startDrawing(SLIDER);
  drawing.leaf(drawing.frame(rectangle(1800, 1400)).area!, '两扇推拉带纱');
  calculate(plan);
  expect(bars(plan).slice(4, 8)).toEqual([
    '211 S_0 1344 90 90',
    '211 S_1 792 90 90', // 84 to 876
    '212 S_2 1344 90 90',
    '211 S_3 792 90 90',
  ]);
  // The panes mirror about the middle at 900: the first ends at 72 + 816 = 888, the second starts
  // at 912 and ends 72 short of 1800.
  expect(glasses(plan)).toEqual([
    [816, 1256, 72, 72],
    [816, 1256, 912, 72],
  ]);
});

test.each([
  ['as drawn', false, false, false],
  ['mirrored', true, false, false],
  ['elsewhere', false, true, false],
  ['in another order', false, false, true],
  ['mirrored elsewhere', true, true, false],
  ['mirrored in another order', true, false, true],
  ['elsewhere in another order', false, true, true],
  ['all of it', true, true, true],
])('the same window is cut alike: %s', (_case, mirrored, moved, reordered) => {
  const { plan, drawing } = startDrawing();
  // The offset is fractional and partly negative, so no result may lean on an origin at zero or on
  // round coordinates.
  const [x, y] = moved ? [731.25, -2480.5] : [0, 0];
  // Mirrored, the mullion stands at 1500 - 600 = 900 and the leaves change sides, the sash with
  // the opposite hanging.
  const at = mirrored ? 900 : 600;
  const frame = drawing.frame(rectangle(1500, 1200, x, y));
  const [left, right] = drawing.mullion(frame.area!, [x + at, y + 1200], [x + at, y], reordered);
  const leaves: [typeof left, string][] = [
    [mirrored ? right : left, FIXED],
    [mirrored ? left : right, mirrored ? '左内开' : '右内开'],
  ];
  for (const [area, scheme] of reordered ? leaves.reverse() : leaves) drawing.leaf(area, scheme);
  calculate(plan);

  const cutList = bars(plan).map((bar) => bar.replace(/ [KST]_\d/, '')); // the left side of one is the right of the other
  expect(cutList.sort()).toEqual(
    [
      '101 1200 45/ 45\\',
      '101 1200 45/ 45\\',
      '101 1500 45/ 45\\',
      '101 1500 45/ 45\\',
      '102 1116 90 90',
      '171 1500 90 90',
      '111 1132 45/ 45\\',
      '111 1132 45/ 45\\',
      '111 856 45/ 45\\',
      '111 856 45/ 45\\',
      '121 1116 90 90',
      '121 1116 90 90',
      '121 504 90 90',
      '121 504 90 90',
      '121 1044 90 90',
      '121 1044 90 90',
      '121 732 90 90',
      '121 732 90 90',
    ].sort(),
  );
  const sizes = glasses(plan).map(([width, height]) => `${width} x ${height}`);
  expect(sizes.sort()).toEqual(['530 x 1106', '758 x 1034']);
  expect(handleOf(plan).layout.z).toBe(600);
});

interface Entry {
  id: string;
  x: number;
  xs: number;
  ro: number;
}

// Each `draw` describes the same strip of material in another way. Mirrored or turned about its
// start a profile runs backwards, so an entry at 10 that is 20 wide now starts at 30. From the
// other side the strip is measured against the edge `main` away: with a `main` of 72 it starts at
// 72 - 30 = 42, and beside a frame, where `main` is 0, at -30.
test.each<[string, string, (entry: Entry, width: number, main: number) => void]>([
  // Beside a mullion the drawing's other side is the mullion's.
  ['for the other side', '2', (entry, width, main) => (entry.x = main - (entry.x + width))],
  ['with mirrored profiles', '0', (entry, width) => Object.assign(entry, { x: entry.x + width, xs: -1 })],
  ['with profiles turned by half', '0', (entry, width) => Object.assign(entry, { x: entry.x + width, ro: 180 })],
])('edge materials drawn %s give the same window', (_drawn, position, draw) => {
  const { plan, drawing, config } = startDrawing();
  drawWindow(drawing);
  const series = config.bom.list.get('11')!;
  const widthOf = (id: string): number => config.profile.sections.get(id)?.land ?? 0;
  const drawAnew = (sapwood: SapwoodData): SapwoodData => {
    const besideMullion = sapwood.group.includes('102');
    if (sapwood.type === 1 && besideMullion) return sapwood; // those of mullions have no other side
    // A copy, since `draw` changes the entries in place and the record it came from must stay as
    // it was.
    const raw = structuredClone(sapwood.data) as { json_data: { position: string; tracksInfo: Entry[] } };
    raw.json_data.position = position;
    for (const entry of raw.json_data.tracksInfo) draw(entry, widthOf(entry.id), besideMullion ? widthOf('102') : 0);
    return new SapwoodData(raw);
  };
  // The series and the catalog's list both hold these records, so both get the redrawn ones;
  // otherwise old and new drawings would stand side by side.
  series.sapwoods = KeyedCollection.of(series.sapwoods!.toArray().map(drawAnew));
  config.sapwood.list = KeyedCollection.of(series.sapwoods!.toArray()) as never;
  calculate(plan);
  expect(bars(plan)).toEqual(
    expect.arrayContaining(['101 K_0 1200 45/ 45\\', '111 S_1 856 45/ 45\\', '121 S_1 732 90 90']),
  );
  expect(glasses(plan)).toEqual(WINDOW.glasses);
  expect(handleOf(plan).layout.z).toBe(600);
  // The 3D model keeps what lies before a cut.
  const [frameBar] = plan.parts.find('code', PartCode.SECTION_FRAME) as readonly PartSectionData[];
  // 1 / √2 = 0.7071 for a mitre of 45 degrees. The signs count as well: the opposite normal
  // describes the same plane but would keep the other piece.
  expect(LapUtil.calculateCutface(frameBar!.lapA!).normal).toEqual({ x: -0.7071067812, y: 0, z: 0.7071067812 });
});

// Chord 1500 and rise 250: radius 1250 about a point 200 above the foot.
const ARCH: Corner[] = [
  [0, 1200],
  [0, 0, 250],
  [1500, 0],
  [1500, 1200],
];
// The lower left quarter is missing.
const GAP: Corner[] = [
  [0, 600],
  [0, 0],
  [1600, 0],
  [1600, 1200],
  [800, 1200],
  [800, 600],
];

test('an arched head', () => {
  const { plan, drawing } = startDrawing();
  drawing.leaf(drawing.frame(ARCH, '拱形框').area!, FREE_FIXED);
  calculate(plan);
  // At its springing the arch slopes by asin(750 / 1250) = 36.87 degrees, so it meets the upright
  // side at 126.87. Each bar is cut at half of that, 63.43, shown as 63; against its chord the
  // arch has 63.43 - 36.87 = 26.56, shown as 27.
  expect(bars(plan)).toEqual([
    '101 K_0 1200 45/ 63\\', // the mitre ends at 60, 200 + √(1190² - 690²)
    '101 K_1 1500 27/ 27\\',
    '101 K_2 1200 63/ 45\\',
    '101 K_3 1500 45/ 45\\',
    '121 S_0 1136.77 45/ 63\\', // 42 to 200 + √(1208² - 708²)
    '121 S_1 1416 27/ 27\\',
    '121 S_2 1136.77 63/ 45\\',
    '121 S_3 1416 45/ 45\\',
  ]);
  const [frameArc, beadArc] = plan.parts
    .toArray()
    .map(({ layout }) => layout)
    .filter(({ isArc }) => isArc);
  // An arc is 2 * r * asin(half chord / r) long. The bead lies 42 inside the frame, so its radius
  // is 1250 - 42 = 1208 and its half chord 750 - 42 = 708.
  expect(frameArc!.arcLength).toBeCloseTo(2 * 1250 * Math.asin(750 / 1250), 2);
  expect(frameArc!.arcHeight).toBeCloseTo(250, 2);
  expect(beadArc!.arcLength).toBeCloseTo(2 * 1208 * Math.asin(708 / 1208), 2);
  expect(glasses(plan)).toEqual([[1406, 1356, 47, 47]]); // its top is 200 + 1203 up
});

/** The beads at the left, in the arch, at the right and below. */
function archedBeads(width: number, side: number, rise: number, leaf: string): readonly PartSectionData[] {
  const { plan, drawing } = startDrawing();
  // A third number is the rise of the bar that leaves the corner, here the arch from the left side
  // to the right. y grows downwards, so `side` is the foot of the window.
  const corners: Corner[] = [
    [0, side],
    [0, 0, rise],
    [width, 0],
    [width, side],
  ];
  drawing.leaf(drawing.frame(corners, '拱形框').area!, leaf);
  calculate(plan);
  return plan.parts.find('code', PartCode.SECTION_BATTEN) as readonly PartSectionData[];
}

// Beads lie 42 to 60 mm behind a frame and 78 to 96 behind a sash's. Under a flat arch those at the sides end where their
// inner face meets the outer one of the arch's bead; a half circle runs on from them.
test.each([
  ['a light under a half circle', FIXED, 500, 1200, 1200 - 42, 458 * Math.PI],
  ['a sash under a half circle', '右内开', 500, 1200, 1200 - 78, 422 * Math.PI],
  [
    'a high sash',
    '右内开',
    250,
    1200,
    1200 - 78 + Math.sqrt(547 ** 2 - 404 ** 2) - 375,
    2 * 547 * Math.asin(404 / 529),
  ],
  ['a low sash', '右内开', 250, 200, 200 - 78 + Math.sqrt(547 ** 2 - 404 ** 2) - 375, 2 * 547 * Math.asin(404 / 529)],
])('the beads of %s in an arched frame of 1000', (_case, leaf, rise, side, straight, arched) => {
  // The flat arch over 1000 with a rise of 250 has a radius of 625 about a point 375 below its
  // springing. For the beads of a sash this gives 547 = 625 - 78 outside, 529 = 625 - 96 inside
  // and a half width of 404 = 500 - 96. The side bead therefore ends at √(547² - 404²) - 375 =
  // -6.2, that is 6.2 below the springing.
  const beads = archedBeads(1000, side, rise, leaf);
  // The plain length of an arched bar is its chord, as the 1500 of the arched head shows, so arcs
  // are measured by `arcLength`.
  const [left, arch, right] = beads.map(({ layout }) => (layout.isArc ? layout.arcLength : layout.length));
  expect(left).toBeCloseTo(straight, 1);
  expect(right).toBe(left);
  expect(arch).toBeCloseTo(arched, 1);
});

// Somewhere on these ways square joints become mitres, and the arch a half circle.
test.each([
  ['wider', (by: number) => archedBeads(480 + by, 1250, 250, FIXED)],
  ['rounder', (by: number) => archedBeads(1000, 1250, 300 + by, FIXED)],
])('the beads of an arched window that becomes %s never stand in each other’s way', (_way, beadsAt) => {
  // The half circle, at a width of 500 or a rise of 500, falls between two of these steps, so
  // joints on both sides of the change are tried.
  for (let by = 0; by <= 320; by += 16) {
    const [side, arch] = beadsAt(by);
    const [end, start] = [side!.lapB!.cut!, arch!.lapA!.cut!];
    const isButted = Math.abs(start.__start.x - start.__end.x) < 0.01; // against the inner face of the side
    // Both cuts of a mitre must lie along one line. The sine is 0 for a difference of 0 and of
    // half a turn alike, so it does not matter which way each cut runs.
    if (!isButted) expect(Math.abs(Math.sin(end.angle - start.angle)), `${by} mm on`).toBeLessThan(0.001);
  }
});

test('an arch that runs on from the sides meets them at its springing, also when it is divided', () => {
  const { plan, drawing, config } = startDrawing();
  config.product.data = drawing.product;
  const x = 731.333; // where the centre is no round number
  const corners: Corner[] = [
    [x, 1800],
    [x, 500, 500],
    [x + 1000, 500],
    [x + 1000, 1800],
  ];
  const { area } = drawing.frame(corners, '拱形框');
  // The mullion is 155 to the right of the arch's centre, so it ends on the half circle at 500 -
  // √(500² - 155²) = 24.6.
  addMullion(area!, [
    { x: x + 655, y: 1800 },
    { x: x + 655, y: 500 - Math.sqrt(500 ** 2 - 155 ** 2) },
  ]);
  for (const opening of area!.children!) addLeaf(opening, FREE_FIXED);
  calculate(plan);
  // A half circle leaves the sides without a bend, so both are cut square there, 1800 - 500 = 1300
  // above the foot.
  expect(bars(plan)).toEqual(
    expect.arrayContaining([
      '101 K_0 1300 45/ 90',
      '101 K_2 1300 90 45\\',
      '121 S_0 1258 45/ 90', // 1300 - 42
      '121 S_2 1258 90 45\\',
    ]),
  );
});

test('a frame with a missing corner', () => {
  const { plan, drawing } = startDrawing();
  drawing.leaf(drawing.frame(GAP, '缺角框').area!, FREE_FIXED);
  calculate(plan);
  // Beads lie 42 in from the frame's edge. At an outer corner that shortens them, at the inner one
  // it lengthens them, so for S_4 the two cancel out: 600 stays, and the mitre round the inner
  // corner adds the bead's own width, 60 - 42 = 18, which makes 618.
  expect(bars(plan)).toEqual([
    '101 K_0 600 45/ 45\\',
    '101 K_1 1600 45/ 45\\',
    '101 K_2 1200 45/ 45\\',
    '101 K_3 800 45/ 45\\',
    '101 K_4 660 45/ 45/', // round the inner corner the inside is longer, by the width of the bar
    '101 K_5 860 45\\ 45\\',
    '121 S_0 516 45/ 45\\',
    '121 S_1 1516 45/ 45\\',
    '121 S_2 1116 45/ 45\\',
    '121 S_3 716 45/ 45\\',
    '121 S_4 618 45/ 45/',
    '121 S_5 818 45\\ 45\\',
  ]);
  const [glass] = plan.parts.find('code', PartCode.GLASS) as readonly PartFillData[];
  // Points count from the lower left of the glass's bounding box, with y upwards. The box starts
  // 47 in and the inner corner is moved 47 to the right, so the step is at 800 + 47 - 47 = 800.
  expect(glass!.layout.points).toEqual([
    { x: 0, y: 600 },
    { x: 0, y: 1106 },
    { x: 1506, y: 1106 },
    { x: 1506, y: 0 },
    { x: 800, y: 0 },
    { x: 800, y: 600 },
  ]);
  expect(glass).toMatchObject({ marginFrameL: 47, marginFrameR: 47, marginFrameT: 47, marginFrameB: 47 });
});

test('beside a mullion from the inner corner of a frame the opening steps back past that corner', () => {
  const { plan, drawing, config } = startDrawing();
  config.product.data = drawing.product;
  const { area } = drawing.frame(GAP, '缺角框');
  addMullion(area!, [
    { x: 800, y: 600 },
    { x: 1600, y: 600 },
  ]);
  const [above] = area!.children!;
  addLeaf(above!, FREE_FIXED);
  calculate(plan);
  expect(bars(plan).slice(-2)).toEqual([
    '121 S_3 716 45/ 90', // on the mullion, from 1558 to 842
    '121 S_4 800 90 45\\', // on the frame, from 842 to 42
  ]);
  // Glass ends 23 short of a mullion's line (47 + 530 = 577 beside one at 600) but 47 inside the
  // edge of a frame. Where the one gives way to the other, the lower edge steps by 47 - 23 = 24.
  const [glass] = plan.parts.find('code', PartCode.GLASS);
  expect(glass!.layout.points!.slice(-2)).toEqual([
    { x: 800, y: 0 }, // 847 across the frame
    { x: 800, y: 24 },
  ]);
});

test('screens and inner frames are joined in themselves', () => {
  const { plan, drawing } = startDrawing();
  drawing.leaf(drawing.frame(rectangle(900, 1200)).area!, '左内开带纱');
  drawing.leaf(drawing.frame(rectangle(900, 1200, 2000)).area!, '左外开');
  calculate(plan);
  expect(bars(plan)).toEqual(
    expect.arrayContaining([
      '114 S_0 1080 45/ 45\\', // on the track behind the sash: 1200 - 2 * 60
      '114 S_1 780 45/ 45\\',
      '131 S_0 1116 45/ 45\\', // inner frame: 1200 - 2 * 42
      '131 S_1 816 45/ 45\\',
      '112 S_0 1088 45/ 45\\', // sash in the inner frame: 1200 - 2 * 56
      '112 S_1 788 45/ 45\\',
    ]),
  );
});

test('an accessory that is mitred against a frame bar is cut in one plane with the bar of its own side', () => {
  const { plan, drawing } = startDrawing();
  drawing.frame(rectangle(1500, 1200));
  const [plate] = plan.parts.find('code', PartCode.SECTION_FRAME_ACCESS) as readonly PartSectionData[];
  // Set before calculating, as the cuts follow from the lap types. Otherwise the plate is cut
  // square and 1500 long; mitred 10 in from the edge it loses 10 at each end.
  for (const lap of [plate!.lapA!, plate!.lapB!]) lap.type = '45A';
  calculate(plan);
  expect(bars(plan)).toContain('171 K_3 1480 45/ 45\\'); // its start line is 10 further in
});

test('a mullion ends at the side of another', () => {
  const { plan, drawing } = startDrawing();
  const frame = drawing.frame(rectangle(1500, 1200));
  const [left, right] = drawing.mullion(frame.area!, [600, 1200], [600, 0]);
  // The ends are drawn on the first mullion's centre line, yet the bars stop 18 before it: on the
  // left at 600 + 36 - 54 = 582. Each new mullion is given the opening it divides, so the other
  // half stays whole.
  drawing.mullion(left, [0, 700], [600, 700]);
  drawing.mullion(right, [600, 500], [1500, 500]);
  calculate(plan);
  expect(bars(plan).filter((bar) => bar.startsWith('102'))).toEqual([
    '102 T_0 1116 90 90',
    '102 T_0 540 90 90', // 42 to 600 + 36 - 54
    '102 T_0 840 90 90', // 600 - 36 + 54 to 1500 - 42
  ]);
});

// The beads of a sash reach 96 in from the frame's edge, so a width of 160 leaves 160 - 2 * 96 =
// -32.
test.each<[string, Corner[], string, string]>([
  ['a sash that is too narrow for its bars', rectangle(160, 1200), '矩形框', '右内开'],
  [
    'a half disc that is lower than its bars are wide',
    [
      [0, 60, 60],
      [2000, 60],
    ],
    '半圆框',
    FREE_FIXED,
  ],
])('%s gets no glass', (_case, corners, scheme, leaf) => {
  const { plan, drawing, alerts } = startDrawing();
  drawing.leaf(drawing.frame(corners, scheme).area!, leaf);
  const [glass] = plan.parts.find('code', PartCode.GLASS);
  // Sizes left over have to be wiped: if the calculation merely skipped this glass, 700 x 900
  // would remain.
  Object.assign(glass!.layout, { length: 700, height: 900 }); // as it was before the frame became so narrow
  calculate(plan);
  expect(glass!.layout).toMatchObject({ visible: false, fillShape: null, points: null, length: 0, height: 0 });
  expect(alerts).toMatchObject([{ title: '提示：', msg: expect.stringMatching(/太窄造成了形状交叉，不能生成！$/) }]);
});

test.each([
  ['keeps to its bar', 1500, 1055],
  ['stands where it was put', 300, 300],
])('a handle %s', (_case, height, z) => {
  const { plan, drawing } = startDrawing();
  drawWindow(drawing);
  const handle = handleOf(plan);
  // 300 is within reach and is kept; 1500 is above the window of 1200, so the handle is brought
  // down to 1055.
  handle.offset = height;
  calculate(plan);
  expect(handle.layout.z).toBeCloseTo(z, 2);
  expect(MetalUtil.calculateOffsetFanBottom(handle)).toBeCloseTo(z, 2);
});

test.each([
  ['with a frame bar below it', true, 1106],
  ['on the feet themselves', false, 1076],
])('hanging feet shorten a sash: %s', (_case, closed, height) => {
  const { plan, drawing } = startDrawing();
  const frame = drawing.frame(rectangle(900, 1200));
  drawing.leaf(frame.area!, FIXED);
  calculate(plan);
  frame.hangingFeet = new HangingFeetData({ height: '30' });
  if (!closed) PartUtil.removeData(PartUtil.retrieveFrameSectionByPos(frame, 3)!);
  const [fan] = plan.parts.find('code', PartCode.FAN) as readonly PartFanData[];
  // Without the bottom bar the sash loses the 30 of the feet as well: 1106 - 30 = 1076.
  expect(FanUtil.calculateHeightWithFeet(fan!, fan!.layout.height)).toBe(height);
});

test('the model lists the frame with everything in it, bars that stay behind first', () => {
  const { plan, drawing } = startDrawing();
  drawWindow(drawing);
  calculate(plan);
  const model = plan.model as CalculatedModel;
  expect(model).toMatchObject({ length: 1500, height: 1200, isFillNoBudget: false });
  expect(model.parts).toHaveLength(1);
  const [frame] = model.parts as [JsonMap & { parts: JsonMap[] }];
  expect(frame).toMatchObject({ code: 'frame', main: true, contour: { length: 1500, height: 1200 } });
  expect(frame.parts.map(({ code }) => code)).toEqual([
    ...Array<string>(4).fill('section_batten'), // of the fixed light
    'section_frame_access',
    'leaf',
    'leaf',
    'stick',
    ...Array<string>(4).fill('section_frame'),
  ]);
  const bar = frame.parts.find(({ code }) => code === 'section_frame') as JsonMap;
  expect(bar).toMatchObject({
    layout: { x: 0, z: 0, length: 1200, rotationY: 0 },
    // A combined profile shows both colours.
    profile: {
      id: '101',
      group: true,
      children: [
        { id: '161', color: 'a' },
        { id: '162', color: 'b' },
      ],
    },
    lapA: { cutface: { normal: { x: -0.7071067812, y: 0, z: 0.7071067812 }, point: { x: 0, y: 0, z: 0 } } },
  });
  // Four beads and the accessory come first, so index 5 is the leaf of the fixed light and 6 that
  // of the sash.
  const sash = (frame.parts[6]!.parts as JsonMap[])[0];
  expect(sash).toMatchObject({ code: 'fan', openMode: 203, animation: { rotateAngle: 60, rotateAxis: { axis: 'z' } } });
});

test('the plan comes back to the canvas whatever fails', () => {
  const { plan, drawing } = startDrawing();
  drawWindow(drawing);
  const before = plan.toJSON();
  const command = new ProjectCalculateCommand(plan);
  // Breaks the run from inside. The error must reach the caller, and even so the flag, the
  // coordinates and the points have to be restored.
  vi.spyOn(command, 'calculateFanPart').mockImplementation(() => {
    throw new Error('broken');
  });
  expect(() => command.execute()).toThrow('broken');
  expect(command.executing).toBe(false);
  expect(plan.coords).toBe('flash');
  const places = (json: string): unknown => (JSON.parse(json) as JsonMap).vertexes;
  expect(places(plan.toJSON())).toEqual(places(before));
});

test.each([
  ['覆盖', 0], // the catalog here asks nothing
  ['保留', 5],
])('a price that was edited by hand is asked about: %s', (choice, amount) => {
  const { plan, drawing, alerts } = startDrawing();
  drawWindow(drawing);
  plan.price = new PriceData({ modified: true, amount: 5, cost: 5 });
  const command = new ProjectCalculateCommand(plan);
  command.execute();
  // `execute` returns with the question still open: the command counts as running until a button's
  // callback is called, though the plan is already back in canvas coordinates.
  expect(command.executing).toBe(true);
  expect(plan.coords).toBe('flash');
  alerts[0]!.buttons.find(({ label }) => label === choice)!.callback!();
  expect(command.executing).toBe(false);
  expect(plan.price.amount).toBe(amount);
});
