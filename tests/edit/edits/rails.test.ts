/*
 * Divides the glass of a sash by rails and follows the heights of the pieces through adding,
 * changing, aligning and deleting, together with the names of the glass on the sketch. The setup
 * builds a sash whose glass is 1000 mm high, so the heights can be read as parts of 1000. Pieces
 * are listed from the foot of the sash upwards. `divide` applies a rail scheme of the catalog to
 * the sash, and `heights` reads the result.
 */
import { beforeEach, expect, test } from 'vitest';
import { FanType } from '@edit/codes/FanType';
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import { FrameInfoUtil } from '@edit/document/plan/FrameInfoUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { RailPlaceUtil } from '@edit/calculation/follow/RailPlaceUtil';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import { FanAllAddRailCommand } from '@edit/edits/rails/FanAllAddRailCommand';
import { FanAllDelRailCommand } from '@edit/edits/rails/FanAllDelRailCommand';
import { RailAdjustHeightCommand } from '@edit/edits/rails/RailAdjustHeightCommand';
import { RailFillChangeHeightCommand } from '@edit/edits/rails/RailFillChangeHeightCommand';
import { RailHeightUtil } from '@edit/edits/rails/RailHeightUtil';
import type { JsonMap } from '@edit/framework/records/VO';
import { MathUtil } from '@edit/geometry/MathUtil';
import { RailListCreateDataCommand } from '@edit/server/schemes/RailListCreateDataCommand';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { expectRoundTrip, run } from '@tests/fixtures/edits';
import { addLeaf } from '@tests/fixtures/fillings';
import { addBeside, addFirstFrame } from '@tests/fixtures/frames';
import { openSession, type Session } from '@tests/fixtures/session';

let session: Session;
let plan: ProjectData;
let leaf: PartLeafData;
let fan: PartFanData;
beforeEach(() => {
  session = openSession();
  loadDemoCatalog();
  run(new RailListCreateDataCommand());
  plan = session.config.project.data!;
  leaf = addSash(addFirstFrame(), 1000);
  [fan] = plan.partsOf(PartCode.FAN) as [PartFanData];
});

/** @param height of its glass, which begins 83 mm inside the frame */
function addSash(frame: PartFrameData, height: number): PartLeafData {
  // For glass of 1000 mm the frame becomes 1000 + 166 = 1166 mm high. It is sized first, so the
  // leaf is added at its final height.
  run(new VertexChangeCommand(frame, 'y', height + 2 * 83));
  return addLeaf(frame.area!, '右内开');
}

const divide = (id: string): FanAllAddRailCommand =>
  expectRoundTrip(new FanAllAddRailCommand(fan, session.config.scheme.rails.get(id)!));
/**
 * Rounded to two places, which lets thirds be compared as 333.33. The default is looked up at each
 * call, so it is the sash of the running test.
 */
const heights = (of = fan): number[] => of.fillRails!.map((rail) => MathUtil.float(RailHeightUtil.get(rail), 2));

test.each([
  ['R0001', [500, 500]],
  ['R0002', [333.33, 333.33, 333.33]],
  ['R0003', [250, 750]],
  ['R0004', [400, 200, 400]],
])('%s divides a sash of 1000 mm, from its foot', (id, pieces) => {
  // Counted before dividing, to check at the end that deleting the rails brings back the names of
  // the whole glass.
  const names = plan.glassTexts.length;
  divide(id);
  expect([heights(), fan.strutRails!.length]).toEqual([pieces, pieces.length - 1]);
  const [glass] = plan.partsOf(PartCode.GLASS);
  // Each piece takes over the layers of the glass that it is cut from.
  expect(fan.fillRails!.map(({ layers }) => layers?.map(({ profileID }) => profileID))).toEqual(
    pieces.map(() => glass!.layers!.map(({ profileID }) => profileID)),
  );
  // The name of the whole glass gives way to one name for each piece.
  expect([plan.glassTexts.length, plan.fillRailTexts.length]).toEqual([0, pieces.length]);

  expectRoundTrip(new FanAllDelRailCommand(leaf));
  expect([fan.fillRails, fan.rail, plan.glassTexts.length, plan.fillRailTexts.length]).toEqual([null, null, names, 0]);
});

