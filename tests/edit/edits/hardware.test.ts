/*
 * Tests of the heights of handles and of the choice of hardware. A default height follows the
 * frame, a typed one stays until it is reset or no longer fits its sash. Tests add leaves to one
 * frame of 2000 by 2000 mm, run commands on it and read the result through handles() and
 * heights(), which look into the session's current plan at each call and so also work after the
 * plan has been replaced.
 */
import { beforeEach, expect, test } from 'vitest';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartMetalFanData } from '@edit/document/hardware/PartMetalFanData';
import { ProjectData } from '@edit/document/plan/ProjectData';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import { ChangeAllMetalsCommand } from '@edit/edits/hardware/ChangeAllMetalsCommand';
import { FrameMetalOffsetSillChange } from '@edit/edits/hardware/FrameMetalOffsetSillChange';
import { MetalChangeCommand } from '@edit/edits/hardware/MetalChangeCommand';
import { MetalOffsetChangeAllCommand } from '@edit/edits/hardware/MetalOffsetChangeAllCommand';
import { MetalOffsetChangeCommand } from '@edit/edits/hardware/MetalOffsetChangeCommand';
import { MetalOffsetResetCommand } from '@edit/edits/hardware/MetalOffsetResetCommand';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { expectRoundTrip, run } from '@tests/fixtures/edits';
import { addLeaf, addMullion, level, upright } from '@tests/fixtures/fillings';
import { addBeside, addFirstFrame } from '@tests/fixtures/frames';
import { openSession, type Session } from '@tests/fixtures/session';

const HANDLES = 'S_2';

let session: Session;
let frame: PartFrameData;
beforeEach(() => {
  session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
  frame = addFirstFrame();
});

/** Of the sashes, in the plan's order. */
const handles = (): PartMetalFanData[] =>
  session.config.project.data!.partsOf(PartCode.METAL_FAN).filter(({ position }) => position === HANDLES);
const heights = (): number[] => handles().map(({ offset }) => offset);
/**
 * Reads the variable frame when called, so a test that opens another plan has to point frame to
 * the new plan first.
 */
const grow = (height: number): void => {
  run(new VertexChangeCommand(frame, 'y', height));
};

test('a typed height stays when the frame grows, a default follows it', () => {
  addMullion(frame.area!, upright(frame.area!, 1000));
  for (const area of frame.area!.children!) addLeaf(area, '左内开');
  // The default is half the frame's height: 1000 of 2000, and 1200 once the frame is 2400 high.
  expect(heights()).toEqual([1000, 1000]);
  expectRoundTrip(new MetalOffsetChangeCommand(handles()[0]!, 900));
  grow(2400);
  expect(heights()).toEqual([900, 1200]);
  // The reset forgets the typed 900, and the handle is back at the default for the present height,
  // not at the 1000 it started from.
  expectRoundTrip(new MetalOffsetResetCommand([handles()[0]!]));
  expect(heights()).toEqual([1200, 1200]);
});

test('the same in a plan that is opened again', () => {
  addMullion(frame.area!, upright(frame.area!, 1000));
  for (const area of frame.area!.children!) addLeaf(area, '左内开');
  run(new MetalOffsetChangeCommand(handles()[0]!, 900));
  const { project } = session.config;
  const file = project.data!.toJSONObject();
  // The new plan must be in the session before handles() is used again, and frame must be the one
  // of that plan, or grow() would change the old one.
  const opened = (project.data = new ProjectData());
  opened.parse(file);
  frame = opened.mainFrame!;
  grow(2400);
  expect(heights()).toEqual([900, 1200]);
});

