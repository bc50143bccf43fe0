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
  /** 1 bar, 2 by length, 5 by piece, 91 glass, 92 screen. */
  readonly formula_materialtype: 1 | 2 | 5 | 91 | 92;
  /** Either an item or a formula that gives its number; an empty result adds nothing. */
  readonly materiel_id?: string;
  readonly material_formula?: string;
  readonly number_formula: string;
  readonly length_formula?: string;
  /** Id of the colour. */
  readonly color_formula?: string;
  readonly angle_formula?: string;
  readonly glassW_formula?: string;
  readonly glassH_formula?: string;
}

interface Formulas {
  readonly prices?: readonly PriceDefinition[];
  readonly limits?: readonly LimitDefinition[];
  readonly budgets?: readonly BudgetDefinition[];
}

// --- fills of sashes, whole or divided by rails ---

/** The web of a rail between two panes, which stand 12 mm deep in its grooves; a rail is 50 mm wide. */
const WEB = 26;
/** Heights of the pieces from the foot up: formulas know them from the middle of one rail to that of the next. */
const PIECES = [`dshigh1-${WEB / 2}`, `dshigh2-(sztcnt>1?${WEB}:${WEB / 2})`, `dshigh3-${WEB / 2}`];

/** Pieces of several glasses cost what these do on average. Somebody else brings the glass of a cancelled pane. */
const GLASS: PriceDefinition = {
  name: '玻璃',
  price: 'isqx?0:sztcnt>0?(blfaprc1*dshigh1+blfaprc2*dshigh2+blfaprc3*dshigh3)/snhigh:blfaprc1',
  area: `sztcnt>0?snwth*(snhigh-${WEB}*sztcnt)/1000000:snarea`,
};
const GASKET: BudgetDefinition = {
  formula_materialtype: 2,
  materiel_id: '172',
  // Around each piece.
  length_formula: `2*((sztcnt+1)*snwth+snhigh-${WEB}*sztcnt)`,
  number_formula: '1',
  angle_formula: '90-90',
};
const pieces = (type: 91 | 92, number: string): BudgetDefinition[] =>
  PIECES.map((height, i) => ({
    formula_materialtype: type,
    material_formula: `${number}${i + 1}`,
    glassW_formula: 'sztcnt>0?snwth:0',
    glassH_formula: height,
    number_formula: '1',
  }));

/** Rails that divide a fill: their profile and their length. */
interface Rails {
  readonly profile: string;
  readonly length: string;
}
const rails = ({ length, profile }: Rails): Required<Pick<Formulas, 'prices' | 'budgets'>> => ({
  prices: [{ name: '扇中横', price: '45', area: `sztcnt*(${length})/1000` }],
  budgets: [
    {
      formula_materialtype: 1,
      material_formula: `sztcnt>0?${profile}:''`,
      length_formula: length,
      number_formula: 'sztcnt',
      angle_formula: '90-90',
      color_formula: 'kacid',
    },
  ],
});

/** What fills a mesh sash: a woven one is cut like a screen, bars stand upright with their spacing between them. */
const MESHES: readonly BudgetDefinition[] = [
  {
    formula_materialtype: 92,
    material_formula: "sfjg>0&&sfjg<50?'FD01':''",
    glassW_formula: 'snwth',
    glassH_formula: 'snhigh',
    number_formula: '1',
  },
  {
    formula_materialtype: 1,
    material_formula: "sfjg>=50?'FD02':''",
    length_formula: 'snhigh',
    number_formula: 'floor(snwth/sfjg)',
    angle_formula: '90-90',
    color_formula: 'kacid',
  },
];

// --- frames ---

const cleats = (number: string): BudgetDefinition => ({
  formula_materialtype: 5,
  materiel_id: '605',
  number_formula: number,
});
const CLEATS = cleats('4');
/** One for each corner, and an outline has as many of those as bars. */
const FRAME_CLEATS = cleats([0, 1, 2, 3, 4, 5, 6, 7].map((edge) => `(clcd('KZL','${edge}')>0?1:0)`).join('+'));

const frame = (price: string): Required<Formulas> => ({
  prices: [
    { name: '门窗基价', price, area: 'karea' },
    { name: '异形加价', price: 'kxz>0?300:0', area: '1', markUp: true },
  ],
  limits: [
    { formula: 'kwth>4000', is_allow: 0, notice_words: '框宽超过4000，不能制作' },
    { formula: 'karea>6', is_allow: 2, notice_words: '面积较大，请核对抗风压' },
  ],
  budgets: [
    FRAME_CLEATS,
    {
      formula_materialtype: 2,
      material_formula: "kwth>3000?'JT-01':''",
      length_formula: 'kwth',
      number_formula: '1',
      angle_formula: '90-90',
    },
  ],
});

// --- casing of the hole in the wall ---

const among = (name: string, ...values: readonly string[]): string =>
  values.map((value) => `${name}=='${value}'`).join('||');
