/*
 * Exercises the shortcut menu of an open session: which entries it offers for a piece of plan
 * data, what choosing one does to the plan, and where its panel is placed and closed. A fresh
 * session and catalog are made before each test, so plan belongs to that session alone. Menus are
 * read through open and names, while choose runs an entry's handler and leaves the plan changed
 * after checking undo and redo, so the assertions after it see the new state. The last test
 * replaces the panel with a fake that records its position and visibility.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { childrenOf } from '@edit/codes/kinds';
import { PartCode } from '@edit/codes/PartCode';
import type { MenuEntry } from '@edit/controllers/canvas/menus/ShortcutMenu';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartData } from '@edit/document/parts/PartData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { CornerAddCommand } from '@edit/edits/corners/CornerAddCommand';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { ReferRegistry } from '@edit/framework/registries/ReferRegistry';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { planValues, run } from '@tests/fixtures/edits';
import { addLeaf, addMullion, cornerScheme, upright } from '@tests/fixtures/fillings';
import { addBeside, addFirstFrame } from '@tests/fixtures/frames';
import { mockPanel } from '@tests/fixtures/mockPanel';
import { openSession, type Session } from '@tests/fixtures/session';

let session: Session;
let plan: ProjectData;
beforeEach(() => {
  session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
  plan = session.config.project.data!;
});

/**
 * The closing exclamation mark only quiets the type checker. getMenu can return null, and names
 * would then throw on reading menu.
 */
const open = (data: object, target: PartData | null = null) => session.logics.shortcut.getMenu(data, target)!;
const names = (data: object, target?: PartData): string[] => open(data, target).menu.map(({ name }) => name);

/** Chooses an entry, or one of a list, and checks that one step back undoes it all. */
function choose(data: object, target: PartData | null, ...path: [string, string?]): void {
  const before = planValues();
  const menu = open(data, target);
  let entry: MenuEntry | object = menu.menu.find(({ name }) => name === path[0])!;
  // Entries of a submenu are matched by the start of their name, so a caller may give just the
  // beginning. The handler then receives the text given in path together with the entry found
  // here.
  if (path[1]) entry = (entry as MenuEntry).sub!.children.find(({ name }) => name.startsWith(path[1]!))!;
  menu.onClick(path.at(-1)!, entry);
  // Taken before the undo, since redo has to lead back to exactly this state. If an entry recorded
  // two steps in the history, a single undo would not reach the earlier values and the check would
  // fail.
  const after = planValues();
  session.presenter.undo();
  expect(planValues()).toEqual(before);
  session.presenter.redo();
  expect(planValues()).toEqual(after);
}

describe('a frame', () => {
  let frame: PartFrameData;
  beforeEach(() => (frame = addFirstFrame()));
  // A function, because frame is assigned only in beforeEach. It reads the first bar afresh on
  // each call.
  const bar = (): PartData => childrenOf(frame, PartCode.SECTION_FRAME)[0]!;

  test('offers more on one of its bars', () => {
    expect(names(frame)).toEqual(['主框', '删除', '颜色', '切换', '取消']);
    expect(names(frame, bar())).toEqual(['主框', '删除', '构件删除', '颜色', '立面弧', '切换', '取消']);
  });

  test('loses one bar, whose neighbours then end on nothing, but none that shares its side', () => {
    // Held from before the deletion, so that slice(1) is the expected rest once the first bar has
    // gone.
    const bars = childrenOf(frame, PartCode.SECTION_FRAME);
    choose(frame, bar(), '构件删除');
    expect(childrenOf(frame, PartCode.SECTION_FRAME)).toEqual(bars.slice(1));
    // The handler is called directly here because the deletion is refused. With no new step in the
    // history, the undo inside choose would take back the earlier deletion instead.
    const { menu, onClick } = open(frame, bars.at(-1));
    onClick(
      '构件删除',
      menu.find(({ name }) => name === '构件删除')!,
    );
    expect(childrenOf(frame, PartCode.SECTION_FRAME)).toEqual(bars.slice(1));
    expect(session.prompts).toEqual(['该侧的框构件多于1个，删除失败！']);
  });

  test('is brought in line with its neighbour', () => {
    const beside = addBeside(frame, DockUtil.RIGHT);
    run(new CornerAddCommand(cornerScheme('90°转角'), beside, DockUtil.RIGHT));
    const list = open(beside).menu[0]!;
    expect(list.sub!.children.map(({ name }) => name)).toEqual([`${frame.bale}-上对齐`, `${frame.bale}-下对齐`]);
    // Shifts the whole outline by 100 so that the tops differ. Otherwise the alignment would have
    // nothing to do and the comparison of the tops would prove nothing.
    for (const vertex of beside.area!.vertexes) vertex.y += 100;
    choose(beside, null, '对齐', `${frame.bale}-上对齐`);
    expect(beside.area!.bounds.top).toBe(frame.area!.bounds.top);
  });

  test('becomes the main one, with the casing', () => {
    const beside = addBeside(frame, DockUtil.RIGHT);
    // Read before the choice, because the casing moves from one frame to the other and
    // frame.bordure is null afterwards.
    const { bordure } = frame;
    choose(beside, null, '主框');
    expect([plan.mainFrame, plan.isSettedMain, plan.setMainCount]).toEqual([beside, true, 1]);
    expect([beside.bordure, frame.bordure]).toEqual([bordure, null]);
    // The redo at the end of choose left the new main frame in place, so this undo takes back the
    // choice itself, including the flag and the count.
    session.presenter.undo();
    expect([plan.mainFrame, plan.isSettedMain, plan.setMainCount]).toEqual([frame, false, 0]);
  });
});

