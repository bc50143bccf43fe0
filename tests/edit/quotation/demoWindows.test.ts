import { expect, test } from 'vitest';
import { LeafType } from '@edit/codes/LeafType';
import { PartCode } from '@edit/codes/PartCode';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { FanAllAddRailCommand } from '@edit/edits/rails/FanAllAddRailCommand';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { JsonMap } from '@edit/framework/records/VO';
import { ArcMathUtil } from '@edit/geometry/ArcMathUtil';
import { MathUtil } from '@edit/geometry/MathUtil';
import { isLettering } from '@edit/planview/Figure';
import { PlanformStage } from '@edit/planview/PlanformStage';
import { PlanformUpdateCommand } from '@edit/planview/PlanformUpdateCommand';
import { ProjectExportBudgetCommand } from '@edit/quotation/budget/ProjectExportBudgetCommand';
import { ProjectValidateCommand } from '@edit/quotation/check/ProjectValidateCommand';
import { ProjectCountChangeCommand } from '@edit/workflow/ProjectCountChangeCommand';
import { ProjectResultsCommand } from '@edit/quotation/ProjectResultsCommand';
import { ProjectSaveCommand } from '@edit/workflow/saving/ProjectSaveCommand';
import { designPlan } from '@tests/fixtures/designPlan';
import { run as edit } from '@tests/fixtures/edits';
import { EditorServer, run } from '@tests/fixtures/EditorServer';
import { drawWindow } from '@tests/fixtures/soldWindows';
import { chooseProduct } from '../server/productLoads';
import { DEMO_WINDOWS } from './demoWindows';

const server = EditorServer.forTests();

type Length = readonly [partID: string, length: number];

/** Bars of the 3D model as long as they are before they are bent, by the parts that they stand for. */
function modelOf({ code, id, layout, parts = [] }: JsonMap): Length[] {
  const below = (parts as JsonMap[]).flatMap(modelOf);
  if (!String(code).startsWith('section_') || code === PartCode.SECTION_SILL) return below;
  const { arcHeight = 0, isArc, length } = layout as { arcHeight?: number; isArc?: boolean; length: number };
  const straight = isArc ? ArcMathUtil.calcArc2(length, arcHeight).arcLength : length;
  return [[id as string, MathUtil.float(straight, 1)], ...below];
}

/** What is made and paid of a plan that has passed. */
async function figuresOf(plan: ProjectData): Promise<unknown> {
  await run(new ProjectExportBudgetCommand(plan));
  const { accessLensInView, accessNumsInView, fillsInView, sectionsInView } = plan.budget!;
  return {
    state: [plan.passValidate, plan.count, plan.price!.amount],
    bars: [...sectionsInView, ...accessLensInView].map(({ finalSize, partID }) => [partID, finalSize]),
    fills: fillsInView.map(({ finalHeight, finalWidth, partID }) => [partID, finalWidth, finalHeight]),
    pieces: accessNumsInView.map(({ finalNum, profileID }) => [profileID, finalNum]),
    model: modelOf(plan.model as unknown as JsonMap),
  };
}

test('a bay with an arch, rails and posts, wanted three times, is made the same once its plan was opened again', async () => {
  const { config } = await server.start();
  await chooseProduct('1101');
  const light = { axis: 'x', parts: [[700, '固定亮'] as const, [800, '左内开带纱'] as const] } as const;
  const frames = [
    { width: 1200, height: 1700, scheme: '拱形框', opening: '异形固定亮' },
    { width: 900, height: 1700, opening: '右内开' },
    { width: 1500, height: 1700, opening: light },
  ];
  designPlan({ product: '1101', post: '90°转角', colours: ['33', '32'], frames });
  const plan = config.project.data!;
  const rails = config.rails.find(({ label }) => label === '三等分')!;
  for (const fan of plan.partsOf(PartCode.FAN).slice(1, 3)) edit(new FanAllAddRailCommand(fan, rails, 99));
  edit(new ProjectCountChangeCommand(3));
  await run(new ProjectSaveCommand(plan, { tip: false }));
  const figures = await figuresOf(plan);
  expect(figures).toMatchObject({ state: [1, 3, expect.any(Number)] });

  const opened = (await server.start({ plan_id: plan.id })).config.project.data!;
  await run(new ProjectResultsCommand(opened));
  expect(await figuresOf(opened)).toEqual(figures);
  await run(new ProjectValidateCommand(opened, false));
  expect(await figuresOf(opened)).toEqual(figures);
});

