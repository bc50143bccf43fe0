import { Container, type FederatedPointerEvent } from 'pixi.js';
import { afterEach, expect, test, vi } from 'vitest';
import { H5Sprite } from '@edit/views/canvas/H5Sprite';

afterEach(() => vi.useRealTimers());

const at = (x: number, y: number) => ({ global: { x, y } }) as FederatedPointerEvent;
const emit = (sprite: H5Sprite, type: string, event?: object) =>
  (sprite as { emit(type: string, event?: object): boolean }).emit(type, event);

test('presses less than 200 ms apart are double clicks, three of them two', () => {
  vi.useFakeTimers();
  const sprite = Object.assign(new H5Sprite(), { doubleClickEnabled: true });
  const seen = vi.fn();
  sprite.addEventListener('doubleclick', seen);
  for (const pause of [1000, 199, 200, 100, 100]) {
    vi.advanceTimersByTime(pause);
    emit(sprite, 'pointerdown');
  }
  expect(seen).toHaveBeenCalledTimes(3);
});

test('a handler added twice is called twice; one removal takes one off, whoever its receiver is', () => {
  const sprite = new H5Sprite();
  const handler = vi.fn();
  sprite.addEventListener('change', handler, {});
  sprite.addEventListener('change', handler);
  emit(sprite, 'change');
  sprite.removeEventListener('change', handler);
  emit(sprite, 'change');
  expect(handler).toHaveBeenCalledTimes(3);
});

test('a drag keeps the grabbed point under the pointer, within its bounds', () => {
  const parent = new Container({ scale: 0.5 });
  const sprite = parent.addChild(new H5Sprite());
  sprite.position.set(150, -10);
  sprite.startDrag(at(80, 0), false, { x: 0, y: 0, width: 100, height: 50 });
  expect([sprite.x, sprite.y]).toEqual([100, 0]);
  const grabbed = 160 - 150; // of the sprite, when it was grabbed
  emit(sprite, 'globalpointermove', at(40, 20));
  expect([sprite.x, sprite.y]).toEqual([80 - grabbed, 30]);
  sprite.stopDrag();
  emit(sprite, 'globalpointermove', at(0, 0));
  expect(sprite.x).toBe(70);
});

test('the box around a turned rectangle', () => {
  const { x, y, width, height } = H5Sprite.fitRect(100, 50, Math.PI / 2);
  expect([x, y, width, height].map(Math.round)).toEqual([-25, -50, 50, 100]);
});
