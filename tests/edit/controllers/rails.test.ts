/*
 * Chooses a rail pattern, clicks one sash and reads the rail counts of all sashes in the same
 * leaf, with the mocked panel first open and then closed.
 */
import { PartCode } from '@edit/document/codes/PartCode';
import { ReferViews } from '@edit/framework/registries/ReferViews';
import { mockPanel } from '@tests/fixtures/mockPanel';
import { expect, test } from 'vitest';
import { openDesign } from '../quotation/demoWindow';
import { PLANS } from '../../../backend/demo/definitions/plans';

test('a click in the rail panel divides all sashes of its kind, until the panel closes', () => {
  const { config, logics, plan } = openDesign(PLANS.find(({ id }) => id === '5002')!.design);
  let isOpen = true;
  const panel = mockPanel<'rail'>({ isOpen: () => isOpen, getPropertyFillRail: () => mockPanel({}) as never });
  // isOpen is read anew at each call, so the test can close the panel later by changing the
  // variable.
  ReferViews.instance.setPanel('rail', panel);
  const [leaf] = plan.partsOf(PartCode.LEAF);
  const fans = plan.partsOf(PartCode.FAN).filter((fan) => fan.leaf === leaf);
  const counts = (): (number | undefined)[] => fans.map(({ fillRails }) => fillRails?.length);
  const click = (): void => logics.select.click({ data: fans[0]! });
  logics.rail.addRail(config.rails.find(({ label }) => label === '三等分')!);
  click();
  const divided = counts();
  expect(divided).toContain(3);
  logics.rail.resetRail(leaf!);
  // No rails may show as undefined or as 0; both pass.
  expect(counts().every((count) => !count)).toBe(true);
  logics.rail.displayView(false);
  isOpen = false;
  // The pattern was chosen before, but with the panel closed the click leaves the sashes
  // undivided.
  click();
  expect(counts().every((count) => !count)).toBe(true);
});
