/*
 * Drives the fan stick logic in a browser, with a leaf view of its own laid over the stage. A
 * picked scheme is placed by a real click on the sash, then undone, then the view is closed. What
 * counts is the number of areas that can be hit: one, three with a bar, one again, none.
 */
import { expect, test } from 'vitest';
import { commands } from 'vitest/browser';
import { PartCode } from '@edit/codes/PartCode';
import type { PartLeafView2D } from '@edit/views/leaves/PartLeafView2D';
import { StickFanLeafView } from '@edit/views/sashBars/StickFanLeafView';
import { openCanvas } from '@tests/fixtures/canvas';
import { DRAWINGS } from '@tests/fixtures/sampleWindows';
import { loadSashBars, sashBarScheme, sashBarsOf } from '@tests/fixtures/sashBars';
import { buildDemoStore } from '../../../../backend/demo/DemoStore';

test('mullions are placed where the sashes of a leaf are shown apart', async () => {
  const { config, logics, presenter, settle, stage, views } = await openCanvas();
  loadSashBars(buildDemoStore());
  DRAWINGS.window();
  const fan = config.project.data!.partsOf(PartCode.FAN).at(-1)!;
  const leafView = new StickFanLeafView();
  leafView.createChildren();
  leafView.updateDisplayList(window.innerWidth, window.innerHeight);
  // Registered by hand under this key, so that displayView finds the view; void drops the value of
  // the assignment.
  views.setPanel('sticnFan', { leafView, setVisible: (shown: boolean) => void (leafView.visible = shown) });
  stage.app.stage.addChild(leafView);

  logics.stickFan.displayView(true, fan.leaf);
  logics.stickFan.addFanStick(sashBarScheme('line_h'));
  await settle();
  const { sketch } = leafView;
  const corner = sketch.placeOf(fan);
  const { x, y } = sketch.toGlobal({ x: corner.x + 600, y: corner.y + 980 }); // near the middle of its sides
  // A drag whose two ends are the same point is a press and a release, so a click.
  const click = () => commands.drag('canvas', [[x, y], [x, y]]); // prettier-ignore
  await click();
  // Equal heights at both ends mean a level bar; polled, as the click need not have taken effect
  // when the command returns.
  await expect.poll(() => sashBarsOf(fan).map(({ edge }) => [edge!.p1!.y, edge!.p2!.y])).toEqual([[10000, 10000]]);
  await commands.takePicture('canvas', 'sash-apart');
  expect(sketch.interact.children).toHaveLength(3); // the whole area and two panes
  presenter.undo();
  expect(sketch.interact.children).toHaveLength(1);

  logics.stickFan.displayView(false);
  expect([logics.stickFan.adding, leafView.visible, sketch.interact.children]).toEqual([false, false, []]);
  // Closing hands the sash back to the view of its leaf.
  expect((fan.leaf!.view as PartLeafView2D).container.children).toContain(fan.view);
});
