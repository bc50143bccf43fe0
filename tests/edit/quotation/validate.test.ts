import { PartCode } from '@edit/document/codes/PartCode';
import { ProjectValidateCommand } from '@edit/quotation/check/ProjectValidateCommand';
import { designPlan } from '@tests/fixtures/designPlan';
import { EditorServer, run } from '@tests/fixtures/editorServer';
import { runLoads } from '@edit/server/loaders/runLoads';
import { expect, test } from 'vitest';
import { productLoads } from '../server/productLoads';
import { WINDOW } from './demoWindow';

const server = EditorServer.forTests();

async function open(design = WINDOW) {
  const session = await server.start();
  const { config } = session;
  await runLoads(productLoads(config.product.list.get(design.product)!));
  designPlan(design);
  const plan = config.project.data!;
  const validate = async () => {
    session.prompts.length = 0;
    const ends = await run(new ProjectValidateCommand(plan));
    expect([ends, plan.validating, plan.coords]).toEqual([1, false, 'flash']);
    return plan.passValidate;
  };
  return { ...session, plan, validate };
}

test('a window passes and has its price', async () => {
  const { plan, validate, prompts, logics } = await open();
  const t = performance.now();
  expect(await validate()).toBe(1);
  console.log(performance.now() - t, prompts, plan.operation);
  expect(plan.totalPrice).toBe(1917.4);
});
