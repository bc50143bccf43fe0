import { beforeEach, describe, expect, test, vi } from 'vitest';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DockUtil } from '@edit/edits/frames/DockUtil';
import { PartPropertyChangeCommand } from '@edit/edits/parts/PartPropertyChangeCommand';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { run } from '@tests/fixtures/edits';
import { addLeaf } from '@tests/fixtures/fillings';
import { addBeside, addFirstFrame, boxOf } from '@tests/fixtures/frames';
import { openSession, type Session } from '@tests/fixtures/session';

let session: Session;
let plan: ProjectData;
beforeEach(() => {
  session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
  plan = session.config.project.data!;
});

const setSill = (width: number, height: number): void => {
  run(new PartPropertyChangeCommand(plan, 'sillWidth', width, { updateAll: true }));
  run(new PartPropertyChangeCommand(plan, 'sillHeight', height, { updateAll: true }));
};
const wall = (): number[] => {
  const { left, top, right, bottom, realBottom } = plan.frameWall;
  return [left, top, right, bottom, realBottom];
};

describe('the wall under the frames', () => {
  test.each([
    ['a low sill', 50, 11100, 11050],
    ['a high sill', 800, 11500, 11800],
  ])('%s is measured as it is, but drawn between limits', (_name, height, bottom, realBottom) => {
    addFirstFrame();
    setSill(1500, height);
    expect(wall()).toEqual([9000, 11000, 10500, bottom, realBottom]);
  });

  test('lies below the lowest frame, and sideways where it was moved to', () => {
    const frame = addFirstFrame();
    setSill(1500, 300);
    plan.frameWall.left = 9200;
    addBeside(frame, DockUtil.BOTTOM);
    expect(wall()).toEqual([9200, 13000, 10700, 13300, 13300]);
    session.presenter.undo();
    expect(wall()).toEqual([9200, 11000, 10500, 11300, 11300]);
  });
});

test('a design can be put into the middle of the sketch', () => {
  const frame = addFirstFrame();
  for (const vertex of plan.vertexes.toArray()) vertex.x += 700;
  session.logics.sketch.translateToCenter();
  expect(boxOf(frame)).toEqual([9000, 9000, 2000, 2000]);
});

describe('a press on the sketch', () => {
  test('on the number of a part selects it and offers what can be done with it', () => {
    const { config, logics } = session;
    const frame = addFirstFrame();
    const leaf = addLeaf(frame.area!, '右内开');
    const [sash] = PartUtil.retrieveFansByLeaf(leaf)!;
    logics.select.click = vi.fn();
    const menu = vi.spyOn(logics.shortcut, 'displayMenu');
    const editable = vi.spyOn(plan, 'editable', 'get').mockReturnValue(true);
    logics.sketch.baleClick({ part: frame });
    logics.sketch.baleClick({ part: sash! });
    expect(config.select.selectedItems).toEqual([sash]);
    editable.mockReturnValue(false);
    logics.sketch.baleClick({ part: frame });
    expect(config.select.selectedItems).toEqual([frame]);
    expect(menu.mock.calls.filter(([show]) => show)).toEqual([
      [true, frame],
      [true, leaf, sash],
    ]);
  });
});

describe('measured openings', () => {
  const rectangle = (width: number, height: number): object[] => [
    [
      { x: 0, y: 0 },
      { x: width, y: 0 },
    ],
    [
      { x: width, y: 0 },
      { x: width, y: height },
    ],
    [
      { x: width, y: height },
      { x: 0, y: height },
    ],
    [
      { x: 0, y: height },
      { x: 0, y: 0 },
    ],
  ];
  test.each([
    ['side by side around the middle', [{ index: 0 }, { index: 1 }], [8460, 9250]],
    ['the second one is the main one', [{ index: 1 }, { index: 0 }], [8460 + 2000 + 80, 9250]],
    ['none is the main one', [{ index: 1 }, { index: 2 }], [10000, 10000]],
  ])('%s', (_name, [first, second], offset) => {
    session.config.yun.projectInfo = [
      { ...first, outLine: rectangle(2000, 1500) },
      { ...second, outLine: rectangle(1000, 1200) },
      {
        index: 3,
        outLine: [
          [
            { x: 0, y: 0 },
            { x: 9, y: 9 },
          ],
        ],
      }, // doesn't close
    ];
    session.logics.sketch.parseData();
    const { config } = session;
    expect([config.dataOffSetX, config.dataOffSetY]).toEqual(offset);
    expect(config.outLineDatas).toHaveLength(2);
  });

  test('the design goes into its hole', () => {
    const frame = addFirstFrame();
    session.config.yun.projectInfo = [{ index: 0, outLine: rectangle(4000, 3000), current: rectangle(1000, 1000) }];
    session.logics.sketch.parseData();
    expect([frame.bounds!.left, frame.bounds!.top]).toEqual([8000, 8500]);
  });
});
