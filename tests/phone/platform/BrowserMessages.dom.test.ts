import { nextTick } from 'vue';
import { expect, test } from 'vitest';
import { BrowserMessages } from '@phone/platform/BrowserMessages';

test('a new message takes the place of the last one', async () => {
  document.body.innerHTML = '<div id="screen"></div>';
  const messages = new BrowserMessages();
  for (const text of ['网络连接失败', '登录已过期']) {
    messages.toast(text);
    await nextTick();
  }
  expect([...document.querySelectorAll('.van-toast')].map(({ textContent }) => textContent)).toEqual(['登录已过期']);
});
