import { flushPromises } from '@vue/test-utils';
import { expect, test } from 'vitest';
import BasePage from '@phone/components/frames/BasePage.vue';
import CopyRight from '@phone/components/version/CopyRight.vue';
import { createTab, getVersion, openDB } from '@phone/comm/sql';
import { h } from 'vue';
import { startPhone } from '../startPhone';
import { mountPage } from './mountPage';

const dialogs = (): string[] =>
  [...document.querySelectorAll('[role=dialog]')].map((dialog) => dialog.getAttribute('aria-label')!);

test('five taps open support’s dialogs, and a channel begins from its first bundle', async () => {
  const phone = startPhone({}, { key: 'abcdefgh1234', updateMessage: 'spoilt' });
  await openDB();
  await createTab();
  const page = await mountPage(BasePage, {}, { default: () => h(CopyRight) });
  const tap = async (index: number, times: number): Promise<void> => {
    for (let i = 0; i < times; i++) await page.findAll('footer span')[index]!.trigger('click');
  };
  await tap(1, 4);
  expect(dialogs()).toEqual([]);
  await tap(1, 1);
  expect(dialogs()).toEqual(['系统信息']);
  expect(page.text()).toContain('********1234');
  expect(page.text()).not.toContain('abcdefgh');

  await page.find('[aria-label=alpha]').trigger('click');
  await flushPromises();
  expect(phone.toasts).toEqual(['当前已经切换为alpha, 重新运行后生效']);
  expect(await getVersion()).toMatchObject({ data: [{ type: 'alpha', version: '1.0.75' }] });
  await tap(0, 5);
  expect(dialogs()).toEqual(['系统信息', '缓存数据']);
});
