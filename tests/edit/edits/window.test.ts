import { beforeEach, expect, test } from 'vitest';
import { PartCode } from '@edit/codes/PartCode';
import type { PartGlassData } from '@edit/document/fills/PartGlassData';
import type { PartMetalFanData } from '@edit/document/hardware/PartMetalFanData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { GlassSchemeChangeCommand } from '@edit/edits/fills/GlassSchemeChangeCommand';
import { bars, calculate, glasses, WINDOW } from '@tests/edit/calculation/layout/calculated';
import { loadDemoCatalog } from '@tests/fixtures/demoCatalog';
import { designPlan } from '@tests/fixtures/designPlan';
import { planValues, run } from '@tests/fixtures/edits';
import { openSession, type Session } from '@tests/fixtures/session';
import { MODELS } from '../../../backend/demo/definitions/plans';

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
  expect(bars(plan)).toEqual(WINDOW.bars);
  expect(glasses(plan)).toEqual(WINDOW.glasses);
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
