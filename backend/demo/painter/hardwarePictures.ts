import { arc, points, rounded } from './outlines';
import { colour, Painter, type Point } from './Painter';

const LINE = colour('#4a5666');
const METAL = colour('#d3d9e0');
const SHADE = colour('#8a95a3');
const GRIP = colour('#5c6672');

type Draw = (painter: Painter) => void;

/** Shapes with a line around them. */
function solid(painter: Painter, shapes: readonly (readonly Point[])[], fill = METAL): void {
  for (const shape of shapes) {
    painter.fill([shape], fill);
    painter.stroke([shape], LINE, { width: 2, closed: true });
  }
}

const circle = (x: number, y: number, radius: number): Point[] => arc([x, y], radius, 0, 360).slice(1);

/** Screw holes at the points of a flat list. */
function holes(painter: Painter, radius: number, at: readonly number[]): void {
  solid(
    painter,
    points(at).map(([x, y]) => circle(x, y, radius)),
    colour('#ffffff'),
  );
}

/** Items that sit on a sash are drawn there in their true shape, 30 by 150 mm, seen from indoors. */
const MOUNTED: Readonly<Record<string, Draw>> = {
  // Handle, pointing down when closed.
  601: (painter) => {
    painter.fill([rounded(12, 30, 48, 170, 12)], SHADE);
    painter.fill([rounded(15, 33, 45, 167, 9)], METAL);
    // Its edge is seen on light frames, the metal on dark ones.
    painter.fill([rounded(17, 82, 43, 292, 13)], LINE);
    painter.fill([rounded(20, 85, 40, 289, 10)], colour('#8593a1'));
    painter.fill([rounded(23, 90, 29, 284, 3)], colour('#dfe4e9'));
  },
  // Crescent lock of two sliding panels.
  607: (painter) => {
    painter.fill([rounded(10, 60, 50, 240, 8)], SHADE);
    painter.fill([rounded(13, 63, 47, 237, 6)], METAL);
    painter.fill([[...arc([30, 150], 26, 90, 270), ...arc([44, 150], 26, 235, 125)]], GRIP);
    painter.fill([rounded(24, 146, 34, 216, 5)], GRIP);
  },
  // Lock where two panels meet.
  608: (painter) => {
    painter.fill([rounded(10, 30, 50, 270, 8)], SHADE);
    painter.fill([rounded(13, 33, 47, 267, 6)], METAL);
    painter.fill([rounded(20, 80, 40, 190, 10)], GRIP);
    painter.fill([circle(30, 226, 8)], GRIP);
  },
};

/** The others appear in lists only. */
const LISTED: Readonly<Record<string, Draw>> = {
  600: (painter) => {
    painter.stroke([circle(60, 60, 40)], SHADE, { width: 4, closed: true });
    painter.stroke([points([33, 87, 87, 33])], SHADE, { width: 4 });
  },
  // Hinge: two plates and their barrel.
  602: (painter) => {
    solid(painter, [rounded(14, 28, 54, 92, 4), rounded(66, 28, 106, 92, 4)]);
    solid(painter, [rounded(52, 16, 68, 104, 6)], SHADE);
    holes(painter, 5, [30, 42, 30, 78, 90, 42, 90, 78]);
  },
  // Locking point: a roller on its rod.
  603: (painter) => {
    solid(painter, [rounded(10, 66, 110, 88, 4)]);
    solid(painter, [rounded(50, 44, 70, 66, 2)], SHADE);
    solid(painter, [rounded(38, 28, 82, 46, 8)], SHADE);
  },
  // Roller in its housing.
  604: (painter) => {
    solid(painter, [circle(60, 70, 30)], SHADE);
    solid(painter, [rounded(12, 28, 108, 68, 6)]);
    holes(painter, 8, [60, 70]);
  },
  // Corner cleat.
  605: (painter) => {
    solid(painter, [points([22, 18, 48, 18, 48, 72, 102, 72, 102, 98, 22, 98])]);
    painter.stroke([points([48, 72, 22, 98])], LINE, { width: 2 });
  },
  // T-connector of a mullion.
  606: (painter) => {
    solid(painter, [points([14, 74, 47, 74, 47, 20, 73, 20, 73, 74, 106, 74, 106, 98, 14, 98])]);
    holes(painter, 4, [60, 36, 60, 60, 28, 86, 92, 86]);
  },
};

export function hardwarePicture(id: string): Uint8Array {
  const mounted = MOUNTED[id];
  const painter = mounted ? new Painter(60, 300) : new Painter(120, 120);
  (mounted ?? LISTED[id])?.(painter);
  return painter.png();
}
