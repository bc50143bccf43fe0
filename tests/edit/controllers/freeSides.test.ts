import { beforeEach, expect, test, vi } from 'vitest';
import type { SchemeBomCornerData } from '@edit/catalog/schemes/SchemeBomCornerData';
import type { SchemeFrameData } from '@edit/catalog/schemes/SchemeFrameData';
import { sidesForCorner, sidesForFrame, sidesForWall } from '@edit/controllers/parts/freeSides';
import { AreaUtil } from '@edit/document/graph/AreaUtil';
import { CornerAddCommand } from '@edit/edits/corners/CornerAddCommand';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { FrameAddCommand } from '@edit/edits/frames/FrameAddCommand';
import { WallAddCommand } from '@edit/edits/walls/WallAddCommand';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { run } from '@tests/fixtures/edits';
import { addBeside, addFirstFrame, outline } from '@tests/fixtures/frames';
import { mockPanel } from '@tests/fixtures/mockPanel';
import { openSession, type Session } from '@tests/fixtures/session';

let session: Session;
beforeEach(() => {
  session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
});

const SIDES = ['left', 'top', 'right', 'bottom'];
const named = (flags: readonly boolean[]): string => SIDES.filter((_, side) => flags[side]).join(' ');
const frames = (): readonly SchemeFrameData[] => DWConfig.instance.product.data!.frames!;
const design = (shape: string): SchemeFrameData => frames().find((scheme) => scheme.shape === shape)!;
const post = (angle: number): SchemeBomCornerData =>
  DWConfig.instance.bom.data!.cornerUsing!.find((scheme) => scheme.angle === angle)!;

test('walls and neighbours take the sides of a frame', () => {
  const frame = addFirstFrame();
  run(new WallAddCommand(DockUtil.LEFT, frame));
  run(new FrameAddCommand(design('square'), frame, DockUtil.RIGHT));
  expect(named(sidesForFrame(design('square'), frame))).toBe('top bottom');
  expect(named(sidesForFrame(design('arc'), frame))).toBe('top');
  expect(named(sidesForCorner(post(90), frame))).toBe('top bottom');
  expect(named(sidesForWall(frame))).toBe('top bottom');
});

test('below an arched frame there is room for a square one only', () => {
  const frame = run(new FrameAddCommand(design('arc'), null, DockUtil.FREE, true)).frame!;
  expect(named(sidesForFrame(design('square'), frame))).toBe('bottom');
  expect(named(sidesForFrame(design('arc'), frame))).toBe('');
  expect(named(sidesForCorner(post(90), frame))).toBe('bottom');
});

test('a corner post at a frame bars only other posts', () => {
  const frame = addFirstFrame();
  const corner = run(new CornerAddCommand(post(180), frame, DockUtil.RIGHT)).corner!;
  expect(named(sidesForFrame(design('square'), frame))).toBe('left top right bottom');
  expect(named(sidesForCorner(post(90), frame))).toBe('left top bottom');
  expect(named(sidesForCorner(post(180), corner))).toBe('right');
});

test('the last frame is offered first, and the choice adds beside it', () => {
  const { logics, views } = session;
  const first = addFirstFrame();
  const second = run(new FrameAddCommand(design('square'), first, DockUtil.RIGHT)).frame!;
  const told: Record<string, unknown> = {};
  const note = (name: string) => (value: unknown) => void (told[name] = value);
  const notes = { setEnables: note('sides'), setProvinceList: note('parts'), setSelectedIndex: note('index') };
  views.setPanel('addOption', mockPanel<'addOption'>({ ...notes, setVisible: note('shown') }));

  logics.addOption.displayView(true, design('square'), 'frame');
  expect(told).toEqual({ parts: [first, second], index: 1, shown: true, sides: [false, true, true, true, true, true] });
  logics.addOption.add(DockUtil.RIGHT, second);
  expect([told.shown, DWConfig.instance.project.data!.frames.length]).toEqual([false, 3]);
  expect(DockUtil.getNeighbour(second, DockUtil.RIGHT)?.code).toBe('frame');
  logics.addOption.displayView(true, design('square'));
  logics.addOption.add(DockUtil.FREE, second);
  expect(DockUtil.getNeighbour(DWConfig.instance.project.data!.frames.at(-1)!, DockUtil.LEFT)).toBeNull();
});

test('a bent post is joined to a frame without a question', () => {
  const frame = addFirstFrame();
  session.logics.addOption.displayView(true, post(135), 'corner');
  session.logics.addOption.add(DockUtil.RIGHT, frame);
  expect(DockUtil.getNeighbour(frame, DockUtil.RIGHT)).toMatchObject({ code: 'corner', angle: 135 });
});

test('an outline drawn for a frame that was refused is no other frame', () => {
  const { config, logics } = session;
  const first = addFirstFrame();
  addBeside(first, DockUtil.RIGHT);
  logics.frameFree.drawShape = outline([0, 900], [0, 0], [700, 300], [700, 900]);
  logics.frame.addFrame(design('square'));
  logics.addOption.add(DockUtil.FREE, null);
  expect(config.project.data!.frames.map(({ area }) => AreaUtil.isRectangle(area!))).toEqual([true, true, true]);
});

test('nobody is asked any more where to join a part to a plan that was closed', () => {
  const { config, logics, views } = session;
  const setVisible = vi.fn<(visible: boolean) => void>();
  views.setPanel('addOption', mockPanel<'addOption'>({ setVisible }));
  const frame = addFirstFrame();
  logics.frame.addFrame(design('square'));
  logics.project.create();
  expect(setVisible).toHaveBeenLastCalledWith(false);
  logics.addOption.add(DockUtil.RIGHT, frame);
  expect(config.project.data!.frames).toEqual([]);
});
