/*
 * Checks the geometry behind two kinds of workshop drawing: the outline and labels of one face of
 * a bar, and a level section through a whole design. Labels are read back out of the finished
 * drawing's URL.
 */
import { type Face, drawFace, outlineOf } from '@edit/planview/barFaces';
import { CrossCutData } from '@edit/planview/CrossCutData';
import { drawCross } from '@edit/planview/drawCross';
import { expect, test } from 'vitest';
import { openDesign } from '../quotation/demoWindow';

const MITRED = { height: 1000, length: 60, width: 50, lapA: '45A', lapB: '45B' };
const textsOf = (url: string): string[] =>
  [...decodeURIComponent(url).matchAll(/>([^<>]+)<\/text>/g)].map(([, text]) => text!);

// `height` runs along the bar, `length` and `width` are its cross-section. A mitre across the
// depth of 60 takes 60 off an end: B loses it on its first edge (60 to 1000 - 60 = 940), D on its
// second, C along both (880), A not at all.
test.each([
  ['A', [0, 1000, 1000, 0], 50],
  ['B', [60, 940, 1000, 0], 60],
  ['C', [0, 880, 880, 0], 50],
  ['D', [0, 1000, 940, 60], 60],
] as const)('face %s of a bar with mitred ends', (face, xs, depth) => {
  const outline = outlineOf(MITRED, face);
  expect([outline.map(({ x }) => x), outline[2]!.y]).toEqual([xs, depth]);
});

test('the lock is marked on the last face only', () => {
  const sizes = (face: Face) => textsOf(drawFace(MITRED, face, 'holes').toURL());
  expect(sizes('D')).toEqual(['1000.0', '900.0', '19.0']);
  expect(sizes('A')).toEqual(['1000.0']);
});

test('a level cut through a window: frame, mullion, frame, with what lies between them', () => {
  const { plan } = openDesign();
  const { center } = plan.mainFrame!;
  const cut = new CrossCutData(plan, 'y', center!.y);
  const left = plan.mainFrame!.bounds!.left;
  // Several parts can be cut at one place, so the set keeps each distance once.
  expect([...new Set(cut.crosses.map(({ place }) => place - left))].sort((a, b) => a - b)).toEqual([0, 600, 1500]);
  expect(textsOf(drawCross(cut).toURL())).toEqual(['600', '900', '水平剖面']);
  expect(new CrossCutData(plan, 'y', 0).crosses).toEqual([]);
});
