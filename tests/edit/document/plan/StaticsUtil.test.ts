/*
 * Checks the labels of a plan's parts: createNumber gives the next one for a letter, and
 * retrieveBelongBale finds the label of the frame that a part counts to. The numbering works on
 * the open plan, so the session is set up anew before each test.
 */
import { beforeEach, expect, test } from 'vitest';
import { StaticsUtil } from '@edit/document/plan/StaticsUtil';
import type { JsonMap } from '@edit/framework/records/VO';
import { openPlan, planSession } from '@tests/fixtures/plans';

beforeEach(() => void planSession());

test.each([
  ['a new plan', [], ['K1', 'K2', 'T1']],
  [
    'frames with a gap',
    [
      { code: 'frame', bale: 'K5' },
      { code: 'frame', bale: 'K1' },
    ],
    ['K6', 'K7', 'T1'],
  ],
  [
    'transfers and groups of mullions',
    [
      { code: 'transfer', bale: 'R2' },
      { code: 'stick', bale: 'T3', equipartitionGroup: 'R4' },
    ],
    ['R5', 'T4'],
  ],
  ['a sash that became a screen', [{ code: 'fan', type: 3, bale: 'H3' }], ['S4', 'H1']],
  ['a label without a number', [{ code: 'corner', bale: 'Z' }], ['Z1']],
])('labels go on after those of %s', (_name, parts: JsonMap[], labels) => {
  openPlan({ parts: parts.map((part, i) => ({ id: `p${i}`, ...part })) });
  // Each call moves the numbering on. The highest number in use counts, not the first gap: K5 and
  // K1 lead to K6, then K7.
  expect(labels.map((label) => StaticsUtil.createNumber(label[0]!))).toEqual(labels);
});

test('a part counts to the frame of its host', () => {
  const plan = openPlan({
    parts: [
      { id: 'frame', code: 'frame', bale: 'K2' },
      { id: 'post', code: 'corner', bale: 'Z1', belongID: 'frame' },
      { id: 'bar', code: 'section_corner', parentID: 'post' },
      { id: 'stick', code: 'stick', parentID: 'frame' },
    ],
  });
  const belongs = (id: string): string => StaticsUtil.retrieveBelongBale(plan.parts.get(id)!);
  expect([belongs('stick'), belongs('bar')]).toEqual(['K2', 'K2']);
  // The bar reached its frame through the post's belongID; with frame and link both gone, the
  // answer falls back to Q1.
  plan.parts.delete('frame');
  plan.parts.get('post')!.setProperty('belongID', undefined);
  expect(belongs('bar')).toBe('Q1');
});
