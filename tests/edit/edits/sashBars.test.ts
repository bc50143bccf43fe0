/*
 * Divides the glass of a sash by mullions of its own and checks what is sawn from it: the lengths
 * of bars and beads, the sizes of the panes, and what remains after deleting. `sawn` runs the
 * calculation and reads lengths by profile, whereas `panes` only reads the glass, so it has to
 * come after `sawn`. Adding and deleting works on the panes that `panesOf` lists at that moment;
 * since each new mullion splits one, the list is fetched anew every time. Most expected lengths
 * follow from the few measures given above `PLAIN`.
 */
import { beforeEach, expect, test } from 'vitest';
import type { SchemeLeafData } from '@edit/catalog/schemes/SchemeLeafData';
import { FanType } from '@edit/codes/FanType';
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { GlassUtil } from '@edit/document/fills/GlassUtil';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartData } from '@edit/document/parts/PartData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { SectionUtil } from '@edit/document/parts/SectionUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ShapeUtil } from '@edit/document/profiles/ShapeUtil';
import { GlassChangeCommand } from '@edit/edits/fills/GlassChangeCommand';
import { GlassSchemeChangeCommand } from '@edit/edits/fills/GlassSchemeChangeCommand';
import { FrameDelCommand } from '@edit/edits/frames/FrameDelCommand';
import { FrameSwitchProductCommand } from '@edit/edits/frames/FrameSwitchProductCommand';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import { LeafApplySchemeCommand } from '@edit/edits/leaves/LeafApplySchemeCommand';
import { LeafDelCommand } from '@edit/edits/leaves/LeafDelCommand';
import { PartDragCommand } from '@edit/edits/mullions/PartDragCommand';
import { StickFanAddCommand } from '@edit/edits/sashBars/StickFanAddCommand';
import { RefusedError } from '@edit/framework/errors/RefusedError';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { StickFanDelCommand } from '@edit/spare/edits/StickFanDelCommand';
import { SashBarPlaceUtil } from '@edit/tools/drawing/SashBarPlaceUtil';
import { calculate, glasses } from '@tests/edit/calculation/layout/calculated';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { expectRoundTrip, run } from '@tests/fixtures/edits';
import { addLeaf, addMullion, upright } from '@tests/fixtures/fillings';
import { addFirstFrame } from '@tests/fixtures/frames';
import { openPlan } from '@tests/fixtures/plans';
import { addSashBar, loadSashBars, panesOf, sashBarScheme } from '@tests/fixtures/sashBars';
import { openSession } from '@tests/fixtures/session';

let plan: ProjectData;
let fan: PartFanData;
/** A sash in a frame of 1000 by 1200 mm. */
beforeEach(() => {
  const { config } = openSession({ runMode: 'erp' });
  loadSashBars(loadDemoCatalog());
  plan = config.project.data!;
  const frame = addFirstFrame();
  run(new VertexChangeCommand(frame, 'x', 1000));
  run(new VertexChangeCommand(frame, 'y', 1200));
  addLeaf(frame.area!, '右内开');
  [fan] = plan.partsOf(PartCode.FAN) as [PartFanData];
});

/** The bars of the sash as they are sawn, each kind with its lengths in rising order. */
function sawn(of = plan): Record<string, string> {
  // Lengths come from the layout, which is up to date only after a calculation.
  calculate(of);
  const lengths: Record<string, number[]> = {};
  // Bars of the frame belong to no sash and are left out. So are bars that were broken into
  // pieces, because the pieces are counted instead.
  for (const bar of of.partsOf(PartUtil.SECTIONS))
    if (bar.fan && !SectionUtil.breaked(bar)) (lengths[bar.profile!.id] ??= []).push(bar.layout.length);
  // Sorted as numbers; the default order compares text and would put 1044 before 378.
  return Object.fromEntries(Object.entries(lengths).map(([id, list]) => [id, list.sort((a, b) => a - b).join(' ')]));
}
/**
 * Glass that is not divided gives an empty list, since only the whole pane is there and it is cut
 * off. The order of the text is enough here, as it only has to be the same each time.
 */
const panes = (): string[] =>
  glasses(plan)
    .map(([width, height]) => `${width} x ${height}`)
    .slice(1) // the whole one
    .sort();

