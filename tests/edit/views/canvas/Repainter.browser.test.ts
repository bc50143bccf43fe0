import { type Container, Graphics } from 'pixi.js';
import { expect, test, vi } from 'vitest';
import type { PartStickData } from '@edit/document/mullions/PartStickData';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import { H5Shape } from '@edit/views/canvas/H5Shape';
import { openCanvas } from '@tests/fixtures/canvas';
import { DRAWINGS, drawParts } from '@tests/fixtures/sampleWindows';
import { run } from '@tests/fixtures/edits';

const count = (object: Container): number => object.children.reduce((sum, child) => sum + count(child), 1);

test('a still page runs nothing, and a change paints one frame', async () => {
  const { stage, settle } = await openCanvas();
  DRAWINGS.window();
  await settle();
  const render = vi.spyOn(stage.app, 'render');
  const frames = vi.spyOn(window, 'requestAnimationFrame');
  await new Promise((resolve) => setTimeout(resolve, 300));
  expect([render.mock.calls.length, frames.mock.calls.length]).toEqual([0, 0]);

  stage.sketch.parts.alpha = 0.5;
  stage.sketch.tempo.rect(0, 0, 10, 10).fill(0);
  stage.sketch.tempo.addChild(new H5Shape());
  await new Promise(requestAnimationFrame);
  await new Promise(requestAnimationFrame);
  expect(render).toHaveBeenCalledTimes(1);
});

test('what has changed while the canvas was covered is painted once it can be seen', async () => {
  const { stage, settle } = await openCanvas();
  await settle();
  const render = vi.spyOn(stage.app, 'render');
  stage.sketch.parts.alpha = 0.5;
  stage.cover(true);
  stage.sketch.tempo.alpha = 0.5;
  for (let frames = 0; frames < 3; frames++) await new Promise(requestAnimationFrame);
  expect(render).not.toHaveBeenCalled();
  stage.cover(false);
  await new Promise(requestAnimationFrame);
  expect(render).toHaveBeenCalledTimes(1);
});

test('changes leave nothing behind', async () => {
  const { stage, settle, presenter, config } = await openCanvas();
  const { gl } = stage.app.renderer as unknown as { gl: WebGL2RenderingContext };
  const live = { Texture: 0, Buffer: 0 };
  for (const kind of ['Texture', 'Buffer'] as const) {
    const [create, remove] = [gl[`create${kind}`].bind(gl), gl[`delete${kind}`].bind(gl) as (item: object) => void];
    Object.assign(gl, {
      [`create${kind}`]: () => (live[kind]++, create()),
      [`delete${kind}`]: (item: object) => (live[kind]--, remove(item)),
    });
  }
  stage.app.renderer.resize(100, 100); // less to paint
  DRAWINGS.window();
  const change = async (times: number) => {
    for (let i = 0; i < times; i++) {
      presenter.undo();
      const [edge] = config.project.data!.frames[0]!.area!.edges;
      edge!.p1!.x = edge!.p2!.x = 9000 - (i % 7) * 10;
      presenter.redo();
      stage.app.render();
    }
    await settle();
    return { objects: count(stage.app.stage), ...live };
  };
  const few = await change(20);
  const many = await change(180);
  expect(many.objects).toBeLessThanOrEqual(few.objects);
  expect(many.Texture).toBeLessThanOrEqual(few.Texture);
  expect(many.Buffer).toBeLessThanOrEqual(few.Buffer);
});

test('an edit repaints what it has changed, however much else there is', async () => {
  const { config, settle } = await openCanvas();
  drawParts(200);
  await settle();
  const [frame] = config.project.data!.frames;
  const { left, right } = frame!.bounds!;
  const { edge } = frame!.children.find(({ code }) => code === 'stick') as PartStickData;
  const clear = vi.spyOn(Graphics.prototype, 'clear');
  run(new VertexChangeCommand(frame!, 'x', 700, { stretch: { min: left, pos: edge!.p1!.x, max: right } }));
  expect(edge!.p1!.x).toBe(left + 700);
  expect(clear.mock.calls.length).toBeLessThan(40);
  clear.mockRestore();
});
