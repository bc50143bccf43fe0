import { PartCode } from '@edit/document/codes/PartCode';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { designPlan } from '@tests/fixtures/designPlan';
import { addBeside, addFirstFrame } from '@tests/fixtures/frames';
import { openSession } from '@tests/fixtures/session';
import { DockUtil } from '@edit/structure/DockUtil';
import { expect, test } from 'vitest';
import { PLANS } from '../../../backend/demo/definitions/plans';

test('parts are numbered from left to right, and the main frame is the first', () => {
  const { config, logics } = openSession();
  loadDemoCatalog();
  const main = addFirstFrame();
  const left = addBeside(main, DockUtil.LEFT);
  const further = addBeside(left, DockUtil.LEFT);
  for (const frame of [main, left, further]) frame.bale = 'K9';
  logics.bale.autoSortBales();
  expect([main, left, further].map(({ bale }) => bale)).toEqual(['K1', 'K3', 'K2']);
  expect(config.project.data!.frames).toHaveLength(3);
});

test('fixed lights share one count with panes that do not open', () => {
  const { config, logics } = openSession();
  loadDemoCatalog();
  designPlan(PLANS.find(({ id }) => id === '5008')!.design);
  logics.bale.autoSortBales();
  const fans = config.project.data!.partsOf(PartCode.FAN);
  expect(fans.map(({ bale }) => bale).sort()).toEqual(['G1', 'G2', 'H1', 'H2']);
});
