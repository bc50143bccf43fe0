/*
 * Checks which steps on an order a place offers, who may take them, and whether a build moves
 * orders on. What a place offers depends on the state alone, while mayChange also weighs the
 * signed-in person's two records, which the tests put into the store. The last table writes into
 * the shared buildConfig instead, so its two ids are put back after every test.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { buildConfig } from '@phone/comm/buildConfig';
import {
  isAdvancing,
  isOffered,
  mayChange,
  mayChangePlan,
  type OrderAction,
  type OrderPlace,
} from '@phone/comm/orders/orderRights';
import { saveData } from '@phone/comm/tooler';
import { useStore } from '@phone/store';
import { startPhone } from '../../startPhone';

/**
 * Copied before any test runs, because the last table overwrites both ids in the shared object.
 */
const { store_id, advancing_store_id } = buildConfig;
beforeEach(() => void startPhone());
afterEach(() => void Object.assign(buildConfig, { store_id, advancing_store_id }));

const STATES = ['1', '2', '3', '4', '5', '6', '0'];

test.each<[OrderPlace, OrderAction, string]>([
  ['list', 'forward', '1 2 3'],
  ['list', 'back', '2 3 4 6'],
  ['list', 'edit', '1 2 3 6'],
  ['list', 'delete', '1'],
  ['card', 'forward', '1'],
  ['detail', 'delete', '1 2 3 0'],
  ['rows', 'back', '2 3 4'],
  ['intentionRows', 'back', ''],
  ['page', 'cancel', '2 3'],
  ['page', 'delete', '1 4 5 6 0'],
  ['closedPage', 'forward', '1'],
])('%s offers "%s" in the states %s', (place, action, states) => {
  // The filter keeps the order of STATES, so '0' comes last: "delete" on "detail" leaves 1, 2, 3
  // and 0, joined to "1 2 3 0".
  expect(STATES.filter((state) => isOffered(place, action, state)).join(' ')).toBe(states);
  // '10' holds the digits of known states, so a search by substring would wrongly accept it.
  expect([undefined, '', '10', 'x'].some((state) => isOffered(place, action, state))).toBe(false);
});

// Each screen asks the two records of the signed-in person in its own way.
test.each<[string, OrderPlace, object, object, boolean]>([
  ['the manager of the store', 'list', { is_clerk: '1' }, {}, true],
  ['the creator', 'list', { is_clerk: '2', clerk_id: 'c1' }, {}, true],
  ['another clerk', 'list', { is_clerk: '2', clerk_id: 'c2' }, { clerk_id: 'c1' }, false],
  ['the creator', 'card', { clerk_id: 'c2' }, { clerk_id: 'c1' }, true],
  ['the manager', 'card', { is_clerk: '1' }, { is_clerk: '2' }, false],
  ['the manager', 'detail', { is_clerk: '1' }, {}, true],
  ['the creator', 'detail', {}, { clerk_id: 'c1' }, true],
  ['who only seems to be the creator', 'detail', { clerk_id: 'c1' }, {}, false],
  ['nobody known', 'intentionRows', {}, {}, false],
  ['the creator', 'rows', {}, { is_clerk: '2', clerk_id: 'c1' }, true],
  ['another clerk', 'closedPage', {}, { is_clerk: '2', clerk_id: 'c2' }, false],
  ['another clerk', 'page', {}, { is_clerk: '2', clerk_id: 'c2' }, false],
])('%s on the place "%s"', (_who, place, currentStore, currentUser, isAllowed) => {
  Object.assign(useStore(), { currentStore, currentUser });
  // The order was made by c1. On "card" the c1 of currentUser decides although currentStore says
  // c2; on "list" the same pair is refused.
  expect(mayChange(place, 'forward', { order_state: '1', add_userid: 'c1' })).toBe(place !== 'detail' && isAllowed);
  expect(mayChange(place, 'delete', { order_state: '1', add_userid: 'c1' })).toBe(
    isAllowed && !['card', 'rows', 'intentionRows', 'closedPage'].includes(place),
  );
});

test('who is not known yet has made nothing', () => {
  // Two empty ids are equal, so a bare comparison would make this clerk the creator.
  useStore().currentStore = { is_clerk: '2', clerk_id: '' };
  expect(mayChange('list', 'edit', { order_state: '1', add_userid: '' })).toBe(false);
  expect(mayChange('list', 'edit', { order_state: '1' })).toBe(false);
  expect(mayChangePlan({})).toBe(false);
});

// An own plan marked '2' is closed to its maker; one without a mark may be changed as a whole, but
// not as an entry of a group.
test.each([
  [{ is_clerk: '1' }, { is_clerk: '2', clerk_id: 'c9' }, true, true],
  [{ is_clerk: '2', clerk_id: 'c1' }, { is_clerk: '1', clerk_id: 'c1' }, true, true],
  [{ is_clerk: '2', clerk_id: 'c1' }, { clerk_id: 'c1' }, true, false],
  [{ is_clerk: '2', clerk_id: 'c1' }, { is_clerk: '2', clerk_id: 'c1' }, false, false],
  [{ is_clerk: '2', clerk_id: 'c1' }, { is_clerk: '1', clerk_id: 'c2' }, false, false],
])('%o may change the plan %o: %s, and as one of a group: %s', (currentUser, plan, whole, entry) => {
  Object.assign(useStore(), { currentUser });
  expect([mayChangePlan(plan), mayChangePlan(plan, true)]).toEqual([whole, entry]);
});

// The build's own store id outranks the signed-in one: 125 against 126 stays false even when
// signed in to 126. Only with an empty own id does the signed-in store decide.
test.each([
  ['', '', '125', false],
  ['125', '', '125', false],
  ['125', '126', '126', false],
  ['125', '125', '126', true],
  ['', '125', '125', true],
  ['', '125', '126', false],
])('a build for the store "%s" moves orders on where "%s" does, signed in to %s: %s', (own, advancing, id, isFree) => {
  Object.assign(buildConfig, { store_id: own, advancing_store_id: advancing });
  saveData('store_id', id);
  expect(isAdvancing()).toBe(isFree);
});
