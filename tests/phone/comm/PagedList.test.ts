import { beforeEach, expect, test } from 'vitest';
import { PagedList, type ListWishes } from '@phone/comm/PagedList';
import type { Fields } from '@phone/comm/requests/plusHttp';
import type { TestPhone } from '@phone/platform/TestPhone';
import { startPhone } from '../startPhone';

interface Row {
  id: string;
}

let phone: TestPhone;
/** Requests that wait for their answer. */
let asked: { fields: Fields; answer: (reply: unknown) => Promise<void> }[];

beforeEach(() => {
  phone = startPhone();
  asked = [];
});

const create = (wishes: Partial<ListWishes<Row>> = {}): PagedList<Row> =>
  new PagedList<Row>({
    tab: 'all',
    ask: (fields) =>
      new Promise((resolve) => {
        const answer = async (reply: unknown): Promise<void> => {
          resolve(reply as null);
          await new Promise((next) => setTimeout(next));
        };
        asked.push({ fields, answer });
      }),
    ...wishes,
  });

const page = (ids: string, totalpage: number | string = 1): unknown => ({
  data: {
    code: '200',
    datas: { list: ids.split('').map((id) => ({ id, order_id: 'one for all' })), pagination: { totalpage, total: 99 } },
  },
});
const ids = ({ rows }: PagedList<Row>): string => rows.map(({ id }) => id).join('');

test('pages come one after the other, and nothing is asked for past the last', async () => {
  const list = create();
  void list.next();
  void list.next();
  expect(asked.map(({ fields }) => fields)).toEqual([{ currentPage: 1, order_state: 'all' }]);
  await asked[0]!.answer(page('ab', '2'));
  void list.next();
  await asked[1]!.answer(page('c', '2'));
  expect([ids(list), list.isFinished, asked[1]!.fields.currentPage]).toEqual(['abc', true, 2]);
  void list.next();
  expect(asked).toHaveLength(2);
});

test('what others add or delete meanwhile leaves no row out, and shows none twice', async () => {
  const list = create();
  void list.next();
  await asked[0]!.answer(page('abc', 3));
  void list.next(); // a new one has pushed c over
  await asked[1]!.answer(page('cde', 3));
  list.drop({ id: 'b' }); // f moves up to the second page
  void list.next();
  await asked[2]!.answer(page('def', 3));
  void list.next();
  await asked[3]!.answer(page('g', 3));
  expect([ids(list), asked.map(({ fields }) => fields.currentPage)]).toEqual(['acdefg', [1, 2, 2, 3]]);
});

test('after a change the list stands where it stood', async () => {
  const list = create();
  void list.reload();
  await asked[0]!.answer(page('ab', 3));
  void list.next();
  await asked[1]!.answer(page('cd', 3));
  void list.refresh();
  expect(asked.slice(2).map(({ fields }) => fields.currentPage)).toEqual([1, 2]);
  await asked[3]!.answer(page('de', 3));
  expect(ids(list)).toBe('abcd');
  await asked[2]!.answer(page('ac', 3));
  expect([ids(list), list.isLoading, list.isFinished]).toEqual(['acde', false, false]);
  void list.refresh();
  await asked[4]!.answer(page('ac', 3));
  await asked[5]!.answer(null); // what stands there may be wrong
  expect([ids(list), asked[6]!.fields.currentPage]).toEqual(['', 1]);
});

test.each([
  ['stays', 'cd', 'abcdef', 4],
  ['leaves the tab', 'de', 'abdef', 3],
])('after a change of one row only its page comes again: it %s', async (_what, answer, shown, next) => {
  const list = create();
  for (const [i, rows] of ['ab', 'cd', 'ef'].entries()) {
    void list.next();
    await asked[i]!.answer(page(rows, 9));
  }
  void list.refresh('c');
  await asked[3]!.answer(page(answer, 9));
  void list.next();
  expect([ids(list), asked.slice(3).map(({ fields }) => fields.currentPage)]).toEqual([shown, [2, next]]);
});

test('a list that is pulled down begins anew, and loses nothing where no answer comes', async () => {
  const list = create();
  void list.reload();
  await asked[0]!.answer(page('ab', 3));
  void list.next();
  await asked[1]!.answer(page('cd', 3));
  void list.renew();
  await asked[2]!.answer(null);
  expect([ids(list), list.isLoading, list.isFailed]).toEqual(['abcd', false, false]);
  void list.renew();
  await asked[3]!.answer(page('na', 3));
  void list.next();
  expect([ids(list), asked.slice(2).map(({ fields }) => fields.currentPage)]).toEqual(['na', [1, 1, 2]]);
});

test('a reply to an earlier tab is dropped', async () => {
  const list = create();
  void list.reload();
  void list.changeTab(2);
  await asked[1]!.answer(page('new'));
  await asked[0]!.answer(page('old', 9));
  expect([ids(list), list.isFinished, list.isLoading]).toEqual(['new', true, false]);
});

test.each([
  ['no answer', null, false, 0],
  ['a refusal', { data: { code: 400, datas: { error: '无权限' } } }, false, 1],
  ['a refusal without a reason', { data: { code: 500 } }, false, 1],
  ['an answer without content', { data: { code: 200 } }, false, 1],
  ['a refusal on silent screens', { data: { code: 400, datas: { error: '无权限' } } }, true, 0],
])('after %s the same page can be asked for again', async (_what, reply, isSilent, toasts) => {
  const list = create({ isSilent });
  void list.reload();
  await asked[0]!.answer(reply);
  expect([list.isFailed, list.isEmpty, phone.toasts.length]).toEqual([true, false, toasts]);
  void list.next();
  await asked[1]!.answer(page('a'));
  expect([list.isFailed, ids(list), asked[1]!.fields.currentPage]).toEqual([false, 'a', 1]);
});

const search = { buyer_name: '', address: '湖东', settimearr: ['2027-01-05', '2027-01-05'] };

test.each([
  ['upright screens', {}, { order_state: 2, ...search }],
  ['screens on their side', { omitsEmpty: true, searchTab: 'all' }, { order_state: 'all', address: '湖东' }],
])('a search on %s', (_where, wishes, fields) => {
  const list = create(wishes);
  void list.changeTab(2);
  void list.find(search);
  expect(asked[1]!.fields).toEqual({ currentPage: 1, ...fields });
  void list.changeTab(3);
  expect(asked[2]!.fields).toEqual({ currentPage: 1, order_state: 3 });
});
