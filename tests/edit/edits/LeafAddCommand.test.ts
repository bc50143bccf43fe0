/*
 * Checks how leaves fill the openings of a frame, and what this does to labels, drawing texts,
 * mullions and the selection. The tests draw a frame, divide it with mullions where needed, then
 * add or delete leaves and read the plan back. Leaves belong to areas: a leaf with sashes side by
 * side divides its area further, and deleting it has to undo that. The current product decides
 * what a new frame belongs to, so tests that need sliding sashes change it before drawing the
 * frame.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { PartCode } from '@edit/codes/PartCode';
import { PartGlassHoleData } from '@edit/document/fills/PartGlassHoleData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { AreaData } from '@edit/document/graph/AreaData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { PartSectionStickData } from '@edit/document/mullions/PartSectionStickData';
import type { PartStickData } from '@edit/document/mullions/PartStickData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { GlassSchemeChangeCommand } from '@edit/edits/fills/GlassSchemeChangeCommand';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { LeafAddCommand } from '@edit/edits/leaves/LeafAddCommand';
import { LeafAllAddCommand } from '@edit/edits/leaves/LeafAllAddCommand';
import { LeafDelCommand } from '@edit/edits/leaves/LeafDelCommand';
import { LeafOptimizeChangeCommand } from '@edit/edits/leaves/LeafOptimizeChangeCommand';
import { StickAddCommand } from '@edit/edits/mullions/StickAddCommand';
import { EmptySchemeAllDelCommand } from '@edit/edits/plan/EmptySchemeAllDelCommand';
import { SLIDER } from '@tests/edit/calculation/layout/calculated';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { expectRoundTrip, run } from '@tests/fixtures/edits';
import { addLeaf, addMullion, leafScheme, level, stickScheme, upright } from '@tests/fixtures/fillings';
import { addBeside, addFirstFrame } from '@tests/fixtures/frames';
import { openSession, type Session } from '@tests/fixtures/session';

const FIXED = '固定亮';
const RIGHT = '右内开';

let session: Session;
let plan: ProjectData;
beforeEach(() => {
  session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
  plan = session.config.project.data!;
});

/**
 * Product and series are changed together, so that frames drawn afterwards find the two in
 * agreement. Frames already in the plan keep their own product, which one test below relies on.
 */
const useSlider = (): void => {
  const { bom, product } = session.config;
  product.data = product.list.get(SLIDER)!;
  bom.data = product.data.bom;
};
/**
 * Gives label and kind of each leaf in plan order, so one comparison covers number, kind and
 * sequence.
 */
const leafs = (): string[] =>
  (plan.parts.find('code', PartCode.LEAF) as readonly PartLeafData[]).map(
    ({ bale, scheme }) => `${bale} ${scheme!.label}`,
  );

