import { expect, test } from 'vitest';
import { openPage } from '@tests/fixtures/openPage';

test.each([
  ['/', '栎岸 门窗设计'],
  ['/static/edit/index.html', '栎岸 门窗设计'],
  ['/static/edit/preview/index.html', '栎岸 门窗 3D'],
  ['/static/html/index.html', '二维码'],
  ['/static/html/msg.html', '二维码'],
  ['/static/html/test.html', '打印表单'],
])('%s loads without an error', async (path, title) => {
  const { page, errors } = await openPage(path);
  await page.waitForLoadState('networkidle');
  expect(await page.title()).toBe(title);
  expect(errors).toEqual([]);
});
