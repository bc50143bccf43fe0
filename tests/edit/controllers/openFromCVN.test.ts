/*
 * Checks how openFromCVN turns an invocation into the settings in config.yun, and how the keyboard
 * controller decides whether a pressed key is its own. The tests open a session of their own, call
 * a controller directly and read the outcome from the config, the undo history or a spy. The
 * return value of press tells whether the key was taken.
 */
import { D3InvokeType } from '@edit/model3d/D3InvokeType';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { mockPanel } from '@tests/fixtures/mockPanel';
import { openSession } from '@tests/fixtures/session';
import { expect, test, vi } from 'vitest';

const { ALONE, EDIT, HOME, MAX3D, WALL } = D3InvokeType;

// toMatchObject compares only the fields named in the third column. A wall without sizes gets 2000
// three times, while a home gets the length 2000 and the width 0. A given type_id doesn't always
// survive: 3 becomes 21 under EDIT, and 7 becomes 20 under MAX3D.
test.each([
  ['a wall without sizes', { invokeType: WALL }, { length: 2000, width: 2000, height: 2000 }],
  ['a home with a customer', { invokeType: HOME, customername: '王' }, { customername: '王', length: 2000, width: 0 }],
  ['a door to edit', { invokeType: EDIT, type_id: '3', price: '9' }, { type_id: '21', gc_id: '-999', price: '9' }],
  ['an unknown type', { invokeType: MAX3D, type_id: '7' }, { type_id: '20' }],
])('%s', (_name, invocation, expected) => {
  const { config, logics } = openSession();
  loadDemoCatalog();
  logics.openDW.openFromCVN({ start: true, ...invocation });
  expect(config.yun).toMatchObject(expected);
});

test('whoever comes for a model finds the 3D view ready', () => {
  const { logics } = openSession();
  loadDemoCatalog();
  // The rejection has to be caught on the way, since vitest reports an unhandled one as an error
  // of the run.
  const prepare = vi.spyOn(logics.d3Preview, 'prepare').mockRejectedValue(new Error('offline'));
  logics.openDW.openFromCVN({ invokeType: ALONE });
  expect(prepare).toHaveBeenCalledOnce();
});

test('an arched site is designed flat', () => {
  const { config, logics } = openSession();
  loadDemoCatalog();
  const site = { arcInfo: { arcLength: 3140 } };
  // The invocation has no length of its own, so the arc length 3140 becomes the length of the flat
  // design.
  logics.openDW.openFromCVN({ invokeType: WALL, start: true, height: 2400, projectInfo: [site] });
  expect(config.yun.length).toBe(3140);
  const corners = [
    [0, 0],
    [3140, 0],
    [3140, -2400],
    [0, -2400],
  ].map(([x, y]) => ({ x, y }));
  // The outline is written into the site object that was passed in, as four edges that close: for
  // i = 3 the modulo pairs the last corner with the first.
  expect(site).toMatchObject({ outLine: corners.map((corner, i) => [corner, corners[(i + 1) % 4]]) });
});

test('keys: not while fields have the keyboard, nor when they are switched off', () => {
  const { config, logics, presenter } = openSession();
  loadDemoCatalog();
  const undo = { key: 'z', ctrlKey: true } as KeyboardEvent;
  logics.text.addTexts([{ text: 'a', x: 0, y: 0 }]);
  config.shortKeyEnabled = false;
  expect(logics.keyboard.press(undo)).toBe(false);
  config.shortKeyEnabled = true;
  expect(logics.keyboard.press({ key: 'z' } as KeyboardEvent)).toBe(false);
  // One entry is left, the added text, so neither refused key has undone anything.
  expect(presenter.queue.undoHistoryLength).toBe(1);
  expect(logics.keyboard.press(undo)).toBe(true);
  expect(config.project.data!.texts.toArray()).toEqual([]);
  logics.keyboard.addResource('wall');
  expect(logics.keyboard.listening).toBe(true);
});

test('keys: while an outline is drawn, undo takes back its last corner and nothing else happens', () => {
  const { config, logics } = openSession();
  loadDemoCatalog();
  logics.text.addTexts([{ text: 'a', x: 0, y: 0 }]);
  vi.spyOn(logics.frameFree, 'drawing', 'get').mockReturnValue(true);
  const stepBack = vi.spyOn(logics.frameFree, 'stepBack');
  const save = vi.spyOn(logics.project, 'save');
  // All three keys count as taken although only z has an effect here.
  for (const key of ['z', 'y', 's']) expect(logics.keyboard.press({ key, ctrlKey: true } as KeyboardEvent)).toBe(true);
  expect([stepBack.mock.calls.length, save.mock.calls.length]).toEqual([1, 0]);
  expect(config.project.data!.texts.toArray()).toHaveLength(1);
});

test('keys: a save among the sashes gives them back first, so that its picture is whole', () => {
  const { logics, views } = openSession();
  const did: string[] = [];
  views.rail = mockPanel<'rail'>({ isOpen: () => true, setVisible: (visible) => void did.push(`shown ${visible}`) });
  vi.spyOn(logics.project, 'save').mockImplementation(() => void did.push('saved'));
  logics.keyboard.press({ key: 's', ctrlKey: true } as KeyboardEvent);
  expect(did).toEqual(['shown false', 'saved']);
});
