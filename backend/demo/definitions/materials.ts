import type { MaterialType } from './profiles';

interface Glass {
  readonly id: string;
  readonly codenum: string;
  readonly boliname: string;
  /** In mm. */
  readonly thickness: number;
  readonly price: number;
  readonly basic_boli_id: number;
  readonly basic_boli_typename: string;
}

export const GLASSES: readonly Glass[] = [
  {
    id: '411',
    codenum: 'BL5',
    boliname: '5',
    thickness: 5,
    price: 30,
    basic_boli_id: 1,
    basic_boli_typename: '白玻',
  },
  {
    id: '412',
    codenum: 'BL6',
    boliname: '6',
    thickness: 6,
    price: 38,
    basic_boli_id: 1,
    basic_boli_typename: '白玻',
  },
  {
    id: '413',
    codenum: 'BL5LE',
    boliname: '5Low-E',
    thickness: 5,
    price: 60,
    basic_boli_id: 2,
    basic_boli_typename: 'Low-E',
  },
];

/** Number "000" stands for no finish. */
export const TECHNICS = [
  { id: '431', codenum: '000', technics_name: '空', btype_id: '0', price: 0 },
  { id: '432', codenum: 'GH', technics_name: '钢化', btype_id: '1', basic_boli_typename: '钢化', price: 15 },
] as const;

export const TECHNICS_TYPES = { 1: '钢化' };

interface GlassScheme {
  readonly id: string;
  readonly name: string;
  readonly code: string;
  /** Of the whole make-up, in mm. */
  readonly thickness: number;
  readonly price: number;
  readonly hollow?: string;
  /** For each layer the default pane and the others that may be chosen. */
  readonly layers: readonly (readonly string[])[];
}

export const GLASS_SCHEMES: readonly GlassScheme[] = [
  {
    id: '421',
    name: '5+12A+5',
    code: 'ZK22',
    thickness: 22,
    price: 120,
    hollow: '12A',
    layers: [
      ['411', '413'],
      ['411', '413'],
    ],
  },
  {
    id: '422',
    name: '5+6A+5+6A+5',
    code: 'ZK27',
    thickness: 27,
    price: 210,
    hollow: '6A,6A',
    layers: [
      ['411', '413'],
      ['411', '413'],
      ['411', '413'],
    ],
  },
  { id: '423', name: '6单玻', code: 'DB6', thickness: 6, price: 60, layers: [['412']] },
];

export const SCREENS = [
  { id: '441', codenum: 'SW01', boliname: '隐形纱网', thickness: 1, price: 25 },
  { id: '442', codenum: 'SW02', boliname: '高透网', thickness: 1, price: 35 },
  // Cut lists name what fills a mesh sash among these.
  { id: '443', codenum: 'FD01', boliname: '金刚网', thickness: 1, price: 90 },
] as const;

/** `thickness` carries the spacing of the bars, in mm. */
export const MESHES = [
  { id: '451', codenum: 'FD01', boliname: '金刚网', thickness: 11, price: 90 },
  { id: '452', codenum: 'FD02', boliname: '防盗条', thickness: 100, price: 70 },
] as const;

/** `price` is the surcharge for a square metre of window. `look`: one shade of paint, or two of wood. */
export const COLOURS = [
  { id: '31', code: 'YGB', name: '哑光白', type: '喷涂', price: 0, look: ['#ffffff'] },
  { id: '32', code: 'SKH', name: '深空灰', type: '喷涂', price: 60, look: ['#4c5259'] },
  { id: '33', code: 'QHT', name: '浅胡桃', type: '木纹', price: 90, look: ['#c49a6c', '#8a6340'] },
] as const;

/** For each series the colours of the indoor and of the outdoor face, its default first. */
export const SERIES_COLOURS: Readonly<
  Record<string, readonly [indoor: readonly string[], outdoor: readonly string[]]>
> = {
  11: [
    ['31', '32', '33'],
    ['32', '31'],
  ],
  12: [['31', '32'], []],
};

interface Hardware {
  readonly id: string;
  readonly codenum: string;
  readonly name: string;
  readonly price: number;
  readonly type: MaterialType;
  readonly color?: string;
  /** 3D model. */
  readonly model?: string;
}

/** Number "000" stands for nothing: it can be chosen and stays out of every list. */
export const HARDWARE: readonly Hardware[] = [
  { id: '600', codenum: '000', name: '无', price: 0, type: 51 },
  { id: '601', codenum: 'ZS01', name: '平开执手', price: 45, type: 51, color: '银灰', model: '9001' },
  { id: '602', codenum: 'HY01', name: '合页', price: 28, type: 53, color: '银灰' },
  { id: '603', codenum: 'SD01', name: '锁点', price: 9, type: 53 },
  { id: '604', codenum: 'HL01', name: '滑轮', price: 22, type: 53 },
  { id: '605', codenum: 'JM01', name: '角码', price: 3, type: 63 },
  { id: '606', codenum: 'LJ01', name: '中梃连接件', price: 6, type: 54 },
  { id: '607', codenum: 'YY01', name: '月牙锁', price: 30, type: 53, color: '银灰' },
  { id: '608', codenum: 'PK01', name: '碰口锁', price: 38, type: 53, color: '银灰' },
];

/** `items` count what one pack holds, the item that stands for it first. */
export const PACKS = [
  { id: '651', codenum: 'PKB', name: '平开五金包', price: 116, items: { 602: 2, 603: 4, 605: 2 } },
  { id: '652', codenum: 'TLB', name: '推拉五金包', price: 60, items: { 604: 2 } },
] as const;
