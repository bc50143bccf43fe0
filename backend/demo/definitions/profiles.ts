/** Material types of the bill of materials, with the names that lists show. */
export const MATERIAL_TYPES = {
  11: '框主料',
  12: '框辅料',
  13: '梃主料',
  14: '扇主料',
  15: '扇辅料',
  16: '压条',
  17: '长度辅料',
  51: '五金控制类',
  52: '五金转换类',
  53: '锁闭转动类',
  54: '连接类',
  61: '胶条',
  63: '角码',
  91: '玻璃',
  92: '纱网',
} as const;
export type MaterialType = keyof typeof MATERIAL_TYPES;

/**
 * A bar profile. Across the bar, the start line lies at 0 and the end line at `width`; lengths in mm.
 * Ids have three digits and lie below 900: edge materials are matched in id order, together with the
 * placeholders of the fills (900 to 902), once as texts and once as numbers.
 */
type Row = readonly [
  id: string,
  codenum: string,
  name: string,
  type: MaterialType,
  width: number,
  depth: number,
  insert: number | null, // where a butting mullion ends
  sight: number | null, // the edge that stays visible
  kgPerMetre: number,
  price: number,
];

export const PROFILES: readonly Row[] = [
  ['101', 'LA70-K', '70框料', 11, 60, 70, 42, 45, 1.62, 38],
  ['102', 'LA70-T', '中梃料', 13, 72, 70, 54, 57, 1.78, 42],
  ['103', 'LA70-TJ', '加强中梃', 13, 72, 70, 54, 57, 2.25, 55],
  ['111', 'LA70-S', '内开扇料', 14, 62, 68, 44, 47, 1.55, 40],
  ['112', 'LA70-W', '外开扇料', 14, 50, 40, 32, 35, 1.3, 36],
  ['113', 'LA70-ST', '扇中梃料', 13, 52, 68, 34, 37, 1.2, 33],
  ['114', 'LA70-SW', '纱扇料', 14, 30, 14, 18, null, 0.42, 12],
  ['115', 'LA70-H', '扇中横料', 15, 50, 34, null, null, 0.9, 28],
  ['116', 'LA70-FD', '防盗网扇料', 14, 34, 16, 22, null, 0.6, 18],
  ['117', 'FD02', '防盗条', 15, 12, 12, null, null, 0.3, 10],
  ['118', 'LA70-SH', '纱扇中横料', 15, 50, 14, null, null, 0.38, 11],
  ['121', 'LA70-Y', '玻璃压线', 16, 18, 30, null, null, 0.35, 9],
  ['131', 'LA70-Z', '转换框料', 12, 24, 36, 12, null, 0.72, 20],
  ['141', 'LA70-J90', '90°转角料', 12, 80, 80, null, null, 2.1, 66],
  ['142', 'LA70-J135', '135°转角料', 12, 42.4, 60, null, null, 1.9, 60],
  ['143', 'LA70-P', '180°拼接料', 12, 20, 70, null, null, 0.8, 24],
  ['171', 'LA70-PS', '外排水板', 17, 20, 12, null, null, 0.2, 6],
  ['172', 'JT-01', '密封胶条', 61, 8, 8, null, null, 0.05, 2],
  // The casing's order options show these numbers to the user, so they are words.
  ['181', '包套平板', '包套平板', 12, 80, 20, null, null, 0.5, 15],
  ['182', '包套线条', '包套线条', 12, 80, 25, null, null, 0.5, 15],
  ['183', '扣板40', '扣板40', 12, 40, 8, null, null, 0.5, 15],
  ['184', '扣板60', '扣板60', 12, 60, 8, null, null, 0.5, 15],
  ['201', 'LT120-K', '推拉框料', 11, 50, 120, 38, 41, 2.05, 46],
  ['202', 'LT120-T', '推拉中梃', 13, 76, 120, 64, 67, 2.4, 54],
  ['211', 'LT120-G', '光企料', 14, 56, 32, 44, 47, 0.98, 26],
  ['212', 'LT120-H', '勾企料', 14, 48, 32, 36, 39, 0.92, 25],
  ['213', 'LT120-P', '碰口料', 14, 50, 32, 38, 41, 0.95, 26],
  ['214', 'LT120-S', '推拉纱扇料', 14, 40, 18, 30, null, 0.4, 11],
  ['215', 'LT120-ZH', '推拉扇中横料', 15, 50, 32, null, null, 0.85, 26],
  ['218', 'LT120-SH', '推拉纱扇中横料', 15, 50, 18, null, null, 0.4, 11],
  ['221', 'LT120-Y', '推拉压线', 16, 12, 34, null, null, 0.3, 8],
];

/** Counted by length instead of cut as a bar. */
export const LENGTH_ACCESSORIES = ['171', '172'];

/** Thermally broken profiles: the indoor and the outdoor half, which take the two colours of a window. */
export const HALVES: Readonly<Record<string, readonly [indoor: string, outdoor: string]>> = {
  101: ['161', '162'],
  102: ['163', '164'],
  103: ['163', '164'],
  111: ['165', '166'],
  112: ['167', '168'],
  141: ['151', '152'],
  142: ['153', '154'],
  143: ['155', '156'],
};

/** Outdoors, in front of the frame, so they have that colour: the board that sheds the rain, sashes of screens and meshes. */
export const OUTDOORS = ['114', '116', '171'];

