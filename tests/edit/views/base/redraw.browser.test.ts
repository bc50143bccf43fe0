import { VertexChangeCommand } from '@edit/structure/VertexChangeCommand';
import { openCanvas } from '@tests/fixtures/canvas';
import { drawParts } from '@tests/fixtures/drawings';
import { PlainCopy } from '@tests/fixtures/PlainCopy';
import type { Container } from 'pixi.js';
import { expect, test } from 'vitest';

/** A busy machine needs more of them until each cost has been seen as it is. */
const ROUNDS = 90;

/** Whatever else the machine does only adds to the costs. */
const best = (costs: readonly number[]): number => Math.min(...costs);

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
  const [all, bare, one]: [number[], number[], number[]] = [[], [], []];
  const isQuick = (): boolean => best(all) / best(bare) < 6 && best(one) / best(all) < 0.4;
  for (let i = 0; i < ROUNDS && !(i > 10 && isQuick()); i++) {
    for (const vertex of vertexes.toArray()) vertex.x += i % 2 ? 1 : -1;
    all.push(time(app.stage, () => logics.project.alignDesign()));
    bare.push(time(plain.root, () => plain.redraw()));
    const command = new VertexChangeCommand(frames.at(-1)!, 'x', i % 2 ? 1500 : 1510);
    one.push(time(app.stage, () => presenter.execute(command)));
  }
  const [whole, shapes, edit] = [all, bare, one].map(best) as [number, number, number];
  console.log(`all ${whole.toFixed(1)} ms, plain ${shapes.toFixed(1)} ms, one frame ${edit.toFixed(1)} ms`);
  expect(whole / shapes).toBeLessThan(6);
  expect(edit / whole).toBeLessThan(0.4);
}, 60_000);
