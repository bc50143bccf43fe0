/*
 * Runs the editing commands for walls, texts, dimension rulers, pictures and preferences against a
 * live session and checks what they leave in the plan. Before each test a new session is opened,
 * the demo catalog loaded and the plan taken from the session, so no test sees the parts that
 * another one added. Commands go through `run`, or through `expectRoundTrip`, which hands the
 * command back with its effect in place, so that the test can read results such as `wall` and
 * carry on from there. Expected coordinates rest on a first frame that starts at 9000 on both
 * axes.
 */
import { beforeEach, describe, expect, test, vi } from 'vitest';
import { PartTextUtil } from '@edit/calculation/follow/PartTextUtil';
import { PartCode } from '@edit/codes/PartCode';
import { PartImageData } from '@edit/document/parts/PartImageData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { PartTextData } from '@edit/document/texts/PartTextData';
import type { WallData } from '@edit/document/walls/WallData';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import { ImageAddCommand } from '@edit/edits/pictures/ImageAddCommand';
import { RulerMoveCommand } from '@edit/edits/rulers/RulerMoveCommand';
import { RulerVisibleChangeCommand } from '@edit/edits/rulers/RulerVisibleChangeCommand';
import { ChangeShortCutFontCommand } from '@edit/edits/settings/ChangeShortCutFontCommand';
import { ShortKeyEnabledChangeCommand } from '@edit/edits/settings/ShortKeyEnabledChangeCommand';
import { TextAddCommand } from '@edit/edits/texts/TextAddCommand';
import { TextChangeCommand } from '@edit/edits/texts/TextChangeCommand';
import { TextLeafDelCommand } from '@edit/edits/texts/TextLeafDelCommand';
import { WallAddCommand } from '@edit/edits/walls/WallAddCommand';
import { WallChangeCommand } from '@edit/edits/walls/WallChangeCommand';
import { WallDelCommand } from '@edit/edits/walls/WallDelCommand';
import { DesignConsts } from '@edit/framework/session/DesignConsts';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { expectRoundTrip, run } from '@tests/fixtures/edits';
import { addLeaf } from '@tests/fixtures/fillings';
import { addFirstFrame } from '@tests/fixtures/frames';
import { openSession, type Session } from '@tests/fixtures/session';

let session: Session;
let plan: ProjectData;
beforeEach(() => {
  session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
  plan = session.config.project.data!;
});

const boxOf = ({ left, top, right, bottom }: WallData): number[] => [left, top, right, bottom];

describe('walls', () => {
  test('a free one stands above and to the left of the design, and covers no other', () => {
    // Left equals top and right equals bottom, so a single number, the right side, is enough to
    // tell where the square of 1000 mm lies.
    const corner = (): number => {
      const { left, top, right, bottom, width, height } = expectRoundTrip(new WallAddCommand()).wall!;
      expect([left, right, width, height]).toEqual([top, bottom, 1000, 1000]);
      return right;
    };
    expect(corner()).toBeGreaterThan(10000 - 60);
    // Takes the first wall away again. The next one then has only the frame to keep clear of, and
    // its right side must end at most 60 mm before 9000, where the frame starts.
    session.presenter.undo();
    addFirstFrame();
    const beside = corner();
    expect([beside > 9000 - 60, beside <= 9000]).toEqual([true, true]);
    // The place at the upper left is taken now, so a further wall goes past the right side of the
    // frame, which is at 11000.
    expect(expectRoundTrip(new WallAddCommand()).wall!.left).toBeGreaterThan(11000);
  });

  // Boxes are left, top, right, bottom. The frame covers 9000 to 11000 on both axes and a wall is
  // 120 mm thick, so the left one reaches from 9000 - 120 = 8880 to 9000 and is as high as the
  // frame.
  test.each([
    [0, 'leftWall', [8880, 9000, 9000, 11000]],
    [1, 'topWall', [9000, 8880, 11000, 9000]],
    [2, 'rightWall', [11000, 9000, 11120, 11000]],
    [3, 'bottomWall', [9000, 11000, 11000, 11120]],
  ] as const)('on side %i frame and wall know each other', (side, name, box) => {
    const frame = addFirstFrame();
    const wall = expectRoundTrip(new WallAddCommand(side, frame)).wall!;
    // The link goes both ways: the frame holds the wall under the name of the side, and the wall
    // holds the frame.
    expect([boxOf(wall), frame[name], wall.frame]).toEqual([box, wall, frame]);
    expect(session.logics.select.currSelected).toEqual([wall]);
    // Deleting has to clear both ends of the link and the selection too, or the frame would go on
    // holding a wall that the plan no longer has.
    expectRoundTrip(new WallDelCommand(wall));
    expect([frame[name], wall.frame, plan.walls.length, session.logics.select.currSelected]).toEqual([
      null,
      null,
      0,
      [],
    ]);
  });

  test('one that was resized by hand no longer follows its frame', () => {
    const frame = addFirstFrame();
    const grow = (height: number): void => {
      run(new VertexChangeCommand(frame, 'y', height));
    };
    // The wall starts 2000 mm high and follows the frame to 2200. Moving its bottom by -200 makes
    // it 2000 again, and from then on it keeps that height, although the frame grows to 2400.
    const wall = run(new WallAddCommand(0, frame)).wall!;
    grow(2200);
    expect(wall.height).toBe(2200);
    expectRoundTrip(new WallChangeCommand(wall, ['bottom'], [-200]));
    grow(2400);
    expect(wall.height).toBe(2000);
  });

  test('that under the frames is as wide as the sill', () => {
    addFirstFrame();
    plan.frameWall.right = plan.frameWall.left + 1500;
    // The numbers given to a wall change are distances, not positions: 1500 mm plus 300 gives the
    // 1800 mm of the sill.
    expectRoundTrip(new WallChangeCommand(plan.frameWall, ['right'], [300]));
    expect(plan.sillWidth).toBe(1800);
  });
});

