/*
 * Checks how long a press keeps its request_id. A repeat after a lost answer has to carry the same
 * id, while an answer, a later success elsewhere, a fresh look at the records or forgetPress makes
 * the next one new. Nothing is reset between the tests, so they share what the module remembers.
 */
import { expect, test } from 'vitest';
import { forgetPress, look, press } from '@phone/comm/requests/press';

type Answer = { data: { code: number } } | null;
const ok: Answer = { data: { code: 200 } };

/** Sends a wish, and answers it when told so. */
function send(wish: string, address = 'address'): { id: string; end: (answer: Answer) => Promise<unknown> } {
  let id = '';
  let answer!: (answer: Answer) => void;
  const reply = press(address, { wish }, (fields) => {
    id = String(fields.request_id);
    return new Promise((resolve) => (answer = resolve));
  });
  // The id is copied here, so press has to call the sender at once; a later call would leave it
  // empty.
  return { id, end: (how) => (answer(how), reply) };
}

test('a press keeps its id until it has got an answer, whatever becomes of others', async () => {
  const lost = send('order');
  const other = send('photo');
  await other.end(ok);
  // The first "order" is still open, so the same wish counts as its repeat.
  expect(send('order').id).toBe(lost.id);
  await lost.end(null);
  const repeat = send('order');
  expect(repeat.id).toBe(lost.id);
  await repeat.end(ok);
  expect(send('order').id).not.toBe(lost.id);
});

test('whoever has got another answer since a loss means a new press', async () => {
  const onItsWay = send('copy');
  const lost = send('delete');
  await lost.end(null);
  await onItsWay.end(ok); // sent before the loss, so it says nothing of it
  expect(send('delete').id).toBe(lost.id);

  const refused = send('remark');
  await refused.end(null);
  // Sent after the loss and answered, unlike "copy" above, so the next "remark" is a new press.
  await send('photo').end(ok);
  expect(send('remark').id).not.toBe(refused.id);
});

test('whoever has seen the records since means a new change of them, and no second one of what was added', async () => {
  const lose = async (call: string): Promise<string> => {
    const { end, id } = send('line', `orders&fnn=${call}`);
    await end(null);
    return id;
  };
  const loseBoth = async (): Promise<string[]> => [await lose('update'), await lose('allcopy')];
  const [change, copy] = await loseBoth();
  // Neither a look at other records nor a failed look at the orders shows whether the change
  // arrived, so both ids stay.
  await look('customers&fnn=', async () => ok);
  await look('orders&fnn=', async () => null);
  expect(await loseBoth()).toEqual([change, copy]);
  await look('orders&fnn=', async () => ok);
  expect(await loseBoth()).toEqual([expect.not.stringContaining(change!), copy]);
});

test('what is known to have arrived says nothing of the same call about another record', async () => {
  const [lost, other] = [send('copy 7001'), send('copy 7002')];
  await Promise.all([lost.end(null), other.end(null)]);
  forgetPress('address', { wish: 'copy 7001' });
  expect([send('copy 7001').id === lost.id, send('copy 7002').id === other.id]).toEqual([false, true]);
});