// The pieces start as 400, 200 and 400, and only one neighbour makes up for a change. The lowest
// fill set to 2000 can therefore get no more than its own 400 and the 200 above it, which leaves
// 600, 0 and 400.
test.each([
  ['the one above gives way', 1, 300, [400, 300, 300]],
  ['for the top one that below', 2, 500, [400, 100, 500]],
  ['never more than both', 0, 2000, [600, 0, 400]],
  ['never less than nothing', 1, -50, [400, 0, 600]],
])('when a fill is set to another height, %s', (_rule, index, height, pieces) => {
  divide('R0004');
  expectRoundTrip(new RailFillChangeHeightCommand(fan.fillRails![index]!, height));
  expect(heights()).toEqual(pieces);
});

// From the top the first sash has pieces of 400 and 200. In 800 mm these fit and 200 remain for
// the lowest; in 500 mm they do not, so the shares of 400, 200 and 400 in 1000 are kept, which
// gives 200, 100 and 200.
test.each([
  ['the lowest fill takes the rest', 800, [200, 200, 400]],
  ['a low sash keeps the proportions', 500, [200, 100, 200]],
])('rails of sashes stand in line from the top: %s', (_rule, height, pieces) => {
  divide('R0004');
  const [other] = childrenOf(addSash(addBeside(plan.mainFrame!, DockUtil.RIGHT), height), PartCode.FAN) as [
    PartFanData,
  ];
  run(new FanAllAddRailCommand(other, fan.rail!));
  // The first sash is the model: it keeps its heights and the other one is fitted to it.
  run(new RailAdjustHeightCommand(fan, [fan, other]));
  expect(heights(other)).toEqual(pieces);
});

test('printed sheets know the glass of each piece', () => {
  divide('R0001');
  const record: JsonMap = {};
  FrameInfoUtil.exportInfo(plan.mainFrame!, record);
  const [bale, label] = [fan.bale, '5+12A+5'];
  // Pieces are numbered from 1 on the sheets, and both carry the same label as they are of the
  // same glass.
  expect(record.infosGlassRail).toEqual([1, 2].map((index) => ({ bale, index, label })));
});

test('rails of screens go without those of glass', () => {
  divide('R0001');
  run(new FanAllDelRailCommand(leaf, FanType.YARN));
  expect(fan.fillRails).toHaveLength(2);
  run(new FanAllDelRailCommand(leaf, FanType.BRIGHT)); // fixed and opening glass are one class
  expect(fan.fillRails).toBeNull();
});

test('names of panes lie on the sketch, also when the leaf is taken apart for its rails', () => {
  // The flags are set while the rails are added and cleared before the panes are measured, so the
  // names must not end up at places that hold only while the flags are set.
  leaf.offsetInStickFan = fan.offsetInStickFan = true;
  divide('R0001');
  leaf.offsetInStickFan = fan.offsetInStickFan = false;
  const areInside = (): boolean[] => {
    const panes = fan.fillRails!.map((rail) => RailPlaceUtil.getShapeRectRailFill(rail)!);
    // Names and panes are paired by index, so this also relies on both lists having the same
    // order.
    return plan.fillRailTexts.toArray().map(({ x, y }, i) => panes[i]!.contains(x, y));
  };
  expect(areInside()).toEqual([true, true]);
  // The border between the pieces moves from 500 to 250 above the foot, and the names have to move
  // with their panes.
  expectRoundTrip(new RailFillChangeHeightCommand(fan.fillRails![0]!, 250));
  expect(areInside()).toEqual([true, true]);
});