/**
 * Closed outlines as flat x, y lists, in mm: x grows inward from the start line, y outward from the indoor face.
 * The first is the contour, the others are chambers. A profile without one is a hollow box of its width and depth.
 */
export const OUTLINES: Readonly<Record<string, readonly (readonly number[])[]>> = {
  121: [
    [0, 0, 18, 0, 18, 30, 0, 30],
    [2, 2, 16, 2, 16, 28, 2, 28],
  ],
  // Corner posts. The two frames end at the faces that meet in the first point, indoors; all others are seen from outdoors.
  151: [
    [0, 0, 34, 0, 34, 34, 0, 34],
    [2, 2, 32, 2, 32, 32, 2, 32],
  ],
  152: [
    [36, 0, 80, 0, 80, 80, 0, 80, 0, 36, 36, 36],
    [38, 2, 78, 2, 78, 78, 2, 78, 2, 38, 38, 38],
  ],
  // Between two frames that turn by 45 degrees: a square one would stand in the second.
  153: [
    [0, 0, 21, 21, 21, 30, 0, 30],
    [2, 4.8, 19, 21.8, 19, 28, 2, 28],
  ],
  154: [
    [23, 23, 42.4, 42.4, 24.9, 60, 0, 60, 0, 32, 23, 32],
    [25, 27.8, 39.6, 42.4, 24, 58, 2, 58, 2, 34, 25, 34],
  ],
  155: [
    [0, 0, 20, 0, 20, 34, 0, 34],
    [2, 2, 18, 2, 18, 32, 2, 32],
  ],
  156: [
    [0, 36, 20, 36, 20, 70, 0, 70],
    [2, 38, 18, 38, 18, 68, 2, 68],
  ],
  // It slopes outwards: from indoors, nothing of it shows beside a frame that is seen from its end.
  171: [[0, 0, 20, 0, 2, 12, 0, 12]],
  161: [
    [0, 0, 42, 0, 42, 34, 0, 34],
    [2, 2, 40, 2, 40, 32, 2, 32],
  ],
  162: [
    [0, 36, 42, 36, 42, 60, 60, 60, 60, 70, 0, 70],
    [2, 38, 40, 38, 40, 68, 2, 68],
  ],
  163: [
    [18, 0, 54, 0, 54, 34, 18, 34],
    [20, 2, 52, 2, 52, 32, 20, 32],
  ],
  164: [
    [18, 36, 54, 36, 54, 60, 72, 60, 72, 70, 0, 70, 0, 60, 18, 60],
    [20, 38, 52, 38, 52, 68, 20, 68],
  ],
  165: [
    [0, 0, 44, 0, 44, 30, 13, 30, 13, 8, 0, 8],
    [15, 10, 42, 10, 42, 28, 15, 28],
  ],
  166: [
    [13, 34, 44, 34, 44, 58, 62, 58, 62, 68, 13, 68],
    [15, 36, 42, 36, 42, 66, 15, 66],
  ],
  167: [
    [0, 0, 50, 0, 50, 18, 0, 18],
    [2, 2, 48, 2, 48, 16, 2, 16],
  ],
  168: [
    [0, 20, 50, 20, 50, 40, 0, 40],
    [2, 22, 48, 22, 48, 38, 2, 38],
  ],
};

interface Seat {
  /** Start line, in mm inward from the insert line of the frame bar or mullion behind the sash. */
  readonly behind?: number;
  /** Start line, in mm from the line between two panels toward the middle of its own. */
  readonly between?: number;
  /** Indoor face, in mm outward from the frame's. Each further track lies `perTrack` farther out. */
  readonly depth: number;
  readonly perTrack?: number;
  /** Depth of the bead, or of the fill where it stands in the bar's own groove: from the frame's or the bar's face. */
  readonly bead?: number;
  readonly fill?: number;
}

/** Where a sash bar stands. The same for every frame bar and mullion, since users combine them freely. */
export const SASH_SEATS: Readonly<Record<string, Seat>> = {
  111: { behind: -8, depth: -8, bead: -8 },
  112: { behind: 14, depth: 30, bead: 8 }, // inside a transfer frame
  114: { behind: 18, depth: 60, fill: 6 },
  116: { behind: 18, depth: 60, fill: 6 },
  211: { behind: -10, depth: 6, perTrack: 38, fill: 10 },
  212: { between: -24, depth: 6, perTrack: 38, fill: 10 },
  213: { between: 1, depth: 6, perTrack: 38, fill: 10 },
  214: { behind: -10, between: 0, depth: 6, perTrack: 38, fill: 8 },
};

/** A fill without a bead stands this deep in the groove of its sash bar, in mm. */
export const GROOVE = 12;

/** How far a fill stays behind the start line of its bead, its depth behind the bead's face, and that of a fixed bead. */
export const BEADS: Readonly<Record<string, { readonly gap: number; readonly fill: number; readonly depth: number }>> =
  {
    121: { gap: 5, fill: 33, depth: 0 },
    221: { gap: 3, fill: 34, depth: 6 },
  };

/** What stands behind a frame bar or mullion: accessories and transfer frames, in mm. */
export const ACCESSORY_SEATS: Readonly<Record<string, { readonly x: number; readonly depth: number }>> = {
  171: { x: 10, depth: 70 },
};
