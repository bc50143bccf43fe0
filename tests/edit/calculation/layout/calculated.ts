import { expect } from 'vitest';
import type { ProductData } from '@edit/catalog/products/ProductData';
import { PartCode } from '@edit/codes/PartCode';
import type { PartFillData } from '@edit/document/fills/PartFillData';
import type { PartPositionData } from '@edit/document/parts/PartPositionData';
import { PartUtil } from '@edit/document/parts/PartUtil';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { LapUtil } from '@edit/document/profiles/LapUtil';
import { ProjectVaildateSapwoodCommand } from '@edit/quotation/check/ProjectVaildateSapwoodCommand';
import { ProjectCalculateCommand } from '@edit/quotation/ProjectCalculateCommand';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { Drawing } from '@tests/fixtures/Drawing';
import { openSession, type Session } from '@tests/fixtures/session';

/** Products of the demo store. */
export const CASEMENT = '1101';
export const SLIDER = '1201';

/**
 * Calculated by hand: a casement window of 1500 x 1200 with a mullion at 600, a fixed light on the left and a sash hung
 * on the right.
 */
export const WINDOW = {
  bars: [
    '101 K_0 1200 45/ 45\\',
    '101 K_1 1500 45/ 45\\',
    '101 K_2 1200 45/ 45\\',
    '101 K_3 1500 45/ 45\\',
    '171 K_3 1500 90 90', // drain plate, from start line to start line
    '102 T_0 1116 90 90', // 1200 - 2 * 42, into the rebate
    '121 S_0 1116 90 90',
    '121 S_1 504 90 90', // 42 + 18 to 600 - 18 - 18
    '121 S_2 1116 90 90',
    '121 S_3 504 90 90',
    '111 S_0 1132 45/ 45\\', // 1200 - 2 * 34
    '111 S_1 856 45/ 45\\', // 600 + 46 - 36 to 1500 - 34
    '111 S_2 1132 45/ 45\\',
    '111 S_3 856 45/ 45\\',
    '121 S_0 1044 90 90', // 1200 - 2 * 78
    '121 S_1 732 90 90', // 672 to 1404
    '121 S_2 1044 90 90',
    '121 S_3 732 90 90',
  ],
  glasses: [
    [530, 1106, 47, 47],
    [758, 1034, 659, 83],
  ],
};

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
