import { expect, test } from 'vitest';
import { WallHoleView } from '@edit/views/walls/WallHoleView';

test('a hole in a wall is measured once its sides are known', () => {
  const view = new WallHoleView();
  const captions = (): string[] =>
    [view.leftRuler, view.bottomRuler, view.offsetRuler].map((ruler) => ruler.layerText.text);
  view.draw();
  Object.assign(view, { left: 100, top: 200, right: 1300 });
  expect(captions()).toEqual(['', '', '']);
  Object.assign(view, { bottom: 1700, offset: { x: 700, y: 2600 } });
  expect(captions()).toEqual(['1500', '1200', '900']);
  view.offset = null;
  expect(captions()).toEqual(['1500', '1200', '']);
});
