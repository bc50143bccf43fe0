import { openCanvas } from '@tests/fixtures/canvas';
import { designPlan } from '@tests/fixtures/designPlan';
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import { PLANS } from '../../../../backend/demo/definitions/plans';

test.each(PLANS.map(({ id, name, design }) => [name, id, design] as const))(
  'the drawing of a plan: %s',
  async (_name, id, design) => {
    const { logics, settle } = await openCanvas();
    designPlan(design);
    logics.select.disselect();
    logics.sketch.fitView();
    await settle();
    const canvas = page.elementLocator(document.querySelector('canvas')!);
    await expect.element(canvas).toMatchScreenshot(`plan-${id}`, {
      comparatorOptions: { allowedMismatchedPixelRatio: 0.01 },
      timeout: 9_000, // drawing without a graphics card takes its time
    });
  },
  30_000,
);
