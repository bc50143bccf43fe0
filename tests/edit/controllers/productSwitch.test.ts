/*
 * Switches frames between demo products and checks what the user is asked, which frames follow and
 * which product the catalog shows afterwards. The set-up makes two windows side by side, each with
 * a leaf that the door can't have. Questions wait in session.alerts until answer presses one of
 * their buttons, and only then does the switch go on. Plain notices are read from session.prompts.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { markLacking } from '@edit/server/lacking';
import { LostDesignsLoadCommand } from '@edit/server/plans/LostDesignsLoadCommand';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { addLeaf } from '@tests/fixtures/fillings';
import { addBeside, addFirstFrame } from '@tests/fixtures/frames';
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
  // Empties the array in place, so that the tests count only the prompts of the switch itself.
  session.prompts.length = 0;
});

const switchTo = (id: string, ...args: [] | [PartFrameData]): void =>
  session.logics.frame.switchProduct(args[0] ?? frames, session.config.product.list.get(id)!);
const products = () => frames.map(({ product }) => product!.id);
/**
 * Takes the oldest alert off the list before pressing its button, because the callback may add the
 * next question.
 */
const answer = (label: string): void =>
  session.alerts.shift()!.buttons.find((button) => button.label === label)!.callback!();

// One frame gets a message without its name; with several, the messages name the frames.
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
  // Refusing keeps the first frame and brings up the question for the second.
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
  // A single answer is enough here: with the leaf gone, nothing is left that the door lacks.
  answer('确定');
  expect(products()).toEqual([DOOR, WINDOW]);
});

test('a leaf whose design has got lost on its way is no withdrawn one', async () => {
  const plan = session.config.project.data!;
  plan.partsOf(PartCode.LEAF)[0]!.schemeID = '404404';
  markLacking(plan);
  // The load succeeds but brings no design, so the switch ends with a prompt instead of the
  // question about withdrawn designs.
  const load = vi.spyOn(LostDesignsLoadCommand.prototype, 'processExecute').mockResolvedValue();
  switchTo(DOOR, frames[0]!);
  await until(() => expect(session.prompts).toEqual(['方案所需的建库数据加载失败，请稍后重试！']));
  expect([load.mock.calls.length, session.alerts, products()]).toEqual([1, [], [WINDOW, WINDOW]]);
  // The spy sits on the prototype, which later tests share.
  load.mockRestore();
});

test('the catalog stays with a window that no other series can make, and goes along with one that it can', () => {
  const { product } = session.config;
  addBeside(frames[1]!, DockUtil.RIGHT, 'missing_tr');
  const [, , bent] = session.config.project.data!.frames;
  switchTo(SLIDER, bent!);
  // The third frame has a shape without a design in the new product, so the catalog keeps showing
  // the old one.
  expect([session.prompts, product.data!.id]).toEqual([['该产品没有录入相关的框梃方案，请切换其他产品！'], WINDOW]);
  switchTo(SLIDER, frames[0]!);
  answer('取消');
  expect(product.data!.id).toBe(WINDOW);
  switchTo(SLIDER, frames[0]!);
  answer('确定');
  expect([products(), product.data!.id]).toEqual([[SLIDER, WINDOW], SLIDER]);
});

test('whoever switches reads that the new product has its own glass, joints and questions', () => {
  switchTo(SLIDER, frames[0]!);
  answer('确定');
  expect([session.prompts, session.alerts]).toEqual([['玻璃、搭接和下单选项已按新产品重置，请核对'], []]);
});
