import { expect, test } from 'vitest';
import { commands } from 'vitest/browser';
import { PartUtil } from '@edit/document/parts/PartUtil';
import { GlassYarnCancleCommand } from '@edit/edits/fills/GlassYarnCancleCommand';
import { Rectangle } from '@edit/geometry/plane/Rectangle';
import { PartGlassText } from '@edit/views/texts/PartGlassText';
import { openCanvas } from '@tests/fixtures/canvas';
import { designPlan } from '@tests/fixtures/designPlan';
import { PLANS } from '../../../../backend/demo/definitions/plans';

/** Each of its characters is as wide as it is high, 70 mm. */
const text = (length: number): string => '玻'.repeat(length);

test.each([
  ['fits as it is', 5, 600, 2000, { turned: false, wraps: 0 }],
  ['is turned in a narrow pane', 12, 600, 2000, { turned: true, wraps: 0 }],
  ['is turned and wraps', 40, 600, 2000, { turned: true, wraps: 1850 }],
  ['wraps in a wide pane', 20, 1000, 1500, { turned: false, wraps: 850 }],
  ['wraps in a tiny one', 3, 120, 200, { turned: false, wraps: 60 }],
])('the name of a glass %s', (_how, length, width, height, { turned, wraps }) => {
  const label = new PartGlassText();
  label.h5bounds = new Rectangle(0, 0, width, height);
  label.draw(text(length));
  expect([label.rotation !== 0, label.txt.wordWrap]).toEqual([turned, wraps > 0]);
  if (wraps) expect(label.txt.width).toBeLessThanOrEqual(Math.max(wraps, 70) + 20);
  label.draw('短');
  expect([label.rotation, label.txt.wordWrap]).toEqual([0, false]);
});

test('glass and screens that the order leaves out say so, until they are back', async () => {
  const { presenter, settle, stage } = await openCanvas();
  designPlan(PLANS.find(({ id }) => id === '5002')!.design);
  const marks = () => (stage.sketch.text.glassCancleText.children as PartGlassText[]).map(({ txt }) => txt.text);
  expect(marks()).toEqual([]);
  presenter.execute(new GlassYarnCancleCommand(PartUtil.retrieveGyParts(), true));
  expect(marks().toSorted()).toEqual([...Array(4).fill('玻璃取消'), ...Array(2).fill('纱扇取消')]);
  await settle();
  await commands.takePicture('body', 'glass-cancelled');
  presenter.undo();
  expect(marks()).toEqual([]);
});

test('a name that had to wrap has the ground of one line once there is room', () => {
  const drawn = (...widths: readonly number[]): number[] => {
    const label = new PartGlassText();
    for (const width of widths) {
      label.h5bounds = new Rectangle(0, 0, width, 150);
      label.draw('5+6A+5+6A+5');
    }
    const { height, width } = label.txt.getLocalBounds();
    return [width, height];
  };
  expect(drawn(100, 2000)).toEqual(drawn(2000));
});
