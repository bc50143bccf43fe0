import { ProfileType } from '@edit/codes/ProfileType';
import type { Column } from '@edit/kit/DataTable.vue';
import type { BudgetAccessLenData } from '@edit/quotation/budget/BudgetAccessLenData';
import type { BudgetAccessNumData } from '@edit/quotation/budget/BudgetAccessNumData';
import type { BudgetData } from '@edit/quotation/budget/BudgetData';
import { BudgetFillData } from '@edit/quotation/budget/BudgetFillData';
import type { BudgetItemData } from '@edit/quotation/budget/BudgetItemData';
import type { BudgetSectionData } from '@edit/quotation/budget/BudgetSectionData';
import type { FillProcessData } from '@edit/quotation/budget/FillProcessData';

/** A line as it is shown. */
export interface BudgetRow {
  readonly id: string;
  readonly picture: string;
  readonly process: FillProcessData | null;
  readonly cells: Readonly<Record<string, string | number>>;
  /** What it measured when the plan was saved, if that was something else. */
  readonly former?: string;
}

export interface BudgetGrid {
  readonly label: string;
  readonly columns: readonly Column<BudgetRow>[];
  /** What its columns need, as a sum for CSS. */
  readonly width: string;
  readonly rows: readonly BudgetRow[];
}

/**
 * Room for its texts in px where they are 14 px high, without the gap beside them. With 0 a column takes what the others
 * leave, and at least a name.
 */
type Cell<T> = readonly [label: string, room: number, value: (line: T) => string | number | undefined];

const NAME = 64;
const TEXT = 14;
/** Beside the texts of the first and of the last column. */
const SIDE = 'var(--gap) + var(--edge)';
/** In columns with this label stand pictures. */
export const PICTURE = '图示';
/** A number is read by its last digit. */
const NUMBERS = /长度|数量|切角|层|宽度|高度|面积/;

const ORIGIN: Cell<BudgetItemData> = ['来源', 57, ({ originateLabel }) => originateLabel];
const PLACE: readonly Cell<BudgetItemData>[] = [
  ['归属', 28, ({ belongBale }) => belongBale],
  ['模块', 36, ({ bale }) => bale],
];
/** What stands on no side of its sash. */
const NOWHERE = '-1';
const POSITION: Cell<{ position: string }> = ['位置', 36, ({ position }) => (position === NOWHERE ? '' : position)];
const IMAGE: Cell<object> = [PICTURE, 40, () => ''];

const LENGTHS: readonly Cell<BudgetAccessLenData>[] = [
  ['最终长度', 57, ({ finalSize }) => finalSize],
  ['数量', 28, ({ count }) => count],
  ['切角', 62, ({ cut }) => cut],
];

const BARS: readonly Cell<BudgetSectionData>[] = [
  ORIGIN,
  ...PLACE,
  POSITION,
  ['构件', 57, ({ partName }) => partName],
  IMAGE,
  ['型材编号', 82, ({ number, profile }) => number + (profile?.group ? '(组)' : '')],
  ['型材名称', 0, ({ label }) => label],
  ['颜色', 92, ({ color }) => color],
  ['单位', 28, ({ unit }) => unit],
  ...LENGTHS,
];

const LONG: readonly Cell<BudgetAccessLenData>[] = [
  ORIGIN,
  ...PLACE,
  POSITION,
  ['构件', 57, ({ partName }) => partName],
  IMAGE,
  ['辅料编号', 82, ({ number }) => number],
  ['辅料名称', 0, ({ label }) => label],
  ['单位', 28, ({ unit }) => unit],
  ['原始长度', 57, ({ originSize }) => originSize],
  ...LENGTHS,
];

const PIECES: readonly Cell<BudgetAccessNumData>[] = [
  ORIGIN,
  ...PLACE,
  POSITION,
  ['室内/外', 56, ({ orient }) => ['室内', '室外'][orient]],
  IMAGE,
  ['编号', 116, ({ number }) => number],
  ['名称', 0, ({ label }) => label],
  ['单位', 40, ({ unit }) => unit],
  ['原始数量', 57, ({ originNum }) => originNum],
  ['最终数量', 57, ({ finalNum }) => finalNum],
];

const TYPES: Readonly<Record<number, string>> = { [ProfileType.FILL_GLASS]: '玻璃', [ProfileType.FILL_YARN]: '纱网' };
export const IRREGULAR = '是否异形';
/** Columns with room for a remark. */
export const NAMES: readonly string[] = ['型材名称', '辅料名称', '玻纱名称'];

const PANES: readonly Cell<BudgetFillData>[] = [
  ['归属', 28, ({ belongBale }) => belongBale],
  ['模块', 32, ({ bale }) => bale],
  ['类型', 28, ({ type }) => TYPES[type]],
  ['玻璃方案', 0, ({ schemeLabel }) => schemeLabel],
  [IRREGULAR, 57, ({ isIrregular }) => (isIrregular === 1 ? '是' : '否')],
  ['方案编号', 57, ({ schemeNumber }) => schemeNumber],
  ['层数', 28, ({ numLayers }) => numLayers],
  ['第几层', 42, ({ layerIndex }) => layerIndex],
  IMAGE,
  ['玻纱编号', 57, ({ number }) => number],
  ['玻纱名称', 0, ({ label }) => label],
  ['最终宽度(mm)', 57, ({ finalWidth }) => finalWidth],
  ['最终高度(mm)', 57, ({ finalHeight }) => finalHeight],
  ['最终面积(㎡)', 57, ({ finalAcreage }) => finalAcreage],
  ['数量', 28, ({ count }) => count],
];

function grid<T extends BudgetItemData & { profile: { image?: unknown; source?: unknown } | null }>(
  label: string,
  cells: readonly Cell<T>[],
  lines: readonly T[] = [],
  formerSizes?: ReadonlyMap<string, string>,
): BudgetGrid {
  return {
    label,
    columns: cells.map(([key, room], i) => ({
      key,
      label: key.replace('(', '\n('), // a unit stands below
      width: room ? `calc(${room / TEXT}em + ${i % (cells.length - 1) ? '2 * var(--gap)' : SIDE})` : undefined,
      align: NUMBERS.test(key) ? 'right' : undefined,
      whole: true, // bars are cut by it
    })),
    width: `${cells.reduce((sum, [, room]) => sum + (room || NAME), 0) / TEXT}em + ${2 * cells.length - 4} * var(--gap) + 2 * (${SIDE})`,
    rows: lines.map((line) => ({
      id: line.id,
      picture: [line.profile?.image, line.profile?.source].find(
        (value) => value && typeof value === 'string',
      ) as string,
      process: line instanceof BudgetFillData ? line.process : null,
      cells: Object.fromEntries(cells.map(([key, , value]) => [key, value(line) ?? ''])),
      former: formerSizes?.get(line.id),
    })),
  };
}

/** The four lists of a plan, as they are when this is called. */
export const budgetGrids = (budget: BudgetData | null, formerSizes?: ReadonlyMap<string, string>): BudgetGrid[] => [
  grid('门窗型材', BARS, budget?.sectionsInView, formerSizes),
  grid('个数辅料', PIECES, budget?.accessNumsInView),
  grid('长度辅料', LONG, budget?.accessLensInView, formerSizes),
  grid('玻璃/纱扇', PANES, budget?.fillsInView, formerSizes),
];
