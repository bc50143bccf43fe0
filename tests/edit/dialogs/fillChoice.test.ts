/*
 * Drives the model behind the fill dialog directly, with no dialog drawn, on a plan taken from the
 * demo store. Each test calls `start`, which fills the four shared variables anew, so nothing may
 * be read from them before that call. A test then hands a part to `setData`, chooses items or a
 * make-up, and lets `submit` carry the choice to the plan. The results are read from the parts of
 * the plan and from the undo history. Some changes arrive after `submit` has returned, which is
 * why several tests wait.
 */
import { expect, test, vi } from 'vitest';
import { PartCode } from '@edit/codes/PartCode';
import { FillChoice } from '@edit/dialogs/materials/FillChoice';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { FillRail } from '@edit/document/rails/FillRail';
import type { AlertContent } from '@edit/framework/registries/panels/AlertPanel';
import type { DWPresenter } from '@edit/framework/session/DWPresenter';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { designPlan } from '@tests/fixtures/designPlan';
import { mockPanel } from '@tests/fixtures/mockPanel';
import { openSession } from '@tests/fixtures/session';
import { until } from '@tests/fixtures/until';
import { PLANS } from '../../../backend/demo/definitions/plans';

let presenter: DWPresenter;
let plan: ProjectData;
let choice: FillChoice;
let alerts: AlertContent[];

/** A plan of the demo store, by what is in it. */
function start(content: string): void {
  // The plan is taken from the session before the design is drawn into it, and the tests look up
  // their parts in that same object.
  const session = openSession();
  loadDemoCatalog();
  ({ alerts, presenter } = session);
  plan = session.config.project.data!;
  // The words are searched in the JSON text of each design, and the first match is taken. Words
  // that occur in no design make `start` throw here.
  designPlan(PLANS.find(({ design }) => JSON.stringify(design).includes(content))!.design);
  choice = new FillChoice();
  // Reads `choice` when it is called, so a refresh of the panel reaches the model of the running
  // test.
  session.views.setPanel('resFills', mockPanel<'resFills'>({ updateLayers: () => choice.updateLayers() }));
}
const steps = (): number => presenter.queue.undoHistoryLength;
/**
 * The first item of the open tab that isn't chosen yet, so choosing it is a real change. It
 * depends on the tab that is open at the time of the call.
 */
const another = () => choice.items.find((item) => item !== choice.tab!.chosen)!;

test('a pane and the processing are changed in one step; what is as it was is not sent', async () => {
  start('左内开');
  const [glass] = plan.partsOf(PartCode.GLASS);
  // Layers are counted from one here: 2 opens the tab 第二层, and the pane chosen in it is found in
  // `layers[1]` below.
  choice.setData(glass!, 2);
  expect([choice.tab!.label, choice.title]).toEqual(['第二层', '请选择玻璃']);
  const pane = another();
  choice.choose(pane);
  // The last tab is the one for processing, after those of the layers.
  choice.open(choice.tabs.length - 1);
  const technics = another();
  choice.choose(technics);
  // Read after both choices, so the difference below counts what `submit` adds: one step for pane
  // and processing together.
  const before = steps();
  choice.submit();
  await until(() => expect(glass!.technics).toBe(technics));
  expect([glass!.layers![1]!.profile, steps()]).toEqual([pane, before + 1]);

  // Opened again with what the glass has by now. Nothing differs, so `submit` must not leave an
  // empty step to undo.
  choice.setData(glass!);
  choice.submit();
  expect(steps()).toBe(before + 1);
});

