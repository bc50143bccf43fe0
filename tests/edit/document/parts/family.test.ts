/*
 * Checks how parts hang together as a tree and what passes along it: children lists, selection,
 * visibility and edge material, and the price and template that a frame takes from its catalog
 * design. Parts are entered in an empty plan that is opened before a test, except where a test
 * builds them outside the plan on purpose. Edits that have to be undone run inside Journal.record,
 * and the same expressions are then read before and after the undo. Parent and children are two
 * views of one link, so the tests look at both ends.
 */
import { beforeEach, expect, test } from 'vitest';
import { SchemeFrameData } from '@edit/catalog/schemes/SchemeFrameData';
import { TemplateUtil } from '@edit/catalog/templates/TemplateUtil';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartSectionFrameData } from '@edit/document/frames/PartSectionFrameData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { PartData } from '@edit/document/parts/PartData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { SectionUtil } from '@edit/document/parts/SectionUtil';
import { Journal } from '@edit/framework/records/Journal';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { addPart, addParts, openPlan } from './openPlan';

beforeEach(() => {
  openPlan();
});

const ids = (parts: readonly PartData[] | null): string[] | undefined => parts?.map((part) => part.id);

test('a moved part leaves its old parent and joins the new one once; undo takes it back to its place', () => {
  const [a, b, first, second] = addParts(
    { id: 'a', code: 'frame' },
    { id: 'b', code: 'frame' },
    { id: 'first', code: 'leaf', parentID: 'a' },
    { id: 'second', code: 'leaf', parentID: 'a' },
  ) as [PartFrameData, PartFrameData, PartLeafData, PartLeafData];
  const edit = Journal.record(() => {
    first.parent = b;
    // Setting the same parent again must not list the child twice.
    first.parent = b;
  });
  expect([ids(a.children), ids(b.children), first.frame]).toEqual([['second'], ['first'], b]);
  edit.undo();
  // The order counts: after the undo, first stands before second again and is not appended at the
  // end.
  expect([ids(a.children), ids(b.children), first.frame]).toEqual([['first', 'second'], [], a]);
  edit.redo();
  second.parent = null;
  expect([ids(a.children), ids(b.children)]).toEqual([[], ['first']]);
  // Clearing the parent removes the key itself, so no null is left in the stored data.
  expect(second.data).not.toHaveProperty('parentID');
});

test('a part can be taken from a parent that the plan does not have', () => {
  const leaf = addPart<PartLeafData>({ id: 'leaf', code: 'leaf', parentID: 'gone' });
  leaf.parent = null;
  expect(leaf.data).not.toHaveProperty('parentID');
});

test('a part under construction has its children before the plan knows any of them', () => {
  const leaf = PartUtil.createData({ id: 'leaf', code: 'leaf' }) as PartLeafData;
  const fan = PartUtil.createData({ id: 'fan', code: 'fan' }) as PartLeafData;
  // Neither part is registered yet, so the link has to work without a lookup in the plan.
  fan.parent = leaf;
  expect(ids(leaf.children)).toEqual(['fan']);
  // Only the leaf is registered, yet the fan enters the plan with it. Removal likewise takes the
  // fan out, while the leaf keeps it as a child, so the subtree stays complete outside the plan.
  PartUtil.registData(leaf);
  expect([ids(leaf.children), PartUtil.retrieveData('fan')]).toEqual([['fan'], fan]);
  PartUtil.removeData(leaf);
  expect([ids(leaf.children), PartUtil.retrieveData('fan')]).toEqual([['fan'], null]);
});

test('selection and visibility go down the whole tree', () => {
  const [frame, , fan] = addParts(
    { id: 'f', code: 'frame' },
    { id: 'l', code: 'leaf', parentID: 'f' },
    { id: 's', code: 'fan', parentID: 'l' },
  ) as PartData[];
  frame!.selected = true;
  frame!.visible = false;
  expect([fan!.selected, fan!.visible]).toEqual([true, false]);
});

test('a divided bar is drawn by its pieces, which take its edge material', () => {
  const bar = addPart<PartSectionFrameData>({ id: 'bar', code: 'section_frame', sapwoodID: '5' });
  addPart({ id: 'accessory', code: 'section_frame_access', parentID: 'bar' });
  // An accessory below the bar does not divide it; only a child that is itself a bar does. From
  // then on the bar is no longer outlined.
  expect([SectionUtil.breaked(bar), bar.outlined]).toEqual([false, true]);
  const piece = addPart<PartSectionFrameData>({ id: 'piece', code: 'section_frame', parentID: 'bar' });
  const sapwood = { id: '5' } as never;
  // The piece has no sapwoodID of its own, so the material expected below can only come from the
  // parent's id 5.
  DWConfig.instance.sapwood.list.set('5', sapwood);
  expect([SectionUtil.breaked(bar), bar.outlined, piece.isself, piece.sapwood]).toEqual([true, false, true, sapwood]);
});

test('what the catalog says of a part follows its design, back and forth', () => {
  const { scheme } = DWConfig.instance;
  for (const id of ['1', '2']) {
    const design = new SchemeFrameData({ id, price: Number(id) });
    // The template's mpart_id equals the frame's number, which is how the frame finds its shape in
    // the design.
    design.templates.push(TemplateUtil.createPart({ mpart_id: 'MZK', shape: `shape ${id}` }, design)!);
    scheme.frames.set(id, design);
  }
  const frame = addPart<PartFrameData>({ id: 'f', code: 'frame', number: 'MZK', schemeType: 'frame', schemeID: '1' });
  const says = (): unknown[] => [frame.price, frame.template?.shape];
  // Reading before the change matters: a value remembered from this read would show up as a stale
  // 1 after the switch to design 2.
  expect(says()).toEqual([1, 'shape 1']);
  const edit = Journal.record(() => {
    frame.scheme = scheme.frames.get('2')!;
    // Called after the new scheme is set, so that the values read next belong to it. After the
    // undo the test makes no such call, so going back has to refresh them by itself.
    frame.invalidateProductBom();
    expect(says()).toEqual([2, 'shape 2']);
  });
  edit.undo();
  expect(says()).toEqual([1, 'shape 1']);
  frame.scheme = null;
  // Without a design the price is 0 and there is no template. The scheme type stays, and only the
  // id is dropped from the data.
  expect([...says(), frame.schemeType, 'schemeID' in frame.data]).toEqual([0, undefined, 'frame', false]);
});