describe('a leaf', () => {
  test('replaces the one that is there', () => {
    const { area } = addFirstFrame();
    const old = addLeaf(area!, RIGHT);
    const [glass] = PartUtil.retrieveGlassInLeaf(old);
    // A hole made by hand shows whether undoing brings back the old leaf with its contents or
    // merely one like it.
    glass!.holeInfo = [new PartGlassHoleData(glass!)];
    const texts = [plan.glassTexts.toArray(), plan.leafTexts.toArray()];
    const { leaf } = expectRoundTrip(new LeafAddCommand(leafScheme(FIXED), area!));
    // The new leaf becomes L2 because L1 still counts while it is being replaced.
    expect(leafs()).toEqual([`L2 ${FIXED}`]);
    // Selects the leaf that the undo will remove; the selection must not hold on to it.
    session.logics.select.select(false, leaf);
    session.presenter.undo();
    expect(session.logics.select.currSelected).toEqual([]);
    expect(PartUtil.retrieveLeafByArea(area!)).toBe(old);
    expect(PartUtil.retrieveGlassInLeaf(old)[0]!.holeInfo).toHaveLength(1);
    expect([plan.glassTexts.toArray(), plan.leafTexts.toArray()]).toEqual(texts);
  });

  test('has the glass that was chosen for the fixed light in its place', () => {
    const { area } = addFirstFrame();
    const [light] = PartUtil.retrieveGlassInLeaf(addLeaf(area!, FIXED));
    // Taken from the options of the fixed light itself, with three layers, so the new leaf would
    // hardly arrive at it by default.
    const triple = light!.temGlass!.optionGlasses!.find(({ numLayers }) => numLayers === 3)!;
    run(new GlassSchemeChangeCommand(light!, triple, false));
    const { leaf } = expectRoundTrip(new LeafAddCommand(leafScheme(RIGHT), area!));
    expect(PartUtil.retrieveGlassInLeaf(leaf!).map(({ glass }) => glass)).toEqual([triple]);
  });

  test('of sashes side by side gets an opening for each', () => {
    useSlider();
    const { area } = addFirstFrame();
    const { leaf } = expectRoundTrip(new LeafAddCommand(leafScheme('两扇推拉带纱'), area!));
    expect(area!.splits).toHaveLength(1);
    const [left, right] = area!.children!;
    expect([left!.bounds.width, right!.bounds.width]).toEqual([1000, 1000]);
    // Three sashes share two openings: H2 and S1 both lie in the right one and are told apart by
    // their tracks, 2 and 3.
    expect(PartUtil.retrieveFansByLeaf(leaf!).map((fan) => [fan.bale, fan.track, fan.area])).toEqual([
      ['H1', 1, left],
      ['H2', 2, right],
      ['S1', 3, right],
    ]);

    expectRoundTrip(new LeafDelCommand(leaf!));
    expect([area!.splits, area!.children]).toEqual([[], null]);
    // Four corners, four edges and one area are what the bare frame has, so nothing of the
    // division is left over.
    expect([plan.vertexes.length, plan.edges.length, plan.areas.length]).toEqual([4, 4, 1]);
  });

  test('takes a transfer frame along, in which its sash hangs', () => {
    const { leaf } = expectRoundTrip(new LeafAddCommand(leafScheme('左外开'), addFirstFrame().area!));
    const [fan, transfer] = leaf!.children as PartLeafData[];
    expect([fan!.code, fan!.bale, transfer!.code, transfer!.bale]).toEqual(['fan', 'H1', 'transfer', 'R1']);
  });

  test('is numbered after the highest in use', () => {
    const { area } = addFirstFrame();
    addMullion(area!, upright(area!, 600));
    const [left, right] = area!.children!;
    addLeaf(left!, FIXED);
    addLeaf(right!, FIXED);
    // Takes L2 away again. L1 is then the highest in use, so the next leaf becomes L2 and not L3.
    session.presenter.undo();
    expect(addLeaf(right!, RIGHT).bale).toBe('L2');
  });

  test('shows a remark only when it opens', () => {
    const { area } = addFirstFrame();
    const scheme = leafScheme(RIGHT);
    // The remark is set on the scheme before the leaf is built from it.
    scheme.part!.data.plane_remark = '逃生窗';
    const { leaf } = expectRoundTrip(new LeafAddCommand(scheme, area!));
    expect(plan.leafTexts.toArray().map((text) => [text.label, text.leaf])).toEqual([['逃生窗', leaf]]);
    expectRoundTrip(new LeafDelCommand(leaf!));
    // Deleting the leaf has to remove its remark and the texts of its glass as well.
    expect([plan.leafTexts.length, plan.glassTexts.length]).toEqual([0, 0]);
  });
});

describe('mullions beside a leaf that opens', () => {
  let frame: PartFrameData;
  /** Left, middle and right opening, with the mullions between them. */
  let openings: AreaData[];
  let bars: PartSectionStickData[];
  beforeEach(() => {
    frame = addFirstFrame();
    addMullion(frame.area!, upright(frame.area!, 600));
    const right = frame.area!.children![1]!;
    addMullion(right, upright(right, 600));
    // The division of the right half puts its pieces into the same list, so the three openings can
    // be read only after both mullions are in. The copy keeps them in the order from left to
    // right.
    openings = [...frame.area!.children!];
    const sticks = plan.parts.find('code', PartCode.STICK) as readonly PartStickData[];
    bars = sticks.map((stick) => stick.children![0] as PartSectionStickData);
  });
  // Shows where each mullion lies on its axis: 0 and 1 are the outer lines and 0.5 is the centre.
  const lines = (): unknown[][] => bars.map(({ baselabel, baseline }) => [baselabel, baseline]);

  // The two mullions face the middle leaf from opposite sides, so site '1' puts the left one on 0
  // and the right one on 1, and site '5' turns this round. The centre is the same for both.
  test.each([
    ['start line', '1', ['XQS', 0], ['XZZ', 1]],
    ['centre', '2', ['XZJ', 0.5], ['XZJ', 0.5]],
    ['end line', '5', ['XZZ', 1], ['XQS', 0]],
  ])('lie on the line that the series wants: %s', (_name, site, left, right) => {
    // Has to be set before the leaf is added, since that is when the mullions are moved.
    session.config.bom.data!.baseSite = site;
    expectRoundTrip(new LeafAddCommand(leafScheme(RIGHT), openings[1]!));
    expect(lines()).toEqual([left, right]);
  });

  test('stay where they are beside a fixed light', () => {
    session.config.bom.data!.baseSite = '1';
    addLeaf(openings[1]!, FIXED);
    expect(lines()).toEqual([
      ['XZJ', 0.5],
      ['XZJ', 0.5],
    ]);
  });

  test('go back to the centre when both sides open', () => {
    session.config.bom.data!.baseSite = '1';
    addLeaf(openings[1]!, RIGHT);
    expectRoundTrip(new LeafAddCommand(leafScheme(RIGHT), openings[0]!));
    // The left mullion now has an opening leaf on both sides, so neither side decides and it
    // returns to 0.5. The right one still has one such neighbour and stays at 1.
    expect(lines()).toEqual([
      ['XZJ', 0.5],
      ['XZZ', 1],
    ]);
  });

  test('stay where the user has put them', () => {
    session.config.bom.data!.baseSite = '1';
    // Marks the right mullion as placed by hand. It stays at 0.5, where the rule would have put it
    // at 1, while the left one still moves to 0.
    bars[1]!.manualModified = true;
    addLeaf(openings[1]!, RIGHT);
    expect(lines()).toEqual([
      ['XQS', 0],
      ['XZJ', 0.5],
    ]);
  });
});

