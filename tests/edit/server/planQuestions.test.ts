/*
 * Checks that what PlanQuestions works out from a plan's record matches the requests the editor
 * sends when it opens that plan. askAhead plays the questions through by itself: begin() reads the
 * record, goOn() turns an answer into further questions, and all are written as text. The test
 * then opens the same plan through server.start() and compares the text with the server's record
 * of requests.
 */
import type { JsonMap } from '@edit/framework/records/VO';
import type { Question } from '@edit/server/http/START_QUESTIONS';
import { PlanQuestions } from '@edit/server/PlanQuestions';
import { EditorServer } from '@tests/fixtures/EditorServer';
import { until } from '@tests/fixtures/until';
import { expect, test } from 'vitest';
import type { Fields } from '../../backend/client';
import { storePlan } from '../workflow/planStore';

const server = EditorServer.forTests();

/**
 * The key is left out and the other fields keep their order, so two questions are equal only if
 * their fields come in the same order.
 */
const textOf = (path: string, { key, ...fields }: Readonly<Record<string, unknown>>): string =>
  `${path} ${new URLSearchParams(Object.entries(fields).map(([name, value]) => [name, String(value)])).toString()}`;

/** All that is asked ahead; each round follows from the answers to the one before. */
async function askAhead(reply: unknown): Promise<{ needed: string[]; offered: string[] }> {
  const questions = new PlanQuestions(server.url);
  const { needed, offered } = questions.begin(reply);
  const toText = ([url, fields]: Question): string => textOf(url.slice(`${server.url}api/`.length), fields!);
  const asked: string[] = [];
  for (let round = needed; round.length;) {
    const next: Question[] = [];
    for (const question of round.filter(([, fields]) => fields)) {
      asked.push(toText(question));
      const [path] = asked.at(-1)!.split(' ');
      next.push(...questions.goOn(question, await server.call(`erp ${path}`, question[1] as Fields)));
    }
    round = next;
  }
  return { needed: asked, offered: offered.map(toText) };
}

/** Sent before the plan is known, or not kept. */
const OTHERS = /^(account|basic|brands|platform|products|setting)/;

test.each([
  ['one series', '5001', {}, []],
  ['several series, with a screen', '5002', { series: ['12', '11'] }, []],
  ['a transfer frame', '5010', {}, []],
  [
    'corner posts',
    '5009',
    {},
    ['turn_order_options/list', 'materiel/list', 'materiel_combine/getJson', 'systurn/getall'],
  ],
])('what is asked ahead for a plan with %s is what its opening asks', async (_name, demo, more, later) => {
  const { jsondata } = (await server.call('platform userplan/getone', { id: demo })).datas as { jsondata: JsonMap };
  const id = await storePlan(server, { ...jsondata, resources: { ...(jsondata.resources as JsonMap), ...more } });
  const { needed, offered } = await askAhead(await server.call('platform userplan/getone', { id }));
  // Drops the requests that askAhead itself has just made; they would otherwise count as asked by
  // the opening.
  await server.seen();
  await server.start({ plan_id: id });
  const seen = async (): Promise<string[]> =>
    (await server.seen()).map(({ fields, name }) => textOf(name.replace('erp ', ''), fields));
  const asked = await seen();
  expect(asked).toEqual(expect.arrayContaining(needed));
  // What is left was not foreseen; of these plans only the one with corner posts has such
  // requests. Only the erp prefix is cut off, so platform calls still begin with their own and
  // match OTHERS.
  const others = asked.filter((question) => ![...needed, ...offered].includes(question) && !OTHERS.test(question));
  expect([...new Set(others.map((question) => question.split(' ')[0]))]).toEqual(later);
  const { logics } = await server.start({ plan_id: id });
  // start() can return before the navigator is done, so the offered questions are looked for only
  // after this.
  await until(() => expect(logics.navigator.isComing).toBe(false));
  expect(await seen()).toEqual(expect.arrayContaining(offered));
});

// Replies without a usable plan give two empty lists and must not throw.
test.each([
  null,
  '',
  'no reply',
  { code: 400, datas: { error: '方案不存在' } },
  { code: 200, datas: { jsondata: {} } },
])('nothing is asked for %j', (reply) =>
  expect(new PlanQuestions(server.url).begin(reply)).toEqual({ needed: [], offered: [] }),
);