describe('in an opening', () => {
  test('a sash and its glass', () => {
    const { area } = addFirstFrame();
    const leaf = addLeaf(area!, '左内开');
    expect(names(leaf)).toEqual([
      '扇中横',
      '扇均分优化',
      '玻纱',
      '删除',
      '颜色',
      '五金',
      '五金高度归中',
      '立面弧',
      '主框',
    ]);
    // The parts are nested: the leaf holds the fan and the fan holds the glass. The fan is the
    // target below, yet the flag that changes is on its glass.
    const [fan] = childrenOf(leaf, PartCode.FAN);
    const [glass] = childrenOf(fan!, PartCode.GLASS);
    expect(names(leaf, glass)).toContain('玻璃打孔');
    choose(leaf, fan!, '玻璃取消', '单块取消');
    expect(glass!.cancle).toBe(true);
    choose(leaf, fan!, '玻璃取消', '全部恢复');
    expect(glass!.cancle).toBe(false);
    // With no target the entry applies to the leaf as a whole, so no leaf is left in the plan.
    choose(leaf, null, '删除');
    expect(plan.partsOf(PartCode.LEAF)).toEqual([]);
  });

  test('a mullion', () => {
    const { area } = addFirstFrame();
    const stick = addMullion(area!, upright(area!, 800));
    const [bar] = childrenOf(stick, PartCode.SECTION_STICK);
    expect(names(stick, bar)).toEqual(expect.arrayContaining(['基线', '删除']));
    // The target is the bar, but the mullion it belongs to disappears from the plan with it.
    choose(stick, bar!, '删除');
    expect(plan.partsOf(PartCode.STICK)).toEqual([]);
  });
});

test('what is selected alone can be deleted, by any of its bars', () => {
  const { area } = addFirstFrame();
  const stick = addMullion(area!, upright(area!, 800));
  const { logics } = session;
  session.config.permission = true;
  logics.select.select(false, plan.frameWall);
  logics.part.partdeldata(); // the sill stays
  // The child bar is selected, not the mullion. The deletion has to find its way up to the mullion
  // and leave the frame standing.
  logics.select.select(false, stick.children![0]);
  logics.part.partdeldata();
  expect([plan.partsOf(PartCode.STICK), plan.frames.length]).toEqual([[], 1]);
});

test('names of glass are hidden all at once, and nothing is offered for a place', () => {
  const { area } = addFirstFrame();
  addLeaf(area!, '左内开');
  const [label] = plan.glassTexts.toArray();
  choose(label!, null, '隐藏全部');
  // The redo in choose has hidden the label again, which is why the menu read next offers only
  // ways to show it.
  expect(label!.visible).toBe(false);
  expect(names(label!)).toEqual(['显示', '显示全部']);
  // An edge of the area has no menu at all. The null passes through open, whose assertion has no
  // effect at run time.
  expect(open(area!.edges[0]!)).toBeNull();
});

test('the bar of a size says how it is changed, where it can be', () => {
  const { area, rulerHLv2, rulerVLv2 } = addFirstFrame();
  const leaf = addLeaf(area!, '左内开');
  session.config.permission = true;
  // The hints come in the order of the rulers, so the first two expected texts belong to the
  // frame's own width and height rulers.
  const hints = [rulerHLv2, rulerVLv2, plan.rulerH, leaf.rulerOffsetFanBottom].map((ruler) => open(ruler).hint);
  expect(hints).toEqual(['双击修改尺寸', '双击修改尺寸', '', '']);
});

test('a click beside the place of the menu closes it, and one beyond the window has no place', () => {
  // Fixes the window at 1280 by 800, on which the position expected at the end depends.
  vi.stubGlobal('innerWidth', 1280);
  vi.stubGlobal('innerHeight', 800);
  const shown: boolean[] = [];
  const panel = {
    x: 0,
    y: 0,
    width: 400,
    height: 48,
    // Writes the position back into the same object, so the test can read where the panel was put.
    setPosition: (x: number, y: number) => void Object.assign(panel, { x, y }),
    setVisible: (show: boolean) => void shown.push(show),
  };
  session.views.setPanel('shortcut', mockPanel<'shortcut'>(panel));
  const { shortcut } = session.logics;
  const click = (x: number, y: number): boolean => {
    shortcut.hideMenu({ global: { x, y } });
    // Returns the last recorded state, which may stem from an earlier call if this click did not
    // touch the visibility.
    return shown.at(-1)!;
  };
  ReferRegistry.stagePoisiton = { x: 500, y: 300 };
  shortcut.displayMenu(true, addFirstFrame());
  // The click that closes the menu comes last, as a hidden panel would spoil the ones before.
  // Horizontally the limit lies between 589 and 591, and 29 to the left of and above the place is
  // still near enough.
  expect([click(500, 300), click(471, 271), click(589, 509), click(591, 300)]).toEqual([true, true, true, false]);
  ReferRegistry.stagePoisiton = { x: 1000, y: 790 };
  shortcut.displayMenu(true, plan.frames[0]!);
  shortcut.checkBorder();
  // The panel is pushed back until 10 pixels remain to each border: 1280 - 400 - 10 = 870 and 800
  // - 48 - 10 = 742.
  expect([panel.x, panel.y]).toEqual([870, 742]);
});
