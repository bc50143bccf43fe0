/*
 * Checks when the preview drops its background photo, by showing plans one after another and
 * counting calls of clearBackground.
 */
import { expect, test, vi } from 'vitest';
import { ProjectData } from '@edit/document/plan/ProjectData';
import { openSession } from '@tests/fixtures/session';

test('a photo of the site stays with its plan, also when that was saved and opened anew', () => {
  const { d3Preview } = openSession().logics;
  vi.spyOn(d3Preview, 'load').mockReturnValue(new Promise(() => {})); // nothing is built
  const clear = vi.spyOn(d3Preview, 'clearBackground');
  const show = (id: string, plan = new ProjectData({ id })): ProjectData => {
    plan.model = { parts: [{ id: 'f' }] };
    d3Preview.preview(plan, 'high');
    return plan;
  };
  const plan = show('');
  plan.id = '7'; // it was saved
  show('7', plan);
  // Another object with the same id is still the same plan.
  show('7');
  expect(clear).not.toHaveBeenCalled();
  show('8');
  expect(clear).toHaveBeenCalledOnce();
  show('');
  show('');
  // Plans without an id count as different, so both calls clear.
  expect(clear).toHaveBeenCalledTimes(3);
});
