/*
 * Checks the summaries that orders and the next plan take from a drawn plan. Windows are drawn
 * through the Drawing fixture and calculated; then FrameInfoUtil fills a record for one frame,
 * ProjectUtil.exportInfo gives the sums of the plan under a head for the hole or for one frame,
 * and HoleDescUtil words the holes in glass. The last groups check FrameUtil's answers about a
 * frame's shape, contents and neighbours, and what ProjectInfoUtil carries over into the session's
 * scData.
 */
import { beforeEach, describe, expect, test } from 'vitest';
import { ProductData } from '@edit/catalog/products/ProductData';
import { GlassHoleType } from '@edit/codes/GlassHoleType';
import { PartCode } from '@edit/codes/PartCode';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import { PartGlassHoleData } from '@edit/document/fills/PartGlassHoleData';
import { FrameUtil } from '@edit/document/frames/FrameUtil';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { PartMetalFanData } from '@edit/document/hardware/PartMetalFanData';
import { FrameInfoUtil } from '@edit/document/plan/FrameInfoUtil';
import { HoleDescUtil } from '@edit/document/plan/HoleDescUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { ProjectInfoUtil } from '@edit/document/plan/ProjectInfoUtil';
import { ProjectUtil } from '@edit/document/plan/ProjectUtil';
import type { JsonMap } from '@edit/framework/records/VO';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { BudgetData } from '@edit/quotation/budget/BudgetData';
import { calculate, startDrawing } from '@tests/edit/calculation/layout/calculated';
import { type Drawing, rectangle } from '@tests/fixtures/Drawing';
import { openPlan, planSession, storedPlan } from '@tests/fixtures/plans';

/** 1500 x 1200 with a mullion at 600: a fixed light on the left, a sash hung on the right. */
function drawWindow(drawing: Drawing, x = 0): PartFrameData {
  const frame = drawing.frame(rectangle(1500, 1200, x));
  // The mullion leaves two areas, the left one first, and each of them takes a leaf of its own.
  const [left, right] = drawing.mullion(frame.area!, [x + 600, 1200], [x + 600, 0]);
  drawing.leaf(left, '固定亮');
  drawing.leaf(right, '右内开');
  return frame;
}

function window(): { plan: ProjectData; frame: PartFrameData; drawing: Drawing } {
  const { plan, drawing } = startDrawing();
  const frame = drawWindow(drawing);
  calculate(plan);
  // The third decimal is there to show the rounding: records carry 240.13.
  plan.holeThickness = 240.126;
  return { plan, frame, drawing };
}

const recordOf = (frame: PartFrameData): JsonMap => {
  const record: JsonMap = {};
  FrameInfoUtil.exportInfo(frame, record);
  return record;
};