// The sash's rebate is 78 mm inside the frame, its beads are 18 mm wide, and glass stays 5 mm behind their start. From
// the middle of a mullion it is 8 mm to its rebate.
const PLAIN = { 111: '932 932 1132 1132', 121: '808 808 1044 1044' };
/**
 * The mullion reaches from rebate to rebate, 1200 - 2 * 78 = 1044. Each pane has two upright beads
 * of that length and two level ones.
 */
const UPRIGHT = {
  111: PLAIN[111],
  113: '1044',
  121: '378 378 378 378 1044 1044 1044 1044', // 78 + 18 to 500 - 8 - 18
};

test('an upright mullion makes two panes, each with beads all round', () => {
  expect(sawn()).toEqual(PLAIN);
  // The points lie on the outer edges of the frame, at 10200 and 9000. They only give the line of
  // the mullion, which is sawn to the 1044 mm inside the rebate.
  const { stick } = expectRoundTrip(
    new StickFanAddCommand(sashBarScheme('line_v'), panesOf(fan)[0]!, [
      { x: 9500, y: 10200 },
      { x: 9500, y: 9000 },
    ]),
  );
  expect(sawn()).toEqual(UPRIGHT);
  // The height of the panes follows in the same way: 1200 - 2 * 83 = 1034.
  expect(panes()).toEqual(['404 x 1034', '404 x 1034']); // 83 to 500 - 13
  expect(panesOf(fan).map(({ parent }) => parent)).toEqual([fan.areaStickFan, fan.areaStickFan]);

  expectRoundTrip(new StickFanDelCommand(stick!));
  expect([sawn(), panes()]).toEqual([PLAIN, []]);
});

test('a level one ends on it and cuts its beads; both go together', () => {
  const first = addSashBar(panesOf(fan)[0]!, 'line_v', 500);
  addSashBar(panesOf(fan)[1]!, 'line_h', 400);
  const divided = {
    ...UPRIGHT,
    113: '414 1044', // 508 to 1000 - 78
    // Upright ones run through: from 78 to 800 - 8, and from 808 to 1200 - 78.
    121: '314 314 378 378 378 378 378 378 714 714 1044 1044',
  };
  expect(sawn()).toEqual(divided);
  // Glass is 10 mm smaller than the opening between the rebates, 5 on each side: 714 gives 704 and
  // 314 gives 304.
  expect(panes()).toEqual(['404 x 1034', '404 x 304', '404 x 704']);
  // Written while both mullions are there, and opened again only after they were deleted from this
  // plan, so the bars found then can come from the file alone.
  const file = plan.toJSON();
  // The level mullion ends on this one and has no hold without it, so one deletion must take both
  // and leave the sash as it was at first.
  expectRoundTrip(new StickFanDelCommand(first));
  expect(sawn()).toEqual(PLAIN);
  const reopened = openPlan(JSON.parse(file));
  expect(sawn(reopened)).toEqual(divided);
});

test('of mullions side by side each can go, and a new one comes where it was', () => {
  const middle = addSashBar(panesOf(fan)[0]!, 'line_v', 600);
  addSashBar(panesOf(fan)[0]!, 'line_v', 300);
  // The mullions stand at 300 and 600. Level beads are therefore 292 - 78 - 36 = 178, 592 - 308 -
  // 36 = 248 and 922 - 608 - 36 = 278 mm long.
  const three = { ...PLAIN, 113: '1044 1044', 121: '178 178 248 248 278 278 1044 1044 1044 1044 1044 1044' };
  expect(sawn()).toEqual(three);
  expectRoundTrip(new StickFanDelCommand(middle));
  // 78 + 18 to 300 - 26, and 326 to 1000 - 96
  expect(sawn()).toEqual({ ...PLAIN, 113: '1044', 121: '178 178 578 578 1044 1044 1044 1044' });
  // Distances count from the start of the pane. The second one now begins at the mullion at 300,
  // so 300 more leads to 600, the place of the one deleted.
  addSashBar(panesOf(fan)[1]!, 'line_v', 300);
  expect(sawn()).toEqual(three);
});

test('the name of the glass stands beside them, in the largest pane', () => {
  const place = (): unknown => plan.glassTexts.toArray().map(({ x, y }) => [x, y]);
  // The middle of the undivided sash, 1000 by 1200 mm from 9000 on.
  expect(place()).toEqual([[9500, 9600]]);
  const bar = addSashBar(panesOf(fan)[0]!, 'line_v', 600);
  expect(place()).toEqual([[9332.5, 9600]]); // from 110 to 555: bars are drawn wider than they are
  addSashBar(panesOf(fan)[0]!, 'line_h', 400);
  // The level bar lies 400 below the top. The pane under it is drawn from 445 to 1090, with its
  // middle at 767.5, and is larger than the one above it and the one beside it.
  expect(place()).toEqual([[9332.5, 9767.5]]);
  // Deleting the upright bar takes along the level one that ends on it, so the name returns to the
  // middle of the sash.
  expectRoundTrip(new StickFanDelCommand(bar));
  expect(place()).toEqual([[9500, 9600]]);
});

