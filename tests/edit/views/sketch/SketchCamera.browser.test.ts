/*
 * Checks the pictures taken of a plan, of single frames and for a given place. Taking one changes
 * the sketch for a moment, so several tests compare what look() gives before and after. Others
 * replace or wrap BitmapUtil.createThumb, the point at which the sketch is ready to be pictured,
 * and read its state there. The remaining ones decode the image or use the returned matrix, which
 * turns plan coordinates into those of the picture.
 */
import { type Container, Text } from 'pixi.js';
import { beforeEach, expect, test, vi } from 'vitest';
import { PartCode } from '@edit/codes/PartCode';
import { FrameSillHeightChangeCommand } from '@edit/edits/frames/FrameSillHeightChangeCommand';
import { WallRulerVisibleChangeCommand } from '@edit/edits/rulers/WallRulerVisibleChangeCommand';
import { PartTextData } from '@edit/document/texts/PartTextData';
import { TextAddCommand } from '@edit/edits/texts/TextAddCommand';
import { TextVisibleChangeCommand } from '@edit/edits/texts/TextVisibleChangeCommand';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import { BitmapUtil } from '@edit/views/canvas/BitmapUtil';
import { pictureDensity } from '@edit/views/sketch/SketchCamera';
import type { BaleItem } from '@edit/views/texts/BaleItem';
import { type Canvas, openCanvas } from '@tests/fixtures/canvas';
import { designPlan } from '@tests/fixtures/designPlan';
import { run } from '@tests/fixtures/edits';
import { addMullion, upright } from '@tests/fixtures/fillings';
import { drawnLines } from '@tests/fixtures/pictures/drawnLines';
import { PLANS } from '../../../../backend/demo/definitions/plans';

let canvas: Canvas;

/** What the user sees. */
function look(): string[] {
  // Renders first, so that the lines describe the present state. They are sorted because their
  // order among the objects does not matter for the comparison.
  const { config, stage } = canvas;
  stage.app.renderer.render({ container: stage.app.stage });
  return [...drawnLines(stage.sketch).sort(), `selected ${config.select.selectedItems.length}`];
}

async function decode(source: string): Promise<[width: number, height: number]> {
  const image = Object.assign(new Image(), { src: source });
  // The image has no size before it is decoded, and a broken one rejects here. The division turns
  // its pixels into those of the page, the unit of clip.
  await image.decode();
  document.body.append(image);
  return [image.width / devicePixelRatio, image.height / devicePixelRatio];
}

beforeEach(async () => {
  // Undoes the spies on createThumb that an earlier test has left, before a new canvas is opened.
  vi.restoreAllMocks();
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
  // Compared before the image is awaited: the sketch has to be restored as soon as screenshot()
  // returns.
  expect(look()).toEqual(before);
  const [width, height] = await decode(await img);
  // Rounding may cost a pixel or so, hence the leeway here and the 499 below.
  expect(Math.abs(width - clip.width) + Math.abs(height - clip.height)).toBeLessThan(2);
  expect(Math.min(clip.width, clip.height)).toBeGreaterThanOrEqual(499);
});

test('so does one that fails', async () => {
  const before = look();
  const camera = vi.spyOn(BitmapUtil, 'createThumb').mockImplementation(() => {
    throw new Error('no graphics card');
  });
  await expect(canvas.logics.sketch.updateThumb(canvas.config.project.data, true)).rejects.toThrow('no graphics card');
  // Restored before look(), which has to find the sketch as it was although the picture was given
  // up halfway.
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
  // The frame's left side, carried into the picture, must lie inside it with some room before it.
  // With a scale of 0.5 and a shift of -4400, a side at 9000 would be at 100.
  expect(matrix.a * left + matrix.tx).toBeGreaterThan(0);
});

/** All texts that are shown. */
const textsIn = (object: Container): string[] =>
  object.visible
    ? [...(object instanceof Text ? [object.text] : []), ...object.children.flatMap((child) => textsIn(child))]
    : [];

/** The texts on the sketch while pictures of it are taken. */
function watchPictures(): string[][] {
  const seen: string[][] = [];
  // Bound before the spy takes its place; otherwise the call below would reach the spy again
  // without end.
  const take = BitmapUtil.createThumb.bind(BitmapUtil);
  vi.spyOn(BitmapUtil, 'createThumb').mockImplementation((...picture) => {
    // Read at this moment, since what is hidden or shown for the picture alone is put back
    // afterwards. An entry stands for one picture, in the order they are taken.
    seen.push(textsIn(canvas.stage.sketch));
    return take(...picture);
  });
  return seen;
}

test('a selected mullion leaves no grip in the picture', async () => {
  const { config, logics } = canvas;
  const { area } = config.project.data!.frames[1]!;
  addMullion(area!, upright(area!, area!.bounds.left + 600));
  const take = async (): Promise<string> => logics.sketch.screenshot()!.img;
  logics.select.disselect();
  await canvas.settle();
  const plain = await take();
  logics.select.select(false, config.project.data!.partsOf(PartCode.SECTION_STICK)[0]!);
  await canvas.settle();
  // Compared as a boolean, so that a failure does not print two whole images.
  expect((await take()) === plain).toBe(true);
});

