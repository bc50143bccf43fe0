import { DWStage2D } from '@edit/views/base/DWStage2D';
import { addBeside, addFirstFrame } from '@tests/fixtures/frames';
import { addLeaf, addMullion, level, upright } from '@tests/fixtures/fillings';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { openSession } from '@tests/fixtures/session';
import { DockUtil } from '@edit/structure/DockUtil';
import { expect, test } from 'vitest';
import { commands } from 'vitest/browser';

test('look', async () => {
  const { config, logics } = openSession();
  loadDemoCatalog();
  const canvas = document.createElement('canvas');
  canvas.id = 'canvas';
  document.body.replaceChildren(canvas);
  document.body.style.margin = '0';
  const stage = new DWStage2D(canvas);
  await stage.ready;
  const frame = addFirstFrame();
  addMullion(frame.area!, level(frame.area!, 500));
  const below = frame.area!.children![1]!;
  addMullion(below, upright(below, 800));
  addLeaf(frame.area!.children![1]!, '右内开');
  addBeside(frame, DockUtil.RIGHT, 'arc');
  logics.ruler.updateRulers();
  for (const zoom of [0.1, 0.2, 0.25, 1]) {
    stage.scaler.scaleTo(zoom, false);
    await new Promise((done) => setTimeout(done, 300));
    await commands.takePicture('#canvas', `rulers-${zoom * 100}`);
  }
  expect(config.project.data!.frames).toHaveLength(2);
});
