import { Container } from 'pixi.js';
import { expect, test } from 'vitest';
import { PartCode } from '@edit/codes/PartCode';
import { SketchPartsLayer } from '@edit/views/sketch/SketchPartsLayer';

const viewOf = (code: string, label: string): Container => Object.assign(new Container({ label }), { data: { code } });

test('posts stand above all frames and a new frame below the others, however many there are', () => {
  const layer = new SketchPartsLayer();
  const order = (): string => layer.held.map(({ label }) => label).join(' ');
  const frames = Array.from({ length: 30 }, (_, i) => viewOf(PartCode.FRAME, `f${i}`));
  const posts = Array.from({ length: 15 }, (_, i) => viewOf(PartCode.CORNER, `p${i}`));
  frames.forEach((frame, i) => layer.addChild(frame, ...posts.slice(i, i + 1)));
  const drawn = [...frames.toReversed(), ...posts];
  expect(layer.held).toEqual(drawn);

  layer.addChild(frames[3]!); // it is there already
  layer.removeChild(frames[20]!, posts[4]!);
  expect(layer.held).toEqual(drawn.filter((view) => view !== frames[20] && view !== posts[4]));
  layer.addChild(frames[20]!, posts[4]!);
  expect(order()).toMatch(/^f20 f29 .* p14 p4$/);

  const all = layer.held;
  expect(layer.removeChildren()).toEqual(all);
  expect([layer.held, all.filter(({ parent }) => parent)]).toEqual([[], []]);
  layer.addChild(posts[0]!, frames[0]!, posts[1]!, frames[1]!);
  expect(order()).toBe('f1 f0 p0 p1');
});
