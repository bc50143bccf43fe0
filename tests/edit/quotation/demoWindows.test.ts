import { expect, test } from 'vitest';
import { LeafType } from '@edit/codes/LeafType';
import { PartCode } from '@edit/codes/PartCode';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { JsonMap } from '@edit/framework/records/VO';
import { ArcMathUtil } from '@edit/geometry/ArcMathUtil';
import { MathUtil } from '@edit/geometry/MathUtil';
import { isLettering } from '@edit/planview/Figure';
import { PlanformStage } from '@edit/planview/PlanformStage';
import { PlanformUpdateCommand } from '@edit/planview/PlanformUpdateCommand';
import { ProjectExportBudgetCommand } from '@edit/quotation/budget/ProjectExportBudgetCommand';
import { ProjectSaveCommand } from '@edit/workflow/saving/ProjectSaveCommand';
import { EditorServer, run } from '@tests/fixtures/editorServer';
import { drawWindow } from '@tests/fixtures/soldWindows';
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
  expect(Object.fromEntries(lengths)).toEqual(Object.fromEntries(modelOf(plan.model as unknown as JsonMap)));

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
