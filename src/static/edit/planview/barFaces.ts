import type { PointLike } from '@edit/geometry/plane/Point';
import { Sheet } from './Sheet';

/** A bar of the cut list, as its drawing needs it. Lengths in mm. */
export interface BarShape {
  /** Along the bar, and of the faces beside each other. */
  readonly height: number;
  readonly length: number;
  readonly width: number;
  readonly lapA?: string;
  readonly lapB?: string;
}

export type Face = 'A' | 'B' | 'C' | 'D';
/** A slot for sliding sashes, holes for hinged ones. */
export type Lock = 'slot' | 'holes';

const MITRES = ['45A', '45B'];
const FACE = '#eeeeee';
const RED = '#ff0000';
/** Where a lock sits: from the start of the bar and from its edge. */
const LOCK = { x: 900, y: 19 };
/** From its middle to where its size can be read, in px. */
const BESIDE = 44;

/** The outline of a face. An end that is cut at 45 degrees is set back by the depth of the bar. */
export function outlineOf({ height, lapA = '', lapB = '', length, width }: BarShape, face: Face): PointLike[] {
  const [a, b] = [lapA, lapB].map((lap) => (MITRES.includes(lap) ? length : 0)) as [number, number];
  const deep = face === 'A' || face === 'C' ? width : length;
  const ends: Readonly<Record<Face, readonly [top: readonly [number, number], bottom: readonly [number, number]]>> = {
    A: [
      [0, height],
      [0, height],
    ],
    B: [
      [a, height - b],
      [0, height],
    ],
    C: [
      [0, height - a - b],
      [0, height - a - b],
    ],
    D: [
      [0, height],
      [a, height - b],
    ],
  };
  const [[left, right], [lowerLeft, lowerRight]] = ends[face];
  return [
    { x: left, y: 0 },
    { x: right, y: 0 },
    { x: lowerRight, y: deep },
    { x: lowerLeft, y: deep },
  ];
}

/** One face of a bar with its length, and on the last one the place of the lock. */
export function drawFace(bar: BarShape, face: Face, lock: Lock | null = null): Sheet {
  const sheet = new Sheet();
  const outline = outlineOf(bar, face);
  sheet.polygon(outline, { color: RED, fill: FACE, opacity: 1 });
  measure(sheet, outline[0]!, outline[1]!);
  if (!lock || face !== 'D') return sheet;
  const { x, y } = LOCK;
  if (lock === 'slot') drawSlot(sheet, LOCK);
  else
    for (const [offset, radius] of [
      [-21.5, 5],
      [0, 7],
      [21.5, 5],
    ] as const)
      sheet.circle({ x: x + offset, y }, radius, { color: RED });
  measure(sheet, { x: 0, y }, LOCK);
  measure(sheet, { x, y: 0 }, LOCK, BESIDE);
  return sheet;
}

function measure(sheet: Sheet, from: PointLike, to: PointLike, away = 10): void {
  sheet.dimension(from, to, Math.hypot(to.x - from.x, to.y - from.y).toFixed(1), away, 14);
}

/** 76 by 15, its corners rounded outward. */
function drawSlot(sheet: Sheet, { x, y }: PointLike): void {
  const corner = (sideX: number, sideY: number): PointLike[] => {
    const turn = Array.from({ length: 17 }, (_, i) => (i * Math.PI) / 16 - Math.PI / 2);
    const points = turn.map((angle) => ({
      x: x + sideX * (36 + 2 * Math.cos(angle)),
      y: y + sideY * (5.5 + 2 * Math.sin(angle)),
    }));
    return sideX * sideY > 0 ? [...points].reverse() : points;
  };
  sheet.polygon([...corner(1, -1), ...corner(1, 1), ...corner(-1, 1), ...corner(-1, -1)], { color: RED });
}
