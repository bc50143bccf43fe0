/*
 * Checks the geometry that a plan is drawn with: moving and crossing lines and arcs, the outlines
 * of bars, leaves, sashes, glass and hardware, and the cuts at the ends of bars. The tests on
 * drawings set up frames, mullions and leaves through the Drawing fixture and read shapePoints or
 * center, which need no call to calculate and follow later changes. In the plane used here y grows
 * downwards, so the top of a 1200 high window lies at y 0.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFillData } from '@edit/document/fills/PartFillData';
import type { PartMetalFanData } from '@edit/document/hardware/PartMetalFanData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import type { PartLeafData } from '@edit/document/leaves/PartLeafData';
import type { PartSectionData } from '@edit/document/parts/PartSectionData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { withCoords } from '@edit/document/plan/withCoords';
import { LapUtil } from '@edit/document/profiles/LapUtil';
import { ShapeUtil } from '@edit/document/profiles/ShapeUtil';
import { Arc2D } from '@edit/geometry/plane/Arc2D';
import type { PointLike } from '@edit/geometry/plane/Point';
import { Vector2D } from '@edit/geometry/plane/Vector2D';
import { SLIDER, startDrawing } from '@tests/edit/calculation/layout/calculated';
import { rectangle } from '@tests/fixtures/Drawing';
import { openSession } from '@tests/fixtures/session';

/**
 * Adding 0 turns -0 into 0; toEqual tells the two apart.
 */
const round = (value: number): number => Math.round(value * 100) / 100 + 0;

const list = (points: readonly PointLike[] | null): number[][] => points!.map(({ x, y }) => [round(x), round(y)]);

const rectOf = (points: readonly PointLike[] | null): number[] => {
  const { x, y, width, height } = ShapeUtil.calcRect(points!);
  return [x, y, width, height].map(round);
};

const find = <T>(plan: ProjectData, code: string): T[] => [...plan.parts.find('code', code)] as T[];

describe('lines', () => {
  beforeEach(() => void openSession());

  // Half a circle over the chord from (0, 0) to (1000, 0).
  const arch = new Arc2D({ x: 0, y: 0 }, { x: 1000, y: 0 }, { x: 500, y: 0 }, false);

  // The slanted line moves by 10 x 0.7071 = 7.07 along both axes. The arch loses 40 of its radius
  // of 500, so its ends move in to 40 and 960.
  test.each([
    ['a side moves to the right of its way', new Vector2D(0, 100, 0, 0), 40, [40, 100, 40, 0]],
    ['a slanted one too', new Vector2D(0, 0, 100, 100), 10, [-7.07, 7.07, 92.93, 107.07]],
    ['an arch shrinks', arch, 40, [40, 0, 960, 0]],
  ])('%s', (_case, line, by, [x1, y1, x2, y2]) => {
    const moved = ShapeUtil.offset(line, by);
    expect(list([moved.start, moved.end])).toEqual([
      [x1, y1],
      [x2, y2],
    ]);
    const back = ShapeUtil.offset(line, by, true);
    expect(list([back.start, back.end])).toEqual([
      [x2, y2],
      [x1, y1],
    ]);
  });

  test('an arch meets a level line at the point that is nearer to the reference', () => {
    // At 300 from its centre a circle of radius 500 is cut 400 to either side, at x 100 and 900. A
    // line at 600 does not reach it, hence the null.
    const level = new Vector2D(0, -300, 1000, -300);
    expect(ShapeUtil.intersect(arch, level, { x: 0, y: 0 })).toMatchObject({ x: 100 });
    expect(ShapeUtil.intersect(arch, level, { x: 1000, y: 0 })).toMatchObject({ x: 900 });
    expect(ShapeUtil.intersect(arch, new Vector2D(0, -600, 1000, -600))).toBeNull();
  });

  test('an arc whose ends change places runs the short way between them', () => {
    // The new ends come in reverse order. If the arc kept its old sense of turning, it would run
    // round the far side of the circle, more than half a turn.
    const turned = ShapeUtil.resolveLine(arch, { x: 900, y: -300 }, { x: 100, y: -300 }) as Arc2D;
    expect(Math.abs(turned.radianEnd - turned.radianStart)).toBeLessThan(Math.PI);
  });

  test('an outline closes over sides in line, steps and sides without length', () => {
    const sides = [
      new Vector2D(0, 100, 0, 0),
      new Vector2D(0, 0, 50, 0),
      new Vector2D(50, 0, 50, 0),
      new Vector2D(50, 10, 100, 10), // stands back by 10
      new Vector2D(100, 10, 100, 60),
      new Vector2D(100, 60, 100, 100),
      new Vector2D(100, 100, 0, 100),
    ];
    // Parallel sides have no single crossing point, so the step keeps both its ends, (50, 0) and
    // (50, 10), and the sides in line keep their joint (100, 60). The side without length adds no
    // point.
    expect(list(ShapeUtil.calculateIntersectionShape(sides))).toEqual([
      [0, 100],
      [0, 0],
      [50, 0],
      [50, 10],
      [100, 10],
      [100, 60],
      [100, 100],
    ]);
  });
});

