import { expect, test, vi } from 'vitest';
import type { Panels } from '@edit/framework/registries/Panels';
import { runLoads } from '@edit/server/runLoads';
import { LocalPlanUtil } from '@edit/workflow/kept/LocalPlanUtil';
import { ProjectSaveCommand } from '@edit/workflow/saving/ProjectSaveCommand';
import { designPlan } from '@tests/fixtures/designPlan';
import { EditorServer, run } from '@tests/fixtures/EditorServer';
import { WINDOW } from '../quotation/demoWindow';
import { productLoads } from '../server/productLoads';

const server = EditorServer.forTests();

test('a plan that couldn’t be deleted stays open; once it is gone, an empty one is there to draw on', async () => {
  const { config, logics, presenter, views } = await server.start();
  await runLoads(productLoads(config.product.list.get(WINDOW.product)!));
  designPlan(WINDOW);
  const plan = config.project.data!;
  await run(new ProjectSaveCommand(plan));
  const setListData = vi.fn();
  views.setPanel('myProject', { setListData } as unknown as Panels['myProject']);
  const remove = async (): Promise<void> => {
    logics.project.remove(plan);
    await vi.waitFor(() => expect(presenter.executing).toBe(false), 20_000);
  };
  await server.spoil({ match: '*', action: 'drop' });
  await remove();
  expect(config.project.data).toBe(plan);
  expect(setListData, 'the panel waits no longer').toHaveBeenCalledOnce();
  await server.spoil();
  logics.project.goto(1, ['', '窗']);
  logics.project.invalidateSave();
  await logics.project.work.keepUnsaved();
  await remove();
  expect(config.project.data).toMatchObject({ empty: true, id: '' });
  await logics.project.work.keepUnsaved();
  await vi.waitFor(async () => expect(await LocalPlanUtil.list(), 'what was unsaved of it').toEqual([]));
  const lists = (await server.seen()).filter(({ name }) => name.endsWith('userplan/list'));
  expect(lists.at(-1)!.fields.planname, 'what it was found by still counts').toBe('窗');
});
