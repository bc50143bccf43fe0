/*
 * Checks how the presenter runs commands: the start-up sequence, the queue with its undo history,
 * and the log around each command. Step turns a function into a command, and the functions write
 * into lines, which therefore shows the order of everything that ran. The singletons are replaced
 * before each test, so queue, history and panels start empty.
 */
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { ReferViews } from '@edit/framework/registries/ReferViews';
import { DWCommand } from '@edit/framework/commands/DWCommand';
import type { CommandOptions } from '@edit/framework/commands/RevokableCommand';
import { EventBus } from '@edit/framework/messages/EventBus';
import { Logger } from '@edit/framework/messages/Logger';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { DWPresenter } from '@edit/framework/session/DWPresenter';
import { flashvars } from '@edit/framework/session/flashvars';
import { until } from '@tests/fixtures/until';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';

class Step extends DWCommand {
  constructor(
    readonly work: () => void | Promise<void>,
    { sync = true, revokable = false }: CommandOptions = {},
  ) {
    // A step with sync false is not over when its work returns; it ends with its promise or
    // through commandEnd.
    super({ sync, revokable });
  }

  override processExecute(): void | Promise<void> {
    return this.work();
  }
}

let presenter: DWPresenter;
let lines: string[];
const prompts: string[] = [];
beforeEach(() => {
  lines = [];
  prompts.length = 0;
  DWConfig.instance = new DWConfig();
  ReferLogics.instance = {} as ReferLogics;
  ReferViews.instance = new ReferViews();
  // Collects the messages shown to the user; the first test counts them.
  ReferViews.instance.setPanel('prompt', { setContent: (text) => void prompts.push(text) });
  presenter = DWPresenter.instance = new DWPresenter();
});
afterEach(() => {
  // A static list, which would otherwise start the same commands in the next session.
  DWPresenter.startUps = [];
  Logger.debug = false;
  vi.restoreAllMocks();
});

const fail = (): never => {
  throw new Error('broken');
};
const say = (name: string) => () => void lines.push(name);

test('a session starts with its commands in order, also when some fail, and nothing can be undone', async () => {
  // Keeps the expected failures out of the test output.
  vi.spyOn(console, 'error').mockReturnValue();
  // Three entries fail, each in its own way: work that throws, a promise that rejects, and a
  // factory that throws before there is a command. Each costs one prompt and the rest goes on;
  // null is skipped without one.
  DWPresenter.startUps = [
    (boot) => new Step(say(`first ${boot.runMode}`)),
    () => new Step(fail),
    () => new Step(() => Promise.resolve().then(say('load')), { sync: false }),
    () => new Step(() => Promise.reject(new Error('offline')), { sync: false }),
    () => null,
    () => fail(),
    (_boot, config) => new Step(say(`last ${config.main ? 'on' : 'off'} stage`)),
  ];
  const host = { app: {}, container: {} };
  presenter.start(host, flashvars);
  // The second call must not run the list again, or lines would hold each name twice.
  presenter.start(host, flashvars);
  expect(lines).toEqual([]); // the host goes on first
  await until(() => expect(lines).toEqual(['first cvn', 'load', 'last on stage']));
  expect([presenter.undoable, presenter.redoable, presenter.executing, prompts.length]).toEqual([
    false,
    false,
    false,
    3,
  ]);
});

test('a command that isn’t queued runs beside the queue and the history', () => {
  // Returns no promise, so it holds up the queue until commandEnd is called below.
  const load = new Step(() => {}, { sync: false });
  presenter.execute(load);
  presenter.execute(new Step(say('queued'), { revokable: true }));
  // With false it passes the waiting commands and stays out of the history: undoable is still
  // false, although the step is revokable.
  presenter.execute(new Step(say('at once'), { revokable: true }), false);
  expect([lines, presenter.undoable]).toEqual([['at once'], false]);
  // Ending the load lets 'queued' run, and this one does enter the history.
  load.commandEnd();
  expect([lines, presenter.undoable]).toEqual([['at once', 'queued'], true]);
});

test('each command is logged with its duration, and then the panels refresh', () => {
  // The clock stands at 1000 and moves only when the work sets it to 1153, hence 153 ms. Undo does
  // not touch it and takes 0.
  vi.useFakeTimers({ now: 1000 });
  Logger.debug = true;
  // Log and listeners share one list, so their order can be compared.
  Logger.view = lines;
  const bus = EventBus.on('updateBtn', say('updateBtn'));
  const command = new Step(() => void vi.setSystemTime(1153), { revokable: true });
  command.addEventListener('commandEnd', say('end'));
  command.execute();
  command.undo();
  // The bus outlives the test, so the listener has to be taken off.
  bus.destory();
  vi.useRealTimers();
  const run = (ms: number): string[] => ['Step.start', `Step.end ${ms}ms`, 'end', 'updateBtn'];
  expect(lines).toEqual([...run(153), ...run(0)]);
});
