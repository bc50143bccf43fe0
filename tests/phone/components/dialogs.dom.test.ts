import { enableAutoUnmount, flushPromises } from '@vue/test-utils';
import { until } from '@tests/fixtures/until';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { reactive } from 'vue';
import AppRoot from '@phone/AppRoot.vue';
import AlertView from '@phone/components/dialogs/AlertView.vue';
import ButtonView from '@phone/components/dialogs/ButtonView.vue';
import DialogView from '@phone/components/dialogs/DialogView.vue';
import FormModal from '@phone/components/dialogs/FormModal.vue';
import CopyView from '@phone/components/orderDetail/CopyView.vue';
import BasePage from '@phone/components/frames/BasePage.vue';
import BasePageKX from '@phone/components/frames/BasePageKX.vue';
import VideoPlayer from '@phone/components/user/VideoPlayer.vue';
import type { FormPress } from '@phone/comm/requests/press';
import { phone } from '@phone/platform/Phone';
import type { TestPhone } from '@phone/platform/TestPhone';
import { startPhone } from '../startPhone';
import { mountPage, press, several } from './mountPage';

enableAutoUnmount(afterEach);
beforeEach(() => void startPhone({}, { key: 'secret', fresh: '1' }));

test('a dialog answers, and its owner closes it', async () => {
  const { vm } = await mountPage(BasePage);
  const answer = vi.fn();
  vm.showAlert('删除?', '提示', answer);
  await until(() => press('确 定'));
  expect(answer).toHaveBeenCalledExactlyOnceWith(true);
  expect(document.body.textContent).toContain('删除?');
  await press('关闭');
  expect(answer).toHaveBeenCalledTimes(1);
  await until(() => expect(document.body.textContent).not.toContain('删除?'));
});

test('lines that are ticked to be copied stay so until the order is loaded again', async () => {
  const { vm } = await mountPage(CopyView, { copyEdit: vi.fn() });
  const ticks = async (lines: object[]): Promise<(string | null)[]> => {
    vm.show(lines);
    await flushPromises();
    return [...document.querySelectorAll('[role=checkbox]')].map((tick) => tick.getAttribute('aria-checked'));
  };
  const lines = [{ rec_id: '1' }, { rec_id: '2' }];
  expect(await ticks(lines)).not.toContain('true');
  document.querySelectorAll<HTMLElement>('[role=checkbox]')[1]!.click();
  await press('取 消');
  expect(await ticks(lines)).toContain('true');
  expect(await ticks([...lines])).not.toContain('true');
});

test('a prompt keeps what was typed last', async () => {
  const wrapper = await mountPage(BasePage);
  const { vm } = wrapper;
  const answer = vi.fn();
  vm.showPrompt('原因', '驳回', answer);
  await until(() => wrapper.find('textarea').setValue('尺寸不对'));
  vm.hidePrompt();
  vm.showPrompt('原因', '驳回', answer);
  await until(() => press('取 消'));
  expect(answer).toHaveBeenCalledExactlyOnceWith({ sure: false, info: '尺寸不对' });
});

test('the dialog shown last lies on top', async () => {
  const { vm } = await mountPage(several(AlertView, 2));
  const levels = async (): Promise<string[]> => {
    await vm.$nextTick();
    return [...document.querySelectorAll<HTMLElement>('.mask')].map(({ style }) => style.zIndex);
  };
  vm.$refs.view0.show('a', 'a');
  vm.$refs.view1.show('b', 'b');
  expect(await levels()).toEqual(['11', '12']);
  vm.$refs.view0.show('a', 'a');
  expect(await levels()).toEqual(['13', '12']);
});

test('the storage is shown without the session key', async () => {
  const { vm } = await mountPage(BasePage);
  vm.showCache();
  await until(() => expect(document.body.textContent).toContain('fresh'));
  expect(document.body.innerHTML).not.toContain('secret');
});

test('a question runs no action of an earlier one', async () => {
  const { vm } = await mountPage(BasePageKX);
  const remove = vi.fn();
  vm.show('删除订单?', remove);
  await until(() => press('取消'));
  vm.show('请在电脑上操作', undefined, false);
  await until(() => press('确认'));
  expect(remove).not.toHaveBeenCalled();

  // The answer may ask the next question.
  vm.show('第一问', () => vm.show('第二问', remove));
  await until(() => press('确认'));
  await until(() => expect(document.body.textContent).toContain('第二问'));
  await press('确认');
  expect(remove).toHaveBeenCalledTimes(1);
});

test('a button takes one press at a time', async () => {
  vi.useFakeTimers();
  const wrapper = await mountPage(ButtonView, { label: '保存' });
  const click = (): void => wrapper.element.click();
  click();
  click();
  vi.advanceTimersByTime(1200);
  click();
  vi.useRealTimers();
  expect(wrapper.emitted('click')).toHaveLength(2);
});

test('a form is sent once, and stays open until it is accepted', async () => {
  const answers: ((isAccepted: boolean) => void)[] = [];
  const submit = vi.fn(() => new Promise<boolean>((resolve) => answers.push(resolve)));
  const wrapper = await mountPage(FormModal, { title: '新增', submit });
  wrapper.vm.show();
  await until(() => press('确定'));
  const button = document.querySelector<HTMLElement>('.van-button--primary')!;
  button.click();
  expect(submit).toHaveBeenCalledTimes(1);
  answers[0]!(false);
  await until(() => press('确定'));
  expect(submit).toHaveBeenCalledTimes(2);
  answers[1]!(true);
  await until(() => expect(wrapper.emitted('update:show')?.at(-1)).toEqual([false]));
  button.click(); // while it slides away
  expect(submit).toHaveBeenCalledTimes(2);
});

