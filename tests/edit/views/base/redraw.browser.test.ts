import { openCanvas } from '@tests/fixtures/canvas';
import { drawParts } from '@tests/fixtures/drawings';
import { PlainCopy } from '@tests/fixtures/PlainCopy';
import type { Application, Container } from 'pixi.js';
import { expect, test } from 'vitest';

const ROUNDS = 15;

interface Cost {
  /** Until the picture is there, in ms. */
  whole: number;
  /** Until the graphics card has its orders. */
  script: number;
}

function measure({ renderer }: Application, container: Container, redraw: () => void): Cost {
  const start = performance.now();
  redraw();
  renderer.render({ container });
  const script = performance.now() - start;
  const { gl } = renderer as unknown as { gl: WebGL2RenderingContext };
  gl.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, new Uint8Array(4));
  return { whole: performance.now() - start, script };
}

/** Whatever else the machine does only adds to the costs. */
const best = (costs: readonly Cost[], part: keyof Cost): number => Math.min(...costs.map((cost) => cost[part]));

test('redrawing 500 parts takes little more than their plain shapes', async () => {
  const { stage, settle, logics, config } = await openCanvas();
  const { app, scaler } = stage;
  drawParts(500);
  logics.select.disselect();
  scaler.scaleTo(scaler.minScale);
  scaler.centerTo(14000, 13000);
  await settle();
  const plain = new PlainCopy(app.stage);
  const vertexes = config.project.data!.vertexes.toArray();
  const ours: Cost[] = [];
  const bare: Cost[] = [];
  for (let i = 0; i < ROUNDS; i++) {
    for (const vertex of vertexes) vertex.x += i % 2 ? 1 : -1;
    logics.edge.updateArcsCenter();
    ours.push(
      measure(app, app.stage, () => {
        logics.sketch.updateAll();
        logics.ruler.updateRulers();
      }),
    );
    bare.push(measure(app, plain.root, () => plain.redraw()));
  }
  for (const part of ['whole', 'script'] as const) {
    const [a, b] = [best(ours, part), best(bare, part)];
    console.log(`${part}: ${a.toFixed(1)} ms, plain ${b.toFixed(1)} ms, ${(a / b).toFixed(2)} times`);
  }
  expect(best(ours, 'whole') / best(bare, 'whole')).toBeLessThan(1.5);
}, 60_000);
