import { inset, type Place } from './Geometry';

/** The bars around an opening: their lines, and how far each reaches into it. */
export interface Field {
  readonly left: number;
  readonly right: number;
  readonly bottom: number;
  readonly top: number;
  readonly seats: Readonly<Record<'left' | 'right' | 'bottom' | 'top', number>>;
  /** How high its upper side rises over the corners. */
  readonly rise: number;
}

/** Pieces of a level bar or a pane in a bent frame. */
export const COLUMNS = 12;

/** The level sides in pieces, so that they can be bent. */
export const cut = (path: readonly Place[]): Place[] =>
  path.flatMap((from, i): Place[] => {
    const to = path[(i + 1) % path.length]!;
    const count = Math.abs(to[0] - from[0]) > 1 ? COLUMNS : 1;
    return Array.from({ length: count }, (_, step) => [
      from[0] + ((to[0] - from[0]) * step) / count,
      from[1] + ((to[1] - from[1]) * step) / count,
    ]);
  });

export const rectangle = (left: number, bottom: number, right: number, top: number): Place[] => [
  [left, bottom],
  [right, bottom],
  [right, top],
  [left, top],
];

/** Pieces of an arch. */
const ARCH = 28;

/** The lines of the bars around an opening, counter-clockwise from the lower left. */
export function pathOf({ left, right, bottom, top, rise }: Field): Place[] {
  if (!rise) return rectangle(left, bottom, right, top);
  const half = (right - left) / 2;
  const radius = (half ** 2 + rise ** 2) / (2 * rise);
  const end = Math.asin(Math.min(1, half / radius)) * (rise > half ? -1 : 1);
  const arch = Array.from({ length: ARCH + 1 }, (_, i): Place => {
    const angle = end - (2 * end * i) / ARCH;
    return [left + half + radius * Math.sin(angle), top + rise - radius + radius * Math.cos(angle)];
  });
  // A half circle stands on its lower bar; others have uprights.
  return top - bottom < 1 ? arch : [[left, bottom], [right, bottom], ...arch];
}

/** The same after the bars, where sashes and beads begin. */
export function seatOf(field: Field): Place[] {
  const { rise, seats, top, bottom } = field;
  const path = pathOf(field);
  return inset(path, (side) => {
    if (!rise) return [seats.bottom, seats.right, seats.top, seats.left][side]!;
    if (top - bottom < 1) return side === path.length - 1 ? seats.bottom : seats.top;
    return side === 0 ? seats.bottom : side === 1 ? seats.right : side === path.length - 1 ? seats.left : seats.top;
  });
}
