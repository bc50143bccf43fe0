/*
 * Checks which hardware, leaves and arched bars of a frame get a ruler, what a leaf's ruler says,
 * and which sizes may be typed. Before each test a 1600 by 1200 frame is divided at x = 800, gets
 * a leaf in both halves and is calculated; the tests then change the shared handles, series
 * settings or frame and ask RulerUtil again.
 */
import { beforeEach, expect, test } from 'vitest';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartMetalFanData } from '@edit/document/hardware/PartMetalFanData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { RulerUtil } from '@edit/document/rulers/RulerUtil';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { calculate, startDrawing } from '@tests/edit/calculation/layout/calculated';
import { rectangle } from '@tests/fixtures/Drawing';

let plan: ProjectData;
let frame: PartFrameData;
/** Handles of both sashes, the left one first. */
let handles: PartMetalFanData[];
let leafs: PartLeafData[];

/** Two sashes side by side that open to the middle. */
beforeEach(() => {
  const started = startDrawing();
  ({ plan } = started);
  frame = started.drawing.frame(rectangle(1600, 1200));
  const halves = started.drawing.mullion(frame.area!, [800, 1200], [800, 0]);
  leafs = halves.map((area) => started.drawing.leaf(area, '右内开'));
  calculate(plan);
  const metals = plan.parts.find('code', PartCode.METAL_FAN) as readonly PartMetalFanData[];
  // Metal parts with a negative index are left out, which leaves one handle for each sash.
  handles = metals.filter(({ index }) => index > -1);
});

test('each leaf shows one ruler for every height', () => {
  expect(RulerUtil.findShowRulerMetalsInFrame(frame)).toEqual(handles);
  const [handle] = handles;
  const twin = handle!.clone();
  twin.id = 'twin';
  plan.parts.set(twin.id, twin);
  twin.position = 'S_2';
  // The copy sits on another edge but at the same height as its original, so the two compete for
  // one ruler of the left leaf.
  twin.edge = handle!.fan!.area!.edges[2]!;
  expect(RulerUtil.findShowRulerMetalsInFrame(frame)).toEqual(handles); // the one nearer to the upper left
  // A different height earns a ruler of its own, so two handles become three entries.
  twin.offset = 400;
  expect(RulerUtil.findShowRulerMetalsInFrame(frame)).toHaveLength(3);
  twin.orient = 1;
  expect(RulerUtil.findShowRulerMetalsInFrame(frame)).toEqual(handles);
  // The orientation goes back first, so that visibility alone decides the next result.
  twin.orient = 0;
  twin.visible = false;
  expect(RulerUtil.findShowRulerMetalsInFrame(frame)).toEqual(handles);
});

test('for the whole frame it is the one whose ruler is drawn', () => {
  // Without perLeaf a handle counts only once its ruler offset has views, so the list is empty
  // until the next line adds one.
  expect(RulerUtil.findShowRulerMetalsInFrame(frame, { perLeaf: false })).toEqual([]);
  handles[1]!.rulerOffset.views = [{ selected: false }];
  expect(RulerUtil.findShowRulerMetalsInFrame(frame, { perLeaf: false })).toEqual([handles[1]]);
  expect(RulerUtil.findShowRulerMetalsInFrame(frame, { perLeaf: false, onlyVisible: true })).toEqual([handles[1]]);
  // Both offsets of the handle are hidden, so that neither can keep it in the list when
  // onlyVisible is asked for.
  for (const key of ['rulerOffset', 'rulerOffsetGround'] as const)
    Object.assign(handles[1]![key], { visibleChanged: true, visible: false });
  expect(RulerUtil.findShowRulerMetalsInFrame(frame, { perLeaf: false, onlyVisible: true })).toEqual([]);
});

test('heights of a leaf’s hardware', () => {
  const [left, right] = leafs as [PartLeafData, PartLeafData];
  const { data: series } = DWConfig.instance.bom;
  Object.assign(series!, { displayRulerMetalOffsetFanBottom: 2, rulerMetalAccuracy: 1 });
  // Setting 2 puts 玻 before the number, and accuracy 1 gives two decimals.
  const text = `玻${handles[0]!.layout.offsetFanBottomInFan.toFixed(2)}`;
  expect(RulerUtil.getLeafMetalText(left)).toBe(text);
  // The right leaf is left out while its handle is as high as the left one; a height of 1050
  // brings it in.
  expect(RulerUtil.findShowRulerLeafs(frame)).toEqual([left]);
  handles[1]!.layout.offsetFanBottomInFan = 1050;
  expect(RulerUtil.findShowRulerLeafs(frame)).toEqual([left, right]);
  series!.rulerMetalAccuracy = 2;
  expect(RulerUtil.getLeafMetalText(right)).toBe('玻1050');
  series!.displayRulerMetalOffsetFanBottom = 3;
  expect(RulerUtil.getLeafMetalText(right)).toBe('1050');
});

test('arched bars of frame and mullions get a ruler, once', () => {
  const { drawing } = startDrawing();
  const arch = drawing.frame([
    [0, 1500],
    [0, 500, 400],
    [1200, 500],
    [1200, 1500],
  ]);
  const [bar, ...others] = RulerUtil.findShowRulerArcSectionsInFrame(arch);
  // Edge 1 is the arch from (0, 500) to (1200, 500); the straight sides give no entry.
  expect([bar!.edge, others]).toEqual([arch.area!.edges[1], []]);
  const { ruler } = bar!;
  expect(ruler!.host).toBe(bar);
  // Asking again must return the ruler made before, not a second one for the same bar.
  expect(RulerUtil.findShowRulerArcSectionsInFrame(arch)[0]!.ruler).toBe(ruler);
});

test('sizes that can’t be typed: of frames without a design, and the height of round ones', () => {
  // The same data in a plain object stays editable in the last check, so the limits depend on what
  // kind of object holds the data.
  class RulerEdge {
    constructor(readonly data: object) {}
  }
  const editable = (data: object): boolean => RulerUtil.editable(new RulerEdge(data) as never);
  expect([editable(frame.rulerHLv2), editable(frame.rulerVLv2)]).toEqual([true, true]);
  // An arc shape locks the height only; the width can still be typed.
  Object.assign(frame.template!, { shape: 'arc' });
  expect([editable(frame.rulerHLv2), editable(frame.rulerVLv2)]).toEqual([true, false]);
  frame.scheme = null;
  expect([editable(frame.rulerHLv2), RulerUtil.editable({ data: frame.rulerHLv2 })]).toEqual([false, true]);
});
