/*
 * Chooses casings through session.logics.pocket and checks how the wall's thickness is shared out
 * between boards, plates and frame, then what becomes of the casing when frames, wall or order
 * line change. choose returns what pocket.bordure holds afterwards; changeRuler alters one depth
 * of it, and depths or casingLayers read the result. Session, catalog and first frame are set up
 * anew, in that order, before each test. expectRoundTrip leaves its command done, so the
 * assertions after it see the new state.
 */
import { beforeEach, expect, test } from 'vitest';
import { QuotationPriceData } from '@edit/catalog/quotation/QuotationPriceData';
import type { SchemeFrameData } from '@edit/catalog/schemes/SchemeFrameData';
import type { BordureData } from '@edit/document/casing/BordureData';
import { PocketRulerData } from '@edit/document/casing/PocketRulerData';
import { OrderOptionUtil } from '@edit/document/parts/OrderOptionUtil';
import { ChangeMainFrameCommand } from '@edit/edits/frames/ChangeMainFrameCommand';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { FrameAddCommand } from '@edit/edits/frames/FrameAddCommand';
import { FrameDelCommand } from '@edit/edits/frames/FrameDelCommand';
import { PartPropertyChangeCommand } from '@edit/edits/parts/PartPropertyChangeCommand';
import { casingLayers, CasingSheet } from '@edit/planview/CasingSheet';
import { PocketDiagram } from '@edit/spare/planview/PocketDiagram';
import { VariableProjectUtil } from '@edit/quotation/formula/VariableProjectUtil';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { expectRoundTrip, planValues, run } from '@tests/fixtures/edits';
import { addBeside, addFirstFrame } from '@tests/fixtures/frames';
import { openSession, type Session } from '@tests/fixtures/session';

const { TYPE_FRAME, TYPE_PLATE, TYPE_WALL } = PocketRulerData;
let session: Session;

beforeEach(() => {
  session = openSession();
  loadDemoCatalog();
  addFirstFrame();
});

const CHOICE = { useType: 1, borderNum: 4, wrappingPosition: '左右上下', material: '包套平板', plate: '扣板40' };
const choose = (type: string, holeThickness = 200): BordureData => {
  session.logics.pocket.choose({ ...CHOICE, type, holeThickness });
  return session.logics.pocket.bordure!;
};
/** From outdoors to indoors: board, plates, frame, plates, board. */
const depths = (casing: BordureData): number[] => [
  casing.bordureOccupyTop,
  casing.gussetOccupyTop,
  casing.frameOccupy,
  casing.gussetOccupyBottom,
  casing.bordureOccupyBottom,
];

// A wall of 200, a frame of 70; the material is 20 deep at plates and 15 without.
test.each([
  ['双包占中', [20, 45, 70, 45, 20]],
  ['双包占中无扣板', [15, 0, 70, 0, 15]],
  ['双包占内', [20, 95, 70, 0, 15]],
  ['双包占外', [15, 0, 70, 95, 20]],
  ['半包占内', [20, 110, 70, 0, 0]],
  ['半包占外', [0, 0, 70, 110, 20]],
  ['内包套', [0, 0, 70, 0, 15]],
  ['外包套', [15, 0, 70, 0, 0]],
])('%s: what a wall of 200 mm is made of', (type, expected) => {
  const { pocket } = session.logics;
  const casing = choose(type);
  // 双包占中 shares evenly: (200 - 70) / 2 = 65 on each face, of which the board takes 20 and the
  // plates 45. 双包占内 has its plates on one face: 200 - 70 - 20 - 15 = 95.
  pocket.changeRuler(casing, 70, TYPE_FRAME);
  expect(depths(casing)).toEqual(expected);
  // casingLayers also counts the empty room in the wall, which depths leaves out: 内包套 has 70 + 15
  // = 85 in depths, and a further 115 makes up the 200.
  expect(casingLayers(casing).reduce((sum, { depth }) => sum + depth, 0)).toBe(200);
  pocket.changeRuler(casing, 240, TYPE_WALL);
  expect(casing.holeThickness).toBe(240);
  if (!expected[1] && !expected[3]) return expect(depths(casing)).toEqual(expected);
  // Another layer has to grow when the plates become 50: for 双包占中, 20 + 50 + 70 + 50 + 20 is 210,
  // and the missing 30 must turn up elsewhere for the sum to stay 240.
  pocket.changeRuler(casing, 50, TYPE_PLATE);
  expect(depths(casing).reduce((sum, depth) => sum + depth)).toBe(240);
  expect(Math.max(casing.gussetOccupyTop, casing.gussetOccupyBottom)).toBe(50);
});

