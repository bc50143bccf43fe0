/*
 * Checks what a dispatcher does when listeners are added or removed while an event is under way.
 * Each test gets a fresh dispatcher from setup, registers named listeners with on, and reads from
 * emit who was called, in order.
 */
import { KXEvent } from '@edit/framework/events/KXEvent';
import { KXEventDispatcher } from '@edit/framework/events/KXEventDispatcher';
import { expect, test } from 'vitest';

const setup = () => {
  const calls: string[] = [];
  const dispatcher = new KXEventDispatcher();
  const on = (name: string, then?: (event: KXEvent) => void) => {
    const listener = (event: KXEvent): void => {
      calls.push(name);
      then?.(event);
    };
    dispatcher.addEventListener('x', listener);
    // Handed back because removal needs this very function, not its name.
    return listener;
  };
  const emit = () => {
    dispatcher.dispatchEvent(new KXEvent('x'));
    // Empties the list while returning it, so each emit reports its own event only.
    return calls.splice(0);
  };
  return { calls, dispatcher, on, emit };
};

test('a listener removes itself through the event', () => {
  const { dispatcher, on, emit } = setup();
  on('once', (event) => dispatcher.removeEventListener('x', event.callback!));
  on('always');
  expect(emit()).toEqual(['once', 'always']);
  expect(emit()).toEqual(['always']);
});

test('who is removed before its turn is not called, who is added waits for the next event', () => {
  const { dispatcher, on, emit } = setup();
  on('first', () => {
    // The constant is assigned further down, but this runs only at the first emit, when it is set.
    dispatcher.removeEventListener('x', second);
    on('late');
  });
  const second = on('second');
  expect(emit()).toEqual(['first']);
  expect(emit()).toEqual(['first', 'late']);
});

test('a listener added after a nested event of the same type is kept', () => {
  const { dispatcher, on, emit } = setup();
  on('outer', (event) => {
    dispatcher.removeEventListener('x', event.callback!);
    dispatcher.dispatchEvent(new KXEvent('x'));
    on('added');
  });
  on('other');
  // The nested event finds only 'other'; then the outer one goes on to 'other' again. 'added' came
  // during the outer event, so it waits for the next.
  expect(emit()).toEqual(['outer', 'other', 'other']);
  expect(emit()).toEqual(['other', 'added']);
});

test('an event knows its dispatcher, also when nobody listens', () => {
  const event = new KXEvent('y');
  const [first, second] = [new KXEventDispatcher(), new KXEventDispatcher()];
  first.dispatchEvent(event);
  expect(event.target).toBe(first);
  // Sending the same event again overwrites its target.
  second.dispatchEvent(event);
  expect(event.target).toBe(second);
});
