import { beforeEach, expect, test } from 'vitest';
import { GlassUtil } from '@edit/document/fills/GlassUtil';
import { ProfileUtil } from '@edit/catalog/materials/ProfileUtil';
import type { TemplateYarnData } from '@edit/catalog/templates/TemplateYarnData';
import type { AreaData } from '@edit/document/graph/AreaData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { GlassSchemeChangeCommand } from '@edit/edits/fills/GlassSchemeChangeCommand';
import { GlassYarnCancleCommand } from '@edit/edits/fills/GlassYarnCancleCommand';
import { YarnChangeCommand } from '@edit/edits/fills/YarnChangeCommand';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { MetalChangeCommand } from '@edit/edits/hardware/MetalChangeCommand';
import { MetalOffsetChangeCommand } from '@edit/edits/hardware/MetalOffsetChangeCommand';
import type { Scaler } from '@edit/views/pointer/Scaler';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { planValues, run } from '@tests/fixtures/edits';
import { addLeaf, addMullion, leafScheme, upright } from '@tests/fixtures/fillings';
import { addBeside, addFirstFrame } from '@tests/fixtures/frames';
import { mockPanel } from '@tests/fixtures/mockPanel';
import { openSession, type Session } from '@tests/fixtures/session';

const USUAL = '5+12A+5';
const TRIPLE = '5+6A+5+6A+5';

let session: Session;
let click: (area: AreaData) => void;
/** Three of them, in one frame. */
let openings: AreaData[];

beforeEach(() => {
  session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
  const on = (type: string, handler: (event: object) => void): void => {
    if (type === 'clickcapture') click = (data) => handler({ target: { data }, global: {}, stopPropagation() {} });
  };
  session.views.scaler = mockPanel<'scaler'>({ on, off() {} } as unknown as Partial<Scaler>);
  const { area } = addFirstFrame();
  addMullion(area!, upright(area!, 600));
  const right = area!.children![1]!;
  addMullion(right, upright(right, 600));
  openings = [...area!.children!];
});

const glassIn = (area: AreaData) => PartUtil.retrieveGlassInLeaf(PartUtil.retrieveLeafByArea(area)!)[0]!;
const labels = (): string[] =>
  openings.filter(({ hasLeafOrFan }) => hasLeafOrFan).map((area) => GlassUtil.createGlassLabel(glassIn(area)));

function chooseTriple(area: AreaData): void {
  const glass = glassIn(area);
  const triple = glass.temGlass!.optionGlasses!.find(({ numLayers }) => numLayers === 3)!;
  session.presenter.execute(new GlassSchemeChangeCommand(glass, triple));
}

function fill(area: AreaData, name: string): void {
  session.logics.leaf.addLeaf(leafScheme(name));
  click(area);
}

test('a sash that is taken out and put in again the other way around has its glass, through undo and redo', () => {
  fill(openings[0]!, '左内开');
  chooseTriple(openings[0]!);
  session.logics.leaf.delLeaf(PartUtil.retrieveLeafByArea(openings[0]!));
  fill(openings[0]!, '右内开');
  expect(labels()).toEqual([TRIPLE]);
  const after = planValues(session.config.project.data!);
  session.presenter.undo();
  session.presenter.undo();
  expect(labels()).toEqual([TRIPLE]);
  session.presenter.redo();
  session.presenter.redo();
  expect(planValues(session.config.project.data!)).toEqual(after);
  fill(openings[1]!, '右内开');
  expect(labels()).toEqual([TRIPLE, USUAL]);
});

test('a sash that follows one without glass has some', () => {
  const [area] = openings as [AreaData];
  const isCancelled = (name: string): boolean => {
    fill(area, name);
    return glassIn(area).cancle;
  };
  fill(area, '固定亮');
  run(new GlassYarnCancleCommand([glassIn(area)], true));
  expect(isCancelled('左内开'), 'which only got another design').toBe(true);
  session.logics.leaf.delLeaf(PartUtil.retrieveLeafByArea(area));
  expect(isCancelled('右内开')).toBe(false);
});

test('both sashes of a window can be taken out before they are put in again', () => {
  const both = openings.slice(0, 2);
  for (const area of both) {
    fill(area, '左内开');
    chooseTriple(area);
  }
  for (const area of both) session.logics.leaf.delLeaf(PartUtil.retrieveLeafByArea(area));
  for (const area of both) fill(area, '右内开');
  expect(labels()).toEqual([TRIPLE, TRIPLE]);
});

test('a sash that takes the place of a fixed light has nothing of one that was there before', () => {
  fill(openings[0]!, '左内开');
  chooseTriple(openings[0]!);
  session.logics.leaf.delLeaf(PartUtil.retrieveLeafByArea(openings[0]!));
  fill(openings[0]!, '固定亮');
  const glass = glassIn(openings[0]!);
  const usual = glass.temGlass!.optionGlasses!.find(({ numLayers }) => numLayers === 2)!;
  session.presenter.execute(new GlassSchemeChangeCommand(glass, usual));
  fill(openings[0]!, '右内开');
  expect(labels()).toEqual([USUAL]);
});

