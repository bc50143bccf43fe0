import { expect, test, vi } from 'vitest';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { ProjectData } from '@edit/document/plan/ProjectData';
import type { JsonMap } from '@edit/framework/records/VO';
import { openCanvas } from '@tests/fixtures/canvas';
import { designPlan } from '@tests/fixtures/designPlan';
import { PLANS } from '../../../../backend/demo/definitions/plans';

const ENDS = [1e7, 1e9, 1e15];

test.each(PLANS.slice(0, 3).map(({ name, design }) => [name, design] as const))(
  'a corner that a damaged file puts beyond all measure doesn’t stop the editor: %s',
  async (_name, design) => {
    const { config, logics, settle } = await openCanvas();
    designPlan(design);
    const file = config.project.data!.toJSONObject();
    const tip = vi.spyOn(logics.notice, 'tip');
    for (const end of ENDS) {
      const vertexes = structuredClone(file.vertexes) as JsonMap[];
      const far = Math.max(...vertexes.map(({ x }) => Number(x)));
      for (const vertex of vertexes) if (vertex.x === far) vertex.x = end;
      const start = performance.now();
      const plan = (config.project.data = new ProjectData());
      plan.parse({ ...file, vertexes });
      for (const part of plan.parts.toArray()) PartUtil.createView(part, false);
      logics.project.updateDesign();
      await settle();
      expect(performance.now() - start).toBeLessThan(5000);
      expect(tip).toHaveBeenCalled();
      tip.mockClear();
    }
  },
  60_000,
);
