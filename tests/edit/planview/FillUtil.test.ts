/*
 * Checks the drawing that `FillUtil.drawProcess` makes for the outline of a pane: when there is
 * none, which sizes and angles it carries and where holes are put. Outlines are rings of edges,
 * and the drawing is decoded to SVG and read as text.
 */
import type { LayoutEdge } from '@edit/document/graph/LayoutData';
import { FillUtil } from '@edit/planview/FillUtil';
import { expect, test } from 'vitest';

type Point = readonly [x: number, y: number];

/** An outline with straight sides. */
const outline = (...corners: Point[]): LayoutEdge[] =>
  corners.map(([sx, sz], i) => {
    // The modulo leads the last corner back to the first, which closes the ring.
    const [ex, ez] = corners[(i + 1) % corners.length]!;
    return { code: 0, sx, sz, ex, ez };
  });
const PANE = outline([0, 0], [0, 800], [1000, 800], [1000, 0]);

/**
 * Texts are sorted as strings, so '1000' comes before '800' whatever order they are drawn in.
 */
function draw(...args: Parameters<typeof FillUtil.drawProcess>): { svg: string; texts: string[] } {
  const svg = decodeURIComponent(FillUtil.drawProcess(...args) ?? '');
  return { svg, texts: [...svg.matchAll(/>([^<>]+)<\/text>/g)].map(([, text]) => text!).sort() };
}

test('a plain rectangle needs no drawing, unless its frame is bent', () => {
  expect(FillUtil.drawProcess(PANE, 'G1')).toBeNull();
  const { texts } = draw(PANE, 'G1', 500, 500, [], true);
  expect(texts).toEqual(['1000', '1000', '800', '800', '90°', '90°', '90°', '90°', 'G1']);
});

test('a slanted side has its length, and a notch the smaller angle', () => {
  // The side runs 1000 across and 300 up: √(1000² + 300²) ≈ 1044, and atan(0.3) ≈ 16.7° is added
  // to one right angle and taken from another.
  expect(draw(outline([0, 0], [0, 500], [1000, 800], [1000, 0]), '').texts).toEqual(
    expect.arrayContaining(['1044', '500', '800', '106.7°', '73.3°']),
  );
  const notch = outline([0, 0], [0, 900], [400, 900], [400, 400], [900, 400], [900, 0]);
  expect(draw(notch, '').texts.filter((text) => text === '90°')).toHaveLength(6);
});

test('an arch has its lengths, and no angle at its ends', () => {
  const arch = [...outline([0, 0], [0, 500], [1000, 500], [1000, 0])];
  arch[1] = { ...arch[1]!, code: 1, cx: 500, cz: 500, clockwise: true };
  const { texts } = draw(arch, 'H&1');
  // A half circle of radius 500: π × 500 ≈ 1570.8.
  expect(texts).toContain('L=1570.8,C=1000');
  expect(texts).toContain('H=500,R =500');
  expect(texts.filter((text) => text.endsWith('°'))).toHaveLength(2);
  expect(texts).toContain('H&amp;1');
});

test('holes stand where they are measured from, at the scale of the pane', () => {
  const hole = { type: 0, r: 80, offRealH: 150, offRealV: 200, position: '玻璃左下' };
  // The path starts at the hole's left edge, 150 - 80 = 70 from the side: x = 30 + 70 × 0.22 =
  // 45.4.
  const { svg, texts } = draw(outline([0, 0], [0, 1000], [2000, 1000], [2000, 0]), 'G1', 500, 500, [hole]);
  // A width of 2000 on 440 px: the pane begins at 30 and ends at the height of 360.
  expect(svg).toContain(`M${30 + (150 - 80) * 0.22} ${360 - 200 * 0.22}a${80 * 0.22} `);
  expect(texts).toEqual(expect.arrayContaining(['150', '200', '80']));
});
