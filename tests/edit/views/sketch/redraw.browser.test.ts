import type { Container } from 'pixi.js';
import { expect, test } from 'vitest';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import { openCanvas } from '@tests/fixtures/canvas';
import { drawParts } from '@tests/fixtures/sampleWindows';
import { drawnLines } from '@tests/fixtures/pictures/drawnLines';
import { PlainCopy } from '@tests/fixtures/pictures/PlainCopy';

/** The first ones also compile. */
const [WARM_UP, ROUNDS] = [20, 31];

const median = (values: readonly number[]): number => values.toSorted((a, b) => a - b)[values.length >> 1]!;

test('500 parts: an edit costs what it changes, and drawing all anew a few times the plain shapes', async () => {
  const { stage, settle, logics, presenter, config } = await openCanvas();
  const { app, scaler } = stage;
  drawParts(500);
  logics.select.disselect();
  scaler.scaleTo(scaler.minScale);
  scaler.centerTo(14000, 13000);
  await settle();
  // A real graphics card draws by itself; here the processor would, and hide what the script costs.
  const { gl } = app.renderer as unknown as { gl: WebGL2RenderingContext };
  Object.assign(gl, { drawElements() {}, drawElementsInstanced() {}, drawArrays() {} });
  const time = (container: Container, work: () => void): number => {
    const start = performance.now();
    work();
    app.renderer.render({ container });
    return performance.now() - start;
  };

  const plain = new PlainCopy(app.stage);
  const { frames, vertexes } = config.project.data!;
  const edit = (i: number): void =>
    presenter.execute(new VertexChangeCommand(frames.at(-1)!, 'x', i % 2 ? 1500 : 1510));
  // Whatever else the machine does slows down what is measured side by side alike.
  const rounds = Array.from({ length: WARM_UP + ROUNDS }, (_, i) => {
    for (const vertex of vertexes.toArray()) vertex.x += i % 2 ? 1 : -1;
    const all = time(app.stage, () => logics.project.updateDesign());
    const bare = time(plain.root, () => plain.redraw());
    const one = time(app.stage, () => edit(i));
    return { all: all / bare, one: one / all };
  });
  const measured = rounds.slice(WARM_UP);
  const [all, one] = [median(measured.map((round) => round.all)), median(measured.map((round) => round.one))];
  console.log(`All takes ${all.toFixed(2)} times the plain shapes, one frame ${one.toFixed(2)} of that`);
  expect(all).toBeLessThan(4);
  expect(one).toBeLessThan(0.6);

  await settle(); // texts, too
  const partly = drawnLines(stage.sketch).sort();
  logics.project.updateDesign();
  app.renderer.render({ container: app.stage });
  expect(partly).toEqual(drawnLines(stage.sketch).sort());
}, 60_000);
