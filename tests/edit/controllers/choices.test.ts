import { beforeEach, expect, test, vi } from 'vitest';
import { PartCode } from '@edit/codes/PartCode';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import { PriceData } from '@edit/document/plan/PriceData';
import { assign } from '@edit/framework/records/assign';
import { ProjectCreateCommand } from '@edit/workflow/ProjectCreateCommand';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { run } from '@tests/fixtures/edits';
import { addLeaf } from '@tests/fixtures/fillings';
import { addFirstFrame, frameScheme } from '@tests/fixtures/frames';
import { openSession, type Session } from '@tests/fixtures/session';
import { until } from '@tests/fixtures/until';

let session: Session;
let glass: PartGlassData;
beforeEach(() => {
  session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
  addLeaf(addFirstFrame().area!, '固定亮');
  [glass] = session.config.project.data!.partsOf(PartCode.GLASS) as [PartGlassData];
});

const chosen = (): string => glass.layers![0]!.profileID;
const choose = (): void =>
  session.logics.glass.changeGlass(glass.layers![0]!, session.config.profile.glasses.get('413')!);

test('a material is changed at once, and seen as it is: what is selected would be blue', () => {
  const { select } = session.logics;
  select.select(false, glass);
  choose();
  expect([chosen(), session.alerts, select.currSelected]).toEqual(['413', [], []]);
  session.presenter.undo();
  expect(select.currSelected).toEqual([]);
});

test('who has typed prices is asked first, once for all that is changed', () => {
  const before = chosen();
  const plan = session.config.project.data!;
  assign(plan, { price: assign(new PriceData(), { modified: true }), priceOutdated: false });
  choose();
  const [yes, no] = session.alerts[0]!.buttons;
  no!.callback!();
  expect(chosen()).toBe(before);
  yes!.callback!();
  expect([chosen(), plan.price!.modified], 'nor does the check ask').toEqual(['413', false]);
  choose();
  expect(session.alerts).toHaveLength(1);
  for (let i = 0; i < 2; i++) session.presenter.undo();
  expect([chosen(), plan.price!.modified], 'what was only tried costs no agreed price').toEqual([before, true]);
});

test('an answer that comes when another plan is open changes neither', () => {
  const before = chosen();
  vi.spyOn(session.config.project.data!, 'budgetPriceModified', 'get').mockReturnValue(true);
  choose();
  run(new ProjectCreateCommand({ number: 'CV2' }));
  session.alerts[0]!.buttons[0]!.callback!();
  expect([chosen(), session.presenter.queue.undoHistoryLength]).toEqual([before, 0]);
});

test('several choices wait for their pictures, and are one step', async () => {
  const { queue } = session.presenter;
  const steps = queue.undoHistoryLength;
  const profile = session.config.profile.glasses.get('413')!;
  const fills = glass.layers!.map(
    (layer, at) => ({ type: 'layer', layer, profile, index: at + 1, useAll: false }) as const,
  );
  session.logics.glass.changeGlassFills(fills);
  await until(() => expect(glass.layers!.map(({ profileID }) => profileID)).toEqual(fills.map(() => '413')));
  expect(queue.undoHistoryLength).toBe(steps + 1);
});

test('a new window has the outdoor colour chosen last, and who draws it reads that', () => {
  const { config, logics, prompts } = session;
  const begin = (): string[] => {
    run(new ProjectCreateCommand({ number: 'CV2' }));
    prompts.length = 0;
    logics.frame.addFrame(frameScheme('square'));
    return [...prompts];
  };
  expect(begin()).toEqual([]);
  config.scData.color.frameB = config.material.list.get('31')!;
  expect(begin()).toEqual(['室外色沿用上次的“哑光白”']);
});
