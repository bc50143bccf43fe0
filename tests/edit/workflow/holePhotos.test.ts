import { runLoads } from '@edit/server/runLoads';
import { ProjectSaveCommand } from '@edit/workflow/saving/ProjectSaveCommand';
import { EditorServer } from '@tests/fixtures/EditorServer';
import { expect, test } from 'vitest';
import { storeWindow } from './planStore';

const server = EditorServer.forTests();
const PHOTO =
  'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==';

test('photos of the wall opening belong to the plan, unsaved until they are stored with it', async () => {
  const { id } = await storeWindow(server);
  const { config, logics, presenter } = await server.start({ plan_id: id });
  const plan = config.project.data!;
  const uploading = logics.navigator.uploadHolePhoto(PHOTO);
  expect([plan.holeList, plan.needSave]).toEqual([[PHOTO], true]); // the page may go before it has arrived
  await uploading;
  const { holeList } = plan;
  expect([holeList, plan.needSave]).toEqual([[expect.stringContaining('http')], true]);
  expect(plan.needValidate).toBe(false); // nothing of them is made or paid
  presenter.undo();
  expect([plan.holeList, plan.needSave]).toEqual([[], false]);
  presenter.redo();

  await runLoads([new ProjectSaveCommand(plan, { tip: false })]);
  expect(plan).toMatchObject({ needSave: false, saveSuccess: true });
  logics.project.create();
  expect(config.project.data!.holeList).toEqual([]);
  const { config: later } = await server.start({ plan_id: id });
  expect([later.project.data!.holeList, later.project.data!.needSave]).toEqual([holeList, false]);
});
