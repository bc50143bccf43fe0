/*
 * Turns the quotation and option definitions into flat records that each carry their owner.
 * Formulas are first brought into one list of owner and formula set, series and corner posts
 * alike, and then split into price items, limits and budget lines. Options are numbered under the
 * id of their series or corner post.
 */
import { CORNER_OPTIONS, SERIES_OPTIONS, type OptionDefinition } from '../definitions/options';
import { CORNER_FORMULAS, SERIES_FORMULAS, type PartKind } from '../definitions/quotation';
import type { DemoRecord } from '../DemoStore';
import type { Corner } from './schemes';

/** Price items, limits and budget lines, each under its series and kind of part. Corner posts have no series here. */
export function deriveQuotation() {
  const sets = Object.entries(SERIES_FORMULAS).flatMap(([seriesId, kinds]) =>
    Object.entries(kinds).map(([kind, formulas]) => ({
      owner: { sys_id: seriesId, type: kind as PartKind },
      formulas,
    })),
  );
  const all = [...sets, { owner: { type: 'ZJL' as const }, formulas: CORNER_FORMULAS }];
  // A formula set may leave out any of its three lists. Limits and budgets are spread last, so a
  // field of their own wins over the owner's and over the derived formula_type.
  return {
    priceItems: all.flatMap(({ owner, formulas: { prices = [] } }) =>
      prices.map(({ name, price, area, markUp }) => ({
        ...owner,
        item_name: name,
        item_id: markUp ? 2 : 1,
        itemTypeName: markUp ? '加价部分' : '基础部分',
        price,
        area,
        sum: 'univalent*count',
        discount: 1,
        amount_getint: 2,
      })),
    ),
    limits: all.flatMap(({ owner, formulas: { limits = [] } }) => limits.map((limit) => ({ ...owner, ...limit }))),
    budgets: all.flatMap(({ owner, formulas: { budgets = [] } }) =>
      budgets.map((budget) => ({ ...owner, formula_type: budget.materiel_id ? 1 : 2, ...budget })),
    ),
  };
}

export function deriveOptions(corners: readonly Corner[]): { orderOptions: DemoRecord[]; cornerOptions: DemoRecord[] } {
  // The id is the owner's id, a 6 and the place in two digits: the third option of owner 12 gets
  // 12603. Inserting an option therefore changes the ids of those after it. Defaults come before
  // the spread, so a definition can replace them.
  const records = (owner: object, id: string, options: readonly OptionDefinition[]): DemoRecord[] =>
    options.map(({ optional, editType = '1', showPosition = '1', ...option }, i) => ({
      id: `${id}6${String(i + 1).padStart(2, '0')}`,
      ...owner,
      sn: i + 1,
      type: '2',
      is_use: 1,
      editType,
      showPosition,
      isOptionRequired: optional ? 1 : 2,
      ...option,
    }));
  return {
    orderOptions: Object.entries(SERIES_OPTIONS).flatMap(([id, options]) => records({ sys_id: id }, id, options)),
    cornerOptions: corners.flatMap(({ id }) => records({ turn_id: id }, id, CORNER_OPTIONS)),
  };
}
