import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { boxIn } from '@edit/views/canvas/boxIn';
import { openCanvas } from '@tests/fixtures/canvas';
import { addLeaf } from '@tests/fixtures/fillings';
import { addBeside, addFirstFrame } from '@tests/fixtures/frames';
import type { Point } from '@tests/fixtures/pointer';
import type { Container } from 'pixi.js';
import { expect, onTestFinished, test, vi } from 'vitest';
import { commands } from 'vitest/browser';

test('a click on the handles of a frame changes neither the selection nor the frame', async () => {
  const { logics, presenter, settle, stage } = await openCanvas();
  const frame = addFirstFrame();
  logics.select.select(false, frame);
  logics.sketch.fitView();
  await settle();
  const { contentScale, contentX, contentY } = stage.scaler;
  const { left, right, top } = frame.bounds!;
  const { grips } = stage.sketch.frameDrager as unknown as { grips: Container };
  const cross = grips.children.find(({ cursor }) => cursor === 'move')!;
  const mover = boxIn(stage.sketch, cross, cross.getLocalBounds());
  const click = vi.fn();
  stage.container.on('click', click);
  const steps = presenter.queue.undoHistoryLength;
  // A side's dot, a corner and the cross that moves it; only the last place is beside them.
  for (const [x, y] of [
    [right - 80, (top + frame.bounds!.bottom) / 2],
    [left, top],
    [mover.x + mover.width / 2, mover.y + mover.height / 2],
    [left + 500, top + 500],
  ] as const) {
    const at: Point = [x * contentScale + contentX, y * contentScale + contentY];
    await commands.drag('#canvas', [at]);
  }
  expect([click.mock.calls.length, presenter.queue.undoHistoryLength]).toEqual([1, steps]);
});

test('windows of other lines of the order take no clicks: neither they, nor their numbers and sizes', async () => {
  const { config, logics, settle, stage } = await openCanvas();
  const first = addFirstFrame();
  const second = addBeside(first, DockUtil.RIGHT);
  for (const { area } of [first, second]) addLeaf(area!, '固定亮');
  const clicked = async (): Promise<unknown[]> => {
    const { contentScale, contentX, contentY } = stage.scaler;
    const { left, right, top } = second.bounds!;
    const size = second.rulerHLv2.views[0] as unknown as { readonly layerText: Container };
    const label = stage.sketch.toLocal(size.layerText.getGlobalPosition());
    const found: unknown[] = [];
    for (const { x, y } of [{ x: (left + right) / 2, y: top + 300 }, { x: left + 300, y: top + 20 }, label]) {
      logics.select.disselect();
      await commands.drag('#canvas', [[x * contentScale + contentX, y * contentScale + contentY]]);
      await new Promise((resolve) => setTimeout(resolve, 350)); // it could be the first of two
      found.push(config.select.selectedItems.length);
    }
    return found;
  };
  logics.select.disselect();
  logics.sketch.fitView();
  await settle();
  expect(await clicked()).toEqual([1, 1, 1]);
  logics.part.partDisable([first]);
  expect(await clicked()).toEqual([0, 0, 0]);
});

test('a plan that may not be changed has no handles', async () => {
  const { logics, stage } = await openCanvas();
  const frame = addFirstFrame();
  const { frameDrager } = stage.sketch;
  for (const editable of [true, false]) {
    logics.select.disselect();
    vi.spyOn(ProjectUtil, 'retrieveEditable').mockReturnValue(editable);
    logics.select.select(false, frame);
    expect([frame.selected, frameDrager.parent !== null]).toEqual([true, editable]);
  }
  vi.restoreAllMocks();
});

test('a click no longer selects what is deleted before it is known to be a single one', async () => {
  const { config, logics, stage } = await openCanvas();
  const leaf = addLeaf(addFirstFrame().area!, '左内开');
  logics.select.disselect();
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  onTestFinished(() => void vi.useRealTimers());
  const target = leaf.children![0]!.view;
  const click = { target, global: { x: 0, y: 0 }, nativeEvent: { timeStamp: 1000 } };
  for (const count of [1, 0]) {
    stage.container.emit('click', click as never);
    if (!count) logics.leaf.delLeaf(leaf);
    vi.runAllTimers();
    click.nativeEvent.timeStamp += 1000;
    expect(config.select.selectedItems).toHaveLength(count);
    logics.select.disselect();
  }
});