describe('the drawing', () => {
  function drawWindow(): ProjectData {
    const { plan, drawing } = startDrawing();
    const frame = drawing.frame(rectangle(1500, 1200));
    const [left, right] = drawing.mullion(frame.area!, [600, 1200], [600, 0]);
    drawing.leaf(left, '固定亮');
    drawing.leaf(right, '右内开');
    return plan;
  }

  test('bars have the width of their kind and meet each other', () => {
    const plan = drawWindow();
    const [side] = find<PartSectionData>(plan, PartCode.SECTION_FRAME);
    const [mullion] = find<PartSectionData>(plan, PartCode.SECTION_STICK);
    const [stile] = find<PartSectionData>(plan, PartCode.SECTION_FAN);
    // The bar is 50 wide and mitred at both ends, so its inner edge is shorter by 50 at each of
    // them.
    expect(list(side!.shapePoints)).toEqual([
      [0, 1200],
      [0, 0],
      [50, 50],
      [50, 1150],
    ]);
    // The mullion is 50 wide about its axis at 600 and runs between the frame bars; the sash bar
    // therefore starts at 625.
    expect(rectOf(mullion!.shapePoints)).toEqual([575, 50, 50, 1100]);
    expect(list(stile!.shapePoints)).toEqual([
      [625, 1150],
      [625, 50],
      [665, 90],
      [665, 1110],
    ]);
  });

  test('under a half circle beads meet at its springing', () => {
    const { plan, drawing } = startDrawing();
    const { area } = drawing.frame(
      [
        [0, 1200],
        [0, 500, 500],
        [1000, 500],
        [1000, 1200],
      ],
      '拱形框',
    );
    drawing.leaf(area!, '固定亮');
    const [side, arch] = find<PartSectionData>(plan, PartCode.SECTION_BATTEN);
    const [left, bottom, width] = [50, 500, 20];
    // The side bead runs from the springing at 500 to the frame bar at 1150, so it is 650 long.
    // Its two upper corners have to be corners of the arch bead too, or the beads would not meet.
    expect(rectOf(side!.shapePoints)).toEqual([left, bottom, width, 650]);
    expect(list(arch!.shapePoints)).toEqual(
      expect.arrayContaining([
        [left, bottom],
        [left + width, bottom],
      ]),
    );
  });

  test('leaves, sashes and fills lie inside each other', () => {
    const plan = drawWindow();
    const [, leaf] = find<PartLeafData>(plan, PartCode.LEAF);
    const [, fan] = find<PartFanData>(plan, PartCode.FAN);
    const [, glass] = find<PartFillData>(plan, PartCode.GLASS);
    expect(rectOf(leaf!.shapePoints)).toEqual([625, 50, 825, 1100]);
    expect(rectOf(fan!.shapePoints)).toEqual([625, 50, 825, 1100]);
    expect(rectOf(ShapeUtil.getShapePointsFan(fan!, true))).toEqual([685, 110, 705, 980]); // 40 and 20 further in
    expect(rectOf(glass!.shapePoints)).toEqual([685, 110, 705, 980]);
  });

  test('it is the same window in the 3D coordinates', () => {
    const plan = drawWindow();
    // This is a function because outlines depend on the coordinates in force when they are read:
    // the second reading has to happen inside withCoords.
    const outlines = (): number[][] =>
      plan.parts.toArray().flatMap(({ shapePoints }) => (shapePoints ? [rectOf(shapePoints)] : []));
    // The height is taken off as well, because a rectangle is given by its smallest y, which after
    // the turn belongs to the opposite side.
    const turned = outlines().map(([x, y, width, height]) => [x, 1200 - y! - height!, width, height]);
    expect(withCoords(plan, 'a3d', outlines)).toEqual(turned);
  });

  test('hardware stands on the middle of its bar, at its height and not beyond the end', () => {
    // The hardware with position -1 stands on no bar, so it is passed over.
    const handle = find<PartMetalFanData>(drawWindow(), PartCode.METAL_FAN).find(({ position }) => position !== '-1')!;
    // x is the middle of a 40 wide sash bar that starts at 625. The offset counts from the bottom
    // of the window: 1200 - 900 = 300.
    expect(handle.center).toMatchObject({ x: 645, y: 600 });
    handle.offset = 900;
    expect(handle.center).toMatchObject({ x: 645, y: 300 });
    handle.offset = 5000;
    expect(handle.center).toMatchObject({ x: 645, y: 145 }); // frame 50, half a sash bar 20, half a handle 75
    expect(ShapeUtil.getShapePointMetal(handle, true)).toMatchObject({ x: 645, y: 600 });
  });

  test('sliding sashes overlap where they meet, and not in the middle of four', () => {
    const { plan, drawing } = startDrawing(SLIDER);
    drawing.leaf(drawing.frame(rectangle(1600, 1200)).area!, '四扇推拉带纱');
    const [first, second, third, last] = find<PartFanData>(plan, PartCode.FAN)
      .filter(({ type }) => type === 1)
      .sort((a, b) => a.split - b.split)
      .map((fan) => rectOf(fan.shapePoints));
    // The sashes are divided at 400, 800 and 1200. Each reaches 20 beyond the lines at 400 and
    // 1200 that it touches, while at 800 the middle two only meet.
    expect([first![0], first![2]]).toEqual([50, 370]); // 50 to 400 + 20
    expect([second![0], second![2]]).toEqual([380, 420]);
    expect([third![0], third![2]]).toEqual([800, 420]);
    expect([last![0], last![2]]).toEqual([1180, 370]);
    // Glass fills its sash between the bars, which are 40 wide, on the side that overlaps, too.
    const glasses = find<PartFillData>(plan, PartCode.GLASS).map(({ shapePoints }) => rectOf(shapePoints));
    expect(glasses.map(([left, , width]) => [left, width])).toEqual([
      [90, 290],
      [420, 340],
      [840, 340],
      [1220, 290],
    ]);
  });
});

