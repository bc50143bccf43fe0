/**
 * Kinds of parts that formulas belong to: K frame, T mullion, ZS leaf, D fixed sash, S opening sash, ZHK transfer
 * frame, ZJL corner post. One set serves every scheme of its kind.
 */
export type PartKind = 'K' | 'T' | 'ZS' | 'D' | 'S' | 'ZHK' | 'ZJL';

export interface PriceDefinition {
  readonly name: string;
  /** Formulas of the unit price and of the quantity. */
  readonly price: string;
  readonly area: string;
  readonly markUp?: true;
}

export interface LimitDefinition {
  readonly formula: string;
  /** 1 notice, 2 warning, 0 refused. */
  readonly is_allow: 0 | 1 | 2;
  readonly notice_words: string;
}

export interface BudgetDefinition {
  /** 1 bar, 2 by length, 5 by piece, 91 glass. */
  readonly formula_materialtype: 1 | 2 | 5 | 91;
  /** Either an item or a formula that gives its number; an empty result adds nothing. */
  readonly materiel_id?: string;
  readonly material_formula?: string;
  readonly number_formula: string;
  readonly length_formula?: string;
  readonly angle_formula?: string;
  readonly glassW_formula?: string;
  readonly glassH_formula?: string;
}

interface Formulas {
  readonly prices?: readonly PriceDefinition[];
  readonly limits?: readonly LimitDefinition[];
  readonly budgets?: readonly BudgetDefinition[];
}

// The price of the lowest piece where rails divide a pane.
const GLASS: PriceDefinition = { name: '玻璃', price: 'blfaprc1', area: 'snarea' };
const GASKET: BudgetDefinition = {
  formula_materialtype: 2,
  materiel_id: '172',
  length_formula: '2*(snwth+snhigh)',
  number_formula: '1',
  angle_formula: '90-90',
};
/** Panes that rails divide are cut by formula, undivided ones as they are drawn. */
const PIECES = [1, 2, 3].map((piece): BudgetDefinition => ({
  formula_materialtype: 91,
  material_formula: `blfanum${piece}`,
  glassW_formula: 'sztcnt>0?snwth:0',
  glassH_formula: `dshigh${piece}`,
  number_formula: '1',
}));
const CLEATS: BudgetDefinition = { formula_materialtype: 5, materiel_id: '605', number_formula: '4' };

const frame = (price: string): Formulas => ({
  prices: [
    { name: '门窗基价', price, area: 'karea' },
    { name: '异形加价', price: 'kxz>0?300:0', area: '1', markUp: true },
  ],
  limits: [
    { formula: 'kwth>4000', is_allow: 0, notice_words: '框宽超过4000，不能制作' },
    { formula: 'karea>6', is_allow: 2, notice_words: '面积较大，请核对抗风压' },
  ],
  budgets: [
    CLEATS,
    {
      formula_materialtype: 2,
      material_formula: "kwth>3000?'JT-01':''",
      length_formula: 'kwth',
      number_formula: '1',
      angle_formula: '90-90',
    },
  ],
});

const COMMON: Readonly<Partial<Record<PartKind, Formulas>>> = {
  T: {
    limits: [{ formula: 'len<250', is_allow: 1, notice_words: '中梃较短' }],
    budgets: [{ formula_materialtype: 5, materiel_id: '606', number_formula: '2' }],
  },
  ZS: {
    prices: [{ name: '开启扇', price: 'zsprc', area: '1' }],
    limits: [{ formula: 'zsarea>3.5', is_allow: 2, notice_words: '整扇面积较大' }],
  },
  D: { prices: [GLASS], budgets: [GASKET, ...PIECES] },
  S: {
    prices: [GLASS, { name: '五金', price: 'wjsum', area: '1' }],
    limits: [
      { formula: 'swth>1000', is_allow: 2, notice_words: '扇宽超过1000' },
      { formula: 'swth<350', is_allow: 0, notice_words: '扇宽小于350，不能制作' },
    ],
    budgets: [GASKET, CLEATS, ...PIECES],
  },
};

/** The casement series charges both faces' colours, and it alone has transfer frames. */
export const SERIES_FORMULAS: Readonly<Record<string, Readonly<Partial<Record<PartKind, Formulas>>>>> = {
  11: { K: frame('kprc+kaprc+kbprc'), ...COMMON, ZHK: { budgets: [CLEATS] } },
  12: { K: frame('kprc+kaprc'), ...COMMON },
};

export const CORNER_FORMULAS: Formulas = { prices: [{ name: '转角料', price: 'zprc', area: 'len/1000' }] };
