/*
 * Checks the ways in which parts of the editor reach each other without direct references: the
 * bus, the hub, the alert panel, the log and the registry of views. The tests write what arrives
 * into the shared lines and compare the list at the end, so order and number of calls count too.
 */
import { EventBus } from '@edit/framework/messages/EventBus';
import { EventHub } from '@edit/framework/messages/EventHub';
import { Logger } from '@edit/framework/messages/Logger';
import { CVAlert } from '@edit/framework/messages/CVAlert';
import { ReferViews } from '@edit/framework/registries/ReferViews';
import { ReferViewUtil } from '@edit/framework/registries/ReferViewUtil';
import { beforeEach, expect, test } from 'vitest';

let lines: unknown[];
beforeEach(() => {
  lines = [];
  // A fresh registry, so that no panel set by one test is found by the next.
  ReferViews.instance = new ReferViews();
});

test('a listener taken off the bus twice takes no other with it', () => {
  const listener = (value: string): void => void lines.push(value);
  const first = EventBus.on('draw', listener);
  const second = EventBus.on('draw', listener);
  first.destory();
  // Both subscriptions share one function. If the second call removed by function again, it would
  // take the other subscription, and 'once' would not arrive.
  first.destory();
  EventBus.emit('draw', 'once');
  second.destory();
  EventBus.emit('draw', 'never');
  expect(lines).toEqual(['once']);
});

test('the hub calls with the receiver it was given, and forgets one callback or all', () => {
  const receiver = {
    name: 'stage',
    // Reads its name from this, so it depends on the receiver given as third argument to on.
    exit(this: { name: string }, how: string): void {
      lines.push(`${this.name} ${how}`);
    },
  };
  const other = (): void => void lines.push('other');
  EventHub.on('exitD3', receiver.exit, receiver);
  EventHub.on('exitD3', other);
  EventHub.emit('exitD3', 'now');
  EventHub.off('exitD3', other);
  EventHub.emit('exitD3', 'again');
  // Without a callback, all listeners of the name go.
  EventHub.off('exitD3');
  EventHub.emit('exitD3', 'never');
  expect(lines).toEqual(['stage now', 'other', 'stage again']);
});

test('an alert hands its buttons to the panel, and does without one', () => {
  // No panel is registered yet; the call has to pass without an error and leaves no line.
  CVAlert.show('提示', 'nobody sees it');
  ReferViews.instance.setPanel('cvalert', { setContent: (content) => void lines.push(content), withdraw: () => {} });
  const yes = { label: '是', callback: null };
  // The null in the place of the first button is left out, so the panel gets only yes.
  CVAlert.show('提示', '继续？', null, yes);
  CVAlert.show();
  expect(lines).toEqual([
    { title: '提示', msg: '继续？', buttons: [yes] },
    { title: '', msg: '', buttons: [] },
  ]);
});

test('debug lines are kept only while debugging', () => {
  // The log writes into the very array that is compared below.
  Logger.view = lines as string[];
  Logger.log('lost');
  Logger.debug = true;
  Logger.log('a', 1);
  // The switch belongs to the class and would stay on for later tests.
  Logger.debug = false;
  expect(lines).toEqual(['a,1']);
});

test('the first panel of a name stays, the last view of the canvas counts', () => {
  const [first, second] = [1, 2].map(() => ({ setVisible: () => {} }));
  ReferViews.instance.setPanel('setting', first!);
  ReferViews.instance.setPanel('setting', second!);
  expect(ReferViews.instance.setting).toBe(first);
  // Unlike setPanel, setView replaces what is already there.
  ReferViewUtil.setView('setting', second!);
  expect(ReferViews.instance.setting).toBe(second);
});