test('what the wall has no room for is refused, and nothing becomes less than nothing', () => {
  const { pocket } = session.logics;
  const casing = choose('双包占中');
  expect(pocket.changeRuler(casing, 210, TYPE_FRAME)).toBeNull();
  expect(pocket.changeRuler(casing, 120, TYPE_PLATE)).toBeNull();
  // (200 - 190) / 2 leaves 5 mm on each face, less than the board of 20, so the plates stop at 0
  // and do not become -15. The boards keep their 20, and the five depths then add up to more than
  // the wall.
  pocket.changeRuler(casing, 190, TYPE_FRAME);
  expect(depths(casing)).toEqual([20, 0, 190, 0, 20]);
  expect(pocket.changeRuler(casing, 150, TYPE_WALL)).toBeNull();
  expect(session.prompts).toEqual(['框厚不能超过墙厚', '扣板占墙厚不能超过墙厚', '墙厚不能小于框厚']);
});

test.each([
  ['双包占中无扣板', [15, 50, 70, 50, 15]],
  ['内包套', [115, 70, 15]],
  ['外包套', [15, 70, 115]],
])('%s: where the frame stands in the wall', (type, expected) => {
  expect(casingLayers(choose(type)).map(({ depth }) => depth)).toEqual(expected);
});

test('plates: how many, and what the last ones are cut to', () => {
  const casing = choose('双包占中', 240);
  // (240 - 60) / 2 is 90 on each face, and the board takes 20 of it. The expected 4 plates are two
  // on each face, the second one cut to 70 - 40 + 5 = 35.
  session.logics.pocket.changeRuler(casing, 60, TYPE_FRAME);
  // 70 mm on each face: 40, then another one that overlaps it by 5
  expect([casing.gussetOccupyTop, casing.gussetNum, casing.gussetRemainder]).toEqual([70, 4, 35]);
  expect(new CasingSheet(casing).title).toBe('双包占中-包套平板-四边包-左右上下');
});

test('choosing a casing is one step, with the thickness of the wall', () => {
  const plan = session.config.project.data!;
  session.logics.pocket.update();
  const before = planValues();
  choose('双包占中', 240);
  expect(plan.holeThickness).toBe(240);
  const after = planValues();
  session.presenter.undo();
  expect(planValues()).toEqual(before);
  session.presenter.redo();
  expect(planValues()).toEqual(after);
  // Other depths can be tried on a clone while the plan stays as it is; saveDepths is what carries
  // them over to the plan's casing.
  const drawn = session.logics.pocket.clone(session.logics.pocket.bordure!);
  session.logics.pocket.changeRuler(drawn, 100, TYPE_FRAME);
  expect(planValues()).toEqual(after);
  session.logics.pocket.saveDepths(drawn);
  expect(session.logics.pocket.bordure!.frameOccupy).toBe(100);
});

test('with another main frame the casing stays as it was chosen, also once the plan is opened again', () => {
  const { mainFrame } = session.config.project.data!;
  const beside = addBeside(mainFrame!, DockUtil.RIGHT);
  choose('双包占中');
  const types = (): unknown[] =>
    [mainFrame!, beside].map((frame) => OrderOptionUtil.retrieveOptionVariableData('btlx', frame)?.value);
  expectRoundTrip(new ChangeMainFrameCommand(beside));
  expect(types()).toEqual(['无', '双包占中']);
  // Building the casing from the frame's own bordure has to find the very same type option, hence
  // toBe and not toEqual.
  const opened = OrderOptionUtil.createBordure(beside, beside.bordure);
  expect(opened?.bordureTypeOption).toBe(session.logics.pocket.bordure!.bordureTypeOption);
  session.presenter.undo();
  expect(types()).toEqual(['双包占中', '无']);
});

test('who deletes the main frame keeps the casing, around what is left of the opening', () => {
  const plan = session.config.project.data!;
  const beside = addBeside(plan.mainFrame!, DockUtil.RIGHT);
  choose('双包占中');
  expectRoundTrip(new FrameDelCommand(plan.mainFrame!));
  const { bordure } = session.logics.pocket;
  expect([plan.mainFrame, bordure!.bordureTypeOption!.value]).toEqual([beside, '双包占中']);
  expect([bordure!.holeWidth, bordure!.holeThickness]).toEqual([plan.holeWidth, 200]);
});

