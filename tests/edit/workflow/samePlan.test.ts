import { expect, test } from 'vitest';
import { ValidateStateConsts } from '@edit/codes/ValidateStateConsts';
import { VertexChangeCommand } from '@edit/edits/frames/VertexChangeCommand';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { ProjectPreValidateCommand } from '@edit/server/quotation/ProjectPreValidateCommand';
import { runLoads } from '@edit/server/runLoads';
import { designPlan } from '@tests/fixtures/designPlan';
import { EditorServer } from '@tests/fixtures/EditorServer';
import { run } from '@tests/fixtures/edits';
import { MODELS, PLANS } from '../../../backend/demo/definitions/plans';
import { bars, calculate, glasses } from '../calculation/layout/calculated';
import { productLoads } from '../server/productLoads';
import { storeOpenPlan } from './planStore';

const server = EditorServer.forTests();
const valid = PLANS.filter(({ state }) => state !== ValidateStateConsts.FAILED);

/** What the workshop makes. */
function measure(): unknown[] {
  const plan = DWConfig.instance.project.data!;
  calculate(plan);
  return [bars(plan), glasses(plan)];
}

test.each([...MODELS, ...valid])(
  '$name comes out the same after undo and redo, and when opened again',
  async (made) => {
    const { config, presenter } = await server.start();
    await runLoads(productLoads(config.product.list.get(made.design.product)!));
    presenter.queue.maxHistoryLength = 0;
    designPlan(made.design);
    for (const frame of config.project.data!.frames) {
      const { left, right } = frame.bounds!;
      const width = right - left + 137;
      run(new VertexChangeCommand(frame, 'x', width));
    }
    const first = measure();

    while (presenter.undoable) presenter.undo();
    while (presenter.redoable) presenter.redo();
    expect(measure()).toEqual(first);

    const opened = await server.start({ plan_id: await storeOpenPlan(server) });
    await runLoads([new ProjectPreValidateCommand(opened.config.project.data!)]);
    expect(measure()).toEqual(first);
  },
);
