/** What an opening is filled with: a leaf by its name, or mullions and the openings that they make. */
export type Opening = string | Division;

export interface Division {
  /** "x" from left to right, "y" from top to bottom. */
  readonly axis: 'x' | 'y';
  readonly parts: readonly Part[];
}

/** Sizes in mm, from the outer side of a frame or the middle of a mullion to the next. */
type Part = readonly [size: number, opening: Opening];

export interface FrameDesign {
  readonly width: number;
  /** With its arch. */
  readonly height: number;
  readonly opening: Opening;
  /** Name of the frame scheme; a rectangle without one. */
  readonly scheme?: string;
}

export interface Design {
  /** Id of the product. */
  readonly product: string;
  /** From left to right. */
  readonly frames: readonly FrameDesign[];
  /** Name of the corner posts between them. */
  readonly post?: string;
  /** Ids of the indoor and outdoor colour; left out, those of the series. */
  readonly colours?: readonly [indoor: string, outdoor: string];
  /** Name of the glass that stands in place of the product's usual one. */
  readonly glass?: string;
  /** Id of the profile that the first frame's lower bar got by hand. */
  readonly lowerBar?: string;
}

const WINDOW = '1101';
const DOOR = '1102';
const SLIDER = '1201';

const FIXED = '固定亮';
const SHAPED = '异形固定亮';
const LEFT = '左内开';
const RIGHT = '右内开';

const GREY = '32';
const WALNUT = '33';

const columns = (...parts: Part[]): Division => ({ axis: 'x', parts });
const rows = (...parts: Part[]): Division => ({ axis: 'y', parts });

function single(product: string, width: number, height: number, opening: Opening, more?: Partial<Design>): Design {
  return { product, frames: [{ width, height, opening }], ...more };
}

export interface ModelDefinition {
  readonly id: string;
  readonly name: string;
  /** Id of its category of the third level. */
  readonly category: string;
  /** How many openings and sashes it shows. */
  readonly leaves: number;
  readonly design: Design;
}

/** The window library. */
export const MODELS: readonly ModelDefinition[] = [
  {
    id: '61',
    name: '客厅两分格窗',
    category: '111',
    leaves: 2,
    design: single(WINDOW, 1500, 1200, columns([600, FIXED], [900, RIGHT])),
  },
  { id: '62', name: '阳台两扇推拉', category: '121', leaves: 2, design: single(SLIDER, 1800, 1400, '两扇推拉带纱') },
  {
    id: '63',
    name: '拱形窗',
    category: '112',
    leaves: 3,
    design: {
      product: WINDOW,
      frames: [
        {
          scheme: '拱形框',
          width: 1200,
          height: 1700,
          opening: rows([600, SHAPED], [1100, columns([600, LEFT], [600, RIGHT])]),
        },
      ],
    },
  },
  {
    id: '64',
    name: '转角飘窗',
    category: '111',
    leaves: 3,
    design: {
      product: WINDOW,
      post: '90°转角',
      frames: [
        { width: 900, height: 1500, opening: LEFT },
        { width: 1500, height: 1500, opening: columns([750, FIXED], [750, RIGHT]) },
      ],
    },
  },
];

export interface PlanDefinition {
  readonly id: string;
  readonly name: string;
  /** Id of the customer. The plan is made by the one who looks after them. */
  readonly customer: string;
  readonly day: string;
  /** Name of the folder that it stands in with others. */
  readonly folder?: string;
  /** Outcome of the validation: 0 none yet, 1 passed, 2 failed, 3 passed with a warning, 4 can't be made. */
  readonly state: 0 | 1 | 2 | 3 | 4;
  readonly design: Design;
}

/** What the store has drawn for its customers, oldest first. */
export const PLANS: readonly PlanDefinition[] = [
  {
    id: '5001',
    name: '主卧平开窗',
    customer: '801',
    day: '2026-11-28',
    state: 1,
    design: single(WINDOW, 1500, 1500, rows([450, FIXED], [1050, columns([600, '左内开内倒'], [900, FIXED])]), {
      glass: '5+6A+5+6A+5',
    }),
  },
  {
    id: '5002',
    name: '阳台四扇推拉窗',
    customer: '802',
    day: '2026-11-30',
    state: 3, // its panels together are larger than 3.5 m²
    design: single(SLIDER, 3200, 1500, '四扇推拉带纱', { colours: [GREY, GREY] }),
  },
  {
    id: '5003',
    name: '楼梯间半圆窗',
    customer: '804',
    day: '2026-12-03',
    state: 1,
    design: { product: WINDOW, frames: [{ scheme: '半圆框', width: 1600, height: 800, opening: SHAPED }] },
  },
  {
    id: '5004',
    name: '次卧平开窗',
    customer: '803',
    day: '2026-12-06',
    // No edge material takes this profile together with the drain plate.
    state: 2,
    design: single(WINDOW, 1200, 1400, columns([600, LEFT], [600, RIGHT]), { lowerBar: '103' }),
  },
  {
    id: '5005',
    name: '露台封窗',
    customer: '805',
    day: '2026-12-09',
    state: 4, // wider than 4000
    design: single(WINDOW, 4500, 1800, columns([900, LEFT], [1350, FIXED], [1350, FIXED], [900, RIGHT]), {
      colours: [GREY, GREY],
    }),
  },
  {
    id: '5006',
    name: '入户门带边窗',
    customer: '806',
    folder: '云栖雅苑2栋 孙宅',
    day: '2026-12-13',
    state: 1,
    design: single(DOOR, 1400, 2400, rows([400, FIXED], [2000, columns([900, '左外开'], [500, FIXED])]), {
      colours: [WALNUT, GREY],
    }),
  },
  {
    id: '5007',
    name: '儿童房防护窗',
    customer: '806',
    folder: '云栖雅苑2栋 孙宅',
    day: '2026-12-16',
    state: 1,
    design: single(WINDOW, 1300, 1300, columns([650, '左内开带防盗网'], [650, FIXED])),
  },
  {
    id: '5008',
    name: '客厅落地窗',
    customer: '806',
    folder: '云栖雅苑2栋 孙宅',
    day: '2026-12-19',
    state: 3, // larger than 6 m²
    design: single(WINDOW, 3000, 2400, rows([500, FIXED], [1900, columns([800, LEFT], [1400, FIXED], [800, RIGHT])])),
  },
  {
    id: '5009',
    name: '书房三面飘窗',
    customer: '810',
    day: '2026-12-22',
    state: 1,
    design: {
      product: WINDOW,
      colours: [WALNUT, GREY],
      post: '90°转角',
      frames: [
        { width: 600, height: 1500, opening: LEFT },
        { width: 1800, height: 1500, opening: FIXED },
        { width: 600, height: 1500, opening: RIGHT },
      ],
    },
  },
  {
    id: '5010',
    name: '卫生间上悬窗',
    customer: '812',
    day: '2026-12-24',
    state: 0,
    design: single(WINDOW, 700, 1000, '上悬外开'),
  },
];