describe('the record of a frame', () => {
  test('of a window with a fixed light and a sash', () => {
    const { frame } = window();
    const record = recordOf(frame);
    // In the record, width is the thickness of the wall and length the side seen from the front.
    // The mullion at 600 divides 1500 into 600 and 900, so the sash has 0.9 x 1.2 = 1.08 and the
    // fixed light 0.6 x 1.2 = 0.72 of the 1.8.
    const [handle, pack] = record.infosMetalAll as JsonMap[];
    // prettier-ignore
    expect(record).toMatchObject({
      type: 'frame', passValidate: 1, width: 240.13, length: 1500, height: 1200, acreage: 1.8,
      bale: 'K1', partID: frame.id, seriesID: '11', productName: '平开窗', colorLabel: '哑光白-深空灰',
      frameLabel: '矩形框', segmentsHorizontal: '600,900', segmentsVertical: '1200', numCornersAttach: 0,
      numLeafActives: 1, acreageLeafActives: 1.08, numLeafBrights: 1, acreageLeafBrights: 0.72,
      numLeafBrightsExcCel: 1, numFanGlasses: 1, numFanYarns: 0, numFanGauzes: 0,
      labelsLeafActive: ['右内开'], namesFanGlass: ['内开扇'], labelsFanGlass: ['5+12A+5'],
      labelsGlassTop: ['5'], labelsGlassMiddle: [], labelsGlassBottom: ['5'], labelsFanYarn: [],
      // The pack stands on no bar: it is listed, but not shown.
      labelsMetalTotal: ['平开执手', '合页'], labelsMetalAll: ['平开执手'], labelsMetalPack: [],
      labelsMetalColorAll: ['银灰'], labelsMetalColorGlass: ['平开执手'], descsMetalReal: ['室内517'],
    });
    // The key has to be absent altogether, not just undefined.
    expect('colorZ_id' in record).toBe(false);
    // prettier-ignore
    expect(handle).toMatchObject({
      hostBale: 'K1', bale: 'H2', position: 'S_0', displayMode: true, isPackMain: 0, packLabel: '',
      profileID: '601', metalColor: '银灰', fanType: 1, fanOpenMode: 203, fanOpenModeLabel: '右内开',
      offsetWindowSill: 600, offsetFanBottom: 517, offsetSectionTop: 566, offsetCenter: 0,
    });
    expect(pack).toMatchObject({
      displayMode: false,
      isPackMain: 1,
      packLabel: '平开五金包',
      profileID: '602',
      price: '116',
    });
  });

  test('names what keeps burglars out', () => {
    const { plan, drawing } = startDrawing();
    const frame = drawing.frame(rectangle(800, 1200));
    drawing.leaf(frame.area!, '左内开带防盗网');
    calculate(plan);
    const [mesh] = plan.partsOf(PartCode.GAUZE);
    expect(recordOf(frame)).toMatchObject({ numFanGauzes: 1, labelsFanGauze: [mesh!.profile!.label] });
  });

  test('sizes between mullions are whole wherever the frame stands', () => {
    const { drawing } = startDrawing();
    const { segmentsHorizontal } = recordOf(drawWindow(drawing, 0.333)); // 1500.333 - 600.333 is 900.0000000000001
    expect(segmentsHorizontal).toBe('600,900');
  });

  test('hardware that the cut list leaves out, or that is none, is left out here', () => {
    const { plan, frame } = window();
    const [handle, pack] = plan.parts.find('code', PartCode.METAL_FAN) as readonly PartMetalFanData[];
    handle!.temMetalFan!.joinBudget = false;
    // On a bar the pack would now be shown, as the handle was. The number 000 on the next line
    // marks it as no hardware, which keeps it out of the metal lists but leaves its name among the
    // packs.
    pack!.position = 'S_1';
    (pack!.profile as unknown as { metalMain: { number: string } }).metalMain.number = '000';
    expect(recordOf(frame)).toMatchObject({ infosMetalAll: [], labelsMetalTotal: [], labelsMetalPack: ['平开五金包'] });
  });

  test('a cancelled glass counts for nothing; its holes are described', () => {
    const { plan, frame } = window();
    const [fixed, sash] = plan.parts.find('code', PartCode.GLASS) as readonly PartGlassData[];
    // numLeafBrights still counts the leaf; only the count that excludes cancelled glass drops to
    // 0.
    fixed!.cancle = true;
    const hole = new PartGlassHoleData(sash!);
    // The position names the point that is measured, here from the left and the top, so these two
    // distances appear in the text.
    hole.init({ r: 25, left: 100, top: 200, position: GlassHoleType.GLASS_LEFT_TOP });
    sash!.holeInfo = [hole];
    expect(recordOf(frame)).toMatchObject({
      numLeafBrights: 1,
      numLeafBrightsExcCel: 0,
      descsGlassHole: ['孔1，圆形，半径：25圆心距左：100，距上：200'],
    });
  });
});

test('a rectangular hole, measured from the glass', () => {
  // A hole without a glass can be described too, since the text is made from the hole's own fields
  // and the number passed in.
  const hole = new PartGlassHoleData(null);
  hole.init({ type: 1, width: 100, height: 50, right: 30, bottom: 40, position: GlassHoleType.GLASS_RIGHT_BOTTOM });
  expect(HoleDescUtil.exportDesc(hole, 2)).toBe('孔2，方形，宽：100, 高：50右下角距右：30，距下：40');
});

describe('what orders say of a plan', () => {
  // Without a host the head speaks for the whole plan; with one, it describes that frame.
  const infoOf = (plan: ProjectData, host: PartFrameData | null = null): JsonMap & { info: JsonMap } => {
    const target: JsonMap = {};
    ProjectUtil.exportInfo(target, plan, host);
    return target as JsonMap & { info: JsonMap };
  };

  test('sums, and each text once', () => {
    const { plan, drawing } = window();
    // This second window is like the first and stands apart from it, so the sums double (2 x 1.8 =
    // 3.6) while equal texts merge into one.
    drawWindow(drawing, 3000);
    plan.count = 4;
    // Weights come from the budget, and the one for a single window is divided by the count: 10 /
    // 4 = 2.5. Long fractions are rounded to six decimals, and a sum that the budget was not given
    // reads 0.
    plan.budget = new BudgetData({ sectionsHeavySum: 10, heavyNoStripSum: 1.23456789 });
    const { info, ...head } = infoOf(plan);
    // prettier-ignore
    expect(info).toMatchObject({
      numFrames: 2, numCorners: 0, numLeafActives: 2, acreageFrames: 3.6, acreageLeafBrights: 1.44,
      sectionsHeavySum: 10, sectionsHeavyOne: 2.5, sectionsWeight: 10, glassHeavySum: 0, heavyNoStripSum: 1.234568,
      labelsProduct: ['平开窗'], labelsFanGlass: ['5+12A+5'], labelsGlassTop: '5', descsGlassHole: '',
    });
    // Hardware is not merged like the texts: each frame keeps its handle and its pack.
    expect((info.infosMetalAll as JsonMap[]).map(({ hostBale }) => hostBale)).toEqual(['K1', 'K1', 'K2', 'K2']);
    expect((info.frames as JsonMap[]).map(({ labelsGlassDefault }) => labelsGlassDefault)).toEqual([
      '5+12A+5',
      '5+12A+5',
    ]);
    // Without hosts the head is the hole's, with the main frame's names.
    expect(head).toMatchObject({ width: plan.holeWidth, wallThickness: 240.13, bale: 'K1' });
    // The head of the hole has no length; the head of a single frame, tested next, does.
    expect('length' in head).toBe(false);
  });

  test('of one frame alone', () => {
    const { plan, drawing } = window();
    const second = drawWindow(drawing, 3000);
    const { info, ...head } = infoOf(plan, second);
    expect(head).toMatchObject({
      width: 240.13,
      length: 1500,
      goods_acreage: 1.8,
      goods_accurateAcreage: 1.8,
      bale: 'K2',
    });
    // Only part of the info narrows to the host: one frame is counted and the variables stay
    // empty, but acreageFrames is still the sum of both windows, 2 x 1.8.
    expect([info.numFrames, info.variables, info.acreageFrames]).toEqual([1, {}, 3.6]);
  });

  test('variables of the formula language, texts in its quotes', () => {
    const { plan } = window();
    const { variables } = infoOf(plan).info;
    // btwz holds two quote characters, a text with nothing in it as a formula would write it,
    // while numbers stand bare.
    expect(variables).toEqual({ btbs: 0, btwz: "''", cthigh: 0, skbzqh: 0, xkbzqh: 0 });
  });
});