test('all at once, as far as each bar reaches', () => {
  const { area } = frame;
  // The level mullion lies 1200 below the top, which leaves a lower sash of about 800. Its handle
  // is found by height, so the test doesn't depend on the order in the plan.
  addMullion(area!, level(area!, 1200));
  for (const child of area!.children!) addLeaf(child, '左内开');
  const lower = handles().findIndex(({ offset }) => offset < 800);
  // Heights count from the bottom of the frame. 1900 lies within the upper sash and is taken as it
  // is, but the lower sash ends long before, so its handle stops at the reach of its bar.
  expectRoundTrip(new MetalOffsetChangeAllCommand(1900));
  expect(heights()[lower]).toBeLessThan(850);
  expect(heights()[1 - lower]).toBe(1900);
  // Aimed at one, those in sashes that begin elsewhere don't follow.
  const before = heights();
  expectRoundTrip(new MetalOffsetChangeAllCommand(300, handles()[lower]!));
  expect(heights()).toEqual(before.map((height, i) => (i === lower ? 300 : height)));
});

test('a handle stands on its sash as a whole, whatever becomes of the window', () => {
  const { product } = session.config;
  // Chosen before the door is added, so that the door is of this product and its handles start at
  // 1050.
  product.data = product.list.get('1102')!; // handles at 1050
  const door = addBeside(frame, DockUtil.RIGHT);
  // The mullion 300 below the top leaves 1700 under it. The upper sash begins above the default of
  // 1050, so its handle is lifted to the lowest place where it fits, while the lower one stays at
  // 1050.
  addMullion(door.area!, level(door.area!, 300));
  for (const area of [frame.area!, ...door.area!.children!]) addLeaf(area, '左内开');
  run(new MetalOffsetChangeCommand(handles()[0]!, 1400));
  grow(1500);
  expect(heights()).toEqual([1400, 1820, 1050]); // half a mullion, half a sash bar, half a handle above 1700
  // At 1500 the typed 1400 still held. Now it would be at the very top of the frame, so it comes
  // down to 1255; the door's handles don't change with the neighbour.
  grow(1400);
  expect(heights()).toEqual([1255, 1820, 1050]);
});

test('the height of a whole frame leaves level bars alone', () => {
  addLeaf(frame.area!, '上悬外开');
  // Flags, not the imported function of the same name: truthy for hardware whose height is
  // displayed. They are read before the command, and only the pieces marked here are expected at
  // 900; the others keep their offset.
  const upright = session.config.project.data!.partsOf(PartCode.METAL_FAN).map(({ offsetDisplay }) => offsetDisplay);
  const metals = session.config.project.data!.partsOf(PartCode.METAL_FAN);
  const before = metals.map(({ offset }) => offset);
  expectRoundTrip(new FrameMetalOffsetSillChange(frame, 900));
  expect(frame.metalOffsetSill).toBe(900);
  expect(metals.map(({ offset }) => offset)).toEqual(before.map((height, i) => (upright[i] ? 900 : height)));
});

test('an undone height leaves the plan unsaved', () => {
  addLeaf(frame.area!, '左内开');
  run(new MetalOffsetChangeAllCommand(900));
  // Marks the plan as saved with the height 900 in it. Undoing after that makes the plan differ
  // from what was saved, so needSave must be true again although the height is back at 1000.
  session.logics.project.invalidateSave(false);
  session.presenter.undo();
  expect([heights(), session.config.project.data!.needSave]).toEqual([[1000], true]);
});

test('another handle, and a pack remembers when it was chosen', () => {
  addLeaf(frame.area!, '左内开带纱');
  const { metals, packs } = session.config.profile;
  const [pack] = session.config.project.data!.partsOf(PartCode.METAL_FAN).filter(({ type }) => type === 2);
  const [handle] = handles();
  handle!.metalInvalid = true;
  // Handle 600 replaces the handle and clears its flag, but the pack, which is hardware of type 2,
  // keeps its 651.
  expectRoundTrip(new ChangeAllMetalsCommand(metals.get('600')!));
  expect([handle!.profileID, handle!.metalInvalid, pack!.profileID]).toEqual(['600', false, '651']);
  // An old time, so that the change can be seen. The pack chosen next is the one already there,
  // and it must still take over the profile's update time.
  pack!.metalPackUpdateTime = 1;
  const profile = packs.get('651')!;
  expectRoundTrip(new MetalChangeCommand([{ part: pack!, profile }]));
  expect(pack!.metalPackUpdateTime).toBe(profile.updateTime);
});