test('in an order’s line the casing goes to no frame of another line, and can be chosen for the next one', () => {
  const { config, logics, prompts } = session;
  const plan = config.project.data!;
  const [own, scheme] = [plan.mainFrame!, plan.mainFrame!.scheme as SchemeFrameData];
  const other = addBeside(own, DockUtil.RIGHT);
  choose('双包占中');
  // The order's line holds own alone. That is why other does not become the main frame once own is
  // gone, as it would in the test above, and the casing has no frame to move to.
  Object.assign(plan, { hasHostIDs: true, hostIDs: [own.id] });
  run(new FrameDelCommand(own));
  expect([other.main, other.bordure, prompts.at(-1)]).toEqual([
    false,
    null,
    expect.stringContaining('包套已随该框删除'),
  ]);
  run(new FrameAddCommand(scheme, other, DockUtil.LEFT));
  expect(plan.hosts).toEqual([plan.mainFrame]);
  expect(choose('双包占中')).toBe(plan.mainFrame!.bordure);
  expect(logics.pocket.bordure!.bordureTypeOption!.value).toBe('双包占中');
});

test('the main frame takes the casing of the whole opening into an order that lists each frame by itself', () => {
  const plan = session.config.project.data!;
  addBeside(plan.mainFrame!, DockUtil.RIGHT);
  const casing = choose('双包占中');
  const line = new QuotationPriceData({ price: "btlx!='无'?45:0", area: 'dkwth/1000' });
  const { dkwth, openingFor } = VariableProjectUtil;
  const sizes = (): unknown[] => [plan.holeWidth, casing.holeWidth, dkwth(plan), openingFor(line, plan).dkwth];
  expect(sizes()).toEqual([3000, 3000, 3000, undefined]);
  // From here the plan's opening is the main frame's 2000 of the 3000 mm, while the casing still
  // spans all of it. openingFor supplies the 3000 to a line whose price asks for btlx; the line
  // without such a price gets an empty object.
  plan.hostIDs = [plan.mainFrame!.id];
  session.logics.project.updateDesign();
  expect(sizes()).toEqual([2000, 3000, 2000, 3000]);
  expect(openingFor(new QuotationPriceData({ area: 'dkwth/1000' }), plan)).toEqual({});
});

test('the casing follows a wall that gets another thickness', () => {
  const { plan } = session.logics.project;
  const casing = choose('双包占中');
  session.logics.pocket.changeRuler(casing, 70, TYPE_FRAME);
  expectRoundTrip(new PartPropertyChangeCommand(plan!, 'holeThickness', 240));
  expect([casing.holeThickness, ...depths(casing)]).toEqual([240, 20, 65, 70, 65, 20]);
});

// Plates first, then the wall from outdoors to indoors, and its thickness.
test.each([
  ['双包占中', '35,40,70,60,70,墙厚：240', ['扣板x2', '扣板x2']],
  ['双包占内', '40,145,60,15,墙厚：240', ['扣板x4']],
  ['双包占外', '40,15,60,145,墙厚：240', ['扣板x4']],
  ['半包占内', '20,40,160,60,墙厚：240', ['扣板', '扣板x4']],
  ['半包占外', '20,40,60,160,墙厚：240', ['扣板', '扣板x4']],
  ['内包套', '165,60,15,墙厚：240', []],
  ['外包套', '15,60,165,墙厚：240', []],
  ['双包占中无扣板', '', []],
])('%s in lines', (type, rulers, plates) => {
  // With plates of 40 that overlap by 5, a depth of 145 is exactly four of them: 4 x 40 - 3 x 5. A
  // depth of 160 needs a fifth, cut to 15 + 5 = 20, so the 半包 rows start with 20 and list a single
  // 扣板 beside the four.
  const casing = choose(type, 240);
  session.logics.pocket.changeRuler(casing, 60, TYPE_FRAME);
  const diagram = new PocketDiagram(casing);
  const texts = [...decodeURIComponent(diagram.sheet.toURL()).matchAll(/>(扣板[^<]*)</g)].map(([, text]) => text);
  expect([diagram.getRulerStr(), texts]).toEqual([rulers, plates]);
});