/** Only the main frame has wrapped sides. */
const IS_CASED = "btbs>0&&btlx!='无'";
/** Wrapped sides that are upright, and all others. Before places have been chosen, all four are. */
const UPRIGHT = `(${among('btwz', '上', '下', '上下')}?0:btbs==4||${among('btwz', '左右', '左右上', '左右下')}?2:1)`;
const LEVEL = `(btbs-${UPRIGHT})`;
/** Boards stand on one face of the wall or on both. */
const FACES = `(${among('btlx', '双包占中', '双包占内', '双包占外', '双包占中无扣板')}?2:1)`;
/** What boards take of the wall beside the hole, in mm. */
const BOARD = 80;
/** In metres. */
const AROUND = `(${UPRIGHT}*dkhigh+${LEVEL}*dkwth)/1000`;

const strip = (number: string, length: string, count: string): BudgetDefinition => ({
  formula_materialtype: 1,
  material_formula: `${IS_CASED}?${number}:''`,
  length_formula: length,
  number_formula: count,
  angle_formula: '90-90',
  color_formula: 'kacid',
});

/** Other parts than the main frame know of a casing by its cover plates alone. */
const HAS_PLATES = 'kbzqh>0';
const CASING: Required<Formulas> = {
  limits: [
    {
      formula: `(${HAS_PLATES}||${IS_CASED})&&kxz>0`,
      is_allow: 1,
      notice_words: '异形框的包套按洞口宽高计算，请按现场核对',
    },
  ],
  prices: [
    { name: '包套', price: `${IS_CASED}?(btcl=='包套线条'?55:45):0`, area: `${FACES}*${AROUND}` },
    { name: '扣板', price: `${IS_CASED}&&kbsl>0?12:0`, area: `kbsl*${AROUND}` },
  ],
  budgets: [
    // Upright boards run past the level ones.
    strip('btcl', `dkhigh+${BOARD}*${LEVEL}`, `${FACES}*${UPRIGHT}`),
    strip('btcl', 'dkwth', `${FACES}*${LEVEL}`),
    strip('btkb', 'dkhigh', `kbsl*${UPRIGHT}`),
    strip('btkb', 'dkwth', `kbsl*${LEVEL}`),
  ],
};

// --- all parts of a series ---

interface SeriesRails {
  readonly fixed: Rails;
  readonly sash: Rails;
}

const parts = ({ fixed, sash }: SeriesRails): Readonly<Partial<Record<PartKind, Formulas>>> => {
  const [inFixed, inSash] = [rails(fixed), rails(sash)];
  return {
    T: {
      limits: [{ formula: 'len<250', is_allow: 1, notice_words: '中梃较短' }],
      budgets: [{ formula_materialtype: 5, materiel_id: '606', number_formula: '2' }],
    },
    ZS: {
      prices: [{ name: '开启扇', price: 'zsprc', area: '1' }],
      limits: [{ formula: 'zsarea>3.5', is_allow: 2, notice_words: '整扇面积较大' }],
    },
    D: { prices: [GLASS, ...inFixed.prices], budgets: [GASKET, ...inFixed.budgets, ...pieces(91, 'blfanum')] },
    S: {
      prices: [GLASS, { name: '五金', price: 'wjsum', area: '1' }, ...inSash.prices],
      limits: [
        { formula: 'swth>1000', is_allow: 2, notice_words: '扇宽超过1000' },
        { formula: 'swth<350', is_allow: 0, notice_words: '扇宽小于350，不能制作' },
      ],
      budgets: [GASKET, CLEATS, ...inSash.budgets, ...pieces(91, 'blfanum'), ...pieces(92, 'swnum'), ...MESHES],
    },
  };
};

const CASEMENT = frame('kprc+kaprc+kbprc');

/** The casement series charges both faces' colours, and it alone has transfer frames and casings. */
export const SERIES_FORMULAS: Readonly<Record<string, Readonly<Partial<Record<PartKind, Formulas>>>>> = {
  11: {
    K: {
      ...CASEMENT,
      prices: [...CASEMENT.prices, ...CASING.prices],
      limits: [...CASEMENT.limits, ...CASING.limits],
      budgets: [...CASEMENT.budgets, ...CASING.budgets],
    },
    // Between the lines that beads start at, 5 mm before the glass; in the frame of a screen, between its bars.
    ...parts({
      fixed: { profile: "'LA70-H'", length: 'snwth+10' },
      sash: { profile: "(sth>0?'LA70-H':'LA70-SH')", length: 'sth>0?snwth+10:snwth-24' },
    }),
    ZHK: { budgets: [CLEATS] },
  },
  12: {
    K: frame('kprc+kaprc'),
    // Panes of sliding panels stand in the bars' grooves, 12 mm deep.
    ...parts({
      fixed: { profile: "'LT120-ZH'", length: 'snwth+6' },
      sash: { profile: "(sth>0?'LT120-ZH':'LT120-SH')", length: 'snwth-24' },
    }),
  },
};

export const CORNER_FORMULAS: Formulas = {
  prices: [{ name: '转角料', price: 'zprc', area: 'len/1000' }],
  limits: [
    {
      formula: `${HAS_PLATES}&&zzjjd!=180`,
      is_allow: 1,
      notice_words: '转角洞口的包套按展开宽度计算，请按现场核对',
    },
  ],
};
