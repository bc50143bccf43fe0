import { OutlineDraft } from '@edit/tools/drawing/OutlineDraft';
import { describe, expect, test } from 'vitest';

type Place = readonly [x: number, y: number];

const at = ([x, y]: Place) => ({ x, y });

function draw(...places: Place[]): OutlineDraft {
  const draft = new OutlineDraft();
  for (const place of places) draft.add(at(place));
  return draft;
}

const U: readonly Place[] = [
  [0, 0],
  [1000, 0],
  [1000, 1000],
  [0, 1000],
];

describe('corners that an outline refuses', () => {
  test.each<[string, readonly Place[], Place, string | null]>([
    ['a click on the first corner', [[0, 0]], [30, 0], ''],
    ['the second corner further on', [[0, 0]], [200, 0], null],
    ['one in line with the first side', U.slice(0, 2), [2000, 30], '点到直线的距离小于50，添加点非法！'],
    ['a side across the first one', U, [500, -300], '与其它线段相交，添加点非法！'],
    ['one beside an earlier corner', U, [960, 20], '与其它点重合，添加点非法！'],
    ['one back along the last side', U.slice(0, 3), [1000, 500], '与其它线段相交，添加点非法！'],
    ['one back along a slanting side', [...U.slice(0, 2), [1700, 333]], [1350, 166], '与其它线段相交，添加点非法！'],
    ['one beyond the start of the last side', [...U, [0, 500]], [0, 1400], '与其它线段相交，添加点非法！'],
    ['a second click', U, [0, 1000], null],
    ['one near the first corner, which closes the outline', U, [10, 10], null],
    ['one inside', U, [300, 500], null],
  ])('%s', (_name, drawn, place, refusal) => {
    expect(draw(...drawn).refuse(at(place))).toBe(refusal);
  });

  test('corners stay apart', () => {
    expect(draw(...U, [60, 1000]).points).toHaveLength(4);
  });
});

describe('the last side', () => {
  test('takes another length and angle', () => {
    const draft = draw(...U.slice(0, 3));
    expect(draft.lastSide).toEqual({ length: 1000, angle: 90 });
    expect(draft.changeLastSide(500, 90)).toBeNull();
    expect(draft.points.at(-1)).toMatchObject({ x: 1000, y: 500 });
  });

  test('stays as it is when its end can’t be there', () => {
    const draft = draw(...U);
    expect(draft.changeLastSide(1000, 0)).toBe('与其它线段相交，添加点非法！');
    expect(draft.points.at(-1)).toMatchObject({ x: 0, y: 1000 });
  });

  test('is turned by its direction when it is the only one, and is never nothing', () => {
    const draft = draw([0, 0], [1000, 0]);
    expect(draft.changeLastSide(400, -90)).toBeNull();
    expect(draft.points.at(-1)!.y).toBe(-400);
    for (const length of [0, -400]) expect(draft.changeLastSide(length, 0)).not.toBeNull();
  });
});

test('the closed outline runs clockwise from its left lower corner', () => {
  const draft = draw([1000, 0], [0, 0], [0, 800], [1000, 800]);
  expect(draft.closes({ x: 995, y: 4 }, 12)).toBe(true);
  expect(draft.shape.vertices.map(({ x, y }) => [x, y])).toEqual([
    [0, 800],
    [0, 0],
    [1000, 0],
    [1000, 800],
  ]);
});

test('the side that closes an outline crosses no other one', () => {
  const hook = draw([500, 500], [700, 700], [700, 200], [200, 200], [200, 900], [1200, 900]);
  expect(hook.refuseClosing()).toBe('与其它线段相交，添加点非法！');
  expect(draw(...U).refuseClosing()).toBeNull();
});

test('a rectangle is drawn from any of its corners, and not too thin', () => {
  const draft = draw([1, 1]);
  expect(draft.span({ x: 1000, y: 0 }, { x: 200, y: 600 })).toBe(true);
  expect(draft.shape.vertices.map(({ x, y }) => [x, y])).toEqual([
    [200, 600],
    [200, 0],
    [1000, 0],
    [1000, 600],
  ]);
  expect(draft.span({ x: 0, y: 0 }, { x: 800, y: 40 })).toBe(false);
});
