import { readPhoto } from '@edit/dialogs/readPhoto';
import SettingPanel from '@edit/dialogs/settings/SettingPanel.vue';
import DebugPanel from '@edit/dialogs/settings/DebugPanel.vue';
import type { Panels } from '@edit/framework/registries/Panels';
import { Logger } from '@edit/framework/messages/Logger';
import { showPage } from '@tests/fixtures/showPanel';
import { openSession } from '@tests/fixtures/session';
import { afterEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { h } from 'vue';

afterEach(() => Object.assign(Logger, { debug: false, view: null }));

test('preferences take what they can hold; the log shows what comes after it was switched on', async () => {
  const { config, logics, views } = openSession();
  const put = (name: 'setting' | 'debug') => (view: unknown) => view && views.setPanel(name, view as Panels['debug']);
  showPage(() => [h(SettingPanel, { ref: put('setting') }), h(DebugPanel, { ref: put('debug') })]);
  logics.setting.displayView(true);
  const steps = page.getByRole('textbox', { name: '最大重做次数：' });
  for (const [typed, kept] of [
    ['500', '100'],
    ['0', '1'],
    ['7', '7'],
    ['', '7'],
  ] as const) {
    await steps.fill(typed);
    await userEvent.keyboard('{Tab}');
    await expect.element(steps).toHaveValue(kept);
    expect(config.maxHistoryLength).toBe(Number(kept));
  }
  await steps.fill('many');
  await userEvent.keyboard('{Tab}');
  expect(config.maxHistoryLength).toBe(7);

  const ruler = page.getByRole('textbox', { name: '标尺：' });
  for (const typed of ['80', '']) {
    await ruler.fill(typed);
    await userEvent.keyboard('{Tab}');
    await expect.element(ruler).toHaveValue('80');
    expect(config.fonts.sizeRuler).toBe(80);
  }

  Logger.log('before');
  await page.getByText('调试模式').click();
  await page.getByText('标尺反向调整').click();
  expect(config.reverseRuler).toBe(true);
  await expect.element(page.getByText('ConfigReverseRulerCommand.start')).toBeVisible();
  expect(document.body.textContent).not.toContain('before');
});

test.each([
  ['a wide photo', 3000, 2000, [1024, 682]],
  ['a small one', 800, 600, [800, 600]],
])('%s fits into a plan', async (_name, width, height, size) => {
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  canvas.getContext('2d')!.fillRect(0, 0, 10, 10);
  const blob = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/png'));
  const photo = await readPhoto(new File([blob!], 'a.png', { type: 'image/png' }));
  const image = new Image();
  image.src = photo!;
  await image.decode();
  expect([image.naturalWidth, image.naturalHeight]).toEqual(size);
  expect(photo).toMatch(/^data:image\/jpeg/);
});

test.each([
  ['a text', 'text/plain', 10],
  ['a text that claims to be a picture', 'image/png', 10],
  ['more than 2 MB', 'image/png', 2048 * 1024 + 1],
])('%s is no photo', async (_name, type, size) => {
  expect(await readPhoto(new File([new Uint8Array(size)], 'a', { type }))).toBeNull();
});