test('each frame tells how high its handle sits', () => {
  const seen = watchPictures();
  canvas.logics.sketch.screenshot();
  expect(seen[0]!.filter((text) => text === '750')).toHaveLength(2);
});

test('a picture to be looked at fits its place', async () => {
  const before = look();
  const [width, height] = await decode((await canvas.logics.sketch.pictureFor(700, 240))!);
  expect(look()).toEqual(before);
  // One pixel of leeway for rounding, and at least one direction has to be filled to more than
  // 98%: the picture neither overflows its place nor comes out needlessly small.
  expect([width <= 701, height <= 241, Math.max(width / 700, height / 240) > 0.98]).toEqual([true, true, true]);
});

test('every mullion has its number in a picture, however narrow it is', async () => {
  canvas = await openCanvas();
  const { config, logics } = canvas;
  // Set before the plan is drawn, so that the numbers belong to the drawing from the start.
  config.setting.showMullionCode = true;
  designPlan(PLANS.find(({ id }) => id === '5004')!.design);
  let shown: string[] = [];
  vi.spyOn(BitmapUtil, 'createThumb').mockImplementation(() => {
    shown = (canvas.stage.sketch.bale.children as BaleItem[]).flatMap(({ renderable, text }) =>
      renderable ? text : [],
    );
    return Promise.resolve('');
  });
  logics.sketch.screenshot();
  expect(shown).toContain('T1');
});

test('a frame by itself takes along no note that stands on another', () => {
  const { logics, config } = canvas;
  const { frames } = config.project.data!;
  // Puts a note on the centre of each of the first two frames; the frame's own text at the start
  // of the label tells them apart.
  const notes = frames.slice(0, 2).map(({ bale, bounds }) => {
    const { x, y } = RectangleUtil.getCenter(bounds!);
    return new PartTextData({ type: 'text', label: `${bale} 加限位器`, x, y });
  });
  run(new TextAddCommand(notes));
  const seen = watchPictures();
  logics.sketch.screenshotHosts([frames[0]!]);
  expect(seen[0]!.filter((text) => text.includes('限位器'))).toEqual([notes[0]!.label]);
});

test('what the user has hidden is in no picture', () => {
  const { config, logics } = canvas;
  const plan = config.project.data!;
  new FrameSillHeightChangeCommand(plan, 'sillHeight', 600).execute();
  new FrameSillHeightChangeCommand(plan, 'sillWidth', 2000).execute();
  const seen = watchPictures();
  // The first turn shows everything and gives seen[0], the second hides it and gives seen[1]. The
  // order matters for the comparison below.
  for (const visible of [true, false]) {
    logics.shortcut.partAllVisible(visible);
    for (const text of plan.cornerTexts.toArray()) new TextVisibleChangeCommand(text, visible).execute();
    new WallRulerVisibleChangeCommand(plan.frameWall.hRuler!, visible).execute();
    logics.sketch.screenshot();
  }
  // What is left are the texts lost by hiding. The set drops repeats, as a glass text can stand on
  // several panes.
  const gone = seen[0]!.filter((text) => !seen[1]!.includes(text));
  expect([...new Set(gone)].sort()).toEqual(['5+12A+5', '90°转角 - 90°', '窗台宽2000']);
});

test.each([false, true])('the picture of one frame tells the height of its sill, its own: %s', (isOwn) => {
  const { config, logics } = canvas;
  const plan = config.project.data!;
  const [, second] = plan.frames;
  // Set before the command runs, so that the sill height goes to the second frame alone; otherwise
  // it belongs to the whole plan, which gets a sill width as well.
  if (isOwn) plan.hostIDs = [second!.id];
  new FrameSillHeightChangeCommand(plan, 'sillHeight', 600).execute();
  if (!isOwn) new FrameSillHeightChangeCommand(plan, 'sillWidth', 3320).execute();
  let caption = new Rectangle();
  vi.spyOn(BitmapUtil, 'createThumb').mockImplementation(() => {
    [caption] = canvas.stage.sketch.frameWall.captions as [Rectangle];
    return Promise.resolve('');
  });
  const before = look();
  const { matrix } = logics.sketch.screenshotHosts([second!])!;
  expect(look()).toEqual(before);
  // The caption has to start inside the picture and end left of the frame, less than 200 away. For
  // a frame that starts at 9000, its right side lies between 8800 and 9000.
  expect(caption.left * matrix.a + matrix.tx).toBeGreaterThan(0);
  expect(caption.right).toBeLessThan(second!.bounds!.left);
  expect(caption.right).toBeGreaterThan(second!.bounds!.left - 200);
});

// The first size would fit at 0.512 but stays at 0.5, and the second is held to 2048 pixels
// across. The shorter side gets at least 500 pixels, even beyond those limits: 600 mm need 500 /
// 600, and 1000 mm need 0.5, which makes the last picture 10000 pixels wide.
test.each([
  [4000, 2000, 0.5],
  [6000, 3000, 2048 / 6000],
  [800, 600, 500 / 600],
  [20000, 1000, 0.5],
])('a design of %d x %d mm has %f pixels for a mm', (width, height, density) => {
  expect(pictureDensity(width, height, 2048, 1024)).toBeCloseTo(density, 6);
});
