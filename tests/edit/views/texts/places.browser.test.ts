import type { Container } from 'pixi.js';
import { expect, test, vi } from 'vitest';
import { commands } from 'vitest/browser';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { RulerData } from '@edit/document/rulers/RulerData';
import { RectangleUtil } from '@edit/geometry/plane/RectangleUtil';
import { ProjectCalculateCommand } from '@edit/quotation/ProjectCalculateCommand';
import { BitmapUtil } from '@edit/views/canvas/BitmapUtil';
import { boxIn } from '@edit/views/canvas/boxIn';
import type { PartFanView2D } from '@edit/views/leaves/PartFanView2D';
import type { Ruler } from '@edit/views/rulers/Ruler';
import { RulerArc } from '@edit/views/rulers/RulerArc';
import { RulerEdge } from '@edit/views/rulers/RulerEdge';
import type { FrameAngleBaleView } from '@edit/views/texts/FrameAngleBaleView';
import type { PartGlassText } from '@edit/views/texts/PartGlassText';
import { type Canvas, openCanvas } from '@tests/fixtures/canvas';
import { designPlan } from '@tests/fixtures/designPlan';
import { textClashes } from '@tests/fixtures/pictures/textClashes';
import {
  type Design,
  type Division,
  type FrameDesign,
  MODELS,
  PLANS,
} from '../../../../backend/demo/definitions/plans';

const rows = (...parts: Division['parts']): Division => ({ axis: 'y', parts });
const FIXED = '固定亮';
const SHAPED = '异形固定亮';
const DARK = ['32', '32'] as const;
const frame = (width: number, height: number, opening: FrameDesign['opening'], scheme?: string): FrameDesign => {
  return { width, height, opening, ...(scheme && { scheme }) };
};

/** What the demo store's plans don't show. */
const OTHERS: Readonly<Record<string, Design>> = {
  'a dark bay': {
    product: '1101',
    post: '135°转角',
    colours: DARK,
    frames: [frame(1000, 1500, '左内开'), frame(1800, 1500, FIXED), frame(1000, 1500, '右内开')],
  },
  'six frames': {
    product: '1101',
    frames: [0, 1, 2, 3, 4, 5].map((i) =>
      frame(700 + 50 * i, 1500, i % 2 ? FIXED : rows([400, FIXED], [1100, '左内开'])),
    ),
  },
  'a shaped frame': { product: '1101', frames: [frame(1600, 1600, SHAPED, '自由框')] },
  'an L': { product: '1101', frames: [frame(1600, 1600, SHAPED, '缺角框')] },
  'an arch with side lights': {
    product: '1101',
    frames: [
      frame(500, 1100, FIXED),
      frame(1200, 1700, rows([600, SHAPED], [1100, '左内开']), '拱形框'),
      frame(500, 1100, FIXED),
    ],
  },
};

const ALL: [name: string, design: Design][] = [
  ...[...PLANS, ...MODELS].map(({ design, name }): [string, Design] => [name, design]),
  ...Object.entries(OTHERS),
];

async function show(design: Design): Promise<Canvas> {
  const canvas = await openCanvas();
  designPlan(design);
  canvas.logics.select.disselect();
  canvas.logics.sketch.fitView();
  return canvas;
}

/** As after a check: heights in the sashes show, too. */
function calculate({ config, logics }: Canvas): void {
  const plan = config.project.data!;
  new ProjectCalculateCommand(plan).execute();
  Object.assign(plan, { needCalculate: false, passValidate: 1 });
  logics.ruler.updateRulers();
}

const crossOf = ({ stage }: Canvas): Container => {
  const { grips } = stage.sketch.frameDrager as unknown as { grips: Container };
  return grips.children.find(({ cursor }) => cursor === 'move')!;
};

const paint = ({ stage }: Canvas): void => stage.app.renderer.render({ container: stage.app.stage });

test.each(ALL)('no text covers anything: %s', async (_name, design) => {
  const canvas = await show(design);
  calculate(canvas);
  const { logics, stage } = canvas;
  const fitted = stage.scaler.contentScale;
  for (const zoom of [0.5, 1, 2.5]) {
    stage.scaler.scaleTo(zoom * fitted);
    paint(canvas);
    expect(textClashes(stage.sketch), `at ${zoom} times the whole`).toEqual([]);
  }
  // From near, there is room for all.
  const { glassText, fillRaillText } = stage.sketch.text;
  expect([...glassText.children, ...fillRaillText.children].filter(({ renderable }) => !renderable)).toEqual([]);

  let pictured: readonly string[] | null = null;
  const camera = vi.spyOn(BitmapUtil, 'createThumb').mockImplementation(() => {
    pictured = textClashes(stage.sketch);
    return Promise.resolve('');
  });
  logics.sketch.screenshot();
  camera.mockRestore();
  expect(pictured).toEqual([]);
});

