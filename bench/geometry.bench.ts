import { compute } from '@edit/geometry/lib/tooler';
import type { InputPoint } from '@edit/geometry/lib/tooler';
import { Clipper, ClipType, FillRule } from 'clipper2-ts';
import { median } from './bench';

const RUNS = 2000;
const ROUNDS = 15;

/** An outline of 100 points with bays, so that two of them cross often. */
function ring(cx: number, phase: number): InputPoint[] {
  return Array.from({ length: 100 }, (_, i) => {
    const angle = (i / 100) * 2 * Math.PI;
    const r = 1000 + 150 * Math.sin(9 * angle + phase);
    return { x: cx + r * Math.cos(angle), y: r * Math.sin(angle) };
  });
}

function time(run: () => unknown): number {
  const start = performance.now();
  for (let i = 0; i < RUNS; i++) run();
  return ((performance.now() - start) / RUNS) * 1000;
}

const a = ring(0, 0);
const b = ring(300, 1);
const ours: number[] = [];
const bare: number[] = [];
// In turns, so that the machine is the same for both.
for (let i = 0; i < ROUNDS; i++) {
  ours.push(time(() => compute([a], [b], 1)));
  bare.push(time(() => Clipper.booleanOpD(ClipType.Union, [a], [b], FillRule.NonZero, 3)));
}
const [own, library] = [median(ours), median(bare)];
console.log('\nUnion of two outlines of 100 points');
console.log(
  `  ours ${own.toFixed(0)} µs, the bare library ${library.toFixed(0)} µs: ${(own / library).toFixed(2)} times`,
);
