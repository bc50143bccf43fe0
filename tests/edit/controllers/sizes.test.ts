/*
 * Types sizes into the rulers of many designs and checks what moves, what stays and what the user
 * is told. The numbers to be typed wait in the array sizes, while asked collects the values that
 * the input was opened with. The helper type queues its numbers and then opens the first ruler
 * whose axis and text match. Results are read from the rulers drawn afterwards or from the parts
 * themselves, often followed by an undo to show that one step takes everything back. A default
 * frame is 2000 wide and high and spans 9000 to 11000.
 */
import { beforeEach, expect, test } from 'vitest';
import { BaseLabel } from '@edit/codes/BaseLabel';
import { isPart } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import { isArc } from '@edit/document/graph/kinds';
import type { RulerData } from '@edit/document/rulers/RulerData';
import { GlassHoleAddCommand } from '@edit/edits/fills/GlassHoleAddCommand';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import { LeafOptimizeChangeCommand } from '@edit/edits/leaves/LeafOptimizeChangeCommand';
import { StickAddCommand } from '@edit/edits/mullions/StickAddCommand';
import { WallAddCommand } from '@edit/edits/walls/WallAddCommand';
import type { ShortcutMenu } from '@edit/framework/registries/panels/ShortcutPanel';
import { ProjectCreateCommand } from '@edit/workflow/ProjectCreateCommand';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { designPlan } from '@tests/fixtures/designPlan';
import { Drawing, rectangle } from '@tests/fixtures/Drawing';
import { planValues, run } from '@tests/fixtures/edits';
import { addLeaf, addMullion, level, stickScheme, upright } from '@tests/fixtures/fillings';
import { addBeside, addFirstFrame, boxOf } from '@tests/fixtures/frames';
import { mockPanel } from '@tests/fixtures/mockPanel';
import { openSession, type Session } from '@tests/fixtures/session';
import { type DrawnRuler, rulersShown, typeSizes } from '@tests/fixtures/typeSizes';
import { PLANS } from '../../../backend/demo/definitions/plans';

let session: Session;
let sizes: number[];
let asked: string[];

beforeEach(() => {
  session = openSession();
  loadDemoCatalog();
  sizes = [];
  // typeSizes holds on to this very array, so tests must push into sizes and not replace it.
  asked = typeSizes(sizes);
  // Otherwise the input would move on to the next ruler after a number.
  session.config.successiveRuler = false;
});

const texts = (): string[] => rulersShown().map(({ axis = '', text }) => `${axis}${text}`);

/** Types into the first ruler that shows this. */
function type(ruler: string, ...typed: number[]): void {
  // The numbers must be queued first, because inputSize asks for them at once.
  sizes.push(...typed);
  session.logics.ruler.inputSize(rulersShown()[texts().indexOf(ruler)]!);
}

test.each(PLANS)('demo plan $id: each size becomes what is typed, in one step', ({ design }) => {
  designPlan(design);
  const { length } = rulersShown();
  expect(length).toBeGreaterThan(1);
  for (let i = 0; i < length; i++) {
    // The rulers are fetched anew in each round, since the change and its undo have redrawn them.
    const ruler = rulersShown()[i]! as DrawnRuler & { editable?: boolean };
    const { host } = ruler.data;
    const isHandle = isPart(host, PartCode.METAL_FAN) && host.offsetDisplay;
    // Only handles with a displayed offset and editable rulers of frames are typed into.
    if (!isHandle && !(ruler.editable && isPart(host, PartCode.FRAME))) continue;
    const before = planValues();
    // The view is replaced when its size changes, so its place among the views of its data is kept
    // to find the successor.
    const at = ruler.data.views.indexOf(ruler as never);
    const aim = Number(ruler.text) + 20;
    sizes.push(aim);
    session.logics.ruler[isHandle ? 'inputMetal' : 'inputSize'](ruler);
    const now = (ruler.data as RulerData).views[at] as unknown as DrawnRuler;
    expect(now.text, `${ruler.axis}${ruler.text}`).toBe(String(aim));
    // A single undo must bring back the plan exactly, whatever else the size has moved.
    session.presenter.undo();
    expect(planValues()).toEqual(before);
  }
});

test('an arch is typed from its exact height, of which the drawing shows whole millimetres', () => {
  addBeside(addFirstFrame(), DockUtil.RIGHT, 'arc');
  const edge = session.config.project.data!.edges.toArray().find(isArc)!;
  const { logics } = session;
  // The input must open with 152.8 and not with the rounded number in the drawing. Only then is a
  // typed 152 clearly a change of 0.8.
  logics.property.changeArcHeight(edge, 152.8);
  sizes.push(152);
  logics.ruler.inputSize(rulersShown().find((view) => 'edgeArcData' in view)!);
  expect(asked).toEqual(['152.8']);
  expect(edge.arcHeight).toBeCloseTo(152);
});

