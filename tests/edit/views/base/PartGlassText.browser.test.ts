import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { PartGlassText } from '@edit/views/base/PartGlassText';
import { expect, test } from 'vitest';

/** Each of its characters is as wide as it is high, 70 mm. */
const text = (length: number): string => '玻'.repeat(length);

test.each([
  ['fits as it is', 5, 600, 2000, { turned: false, wraps: 0 }],
  ['is turned in a narrow pane', 12, 600, 2000, { turned: true, wraps: 0 }],
  ['is turned and wraps', 40, 600, 2000, { turned: true, wraps: 1850 }],
  ['wraps in a wide pane', 20, 1000, 1500, { turned: false, wraps: 850 }],
  ['wraps in a tiny one', 3, 120, 200, { turned: false, wraps: 60 }],
])('the name of a glass %s', (_how, length, width, height, { turned, wraps }) => {
  const label = new PartGlassText();
  label.h5bounds = new Rectangle(0, 0, width, height);
  label.draw(text(length));
  expect([label.rotation !== 0, label.txt.wordWrap]).toEqual([turned, wraps > 0]);
  if (wraps) expect(label.txt.width).toBeLessThanOrEqual(Math.max(wraps, 70) + 20);
  label.draw('短');
  expect([label.rotation, label.txt.wordWrap]).toEqual([0, false]);
});
