/*
 * Checks which lines cross a rectangle, who owns them, and how an owner's lines are removed. A
 * crossing has to enter the interior. Asking with an owner leaves that owner's lines out.
 */
import { expect, test } from 'vitest';
import { LineIndex } from '@edit/geometry/plane/LineIndex';
import { Rectangle } from '@edit/geometry/plane/Rectangle';

const OWNER = 7;

test.each<[string, [x1: number, y1: number, x2: number, y2: number], boolean]>([
  ['through it', [950, -500, 1150, 600], true],
  ['into it', [1050, 50, 1050, 5000], true],
  ['past a corner, though their boxes overlap', [900, 50, 1050, -100], false],
  ['along its border', [1000, -1000, 1000, 1000], false],
  ['on a level with it', [0, 50, 900, 50], false],
  ['across the whole plane', [-1e7, 40, 1e7, 60], true],
])('a line that runs %s', (_where, line, crosses) => {
  const lines = new LineIndex();
  lines.add(...line, OWNER);
  // The box covers x 1000 to 1100 and y 0 to 100. The corner case runs along x + y = 950, short of
  // the corner at 1000.
  const box = new Rectangle(1000, 0, 100, 100);
  expect([lines.crosses(box), lines.crosses(box, OWNER)]).toEqual([crosses, false]);
  lines.leave(OWNER);
  expect(lines.crosses(box)).toBe(false);
});
