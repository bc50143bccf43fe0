/*
 * Checks the pictures that the demo draws, pixel by pixel for PNG files and by their text for the
 * vector drawings. pixelsOf unpacks a file again, so the tests judge what a viewer would get and
 * not the inner state of the Painter. The first tests take the Painter and its outlines alone; the
 * later ones draw whole windows, plans and the frames of the catalog. Expected values are worked
 * out from simple shapes, mostly rectangles.
 */
import { readFileSync } from 'node:fs';
import { inflateSync } from 'node:zlib';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { addFirstFrame } from '@tests/fixtures/frames';
import { openSession } from '@tests/fixtures/session';
import { expect, test } from 'vitest';
import { frameOutline } from '../../../backend/demo/painter/catalogPictures';
import { boundsOf, inset, points, rectangle } from '../../../backend/demo/painter/outlines';
import { colour, Painter, type Point } from '../../../backend/demo/painter/Painter';
import { drawPlanForPrint, type PlanFile } from '../../../backend/demo/painter/planPicture';
import { type Pane, windowPicture, windowVector } from '../../../backend/demo/painter/windowPicture';

/** Red, green, blue and alpha of every pixel, read back from the file. */
function pixelsOf(png: Uint8Array): number[] {
  const file = Buffer.from(png);
  // In a PNG the width stands at byte 16, after 8 bytes of signature and the length and type of
  // the first chunk.
  const width = file.readUInt32BE(16);
  const start = file.indexOf('IDAT');
  // The length of a chunk stands in the 4 bytes before its type. Only the first IDAT chunk is
  // read, so the picture data must lie in a single one.
  const rows = inflateSync(file.subarray(start + 4, start + 4 + file.readUInt32BE(start - 4)));
  // Four bytes for each pixel and one in front of every row, which names the filter of that row.
  const stride = width * 4 + 1;
  const pixels: number[] = [];
  for (let at = 0; at < rows.length; at++) {
    if (at % stride === 0) continue;
    // With filter 2 a byte holds the difference to the same channel one row above, which is width
    // * 4 values back. Every other filter is read as if there were none, so this reader fits only
    // files with filters 0 and 2.
    const above = rows[at - (at % stride)] === 2 ? pixels[pixels.length - width * 4]! : 0;
    pixels.push((rows[at]! + above) & 255);
  }
  return pixels;
}

const alphas = (painter: Painter): number[] => pixelsOf(painter.png()).filter((_, i) => i % 4 === 3);

test.each([
  ['a slanting triangle', [1.3, 1.7, 17.2, 5.1, 6.4, 18.9], 127.95],
  ['a thin sliver within one row', [2, 4.2, 18, 4.3, 18, 4.9], 4.8],
  ['a shape that leaves the picture on three sides', [-5, -5, 12, -5, 12, 30, -5, 30], 240],
])('%s covers its area', (_shape, outline, area) => {
  const painter = new Painter(20, 20);
  painter.fill([points(outline)], colour('#000000'));
  // A pixel that is partly covered has a matching part of full alpha, so the sum over all pixels
  // is the area. The sliver gives 16 * 0.6 / 2 = 4.8, and of the shape that leaves the picture 12
  // x 20 = 240 remain. The tolerance leaves room for alphas rounded to whole steps.
  const covered = alphas(painter).reduce((sum, alpha) => sum + alpha / 255, 0);
  expect(Math.abs(covered - area)).toBeLessThan(0.3);
});

test('a pane beside a mullion that goes on as a frame has a step there, no slope', () => {
  const outline = points([0, 20, 0, 8, 0, 0, 10, 0, 10, 20]);
  // Only the edge from (0, 8) to (0, 0) gets a distance of 1; the others get 2. Both edges lie on
  // one straight line, so their shifted lines never meet, and the result needs the two points (2,
  // 8) and (1, 8) to join them.
  const pane = inset(outline, ([x1, y1], [x2, y2]) => (x1 + x2 === 0 && y1 + y2 === 8 ? 1 : 2));
  expect(pane).toEqual(points([2, 18, 2, 8, 1, 8, 1, 2, 8, 2, 8, 18]));
});

test('what a damaged plan has far outside ends at the rim', () => {
  const draw = (width: number): Uint8Array => {
    const pane: Pane = { outline: rectangle(0, 0, width, 900), mode: 201, cover: 'screen' };
    return windowPicture({ frames: [rectangle(0, 0, 1000, 1000)], panes: [pane] });
  };
  // Both panes go beyond the frame, which is 1000 wide, so the extra length must make no
  // difference to the picture.
  expect(draw(1e6)).toEqual(draw(2000));
});

