import { CommandPriorityConsts } from '@edit/framework/commands/CommandPriorityConsts';
import { ParallelQueue } from '@edit/framework/commands/ParallelQueue';
import { RevokableCommandQueue } from '@edit/framework/commands/RevokableCommandQueue';
import { SequenceQueue } from '@edit/framework/commands/SequenceQueue';
import { DestroyQueueExecutingError } from '@edit/framework/errors/errors';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { Edit } from './Edit';
import { log } from './log';

let lines: string[];
beforeEach(() => {
  lines = [];
});
afterEach(() => void vi.restoreAllMocks());

const named = (name: string, command = new Edit(() => void lines.push(name))): Edit =>
  Object.assign(command, { instanceName: name });
const waiting = (name: string): Edit => named(name, new Edit(() => {}, { sync: false }));
const failing = (name: string): Edit =>
  named(
    name,
    new Edit(() => {
      throw new Error(name);
    }),
  );
class Missing extends Edit {
  override get available(): boolean {
    return false;
  }
}

describe('one at a time', () => {
  test.each([
    ['synchronous', [named('A'), named('B')], 'stepStart A,A,stepEnd A,stepStart B,B,stepEnd B'],
    ['failing', [failing('A'), named('B')], 'stepStart A,stepEnd A,stepStart B,B,stepEnd B'],
    ['unavailable', [named('A', new Missing()), named('B')], 'stepStart B,B,stepEnd B'],
    ['only unavailable', [named('A', new Missing())], ''],
  ])('%s commands', (_kind, commands, steps) => {
    vi.spyOn(console, 'error').mockReturnValue();
    const queue = new SequenceQueue();
    log(lines, queue);
    for (const command of commands) queue.push(command);
    queue.execute();
    const expected = ['idle>running', 'queueStart', steps, 'running>idle', 'queueEnd'].filter(Boolean);
    expect(lines.join()).toBe(expected.join());
    expect([queue.executing, queue.num, queue.lave]).toEqual([false, 0, 0]);
  });

  test('asynchronous commands wait for each other', () => {
    const queue = new SequenceQueue();
    const [load, after] = [waiting('load'), named('after')];
    log(lines, queue);
    queue.execute(load);
    queue.execute(after);
    expect([queue.indexOf(load), queue.indexOf(after), lines.at(-1)]).toEqual([-2, 0, 'stepStart load']);
    load.commandEnd();
    expect(lines.slice(3)).toEqual([
      'stepEnd load',
      'stepStart after',
      'after',
      'stepEnd after',
      'running>idle',
      'queueEnd',
    ]);
  });

  test('a command queued by a running one follows it', () => {
    const queue = new SequenceQueue();
    const next = named('next');
    queue.execute(
      new Edit(() => {
        queue.execute(next);
        lines.push('first');
      }),
    );
    expect(lines).toEqual(['first', 'next']);
  });

  test('ten thousand synchronous commands in one queue', () => {
    const queue = new SequenceQueue();
    let count = 0;
    queue.addEventListener('stepEnd', () => count++);
    for (let i = 0; i < 10_000; i++) queue.push(new Edit());
    queue.execute();
    expect([count, queue.executing]).toEqual([10_000, false]);
  });

  test('a listener that fails blocks nothing', () => {
    vi.spyOn(console, 'error').mockReturnValue();
    const queue = new SequenceQueue();
    const command = named('A');
    command.addEventListener('commandEnd', () => {
      throw new Error('panel');
    });
    queue.push(command);
    queue.push(named('B'));
    queue.execute();
    expect([lines, queue.executing]).toEqual([['A', 'B'], false]);
  });

  test('cleared, it lets the running command end and starts again after it', () => {
    const queue = new SequenceQueue();
    const load = waiting('load');
    queue.execute(load);
    queue.execute(named('dropped'));
    queue.clear();
    log(lines, queue);
    queue.execute(named('new'));
    expect(lines.splice(0)).toEqual(['queueStart']);
    load.commandEnd();
    expect(lines).toEqual(['stepEnd load', 'stepStart new', 'new', 'stepEnd new', 'running>idle', 'queueEnd']);
  });
});

