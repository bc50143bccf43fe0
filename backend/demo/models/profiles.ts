import { OUTLINES } from '../definitions/profiles';
import { outline, type Strip } from './outline';

/** The material of a surface: the indoor or outdoor colour, a seal, or a fill. */
export type Coat = 'indoor' | 'outdoor' | 'seal' | 'glass' | 'screen' | 'mesh' | 'steel' | 'wall';

/** A piece of a bar: its strips, how far its ends reach past the insert line of the bar they meet, and its coat. */
export interface Piece {
  readonly coat: Coat;
  readonly strips: readonly Strip[];
  readonly reach: number;
}

const piece = (coat: Coat, flat: readonly number[], reach = 0, radius?: number): Piece => ({
  coat,
  strips: outline(flat, radius),
  reach,
});

const contour = (id: string): readonly number[] => OUTLINES[id]![0]!;
const moved = (flat: readonly number[], u: number, y: number): number[] =>
  flat.map((value, i) => value + (i % 2 ? y : u));
const box = (u: number, y: number, width: number, depth: number): number[] =>
  [
    [u, y],
    [u + width, y],
    [u + width, y + depth],
    [u, y + depth],
  ].flat();

/** Of the bar that ends at an opening, from its own line to the insert line where sashes and beads begin. */
export const FRAME_SEAT = 42;
export const MULLION_SEAT = 18;
export const TRACK_SEAT = 38;

/** Outdoors, this much of a frame bar stands in front of what fills the opening. */
const LIP = 18;
/** Closes the gap between the halves, flush with both. */
const bridge = (u: number, y: number, width: number, depth: number): Piece =>
  piece('outdoor', box(u, y, width, depth), 0, 0.1);

export const FRAME: readonly Piece[] = [
  piece('indoor', contour('161')),
  bridge(0, 32, 42, 6),
  piece('outdoor', contour('162')),
];

/** Around the line in its middle. */
export const MULLION: readonly Piece[] = [
  piece('indoor', moved(contour('163'), -36, 0)),
  bridge(-18, 32, 36, 6),
  piece('outdoor', box(-18, 36, 36, 25)),
  piece('outdoor', box(-36, 60, 72, 10), LIP),
];

/** From the insert line. Its indoor face stands in front of the frame's, so that it can swing past it. */
export const INWARD_SASH: readonly Piece[] = [
  piece('indoor', moved(contour('165'), -8, -8)),
  bridge(5, 20, 31, 8),
  piece('outdoor', moved(contour('166'), -8, -8)),
  // Closes the gap to the frame's lip.
  piece('seal', box(6, 57, 8, 4), 0, 1),
];
export const INWARD_BEAD = { seat: 36, depth: -8 };

/** The frame within the frame that sashes to the outside close against. */
export const TRANSFER: readonly Piece[] = [piece('indoor', box(0, 6, 16, 24)), piece('outdoor', box(0, 30, 12, 36))];
export const OUTWARD_SASH: readonly Piece[] = [
  piece('indoor', box(14, 32, 44, 20)),
  piece('outdoor', box(14, 52, 50, 24)),
];
export const OUTWARD_BEAD = { seat: 46, depth: 22 };

export const SLIDER_FRAME: readonly Piece[] = [
  piece('indoor', box(0, 0, TRACK_SEAT, 120)),
  // The rails between the panels.
  ...[2, 40, 78, 116].map((y) => piece('indoor', box(TRACK_SEAT - 2, y, 14, 3), 0, 0.8)),
];
export const PANEL: readonly Piece[] = [
  piece('indoor', box(0, 0, 50, 32), 0, 2.4),
  piece('seal', box(49, 8, 2.5, 3), 0, 0.5),
  piece('seal', box(49, 21, 2.5, 3), 0, 0.5),
];
/** Of a screen or a mesh, which has no beads. */
export const SLIM_PANEL: readonly Piece[] = [piece('outdoor', box(0, 0, 32, 14))];

/** Holds the pane from indoors; a thin seal runs along the glass on both sides. */
export const bead = ({ seat, depth }: { seat: number; depth: number }): readonly Piece[] => [
  piece('indoor', moved(contour('121'), seat, depth)),
  piece('seal', box(seat + 15, depth + 29, 5, 4), 0, 0.8),
  piece('seal', box(seat + 15, depth + 54, 5, 6), 0, 0.8),
];
export const FIXED_BEAD = { seat: 0, depth: 0 };

/** The pane within its bead, in mm from the bead's own seat and depth. */
export const PANE = { edge: 5, near: 33, far: 55 };

/** Joins two frames of a bay at a right angle. */
export const POST_WIDTH = 80;
