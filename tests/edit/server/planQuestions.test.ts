import type { JsonMap } from '@edit/framework/records/VO';
import { planQuestions } from '@edit/server/PLAN_QUESTIONS';
import { EditorServer } from '@tests/fixtures/editorServer';
import { until } from '@tests/fixtures/until';
import { expect, test } from 'vitest';
import { storePlan } from '../workflow/planStore';

const server = EditorServer.forTests();

const textOf = (path: string, { key, ...fields }: Readonly<Record<string, unknown>>): string =>
  `${path} ${new URLSearchParams(Object.entries(fields).map(([name, value]) => [name, String(value)])).toString()}`;

test.each([
  ['one series', '5001', {}],
  ['several series', '5002', { series: ['12', '11'] }],
])('what is asked ahead for a plan of %s is what its opening asks', async (_name, demo, more) => {
  const { jsondata } = (await server.call('platform userplan/getone', { id: demo })).datas as { jsondata: JsonMap };
  const id = await storePlan(server, { ...jsondata, resources: { ...(jsondata.resources as JsonMap), ...more } });
  const reply = await server.call('platform userplan/getone', { id });
  await server.seen();
  const { config } = await server.start({ plan_id: id });
  await until(() => expect(config.product.data?.leafs?.length).toBeGreaterThan(0)); // what else the product offers comes last
  const asked = (await server.seen()).map(({ fields, name }) => textOf(name.replace('erp ', ''), fields));
  const ahead = planQuestions(server.url, reply).map(([url, fields]) =>
    textOf(url.slice(`${server.url}api/`.length), fields),
  );
  expect(asked).toEqual(expect.arrayContaining(ahead));
  expect(ahead.length).toBeGreaterThan(9);
});

test.each([
  null,
  '',
  'no reply',
  { code: 400, datas: { error: '方案不存在' } },
  { code: 200, datas: { jsondata: {} } },
])('nothing is asked for %j', (reply) => expect(planQuestions(server.url, reply)).toEqual([]));