test('a handle shows its height in the sash, too, and a mesh how it opens behind a sash that opens the other way', async () => {
  const canvas = await show(PLANS.find(({ id }) => id === '5007')!.design);
  calculate(canvas);
  const { config, stage, views } = canvas;
  stage.scaler.scaleTo(2 * stage.scaler.contentScale);
  paint(canvas);
  const shown = (views.assist!.rulers.rulers as readonly Ruler[]).filter(({ renderable }) => renderable);
  expect(shown.map(({ text }) => text)).toContain('玻567');
  const sashes = config.project.data!.partsOf(PartCode.FAN).filter(({ openMode }) => openMode > 200);
  const symbols = sashes.map(({ view }) => (view as unknown as PartFanView2D).shape.context.instructions.length > 0);
  expect(symbols).toEqual([true, true]);
});

test('a size that is told beside the design shows inside it while its frame is selected, or it is typed', async () => {
  const canvas = await show(OTHERS['an arch with side lights']!);
  const { logics, stage, views } = canvas;
  paint(canvas);
  const rulers = views.assist!.rulers.rulers as readonly Ruler[];
  const ruler = rulers.find((each) => each instanceof RulerEdge && !each.renderable)!;
  const seen = (work: () => void): boolean => {
    work();
    paint(canvas);
    return ruler.renderable;
  };
  const { host } = ruler.data as RulerData;
  expect(seen(() => logics.select.select(false, host as PartFrameData))).toBe(true);
  expect(seen(() => logics.select.disselect())).toBe(false);
  expect(seen(() => (ruler.inputting = true))).toBe(true);
  expect(seen(() => (ruler.inputting = false))).toBe(false);
  expect(textClashes(stage.sketch)).toEqual([]);
});

test('from near, the name of a fixed light stands beside its symbol, not between the strokes', async () => {
  const canvas = await show(OTHERS['a dark bay']!);
  const { config, stage } = canvas;
  const plan = config.project.data!;
  const { x, y } = RectangleUtil.getCenter(plan.frames[1]!.bounds!);
  stage.scaler.scaleTo(stage.scaler.maxScale);
  stage.scaler.centerTo(x, y);
  paint(canvas);
  const light = plan.partsOf(PartCode.FAN).find(({ frame }) => frame === plan.frames[1])!;
  const { shape } = light.view as unknown as PartFanView2D;
  const middle = shape.toGlobal({ x: 0, y: 0 }).y;
  const reach = Math.abs(shape.toGlobal({ x: shape.context.bounds.maxX, y: 0 }).y - middle);
  const names = (stage.sketch.text.glassText.children as PartGlassText[]).filter(({ culled }) => !culled);
  expect(names.length).toBeGreaterThan(0);
  for (const { txt } of names) expect(Math.abs(txt.getGlobalPosition().y - middle)).toBeGreaterThan(reach);
});

test('the name of a narrow light stands upright from where it has no room across', async () => {
  const canvas = await show({ product: '1101', frames: [frame(600, 2000, FIXED)] });
  const { scaler, sketch } = canvas.stage;
  const seen = [0.3, 0.15, 0.12, 0.1].map((scale) => {
    scaler.scaleTo(scale);
    paint(canvas);
    const [{ renderable, rotation }] = sketch.text.glassText.children as [PartGlassText];
    return renderable && (rotation ? 'upright' : 'across');
  });
  expect(seen).toEqual(['across', 'across', 'upright', 'upright']);
});

test('the name of a half round light stands below its symbol, as in others', async () => {
  const canvas = await show(PLANS.find(({ id }) => id === '5003')!.design);
  paint(canvas);
  const { shape } = canvas.config.project.data!.partsOf(PartCode.FAN)[0]!.view as unknown as PartFanView2D;
  const [name] = canvas.stage.sketch.text.glassText.children as PartGlassText[];
  const [symbol, text] = [shape.getGlobalPosition(), name!.txt.getGlobalPosition()];
  expect(text.x).toBeCloseTo(symbol.x, 0);
  expect(text.y).toBeGreaterThan(symbol.y);
});

test('two frames of which one is arched have the mark of their joint beside the design', async () => {
  const canvas = await show({
    product: '1101',
    frames: [frame(1500, 1800, SHAPED, '拱形框'), frame(800, 1800, FIXED)],
  });
  paint(canvas);
  const [mark] = canvas.stage.sketch.text.angulerText.children as FrameAngleBaleView[];
  const { bottom } = canvas.config.project.data!.frames[0]!.bounds!;
  expect([mark!.txt.text, mark!.renderable]).toEqual(['拼', true]);
  expect(mark!.y + mark!.moved.y).toBeGreaterThan(bottom);
});

