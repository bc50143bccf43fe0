/*
 * Mounts small Vue templates with the directives installed and checks how each reacts to events.
 * Timers and clock are faked for every test, so the time between clicks is exact.
 */
import { installDirectives } from '@edit/shell/directives';
import { mount } from '@vue/test-utils';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { defineComponent } from 'vue';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

function show(template: string, methods: Record<string, (...values: never[]) => void> = {}, value = '') {
  return mount(defineComponent({ template, methods, data: () => ({ value }) }), {
    global: { plugins: [installDirectives] },
  });
}

test.each([
  ['a click counts when no second one follows', [0], [['row', false]]],
  ['two are one double click', [0, 100], [['row', true]]],
  [
    'a third counts from the first',
    [0, 100, 200],
    [
      ['row', true],
      ['row', true],
    ],
  ],
  [
    'slow ones are single',
    [0, 400],
    [
      ['row', false],
      ['row', false],
    ],
  ],
])('dclick: %s', (_what, times, calls) => {
  const choose = vi.fn();
  const element = show(`<b v-dclick:choose="'row'" />`, { choose }).element as HTMLElement;
  for (const [i, time] of times.entries()) {
    vi.advanceTimersByTime(time - (times[i - 1] ?? 0));
    element.click();
  }
  // A click is reported as single only once the time for a second one is over, so the last click
  // needs this extra time.
  vi.advanceTimersByTime(1000);
  expect(choose.mock.calls.map(([value, isDouble]) => [value, isDouble])).toEqual(calls);
});

test('debounce: one click in 600 ms, also when the clock is set back meanwhile', () => {
  const work = vi.fn();
  const element = show('<button v-debounce @click="work" />', { work }).element as HTMLElement;
  for (const wait of [0, 500, 200]) {
    vi.advanceTimersByTime(wait);
    element.click();
    expect(element.dataset).toHaveProperty('resting');
  }
  // Clicks come at 0, 500 and 700 ms. The one at 500 is swallowed and must not start a new rest,
  // or the one at 700 would be lost too.
  expect(work).toHaveBeenCalledTimes(2);
  // With the clock an hour back, comparing Date.now() with the last click would keep the button
  // resting far too long; 600 ms of timer time must be enough.
  vi.setSystemTime(Date.now() - 3600_000);
  vi.advanceTimersByTime(600);
  expect(element.dataset).not.toHaveProperty('resting');
  element.click();
  expect(work).toHaveBeenCalledTimes(3);
});

test.each([
  ['v-number:negative', '-12.5abc', '-12.5'],
  ['v-number:integer', '-12.5abc', '12'],
  ['v-number', '-12.5abc', '12.5'],
  ['v-number', 'abc', ''],
])('%s keeps of %s: %s', async (directive, typed, kept) => {
  const page = show(`<div ${directive}><input v-model="value" /></div>`);
  const input = page.find('input');
  await input.setValue(typed);
  await input.trigger('change');
  // The model is read, not the input, so the corrected text must have reached v-model too. For
  // integer, 12.5 is cut to 12, not rounded.
  expect(page.vm.value).toBe(kept);
});

// Text of white space alone counts as empty, and '-' is shown unless the directive has a value.
test.each([
  [' \n ', '', '-'],
  ['', '="\'无\'"', '无'],
  ['text', '', 'text'],
])('empty: %j%s shows %s', (text, value, shown) => {
  expect(show(`<b v-empty${value}>${text}</b>`).text()).toBe(shown);
});

test('drag: the element follows the pointer until it is released', () => {
  const element = show('<b v-drag style="transform: translate(10.7px, 20px)" />').element as HTMLElement;
  const fire = (target: EventTarget, type: string, clientX: number): boolean =>
    target.dispatchEvent(new MouseEvent(type, { clientX, clientY: 5 }));
  fire(element, 'mousedown', 100);
  fire(window, 'mousemove', 110);
  fire(window, 'mousemove', 125);
  fire(window, 'mouseup', 125);
  fire(window, 'mousemove', 300);
  // The distance counts from where the pointer was pressed: 125 - 100 = 25, not 10 and then 25
  // more. 10.7 + 25 becomes 35 without the fraction, and the move to 300 comes after the release.
  expect(element.style.transform).toBe('translate(35px, 20px)');
});
