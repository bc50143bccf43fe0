import { Application, type WebGLRenderer } from 'pixi.js';
import { expect, test } from 'vitest';
import { CTLabel } from '@edit/views/canvas/CTLabel';
import { retypeInPlace } from '@edit/views/canvas/retypeInPlace';
import { openCanvas } from '@tests/fixtures/canvas';
import { drawParts } from '@tests/fixtures/sampleWindows';

/** More than a sheet holds, in all sizes. */
const COUNT = 600;

/** Labels that change again and again, as they come out in the end. */
async function drawLabels(prepare: (renderer: WebGLRenderer) => void): Promise<Uint8ClampedArray> {
  const app = new Application();
  await app.init({ width: 1200, height: 900, preference: 'webgl', autoStart: false });
  prepare(app.renderer as WebGLRenderer);
  const labels = Array.from({ length: COUNT }, (_, i) => {
    const label = app.stage.addChild(new CTLabel());
    label.position.set(20 + 40 * (i % 29), 40 * Math.floor(i / 29));
    label.angle = 90 * (i % 2);
    label.size = 10 + (i % 7) * (i % 50 ? 1 : 40);
    return label;
  });
  for (const step of [1, 7, 3]) {
    labels.forEach((label, i) => (label.text = i % step ? label.text : `${(i * step) % 997}`));
    app.render();
  }
  const { pixels } = app.renderer.extract.pixels(app.stage);
  app.destroy(false, { children: true });
  return pixels;
}

test('texts that share a texture look like those with one of their own', async () => {
  const alone = await drawLabels(() => {});
  const shared = await drawLabels(retypeInPlace);
  expect(shared.length).toBe(alone.length);
  expect(shared.findIndex((value, i) => value !== alone[i])).toBe(-1);
  expect(new Set(shared).size).toBeGreaterThan(2);
}, 60_000);

test('a graphics card that was lost draws all labels again', async () => {
  const { stage, settle } = await openCanvas();
  drawParts(60);
  const { app } = stage;
  await settle();
  const pixels = (): Uint8ClampedArray => app.renderer.extract.pixels(app.stage).pixels;
  const before = pixels();
  const card = (app.renderer as WebGLRenderer).gl.getExtension('WEBGL_lose_context')!;
  /** Ends after all have heard it. */
  const hears = (name: string): Promise<unknown> =>
    new Promise((resolve) => app.canvas.addEventListener(name, () => setTimeout(resolve), { once: true }));
  const lost = hears('webglcontextlost');
  card.loseContext();
  await lost;
  const restored = hears('webglcontextrestored');
  card.restoreContext();
  await restored;
  await settle();
  const after = pixels();
  expect(after.findIndex((value, i) => value !== before[i])).toBe(-1);
}, 60_000);
