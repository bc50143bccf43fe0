/*
 * Mounts the views of the page in a simulated DOM and uses them as a visitor would. The views
 * share the store and the bus with the rest of the page, so a test sets the store, presses, and
 * reads events, store and text. Messages go to a mocked toast. Requests go to a stub that records
 * the form and answers from a queue, so replies must be lined up in the order in which the
 * requests leave; the list of regions is answered apart from that.
 */
import { flushPromises, mount } from '@vue/test-utils';
import { createPinia, setActivePinia } from 'pinia';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { previewBus } from '@edit/preview/PreviewEventBus';
import { type Link, usePreviewStore } from '@edit/preview/previewStore';
import ControlView from '@edit/preview/views/ControlView.vue';
import NavView from '@edit/preview/views/NavView.vue';
import { toast } from '@edit/preview/views/toast';
import DesignView from '@edit/preview/vote/DesignView.vue';
import VoteView from '@edit/preview/vote/VoteView.vue';

vi.mock('@edit/preview/views/toast', () => ({ toast: vi.fn() }));

const REGIONS = [
  {
    label: '东岚省',
    value: '10',
    children: [{ label: '岚城市', value: '101', children: [{ label: '湖东区', value: '10101' }] }],
  },
  {
    label: '西岭省',
    value: '20',
    children: [
      { label: '岭北市', value: '201', children: [{ label: '松前区', value: '20101' }] },
      { label: '石桥市', value: '202', children: [{ label: '桥头区', value: '20201' }] },
    ],
  },
];

let sent: Record<string, unknown>[];
let replies: unknown[];
/**
 * Gives all messages since the mock was last cleared, including those read before: map makes a new
 * array, and that copy is what splice empties.
 */
const told = (): unknown[] =>
  vi
    .mocked(toast)
    .mock.calls.map(([text]) => text)
    .splice(0);

beforeEach(() => {
  setActivePinia(createPinia());
  (window as any).happyDOM.setURL('https://shop.example.com/win/?orderId=abc');
  [sent, replies] = [[], []];
  vi.mocked(toast).mockClear();
  vi.stubGlobal('fetch', async (url: string, { body }: { body: FormData }) => {
    // Not recorded, so the places in `sent` count just the forms.
    if (url.includes('get_allarea')) return new Response(JSON.stringify({ code: 200, datas: REGIONS }));
    sent.push(Object.fromEntries(body));
    // With an empty queue the body is empty and cannot be parsed as JSON, so a request too many
    // does not pass as a success.
    return new Response(JSON.stringify(replies.shift()));
  });
});
afterEach(() => vi.unstubAllGlobals());

test('a press plays one step, and the next only when all has stopped', async () => {
  vi.spyOn(console, 'info').mockImplementation(() => {});
  const view = mount(ControlView);
  let played = 0;
  const subscription = previewBus.on('play', () => played++);
  const button = view.get('button');
  // Test Utils does not fire events on a disabled button, which is why the attribute is checked as
  // well.
  await button.trigger('click');
  expect([played, button.attributes('disabled')]).toEqual([0, '']);

  usePreviewStore().changeEffectVisible(true);
  await view.vm.$nextTick();
  await button.trigger('click');
  // This press comes before the bus has told that the movement ended, so it is dropped; 'animate'
  // makes the button count again.
  await button.trigger('click');
  expect(played).toBe(1);
  previewBus.emit('animate');
  await button.trigger('click');
  expect(played).toBe(2);
  subscription.destory();
  view.unmount();
});

test('who has confirmed or voted is told so', () => {
  const view = mount(ControlView);
  const store = usePreviewStore();
  // The operations are called on the component itself, whatever buttons happen to be shown.
  const operations = view.vm as unknown as Record<'showPhone' | 'message' | 'onVote', () => void>;
  operations.showPhone();
  store.changeConfirmStates([true]);
  // The first call opened the phone form without a message; now that the model is confirmed, the
  // same call just tells so.
  operations.showPhone();
  operations.message();
  store.changeVote('31');
  operations.onVote();
  expect(told()).toEqual(['您已经申请审核过了！', '您已完成投票，谢谢参与！']);
  expect(store).toMatchObject({ phoneVisible: true, modalVisible: true, modalOptions: { title: '方案留言' } });
  view.unmount();
});

