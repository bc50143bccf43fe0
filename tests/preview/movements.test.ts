/*
 * Checks how a file of movements is read, played step by step and reported on the bus, and how the
 * pace of a machine is judged. Time is moved by hand: the tweens get an absolute time in
 * milliseconds and the fake timers advance beside them. A test builds a scene, starts the loading,
 * hands over the file through the captured completion and then presses. Reports of the bus are
 * collected in one list, which shows when the page may offer the next press.
 */
import { Object3D, Vector3 } from 'three';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { previewBus } from '@edit/preview/PreviewEventBus';
import { Effect } from '@edit/preview/stage/Effect';
import type { Step } from '@edit/preview/stage/PartAnimation';
import { PreviewUtil } from '@edit/preview/stage/PreviewUtil';
import { Pace } from '@edit/model3d/surfaces/Pace';
import { Tweens } from '@edit/preview/stage/Tweens';

interface Fan {
  content: string;
  openMode?: number;
  animation: Step[];
}

/**
 * Holds the completion of the latest loading, so it may be called only after init.
 */
let answer: (text?: string) => void;
const told: string[] = [];

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.spyOn(PreviewUtil, 'loadData').mockImplementation((_url, completion) => {
    answer = completion;
    return { abort: () => {} } as XMLHttpRequest;
  });
  const subscriptions = (['effect', 'animate'] as const).map((name) => previewBus.on(name, () => told.push(name)));
  // Vitest runs a function returned from beforeEach after the test, which ends the subscriptions
  // before the next test makes its own.
  return () => subscriptions.forEach((subscription) => subscription.destory());
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  // Emptied in place, because the subscriptions push into this very array.
  told.length = 0;
});

/** A scene whose parts have the given names, and what plays their movements. */
function stage(names: readonly string[], fans: readonly Fan[]) {
  const scene = new Object3D();
  const nodes = names.map((name) => Object.assign(new Object3D(), { name }));
  scene.add(...nodes);
  const tweens = new Tweens();
  const effect = new Effect(tweens);
  effect.init('a.animation', scene);
  // The mode 201 stands before the spread, so a fan that names its own mode replaces it.
  answer(JSON.stringify({ leafs: [{ fans: fans.map((fan) => ({ openMode: 201, ...fan })) }] }));
  let now = 0;
  const pass = (ms: number): void => {
    tweens.update((now += ms));
    vi.advanceTimersByTime(ms);
  };
  /** Plays one step to its end. */
  const press = (): void => {
    effect.play();
    // An update at the present moment comes first, so that the step begins now. The 3000 ms that
    // follow outlast a step of one second, and the last 150 ms cover the pause of 120 ms before
    // another press counts.
    tweens.update(now);
    pass(400);
    pass(2600);
    pass(150);
  };
  return { effect, nodes, pass, press, scene, tweens };
}

const move = (x: number, duration = 1): Step => ({ duration, offset: { x, y: 0, z: 0 } });
const placesOf = (node: Object3D, press: () => void, times: number): number[] =>
  Array.from({ length: times }, () => (press(), Math.round(node.position.x * 1000) / 1000));

// The places are those after each press. Mode 103 adds its steps up, 0 + 1 + 10 = 11, and returns
// through 1. Mode 213 goes back to 0 between its two movements, so the second one ends at 10 and
// not at 11. Mode 666 walks to the end of its steps and back again.
test.each([
  ['one movement', 201, [move(1)], [1, 0, 1]],
  ['several, and back the same way', 103, [move(1), move(10)], [1, 11, 1, 0, 1]],
  ['turned or tilted, shut in between', 213, [move(1), move(10)], [1, 0, 10, 0, 1]],
  ['a handle’s timeline', 666, [move(1), move(1), move(1)], [1, 2, 3, 2, 1, 0, 1]],
])('%s', (_what, openMode, animation, places) => {
  const { nodes, press } = stage(['a'], [{ content: 'a', openMode, animation }]);
  expect(placesOf(nodes[0]!, press, places.length)).toEqual(places);
});

