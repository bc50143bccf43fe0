/*
 * Checks that the plan's indexes, which find records by a linked id, agree with a plain scan of
 * the records after edits, undo and redo. Edits run through Journal.record; expectIndexes then
 * compares the lookups of parts, edges and areas, and a JSON text of the plan shows whether its
 * content is back. Later tests follow a subtree out of the plan and back in, and links between
 * records that the plan does not hold.
 */
import { beforeEach, expect, test } from 'vitest';
import { EdgeData } from '@edit/document/graph/EdgeData';
import type { SerialData } from '@edit/document/graph/SerialData';
import type { PartData } from '@edit/document/parts/PartData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { PlanIndex } from '@edit/document/plan/PlanIndex';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { Journal } from '@edit/framework/records/Journal';
import { buildPlanFile, openPlan, planSession } from '@tests/fixtures/plans';

type Child = PartData & { parent: PartData | null; children: readonly PartData[] | null; edge: EdgeData | null };

let plan: ProjectData;
beforeEach(() => {
  planSession();
  plan = openPlan(buildPlanFile(60));
});

const part = (id: string): Child => plan.parts.get(id) as Child;

/** Every lookup gives what a scan in the plan's order gives. */
function expectScan<T extends SerialData>(map: PlanIndex<T>, links: readonly string[]): void {
  for (const link of links) {
    // The ids are gathered from the records as they are now, so an id that no record links to any
    // more is not looked up. The comparison includes order, which has to be that of the plan.
    const ids = new Set(map.toArray().flatMap((record) => record.idsOf(link)));
    for (const id of ids)
      expect(map.find(link, id)).toEqual(map.toArray().filter((record) => record.idsOf(link).includes(id)));
  }
}

function expectIndexes(): void {
  expectScan(plan.parts, ['code', 'parentID', 'edgeID', 'areaID']);
  expectScan(plan.edges, ['code', 'parentID']);
  expectScan(plan.areas, ['code', 'parentID', 'vertex', 'edge']);
}

test('indexes follow edits, a failed one, undo and redo', () => {
  // Comparing text makes the order of records and keys count, not just their values.
  const state = (): string => JSON.stringify(plan.toJSONObject());
  const before = state();
  // The edits reach the indexes in different ways: removal of a subtree, a new parent, a new edge,
  // a raw property, a replaced list of edges and a new part.
  const edits = [
    () => PartUtil.removeData(part('w0-l-leaf')),
    () => (part('w0-r-fan').parent = part('w1-r-leaf')),
    () => (part('w0-k1').edge = plan.edges.get('w1-a1')!),
    () => plan.edges.get('w0-l0')!.setProperty('parentID', 'w1-a0'),
    () => (plan.areas.get('w1-a')!.edges = plan.areas.get('w0-a')!.edges),
    () => PartUtil.registData(PartUtil.createData({ id: 'new', code: 'stick', parentID: 'w1-frame', edgeID: 'w1-a0' })),
  ];
  const journals = edits.map((edit) => Journal.record(edit));
  expectIndexes();
  const after = state();
  expect(() =>
    Journal.record(() => {
      // The removal has already happened when the error is thrown, so the journal has to take it
      // back and still pass the error on.
      PartUtil.removeData(part('w1-frame'));
      throw new Error('half-way');
    }),
  ).toThrow('half-way');
  expect(state()).toBe(after);
  // Undo runs from the last edit to the first, as later edits start from what earlier ones left.
  // The list is copied because reverse changes an array in place and redo needs the original
  // order.
  for (const journal of [...journals].reverse()) journal.undo();
  expectIndexes();
  expect(state()).toBe(before);
  for (const journal of journals) journal.redo();
  expectIndexes();
  expect(state()).toBe(after);
});

test('a part taken out keeps all below it and comes back whole', () => {
  const leaf = part('w0-l-leaf');
  const whole = PartUtil.retrieveFrameByChild(leaf)!.children!.length;
  const ids = plan.parts.keys();
  PartUtil.removeData(leaf);
  // Twelve parts leave: the leaf, its one sash and the ten children of that sash.
  expect(plan.parts.length).toBe(ids.length - 12);
  expect(part('w0-frame').children).toHaveLength(whole - 1);
  expect(leaf.children).toHaveLength(1);
  PartUtil.registData(leaf);
  // Both lists are sorted, so only the presence of the ids is checked, not their place in the
  // plan.
  expect(plan.parts.keys().sort()).toEqual(ids.sort());
  expect(part('w0-l-fan').children).toHaveLength(10);
});

test('children of parts and edges outside the plan are known to their parents', () => {
  const fan = PartUtil.createData({ code: 'fan' }) as Child;
  const glass = PartUtil.createData({ code: 'glass' }) as Child;
  glass.parent = fan;
  // Repeated on purpose: the glass may appear only once among the children.
  glass.parent = fan;
  expect(fan.children).toEqual([glass]);
  fan.parent = part('w0-l-leaf');
  PartUtil.registData(fan);
  expect(part('w0-l-leaf').children).toContain(fan);
  glass.parent = null;
  // Once its last child is gone, the fan gives null and not an empty list.
  expect(fan.children).toBeNull();
  expect('parentID' in glass.toJSONObject()).toBe(false);

  const edge = new EdgeData();
  const piece = new EdgeData();
  piece.parent = edge;
  expect(edge.children!.get(piece.id)).toBe(piece);
  expect(edge.splitsSecFra).toBeNull();
});
