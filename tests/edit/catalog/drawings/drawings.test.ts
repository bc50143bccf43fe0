/*
 * Checks how section drawings are read from flat number lists and how groups of member sections
 * are written back. Reading flips the y axis and writing flips it again, so a stored outline
 * survives the round trip. Groups are sorted and cleaned when their getter methods are called with
 * a section.
 */
import { expect, test } from 'vitest';
import { MarkPointData } from '@edit/catalog/drawings/MarkPointData';
import { PolygonData } from '@edit/catalog/drawings/PolygonData';
import { SectionData } from '@edit/catalog/drawings/SectionData';
import { SectionGroupData } from '@edit/catalog/drawings/SectionGroupData';
import { SectionPolygonData } from '@edit/catalog/drawings/SectionPolygonData';
import { GroupManageData } from '@edit/spare/catalog/GroupManageData';

test('a drawing is turned upside down when it is read, and back when it is written', () => {
  const section = new SectionData({
    point: [10, 20, 30],
    arcs: [0, 0, 5, 0, 1.5708],
    polylines: [{ mun: 3, vertex: [0, 0, 10, 0, 10, 20] }],
    markpoint: [1, 2, 3],
  });
  expect(section.points).toMatchObject([{ x: 10, y: -20 }]);
  expect(section.arcs).toMatchObject([{ radius: 5, endAngle: 1.5708 }]);
  expect(section.lines).toBeNull();
  expect(section.markpoints).toMatchObject([{ y: -2, direction: 1 }]);
  expect(section.absorbPoint).toHaveLength(4);
  // The vertex at y 20 is held as -20 and written as 20 again. The matcher tells 0 from -0, so a
  // flipped zero must come out as a plain 0.
  expect(section.polygons![0]!.toJSONObject()).toEqual({ mun: 3, vertex: [0, 0, 10, 0, 10, 20] });
  // Five numbers make two vertexes; the last one has no partner and is dropped.
  expect(new SectionPolygonData({ vertex: [1, 0, 2, 3, 4] }).vertexes).toMatchObject([
    { x: 1, y: 0 },
    { x: 2, y: -3 },
  ]);
  expect(new MarkPointData({ type: 3, direction: 2 }).direction).toBe(1);
  expect(new PolygonData().vertices).toEqual([]);
});

test('a combined section knows its members by their places', () => {
  const section = new SectionData({ datas: { tracksInfo: [{ id: 7, color: 'B' }, { id: '12' }], markpoint: [] } });
  expect(section.childSection!.map(({ id, oriColor }) => [id, oriColor])).toEqual([
    ['7', 'B'],
    ['12', ''],
  ]);
  expect(section).toMatchObject({ markpoints: [], points: null });
});

const GROUP = {
  baseMat: '9',
  tracksInfo: [
    { id: 12, color: 'B', x: -0.125 },
    { id: '7', color: 'A', x: 0.125 },
    { id: 9 },
    { id: '88888888888888888888' },
  ],
};

test('members are written in order, long ids without a loss', () => {
  const group = new SectionGroupData(GROUP);
  // Parsing the same data again must replace the members, since appending would give eight instead
  // of four.
  group.parse(GROUP); // a second reading doesn't double them
  group.getTracksInfo(new SectionData({ id: '9' }));
  // Ids sort as numbers, so 7 comes before 12. The 20-digit id exceeds what a number holds exactly
  // and stays a text. Halves round upwards: 0.125 becomes 0.13, but -0.125 becomes -0.12.
  expect(group.tracksInfo.map(({ id, x }) => [id, x])).toEqual([
    [7, 0.13],
    [9, 0],
    [12, -0.12],
    ['88888888888888888888', 0],
  ]);
  expect(group).toMatchObject({ baseMat: '9', refMat: '9', sapwoodType: 2 });
});

test('a group that holds nothing is not written', () => {
  const groups = new GroupManageData({ groupList: { a: GROUP, b: { tracksInfo: [{ id: '0' }] } } });
  groups.getGroupList(new SectionData());
  // Group b has just a member with id '0', which counts as none, so the whole group is dropped.
  expect(Object.keys(groups.groupList!)).toEqual(['a']);
  expect(groups.baseMat).toBe('');
});
