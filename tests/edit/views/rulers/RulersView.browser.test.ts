/*
 * Checks in a real browser how the rulers round a frame are drawn: labels that keep clear of one
 * another, presses that reach the right ruler, the size of text on the screen, what many changes
 * leave behind, and what a picture leaves out. Before a test runs, a new session, stage and frame
 * go into the shared variables, which the helpers read at the time they are called. The tests then
 * change settings or the zoom, let the ruler logic update, and measure the display objects
 * themselves.
 */
import type { Container, WebGLRenderer } from 'pixi.js';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { commands } from 'vitest/browser';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import { CornerAddCommand } from '@edit/edits/corners/CornerAddCommand';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { registerViews } from '@edit/shell/registerViews';
import type { Ruler } from '@edit/views/rulers/Ruler';
import { DWStage2D } from '@edit/views/sketch/DWStage2D';
import { BaleItem } from '@edit/views/texts/BaleItem';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { run } from '@tests/fixtures/edits';
import { addLeaf, addMullion, level, upright } from '@tests/fixtures/fillings';
import { addBeside, addFirstFrame } from '@tests/fixtures/frames';
import { openSession, type Session } from '@tests/fixtures/session';

let session: Session;
let stage: DWStage2D;
let frame: PartFrameData;

/** Two sashes under a fixed light, with narrow panes beside them, an arched frame and a post. */
beforeEach(async () => {
  session = openSession();
  registerViews();
  loadDemoCatalog();
  const canvas = document.createElement('canvas');
  // Replacing the body's children also takes the canvas of the previous test off the page.
  document.body.replaceChildren(canvas);
  stage = new DWStage2D(canvas);
  await stage.ready;
  frame = addFirstFrame();
  // Leaves an opening 500 high above one of 1500; widest() and the test with 200 changes find
  // their openings by these heights.
  addMullion(frame.area!, level(frame.area!, 500));
  // widest() is asked anew in each turn, as the mullion before has divided the opening it returned
  // then.
  for (const x of [1000, 60, 60]) addMullion(widest(), upright(widest(), x));
  for (const area of [widest(), widest()]) addLeaf(area, '左内开');
  addBeside(frame, DockUtil.RIGHT, 'arc');
  run(new CornerAddCommand(session.config.bom.data!.corners![0]!, frame, DockUtil.LEFT));
});

afterEach(() => {
  stage.scaler.pauseTween();
  stage.destroy();
});

/** The first of the largest openings below the fixed light that has no sash yet. */
function widest() {
  // The filter returns a new array, so sorting it leaves the order of the area's children alone.
  // Openings of equal width keep that order because the sort is stable.
  const open = frame.area!.children!.filter(({ bounds, parts }) => bounds.height === 1500 && !parts);
  return open.sort((a, b) => b.bounds.width - a.bounds.width)[0]!;
}

const rulers = (): readonly Ruler[] => session.views.assist!.rulers.rulers;
const painted = () => new Promise((done) => setTimeout(done, 300));

function show(zoom: number): void {
  stage.scaler.scaleTo(zoom, false);
  stage.scaler.centerTo(10000, 10000, false);
}

/** Of a text beside the rulers, without the room above and below its letters. */
function boxOf(label: Container): { left: number; top: number; right: number; bottom: number } {
  // A BaleItem is measured itself, from its pivot; for another label the first child is the text,
  // measured from its place in the label. The scale of x serves both directions, so the label has
  // to be scaled evenly and not turned.
  const text = label instanceof BaleItem ? label : label.children[0]!;
  const { left, right, top, bottom, height } = text.getLocalBounds();
  const [x, y] = text === label ? [-label.pivot.x, -label.pivot.y] : [text.x, text.y];
  const { x: scale } = label.scale;
  // Takes 15% off at the top and at the bottom. A text 20 high that starts at 0, in a label at y
  // 100 with a scale of 2, reaches from 100 + 3 * 2 = 106 to 100 + 17 * 2 = 134.
  const trim = 0.15 * height;
  return {
    left: label.x + (x + left) * scale,
    right: label.x + (x + right) * scale,
    top: label.y + (y + top + trim) * scale,
    bottom: label.y + (y + bottom - trim) * scale,
  };
}

test('no label covers another at any zoom', async () => {
  session.config.outLineData = { index: 0, left: 8600, top: 8400, width: 4200, height: 3000 };
  session.config.metalRulerMode = 2;
  session.logics.ruler.updateRulers();
  for (const zoom of [0.1, 0.15, 0.25, 1]) {
    show(zoom);
    for (const ruler of rulers()) ruler.selected = !ruler.selected; // draws them again
    const { bale, text } = session.views.sketch!;
    const others = [...text.cornerTexts.children, ...bale.children] as Container[];
    const besides = others
      .filter(({ renderable }) => renderable)
      .map((label) => ({ text: label instanceof BaleItem ? label.text : 'post', ...boxOf(label) }));
    // Without this, a sketch that shows no texts beside the rulers would pass the comparison below
    // with nothing to compare.
    expect(besides.length, `at ${zoom}`).toBeGreaterThan(2);
    const labels = rulers().map((ruler) => {
      const { x, y, width, height } = ruler.labelBox;
      return {
        text: ruler.text,
        left: ruler.x + x,
        top: ruler.y + y,
        right: ruler.x + x + width,
        bottom: ruler.y + y + height,
      };
    });
    // The slice compares a pair once and no label with itself. The comparisons are strict, so
    // boxes that merely touch, such as 0 to 10 and 10 to 20, do not count as covered.
    const covered = [...labels, ...besides].flatMap((a, i, all) =>
      all
        .slice(i + 1)
        .filter((b) => a.left < b.right && b.left < a.right && a.top < b.bottom && b.top < a.bottom)
        .map((b) => `${a.text} and ${b.text}`),
    );
    expect(covered, `at ${zoom}`).toEqual([]);
    await painted();
    await commands.takePicture('canvas', `rulers-${zoom * 100}`);
  }
});