test('one that interrupts the sash has its bar in two pieces', () => {
  const scheme = sashBarScheme('line_v');
  // Set on the scheme before the bar is added. `addSashBar` gets only the name, so this relies on
  // both using the same scheme object.
  scheme.setProperty('is_horizontal', 2);
  addSashBar(panesOf(fan)[0]!, 'line_v', 500);
  // 34 to 500 - 8, into its rebate
  expect(sawn()).toEqual({ ...UPRIGHT, 111: '458 458 458 458 1132 1132' });
});

test('nothing is left of them when their leaf goes', () => {
  addSashBar(panesOf(fan)[0]!, 'line_v', 500);
  addSashBar(panesOf(fan)[1]!, 'line_h', 400);
  expectRoundTrip(new LeafDelCommand(fan.leaf!));
  // What remains are the corners, the sides and the single area of the empty frame. A larger count
  // would mean that a mullion left its points or edges behind.
  expect([plan.vertexes.length, plan.edges.length, plan.areas.length]).toEqual([4, 4, 1]);
});

test('they stay between the sides of their sash when these move', () => {
  const frame = fan.frame!;
  run(new LeafDelCommand(fan.leaf!));
  // The frame gets a mullion at 400 and the new sash stands to the right of it, so one side of the
  // sash can be dragged and the other moves with the frame.
  const stick = addMullion(frame.area!, upright(frame.area!, 400));
  addLeaf(frame.area!.children![1]!, '右内开');
  [fan] = plan.partsOf(PartCode.FAN) as [PartFanData];
  addSashBar(panesOf(fan)[0]!, 'line_h', 500);
  addSashBar(panesOf(fan)[0]!, 'line_v', 400);
  const [bar] = childrenOf(stick, PartCode.SECTION_STICK);
  const length = (): string => sawn()[113]!;
  // The sash's rebate is 54 mm from the middle of the frame's mullion.
  expect(length()).toBe('414 468');
  expectRoundTrip(new PartDragCommand(bar!, 'x', 9400, 9300));
  // Only the level bar grows, by the 100 mm that the mullion was moved.
  expect(length()).toBe('414 568');
  // Past the upright one.
  expect(run(new PartDragCommand(bar!, 'x', 9300, 9850)).failure).toBeInstanceOf(RefusedError);
  run(new VertexChangeCommand(frame, 'x', 1200));
  // The mullion of the frame keeps its proportion: 300 of 1000 becomes 360 of 1200. The bar then
  // reaches from 360 + 54 to 1200 - 78, which is 708 mm.
  expect(length()).toBe('414 708');
});

test('a sash of another product is divided in the same way, and its panes follow the choice of glass', () => {
  addSashBar(panesOf(fan)[0]!, 'line_v', 500);
  addSashBar(panesOf(fan)[1]!, 'line_h', 400);
  const before = sawn();
  const { product, scheme } = DWConfig.instance;
  expectRoundTrip(new FrameSwitchProductCommand(fan.frame!, product.list.get('1102')!));
  expect([sawn(), panes()]).toEqual([before, ['404 x 1034', '404 x 304', '404 x 704']]);

  // The plan lists the whole glass first and then the panes cut from it, which have it as their
  // parent.
  const [whole, ...pieces] = plan.partsOf(PartCode.GLASS);
  expect(pieces.map(({ parent }) => parent)).toEqual([whole, whole, whole]);
  // Both changes are made to the whole glass only. The panes must follow, which the comparison of
  // the labels shows.
  expectRoundTrip(new GlassSchemeChangeCommand(whole!, scheme.glasses.get('422')!));
  const [layer] = whole!.layers!;
  expectRoundTrip(new GlassChangeCommand(layer!, DWConfig.instance.profile.glasses.get('413')!));
  expect(pieces.map((piece) => GlassUtil.createGlassLabel(piece))).toEqual(
    pieces.map(() => GlassUtil.createGlassLabel(whole!)),
  );
});

