import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Reconnection } from '@phone/platform/Reconnection';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers().restoreAllMocks());

test('a network is back once, in whatever order the browser and the server say so', async () => {
  const looks: ((isThere: boolean) => void)[] = [];
  vi.spyOn(window, 'fetch').mockImplementation(
    () =>
      new Promise((resolve, reject) => {
        looks.push((isThere) => (isThere ? resolve(new Response()) : reject(new Error('no network'))));
      }),
  );
  const listener = vi.fn();
  new Reconnection().on(listener);
  const say = (event: 'offline' | 'online'): boolean => window.dispatchEvent(new Event(event));
  const pass = (time = 0): Promise<unknown> => vi.advanceTimersByTimeAsync(time);
  const answer = (look: number, isThere: boolean): Promise<unknown> => {
    looks[look]!(isThere);
    return pass();
  };

  say('offline');
  await pass(5000);
  await answer(0, true);
  say('online'); // later than the server
  await pass();
  await answer(1, true);
  expect(listener).toHaveBeenCalledTimes(1);

  say('offline');
  await pass(5000);
  say('online');
  await pass();
  await answer(3, true);
  await answer(2, false); // from before there was a network
  await pass(5000);
  expect([looks.length, listener.mock.calls.length]).toEqual([4, 2]);

  say('offline');
  await pass(5000);
  say('online');
  await answer(4, false); // the next look doesn't wait for its turn
  await answer(5, true);
  expect(listener).toHaveBeenCalledTimes(3);
});