test('frames that are joined side by side and equally high grow together; one of another height stays', () => {
  const first = addFirstFrame();
  const second = addBeside(first, DockUtil.RIGHT);
  const third = addBeside(second, DockUtil.RIGHT);
  run(new VertexChangeCommand(third, 'y', 1500));
  const heights = (): number[] => [first, second, third].map(({ height }) => height);
  // The first two frames share the height 2000 and follow together, and the third keeps its 1500.
  // One undo restores both.
  type('y2000', 1800);
  expect(heights()).toEqual([1800, 1800, 1500]);
  session.presenter.undo();
  expect(heights()).toEqual([2000, 2000, 1500]);
});

test('nothing changes when the frame that was measured keeps its size, and the user reads why', () => {
  const disc = addFirstFrame('arc');
  // The disc has its centre at 10000, 10000 and the radius 1000. At x = 9500 its edge is √(1000² -
  // 500²) = √750000 ≈ 866 above the centre, so the mullion ends on the arc.
  addMullion(disc.area!, [
    { x: 9500, y: 10000 },
    { x: 9500, y: 10000 - Math.sqrt(750000) },
  ]);
  const below = addBeside(disc, DockUtil.BOTTOM);
  type('x2000', 1800);
  // The frame below must not shrink alone when the disc refuses the size.
  expect([disc.width, below.width]).toEqual([2000, 2000]);
  expect(session.prompts).toEqual(['请删除弧形框梃上的搭接梃再调整尺寸！']);
});

test.each([
  ['y', DockUtil.RIGHT, level],
  ['x', DockUtil.BOTTOM, upright],
] as const)('a mullion moves along %s without the frame that begins in line with it', (axis, side, across) => {
  const frame = addFirstFrame();
  const stick = addMullion(frame.area!, across(frame.area!, 600));
  const neighbour = addBeside(frame, side);
  // Shortened from its near side, the neighbour begins at 11000 - 1400 = 9600, exactly where the
  // mullion stands at 9000 + 600. Typing 700 moves the mullion to 9700 and nothing else.
  run(new VertexChangeCommand(neighbour, axis, 1400, { direction: 'left' }));
  const box = boxOf(neighbour);
  type(`${axis}600`, 700);
  expect([stick.edge!.p1![axis], boxOf(neighbour)]).toEqual([9700, box]);
});

test('the second mullion moves without the frame that ends in line with it', () => {
  const { area } = addFirstFrame();
  addMullion(area!, upright(area!, 500));
  addMullion(area!.children!.at(-1)!, upright(area!.children!.at(-1)!, 900));
  // The mullions stand at 500 and 500 + 900 = 1400, so a lower frame 1400 wide ends in line with
  // the second.
  run(new VertexChangeCommand(addBeside(area!.frame!, DockUtil.BOTTOM), 'x', 1400));
  type('x900', 800);
  // The last field takes up the difference, 2000 - 500 - 800 = 700, and the lower frame keeps
  // 1400.
  expect(texts().filter((text) => text.startsWith('x'))).toEqual(['x2000', 'x500', 'x800', 'x700', 'x1400']);
});

test('a mullion moves while the frame below is still empty', () => {
  const { area } = addFirstFrame();
  addMullion(area!, upright(area!, 800));
  addBeside(area!.frame!, DockUtil.BOTTOM);
  type('x800', 900);
  expect([texts().slice(0, 3), session.prompts]).toEqual([['x2000', 'x900', 'x1100'], []]);
});

test('a length from a place with more digits than are shown is the typed one', () => {
  const { area } = addFirstFrame();
  // The second mullion is measured from a place with decimals, 400.275, and the typed 430 must
  // still come out whole.
  addMullion(area!, level(area!, 400.275));
  addMullion(area!.children!.at(-1)!, level(area!.children!.at(-1)!, 600));
  type('y600', 430);
  expect(texts()).toContain('y430');
});

test('typing goes on from ruler to ruler, also over sizes that stay as they are', () => {
  designPlan(PLANS.find(({ id }) => id === '5005')!.design);
  session.config.successiveRuler = true;
  // After the total, the next three rulers are filled in turn, and the last field gets the rest:
  // 4600 - 950 - 1350 - 1300 = 1000.
  type('x4500', 4600, 950, 1350, 1300);
  expect(texts().slice(0, 6)).toEqual(['x4600', 'x950', 'x1350', 'x1300', 'x1000', 'y1800']);
  expect(asked).toHaveLength(5); // the last one is left without a number
});