describe('texts', () => {
  test('several at once', () => {
    const texts = ['靠窗', '留缝'].map((label) => new PartTextData({ type: 'text', label }));
    expectRoundTrip(new TextAddCommand(texts));
    expect(plan.texts.toArray()).toEqual(texts);
  });

  test('a leaf keeps its remark when the text is deleted', () => {
    const { area } = addFirstFrame();
    const leaf = addLeaf(area!, '左内开');
    leaf.planeRemark = '主卧';
    const text = PartTextUtil.createLeaf(leaf)!;
    // Clears the texts of leaves that are there already, so that the count of 0 at the end speaks
    // of the text added here.
    for (const old of plan.leafTexts.toArray()) plan.leafTexts.delete(old.id);
    PartTextUtil.add(text);
    // Lowered by hand, so that the check below proves that a new remark does not ask for another
    // validation of the plan.
    plan.needValidate = false;
    expectRoundTrip(new TextChangeCommand('leaf', text, '次卧'));
    // One edit writes both places, the label on the sketch and the remark kept by the leaf.
    // Deleting the text afterwards takes away only the label.
    expect([text.label, leaf.planeRemark, plan.needValidate]).toEqual(['次卧', '次卧', false]);
    expectRoundTrip(new TextLeafDelCommand(text));
    expect([plan.leafTexts.length, leaf.planeRemark]).toEqual([0, '次卧']);
  });

  // A unit behind the number, blanks before it and closing zeros are dropped. Input that does not
  // begin with a number, or that is infinite, becomes 0.
  test.each([
    ['85mm', '85'],
    [' 7.50', '7.5'],
    ['约80', '0'],
    ['Infinity', '0'],
  ])('the feet are %s high', (typed, height) => {
    const text = new PartTextData({ type: 'feet', label: '1' });
    run(new TextChangeCommand('feet', text, typed));
    expect(text.label).toBe(height);
  });
});

test('a ruler of hardware is hidden or moved, and an undo leaves the plan unsaved', () => {
  const { area } = addFirstFrame();
  addLeaf(area!, '左内开');
  const { rulerOffset: ruler } = plan.partsOf(PartCode.METAL_FAN)[0]!;
  const { visible } = ruler;
  expectRoundTrip(new RulerVisibleChangeCommand(ruler, !visible));
  // Besides the new state the ruler records that its visibility was changed.
  expect([ruler.visible, ruler.visibleChanged]).toEqual([!visible, true]);
  expectRoundTrip(new RulerMoveCommand(ruler, ruler.offset, 250));
  expect(ruler.offset).toBe(250);
  // Lowers the mark for unsaved changes, so that it can only be the undo that raises it again. The
  // same undo brings the offset back from 250 to 0.
  session.logics.project.invalidateSave(false);
  session.presenter.undo();
  expect([ruler.offset, plan.needSave]).toEqual([0, true]);
});

test('a picture lies near the middle of the sketch', () => {
  const image = new PartImageData({ sourceType: '2' });
  expectRoundTrip(new ImageAddCommand(image));
  const { tx, ty } = image.matrix!;
  // Checking the smaller against the lower limit and the larger against the upper one covers both
  // coordinates: each lies from 10000 up to, but not including, 10500.
  expect(Math.min(tx, ty)).toBeGreaterThanOrEqual(10000);
  expect(Math.max(tx, ty)).toBeLessThan(10500);
});

describe('preferences', () => {
  // Reads what really lies in the browser's storage, not the settings in memory. An absent entry
  // counts as an empty object.
  const stored = (): unknown => JSON.parse(StorageUtil.local.getItem(DesignConsts.TITLE) ?? '{}');

  test('are kept beside the others; only font sizes concern the plan', () => {
    // Starts lowered: switching the short keys must leave it so, and the font size must raise it.
    plan.needSave = false;
    run(new ShortKeyEnabledChangeCommand(false));
    expect(plan.needSave).toBe(false);
    run(new ChangeShortCutFontCommand('sizeLeaf', 40));
    // NaN must not replace the 40 that was stored just before.
    run(new ChangeShortCutFontCommand('sizeLeaf', NaN));
    expect(plan.needSave).toBe(true);
    // Both settings share one entry, so writing the font size must keep the switch written
    // earlier.
    expect(stored()).toMatchObject({ data: { shortKeyEnabled: false, fonts: { sizeLeaf: 40 } } });
  });

  test('hold until the editor is left when the browser has no room', () => {
    // A throwing `setItem` stands for storage that is full. The command must still change the
    // running session, and the user is told once that the setting will not last.
    vi.spyOn(StorageUtil.local, 'setItem').mockImplementation(() => {
      throw new Error('full');
    });
    run(new ShortKeyEnabledChangeCommand(false));
    expect(session.config.shortKeyEnabled).toBe(false);
    expect(session.prompts).toEqual(['系统设置不允许使用共享对象缓存，当前设置不会被保存！']);
  });
});
