import { flushPromises, mount } from '@vue/test-utils';
import { afterEach, expect, test, vi } from 'vitest';
import { defineComponent, h } from 'vue';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { Network } from '@edit/framework/session/Network';
import { late } from '@edit/kit/late';

afterEach(() => void vi.restoreAllMocks());

/** The first part brings the library of fields along. */
const comes = (seen: () => unknown[]): Promise<void> =>
  vi.waitFor(() => expect(seen()).toEqual(['here', 1, 2]), { timeout: 20_000 });

const hide = vi.fn();

async function showFailing(): Promise<{ panel: ReturnType<typeof mount>; seen: () => unknown[] }> {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const tell = vi.spyOn(CVPrompt, 'show').mockReturnValue(null);
  const load = vi.fn(async () => ({ default: defineComponent({ render: () => h('b', 'here') }) }));
  load.mockRejectedValueOnce(new Error('Failed to fetch'));
  const Part = late(load, hide);
  const panel = mount({ props: ['open'], render: ({ open }: { open: boolean }) => (open ? h(Part) : null) } as never, {
    props: { open: true } as never,
    global: { config: { errorHandler: () => {} } },
  });
  await flushPromises();
  return { panel, seen: () => [panel.text(), tell.mock.calls.length, load.mock.calls.length] };
}

test('a part that could not be had is told, and comes when it is shown anew', async () => {
  const { panel, seen } = await showFailing();
  expect([...seen(), hide.mock.calls.length]).toEqual(['', 1, 1, 1]);
  await panel.setProps({ open: false } as never);
  await panel.setProps({ open: true } as never);
  await comes(seen);
});

test('without a network, it comes as soon as there is one again', async () => {
  Network.note(false);
  const { seen } = await showFailing();
  expect(seen()).toEqual(['', 1, 1]);
  Network.note(true);
  await comes(seen);
});