test('a sash that follows one of a withdrawn design has nothing of an earlier one', () => {
  const [area] = openings as [AreaData];
  const { leaf, toolBar } = session.logics;
  const leafNow = () => PartUtil.retrieveLeafByArea(area)!;
  fill(area, '左内开');
  chooseTriple(area);
  leaf.delLeaf(leafNow());
  fill(area, '左内开');
  const glass = glassIn(area);
  const usual = glass.temGlass!.optionGlasses!.find(({ numLayers }) => numLayers === 2)!;
  session.presenter.execute(new GlassSchemeChangeCommand(glass, usual));
  toolBar.deleteParts({ exist: false, frames: [], leafs: [leafNow()], sticks: [] });
  fill(area, '右内开');
  expect(labels()).toEqual([USUAL]);
});

test('who puts a sash back beside glass that was chosen meanwhile, or given up, reads what it has', () => {
  for (const area of openings) {
    fill(area, '左内开');
    chooseTriple(area);
  }
  session.logics.leaf.delLeaf(PartUtil.retrieveLeafByArea(openings[0]!));
  for (const glass of openings.slice(1).map(glassIn)) {
    const usual = glass.temGlass!.optionGlasses!.find(({ numLayers }) => numLayers === 2)!;
    session.presenter.execute(new GlassSchemeChangeCommand(glass, usual));
  }
  session.prompts.length = 0;
  fill(openings[0]!, '右内开');
  expect(session.prompts).toEqual([`新扇的玻璃为“${TRIPLE}”，其余为“${USUAL}”`]);
});

test('its screen stays, too', () => {
  fill(openings[0]!, '左内开带纱');
  const screenIn = (area: AreaData) => PartUtil.retrieveYarnInLeaf(PartUtil.retrieveLeafByArea(area)!)[0]!;
  const screen = screenIn(openings[0]!);
  const { optionYarns } = screen.template as TemplateYarnData;
  const other = optionYarns!.find(({ id }) => id !== screen.profileID)!;
  session.presenter.execute(new YarnChangeCommand(screen, other));
  session.logics.leaf.delLeaf(PartUtil.retrieveLeafByArea(openings[0]!));
  fill(openings[0]!, '左内开带纱');
  expect(screenIn(openings[0]!).profile).toBe(other);
});

test('its handle stays, as high as it was, unless it moves to a level bar', () => {
  const [area] = openings as [AreaData];
  const handle = () => PartUtil.retrieveMetalsByPart(PartUtil.retrieveLeafByArea(area)!)[0]!;
  fill(area, '左内开');
  const { id, label } = handle().temMetal!.options!.find((option) => option.id !== handle().profile!.id)!;
  run(new MetalChangeCommand([{ part: handle(), profile: ProfileUtil.retrieveMetal(id)! }]));
  run(new MetalOffsetChangeCommand(handle(), 900));
  const seen = ['右内开', '上悬外开', '左内开'].map((name) => {
    session.logics.leaf.delLeaf(PartUtil.retrieveLeafByArea(area));
    fill(area, name);
    return [handle().profile!.label, handle().offset];
  });
  expect(seen).toEqual([
    [label, 900],
    [label, 70],
    [label, 1000],
  ]);
});

test.each([
  ['beside others that all have another one by choice', [0, 1], [`新扇的玻璃为“${USUAL}”，其余为“${TRIPLE}”`]],
  ['beside two kinds', [1], []],
  ['beside the usual one', [], []],
])('who puts in a sash %s reads what glass it has, if that is needed', (_place, chosen, told) => {
  for (const area of openings.slice(0, 2)) addLeaf(area, '固定亮');
  for (const i of chosen) chooseTriple(openings[i]!);
  session.prompts.length = 0;
  fill(openings[2]!, '右内开');
  expect(session.prompts).toEqual(told);
});

test.each([
  ['a sash', (area: AreaData) => fill(area, '右内开')],
  ['fixed lights everywhere', () => session.logics.leaf.addAllLeaf(leafScheme('固定亮'))],
  ['what is missing for a check', () => session.logics.leaf.addbright()],
])('who puts %s into a frame beside one with chosen glass reads what it has', (_what, put) => {
  for (const area of openings) {
    addLeaf(area, '固定亮');
    chooseTriple(area);
  }
  const { area } = addBeside(session.config.project.data!.frames[0]!, DockUtil.RIGHT);
  addMullion(area!, upright(area!, 600));
  put(area!.children![0]!);
  expect([session.prompts.at(-1), session.alerts]).toEqual([`新扇的玻璃为“${USUAL}”，其余为“${TRIPLE}”`, []]);
});
