import { PocketType } from '@edit/codes/PocketType';
import type { BordureData } from '@edit/document/casing/BordureData';
import { PocketRulerData } from '@edit/document/casing/PocketRulerData';
import { NoInstance } from '@edit/framework/core/NoInstance';
import { MathUtil } from '@edit/geometry/MathUtil';
import type { PointLike } from '@edit/geometry/plane/Point';
import type { Sheet } from '@edit/planview/Sheet';

const { TYPE_EMPTY, TYPE_FRAME, TYPE_PLATE, TYPE_POCKET } = PocketRulerData;

/** Of the frame block: across the opening, and into the wall, also where nothing but boards is beside it. */
const FRAME = { width: 65, depth: 60, deep: 120 };
const PLATE = 40;
const RUNG = 25;
const BLACK = '#000000';

type Size = readonly [width: number, depth: number];
/** The depth of a side that a ruler tells: its type and its value in mm. */
type Depth = readonly [type: number, value: number];

interface Kind {
  /** Where the frame begins, in a wall of this thickness. */
  readonly frame: (wall: number, depth: number) => number;
  readonly deep?: boolean;
  /** Boards over the outdoor and the indoor face of the wall. */
  readonly caps: readonly ('top' | 'bottom')[];
  /** What joins frame and boards on either side. */
  readonly above?: Size;
  readonly below?: Size;
  /** How far plates begin from the face of the wall, or from the frame. */
  readonly plateAbove?: number;
  readonly plateBelow?: number;
  readonly outdoors?: (casing: BordureData) => Depth;
  readonly indoors?: (casing: BordureData) => Depth;
}

const plateTop = ({ gussetOccupyTop }: BordureData): Depth => [TYPE_PLATE, gussetOccupyTop];
const plateBottom = ({ gussetOccupyBottom }: BordureData): Depth => [TYPE_PLATE, gussetOccupyBottom];
const boardTop = ({ bordureOccupyTop }: BordureData): Depth => [TYPE_POCKET, bordureOccupyTop];
const boardBottom = ({ bordureOccupyBottom }: BordureData): Depth => [TYPE_POCKET, bordureOccupyBottom];
const rest = ({ bordureOccupyBottom, bordureOccupyTop, frameOccupy, holeThickness }: BordureData): Depth => [
  TYPE_EMPTY,
  MathUtil.float(holeThickness - bordureOccupyTop - bordureOccupyBottom - frameOccupy, 2),
];

const KINDS: Readonly<Record<string, Kind>> = {
  [PocketType.POCKET_DOUBLE_CENTER]: {
    frame: (wall, depth) => (wall - depth) / 2,
    caps: ['top', 'bottom'],
    above: [50, 25],
    below: [50, 25],
    plateAbove: 5,
    plateBelow: 5,
    outdoors: plateTop,
    indoors: plateBottom,
  },
  [PocketType.POCKET_DOUBLE_INSIDE]: {
    frame: (wall, depth) => wall - depth - 55,
    caps: ['top', 'bottom'],
    above: [50, 25],
    below: [40, 35],
    plateAbove: 5,
    outdoors: plateTop,
    indoors: boardBottom,
  },
  [PocketType.POCKET_DOUBLE_OUTSIDE]: {
    frame: () => 50,
    caps: ['top', 'bottom'],
    above: [40, 35],
    below: [50, 40],
    plateBelow: 15,
    outdoors: boardTop,
    indoors: plateBottom,
  },
  [PocketType.POCKET_HALF_INSIDE]: {
    frame: (wall, depth) => wall - depth,
    caps: ['top'],
    above: [50, 25],
    plateAbove: 5,
    outdoors: plateTop,
  },
  [PocketType.POCKET_HALF_OUTSIDE]: {
    frame: () => 0,
    caps: ['bottom'],
    below: [50, 35],
    plateBelow: 5,
    indoors: plateBottom,
  },
  [PocketType.POCKET_INSIDE]: {
    frame: (wall, depth) => wall - depth - 45,
    deep: true,
    caps: ['bottom'],
    below: [40, 25],
    outdoors: rest,
    indoors: boardBottom,
  },
  [PocketType.POCKET_OUTSIDE]: {
    frame: () => 45,
    deep: true,
    caps: ['top'],
    above: [40, 25],
    outdoors: boardTop,
    indoors: rest,
  },
};

