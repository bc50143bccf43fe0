import { rectangle } from '@tests/fixtures/Drawing';
import { expect, test } from 'vitest';
import { bars, calculate, glasses, SLIDER, startDrawing } from '../../edit/calculation/layout/calculated';

test('a slider of three panels is cut from the profiles of the catalog', () => {
  const { plan, drawing } = startDrawing(SLIDER);
  drawing.leaf(drawing.frame(rectangle(1800, 1400)).area!, '三扇推拉');
  calculate(plan);
  // The sashes are moved until their bars are equally long.
  // prettier-ignore
  expect(bars(plan).slice(4)).toEqual([
    '211 S_0 1344 90 90', '211 S_1 512 90 90', '212 S_2 1344 90 90', '211 S_3 512 90 90',
    '212 S_0 1344 90 90', '211 S_1 512 90 90', '212 S_2 1344 90 90', '211 S_3 512 90 90',
    '212 S_0 1344 90 90', '211 S_1 512 90 90', '211 S_2 1344 90 90', '211 S_3 512 90 90',
  ]);
  // The groove takes 12 mm of each pane on every side.
  expect(glasses(plan).map(([width, height]) => [width, height])).toEqual(Array(3).fill([536, 1256]));
});
