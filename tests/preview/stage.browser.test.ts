/*
 * Runs the stage in a real browser, since lost contexts, pixels and the memory of the graphics
 * card need a working WebGL canvas. Each test has its own canvas and stage, and both are cleared
 * away afterwards. Models go in directly through fitModel, or by address through setup, and
 * settings arrive over the bus. Some effects show up after the call that caused them, so those
 * tests poll for the result.
 */
import { Box3, BoxGeometry, Group, Mesh, MeshStandardMaterial, Vector3 } from 'three';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { previewBus } from '@edit/preview/PreviewEventBus';
import { PreviewStage } from '@edit/preview/stage/PreviewStage';

let stage: PreviewStage;
beforeEach(() => {
  stage = new PreviewStage(document.body.appendChild(document.createElement('canvas')));
});
afterEach(() => {
  stage.free();
  document.body.replaceChildren();
});

/** A window of the given size, as files hold it: z up, and somewhere. */
function model(...size: [number, number, number]) {
  const material = new MeshStandardMaterial();
  const parts = [0, 1].map((i) => {
    const part = new Mesh(new BoxGeometry(...size), material);
    part.name = `GFR_${i}-17`;
    // Far from the origin, so that a stage that fails to centre the model is noticed.
    part.position.set(9000, 40, 500);
    return part;
  });
  const project = new Group().add(...parts);
  return { material, root: new Group().add(project) };
}

test('every model is as large as all others, upright and in the middle', () => {
  const { root } = model(2000, 80, 1500);
  stage.fitModel(root);
  const box = new Box3().setFromObject(stage.aim!);
  // Adding 0 turns a rounded -0 into 0, because toEqual tells the two apart.
  const numbers = (vector: Vector3): number[] => vector.toArray().map((value) => Math.round(value * 1e3) / 1e3 + 0);
  // The longest side becomes 10, so 2000 is divided by 200. The height of 1500 along z becomes 7.5
  // along y, and the depth of 80 becomes 0.4.
  expect(numbers(box.getSize(new Vector3()))).toEqual([10, 7.5, 0.4]);
  expect(numbers(box.getCenter(new Vector3()))).toEqual([0, 0, 0]);
  // The part was named 'GFR_1-17'; the ending is gone once the model is on the stage.
  expect(stage.scene.getObjectByName('GFR_1')).toBeDefined();
});

test('light and surfaces can be set, for the model and the next one', async () => {
  const { material, root } = model(1, 1, 1);
  // Set before there is a model, so fitModel has to hand the value on to the material. The later
  // messages must reach the material that is already there.
  stage.setRoughness(0.7);
  stage.fitModel(root);
  expect(material).toMatchObject({ roughness: 0.7, metalness: 0.36 });
  previewBus.emit('param', 'ambient', 2);
  previewBus.emit('param', 'directional', 3);
  previewBus.emit('param', 'metalness', 0.1);
  previewBus.emit('param', 'exposure', 9);
  expect([stage.scene.getObjectByName('ambient'), stage.focusLight]).toMatchObject([
    { intensity: 2 },
    { intensity: 3 },
  ]);
  expect([material.metalness, stage.roughness, stage.metalness]).toEqual([0.1, 0.7, 0.1]);
});

test('the light comes from the viewer', async () => {
  stage.camera.position.set(3, 0, 4);
  stage.refresh();
  // The light keeps the direction of the camera at a distance of 100: (3, 0, 4) has length 5 and
  // is stretched twentyfold.
  await expect.poll(() => stage.focusLight.position.toArray().map(Math.round)).toEqual([60, 0, 80]);
});

test('a model is drawn again when the graphics card comes back', async () => {
  const { canvas, renderer } = stage;
  stage.fitModel(model(2, 1, 2).root);
  const drawn = vi.spyOn(renderer, 'render');
  const context = renderer.getContext();
  const card = context.getExtension('WEBGL_lose_context')!;
  /** Ends after all have heard it. */
  const hears = (name: string): Promise<unknown> =>
    new Promise((resolve) => canvas.addEventListener(name, () => setTimeout(resolve)));
  // The promise must exist before the context is lost, or the event could be missed. Its timeout
  // lets the other listeners of the same event finish first.
  const lost = hears('webglcontextlost');
  card.loseContext();
  await lost;
  const restored = hears('webglcontextrestored');
  // Capturing listeners on the canvas run before the ordinary ones, so the count starts afresh
  // just before the stage reacts, and earlier drawings cannot satisfy the check.
  canvas.addEventListener('webglcontextrestored', () => drawn.mockClear(), { capture: true, once: true });
  card.restoreContext();
  await restored;
  await expect.poll(() => drawn.mock.calls.length).toBeGreaterThan(0);

  // Drawn again right before reading, because the browser may empty the drawing buffer once it has
  // shown the picture.
  renderer.render(stage.scene, stage.camera);
  const pixels = new Uint8Array(4);
  // readPixels counts y from the bottom, so this point lies 30 pixels above the middle.
  const [x, y] = [canvas.width / 2, canvas.height / 2 + 30];
  context.readPixels(x, y, 1, 1, context.RGBA, context.UNSIGNED_BYTE, pixels);
  expect(pixels[3]).toBe(255); // the ground lets a tenth through
});

test('a model gives its memory back when another one is wanted', async () => {
  stage.fitModel(model(1, 1, 1).root);
  const { memory } = stage.renderer.info;
  await expect.poll(() => memory.geometries).toBeGreaterThanOrEqual(2);
  // `memory` is a live record of the renderer, so the number has to be copied before it changes.
  const before = memory.geometries;
  // Nothing can be loaded from this address. The old model must be gone all the same, with its
  // geometries given back.
  const isShown = await stage.setup(
    { ambient: 1, directional: 1, roughness: 1, metalness: 1 },
    'https://x.example/a.zip',
  );
  expect([isShown, stage.aim]).toEqual([false, null]);
  expect(document.querySelector('[role=alert]')!.textContent).toContain('加载失败，请刷新页面重新尝试');
  expect(stage.fineLoader.children).toEqual([]); // nothing says any more that it is on its way
  expect(memory.geometries).toBeLessThan(before);
});
