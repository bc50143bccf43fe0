/*
 * Checks the lookups of PartUtil against a stored window plan: from an edge to its bars, from a
 * bar to its hardware, and from a part to the sash, leaf or frame that holds it. A session is set
 * up before a test runs, and the window group also opens its plan anew, because some tests there
 * change a part. Expected values are mostly ids in the order the lookup returns them, so a changed
 * order fails just like a missing part. The code and view tables at the top need no plan.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartPositionData } from '@edit/document/parts/PartPositionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { StaticsUtil } from '@edit/document/plan/StaticsUtil';
import type { JsonMap } from '@edit/framework/records/VO';
import { openPlan, planSession, storedPlan } from '@tests/fixtures/plans';

beforeEach(() => {
  planSession();
});

/**
 * Null counts as an empty list here, so an expected [] does not tell a lookup that found nothing
 * from one that returned an empty list.
 */
const ids = (parts: Iterable<{ id: string }> | null): string[] => [...(parts ?? [])].map(({ id }) => id);

// The scheme matters as much as the component: YX is a different batten in a leaf than in a
// stickFan. The last row uses a name that plain objects inherit, so a table lookup that also sees
// inherited keys would return a function instead of the fallback code.
test.each([
  ['YX', 'leaf', false, 'section_batten'],
  ['YX', 'stickFan', false, 'section_stick_fan_batten'],
  ['XYZ', 'corner', false, 'section_corner_access'],
  ['KZL', 'frame', true, 'section_frame_access'],
  ['constructor', 'leaf', false, 'section_fan_access'],
])('component %s of a %s scheme (accessory: %s) is a %s', (component, scheme, access, code) => {
  expect(PartUtil.retrieveCode(component, scheme, access)).toBe(code);
});

test('views of sashes follow their open mode; those without a symbol show the rest', () => {
  const views = [303, 217].map((mode) => PartUtil.retrieveViewable('fan', mode));
  // Mode 303 has a view of its own, 217 falls back to the plain sash view, and a code without an
  // entry falls back to the general one. Here toString plays the part that constructor plays
  // above.
  expect([...views, PartUtil.retrieveViewable('toString')]).toEqual([
    'PartFanFoldingLeftView2D',
    'PartFanView2D',
    'PartView2D',
  ]);
});