describe('frames', () => {
  test('shapes, feet and lines', () => {
    const { frame, plan } = window();
    const area = frame.area!;
    expect([FrameUtil.getFrameShape(frame), FrameUtil.checkElevationArc(area)]).toEqual([0, true]);
    const corner = area.children![0]!.vertexes[0]!;
    // A corner may be off by 0.5 and the frame keeps shape 0. Moved by 0.7 in all, it becomes
    // shape 2, and checkElevationArc turns false as well.
    corner.x += 0.5;
    expect(FrameUtil.checkFrameSahpe(area)).toBe(0);
    corner.x += 0.2;
    expect([FrameUtil.checkFrameSahpe(area), FrameUtil.checkElevationArc(area)]).toEqual([2, false]);
    expect(FrameUtil.bottomEdges(frame)).toEqual([area.edges[3]]);
    expect(FrameUtil.hasNoSectionFrame(frame)).toBe(false);
    expect(FrameUtil.getStickByDirection(frame, 'vertical', 600)).toEqual(plan.parts.find('code', PartCode.STICK));
    expect(FrameUtil.getStickByDirection(frame, 'horizontal', 600)).toEqual([]);
    expect(FrameUtil.checkAxisArea(frame, 'horizontal', 1200)).toBe(true);
    const codes = FrameUtil.retrievePartsInFrame(frame).map(({ code }) => code);
    // The order counts: the frame comes first, and each leaf directly before its own fan.
    expect(codes.join(' ')).toBe('frame stick leaf fan leaf fan');
    const products = [DWConfig.instance.product.data!, new ProductData({ id: 'without designs' })];
    expect(products.map((product) => FrameUtil.canSwitchProduct(frame, product))).toEqual([true, false]);
  });

  test('runs of joined frames end where they close', () => {
    planSession();
    const plan = openPlan(storedPlan('corner'));
    const [main, side] = ['q-main', 'q-side'].map((id) => plan.parts.get(id) as PartFrameData);
    expect(FrameUtil.getFrameByAxis(main!, 'y').map(({ id }) => id)).toEqual(['q-main', 'q-side']);
    // This closes a ring from q-side back to q-main. The walk has to notice a frame it already
    // holds, or it would never end.
    side!.rigupRight = main!;
    expect(FrameUtil.getFrameByAxis(main!, 'y').map(({ id }) => id)).toEqual(['q-main', 'q-side']);
    expect(FrameUtil.getFrameByAxis(main!, 'x')).toEqual([main]);
  });
});

describe('what the next plan starts from', () => {
  beforeEach(() => void planSession());

  test('customer and colours', () => {
    const { plan, frame } = window();
    const { scData } = DWConfig.instance;
    // The plan brings no such remark, so retrieveinfo must leave the session's own in place.
    scData.info.orderRemark = 'kept';
    plan.parse({ customername: 'A', province_id: '7', rec_remark: 'x' }, false);
    ProjectInfoUtil.retrieveinfo(plan);
    expect(scData.info).toMatchObject({ customername: 'A', provinceID: '7', recRemark: '', orderRemark: 'kept' });
    const { a, b } = frame.colors;
    expect([scData.color.frameA, scData.color.frameB, scData.color.cornerA]).toEqual([a, b, null]);
    // The plan's rec_remark is handed on only with inherit set; the first call left it empty.
    DWConfig.instance.inherit = true;
    ProjectInfoUtil.retrieveinfo(plan);
    expect(scData.info.recRemark).toBe('x');
  });

  test('a frame with a single colour leaves that of the others outdoors', () => {
    const { plan, frame } = window();
    const { color } = DWConfig.instance.scData;
    // Remembered before the frame is given a single colour, to show that frameB is not overwritten
    // with colour a.
    const outdoors = (color.frameB = frame.colors.b);
    frame.bom!.multicolor = false;
    frame.colors.b = frame.colors.a;
    ProjectInfoUtil.retrieveinfo(plan);
    expect([color.frameA, color.frameB]).toEqual([frame.colors.a, outdoors]);
  });
});
