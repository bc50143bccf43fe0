import { beforeEach, expect, test, vi } from 'vitest';
import { childrenOf } from '@edit/codes/kinds';
import { LapTypeStick } from '@edit/codes/LapTypeStick';
import { PartCode } from '@edit/codes/PartCode';
import { GlassUtil } from '@edit/document/fills/GlassUtil';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { GlassSchemeChangeCommand } from '@edit/edits/fills/GlassSchemeChangeCommand';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { StickJointChangeCommand } from '@edit/edits/mullions/StickJointChangeCommand';
import { ProjectClearCommand } from '@edit/edits/plan/ProjectClearCommand';
import { markLacking } from '@edit/server/lacking';
import { LostDesignsLoadCommand } from '@edit/workflow/opening/LostDesignsLoadCommand';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { run } from '@tests/fixtures/edits';
import { addLeaf, addMullion, upright } from '@tests/fixtures/fillings';
import { addBeside, addFirstFrame, frameScheme } from '@tests/fixtures/frames';
import { openSession, type Session } from '@tests/fixtures/session';
import { until } from '@tests/fixtures/until';

const [WINDOW, DOOR, SLIDER] = ['1101', '1102', '1201'] as const;

let session: Session;
let frames: readonly PartFrameData[];
/** Two windows. The door has no design for their leaves. */
beforeEach(() => {
  session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
  const frame = addFirstFrame();
  frames = [frame, addBeside(frame, DockUtil.RIGHT)];
  for (const { area } of frames) addLeaf(area!, '上悬外开');
  session.prompts.length = 0;
});

const switchTo = (id: string, ...args: [] | [PartFrameData]): void =>
  session.logics.frame.switchProduct(args[0] ?? frames, session.config.product.list.get(id)!);
const products = () => frames.map(({ product }) => product!.id);
const answer = (label: string): void =>
  session.alerts.shift()!.buttons.find((button) => button.label === label)!.callback!();

test('a frame that is of the product already stays', () => {
  switchTo(WINDOW, frames[0]!);
  switchTo(WINDOW);
  expect(session.prompts).toEqual([
    '已经是该产品了，无需切换！',
    ...frames.map(({ bale }) => `框${bale}已经是该产品了，无需切换！`),
  ]);
});

test('the user is asked about each frame whose leaves would go', () => {
  switchTo(DOOR);
  expect(session.alerts.map(({ msg }) => msg)).toEqual([
    expect.stringMatching(/^产品“.+”不包含.*上悬外开.*，相关扇会被删除/),
  ]);
  answer('取消');
  expect(products()).toEqual([WINDOW, WINDOW]);
  answer('确定');
  expect([products(), session.alerts]).toEqual([[WINDOW, DOOR], []]);
  expect(session.config.project.data!.partsOf(PartCode.LEAF).map(({ frame }) => frame)).toEqual([frames[0]]);
});

test('parts whose design was withdrawn go first', () => {
  session.config.project.data!.partsOf(PartCode.LEAF)[0]!.schemeID = '404404';
  switchTo(DOOR, frames[0]!);
  expect(session.alerts[0]!.msg).toBe('方案已删除或下线，继续会删除相关的框梃扇，是否继续？');
  answer('确定');
  expect(products()).toEqual([DOOR, WINDOW]);
});

test('a leaf whose design has got lost on its way is no withdrawn one', async () => {
  const plan = session.config.project.data!;
  plan.partsOf(PartCode.LEAF)[0]!.schemeID = '404404';
  markLacking(plan);
  const load = vi.spyOn(LostDesignsLoadCommand.prototype, 'processExecute').mockResolvedValue();
  switchTo(DOOR, frames[0]!);
  await until(() => expect(session.prompts).toEqual(['方案所需的建库数据加载失败，请稍后重试！']));
  expect([load.mock.calls.length, session.alerts, products()]).toEqual([1, [], [WINDOW, WINDOW]]);
  load.mockRestore();
});