test('in sliding sashes, which overlap where they meet, it stays in place and its panes reach the bars', () => {
  run(new FrameDelCommand(fan.frame!));
  const { product } = DWConfig.instance;
  // The product in use is changed before the next frame is added, since the catalog's other
  // product has no sliding sashes in this test.
  product.data = product.list.toArray().find(({ label }) => label === '推拉窗')!;
  const leaf = addLeaf(addFirstFrame().area!, '两扇推拉带纱');
  // The leaf also has a screen, which is left out here. The order by `split` puts the left sash
  // first.
  const sashes = childrenOf(leaf, PartCode.FAN)
    .filter(({ type }) => type === FanType.GLASS)
    .sort((a, b) => a.split - b.split);
  const acrossOf = (part: PartData): string => {
    const { left, right } = ShapeUtil.calcRect(part.shapePoints!);
    return `${left - 9000} to ${right - 9000}`;
  };
  // Sashes of 1000 mm in a frame of 50; their bars are 40 wide, mullions 50 and beads 20.
  expect(sashes.map(acrossOf)).toEqual(['50 to 1020', '980 to 1950']);
  const drawn = sashes.map((sash) => {
    const [bar] = childrenOf(addSashBar(panesOf(sash)[0]!, 'line_v', 500), PartCode.SECTION_STICK_FAN);
    const panes = childrenOf(childrenOf(sash, PartCode.GLASS)[0], PartCode.GLASS);
    // Sorted as text, which is why the range that starts at 90 comes last in the first row.
    return [...panes, bar!].map(acrossOf).sort();
  });
  // In the left sash the mullion covers 475 to 525. With beads of 20 the panes end at 455 and
  // begin at 545, and the outer ends, 90 and 980, are the inner sides of the sash's bars.
  expect(drawn).toEqual([
    ['475 to 525', '545 to 980', '90 to 455'],
    ['1020 to 1455', '1475 to 1525', '1545 to 1910'],
  ]);
});

test('in a half disc a mullion ends on the arch, and its beads are mitred there', () => {
  run(new FrameDelCommand(fan.frame!));
  addLeaf(addFirstFrame('arc').area!, '异形固定亮'); // with a radius of 1000
  [fan] = plan.partsOf(PartCode.FAN) as [PartFanData];
  // The ends are searched from a point on the middle line, because on an arch they do not follow
  // from the sides of a rectangle.
  const ends = SashBarPlaceUtil.findEnds(panesOf(fan)[0]!, { x: 10000, y: 9500 }, 'x')!;
  const { stick } = expectRoundTrip(new StickFanAddCommand(sashBarScheme('line_v'), panesOf(fan)[0]!, ends));
  // Both its sides lie 26 beside the middle, the bead starts 8 beside it; the frame's rebate is 42 deep.
  const upTo = (beside: number): number => Math.round(Math.sqrt(958 ** 2 - beside ** 2) - 42);
  // Called for its calculation alone; the lengths are then read from the parts.
  sawn();
  const bars = childrenOf(stick, PartUtil.PLACED_BARS);
  expect(bars.map(({ layout }) => Math.round(layout.length))).toEqual([upTo(26), upTo(8), upTo(8)]);
  const [one, other] = panesOf(fan).map((pane) => PartUtil.retrieveFillInArea(pane, 1)!.layout.length);
  // The halves mirror each other, so their matching beads must agree to within half a millimetre.
  expect(one).toBeCloseTo(other!, 0);
  expectRoundTrip(new StickFanDelCommand(stick!));
});

test('the bars stay in a sash that is built anew, for another product or by a changed catalog', () => {
  addSashBar(panesOf(fan)[0]!, 'line_h', 400);
  addSashBar(panesOf(fan)[0]!, 'line_v', 300);
  const made = (): unknown[] => {
    calculate(plan);
    return [sawn(), glasses(plan)];
  };
  const before = made();
  const [frame] = plan.frames;
  const leaf = fan.leaf!;
  // Applies the scheme that the leaf already has. Nothing but the rebuilding itself could then
  // change the result, and the bars must come through it.
  expectRoundTrip(new LeafApplySchemeCommand(leaf, leaf.scheme as SchemeLeafData, true));
  expect(made()).toEqual(before);
  // Goes to the other product and on to the next without a calculation in between, so the bars
  // have to survive two rebuildings in a row.
  for (const id of ['1102', '1101'])
    expectRoundTrip(new FrameSwitchProductCommand(frame!, DWConfig.instance.product.list.get(id)!));
  expect(made()).toEqual(before);
});