test.each(DEMO_WINDOWS.map((window) => [window.name, window] as const))('%s', async (_name, window) => {
  const plan = await drawWindow(server, window);
  await run(new ProjectExportBudgetCommand(plan));
  const { accessLensInView, accessNumsInView, fillsInView, sectionsInView } = plan.budget!;
  const { amount, itemsInView } = plan.price!;
  expect(itemsInView.map(({ count, label, univalent }) => [label, univalent, count])).toEqual(window.lines);
  expect(amount).toBe(window.sum);

  // Every bar that is drawn is cut, and stands in the 3D model with the same length.
  const drawn = plan.partsOf(PartUtil.SECTIONS).filter(({ code }) => code !== PartCode.SECTION_SILL);
  const cut = [...sectionsInView, ...accessLensInView].filter(({ partID }) => partID);
  expect(cut.map(({ partID }) => partID).sort()).toEqual(drawn.map(({ id }) => id).sort());
  const lengths = cut.map(({ finalSize, partID }): Length => [partID, finalSize]);
  const shown = modelOf(plan.model as unknown as JsonMap).filter(([id]) => plan.parts.get(String(id))); // no rails
  expect(Object.fromEntries(lengths)).toEqual(Object.fromEntries(shown));

  // All glass that is cut is paid.
  const panes = fillsInView.filter(({ layerIndex, type }) => type === 91 && layerIndex === 1);
  const glass = panes.reduce((sum, { count, finalAcreage }) => sum + count * finalAcreage, 0);
  const paid = itemsInView.filter(({ label }) => label === '玻璃').reduce((sum, { count }) => sum + count, 0);
  expect(glass).toBeCloseTo(paid, 3);

  const extras: Record<string, number> = {};
  const add = (name: string): void => void (extras[name] = (extras[name] ?? 0) + 1);
  for (const { finalSize, partID, profile } of sectionsInView) if (!partID) add(`${profile!.label} ${finalSize}`);
  for (const { finalHeight, finalWidth, label, partID } of fillsInView)
    if (PartUtil.retrieveData(partID, PartCode.FAN)) add(`${label} ${finalWidth} x ${finalHeight}`);
  expect(extras).toEqual(window.extras ?? {});

  const cleats = accessNumsInView.find(({ profileID }) => profileID === '605')?.finalNum;
  if (window.cleats) expect(cleats).toBe(window.cleats);

  const stage = new PlanformStage();
  new PlanformUpdateCommand(stage).execute();
  const above = stage.allView
    .flatten()
    .filter(isLettering)
    .map(({ text }) => text);
  const leaves = plan.partsOf(PartCode.LEAF).filter(({ type }) => type === LeafType.ACTIVE);
  const names = leaves.map(({ label }) => label);
  const spans = plan.frames.map(({ arcInfo, width }) =>
    String(arcInfo ? Math.round(arcInfo.chordLength * 10) / 10 : width),
  );
  expect(above).toEqual(expect.arrayContaining([...spans, ...names]));

  await run(new ProjectSaveCommand(plan, { tip: false }));
  const paper = await server.read(`handle/print/BJD-${plan.id}-plan`);
  const sum = window.sum.toLocaleString('zh-CN', { minimumFractionDigits: 2 });
  for (const text of [`￥${sum}`, ...names, ...window.lines.map(([label]) => label)]) expect(paper).toContain(text);
});
