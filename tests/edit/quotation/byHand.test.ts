import { expect, test, vi } from 'vitest';
import { QuotationBudgetData } from '@edit/catalog/quotation/QuotationBudgetData';
import { PartCode } from '@edit/codes/PartCode';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartFrameData } from '@edit/document/frames/PartFrameData';
import type { AreaData } from '@edit/document/graph/AreaData';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import { GlassHoleAddCommand } from '@edit/edits/fills/GlassHoleAddCommand';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import { VertexDragCommand } from '@edit/edits/frames/VertexDragCommand';
import { StickAddCommand } from '@edit/edits/mullions/StickAddCommand';
import { FanAllAddRailCommand } from '@edit/edits/rails/FanAllAddRailCommand';
import type { JsonMap } from '@edit/framework/records/VO';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import type { PointLike } from '@edit/geometry/plane/Point';
import { KeptCutsUtil } from '@edit/quotation/budget/KeptCutsUtil';
import { ProjectExportBudgetCommand } from '@edit/quotation/budget/ProjectExportBudgetCommand';
import { ProjectValidateCommand } from '@edit/quotation/check/ProjectValidateCommand';
import { GlassListLoadDataCommand } from '@edit/server/materials/GlassListLoadDataCommand';
import { designPlan } from '@tests/fixtures/designPlan';
import { EditorServer, run } from '@tests/fixtures/EditorServer';
import { run as edit } from '@tests/fixtures/edits';
import { addLeaf, stickScheme } from '@tests/fixtures/fillings';
import { addFirstFrame } from '@tests/fixtures/frames';
import { addSashBar, loadSashBars, panesOf } from '@tests/fixtures/sashBars';
import { buildDemoStore } from '../../../backend/demo/DemoStore';
import { chooseProduct } from '../server/productLoads';
import { partOf, WINDOW } from './demoWindow';

const server = EditorServer.forTests();

function frame(shape: string, width: number, height: number): PartFrameData {
  const made = addFirstFrame(shape);
  edit(new VertexChangeCommand(made, 'x', width));
  edit(new VertexChangeCommand(made, 'y', height));
  return made;
}

/** Divides a frame between two places, in mm from its lower left corner, and fills both parts. */
function divide({ area, bounds }: PartFrameData, ...ends: readonly (readonly [x: number, y: number])[]): void {
  const points = ends.map(([x, y]): PointLike => ({ x: bounds!.left + x, y: bounds!.bottom - y }));
  edit(new StickAddCommand(stickScheme('自由梃'), area!, points));
  for (const part of area!.children as readonly AreaData[]) addLeaf(part, '异形固定亮');
}

interface Sheet {
  /** "profile length cuts" of the mullions and of all beads and sash bars. */
  readonly bars: readonly string[];
  readonly panes: readonly (readonly [width: number, height: number])[];
  readonly sum: number;
}

/**
 * Worked out with a calculator from the lines of the profiles. Frame bars reach 42 mm inward for what ends on them,
 * mullions 18 mm to each side of their middle; a pane lies 5 mm behind that.
 */
