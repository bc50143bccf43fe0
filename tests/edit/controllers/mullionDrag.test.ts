/*
 * Drags mullions with a simulated pointer and checks where they may go and which of them cannot be
 * moved. A grab presses on the middle of a bar and hands back the view; while the pointer moves
 * only the view's offset changes, and the drop writes the new place into the plan. The tests
 * therefore compare view.x with placeOf, which reads the plan.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { EdgeCode } from '@edit/codes/EdgeCode';
import { EdgeChangeUtil } from '@edit/document/graph/EdgeChangeUtil';
import type { PartSectionStickData } from '@edit/document/mullions/PartSectionStickData';
import type { PartStickData } from '@edit/document/mullions/PartStickData';
import type { PointLike } from '@edit/geometry/plane/Point';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { planValues } from '@tests/fixtures/edits';
import { addLeaf, addMullion, level, upright } from '@tests/fixtures/fillings';
import { addFirstFrame } from '@tests/fixtures/frames';
import { usePointer } from '@tests/fixtures/usePointer';
import { openSession, type Session } from '@tests/fixtures/session';

const pointer = usePointer();
let session: Session;
beforeEach(() => {
  session = openSession({ runMode: 'erp' });
  loadDemoCatalog();
});

const barOf = (stick: PartStickData): PartSectionStickData => stick.children![0] as PartSectionStickData;
/**
 * The first end is enough for an upright mullion, as both ends share the same x.
 */
const placeOf = ({ edge }: PartStickData): number => edge!.p1!.x;

/** Takes the mullion by its middle. */
function grab(stick: PartStickData): { x: number; y: number } {
  const view = { x: 0, y: 0, data: barOf(stick) };
  session.logics.sketch.partDrag(view, pointer.press(placeOf(stick), 10000));
  return view;
}

describe('an upright mullion at 9800 in a frame from 9000 to 11000', () => {
  let stick: PartStickData;
  beforeEach(() => {
    const { area } = addFirstFrame();
    stick = addMullion(area!, upright(area!, 800));
    // The second part of the area exists only once the mullion has divided it, so the leaf has to
    // come after.
    addLeaf(area!.children![1]!, '左内开');
  });

  test('follows the pointer sideways and is one step of the history', () => {
    const before = planValues();
    const view = grab(stick);
    pointer.move(10250, 10400);
    // The offset is 10250 - 9800 = 450. The 400 the pointer went vertically are ignored, and the
    // plan still says 9800 until the drop.
    expect([view.x, view.y, placeOf(stick)]).toEqual([450, 0, 9800]);
    pointer.drop(10100, 10400);
    // The drop clears the offset, since the mullion is now drawn from its new place and would
    // otherwise appear shifted twice.
    expect([view.x, placeOf(stick)]).toEqual([0, 10100]);
    expect(session.config.select.selectedItems).toEqual([barOf(stick)]);
    session.presenter.undo();
    expect(planValues()).toEqual(before);
  });

  // The pointer is let go far outside the frame, and the place is held at 9000 + 80 = 9080 or
  // 11000 - 80 = 10920.
  test.each([
    ['the left', 500, 9080],
    ['the right', 19000, 10920],
  ])('stays 80 mm from %s side', (_side, aim, place) => {
    grab(stick);
    pointer.drop(aim, 10000);
    expect(placeOf(stick)).toBe(place);
  });

  test('jumps into line with another one', () => {
    const { area } = addFirstFrame();
    addMullion(area!, upright(area!, 1500));
    const view = grab(stick);
    // Both 10401 and 10599 jump to the other mullion at 10500, while 10400 and 10600, exactly 100
    // away, stay where they are.
    const places = [10400, 10401, 10599, 10600].map((aim) => {
      pointer.move(aim, 10000);
      return 9800 + view.x;
    });
    expect(places).toEqual([10400, 10500, 10500, 10600]);
  });

  test('stays where another one ends on it', () => {
    // The level mullion is put into the left part, so one of its ends rests on the upright one.
    const [left] = stick.frame!.area!.children!;
    const other = addMullion(left!, level(left!, 700));
    // Counted after both mullions are in place, so that only a step made by the drag would show.
    const steps = session.presenter.queue.undoHistoryLength;
    grab(stick);
    pointer.drop(10100, 10000);
    expect([placeOf(stick), session.presenter.queue.undoHistoryLength]).toEqual([9800, steps]);
    // Just the mullion that carries another is fixed; the one resting on it can still be dragged.
    // A null result stands for one that cannot.
    expect(session.logics.part.stickDragBoolean(barOf(other))).not.toBeNull();
  });
});

test('a mullion under an arch stays', () => {
  const { area } = addFirstFrame('arc');
  const arch = area!.edges.find(({ code }) => code === EdgeCode.ARC)!;
  const [bottom, { x }] = upright(area!, 800) as [PointLike, PointLike];
  // The upper end is placed on the arch by evaluating its curve at the mullion's x, because the
  // straight top given by upright would not meet it.
  const stick = addMullion(area!, [bottom, { x, y: EdgeChangeUtil.eval(arch.geom, 'x', x, area!.bounds.top) }]);
  expect(session.logics.part.stickDragBoolean(barOf(stick))).toBeNull();
});
