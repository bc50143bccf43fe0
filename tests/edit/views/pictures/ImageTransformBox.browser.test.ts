/*
 * Moves, scales and turns a photo with real drags on its handles, and checks what undo,
 * deselection and deletion make of it. Each test starts with one loaded picture that is selected.
 * A selected picture hangs in the topImage layer and a deselected one in image, so view.parent
 * changes during a test. Drags are given relative to the middle of the picture, in the axes of
 * that parent.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ImageDelCommand } from '@edit/edits/pictures/ImageDelCommand';
import type { PartImageView2D } from '@edit/views/pictures/PartImageView2D';
import { type Canvas, openCanvas } from '@tests/fixtures/canvas';
import { planValues } from '@tests/fixtures/edits';
import { until } from '@tests/fixtures/until';

/** Of the photo, in mm. */
const [WIDTH, HEIGHT] = [800, 600];

let canvas: Canvas;
let plan: ProjectData;
let view: PartImageView2D;

beforeEach(async () => {
  canvas = await openCanvas();
  plan = canvas.config.project.data!;
  // Painted here, so that the size is known and the source is a data URL.
  const picture = Object.assign(document.createElement('canvas'), { width: WIDTH, height: HEIGHT });
  picture.getContext('2d')!.fillRect(0, 0, WIDTH, HEIGHT);
  canvas.logics.image.addImage(picture.toDataURL(), '2');
  view = plan.images.toArray()[0]!.view as PartImageView2D;
  // Loading takes a while: until the texture has its width and the handles have their target, a
  // drag would miss them.
  await until(() => expect([view.texture.width, canvas.views.sketch!.imageTrans.target]).toEqual([WIDTH, view]));
  await canvas.settle();
});

/** From and to places that are measured from the middle of the picture, in mm. */
async function drag(from: readonly [number, number], to: readonly [number, number]): Promise<void> {
  const path = [from, to].map(([x, y]) => {
    // Goes through the parent, so the picture's own scale and turn do not count: once it is
    // doubled, its corner is at 800,600 instead of 400,300.
    const at = view.parent!.toGlobal({ x: view.x + x, y: view.y + y });
    return [at.x, at.y] as const;
  });
  await commands.drag('canvas', path);
}

test('its area moves a picture, the corners scale and turn it; each is one step', async () => {
  const places = (): number[] => [view.x, view.y, view.scale.x, view.scale.y, view.rotation];
  const [x, y] = places() as [number, number];
  await drag([0, 0], [-200, 100]);
  // A precision of -1 allows a difference below 5 mm, as the drag ends on pixels of the screen.
  expect(view.x).toBeCloseTo(x - 200, -1);
  expect(view.y).toBeCloseTo(y + 100, -1);
  await drag([WIDTH / 2, HEIGHT / 2], [WIDTH, HEIGHT]);
  expect(view.scale.x).toBeCloseTo(2, 1);
  expect(view.scale.y).toBe(view.scale.x);
  // The doubled picture has its upper right corner at 800,-600; a quarter turn clockwise takes it
  // to 600,800.
  await drag([WIDTH, -HEIGHT], [HEIGHT, WIDTH]); // a quarter turn
  expect(view.rotation).toBeCloseTo(Math.PI / 2, 1);
  // Three drags, three steps: one undo too few or too many would show in the values below.
  for (let step = 0; step < 3; step++) canvas.presenter.undo();
  expect(places()).toEqual([x, y, 1, 1, 0]);
});

test('a click on a handle changes nothing, a press beside them lets go of the picture', async () => {
  const { imageTrans } = canvas.views.sketch!;
  const corner = [WIDTH / 2, HEIGHT / 2] as const;
  const click = vi.fn();
  canvas.stage.container.on('click', click);
  await drag(corner, corner);
  // The stage must not hear the click either, or it could be taken for one on the design.
  expect([imageTrans.target, click.mock.calls]).toEqual([view, []]);
  // Pressed 800 to the left of the middle, so 400 beyond the edge of the picture.
  await drag([-WIDTH, 0], [-WIDTH, 100]);
  expect([imageTrans.target, view.parent]).toEqual([null, canvas.views.sketch!.image]);
});

test('a photo lies behind the design once the handles are off, and comes back with the plan', () => {
  const sketch = canvas.views.sketch!;
  expect(sketch.topImage.children).toContain(view);
  sketch.imageTrans.select(null);
  expect([view.parent, view.alpha]).toEqual([sketch.image, 1]);
  const { images } = planValues().resources as { images: { imageUrl: string }[] };
  expect(images[0]!.imageUrl).toMatch(/^data:image/);
});

test('a photo that comes back with an undo lies under the same ones as before', async () => {
  const { image, imageTrans } = canvas.views.sketch!;
  canvas.logics.image.addImage(String(plan.images.toArray()[0]!.source), '2');
  const [first, second] = plan.images.toArray();
  // The second picture takes over the handles once it has loaded; only then does select(null) put
  // it into the image layer.
  await until(() => expect(imageTrans.target).toBe(second!.view));
  imageTrans.select(null);
  canvas.presenter.execute(new ImageDelCommand(first!));
  expect(image.children).toEqual([second!.view]);
  canvas.presenter.undo();
  // The first is back below the second; simply added again, it would lie on top.
  expect(image.children).toEqual([first!.view, second!.view]);
});