test.each<[string, () => void, Sheet]>([
  [
    'a slanted top, 1500 down to 1200, with a mullion at 500',
    () => {
      const made = frame('free', 1200, 1500);
      const { right, top } = made.bounds!;
      const corner = made.area!.vertexes.find(({ x, y }) => x === right && y === top)!;
      edit(new VertexDragCommand(corner, corner.x, corner.y + 300));
      divide(made, [500, 0], [500, 1375]);
    },
    {
      bars: [
        '102 1298.7 90-76\\',
        '121 1404.2 45/-38\\',
        '121 453.5 38/-52\\',
        '121 1294.2 52/-45\\',
        '121 440 45/-45\\',
        '121 1285.2 45/-38\\',
        '121 659.7 38/-52\\',
        '121 1125.2 52/-45\\',
        '121 640 45/-45\\',
      ],
      panes: [
        [430, 1392.8],
        [630, 1273.8],
      ],
      sum: 2196.17,
    },
  ],
  [
    'a mullion across the upper left corner',
    () => divide(frame('square', 1500, 1200), [0, 700], [500, 1200]),
    {
      bars: [
        '102 660.3 45\\-45/',
        '121 390.5 22/-45\\',
        '121 390.5 45/-22\\',
        '121 552.3 23/-23\\',
        '121 674.5 45/-67\\',
        '121 624.3 68/-68\\',
        '121 974.5 67/-45\\',
        '121 1116 45/-45\\',
        '121 1416 45/-45\\',
      ],
      panes: [
        [373.5, 373.5],
        [1406, 1106],
      ],
      sum: 1835.34,
    },
  ],
  [
    'an L with a level mullion at 1200',
    () => divide(frame('missing_tr', 1800, 1600), [0, 1200], [1800, 1200]),
    {
      bars: [
        '102 1716 90-90',
        '121 340 45/-45\\',
        '121 1716 45/-45\\',
        '121 340 45/-45\\',
        '121 1716 45/-45\\',
        '121 340 45/-45\\',
        '121 1716 45/-45\\',
        '121 1140 45/-45\\',
        '121 816 45/-45\\',
        '121 818 45/-45/',
        '121 918 45\\-45\\',
      ],
      panes: [
        [1706, 330],
        [1706, 1130],
      ],
      sum: 3248.5,
    },
  ],
  [
    'a sash that a bar divides, which is cut as well',
    () => {
      designPlan({ ...WINDOW, frames: [{ width: 900, height: 1200, opening: '右内开' }] });
      loadSashBars(buildDemoStore());
      addSashBar(panesOf(partOf<PartFanData>(PartCode.FAN))[0]!, 'line_h', 400);
    },
    {
      bars: [
        '111 1132 45/-45\\',
        '111 832 45/-45\\',
        '111 1132 45/-45\\',
        '111 832 45/-45\\',
        '113 744 90-90',
        '121 708 90-90',
        '121 708 90-90',
        '121 708 90-90',
        '121 708 90-90',
        '121 314 90-90',
        '121 314 90-90',
        '121 714 90-90',
        '121 714 90-90',
      ],
      panes: [
        [734, 304],
        [734, 704],
      ],
      sum: 1311.28,
    },
  ],
  [
    'a sash with two rails, which are cut and paid as well',
    () => {
      designPlan({ ...WINDOW, frames: [{ width: 900, height: 1200, opening: '右内开' }] });
      const rail = DWConfig.instance.rails.find(({ label }) => label === '三等分')!;
      edit(new FanAllAddRailCommand(partOf<PartFanData>(PartCode.FAN), rail));
    },
    {
      bars: [
        '111 1132 45/-45\\',
        '111 832 45/-45\\',
        '111 1132 45/-45\\',
        '111 832 45/-45\\',
        '115 744 90-90',
        '115 744 90-90',
        '121 708 90-90',
        '121 708 90-90',
        '121 1044 90-90',
        '121 1044 90-90',
      ],
      // 1034 / 3 from middle to middle; the web of a rail is 26 mm wide.
      panes: [
        [734, 331.7],
        [734, 318.7],
        [734, 331.7],
      ],
      sum: 1373.66,
    },
  ],
])('%s', async (_name, draw, sheet) => {
  await server.start();
  await chooseProduct('1101');
  draw();
  const plan = DWConfig.instance.project.data!;
  await run(new ProjectValidateCommand(plan, false));
  await run(new ProjectExportBudgetCommand(plan));
  const { fillsInView, sectionsInView } = plan.budget!;
  const bars = sectionsInView.filter(({ profileID }) => profileID !== '101');
  expect(bars.map(({ cut, finalSize, profileID }) => `${profileID} ${finalSize} ${cut}`).sort()).toEqual(
    [...sheet.bars].sort(),
  );
  const panes = fillsInView.filter(({ layerIndex }) => layerIndex === 1);
  expect(panes.map(({ finalHeight, finalWidth }) => [finalWidth, finalHeight])).toEqual(sheet.panes);
  const kept = Object.values(KeptCutsUtil.of(plan)).flatMap((sizes) => sizes.match(/[\d.]+×[\d.]+/g) ?? []);
  expect(kept).toEqual(sheet.panes.map((sides) => sides.join('×'))); // the workshop's sheet
  expect(plan.price!.amount).toBe(sheet.sum);

  // The 3D model is built from the same lengths.
  const lengths = new Map<unknown, unknown>();
  const collect = ({ id, layout, parts }: JsonMap): void => {
    lengths.set(id, (layout as JsonMap | undefined)?.length);
    for (const part of (parts ?? []) as JsonMap[]) collect(part);
  };
  collect(plan.model as unknown as JsonMap);
  for (const { finalSize, partID } of sectionsInView) if (partID) expect(lengths.get(partID)).toBeCloseTo(finalSize, 0); // rails have no part

  // Only formulas know the panes between rails: a shop without them reads what the list lacks.
  const fan = plan.partsOf(PartCode.FAN).find(({ rail }) => rail);
  const notices = vi.spyOn(ReferLogics.instance.notice, 'tip');
  if (fan) fan.template!.quotationBudgets = [];
  await run(new ProjectExportBudgetCommand(plan));
  expect(notices.mock.calls.map(([{ message }]) => message)).toEqual(
    fan ? ['H1有扇中横，但没有玻纱算料公式，料单中缺少其玻纱！'] : [],
  );
});

