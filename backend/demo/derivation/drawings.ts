import { OUTLINES } from '../definitions/profiles';
import type { DemoFiles } from './DemoFiles';

type Group = readonly [code: number, value: string | number];

const LAYER: Group = [8, '0'];

/** A closed outline of flat x, y pairs, in mm. */
function outline(points: readonly number[]): Group[] {
  const vertexes = points.flatMap((x, i): Group[] =>
    i % 2 ? [] : [[0, 'VERTEX'], LAYER, [10, x], [20, points[i + 1]!], [30, 0]],
  );
  return [[0, 'POLYLINE'], LAYER, [66, 1], [70, 1], ...vertexes, [0, 'SEQEND']];
}

const circle = (x: number, y: number, radius: number): Group[] => [
  ...([[0, 'CIRCLE'], LAYER, [10, x], [20, y], [30, 0], [40, radius]] as const),
];

/** The oldest form of the exchange format, which every drawing program reads. */
function dxf(...entities: readonly Group[][]): Uint8Array {
  const groups: Group[] = [[0, 'SECTION'], [2, 'ENTITIES'], ...entities.flat(), [0, 'ENDSEC'], [0, 'EOF']];
  return Buffer.from(groups.map(([code, value]) => `${code}\n${value}\n`).join(''));
}

/** Drawings that show how users prepare their own: a profile, and a pane with a hole. */
export function addSampleDrawings(files: DemoFiles): void {
  files.addAt('data/upload/temp/kssy.dxf', 'image/vnd.dxf', () => dxf(...OUTLINES['121']!.map(outline)));
  files.addAt('data/upload/temp/blxd.dxf', 'image/vnd.dxf', () =>
    dxf(outline([0, 0, 600, 0, 600, 900, 0, 900]), circle(300, 700, 40)),
  );
}