describe('in a window', () => {
  let plan: ProjectData;
  const part = <T>(id: string): T => plan.parts.get(id) as T;
  beforeEach(() => {
    plan = openPlan(storedPlan('window'));
  });

  test('parts on an edge', () => {
    const side = plan.edges.get('e-right-r')!;
    expect(ids(PartUtil.retrieveEdgeParts(side, 1))).toEqual(['p-s2', 'p-b2', 'p-handle']);
    // The frame's bar lies on every track, and on the edge that this one was cut from.
    expect(ids(PartUtil.retrieveEdgeSuperParts(side, 2))).toEqual(['p-k2', 'p-yarn']);
    const mullion = plan.edges.get('e-mull')!;
    expect(ids(PartUtil.retrieveEdgeParts(mullion))).toEqual(['p-t', 'p-ta']);
    // The stick hangs on a piece of the mullion's edge, so the lookup starts from that child edge
    // and not from the mullion edge itself.
    expect(PartUtil.retrieveStickByEdge(mullion.children!.get('e-mull-r')!)?.id).toBe('p-stick');
  });

  test('the main bar of an edge', () => {
    const main = (edge: string, track: number, options?: { superParts?: boolean; level?: number }) =>
      PartUtil.retrieveSectionMainByEdge(plan.edges.get(edge)!, track, options)?.id;
    expect(main('e-bottom', 0)).toBe('p-k3');
    // The level narrows the search: p-k3 lies on this edge but does not count as level 2, so the
    // result is undefined. With superParts and level 1, the same bar is found from e-bot-r, ahead
    // of that edge's own p-s3.
    expect(main('e-bottom', 0, { level: 2 })).toBeUndefined();
    expect(main('e-bot-r', 1)).toBe('p-s3');
    expect(main('e-bot-r', 1, { superParts: true, level: 1 })).toBe('p-k3');
  });

  test('bars by number and place, else by the side of an area', () => {
    const { children } = part<PartFanData>('p-fan-r');
    const find = (number: string, position?: string, area = plan.areas.get('a-right')!) =>
      PartUtil.retrieveSection(children!, number, position, 1, area)?.id;
    // The second search finds p-k3, which is a child of the frame and not of the sash whose
    // children are passed in; it comes from the side of the area that K_3 names. A number without
    // a place finds nothing, even though a bar numbered SZL exists.
    expect([find('SZL', 'S_2'), find('none', 'K_3'), find('SZL')]).toEqual(['p-s2', 'p-k3', undefined]);
  });

  test('hardware is bound by number, or to the main bar of its side', () => {
    const bound = (id: string) => ids(PartUtil.retrieveBindingMetalsBySection(part<PartPositionData>(id)));
    expect([bound('p-s2'), bound('p-b2'), bound('p-s1')]).toEqual([['p-handle'], [], []]);
    // Without a number the handle must still go to one bar only. Both p-s2 and p-b2 lie on its
    // edge and track, and the main bar p-s2 gets it.
    part<{ bindNumber: string }>('p-handle').bindNumber = '';
    expect([bound('p-s2'), bound('p-b2')]).toEqual([['p-handle'], []]);
    expect(PartUtil.retrieveMetalMainByFan(part('p-fan-r'))?.id).toBe('p-handle');
  });

  test('owners', () => {
    const glass = part<PartPositionData>('p-glass-r');
    expect(PartUtil.retrieveMain(glass)?.id).toBe('p-leaf-r');
    expect(PartUtil.retrieveMain(part('p-k3a'))?.id).toBe('p-frame');
    expect([PartUtil.retrieveFanByChild(glass)?.id, PartUtil.retrieveLeafByChild(part('p-stick'))]).toEqual([
      'p-fan-r',
      null,
    ]);
    expect(PartUtil.retrieveLeafByArea(plan.areas.get('a-left')!)?.id).toBe('p-leaf-l');
    expect(ids(PartUtil.retrieveGyParts())).toEqual(['p-glass-l', 'p-yarn', 'p-glass-r']);
    expect(ids(part<PartFrameData>('p-frame').children)).toEqual([
      'p-khw',
      'p-leaf-l',
      'p-leaf-r',
      'p-stick',
      'p-k0',
      'p-k1',
      'p-k2',
      'p-k3',
    ]);
  });

  test('counts and labels go on from the plan', () => {
    const frame = part<PartFrameData>('p-frame');
    expect([frame.numLeafs, frame.numLeafBrights, frame.numFanGlasses, frame.numFanYarns]).toEqual([2, 1, 1, 1]);
    // The frame's own count above includes this screen, hence 1 there and 0 here.
    expect(StaticsUtil.staticsNumFanYarns(frame, false)).toBe(0); // the screen is cancelled
    expect(['K', 'T', 'R', 'D'].map((letter) => StaticsUtil.createNumber(letter))).toEqual(['K2', 'T2', 'R2', 'D1']);
  });
});

test('sashes of a leaf by track and split', () => {
  const fan = (track: number, split: number): JsonMap => ({
    id: `${track}/${split}`,
    code: 'fan',
    parentID: 'leaf',
    track,
    split,
  });
  const parts = [
    { id: 'leaf', code: 'leaf' },
    fan(1, 1),
    fan(2, 1),
    fan(1, 2),
    { id: 'r', code: 'transfer', parentID: 'leaf' },
  ];
  const leaf = openPlan({ parts }).parts.get('leaf')!;
  // The two lookups order sashes in opposite ways, and neither keeps the order of the file. Here
  // tracks ascend and splits descend within a track; for the children below, tracks descend,
  // splits ascend, and the part that is no sash comes last.
  expect(ids(PartUtil.retrieveFansByLeaf(leaf))).toEqual(['1/2', '1/1', '2/1']);
  expect(ids(PartUtil.retrieveChildrenByLeaf(leaf))).toEqual(['2/1', '1/1', '1/2', 'r']);
});
