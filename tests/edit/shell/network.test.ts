import { afterEach, expect, test } from 'vitest';
import { Network } from '@edit/framework/session/Network';
import { type PhoneDevice, PhoneUtil } from '@edit/kit/PhoneUtil';
import { PhoneStart } from '@edit/shell/PhoneStart';

afterEach(() => {
  PhoneUtil.device = null;
  Network.isSlow = false;
});

test.each([
  ['wifi', false],
  ['5g', false],
  ['3g', true],
  ['none', true],
])('a phone on %s is too weak to save: %s', (connection, weak) => {
  PhoneUtil.device = { connection } as PhoneDevice;
  PhoneStart.classifyNetwork();
  expect(Network.isWeak).toBe(weak);
});

test('a browser is when no server answers', () => {
  Network.note(false);
  expect(Network.isWeak).toBe(true);
  Network.note(true);
  expect(Network.isWeak).toBe(false);
});
