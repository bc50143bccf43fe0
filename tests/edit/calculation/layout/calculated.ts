import { ProjectCalculateCommand } from '@edit/calculation/layout/ProjectCalculateCommand';
import { LapUtil } from '@edit/calculation/profiles/LapUtil';
import type { ProductData } from '@edit/catalog/products/ProductData';
import { PartCode } from '@edit/document/codes/PartCode';
import type { PartFillData } from '@edit/document/parts/PartFillData';
import type { PartPositionData } from '@edit/document/parts/PartPositionData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { PartUtil } from '@edit/document/registry/PartUtil';
import { ProjectVaildateSapwoodCommand } from '@edit/workflow/ProjectVaildateSapwoodCommand';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { Drawing } from '@tests/fixtures/drawing';
import { openSession, type Session } from '@tests/fixtures/session';
import { expect } from 'vitest';

/** Products of the demo store. */
export const CASEMENT = '1101';
export const SLIDER = '1201';

/** A session with the demo catalog and an empty plan to draw in. */
export function startDrawing(productID = CASEMENT): Session & { plan: ProjectData; drawing: Drawing } {
  const session = openSession();
  loadDemoCatalog();
  const plan = session.config.project.data!;
  const product: ProductData = session.config.product.list.get(productID)!;
  return { ...session, plan, drawing: new Drawing(plan, product) };
}

/** Finds the edge materials, then sizes and places. */
export function calculate(plan: ProjectData): void {
  const check = new ProjectVaildateSapwoodCommand(plan);
  check.execute();
  expect(check.success).toBe(true);
  new ProjectCalculateCommand(plan).execute();
}

/** A bar as a cut list has it: profile, place, length and both end cuts. */
export function bars(plan: ProjectData): string[] {
  return (plan.parts.toArray() as readonly PartPositionData[])
    .filter((part) => PartUtil.SECTIONS.has(part.code))
    .map((bar) => {
      const cuts = [LapUtil.calculateCutAngle(bar.lapA, -90), LapUtil.calculateCutAngle(bar.lapB, 90)];
      return `${bar.profile!.id} ${bar.position} ${bar.layout.length} ${cuts.join(' ')}`;
    });
}

/** Width and height of each glass, and where its lower left corner is. */
export function glasses(plan: ProjectData): number[][] {
  return (plan.parts.find('code', PartCode.GLASS) as readonly PartFillData[]).map(({ layout }) =>
    [layout.length, layout.height, layout.x, layout.z].map((value) => Math.round(value * 100) / 100),
  );
}