describe('joints', () => {
  test('may be changed where a mullion meets the frame away from its corners', () => {
    const { plan, drawing } = startDrawing();
    const frame = drawing.frame(rectangle(1500, 1200));
    const [, right] = drawing.mullion(frame.area!, [600, 1200], [600, 0]);
    drawing.mullion(right, [600, 500], [1500, 500]);
    plan.version = '2.11.14.50';
    const [upright, level] = find<PartSectionData>(plan, PartCode.SECTION_STICK);
    expect([upright!.lapA, upright!.lapB, level!.lapA, level!.lapB].map((lap) => lap!.changable)).toEqual([
      true,
      true,
      false, // it meets the first mullion
      true,
    ]);
    // Versions have to be compared number by number: as text, 2.9 would come after 2.11.
    plan.version = '2.9';
    expect(upright!.lapA!.changable).toBe(false);
  });

  // The slanted cut changes by 28.8675 over 50, a slope of 30 degrees, which leaves 60 between the
  // cut and the bar. Its normal is the sine and cosine of 30 degrees, 0.5 and 0.8660254.
  test.each([
    ['square', null, '90', { x: 0, y: 0, z: 1 }],
    ['at 60 degrees', new Vector2D(0, 0, 50, -28.8675), '60\\', { x: 0.5, y: 0, z: 0.8660254 }],
  ])('an end cut %s', (_case, cut, label, normal) => {
    const { drawing } = startDrawing();
    const [bar, next] = drawing.frame(
      [
        [0, 1200],
        [0, 0],
        [1000, 300],
        [1000, 1200],
      ],
      '自由框',
    ).children as PartSectionData[];
    // The layout is filled by hand, since nothing has been calculated for this drawing.
    Object.assign(bar!.layout, { line: new Vector2D(0, 0, 0, 1200), length: 1200 });
    const lap = Object.assign(bar!.lapA!, { cut, part: next });
    const face = LapUtil.calculateCutface(lap);
    expect(face.normal.x).toBeCloseTo(normal.x, 6);
    expect(face.normal.z).toBeCloseTo(normal.z, 6);
    expect(LapUtil.calculateCutAngle(lap, -90)).toBe(label);
    expect(LapUtil.calculateCutAngle(lap, -90, false)).toBe(label.slice(0, 2));
  });
});
