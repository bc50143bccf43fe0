/*
 * Checks the panel object that LatePanel offers before the real view has come. Until arrive() it
 * answers from fixed values, keeps calls for later and asks for the view through open; afterwards
 * calls go straight on.
 */
import { LatePanel } from '@edit/shell/LatePanel';
import { expect, test, vi } from 'vitest';

test('a panel that comes late opens as it was told to, and answers before', async () => {
  const open = vi.fn();
  const late = new LatePanel(
    { load: vi.fn(), opens: ['openView'], readies: ['prepare'], answers: { newPlan: false, isOpen: () => false } },
    open,
  );
  const panel = late.panel as Record<string, unknown> &
    Record<'isOpen' | 'prepare' | 'setData' | 'setVisible' | 'openView', (value?: unknown) => unknown>;
  // Awaiting the panel must give the panel back: an object with a then method would be taken for a
  // promise.
  expect([panel.isOpen(), panel.newPlan, await Promise.resolve(panel)]).toEqual([false, false, panel]);

  panel.setVisible(false);
  panel.setData([1]);
  panel.setData([1, 2]);
  expect(open).not.toHaveBeenCalled();
  panel.prepare();
  expect(open.mock.calls).toEqual([[false]]); // nobody waits for it
  panel.newPlan = true;
  panel.setVisible(true);
  panel.openView('corner');
  expect([open.mock.calls.length, panel.newPlan]).toEqual([3, true]);

  const log: unknown[] = [];
  const tell = (name: string) => (value: unknown) => void log.push([name, value]);
  const view = {
    newPlan: false,
    isOpen: () => true,
    setData: tell('data'),
    setVisible: tell('visible'),
    openView: tell('view'),
    prepare() {},
  };
  late.arrive(view);
  // Of the repeated setData and setVisible calls only the last is replayed.
  expect(log).toEqual([
    ['data', [1, 2]],
    ['visible', true],
    ['view', 'corner'],
  ]);
  panel.setVisible(false);
  late.arrive(view);
  // The fourth entry is the setVisible(false) just passed on; a second arrival replays nothing,
  // and newPlan set early has reached the view.
  expect([log.length, view.newPlan, panel.isOpen()]).toEqual([4, true, true]);
});
