/**
 * A store's order goes from an intention (1) over "to be measured" (2) and "to be placed" (3) to the factory (4), which
 * accepts (5) or rejects it (6); 0 is cancelled. The factory's own order begins in state 10.
 */
export const NEW = '1';
export const PLACED = '4';
export const CANCELLED = '0';
export const FACTORY_NEW = '10';
export const FACTORY_CANCELLED = '000';

/** The states that an order may go on to, by its present one. */
export const FORWARD: Readonly<Record<string, readonly string[]>> = {
  1: ['2'],
  2: ['3', CANCELLED],
  3: [PLACED, CANCELLED],
};
export const BACK: Readonly<Record<string, readonly string[]>> = { 2: ['1'], 3: ['2'], 4: ['3'], 6: [CANCELLED] };

const CHANGEABLE = ['1', '2', '3', FACTORY_NEW];
export const REJECTED = '6';
/** @param isReleased the factory has given a rejected order, or one line of it, back for changes */
export const isChangeable = (state: string, isReleased: () => boolean): boolean =>
  CHANGEABLE.includes(state) || (state === REJECTED && isReleased());

export const DELETABLE = ['0', '1', '2', '3', '6'];

const cancelled = `state = '${CANCELLED}'`;
const intention = `(intention AND state = '${NEW}')`;
const state = (name: string): string => `state = '${name}'`;

/** What the phone's tabs of a store's orders hold; their counts are those of the same conditions. */
export const TABS: Readonly<Record<string, string>> = {
  all: '1',
  ...Object.fromEntries(['1', '2', '3', '4', '5', '6'].map((name) => [name, state(name)])),
  '0': cancelled,
  '000': cancelled,
  all_pre: `(state != '${NEW}' OR intention)`,
  is_pre_order: intention,
  app_submit: "state BETWEEN '2' AND '6'",
};

/** Counts that differ from the tab of the same name: the phone adds the intentions to the new orders by itself. */
export const COUNTS: Readonly<Record<string, string>> = {
  ...Object.fromEntries(
    ['2', '3', '4', '5', '6', '000', 'all', 'all_pre', 'is_pre_order'].map((tab) => [tab, TABS[tab]!]),
  ),
  '1': `(${TABS['1']} AND NOT intention)`,
};

const confirmation = (value: string): string => `json_extract(record, '$.storeConfirm_order') = '${value}'`;
const FACTORY_STATES = ['10', '12', '14', '20', '21', '22', '40', '000', '100'];

export const FACTORY_TABS: Readonly<Record<string, string>> = {
  all: '1',
  ...Object.fromEntries(FACTORY_STATES.map((name) => [name, state(name)])),
  '0': state(FACTORY_CANCELLED),
};

export const CONFIRMATIONS: Readonly<Record<string, string>> = { 1: confirmation('1'), 2: confirmation('2') };

/** The same two counts go by other names on each of the phone's two lists. */
export const FACTORY_COUNTS: Readonly<Record<string, string>> = {
  ...Object.fromEntries(['all', ...FACTORY_STATES].map((tab) => [tab, FACTORY_TABS[tab]!])),
  storeConfirm_order: confirmation('1'),
  storeConfirm_1: confirmation('1'),
  '2': confirmation('2'),
  storeConfirm_2: confirmation('2'),
};

/** How far production is, as the factory's order says it beside its state: "1" waiting, "2" done. */
export function progressOf(factoryState: string): Readonly<Record<string, string>> {
  const steps = ['be_productionStore', 'be_stockinStore', 'be_stockout'];
  const at = ['20', '21', '22', '40'].indexOf(factoryState);
  return Object.fromEntries(steps.map((step, i) => [step, at < 0 || i > at ? '' : i === at ? '1' : '2']));
}
