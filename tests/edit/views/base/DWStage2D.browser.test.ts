import { openCanvas } from '@tests/fixtures/canvas';
import { DRAWINGS } from '@tests/fixtures/drawings';
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';

const picture = async (name: string) =>
  expect.element(page.elementLocator(document.querySelector('canvas')!)).toMatchScreenshot(name, {
    comparatorOptions: { allowedMismatchedPixelRatio: 0.01 },
    timeout: 9_000, // drawing without a graphics card takes its time
  });

test.each(Object.keys(DRAWINGS) as (keyof typeof DRAWINGS)[])(
  'drawing: %s',
  async (name) => {
    const { logics, settle } = await openCanvas();
    DRAWINGS[name]();
    logics.select.disselect();
    await settle();
    await picture(name);
  },
  30_000,
);
