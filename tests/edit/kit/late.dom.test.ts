import { flushPromises, mount } from '@vue/test-utils';
import { expect, test, vi } from 'vitest';
import { defineComponent, h } from 'vue';
import { CVPrompt } from '@edit/framework/messages/CVPrompt';
import { late } from '@edit/kit/late';

test('a part that could not be had is told, and comes when it is shown anew', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const tell = vi.spyOn(CVPrompt, 'show').mockReturnValue(null);
  const load = vi.fn(async () => ({ default: defineComponent({ render: () => h('b', 'here') }) }));
  load.mockRejectedValueOnce(new Error('Failed to fetch'));
  const Part = late(load);
  const panel = mount({ props: ['open'], render: ({ open }: { open: boolean }) => (open ? h(Part) : null) } as never, {
    props: { open: true } as never,
    global: { config: { errorHandler: () => {} } },
  });
  await flushPromises();
  expect([panel.text(), tell.mock.calls]).toEqual(['', [['网络错误']]]);
  await panel.setProps({ open: false } as never);
  await panel.setProps({ open: true } as never);
  await flushPromises();
  expect([panel.text(), tell.mock.calls.length, load.mock.calls.length]).toEqual(['here', 1, 2]);
});