// A size that is too large is cut to 15000, while 0 and negative ones leave the width alone. The
// prompt is the same.
test.each([
  ['longer than any bar', 'x2000', 20000, 15000],
  ['nothing', 'x2000', 0, 2000],
  ['less than nothing', 'x2000', -5, 2000],
])('%s', (_name, ruler, typed, width) => {
  const frame = addFirstFrame();
  type(ruler, typed);
  expect([frame.width, session.prompts]).toEqual([width, ['尺寸超出了限制范围！']]);
});

test('a sash gets the width that is typed where widths are not kept equal', () => {
  designPlan({ product: '1201', frames: [{ width: 2700, height: 1500, opening: '三扇推拉' }] });
  const [leaf] = session.config.project.data!.partsOf(PartCode.LEAF);
  // With equal widths switched off, the neighbour makes up for the change: 1000 + 800 + 900 =
  // 2700.
  run(new LeafOptimizeChangeCommand(leaf!, false));
  type('x900', 1000);
  expect(texts().slice(0, 4)).toEqual(['x2700', 'x1000', 'x800', 'x900']);
});

test('the ends of a slanting mullion move one by one', () => {
  const { area } = addFirstFrame();
  const ends = [
    { x: 9500, y: 11000 },
    { x: 10100, y: 9000 },
  ];
  const { stick } = run(new StickAddCommand(stickScheme('free'), area!, ends));
  type('x1100', 1200);
  type('x500', 450);
  // The ends stood at 9500 and 10100, which the rulers show as 500 and 1100. The result is sorted,
  // so it doesn't matter which end is p1.
  expect([stick!.edge!.p1!.x, stick!.edge!.p2!.x].toSorted((a, b) => a - b)).toEqual([9450, 10200]);
});

test('hardware on a level bar is as high as that', () => {
  designPlan(PLANS.find(({ id }) => id === '5010')!.design);
  session.logics.ruler.inputMetal(rulersShown().at(-1)!);
  // The height follows from the bar, so the input isn't even opened.
  expect(asked).toEqual([]);
});

test.each([
  ['at once', true],
  ['when the user says so', false],
])('a handle takes along those that stand level with it, %s; others stay', (_when, atOnce) => {
  const { area } = addFirstFrame();
  addMullion(area!, level(area!, 1200));
  // The children are copied before sorting. A smaller y is further up, so the first is the upper
  // area.
  const [high, low] = [...area!.children!].sort((a, b) => a.center.y - b.center.y);
  const post = addMullion(low!, upright(low!, 1000));
  for (const each of [high!, ...AreaUtil.findSideAreasByStickEdge(post.edge!)]) addLeaf(each, '左内开');
  const { alerts, config, logics } = session;
  const handles = config.project.data!.partsOf(PartCode.METAL_FAN).filter(({ offsetDisplay }) => offsetDisplay);
  const heights = (): number[] => handles.map(({ offset }) => offset);
  const before = heights();
  // The handle aimed at belongs to one of the two lower leaves, which stand level with each other.
  const [aim] = handles.filter(({ leaf }) => leaf?.area !== high);
  logics.metal.useAll = atOnce;
  sizes.push(500);
  logics.ruler.inputMetal(rulersShown().find(({ data }) => data.host === aim)!);
  // Where the controller asks first, this presses the first button of the question.
  for (const { buttons } of alerts) buttons[0]!.callback!();
  expect(heights()).toEqual(before.map((height, i) => (handles[i]!.leaf!.area === high ? height : 500)));
});

test('a size that another plan had been asked for is dropped', () => {
  addFirstFrame();
  const { input } = session.views;
  let answer = (_size: number | null): void => {};
  // Keeps the callback instead of answering, so that the answer can come after the plan has been
  // replaced.
  input!.setNumber = (_text, later) => void (answer = later);
  session.logics.ruler.inputSize(rulersShown()[0]!);
  session.presenter.execute(new ProjectCreateCommand({ number: 'CV2' }));
  const frame = addFirstFrame();
  answer(1200);
  expect(frame.width).toBe(2000);
  // The late answer has added no step to the history.
  expect(session.presenter.queue.undoHistoryLength).toBe(1);
});

test('a mullion that others lean on stays where it is', () => {
  const drawing = new Drawing(session.config.project.data!, session.config.product.data!);
  const frame = drawing.frame(rectangle(2000, 1600));
  const [, right] = drawing.mullion(frame.area!, [800, 1600], [800, 0]);
  drawing.mullion(right, [800, 400], [2000, 900]);
  // Drawing adds the parts directly, so the rulers have to be updated before type can find x800.
  session.logics.ruler.updateRulers();
  type('x800', 900);
  expect(session.prompts).toEqual(['请删除梃上的搭接异形梃再调整尺寸！']);
});

