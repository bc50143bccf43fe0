import { Command } from '@edit/framework/commands/Command';
import { Refresh, RefreshStage } from '@edit/framework/commands/Refresh';
import { Journal } from '@edit/framework/records/Journal';
import { num, record } from '@edit/framework/records/record';
import { VO } from '@edit/framework/records/VO';
import { until } from '@tests/fixtures/until';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { Edit } from './Edit';
import { log } from './log';

class Bar extends record(VO, { offset: num('offset', 0), length: num('length', 0) }) {}

let lines: string[];
beforeEach(() => {
  lines = [];
});
afterEach(() => void vi.restoreAllMocks());

describe('announcements', () => {
  test('of a run, an undo and a redo', () => {
    const command = new Edit(() => void lines.push('work'));
    expect([command.lastState, command.state, command.executing]).toEqual(['initialize', 'idle', false]);
    log(lines, command);
    command.execute();
    expect(lines.splice(0)).toEqual(['idle>running', 'commandStart', 'work', 'running>finished', 'commandEnd']);
    command.undo();
    expect(lines.splice(0)).toEqual([
      'finished>running',
      'commandStart',
      'running>undo',
      'undo>finished',
      'commandEnd',
    ]);
    command.redo();
    expect(lines).toContain('running>redo');
  });

  test('of commands that run others, also when an inner one fails', () => {
    const inner = new Edit(() => void lines.push('work'));
    const bad = new Edit(() => {
      throw new Error();
    });
    const outer = new Edit(() => [inner, bad].forEach((command) => command.execute()));
    for (const [name, command] of Object.entries({ outer, inner, bad }))
      for (const type of ['commandStart', 'commandEnd'])
        command.addEventListener(type, () => lines.push(`${name} ${type}`));
    expect(() => outer.execute()).toThrow();
    expect(lines).toEqual([
      'outer commandStart',
      'inner commandStart',
      'work',
      'inner commandEnd',
      'bad commandStart',
      'bad commandEnd',
      'outer commandEnd',
    ]);
  });

  test('an unavailable command announces nothing and does nothing', () => {
    class Missing extends Edit {
      override get available(): boolean {
        return false;
      }
    }
    const command = new Missing(() => void lines.push('work'));
    log(lines, command);
    command.execute();
    command.undo();
    expect(lines).toEqual([]);
  });

  test('an asynchronous command ends when its promise is settled, or when it says so', async () => {
    const fetching = new Edit(() => Promise.resolve(), { sync: false });
    log(lines, fetching, 'fetching');
    fetching.execute();
    expect(fetching.executing).toBe(true);
    await until(() => expect(lines.at(-1)).toBe('fetching commandEnd'));

    const calling = new Edit(() => {}, { sync: false });
    calling.execute();
    expect(calling.executing).toBe(true);
    log(lines, calling, 'calling');
    calling.close();
    calling.commandEnd(); // its late answer
    expect(lines.filter((line) => line === 'calling commandEnd')).toHaveLength(1);
  });
});

describe('failure', () => {
  test('the command ends, the plan is as before and the caller gets the error', () => {
    const bar = new Bar({ offset: 5 });
    const command = new Edit(() => {
      bar.offset = 7;
      throw new Error('no room');
    });
    log(lines, command);
    expect(() => command.execute()).toThrow('no room');
    expect(lines.slice(-2)).toEqual(['running>finished', 'commandEnd']);
    expect([command.executing, command.failed, bar.offset]).toEqual([false, true, 5]);
  });

  test('a composite fails as a whole', () => {
    const bar = new Bar({ offset: 5 });
    const good = new Edit(() => void (bar.offset = 7));
    const bad = new Edit(() => {
      throw new Error();
    });
    const both = new Edit(() => [good, bad].forEach((command) => command.execute()));
    expect(() => both.execute()).toThrow();
    expect([good.failed, bar.offset]).toEqual([false, 5]);
  });

  test('an undo that fails leaves the edit in place', () => {
    const bar = new Bar({ offset: 5 });
    class Stuck extends Edit {
      override processUndo(): void {
        super.processUndo();
        throw new Error('stuck');
      }
    }
    const command = new Stuck(() => void (bar.offset = 7));
    command.execute();
    expect(() => command.undo()).toThrow('stuck');
    expect([command.executing, bar.offset]).toEqual([false, 7]);
  });

  test('a failed load ends too, and is reported', async () => {
    const report = vi.spyOn(console, 'error').mockReturnValue();
    const load = new Edit(() => Promise.reject(new Error('offline')), { sync: false });
    load.execute();
    await until(() => expect(load.executing).toBe(false));
    expect([load.failed, report.mock.calls.length]).toEqual([true, 1]);
  });
});

