/*
 * Checks that an SVG picture is exported with its place even while its texture is still loading,
 * and that a moved view is what the export then follows.
 */
import { expect, test } from 'vitest';
import { PartImageData } from '@edit/document/parts/PartImageData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { PlanExport } from '@edit/document/plan/PlanExport';
import type { JsonMap } from '@edit/framework/records/VO';
import type { PartImageView2D } from '@edit/views/pictures/PartImageView2D';
import { openCanvas } from '@tests/fixtures/canvas';

test('a drawing is shown, and saved where it lies before it was painted', async () => {
  await openCanvas();
  const source = '<svg xmlns="http://www.w3.org/2000/svg" width="40" height="30"><path d="M0 0L40 30"/></svg>';
  const matrix = { a: 2, b: 0, c: 0, d: 2, tx: 300, ty: 400 };
  const image = Object.assign(new PartImageData({ id: '1' }), { type: 'svg', source, matrix });
  const view = PartUtil.createImageView(image) as PartImageView2D;
  // Exports afresh on each call, so it shows the state of that moment.
  const place = (): unknown => {
    const list: JsonMap[] = [];
    PlanExport.collectImages(image, list);
    return list[0];
  };
  expect(place()).toMatchObject(matrix);
  view.x = 500;
  expect(place()).toMatchObject({ tx: 500 });
  // Last on purpose: the checks above have to run before the texture has its width of 40.
  await expect.poll(() => view.texture.width).toBe(40);
});