describe('many openings at once', () => {
  test('are filled and emptied in one step', () => {
    const { area } = addFirstFrame();
    addMullion(area!, level(area!, 600));
    const openings = area!.children!;
    // Something is selected on purpose, because filling the openings has to clear the selection.
    session.logics.select.select(false, plan.mainFrame);
    run(new LeafAllAddCommand(null, openings));
    expect(session.logics.select.currSelected).toEqual([]);
    session.presenter.undo();
    expectRoundTrip(new LeafAllAddCommand(null, openings));
    expect(leafs()).toEqual([`L1 ${FIXED}`, `L2 ${FIXED}`]);
    plan.schemeOutdated = true;
    // The commands are made before any of them runs, so every leaf is still found in its opening;
    // they are then run together as one step.
    const gone = openings.map((opening) => new LeafDelCommand(PartUtil.retrieveLeafByArea(opening)!));
    expectRoundTrip(new EmptySchemeAllDelCommand(gone));
    expect([leafs(), plan.schemeOutdated]).toEqual([[], false]);
    session.presenter.undo();
    // Undoing brings back both leaves but not the outdated mark, which stays cleared.
    expect([leafs().length, plan.schemeOutdated]).toEqual([2, false]);
  });

  test('get a light that fits where the wanted one does not', () => {
    const { area } = addFirstFrame('missing_tr');
    expectRoundTrip(new LeafAllAddCommand(leafScheme(RIGHT), [area!]));
    // The opening has a cut corner, where the wanted leaf does not fit, so a light for odd shapes
    // is used instead of leaving the opening empty.
    expect(leafs()).toEqual(['L1 异形固定亮']);
  });

  test("get lights of their own frame's product, also when a mullion divides them later", () => {
    const first = addFirstFrame();
    // The light and the mullion are picked while the first product is still current; after the
    // next step the current product is the slider.
    const light = leafScheme(FIXED);
    const slanting = stickScheme('free');
    useSlider();
    const second = addBeside(first, DockUtil.RIGHT);
    const products = (): unknown[] => plan.partsOf(PartCode.LEAF).map(({ scheme }) => scheme!.product);
    expectRoundTrip(new LeafAllAddCommand(light, [first.area!, second.area!]));
    expect(products()).toEqual([first.product, second.product]);
    // With no leaves left in the current product, the lights for the divided opening can only come
    // from the product of the first frame.
    session.config.product.data!.leafs = [];
    run(
      new StickAddCommand(slanting, first.area!, [
        { x: 9500, y: 11000 },
        { x: 9000, y: 10000 },
      ]),
    );
    // The light of the second frame comes first now, because the one in the first frame was
    // replaced by two new ones that follow it in the list.
    expect(products()).toEqual([second.product, first.product, first.product]);
  });

  test('stay empty when nothing fits, and the user is told', () => {
    useSlider();
    const { area } = addFirstFrame();
    session.config.product.data!.leafs = [];
    expectRoundTrip(new LeafAllAddCommand(null, [area!]));
    // The command does not throw when it finds no light; it leaves the opening empty and gives a
    // single message.
    expect([leafs(), session.prompts]).toEqual([[], ['无匹配固定扇']]);
  });
});

test('equal sashes can be left to the user', () => {
  const leaf = addLeaf(addFirstFrame().area!, RIGHT);
  // The round trip covers switching off; switching on again is then run from that state, so both
  // directions are checked on the same leaf.
  expectRoundTrip(new LeafOptimizeChangeCommand(leaf, false));
  expect(leaf.optimizeEnabled).toBe(false);
  run(new LeafOptimizeChangeCommand(leaf, true));
  expect(leaf.optimizeEnabled).toBe(true);
});