test('who presses a label means its ruler, however close others stand', () => {
  for (const zoom of [0.1, 0.15, 0.25, 1]) {
    show(zoom);
    const shown = rulers().filter(({ hitArea, renderable, text }) => hitArea && renderable && text);
    const hits = shown.map(({ labelBox, x, y }) => {
      // The pressed points lie a tenth of the label's size inside its corners: for a label from 0
      // to 100 they are at 10 and 90. Hit areas are in the coordinates of their own ruler, hence
      // the subtraction of x and y further down.
      const [left, top] = [x + labelBox.x + labelBox.width * 0.1, y + labelBox.y + labelBox.height * 0.1];
      const [right, bottom] = [left + labelBox.width * 0.8, top + labelBox.height * 0.8];
      const corners = [[left, top], [right, top], [right, bottom], [left, bottom]] as const; // prettier-ignore
      const hit = shown.filter((each) => corners.some(([h, v]) => each.hitArea!.contains(h - each.x, v - each.y)));
      return hit.map(({ text }) => text);
    });
    // A label whose points reach a second ruler gives two texts here, and one that misses its own
    // gives none, so both fail.
    expect(hits, `at ${zoom}`).toEqual(shown.map(({ text }) => [text]));
  }
});

test('labels keep their size on the screen down to a zoom of 0.15', () => {
  const label = rulers()[0]!.layerText;
  // The size on the screen is the font size times the label's scale times the zoom. In the plan
  // the label thus grows from 16 at zoom 1 to 80 at 0.2 and about 107 at 0.15; at 0.1 it reaches
  // 112, too little to make up for the zoom, which leaves 11.2.
  for (const [zoom, size] of [
    [1, 16],
    [0.2, 16],
    [0.15, 16],
    [0.1, 11.2],
  ] as const) {
    show(zoom);
    expect(label.size * label.scale.x * zoom, `at ${zoom}`).toBeCloseTo(size, 5);
  }
});

test('200 changes leave no more behind than 20', () => {
  const { logics, config } = session;
  const stick = frame.area!.children!.find(({ bounds }) => bounds.height === 500)!;
  const count = (object: Container): number => object.children.reduce((sum, child) => sum + count(child), 1);
  const change = (times: number): number[] => {
    for (let i = 0; i < times; i++) {
      // Moves the lower edge of the upper opening to between 9500 and 9506. The new value is still
      // above 9000, so the next turn finds the same vertexes.
      for (const vertex of stick.vertexes) if (vertex.y > 9000) vertex.y = 9500 + (i % 7);
      config.reverseRuler = i % 2 === 0;
      logics.ruler.updateRulers();
      if (i % 3 === 0) logics.ruler.updateSingleRuler(frame.rulerVLv2);
      if (i % 5 === 0) logics.ruler.updateMetalRuler(frame);
      if (i % 10 === 9) stage.app.render();
    }
    // Both runs end on an odd turn that has just rendered (19 and 199), so reverseRuler is false
    // in both and the counts can be compared.
    return [count(stage.sketch), (stage.app.renderer as WebGLRenderer).texture.managedTextures.length];
  };
  const [objects, textures] = change(20) as [number, number];
  const first = rulers()[0];
  const [later, more] = change(200) as [number, number];
  expect(later).toBe(objects);
  expect(more).toBeLessThanOrEqual(textures);
  // The same object has to be there still: rulers are updated in place and not replaced.
  expect(rulers()[0]).toBe(first);
});

test('a picture shows equal heights once and nothing that is hidden; afterwards all are back', () => {
  const beside = addBeside(frame, DockUtil.BOTTOM);
  frame.rulerVLv2.visible = false;
  const shown = ({ views }: { views: readonly object[] }): boolean => (views as Ruler[]).some(({ visible }) => visible);
  // A ruler without views counts as not shown, since some() is false for an empty list, so it
  // could not be expected back at the end.
  const all = [frame.rulerHLv2, beside.rulerHLv2, frame.rulerVLv2].filter(({ views }) => views.length);
  const { ruler } = session.logics;
  ruler.updateRulersShotcut(true);
  expect([frame.rulerHLv2, beside.rulerHLv2, frame.rulerVLv2].map(shown)).toEqual([true, false, false]);
  // With a list of frames, the one listed shows its ruler, though the picture of the whole plan
  // had left it to the frame above.
  ruler.updateRulersShotcut(true, [beside]);
  expect([frame.rulerHLv2, beside.rulerHLv2].map(shown)).toEqual([false, true]);
  ruler.updateRulersShotcut(false);
  expect(all.map(shown)).toEqual(all.map(() => true));
});