test('a frame between others has its sizes on its own glass', async () => {
  const canvas = await show(OTHERS['an arch with side lights']!);
  paint(canvas);
  const { frames } = canvas.config.project.data!;
  const arch = frames[1]!;
  const { left, right } = arch.bounds!;
  const heights = (canvas.views.assist!.rulers.rulers as readonly Ruler[]).filter(
    (ruler): ruler is RulerEdge =>
      ruler instanceof RulerEdge && ruler.renderable && ruler.axis === 'y' && ruler.data?.host === arch,
  );
  expect(heights.length).toBeGreaterThan(1);
  for (const { row } of heights) expect(row > left && row < right, `a line at ${row}`).toBe(true);
});

test('the height of an arch that a size beside it tells shows with its frame, its radius always', async () => {
  const canvas = await show(PLANS.find(({ id }) => id === '5003')!.design);
  const { logics, views } = canvas;
  const shown = (): boolean[] => {
    paint(canvas);
    const arc = (views.assist!.rulers.rulers as readonly Ruler[]).find((ruler) => ruler instanceof RulerArc)!;
    return [arc.layerText, arc.infoTxt].map(({ renderable }) => arc.renderable && renderable);
  };
  expect(shown()).toEqual([false, true]);
  logics.select.select(false, canvas.config.project.data!.frames[0]!);
  expect(shown()).toEqual([true, true]);
});

test('angles that aren’t right ones stand at their corners', async () => {
  const canvas = await show(OTHERS['a shaped frame']!);
  const { config, logics, stage } = canvas;
  const [corner] = config.project.data!.frames[0]!.area!.vertexes.toSorted((a, b) => a.x + a.y - b.x - b.y);
  corner!.x += 500;
  logics.project.updateDesign();
  paint(canvas);
  const labels = stage.sketch.text.angulerText.children as FrameAngleBaleView[];
  expect(labels.flatMap(({ renderable, txt }) => (renderable ? txt.text : [])).sort()).toEqual(['107.4°', '72.6°']);
  expect(textClashes(stage.sketch)).toEqual([]);
});

test('the cross that moves a frame stays in the window when the frame fills it', async () => {
  const canvas = await show(PLANS[0]!.design);
  const { config, logics, stage } = canvas;
  logics.select.select(false, config.project.data!.frames[0]!);
  for (const zoom of [1.2, 2, 1.5]) {
    stage.scaler.scaleTo(zoom * stage.scaler.contentScale);
    paint(canvas);
    const { left, top, right, bottom } = crossOf(canvas).getBounds();
    expect([left, top, 1280 - right, 800 - bottom].every((room) => room > -40)).toBe(true);
  }
});

test('the name of a glass is dragged from where it is seen', async () => {
  const canvas = await show(PLANS[0]!.design);
  await canvas.settle();
  const name = (canvas.stage.sketch.text.glassText.children as PartGlassText[]).find(({ moved }) => moved.y)!;
  const middle = (): [number, number] => {
    const { left, top, right, bottom } = name.txt.textField.getBounds();
    return [(left + right) / 2, (top + bottom) / 2];
  };
  const [x, y] = middle();
  const to = [x + 120, y] as const;
  await commands.drag('#canvas', [[x, y], [x + 10, y], to]);
  await canvas.settle();
  expect(Math.hypot(middle()[0] - to[0], middle()[1] - to[1])).toBeLessThan(3);
});

test('the cross that moves a frame covers neither sizes nor other frames', async () => {
  const canvas = await show(OTHERS['six frames']!);
  const { config, logics, stage } = canvas;
  const { asist } = stage.sketch;
  const { frames } = config.project.data!;
  for (const frame of frames) {
    logics.select.select(false, frame);
    paint(canvas);
    const cross = crossOf(canvas);
    const box = boxIn(stage.sketch, cross, cross.getLocalBounds());
    const labels = (asist.rulers.rulers as readonly Ruler[]).flatMap(({ layerText, renderable }) =>
      renderable ? { name: layerText.text, place: boxIn(stage.sketch, layerText, layerText.letters) } : [],
    );
    const all = [...labels, ...frames.map(({ bale: name, bounds }) => ({ name, place: bounds! }))];
    expect(all.filter(({ place }) => RectangleUtil.overlap(place, box)).map(({ name }) => name)).toEqual([]);
  }
});

test('a selected name is marked', async () => {
  const { config, logics } = await show(PLANS[0]!.design);
  const [name] = config.project.data!.glassTexts.toArray();
  const width = (): number => (name!.view as PartGlassText).txt.getLocalBounds().width;
  const plain = width();
  logics.select.select(false, name!);
  expect(width()).toBeGreaterThan(plain);
  logics.select.disselect();
  expect(width()).toBe(plain);
});