test('a sash turns about its hinge, by exactly its angle, and ignores the offset beside it', () => {
  const rotate = { angle: 90, pivot: { x: 2, y: 0, z: 0 }, axis: { x: 0, y: 0, z: 1 } };
  const { nodes, press } = stage(['a'], [{ content: 'a', animation: [{ ...move(50), rotate }] }]);
  press();
  // The point (3, 0, 0) lies 1 beside the hinge at (2, 0, 0), so a quarter turn about z takes it
  // to (2, 1, 0). The node's own position has to move to (2, -2, 0) for that; had the offset of 50
  // been added, the point would be far off.
  const corner = new Vector3(3, 0, 0).applyMatrix4(
    nodes[0]!.matrixWorld.compose(nodes[0]!.position, nodes[0]!.quaternion, nodes[0]!.scale),
  );
  expect(corner.toArray().map((value) => Math.round(value * 1e6) / 1e6)).toEqual([2, 1, 0]);
  press();
  expect(nodes[0]!.position.length()).toBeLessThan(1e-9);
});

test('parts of one name take its nodes in turn; timelines play first; unknown parts are left out', () => {
  const { effect, nodes } = stage(
    ['a', 'b', 'a'],
    [
      { content: 'a-17', animation: [move(1)] },
      { content: 'gone', animation: [move(1)] },
      { content: 'a', animation: [move(2)] },
      { content: 'b', openMode: 666, animation: [move(3)] },
    ],
  );
  // These are places in the list of names. The timeline of 'b' comes first, then 'a-17' takes the
  // first 'a', as the ending after the dash does not count, and the later 'a' takes the one left.
  expect(effect.animates.map(({ view }) => nodes.indexOf(view))).toEqual([1, 0, 2]);
});

test('the next press is possible 120 ms after the last part has stopped', () => {
  const { effect, pass, tweens } = stage(
    ['a', 'b'],
    [
      { content: 'a', animation: [move(1, 0.2)] },
      { content: 'b', animation: [move(1, 1)] },
    ],
  );
  expect(told).toEqual(['effect']);
  effect.play();
  tweens.update(0);
  pass(500); // the first has stopped long ago
  pass(490);
  expect(told).toEqual(['effect']);
  // Here the tweens move on alone while the timers stand still, so the 120 ms are counted exactly
  // from the moment the longer part stops.
  tweens.update(1000);
  vi.advanceTimersByTime(119);
  expect(told).toEqual(['effect']);
  vi.advanceTimersByTime(1);
  expect(told).toEqual(['effect', 'animate']);
});

test.each([
  ['no part', []],
  ['a part without steps', [{ content: 'a', animation: [] }]],
])('%s: there is nothing to press, and a press ends at once', (_what, fans) => {
  // No 'effect' is told, yet a press still answers with 'animate', so whoever waits for the end of
  // the step is not left waiting.
  const { effect } = stage(['a'], fans);
  expect(told).toEqual([]);
  effect.play();
  expect(told).toEqual(['animate']);
});

// Beside text that is no JSON, the table has valid JSON of the wrong shape. None of it may throw,
// tell anything or leave movements behind.
test.each([undefined, '', '<html>', 'null', '[]', '{"leafs":1}'])('%s is no file of movements', (text) => {
  const effect = new Effect(new Tweens());
  effect.init('a.animation', new Object3D());
  answer(text);
  expect([told, effect.animates]).toEqual([[], []]);
});

test('a new model stops the movement of the old one, and the page hears that it has', () => {
  const { effect, nodes, pass } = stage(['a'], [{ content: 'a', animation: [move(1)] }]);
  effect.play();
  // The second file is never answered, so the 'animate' expected below comes from stopping the old
  // movement and not from the new model.
  effect.init('b.animation', new Object3D());
  pass(5000);
  expect(nodes[0]!.position.x).toBe(0);
  expect(told).toEqual(['effect', 'animate']);
});

test.each([
  ['a quick machine draws all details', 16, 16, true],
  ['one that is a little slower with them goes on', 16, 27, true],
  ['one that stutters with them gives them up for good', 16, 45, false],
  ['a slow one never begins', 33, 33, false],
])('%s', (_what, plain, detailed, isQuick) => {
  const pace = new Pace();
  let [now, quick, changes] = [0, false, 0];
  for (let frame = 0; frame < 300; frame++) {
    // A frame lasts 16 ms or more, depending on whether details are drawn. Frame 150 comes after a
    // gap of 5 seconds, and that single pause must not change the verdict.
    const next = pace.isQuick((now += frame === 150 ? 5000 : quick ? detailed : plain));
    if (next !== quick) changes++;
    quick = next;
  }
  expect(quick).toBe(isQuick);
  // At most on once and off once: a machine near the limit must not flicker between the two.
  expect(changes).toBeLessThanOrEqual(2);
});