test('a hole shows what lies below', () => {
  const painter = new Painter(6, 6);
  painter.cover(colour('#ff0000'));
  // The inner rectangle runs the other way round, which makes it a hole in the same fill. The red
  // below shows at (2, 2), while (0, 0) is blue.
  painter.fill([rectangle(0, 0, 6, 6), rectangle(2, 2, 4, 4).reverse()], colour('#0000ff'));
  const pixels = pixelsOf(painter.png());
  const at = (x: number, y: number): number[] => pixels.slice((y * 6 + x) * 4, (y * 6 + x) * 4 + 4);
  expect([...at(0, 0), ...at(2, 2)]).toEqual([0, 0, 255, 255, 255, 0, 0, 255]);
});

test('a line of two pixels between pixels is sharp, and its corner closed', () => {
  const painter = new Painter(8, 8);
  painter.stroke([points([2, 6, 2, 2, 6, 2])], colour('#000000'), { width: 2 });
  const found = alphas(painter);
  // Two pixels around the coordinate 2 cover exactly 1 to 3, so no pixel is partly covered. Pixel
  // (1, 1) is the outer corner, which would stay empty if the two strokes merely ended at (2, 2).
  expect(new Set(found)).toEqual(new Set([0, 255]));
  expect(found[1 * 8 + 1]).toBe(255);
});

test('a window shows its rails, and no glass where it is not ordered', () => {
  const pane = rectangle(10, 10, 90, 90);
  const middle = (look: Partial<Pane>): number[] => {
    const pixels = pixelsOf(
      windowPicture({ frames: [rectangle(0, 0, 100, 100)], panes: [{ outline: pane, ...look }] }),
    );
    // The first byte of pixel (60, 60) in a picture 120 wide, which is the middle of the window. A
    // rail at 0.5 crosses that point.
    const at = (60 * 120 + 60) * 4;
    return pixels.slice(at, at + 3);
  };
  const white = [255, 255, 255];
  expect(middle({})).not.toEqual(white);
  expect([middle({ rails: [0.5] }), middle({ isEmpty: true })]).toEqual([white, white]);
});

test('for paper, a window is as large as it is drawn, in lines', () => {
  const wide = windowVector(
    { frames: [rectangle(0, 0, 300, 100)], panes: [{ outline: rectangle(10, 10, 290, 90) }] },
    400,
  );
  const [, width, height] = /width="(\d+)" height="(\d+)"/.exec(wide)!.map(Number);
  // The 400 asked for is an upper limit, and the drawing has to come close to it. The ratio stays
  // near the 3 to 1 of the window, with some room for margins and whole numbers.
  expect([width! > 380 && width! <= 400, Math.abs(width! / height! - 3) < 0.1]).toEqual([true, true]);
});

test.each([
  ['5009', ['K1', 'K2', 'K3']],
  ['5004', []],
])('for paper, the frames of plan %s have the numbers that the words beside the picture use', (id, numbers) => {
  // The path is relative, so the tests must run from the root of the project.
  const plan = JSON.parse(readFileSync(`backend/demo/plans/${id}.json`, 'utf8')) as PlanFile;
  expect(drawPlanForPrint(plan, 400, false)!.match(/(?<=>)K\d+(?=<)/g) ?? []).toEqual(numbers);
});

test('for paper, the number of a frame covers neither a bar nor the number of a pane', () => {
  const frames = [rectangle(0, 0, 500, 400)];
  const panes = [
    { name: 'G1', outline: rectangle(20, 20, 480, 60) },
    { name: 'H1', outline: rectangle(20, 80, 240, 380) },
    { name: 'H2', outline: rectangle(260, 80, 480, 380) },
  ];
  const svg = windowVector({ frames, names: ['K1'], panes }, 510);
  const places = [...svg.matchAll(/<text x="(\d+)" y="(\d+)"/g)].map(([, x, y]) => [Number(x), Number(y)] as const);
  // Texts come in the order of the panes, with the frames after them: G1, H1, H2, K1. Only H1 and
  // K1 are needed.
  const [, sash, , frame] = places;
  // K1 must stand straight above the number of H1 with at least 100 between them, yet low enough
  // to clear G1 and the bar that lies between 60 and 80.
  expect([frame![0], frame![1] > 100 && frame![1] < sash![1] - 100]).toEqual([sash![0], true]);
});

/** Which corners of its box an outline has. */
function cornersOf(outline: readonly Point[]): number[] {
  const { bottom, left, right, top } = boundsOf(outline);
  // The box is taken from the outline itself, so outlines of different sizes can be compared by
  // the corners they reach. A rectangle gives 0, 1, 2 and 3; an L lacks one of them.
  const corners = rectangle(left, top, right, bottom);
  return [0, 1, 2, 3].filter((i) => outline.some(([x, y]) => x === corners[i]![0] && y === corners[i]![1]));
}

test('the catalog shows a half round frame that stands level', () => {
  const outline = frameOutline('arc', true);
  expect(outline[0]![1]).toBe(outline.at(-1)![1]);
});

test('the catalog shows an L as the editor adds it', () => {
  openSession();
  loadDemoCatalog();
  const added = addFirstFrame('missing_tr').area!.vertexes.map(({ x, y }): Point => [x, y]);
  expect(cornersOf(frameOutline('missing_tr', false))).toEqual(cornersOf(added));
});
