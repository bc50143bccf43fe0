/** Edges count from 0: left, top, right, bottom. An arc frame has the arc as edge 0 and its chord as edge 1. */
export interface FrameDefinition {
  readonly no: string;
  readonly name: string;
  /** "missing_tr" lacks the corner opposite its top right one. */
  readonly shape: 'square' | 'arc' | 'missing_tr' | 'free';
  readonly edges: number;
  readonly arcs?: readonly number[];
  /** For each square metre. */
  readonly price: number;
  readonly accessories?: readonly { readonly number: string; readonly name: string; profile: string; edge: number }[];
}

export interface MullionDefinition {
  readonly no: string;
  readonly name: string;
  readonly shape: 'line_v' | 'line_h' | 'free';
}

/** Kinds of sashes as stored plans have them. */
export const FIXED = 0;
export const GLASS = 1;
export const SCREEN = 3;
export const MESH = 5;

export interface SashDefinition {
  readonly name: string;
  readonly type: typeof FIXED | typeof GLASS | typeof SCREEN | typeof MESH;
  /** Place from the left, from 1. */
  readonly split: number;
  /** From the indoor side, from 1. */
  readonly track: number;
  /** Opening mode, 0 fixed; 101 slides a panel to the right, 102 to the left. */
  readonly mode: number;
  /** Sash bars on the edges 0 to 3. */
  readonly bars?: readonly string[];
  readonly bead?: string;
  /** The default fill first. */
  readonly fills: readonly string[];
  /** Thinnest and thickest glass, in mm. */
  readonly glass?: readonly [min: number, max: number];
  readonly hardware?: readonly { readonly name: string; readonly options: readonly string[]; readonly edge?: number }[];
}

export interface LeafDefinition {
  readonly no: string;
  readonly name: string;
  readonly free?: true;
  readonly price: number;
  readonly remark?: string;
  /** Number of the transfer frame that its sashes sit in. */
  readonly transfer?: string;
  readonly sashes: readonly SashDefinition[];
}

export interface CornerDefinition {
  readonly id: string;
  /** Id of the same post within the series. */
  readonly seriesId: string;
  readonly name: string;
  readonly angle: number;
  /** The user may change the angle. */
  readonly adjustable?: true;
  /** Faces toward the two frames, in mm. */
  readonly faces: readonly [number, number];
  readonly profile: string;
  readonly price: number;
}

/** A bar that divides the glass of a sash. */
export interface SashBarDefinition {
  readonly no: string;
  readonly name: string;
  readonly shape: 'line_v' | 'line_h';
  readonly profile: string;
  readonly bead: string;
}

export interface SeriesSchemes {
  readonly frameBar: string;
  readonly mullionBar: string;
  /** Rule that picks another profile for a mullion; DEF stands for `mullionBar`. */
  readonly mullionRule?: string;
  readonly mitredSashes: boolean;
  readonly frames: readonly FrameDefinition[];
  readonly mullions: readonly MullionDefinition[];
  readonly leaves: readonly LeafDefinition[];
  readonly sashBars: readonly SashBarDefinition[];
  readonly transfers: readonly { readonly no: string; readonly name: string; readonly profile: string }[];
  readonly corners: readonly CornerDefinition[];
}

const CASEMENT_GLASS = ['421', '422'];
const HANDLES = ['601', '600'];

const fixedLight = (bead: string, fills: readonly string[], glass: readonly [number, number]): SashDefinition => ({
  name: '固定亮',
  type: FIXED,
  split: 1,
  track: 1,
  mode: 0,
  bead,
  fills,
  glass,
});

/** A casement sash; its handle sits on the edge opposite the hinges. */
const casement = (mode: number, bar: string, handle: number): SashDefinition => ({
  name: bar === '111' ? '内开扇' : '外开扇',
  type: GLASS,
  split: 1,
  track: 1,
  mode,
  bars: [bar, bar, bar, bar],
  bead: '121',
  fills: CASEMENT_GLASS,
  glass: [20, 44],
  hardware: [
    { name: '执手', options: HANDLES, edge: handle },
    { name: '五金包', options: ['651'] },
  ],
});

/** Screens and meshes swing outward on the second track, behind an inward sash. */
const screen: SashDefinition = {
  name: '纱扇',
  type: SCREEN,
  split: 1,
  track: 2,
  mode: 202,
  bars: ['114', '114', '114', '114'],
  fills: ['441', '442'],
};
const mesh: SashDefinition = {
  name: '防盗网扇',
  type: MESH,
  split: 1,
  track: 2,
  mode: 202,
  bars: ['116', '116', '116', '116'],
  fills: ['451', '452'],
};

const slider = (
  split: number,
  track: number,
  mode: number,
  [left, rail, right]: readonly [string, string, string],
  lock?: string,
): SashDefinition => ({
  name: '推拉扇',
  type: GLASS,
  split,
  track,
  mode,
  bars: [left, rail, right, rail],
  fills: ['423', '421'],
  glass: [5, 24],
  hardware: [...(lock ? [{ name: '锁', options: [lock, '600'], edge: 2 }] : []), { name: '五金包', options: ['652'] }],
});

