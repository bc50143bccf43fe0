import { LeafFitUtil } from '@edit/tools/drawing/LeafFitUtil';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { addLeaf, leafScheme } from '@tests/fixtures/fillings';
import { addFirstFrame } from '@tests/fixtures/frames';
import { openSession } from '@tests/fixtures/session';
import { expect, test } from 'vitest';

test.each([
  ['左内开', '左内开带纱', 'in the way'],
  ['左内开', '左内开', 'there already'],
  ['固定亮', '左内开带纱', 'replaced'],
])('an opening with %s is filled with %s: the first one is %s', (present, chosen, outcome) => {
  openSession();
  loadDemoCatalog();
  const leaf = addLeaf(addFirstFrame().area!, present);
  const scheme = leafScheme(chosen);
  expect([LeafFitUtil.isTaken(leaf, scheme), LeafFitUtil.findArea(leaf, scheme)]).toEqual([
    outcome === 'in the way',
    outcome === 'replaced' ? leaf.area : null,
  ]);
});
