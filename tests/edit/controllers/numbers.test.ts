/*
 * Checks how frames and panes get their numbers and where a frame's number is drawn. The first two
 * tests let autoSortBales renumber the whole plan and compare the results; the last asks
 * BaleLabels for the place of a label and tests it against the frame's outline.
 */
import { expect, test } from 'vitest';
import { PartCode } from '@edit/codes/PartCode';
import { BaleLabels, type BaleLabel } from '@edit/controllers/texts/BaleLabels';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { Polygon2DUtil } from '@edit/geometry/plane/Polygon2DUtil';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { designPlan } from '@tests/fixtures/designPlan';
import { addBeside, addFirstFrame } from '@tests/fixtures/frames';
import { openSession } from '@tests/fixtures/session';
import { PLANS } from '../../../backend/demo/definitions/plans';

test('parts are numbered from left to right, and the main frame is the first', () => {
  const { config, logics } = openSession();
  loadDemoCatalog();
  const main = addFirstFrame();
  const left = addBeside(main, DockUtil.LEFT);
  const further = addBeside(left, DockUtil.LEFT);
  // All start with the same number, so the expected ones can only come from the sorting and not
  // from the order of drawing.
  for (const frame of [main, left, further]) frame.bale = 'K9';
  logics.bale.autoSortBales();
  // From left to right the frames stand as further, left, main. The main frame takes K1
  // regardless, and the others follow from the left with K2 and K3.
  expect([main, left, further].map(({ bale }) => bale)).toEqual(['K1', 'K3', 'K2']);
  expect(config.project.data!.frames).toHaveLength(3);
});

test('fixed lights share one count with panes that do not open', () => {
  const { config, logics } = openSession();
  loadDemoCatalog();
  designPlan(PLANS.find(({ id }) => id === '5008')!.design);
  logics.bale.autoSortBales();
  const fans = config.project.data!.partsOf(PartCode.FAN);
  // Sorted because only the set of numbers matters here, not the order in which the plan lists its
  // fans.
  expect(fans.map(({ bale }) => bale).sort()).toEqual(['G1', 'G2', 'H1', 'H2']);
});

test('the number of an empty frame stands in it, also where its lower left corner is cut off', () => {
  openSession();
  loadDemoCatalog();
  const frame = addBeside(addFirstFrame(), DockUtil.BOTTOM, 'missing_tr');
  const { vertexPoints } = frame.area!;
  const { left, bottom } = frame.bounds!;
  // Makes sure that the corner really is missing from the outline. With a full rectangle the check
  // after it would say nothing about this case.
  expect(vertexPoints.some(({ x, y }) => x === left && y === bottom)).toBe(false);
  const [{ place }] = BaleLabels.ofFrame(frame) as [BaleLabel];
  // A result above zero is taken to mean that the place lies within the outline.
  expect(Polygon2DUtil.nexusPoint(frame.area!.vertexGeom, place)).toBeGreaterThan(0);
});
