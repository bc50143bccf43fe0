import type { Container } from 'pixi.js';
import { expect, test } from 'vitest';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import type { Command } from '@edit/framework/commands/Command';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import { DWPresenter } from '@edit/framework/session/DWPresenter';
import { Surface } from '@edit/views/canvas/Surface';
import { openCanvas } from '@tests/fixtures/canvas';
import { drawnLines } from '@tests/fixtures/pictures/drawnLines';
import { Random } from '@tests/fixtures/Random';
import { loadSashBars } from '@tests/fixtures/sashBars';
import { EDITS } from '@tests/fixtures/walk/EDITS';
import { buildDemoStore } from '../../../../backend/demo/DemoStore';

const STEPS = 250;

/** Commands that give a part its design leave the drawing to the larger change that they belong to. */
class WholeEdit extends DWCommand {
  constructor(private readonly part: Command) {
    super();
  }

  override processExecute(): void {
    this.part.execute();
    this.logics.project.updateDesign();
  }
}

/** Lets everything be looked up and drawn as if for the first time. */
function forget(plan: ProjectData, view: Container): void {
  plan.parts.revision++;
  if (view instanceof Surface) view['drawnLook'] = view['paints'] = null;
  for (const child of view.children) forget(plan, child);
}

test('what an edit, its undo and its redo have changed is drawn anew, and nothing else has to be', async () => {
  const { failures, stage, logics, presenter, config } = await openCanvas();
  loadSashBars(buildDemoStore());
  const random = new Random(7);
  const plan = config.project.data!;
  const show = (): string[] => {
    stage.app.renderer.render({ container: stage.app.stage });
    return drawnLines(stage.sketch).sort();
  };
  for (let i = 0; i < STEPS; i++) {
    const name = random.pick(Object.keys(EDITS))!;
    const command = EDITS[name]!(plan, random);
    const turn = random.next();
    if (turn < 0.15) presenter.undo();
    else if (turn < 0.25) presenter.redo();
    else if (command) DWPresenter.instance.execute(name === 'refreshDesign' ? new WholeEdit(command) : command);
    else continue;
    logics.select.disselect();
    if (failures.length) throw failures[0];
    const partly = show();
    forget(plan, stage.sketch);
    logics.project.updateDesign();
    const wholly = show();
    const what = turn < 0.15 ? 'undo' : turn < 0.25 ? 'redo' : name;
    expect(partly, `step ${i}, ${what}`).toEqual(wholly);
  }
}, 120_000);