/**
 * A casing in section, put together from pieces of fixed sizes: only its rulers tell the real depths. Sizes in px, from
 * outdoors at the top to indoors.
 */
export class PocketDrawUtil extends NoInstance {
  /** How far the drawing reaches from the wall. */
  static readonly width = FRAME.width;

  static isDrawn(kind: string): boolean {
    return kind in KINDS;
  }

  /**
   * @param x of the wall's edge, where the opening begins
   * @param casing of a kind that is drawn
   * @returns the rulers from top to bottom
   */
  static draw(sheet: Sheet, x: number, top: number, bottom: number, casing: BordureData): PocketRulerData[] {
    const kind = KINDS[String(casing.bordureTypeOption?.value)]!;
    const depth = kind.deep ? FRAME.deep : FRAME.depth;
    const start = top + kind.frame(bottom - top, depth);
    const end = start + depth;
    if (kind.caps.includes('top')) PocketDrawUtil.drawPartTop(sheet, x + 15, top);
    if (kind.caps.includes('bottom')) PocketDrawUtil.drawPartTop(sheet, x + 15, bottom, true);
    const { above, below, indoors, outdoors, plateAbove, plateBelow } = kind;
    if (above) PocketDrawUtil.drawHole(sheet, x + (above[0] === 50 ? 15 : 20), start - above[1], above);
    if (below) PocketDrawUtil.drawHole(sheet, x + (below[0] === 50 ? 15 : 20), end + below[1], below, true);
    sheet.polygon(box(x, start, FRAME.width, depth), { fill: BLACK, color: '#909090', opacity: 1 });
    if (plateAbove) PocketDrawUtil.drawPlate(sheet, x + 20, top + plateAbove, start - top - 10);
    if (plateBelow) PocketDrawUtil.drawPlate(sheet, x + 20, end + plateBelow, bottom - end - 10);

    const ruler = ([type, value]: Depth, from: number, to: number): PocketRulerData =>
      new PocketRulerData(type, x, from, to, type === TYPE_PLATE || type === TYPE_FRAME, String(value));
    return [
      ...(outdoors ? [ruler(outdoors(casing), top, start)] : []),
      ruler([TYPE_FRAME, casing.frameOccupy], start, end),
      ...(indoors ? [ruler(indoors(casing), end, bottom)] : []),
    ];
  }

  /** A board that turns round the corner of the wall, over its face. @param mirrored for the indoor face */
  static drawPartTop(sheet: Sheet, x: number, y: number, mirrored = false): void {
    const outline = pairs(0, 0, 0, 32, 5, 32, 5, 5, 45, 5, 45, 32, 50, 32, 50, 0, -5, -25, -130, -25, -130, 0);
    sheet.polygon(place(outline, x, y, mirrored), { fill: BLACK, color: BLACK, opacity: 1 });
  }

  /** A channel that is open at its top, or mirrored at its foot. */
  static drawHole(sheet: Sheet, x: number, y: number, [width, depth]: Size, mirrored = false): void {
    const [right, foot] = [width - 5, depth - 5];
    const outline = pairs(0, 0, 0, depth, width, depth, width, 0, right, 0, right, foot, 5, foot, 5, 0);
    sheet.polygon(place(outline, x, y, mirrored), { fill: BLACK, color: BLACK, opacity: 1, width: 3 });
  }

  /** A cover plate, as a ladder. */
  static drawPlate(sheet: Sheet, x: number, y: number, height: number): void {
    const look = { color: '#550000', width: 2 };
    for (const side of [x, x + PLATE])
      sheet.line(
        [
          { x: side, y },
          { x: side, y: y + height },
        ],
        look,
      );
    for (let rung = RUNG; rung < height; rung += RUNG)
      sheet.line(
        [
          { x, y: y + rung },
          { x: x + PLATE, y: y + rung },
        ],
        look,
      );
  }
}

/** x and y by turns. */
const pairs = (...values: number[]): PointLike[] => values.flatMap((x, i) => (i % 2 ? [] : [{ x, y: values[i + 1]! }]));

const place = (outline: readonly PointLike[], left: number, top: number, mirrored: boolean): PointLike[] =>
  outline.map(({ x, y }) => ({ x: left + x, y: mirrored ? top - y : top + y }));

/** The corners of a rectangle. */
export const box = (x: number, y: number, width: number, height: number): PointLike[] => [
  { x, y },
  { x: x + width, y },
  { x: x + width, y: y + height },
  { x, y: y + height },
];
