/*
 * Drives the cutting tool with real mouse clicks in an open editor. A cut that is started waits
 * for a click: the right button ends it, a click beside the design leaves it waiting, and a click
 * on the design hands the cut to the `cross` panel, which is mocked here to record its data.
 */
import type { Panels } from '@edit/framework/registries/Panels';
import { openCanvas } from '@tests/fixtures/canvas';
import { designPlan } from '@tests/fixtures/designPlan';
import { mockPanel } from '@tests/fixtures/mockPanel';
import { expect, test, vi } from 'vitest';
import { commands, page } from 'vitest/browser';
import { MODELS } from '../../../backend/demo/definitions/plans';
import { calculate } from '../calculation/layout/calculated';

test('a design is cut where it is clicked; a click beside it is none, and the other button gives up', async () => {
  const { config, logics, settle, stage, views } = await openCanvas();
  designPlan(MODELS[0]!.design);
  const plan = config.project.data!;
  calculate(plan);
  logics.select.disselect();
  logics.sketch.fitView();
  // Clicks are computed from the position of the sketch, so the view has to be at rest first.
  await settle();
  const setData = vi.fn<Panels['cross']['setData']>();
  views.setPanel('cross', mockPanel<'cross'>({ setData }));
  const canvas = document.querySelector('canvas')!;
  // The class on the canvas is the visible sign that a cut is waiting.
  const isWaiting = (): boolean => canvas.classList.contains('drawing');
  const click = (x: number, y: number, button: 'left' | 'right' = 'left') => {
    const position = stage.sketch.toGlobal({ x, y });
    return page.elementLocator(canvas).click({ button, position });
  };
  const { bounds, center } = plan.mainFrame!;
  logics.cross.cross('v');
  await expect.poll(isWaiting).toBe(true);
  await click(center!.x, center!.y, 'right');
  await expect.poll(isWaiting).toBe(false);

  logics.cross.cross('h');
  await expect.poll(isWaiting).toBe(true);
  await click(bounds!.right + 300, center!.y);
  expect(isWaiting()).toBe(true);
  await commands.takePicture('body', 'cutting');
  await click(center!.x + 200, center!.y);
  await expect.poll(() => setData.mock.calls.length).toBe(1);
  // A cut started with 'h' reaches the panel with the axis 'y', and the waiting has ended.
  expect([setData.mock.calls[0]![0].axis, isWaiting()]).toEqual(['y', false]);
});
