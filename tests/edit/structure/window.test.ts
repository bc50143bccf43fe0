import { GlassSchemeChangeCommand } from '@edit/details/GlassSchemeChangeCommand';
import { PartCode } from '@edit/document/codes/PartCode';
import type { PartGlassData } from '@edit/document/parts/PartGlassData';
import type { PartMetalFanData } from '@edit/document/parts/PartMetalFanData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { designPlan } from '@tests/fixtures/designPlan';
import { planValues, run } from '@tests/fixtures/edits';
import { openSession, type Session } from '@tests/fixtures/session';
import { beforeEach, expect, test } from 'vitest';
import { MODELS } from '../../../backend/demo/definitions/plans';
import { bars, calculate, glasses } from '../calculation/layout/calculated';

let session: Session & { plan: ProjectData };
beforeEach(() => {
  const opened = openSession({ runMode: 'erp' });
  loadDemoCatalog();
  session = { ...opened, plan: opened.config.project.data! };
});

test('a casement window is designed from nothing, calculated and taken back', () => {
  const { config, plan, presenter } = session;
  const empty = planValues();
  designPlan(MODELS[0]!.design);
  const [glass] = plan.parts.find('code', PartCode.GLASS) as readonly PartGlassData[];
  for (const id of ['422', '421']) run(new GlassSchemeChangeCommand(glass!, config.scheme.glasses.get(id)!, true));

  calculate(plan);
  expect(bars(plan)).toEqual([
    '101 K_0 1200 45/ 45\\',
    '101 K_1 1500 45/ 45\\',
    '101 K_2 1200 45/ 45\\',
    '101 K_3 1500 45/ 45\\',
    '171 K_3 1500 90 90', // drain plate
    '102 T_0 1116 90 90', // 1200 - 2 * 42
    '121 S_0 1116 90 90',
    '121 S_1 504 90 90', // 42 + 18 to 600 - 18 - 18
    '121 S_2 1116 90 90',
    '121 S_3 504 90 90',
    '111 S_0 1132 45/ 45\\', // 1200 - 2 * 34
    '111 S_1 856 45/ 45\\', // 610 to 1466
    '111 S_2 1132 45/ 45\\',
    '111 S_3 856 45/ 45\\',
    '121 S_0 1044 90 90', // 1200 - 2 * 78
    '121 S_1 732 90 90', // 672 to 1404
    '121 S_2 1044 90 90',
    '121 S_3 732 90 90',
  ]);
  expect(glasses(plan)).toEqual([
    [530, 1106, 47, 47],
    [758, 1034, 659, 83],
  ]);
  const metals = plan.parts.find('code', PartCode.METAL_FAN) as readonly PartMetalFanData[];
  const handle = metals.find(({ position }) => position === 'S_0')!;
  expect(handle.layout.toJSONObject()).toMatchObject({
    x: 647.2, // 600 + 46 + 0.6 * 62 - 36
    y: -8,
    z: 600,
    offsetBottom: 566,
    offsetFanBottom: 566,
    offsetCenter: 0,
    offsetFanBottomInFan: 517,
    offsetGlassBottom: 517,
  });

  while (presenter.undoable) presenter.undo();
  expect(planValues()).toEqual(empty);
});

test('a sliding window', () => {
  const { plan } = session;
  designPlan(MODELS[1]!.design);
  calculate(plan);
  // The left panel stands from 28 to 924.
  expect(bars(plan).slice(4, 8)).toEqual([
    '211 S_0 1344 90 90',
    '211 S_1 792 90 90', // 84 to 876
    '212 S_2 1344 90 90',
    '211 S_3 792 90 90',
  ]);
  expect(glasses(plan)).toEqual([
    [816, 1256, 72, 72],
    [816, 1256, 912, 72],
  ]);
});