test('a make-up for all openings leaves the panes of those that had it', async () => {
  start('左内开');
  const [first, other] = plan.partsOf(PartCode.GLASS);
  choice.setData(other!);
  const pane = another();
  choice.choose(pane);
  choice.submit();
  await until(() => expect(other!.layers![0]!.profile).toBe(pane));
  // By now this glass has the make-up and a pane that differs from the one it began with.
  const panes = other!.layers!.map(({ profileID }) => profileID);
  const makeUp = choice.scheme!;
  choice.setData(first!);
  // Done while `useAll` is still off, so the first glass alone leaves the make-up. Going back to
  // it below is then a change, though the other glass has it already.
  choice.changeScheme(choice.schemes.find((scheme) => scheme !== makeUp)!);
  choice.useAll = true;
  choice.changeScheme(makeUp);
  choice.submit();
  await new Promise((resolve) => setTimeout(resolve, 50)); // panes are changed once what they need has come
  expect(first!.glass).toBe(makeUp);
  expect(other!.layers!.map(({ profileID }) => profileID)).toEqual(panes);
});

test('processing is looked for by its type and a part of its name', () => {
  start('左内开');
  choice.setData(plan.partsOf(PartCode.GLASS)[0]!, -1);
  const all = choice.items;
  expect(choice.types).toContainEqual({ id: choice.type, label: '全部' }); // before the types have come, or without them
  // One letter of the second label must find that item and leave out at least one other.
  choice.keyword = all[1]!.label.slice(0, 1);
  expect(choice.items).toContain(all[1]);
  expect(choice.items.length).toBeLessThan(all.length);
  // The keyword is emptied as well, so that the unknown type alone accounts for the empty list.
  Object.assign(choice, { keyword: '', type: 'none of them' });
  expect(choice.items).toEqual([]);
});

test('another make-up counts at once, and brings its own panes', () => {
  start('左内开');
  const [glass] = plan.partsOf(PartCode.GLASS);
  choice.setData(glass!);
  // A different number of layers makes the change visible in the tabs: one for each layer and one
  // for processing, so two layers give three tabs.
  const scheme = choice.schemes.find(({ numLayers }) => numLayers !== glass!.numLayers)!;
  choice.changeScheme(scheme);
  expect([choice.scheme, choice.tabs.length]).toEqual([scheme, scheme.numLayers + 1]);
  expect(choice.remains, 'and who gives up the rest reads so').toContain(scheme.label);
  presenter.undo();
  expect(choice.remains).toBe('');
  expect(choice.tabs).toHaveLength(glass!.layers!.length + 1);

  // With a price that was modified by hand, the change raises an alert first. Its second button
  // gives the change up, and the choice must show the make-up of the glass again.
  vi.spyOn(plan, 'budgetPriceModified', 'get').mockReturnValue(true);
  choice.changeScheme(scheme);
  alerts.at(-1)!.buttons[1]!.callback!();
  expect(choice.scheme).toBe(glass!.glass);
  expect(choice.scheme).not.toBe(scheme);
});

test.each([
  ['四扇推拉带纱', PartCode.YARN],
  ['左内开带防盗网', PartCode.GAUZE],
] as const)('%s: the screen or mesh of one opening, and of all', (design, code) => {
  start(design);
  const parts = plan.partsOf(code);
  const [first] = parts;
  choice.setData(first!);
  const other = another();
  choice.choose(other);
  choice.submit();
  // `!at` is true at index 0 alone, so three parts would have to give true, false, false.
  expect(parts.map(({ profile }) => profile === other)).toEqual(parts.map((_part, at) => !at));
  presenter.undo();
  // `setData` isn't called again: the choice outlives the undo and now goes to all parts.
  choice.useAll = true;
  choice.submit();
  expect(parts.every(({ profile }) => profile === other)).toBe(true);
});

test('a piece of a divided fill is offered what its sash is', () => {
  start('左内开');
  const fan = plan.partsOf(PartCode.FAN).find(({ leaf }) => leaf)!;
  // Without layers one tab is left, that of processing.
  const rail = { code: 'fillRail', index: 1, fan, layers: [], technics: null, glass: null } as unknown as FillRail;
  choice.setData(rail);
  expect([choice.isGlass, choice.allLabel, choice.tabs.length]).toEqual([true, '', 1]);
  expect(choice.schemes.length).toBeGreaterThan(0);
});
