import { DWPresenter } from '@edit/framework/session/DWPresenter';
import { Surface } from '@edit/views/base/Surface';
import { openCanvas } from '@tests/fixtures/canvas';
import { Random } from '@tests/fixtures/random';
import { EDITS } from '@tests/fixtures/walk/EDITS';
import { type Container, Text } from 'pixi.js';
import { expect, test } from 'vitest';

const STEPS = 250;
const rounded = (value: number): number => Math.round(value * 100) / 100;

/** What is shown, and where, in any order within a layer. */
function picture(object: Container, lines: string[] = [], path = ''): string[] {
  if (!object.visible || !object.renderable) return lines;
  const { x, y } = object.worldTransform.apply({ x: 0, y: 0 });
  const drawn = object instanceof Surface ? (object as unknown as { drawn: unknown[] | null }).drawn : null;
  const text = object instanceof Text ? object.text : '';
  const own = `${path}/${object.constructor.name}`;
  if (drawn || text) {
    const shape = drawn?.map((value) => (typeof value === 'number' ? rounded(value) : String(value))).join();
    lines.push(`${own} ${rounded(x)},${rounded(y)} ${text} ${shape ?? ''}`);
  }
  for (const child of object.children) picture(child, lines, own);
  return lines;
}

test('what an edit, its undo and its redo have changed is drawn anew, and nothing else has to be', async () => {
  const { failures, stage, logics, presenter, config } = await openCanvas();
  const random = new Random(7);
  const plan = config.project.data!;
  const show = (): string[] => {
    stage.app.renderer.render({ container: stage.app.stage });
    return picture(stage.sketch).sort();
  };
  for (let i = 0; i < STEPS; i++) {
    const name = random.pick(Object.keys(EDITS))!;
    const command = EDITS[name]!(plan, random);
    const turn = random.next();
    if (turn < 0.15) presenter.undo();
    else if (turn < 0.25) presenter.redo();
    else if (command) DWPresenter.instance.execute(command);
    else continue;
    logics.select.disselect();
    if (failures.length) throw failures[0];
    const partly = show();
    logics.project.alignDesign();
    const wholly = show();
    const what = turn < 0.15 ? 'undo' : turn < 0.25 ? 'redo' : name;
    expect(partly, `step ${i}, ${what}`).toEqual(wholly);
  }
}, 120_000);
