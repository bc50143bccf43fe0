/*
 * Plays pointer events against Drag without a canvas and logs which steps it calls, in which
 * order. The shared view stands at 500,500 and follows the way that start defines. However a drag
 * ends, the view has to be back at 500 when end runs, and only a release that leads somewhere goes
 * on to drop. Log entries carry the position of the view, so a wrong order shows up in the text.
 */
import { beforeEach, expect, test } from 'vitest';
import { ProjectData } from '@edit/document/plan/ProjectData';
import type { Panels } from '@edit/framework/registries/Panels';
import { Drag, type DragSteps, type Press } from '@edit/views/pointer/Drag';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { addFirstFrame } from '@tests/fixtures/frames';
import { usePointer } from '@tests/fixtures/usePointer';
import { openSession, type Session } from '@tests/fixtures/session';

const pointer = usePointer();
const view = { x: 500, y: 500 };
let seen: string[];
let failures: Session['failures'];
let views: Session['views'];
let config: Session['config'];
beforeEach(() => {
  ({ config, failures, views } = openSession());
  Object.assign(view, { x: 500, y: 500 });
  seen = [];
});

/** The view goes sideways, to hundreds. */
function start(press: Press, steps: DragSteps = {}): void {
  Drag.start(press, {
    views: [view],
    way: ({ x }) => ({ x: Math.round(x / 100) * 100, y: 0 }),
    show: ({ x }) => seen.push(`show ${x}`),
    end: () => seen.push(`end, view at ${view.x}`),
    drop: ({ x }) => seen.push(`drop ${x}, view at ${view.x}`),
    click: () => seen.push('click'),
    ...steps,
  });
}

test('the view follows its own way, and is back before the release changes anything', () => {
  // From 10,10 to 270,40 is 260,30, which the way rounds to 300,0; the release at 130,900 rounds
  // 120 to 100.
  start(pointer.press(10, 10));
  pointer.move(270, 40);
  expect([view.x, view.y]).toEqual([800, 500]);
  pointer.drop(130, 900);
  expect(seen).toEqual(['show 300', 'show 100', 'end, view at 500', 'drop 100, view at 500']);
  // A second release finds no drag to move the view with.
  pointer.drop(900, 10);
  expect(view.x).toBe(500);
});

// Two pixels still count as a click. Thirty are a drag, but round to 0, so it is shown and ended
// without a drop.
test.each([
  ['a click', () => pointer.release(), ['click']],
  ['a shaky click', () => pointer.drop(12, 11), ['click']],
  ['a drag that leads nowhere', () => pointer.drop(40, 10), ['show 0', 'end, view at 500']],
])('%s drops nothing', (_name, go, expected) => {
  start(pointer.press(10, 10));
  go();
  expect(seen).toEqual(expected);
});

test.each([
  ['Escape', () => pointer.key('Escape')],
  ['a second finger', () => pointer.secondFinger()],
  ['a pointer that the system takes away', () => pointer.lose()],
  ['another plan', () => (config.project.data = new ProjectData())],
  [
    'an edit of the design',
    () => {
      loadDemoCatalog();
      addFirstFrame();
    },
  ],
])('%s gives it up', (_name, giveUp) => {
  start(pointer.press(10, 10));
  pointer.move(310, 10);
  giveUp();
  // Released after the drag was given up: neither another show nor a drop may follow.
  pointer.drop(610, 10);
  expect([seen, view.x]).toEqual([['show 300', 'end, view at 500'], 500]);
});

test('a step that fails leaves nothing behind', () => {
  const failing = (): never => {
    throw new Error('no way');
  };
  start(pointer.press(10, 10), { show: failing });
  // The error from show ends the drag: the view is put back, end still runs, drop does not, and
  // one failure is reported.
  pointer.drop(310, 10);
  expect([view.x, seen, failures.splice(0).length]).toEqual([500, ['end, view at 500'], 1]);
});

test('other buttons drag nothing, nor does a second finger on the sketch', () => {
  // The third argument is the button, here the right one.
  start(pointer.press(10, 10, 2));
  pointer.drop(310, 10);
  // A pointer already counted by the scaler means that the sketch is being panned or pinched, so
  // the press gives not even a click.
  views.setPanel('scaler', { pointerCount: 1 } as Panels['scaler']);
  start(pointer.press(10, 10));
  pointer.drop(310, 10);
  expect(seen).toEqual([]);
});
