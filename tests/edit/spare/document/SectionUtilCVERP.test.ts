import { expect, test } from 'vitest';
import { SectionData } from '@edit/catalog/drawings/SectionData';
import { SectionUtilCVERP } from '@edit/spare/document/SectionUtilCVERP';

const { PI } = Math;
const marksOf = ({ markpoints }: SectionData): unknown[] => markpoints!.map(({ x, y, type }) => [x, y, type]);

// Drawings are stored with y pointing up and held with y pointing down.

test.each([
  ['at the left', 0, [5, -5], [10, -10, 2]],
  ['in the middle', 1, [0, -5], [5, -10, 2]],
])('a circle stands on its base point %s', (_place, align, center, far) => {
  const section = new SectionData({ align, circles: [10, -20, 5] });
  SectionUtilCVERP.calcAbsorbPoint(section);
  expect([section.absorbX, section.absorbY]).toEqual([
    [5, 10, 15],
    [15, 20, 25],
  ]);
  SectionUtilCVERP.resetBasePoint(section);
  expect([section.circles![0]!.x, section.circles![0]!.y]).toEqual(center);
  expect(marksOf(section)).toEqual([[0, 0, 1], far]);
});

test('marks of its own stay, and an empty drawing stays empty', () => {
  const section = new SectionData({ point: [3, 4], markpoint: [7, 8, 3] });
  SectionUtilCVERP.resetBasePoint(section);
  expect([section.points![0]!.x, section.points![0]!.y, ...marksOf(section)]).toEqual([0, 0, [7, -8, 3]]);
  const empty = new SectionData({});
  SectionUtilCVERP.resetBasePoint(empty);
  expect([SectionUtilCVERP.isEmpty(empty), empty.markpoints]).toEqual([true, null]);
});

test.each([
  ['over the top', 0.1, PI - 0.1, [-9.95, 9.95], [-10, -0.998]],
  ['through angle 0', PI * 2 - 0.1, 0.1, [9.95], [-0.998, 0.998]],
])('an arc %s', (_range, start, end, xs, ys) => {
  const section = new SectionData({ arcs: [0, 0, 10, start, end] });
  SectionUtilCVERP.calcAbsorbPoint(section);
  const rounded = (values: number[]): number[] => [...new Set(values.map((value) => Math.round(value * 1e3) / 1e3))];
  expect([rounded(section.absorbX!), rounded(section.absorbY!)]).toEqual([xs, ys]);
});

/** A quarter from the right to the top, and a line, a polyline and a point that follow its ends. */
const quarter = (): SectionData =>
  new SectionData({
    arcs: [5, 0, 10, 0, PI / 2],
    lines: [15, 0, 5, 10],
    polylines: [{ vertex: [15, 0] }],
    point: [5, 10],
  });

test.each([
  ['a turn', (section: SectionData) => SectionUtilCVERP.rotate(section, PI / 2), [(3 * PI) / 2, 0], false],
  ['a turn back', (section: SectionData) => SectionUtilCVERP.rotate(section, -5 * PI), [PI, (3 * PI) / 2], false],
  ['a mirror', (section: SectionData) => SectionUtilCVERP.flip(section, { x: -1, y: 1 }), [PI / 2, PI], true],
  ['two mirrors', (section: SectionData) => SectionUtilCVERP.flip(section, { x: -1, y: -1 }), [PI, 1.5 * PI], false],
])('after %s all parts still meet', (_change, change, angles, swapped) => {
  const section = quarter();
  change(section);
  const [arc, line, vertex, point] = [
    section.arcs![0]!,
    section.lines![0]!,
    section.polygons![0]!.vertices[0]!,
    section.points![0]!,
  ];
  expect([arc.startAngle, arc.endAngle]).toEqual(angles.map((angle) => expect.closeTo(angle, 9)));
  const ends = [arc.startAngle, arc.endAngle].map((a) => [arc.x + 10 * Math.cos(a), arc.y - 10 * Math.sin(a)]);
  if (swapped) ends.reverse();
  const near = (values: number[]): unknown[] => values.map((value) => expect.closeTo(value, 9));
  expect([line.startX, line.startY, line.endX, line.endY]).toEqual(near(ends.flat()));
  expect([vertex.x, vertex.y, point.x, point.y]).toEqual(near(ends.flat()));
});