test('the catalog stays with a window that no other series can make, and goes along with one that it can', () => {
  const { product } = session.config;
  addBeside(frames[1]!, DockUtil.RIGHT, 'missing_tr');
  const [, , bent] = session.config.project.data!.frames;
  switchTo(SLIDER, bent!);
  expect([session.prompts, product.data!.id]).toEqual([['该产品没有录入相关的框梃方案，请切换其他产品！'], WINDOW]);
  switchTo(SLIDER, frames[0]!);
  answer('取消');
  expect(product.data!.id).toBe(WINDOW);
  switchTo(SLIDER, frames[0]!);
  answer('确定');
  expect([products(), product.data!.id]).toEqual([[SLIDER, WINDOW], SLIDER]);
});

test('whoever switches reads what was answered for the order, with the casing: the new product asks anew', () => {
  const [frame] = frames as [PartFrameData];
  const casing = { useType: 1, borderNum: 3, wrappingPosition: '左右上', material: '包套平板', plate: '扣板40' };
  session.logics.pocket.choose({ ...casing, type: '双包占中', holeThickness: 220 });
  frame.orderOptions!.find(({ label }) => label === '备注')!.value = '磨砂玻璃';
  switchTo(DOOR);
  answer('确定');
  answer('确定');
  expect(session.alerts.map(({ msg }) => msg.split('\n')[1])).toEqual([
    'K1 包套类型：双包占中，备注：磨砂玻璃，包边位置：左右上',
  ]);
});

test('whoever switches doesn’t read of sides that nobody has chosen for the casing', () => {
  const [frame] = frames as [PartFrameData];
  frame.orderOptions!.find(({ variable }) => variable === 'btlx')!.value = '双包占中'; // as in a copy of another line
  switchTo(SLIDER, frame);
  answer('确定');
  expect(session.alerts[0]!.msg).toContain('包套类型：双包占中');
  expect(session.alerts[0]!.msg).not.toContain('包边位置');
});

/** @returns what it is called */
function chooseGlass(frame: PartFrameData): string {
  addLeaf(frame.area!, '固定亮');
  const [glass] = GlassUtil.retrieveGlassInFrame(frame) as [PartGlassData];
  const triple = glass.temGlass!.optionGlasses!.find(({ numLayers }) => numLayers === 3)!;
  session.presenter.execute(new GlassSchemeChangeCommand(glass, triple));
  return GlassUtil.createGlassLabel(glass);
}

test('whoever switches reads which glass was chosen, where the new product has its own', () => {
  const [frame] = frames as [PartFrameData];
  const label = chooseGlass(frame);
  switchTo(SLIDER, frame);
  expect(session.alerts.map(({ msg }) => msg.split('\n')[1])).toEqual([`K1 玻璃：${label}`]);
});

test('whoever switches reads that usual glass and the ends of mullions are others now', () => {
  const frame = addBeside(frames[1]!, DockUtil.RIGHT);
  const { area, bale } = frame;
  const stick = addMullion(area!, upright(area!, 500));
  for (const child of area!.children!) addLeaf(child, '固定亮');
  const [bar] = childrenOf(stick, PartCode.SECTION_STICK);
  run(new StickJointChangeCommand(bar!.lapB!, LapTypeStick.DIRECT_D));
  switchTo(SLIDER, frame);
  expect(session.alerts.map(({ msg }) => msg.split('\n')[1])).toEqual([
    `${bale} ${bar!.bale} 搭接：直接-断，玻璃：5+12A+5`,
  ]);
});

test.each([
  ['cleared', () => run(new ProjectClearCommand()), '，图上备注：门洞不正'],
  ['deleted', () => [...frames].reverse().forEach((frame) => session.logics.frame.delFrame(frame)), ''],
])('who draws a window anew where one was %s reads what was chosen for that', (_how, empty, note) => {
  const casing = { useType: 1, borderNum: 3, wrappingPosition: '左右上', material: '包套平板', plate: '扣板40' };
  session.logics.pocket.choose({ ...casing, type: '双包占中', holeThickness: 220 });
  const label = chooseGlass(frames[0]!);
  session.logics.text.addTexts([{ text: '门洞不正', x: 0, y: 0 }]);
  empty();
  session.logics.frame.addFrame(frameScheme());
  expect(session.alerts.map(({ msg }) => msg.split('\n')[1])).toEqual([
    `包套类型：双包占中，包边位置：左右上，玻璃：${label}${note}`,
  ]);
});
