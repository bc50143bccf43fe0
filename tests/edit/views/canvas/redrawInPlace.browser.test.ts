import type { Container, RenderGroup } from 'pixi.js';
import { expect, test } from 'vitest';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import { Surface } from '@edit/views/canvas/Surface';
import { openCanvas } from '@tests/fixtures/canvas';
import { drawParts } from '@tests/fixtures/sampleWindows';

test('what is written over an old drawing looks as if all had been gathered anew', async () => {
  const { stage, settle, logics, presenter, config } = await openCanvas();
  drawParts(60);
  logics.select.disselect();
  const { app, sketch } = stage;
  stage.scaler.fixToCenter(false);
  await settle();
  const pixels = (): Uint8ClampedArray => app.renderer.extract.pixels(app.stage).pixels;
  const gather = (group: RenderGroup): void => {
    group.structureDidChange = true;
    group.renderGroupChildren.forEach(gather);
  };
  /** Nothing that the renderer has made of a drawing is used again. */
  const renew = (view: Container): void => {
    if (view instanceof Surface) {
      view.onlyMoved = false;
      (view.context as unknown as { onUpdate(): void }).onUpdate();
    }
    view.children.forEach(renew);
  };
  const frame = config.project.data!.frames[0]!;
  const [area] = sketch.areas.children;
  const first = pixels();
  const changes = {
    'another size': () => presenter.execute(new VertexChangeCommand(frame, 'x', 1400)),
    undone: () => presenter.undo(),
    'drawn while it was hidden': () => {
      area!.visible = false;
      pixels();
      presenter.redo();
      pixels();
      area!.visible = true;
    },
    'taken away and back': () => {
      const bar = frame.view as unknown as { shape: { clear(): void; rect: (typeof sketch)['rect'] } };
      for (const x of [0, 300]) {
        bar.shape.clear();
        pixels();
        bar.shape.rect(frame.bounds!.left + x, frame.bounds!.top, 200, 900).fill(0x336699);
      }
    },
  };
  for (const [name, change] of Object.entries(changes)) {
    change();
    const partly = pixels();
    renew(app.stage);
    gather(app.stage.renderGroup);
    const wholly = pixels();
    expect(partly.length, name).toBe(first.length);
    expect(
      partly.findIndex((value, i) => value !== wholly[i]),
      name,
    ).toBe(-1);
    if (name !== 'undone')
      expect(
        partly.some((value, i) => value !== first[i]),
        name,
      ).toBe(true);
  }
}, 180_000);
