import { expect, test } from 'vitest';
import { openPage } from '@tests/fixtures/openPage';
import { siteAddress } from '@tests/fixtures/site';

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

test('the sign-in page comes in few packed files, which browsers keep', async () => {
  const { page } = await openPage('about:blank');
  const scripts: Record<string, string>[] = [];
  page.on('response', async (response) => {
    if (response.url().endsWith('.js')) scripts.push(response.headers());
  });
  await page.goto(`${siteAddress()}/static/edit/index.html`);
  await page.getByRole('button', { name: '登 录' }).waitFor();
  expect(scripts.length).toBeLessThan(15);
  for (const headers of scripts) {
    expect(headers['content-encoding']).toMatch(/br|gzip/);
    expect(headers['cache-control']).toContain('immutable');
  }
  // The canvas and the editor are several times as large.
  expect(scripts.reduce((sum, headers) => sum + Number(headers['content-length']), 0)).toBeLessThan(300_000);
});