test('the mullions at the end of a ruler take another base line together', () => {
  designPlan(PLANS.find(({ id }) => id === '5008')!.design);
  let menu: ShortcutMenu | null = null;
  session.views.setPanel('shortcut', mockPanel<'shortcut'>({ setData: (data) => void (menu = data) }));
  const frame = session.config.project.data!.mainFrame!;
  const bars = session.config.project.data!.partsOf(PartCode.SECTION_STICK);
  const upright = bars.filter(({ edge }) => edge?.direction === 'vertical');
  // Opens the menu of base lines for the first upright bar, and the mocked panel keeps what it is
  // given.
  session.logics.ruler.baselabelDownHandler(frame, upright[0]!.edge!.p1!, 'x');
  expect(menu!.menu.find(({ selected }) => selected)?.name).toBe('中线');
  const [other] = menu!.menu.filter(({ selected }) => !selected);
  menu!.onClick(other!.name, other!);
  // The choice reaches the bar at the chosen end; the other upright keeps its centre line.
  expect(upright.map(({ baselabel }) => BaseLabel.LABELS[baselabel])).toEqual([other!.name, '中线']);
  session.presenter.undo();
  expect(upright.map(({ baselabel }) => BaseLabel.LABELS[baselabel])).toEqual(['中线', '中线']);
});

test('the distance of a hole in glass is typed where it stands', () => {
  designPlan(PLANS.find(({ id }) => id === '5001')!.design);
  const [glass] = session.config.project.data!.partsOf(PartCode.GLASS);
  const { hole } = run(new GlassHoleAddCommand(glass!, { r: 25 }));
  const ruler = { data: hole, direction: 'hole_left', text: '100', inputting: false };
  // 0 leaves the hole where it is. 175 is measured to its rim, so left becomes 175 + 25 = 200 with
  // the radius added.
  for (const [typed, left] of [
    [0, hole.left],
    [175, 200],
  ] as const) {
    sizes.push(typed);
    session.logics.ruler.inputSize(ruler);
    expect(hole.left).toBe(left);
  }
});

// The last column holds how far the sides move, not where they end up. Above a frame, 200 moves
// only the top by 80, so the wall was 120 thick and its side at the frame stays. Below a frame,
// 20000 is cut to 15000: 120 + 14880.
test.each([
  ['of its own', null, 'v', 1200, { top: 0, bottom: 200 }],
  ['of its own, too small', null, 'h', 100, { left: 0, right: -850 }],
  ['above a frame', DockUtil.TOP, 'v', 200, { top: -80, bottom: 0 }],
  ['left of a frame', DockUtil.LEFT, 'h', 200, { left: -80, right: 0 }],
  ['right of a frame, too small', DockUtil.RIGHT, 'h', 50, { left: 0, right: 0 }],
  ['below a frame', DockUtil.BOTTOM, 'v', 20000, { top: 0, bottom: 14880 }],
] as const)('a wall %s takes a typed size', (_where, side, direction, typed, moved) => {
  const frame = addFirstFrame();
  const { wall: host } = run(side === null ? new WallAddCommand() : new WallAddCommand(side, frame));
  const wall = host!;
  const names = Object.keys(moved) as ('left' | 'top' | 'right' | 'bottom')[];
  const places = (): number[] => names.map((name) => wall[name]);
  const before = places();
  sizes.push(typed);
  const text = String(direction === 'v' ? wall.height : wall.width);
  session.logics.ruler.inputWall({ host: wall, direction, text, inputting: false });
  expect(places().map((place, i) => Math.round(place - before[i]!))).toEqual(Object.values(moved));
  // If nothing moved, there is no step for the size, and an undo would take back the wall itself.
  if (places().some((place, i) => place !== before[i])) session.presenter.undo();
  expect(places()).toEqual(before);
});

test('the sill takes its typed height without the caption, also none', () => {
  addFirstFrame();
  const plan = session.config.project.data!;
  for (const [shown, typed] of [
    [0, 900],
    [900, 0],
  ] as const) {
    sizes.push(typed);
    session.logics.ruler.inputWall({
      host: plan.frameWall,
      direction: 'v',
      text: `窗台高${shown}`,
      inputting: false,
    });
    // Only the number from the caption is offered for editing. Unlike the width of a frame, a sill
    // may be set to 0.
    expect([asked.at(-1), plan.sillHeight]).toEqual([String(shown), typed]);
  }
});