describe('several at once', () => {
  const fill = (count: number): { queue: ParallelQueue; commands: Edit[] } => {
    const queue = new ParallelQueue();
    const commands = Array.from({ length: count }, (_, i) => waiting(`${i}`));
    for (const command of commands) queue.push(command);
    return { queue, commands };
  };

  test('each end starts the next, and the last end ends the queue', () => {
    const { queue, commands } = fill(5);
    log(lines, queue);
    queue.execute();
    expect([queue.num, queue.lave]).toEqual([3, 2]);
    commands[1]!.commandEnd();
    expect([queue.num, queue.lave, queue.indexOf(commands[3]!)]).toEqual([3, 1, -2]);
    for (const command of commands) command.commandEnd();
    expect([queue.executing, lines.at(-1)]).toEqual([false, 'queueEnd']);
  });

  test('the highest priority goes beyond the limit, a high one first in line', () => {
    const { queue } = fill(4);
    queue.execute();
    const [highest, high] = [waiting('highest'), waiting('high')];
    highest.priority = CommandPriorityConsts.HIGHEST;
    high.priority = CommandPriorityConsts.HIGH;
    queue.execute(highest);
    queue.execute(high);
    expect([queue.num, queue.indexOf(highest), queue.indexOf(high)]).toEqual([4, -2, 0]);
  });

  test('waiting commands change places, a removed one ends unheard', () => {
    const { queue, commands } = fill(3);
    const [a, b, c] = commands as [Edit, Edit, Edit];
    expect([queue.shift(c), queue.shift(c), queue.delay(c), queue.delay(c)]).toEqual([true, false, true, false]);
    expect(queue.commandsIdle).toEqual([a, b, c]);
    queue.execute();
    log(lines, queue);
    expect(() => queue.destroy()).toThrow(DestroyQueueExecutingError);
    expect(commands.map((command) => queue.remove(command))).toEqual([true, true, true]);
    expect([queue.remove(a), a.executing, queue.executing, lines]).toEqual([false, false, false, []]);
  });
});

describe('history', () => {
  let queue: RevokableCommandQueue;
  const names = (list: readonly Edit[]): string => list.map((command) => command.instanceName).join('');
  const history = (): string => `${names(queue.commandsUndo as Edit[])}|${names(queue.commandsRedo as Edit[])}`;
  beforeEach(() => {
    queue = new RevokableCommandQueue();
    for (const name of 'ABC') queue.execute(named(name));
  });

  test('undo, redo and a new edit', () => {
    expect(history()).toBe('CBA|');
    queue.undo();
    queue.undo();
    expect(history()).toBe('A|CB');
    queue.redo();
    expect(history()).toBe('BA|C');
    queue.execute(new Edit(() => {}, { revokable: false }));
    queue.execute(named('X', new Missing()));
    vi.spyOn(console, 'error').mockReturnValue();
    queue.execute(failing('F'));
    expect(history()).toBe('BA|C');
    queue.execute(named('D'));
    expect(history()).toBe('DBA|');
  });

  test('announces undo and redo once the command is filed', () => {
    const command = queue.commandsUndo[0]!;
    queue.addEventListener('undoEnd', () => lines.push(history()));
    lines = [];
    log(lines, command);
    log(lines, queue);
    queue.undo();
    expect(lines).toEqual([
      'finished>running',
      'commandStart',
      'undoStart C',
      'running>undo',
      'undo>finished',
      'commandEnd',
      'BA|C',
      'undoEnd C',
    ]);
  });

  test('keeps the newest, and destroys what is pushed out', () => {
    const destroyed = vi.spyOn(queue.commandsUndo[2]!, 'destroy');
    queue.maxHistoryLength = 3;
    queue.execute(named('D'));
    expect([history(), destroyed.mock.calls.length]).toEqual(['DCB|', 1]);
    queue.maxHistoryLength = 2;
    expect(history()).toBe('DC|');
    queue.maxHistoryLength = 0;
    for (const name of 'EFG') queue.execute(named(name));
    expect(history()).toBe('GFEDC|');
  });

  test('nothing is undone while a command runs, nothing runs while one is undone', () => {
    const load = new Edit(() => {}, { sync: false, revokable: false });
    queue.execute(load);
    queue.undo();
    expect(history()).toBe('CBA|');
    load.commandEnd();
    queue.addEventListener('undoStart', () =>
      queue.execute(new Edit(() => void lines.push(history()), { revokable: false })),
    );
    lines = [];
    queue.undo();
    expect([lines, queue.executing]).toEqual([['BA|C'], false]);
  });

  test('an undo that fails stays undoable', () => {
    vi.spyOn(console, 'error').mockReturnValue();
    vi.spyOn(queue.commandsUndo[0]!, 'processUndo').mockImplementation(() => {
      throw new Error();
    });
    queue.undo();
    expect([history(), queue.executing]).toEqual(['CBA|', false]);
  });
});
