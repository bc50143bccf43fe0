import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';

const RUNS = 5;

setFlagsFromString('--expose-gc');
const collectGarbage = runInNewContext('gc') as () => void;

interface Figure {
  size: number;
  time: number; // ms
  memory: number; // MB that the run left behind
}

/**
 * Measures `run` at several sizes and prints the medians of five runs, and how they grow with the size.
 * @param sizes how many parts, from small to large
 * @param setup makes what one run works on; it isn't timed and is called anew for each run
 * @param run what is timed; return what should count as memory that stays in use
 */
export async function bench<T>(
  name: string,
  sizes: readonly number[],
  setup: (size: number) => T | Promise<T>,
  run: (state: T) => unknown,
): Promise<void> {
  const figures: Figure[] = [];
  for (const size of sizes) {
    await measure(size, setup, run); // the first run also compiles
    const runs: Figure[] = [];
    for (let i = 0; i < RUNS; i++) runs.push(await measure(size, setup, run));
    figures.push({ size, time: median(runs.map((r) => r.time)), memory: median(runs.map((r) => r.memory)) });
  }
  print(name, figures);
}

async function measure<T>(
  size: number,
  setup: (size: number) => T | Promise<T>,
  run: (state: T) => unknown,
): Promise<Figure> {
  const state = await setup(size);
  const before = memoryInUse();
  const start = performance.now();
  let result = run(state);
  if (result instanceof Promise) result = await result;
  const time = performance.now() - start;
  held.push(state, result);
  const memory = memoryInUse() - before;
  held.length = 0;
  return { size, time, memory };
}

/** Keeps results in memory until it is measured. */
const held: unknown[] = [];

function memoryInUse(): number {
  collectGarbage();
  const { heapUsed, external } = process.memoryUsage();
  return (heapUsed + external) / 2 ** 20;
}

export function median(values: number[]): number {
  return values.sort((a, b) => a - b)[values.length >> 1]!;
}

function print(name: string, figures: readonly Figure[]): void {
  console.log(`\n${name}`);
  figures.forEach(({ size, time, memory }, i) => {
    const last = figures[i - 1];
    const growth = last
      ? `   parts x${(size / last.size).toFixed(1)}, time x${(time / last.time).toFixed(1)}` +
        (last.memory > 0.1 ? `, memory x${(memory / last.memory).toFixed(1)}` : '')
      : '';
    console.log(
      `${String(size).padStart(8)}${digits(time).padStart(10)} ms${memory.toFixed(2).padStart(9)} MB${growth}`,
    );
  });
}

function digits(value: number): string {
  return value < 10 ? value.toFixed(3) : value.toFixed(1);
}
