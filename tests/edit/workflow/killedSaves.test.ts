import { ProjectSaveCommand } from '@edit/workflow/saving/ProjectSaveCommand';
import { BackendProgram } from '@tests/fixtures/BackendProgram';
import { EditorServer, run } from '@tests/fixtures/EditorServer';
import { afterAll, expect, test } from 'vitest';
import { storeWindow } from './planStore';

/** `KILLS=100 npx vitest run …` does it a hundred times; each costs a start of the back end. */
const KILLS = Number(process.env.KILLS ?? 6);

const program = new BackendProgram();
afterAll(() => program.remove());

test('what was confirmed is there when the back end dies, and all else is still unsaved', async () => {
  const server = await EditorServer.at(await program.start());
  const { id } = await storeWindow(server);
  const { config, logics } = await server.start({ plan_id: id });
  const plan = config.project.data!;
  const save = async (): Promise<number> => {
    const began = performance.now();
    await run(new ProjectSaveCommand(plan, { tip: false }));
    return performance.now() - began;
  };
  await save(); // the first one also compiles
  const usual = await save();
  expect(plan.saveSuccess).toBe(true);

  /** What was stored last for certain, and what has been sent since. */
  let known = [plan.install];
  const outcomes = new Set<boolean>();
  // Sooner or later after the save began: some die before, some after their answer.
  for (let i = 0; i < KILLS || outcomes.size < 2; i++) {
    plan.install = `第${i}次`;
    known.push(plan.install);
    logics.project.invalidateSave();
    const saving = save();
    await new Promise((resolve) => setTimeout(resolve, usual * 1.5 * (i / KILLS)));
    await program.kill();
    await saving;
    await program.start();
    const { install } = (await server.call('platform userplan/getone', { id })).datas as { install: string };
    expect([plan.id, plan.needSave]).toEqual([id, !plan.saveSuccess]);
    // A save whose answer was lost may have arrived.
    if (plan.saveSuccess) expect(install).toBe(plan.install);
    else expect(known).toContain(install);
    known = known.slice(known.indexOf(install));
    outcomes.add(plan.saveSuccess);
  }
}, 600_000);