test('what has run can be undone also when it would no longer be available', () => {
  const bar = new Bar({ offset: 5 });
  class Once extends Edit {
    override get available(): boolean {
      return bar.offset === 5;
    }
  }
  const command = new Once(() => void (bar.offset = 7));
  command.execute();
  command.undo();
  expect(bar.offset).toBe(5);
});

describe('refreshes', () => {
  const rulers = new Refresh(RefreshStage.RULERS, () => void lines.push('rulers'));
  const parts = new Refresh<string>(RefreshStage.PARTS, (names) => {
    lines.push(`parts ${[...names].join()}`);
    rulers.ask();
  });

  test('run once, in their order, when the outermost command has done its work; undo and redo ask again', () => {
    const inner = new Edit(() => {
      rulers.ask();
      parts.ask('a', 'b');
    });
    const outer = new Edit(() => {
      inner.execute();
      parts.ask('b', 'c');
      lines.push('work');
    });
    log(lines, outer);
    outer.execute();
    expect(lines.splice(0).slice(2)).toEqual(['work', 'parts a,b,c', 'rulers', 'running>finished', 'commandEnd']);
    outer.undo();
    expect(lines.splice(0).slice(3, 5)).toEqual(['parts a,b,c', 'rulers']);
    outer.redo();
    expect(lines.slice(3, 5)).toEqual(['parts a,b,c', 'rulers']);
  });

  test('run at once outside of commands, and while an asynchronous one waits', () => {
    const load = new Edit(() => {}, { sync: false });
    load.execute();
    parts.ask('a');
    expect(lines).toEqual(['parts a', 'rulers']);
    load.close();
  });

  test('asked for everything once, nothing less is drawn', () => {
    new Edit(() => {
      parts.ask('a');
      parts.ask();
      parts.ask('b');
    }).execute();
    expect(lines).toEqual(['parts ', 'rulers']);
  });

  test('one that fails is reported; the others run and the edit stands', () => {
    const report = vi.spyOn(console, 'error').mockReturnValue();
    const broken = new Refresh(RefreshStage.PARTS, () => {
      throw new Error('no canvas');
    });
    const bar = new Bar({ offset: 5 });
    new Edit(() => {
      bar.offset = 7;
      broken.ask();
      rulers.ask();
    }).execute();
    expect([lines, bar.offset, report.mock.calls.length]).toEqual([['rulers'], 7, 1]);
  });

  test('marks on the plan are set again after undo and redo, on top of what is played back', () => {
    let stale = false;
    const mark = (): void => {
      Refresh.repeat(mark);
      const old = stale;
      Journal.write(
        () => (stale = true),
        () => (stale = old),
        null,
      );
    };
    const command = new Edit(mark);
    command.execute();
    stale = false; // calculated
    command.undo();
    expect(stale).toBe(true);
    stale = false;
    command.redo();
    expect(stale).toBe(true);
  });
});

test('a plain command needs no history', () => {
  const command = new Command();
  log(lines, command);
  command.execute();
  expect(lines).toEqual(['idle>running', 'commandStart', 'running>finished', 'commandEnd']);
});