test('a form on a screen on its side is sent once, and an answer closes only the opening that it is for', async () => {
  const answers: ((isAccepted: boolean) => void)[] = [];
  const submit = vi.fn(() => new Promise<boolean>((resolve) => answers.push(resolve)));
  const { vm } = await mountPage(several(DialogView, 1));
  const dialog = vm.$refs.view0;
  const answer = async (isAccepted: boolean): Promise<boolean> => {
    answers.shift()!(isAccepted);
    await flushPromises();
    return document.querySelector('[role=dialog]') !== null;
  };
  dialog.showForm('新增', submit);
  for (let i = 0; i < 2; i++) dialog.onSure();
  expect(submit).toHaveBeenCalledTimes(1);
  expect(await answer(false)).toBe(true);
  dialog.onSure();
  dialog.onCancel();
  await flushPromises();
  dialog.showForm('新增', submit);
  expect(await answer(true)).toBe(true);
  dialog.onSure();
  expect(await answer(true)).toBe(false);
});

test('the second of two quick presses means nothing on the page that the first has opened', async () => {
  const { pages } = startPhone();
  pages.replace('pages/user/user');
  const { element } = await mountPage(AppRoot);
  const cover = (): Element | null => document.querySelector('.pause');
  await until(() => expect(element.querySelector('section:not([inert]) button')).toBeTruthy());
  await until(() => expect(cover()).toBe(null));
  pages.open('pages/cache/cache');
  await until(() => expect(cover()).toBeTruthy());
  await until(() => expect(cover()).toBe(null));
});

describe('a form', () => {
  /** On the page of the customers. */
  async function openForm(props: object = {}) {
    const contents = reactive({ name: '', photos: [] as string[], area_arr: [] as string[] });
    const held = { contents, restore: vi.fn((kept: typeof contents) => Object.assign(contents, kept)) };
    const form = await mountPage(FormModal, { title: '顾客', form: held, submit: async () => true, ...props });
    const reopen = async (): Promise<void> => {
      form.vm.show();
      await until(() => expect(device.pages.isGuarded).toBe(true));
      await flushPromises();
    };
    await reopen();
    return { ...held, form, reopen };
  }
  let device: TestPhone;
  beforeEach(() => {
    device = phone as TestPhone;
    device.pages.open('pages/customKX/customKX');
  });

  test.each([
    ['the back key', () => device.pages.leave()],
    ['its cross', () => press('关闭')],
    ['its button', () => press('取消')],
  ])('is closed at once by %s', async (_way, leave) => {
    const page = device.pages.top;
    const { contents, reopen, restore } = await openForm({ draft: 'customer' });
    contents.photos = ['a.jpg'];
    await leave();
    await flushPromises();
    expect([device.pages.isGuarded, device.pages.top === page, device.questions]).toEqual([false, true, []]);
    await reopen();
    expect(restore).not.toHaveBeenCalled();
  });

  test('that gets no answer stays as it was sent, and goes out as the same press until it gets one', async () => {
    const answers = ['no answer', 'no answer', false, true];
    const submit = vi.fn(async (_press: FormPress) => answers.shift());
    const { contents, form } = await openForm({ draft: 'order', submit });
    const isFixed = (): boolean => document.querySelector('.body')!.hasAttribute('inert');
    contents.name = '林晓';
    await press('确定');
    expect([isFixed(), document.querySelector('[role=alert]')?.textContent]).toEqual([
      true,
      expect.stringContaining('没有收到'),
    ]);
    form.unmount(); // the phone ends the app
    await openForm({ draft: 'order', submit });
    expect(isFixed()).toBe(true);
    for (const stays of [true, false]) {
      await press('确定');
      expect(isFixed()).toBe(stays);
    }
    await press('确定');
    const [first, , last, next] = submit.mock.calls.map(([{ request_id }]) => request_id);
    expect([last === first, next === first]).toEqual([true, false]);
  });

  test('that is left without an answer has the lists say whether it has arrived', async () => {
    const lists = vi.fn();
    device.events.on('update', lists);
    await openForm({ submit: async () => 'no answer' });
    await press('确定');
    await press('取消');
    expect([device.questions.length, lists.mock.calls.length]).toEqual([0, 1]);
  });

  test('has what it held when the app has been ended over it, and can be cleared', async () => {
    const first = await openForm({ draft: 'customer' });
    first.contents.name = '林晓';
    await flushPromises();
    first.form.unmount();

    phone.storage.setItem('clerk_id', '9'); // somebody else
    const other = await openForm({ draft: 'customer' });
    expect(other.restore).not.toHaveBeenCalled();
    other.form.unmount();
    phone.storage.removeItem('clerk_id');
    const { restore } = await openForm({ draft: 'customer' });
    await press('清除');
    expect(restore.mock.calls.map(([{ name }]) => name)).toEqual(['林晓', '']);
  });

  test('that was sent is no draft any more, also when its page has gone with the answer', async () => {
    let accept = (_isAccepted: boolean): void => {};
    const submit = () => new Promise<boolean>((resolve) => (accept = resolve));
    const { contents, form } = await openForm({ draft: 'batch', submit });
    contents.name = '林晓';
    await press('确定');
    form.unmount();
    accept(true);
    await flushPromises();
    expect((await openForm({ draft: 'batch' })).restore).not.toHaveBeenCalled();
  });
});

test('the back key closes a film', async () => {
  const { pages } = phone as TestPhone;
  pages.open('pages/user/userKX');
  const page = pages.top;
  const film = await mountPage(VideoPlayer, { src: '/film.mp4' });
  await pages.leave();
  expect([film.emitted('close')?.length, pages.top === page]).toEqual([1, true]);
});
