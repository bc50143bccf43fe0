import { isManager, useStore } from '@phone/store';
import { buildConfig } from '../buildConfig';
import { readData } from '../tooler';
import type { Figure, OrderRecord } from './records';

export type OrderAction = 'forward' | 'back' | 'edit' | 'cancel' | 'delete';

interface Rule extends Partial<Record<OrderAction, string>> {
  /** The record of the signed-in person that says whether they manage the store. */
  readonly manager: 'currentStore' | 'currentUser';
  /** The record that has their id. */
  readonly creator: 'currentStore' | 'currentUser';
}

/** What can be done in each place, by the states of an order, and by whom. Buttons and requests use these rules. */
const RULES = {
  // Upright screens
  list: { forward: '123', back: '2346', edit: '1236', delete: '1', ...who('currentStore', 'currentStore') },
  card: { forward: '1', edit: '1', ...who('currentUser', 'currentUser') },
  detail: { edit: '123', delete: '0123', ...who('currentStore', 'currentUser') },
  line: { edit: '123', delete: '123', ...who('currentUser', 'currentUser') },
  // Screens on their side
  rows: { forward: '123', back: '234', ...who('currentUser', 'currentUser') },
  intentionRows: { forward: '1', ...who('currentUser', 'currentUser') },
  page: { forward: '123', edit: '123456', cancel: '23', delete: '01456', ...who('currentUser', 'currentUser') },
  /** Opened from a list that only shows. */
  closedPage: { forward: '1', ...who('currentUser', 'currentUser') },
} satisfies Record<string, Rule>;

export type OrderPlace = keyof typeof RULES;

function who(manager: Rule['manager'], creator: Rule['creator']): Pick<Rule, 'manager' | 'creator'> {
  return { manager, creator };
}

/** Ids that aren't known yet are never the same. */
export const isSameID = (a: Figure | null | undefined, b: Figure | null | undefined): boolean =>
  !!a && String(a) === String(b);

/** Whether an order in this state can be changed in this way, whoever asks. */
export function isOffered(place: OrderPlace, action: OrderAction, state: Figure | undefined): boolean {
  const value = String(state) === '000' ? '0' : String(state);
  return value.length === 1 && !!(RULES[place] as Rule)[action]?.includes(value);
}

/** Whether the signed-in person may change the order. @param creatorID the clerk who looks after it */
export function isEntitled(place: OrderPlace, creatorID: string | undefined): boolean {
  const { manager, creator } = RULES[place];
  const store = useStore();
  return isManager(store[manager]) || isSameID(store[creator].clerk_id, creatorID);
}

export const mayChange = (
  place: OrderPlace,
  action: OrderAction,
  { order_state, add_userid }: Pick<OrderRecord, 'order_state' | 'add_userid'>,
): boolean => isOffered(place, action, order_state) && isEntitled(place, add_userid);

interface PlanOwner {
  /** "1" when a clerk has made the plan. */
  readonly is_clerk?: string;
  readonly clerk_id?: string;
}

/**
 * Owners change every plan, clerks their own.
 * @param isEntry one of a group's plans, which must say that a clerk has made it
 */
export function mayChangePlan({ is_clerk, clerk_id }: PlanOwner, isEntry = false): boolean {
  const { currentUser } = useStore();
  if (isManager(currentUser)) return true;
  const isByClerk = isEntry ? String(is_clerk) === '1' : String(is_clerk) !== '2';
  return isByClerk && isSameID(currentUser.clerk_id, clerk_id);
}

/**
 * Only one store moves its orders past the intention on a phone; others have the plan's data checked on a desk first.
 * In a build for all stores, the signed-in one counts.
 */
export const isAdvancing = (): boolean =>
  isSameID(buildConfig.store_id || readData('store_id'), buildConfig.advancing_store_id);