test('another model of an order is chosen once the last one is there', async () => {
  const store = usePreviewStore();
  store.changeUrls(['01', '02'].map((key) => ({ key }) as Link));
  const view = mount(NavView);
  let changes = 0;
  const subscription = previewBus.on('changeModel', () => changes++);
  const [first, second] = view.findAll('button');
  // The store begins in the loading state, so the press is answered with a message and changes
  // nothing.
  await second!.trigger('click');
  expect(told()).toEqual(['请稍后']);
  store.changeLoading(false);
  // The first model is the one already chosen, so pressing it must not load it again.
  await first!.trigger('click');
  expect(changes).toBe(0);
  await second!.trigger('click');
  // urlId is the place in the list, not the id of a model. Loading is on again, which blocks the
  // next choice until this model is there.
  expect([changes, store.urlId, store.loading]).toEqual([1, 1, true]);
  subscription.destory();
});

test('a vote, and the contact for the prize', async () => {
  const store = usePreviewStore();
  store.changeUrls([{ id: '30' } as Link]);
  const view = mount(VoteView);
  const sure = async (): Promise<void> => {
    await view.get('.sure').trigger('click');
    await flushPromises();
  };
  // One reply for each request expected: a refused vote, a counted vote and the contact. The
  // mistaken entries below must send nothing, or they would use up the third.
  replies = [
    { code: 400, datas: '投票已结束' },
    { code: 200, datas: { msg: '投票成功', id: '4' } },
    { code: 200, datas: { msg: '好' } },
  ];
  // A refused vote leaves the question open, so the same button can be pressed again.
  await sure();
  expect(view.text()).toContain('是否为此方案投票？');
  await sure();
  expect(view.text()).toContain('好运继续抽大奖');
  expect([store.vote, sent[1]]).toEqual(['30', { userid: '', username: '', key: '', orderId: 'abc', goodsId: '30' }]);

  const [name, phone] = view.findAll('input');
  // A name of blanks, a number whose second digit is 2, and a number with ten digits in place of
  // eleven.
  const mistakes: [string, string][] = [
    ['   ', '13800000000'],
    ['周', '12800000000'],
    ['周', '1380000000'],
  ];
  for (const [who, number] of mistakes) {
    await name!.setValue(who);
    await phone!.setValue(number);
    await sure();
  }
  // The first two messages stem from the two votes above, as told() gives the whole list again.
  expect(told().slice(2)).toEqual(['名字不能为空', '手机号不正确', '手机号不正确']);
  expect(view.emitted('close')).toBeUndefined();
  await phone!.setValue('13800000000');
  await sure();
  // The id '4' came with the reply to the vote and ties the contact to it.
  expect(sent[2]).toMatchObject({ id: '4', customername: '周', customertel: '13800000000' });
  // Where no area was picked, its field has to be absent, not empty.
  expect(sent[2]).not.toHaveProperty('province_id');
  expect(view.emitted('close')).toHaveLength(1);
});

test('an area is picked level by level; a new province brings its first city and area', async () => {
  const view = mount(DesignView);
  // Waits until the regions have arrived, as the picker has nothing to offer before.
  await flushPromises();
  const form = view.vm as unknown as Record<'area0' | 'area1' | 'area2', { label: string }> & {
    picker: (level: number) => void;
    onSelect: (choice: object) => void;
  };
  const picked = (): string[] => [form.area0.label, form.area1.label, form.area2.label];
  // Level 1 depends on the province of level 0, so it is refused with a message while none is
  // picked.
  form.picker(1);
  expect(told()).toEqual(['请先选择前面市区']);

  form.picker(0);
  await view.vm.$nextTick();
  await view.get('.picker .sure').trigger('click'); // the first entry is chosen already
  expect(picked()).toEqual(['东岚省', '岚城市', '湖东区']);
  // `type` is the level that was changed, and `id` is the place of the choice in its list, here
  // the second entry.
  form.onSelect({ select: { label: '西岭省', value: '20', id: 1 }, type: 0 });
  expect(picked()).toEqual(['西岭省', '岭北市', '松前区']);
  // A new city keeps the province above it and replaces the area below by the first one of its
  // own.
  form.onSelect({ select: { label: '石桥市', value: '202', id: 1 }, type: 1 });
  expect(picked()).toEqual(['西岭省', '石桥市', '桥头区']);
});
