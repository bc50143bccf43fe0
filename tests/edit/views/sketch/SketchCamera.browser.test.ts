import { beforeEach, expect, test, vi } from 'vitest';
import { BitmapUtil } from '@edit/views/canvas/BitmapUtil';
import { pictureDensity } from '@edit/views/sketch/SketchCamera';
import { type Canvas, openCanvas } from '@tests/fixtures/canvas';
import { designPlan } from '@tests/fixtures/designPlan';
import { drawnLines } from '@tests/fixtures/drawnLines';
import { PLANS } from '../../../../backend/demo/definitions/plans';

let canvas: Canvas;

/** What the user sees. */
function look(): string[] {
  const { config, stage } = canvas;
  stage.app.renderer.render({ container: stage.app.stage });
  return [...drawnLines(stage.sketch).sort(), `selected ${config.select.selectedItems.length}`];
}

async function decode(source: string): Promise<[width: number, height: number]> {
  const image = Object.assign(new Image(), { src: source });
  await image.decode();
  document.body.append(image);
  return [image.width / devicePixelRatio, image.height / devicePixelRatio];
}

beforeEach(async () => {
  canvas = await openCanvas();
  designPlan(PLANS.find(({ design }) => design.post)!.design);
  canvas.logics.select.disselect();
  canvas.logics.sketch.fitView();
  await canvas.settle();
}, 30_000);

test('a picture of the plan leaves the canvas as it was', async () => {
  const { config, logics } = canvas;
  logics.select.select(false, config.project.data!.frames[0]!);
  const before = look();
  const { clip, img } = logics.sketch.screenshot()!;
  expect(look()).toEqual(before);
  const [width, height] = await decode(await img);
  expect(Math.abs(width - clip.width) + Math.abs(height - clip.height)).toBeLessThan(2);
  expect(Math.min(clip.width, clip.height)).toBeGreaterThanOrEqual(499);
});

test('so does one that fails', async () => {
  const before = look();
  const camera = vi.spyOn(BitmapUtil, 'createThumb').mockImplementation(() => {
    throw new Error('no graphics card');
  });
  await expect(canvas.logics.sketch.updateThumb(canvas.config.project.data, true)).rejects.toThrow('no graphics card');
  camera.mockRestore();
  expect(look()).toEqual(before);
});

test('one frame is pictured without the others', async () => {
  const { config, logics } = canvas;
  const { frames } = config.project.data!;
  const whole = logics.sketch.screenshot()!;
  const before = look();
  const { img, matrix } = logics.sketch.screenshotHosts([frames[0]!])!;
  expect(look()).toEqual(before);
  await decode(await img);
  await decode(await whole.img);
  const { left } = frames[0]!.bounds!;
  expect(matrix.a * left + matrix.tx).toBeGreaterThan(0);
});

test.each([
  [4000, 2000, 0.5],
  [6000, 3000, 2048 / 6000],
  [800, 600, 500 / 600],
  [20000, 1000, 0.5],
])('a design of %d x %d mm has %f pixels for a mm', (width, height, density) => {
  expect(pictureDensity(width, height, 2048, 1024)).toBeCloseTo(density, 6);
});