const slidingScreen = (split: number, mode: number): SashDefinition => ({
  name: '推拉纱扇',
  type: SCREEN,
  split,
  track: 3,
  mode,
  bars: ['214', '214', '214', '214'],
  fills: ['441', '442'],
});

const MULLIONS: readonly MullionDefinition[] = [
  // The editor tells the first two by these names.
  { no: '01', name: '竖梃', shape: 'line_v' },
  { no: '02', name: '横梃', shape: 'line_h' },
  { no: '03', name: '自由梃', shape: 'free' },
];

export const SCHEMES: Readonly<Record<string, SeriesSchemes>> = {
  11: {
    frameBar: '101',
    mullionBar: '102',
    mullionRule: '(CLCD>=2000)?103:DEF',
    mitredSashes: true,
    frames: [
      {
        no: '01',
        name: '矩形框',
        shape: 'square',
        edges: 4,
        price: 680,
        accessories: [{ number: 'PSB', name: '排水板', profile: '171', edge: 3 }],
      },
      { no: '02', name: '拱形框', shape: 'square', edges: 4, arcs: [1], price: 780 },
      { no: '03', name: '半圆框', shape: 'arc', edges: 2, arcs: [0], price: 820 },
      { no: '04', name: '缺角框', shape: 'missing_tr', edges: 6, price: 860 },
      { no: '05', name: '自由框', shape: 'free', edges: 4, price: 900 },
    ],
    mullions: MULLIONS,
    leaves: [
      { no: '01', name: '固定亮', price: 0, sashes: [fixedLight('121', ['421', '422', '423'], [5, 44])] },
      {
        no: '02',
        name: '异形固定亮',
        free: true,
        price: 0,
        sashes: [fixedLight('121', ['421', '422', '423'], [5, 44])],
      },
      { no: '11', name: '左内开', price: 260, sashes: [casement(201, '111', 2)] },
      { no: '12', name: '右内开', price: 260, sashes: [casement(203, '111', 0)] },
      { no: '13', name: '左内开内倒', price: 360, sashes: [casement(213, '111', 2)] },
      { no: '14', name: '上悬外开', price: 320, transfer: '01', sashes: [casement(206, '112', 3)] },
      { no: '15', name: '左外开', price: 300, transfer: '01', sashes: [casement(202, '112', 2)] },
      { no: '16', name: '左内开带纱', price: 380, sashes: [casement(201, '111', 2), screen] },
      { no: '17', name: '左内开带防盗网', price: 520, sashes: [casement(201, '111', 2), mesh] },
    ],
    sashBars: [
      { no: '01', name: '扇内竖梃', shape: 'line_v', profile: '113', bead: '121' },
      { no: '02', name: '扇内横梃', shape: 'line_h', profile: '113', bead: '121' },
    ],
    transfers: [{ no: '01', name: '转换框', profile: '131' }],
    corners: [
      {
        id: '71',
        seriesId: '711',
        name: '90°转角',
        angle: 90,
        adjustable: true,
        faces: [80, 80],
        profile: '141',
        price: 260,
      },
      { id: '72', seriesId: '712', name: '135°转角', angle: 135, faces: [60, 60], profile: '142', price: 240 },
      { id: '73', seriesId: '713', name: '直拼', angle: 180, faces: [0, 20], profile: '143', price: 90 },
    ],
  },
  12: {
    frameBar: '201',
    mullionBar: '202',
    mitredSashes: false,
    frames: [{ no: '01', name: '矩形框', shape: 'square', edges: 4, price: 720 }],
    mullions: MULLIONS.slice(0, 2),
    leaves: [
      { no: '01', name: '固定亮', price: 0, sashes: [fixedLight('221', ['423', '421'], [5, 24])] },
      {
        no: '21',
        name: '两扇推拉带纱',
        price: 420,
        sashes: [
          slider(1, 1, 101, ['211', '211', '212'], '607'),
          slider(2, 2, 102, ['212', '211', '211']),
          slidingScreen(2, 102),
        ],
      },
      {
        no: '22',
        name: '四扇推拉带纱',
        price: 680,
        sashes: [
          slider(1, 2, 100, ['211', '211', '212']),
          slider(2, 1, 102, ['212', '211', '213'], '608'),
          slider(3, 1, 101, ['213', '211', '212']),
          slider(4, 2, 100, ['212', '211', '211']),
          slidingScreen(2, 102),
          slidingScreen(3, 101),
        ],
      },
      {
        no: '23',
        name: '三扇推拉',
        price: 540,
        sashes: [
          slider(1, 1, 101, ['211', '211', '212'], '607'),
          slider(2, 2, 102, ['212', '211', '212']),
          slider(3, 1, 102, ['212', '211', '211']),
        ],
      },
    ],
    sashBars: [],
    transfers: [],
    corners: [],
  },
};