test('the workshop reads of another glass than the usual one, of a security mesh, and how rails are sawn', async () => {
  await server.start();
  await chooseProduct('1101');
  designPlan({ ...WINDOW, frames: [{ width: 900, height: 1200, opening: '左内开带防盗网' }] });
  const plan = DWConfig.instance.project.data!;
  await run(new GlassListLoadDataCommand(null, ['413']));
  const [pane] = partOf<PartGlassData>(PartCode.GLASS).layers!;
  pane!.profile = pane!.template!.options!.find(({ label }) => label === '5Low-E')!;
  await run(new ProjectValidateCommand(plan, false));
  expect(KeptCutsUtil.of(plan)).toMatchObject({ 'H1 5Low-E+12A+5': '734×1034', 'D1 金刚网': '736×1036' });
  const rail = DWConfig.instance.rails.find(({ label }) => label === '二等分')!;
  edit(new FanAllAddRailCommand(partOf<PartFanData>(PartCode.FAN), rail));
  await run(new ProjectValidateCommand(plan, false));
  expect(KeptCutsUtil.of(plan)).toMatchObject({ 'H1 扇中横料': '744 90-90', 'H1 5Low-E+12A+5': '734×504、734×504' });
  edit(new GlassHoleAddCommand(partOf(PartCode.GLASS), {}));
  await run(new ProjectValidateCommand(plan, false));
  expect(KeptCutsUtil.of(plan)).toMatchObject({ 'H1 5Low-E+12A+5': '734×504 异形、734×504 异形' }); // as the list has it
});

test.each([
  ['lists its glass as drawn, and a pane more', 2, '734×1034、700×1000'],
  ['has formulas for all glass', 1, '700×1000'],
])('the workshop has the panes of the list where a series %s', async (_name, isFillBudget, panes) => {
  await server.start();
  await chooseProduct('1101');
  designPlan({ ...WINDOW, frames: [{ width: 900, height: 1200, opening: '右内开' }] });
  const plan = DWConfig.instance.project.data!;
  await run(new ProjectValidateCommand(plan, false));
  const fan = partOf<PartFanData>(PartCode.FAN);
  const formula = { material_formula: 'blfanum', glassW_formula: '700', glassH_formula: '1000', number_formula: '1' };
  fan.template!.quotationBudgets = [new QuotationBudgetData({ type: 'S', formula_type: 2, ...formula })];
  fan.bom!.isFillBudget = isFillBudget;
  expect(KeptCutsUtil.of(plan)).toMatchObject({ 'H1 5+12A+5': panes });
});
