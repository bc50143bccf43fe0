import { closePages, type OpenedPage } from '@tests/fixtures/openPage';
import { openEditor } from '@tests/fixtures/owner';
import { GUARD } from '@tests/fixtures/pointer';
import { takePicture } from '@tests/fixtures/takePicture';
import type { Page } from 'playwright';
import { expect, test } from 'vitest';

/** Names on the way: a tool, or a list and what is in it. What can't be used now says why, which is an answer too. */
const TOOLS = [
  '保存',
  '打印',
  '包套',
  '备注',
  '清空',
  '撤销',
  '恢复',
  '验算通过',
  '3D',
  '下单',
  '返回',
  '示意图',
  '文件/新建',
  '文件/打开方案',
  '文件/复制方案',
  '文件/绑定订单',
  '文件/打开订单',
  '文件/导入图片',
  '文件/设置',
  '料单报价/快速报价',
];
const CATALOG = [
  '框梃/矩形框',
  '框梃/竖梃',
  '框梃/固定亮',
  '框梃/自由墙体',
  '框梃/转角墙体',
  '开扇/左内开',
  '转角/90°转角',
  '窗库/拱形窗',
  '照片/方案',
  'LA70 平开系列/平开门',
];

/** With a plan, or with the library that a new one starts from. The user has signed in some time ago. */
async function open(plan = ''): Promise<OpenedPage> {
  const opened = await openEditor(`${plan && `&plan_id=${plan}`}#/home`);
  const { page } = opened;
  await page.getByRole('button', { name: plan ? '验算通过' : '新方案' }).waitFor();
  await settle(page);
  return opened;
}

/** Nothing is being loaded. */
const settle = (page: Page): Promise<unknown> => page.waitForFunction(() => !document.querySelector('.page-loading'));

const button = (page: Page, name: string) =>
  page.locator(':is(.toolbar, .navigator, .produce) button:visible, .planform', { hasText: name });

/** The page without the lists of the toolbar: that one closes is no answer, nor that a button rests after a press. */
const looks = (page: Page): Promise<string> =>
  page.evaluate(() => {
    const copy = document.body.cloneNode(true) as HTMLElement;
    for (const list of copy.querySelectorAll('[role=menu]')) list.remove();
    return copy.innerHTML.replace(/ aria-expanded="\w+"| data-resting=""|<!--.*?-->/g, '');
  });

/** Closes what an entry has opened. Whether the editor is then ready for the next one. */
async function tidy(page: Page): Promise<boolean> {
  await settle(page);
  for (let i = 0; i < 5 && (await page.locator('[aria-modal], .produce').count()); i++) {
    const question = page.getByRole('alertdialog');
    if (await question.count()) await question.getByRole('button').last().click();
    else await page.keyboard.press('Escape');
    await page.waitForTimeout(100);
  }
  if (!(await page.getByRole('button', { name: '验算通过' }).isVisible())) return false;
  return page.evaluate(() => {
    const { x, y } = document.querySelector('.toolbar .tool')!.getBoundingClientRect();
    return document.elementFromPoint(x + 20, y + 20)?.closest('.toolbar') !== null; // nothing lies over it
  });
}

/** Presses each of them and names those that nothing follows on. */
async function findDead(paths: readonly string[]): Promise<{ dead: string[]; errors: string[] }> {
  const dead: string[] = [];
  const errors: string[] = [];
  let editor: OpenedPage | null = null;
  for (const path of paths) {
    const { page } = (editor ??= await open('5001'));
    const press = (name: string): Promise<void> => button(page, name).first().click({ force: true });
    const [list, entry] = path.includes('/') ? path.split('/') : [null, path];
    if (list) await press(list);
    await page.waitForTimeout(GUARD);
    const before = await looks(page);
    if (entry) await press(entry);
    for (let i = 0; i < 400 && (await looks(page)) === before; i++) await page.waitForTimeout(50);
    if (entry && (await looks(page)) === before) dead.push(path);
    const isReady = await tidy(page);
    errors.push(...editor.errors.splice(0));
    if (isReady) continue;
    await closePages();
    editor = null;
  }
  return { dead, errors };
}

test.each([
  ['the toolbar', TOOLS],
  ['the catalog', CATALOG],
])('everything in %s answers', async (_where, paths) => {
  const { dead, errors } = await findDead(paths);
  expect(dead).toEqual([]);
  expect(errors).toEqual([]);
});

test('a plan starts with a model of the library, ready to be changed', async () => {
  const { page, errors } = await open();
  await takePicture(page, 'library-series');
  await page.getByRole('treeitem', { name: 'LT120' }).click();
  await page.getByRole('treeitem', { name: 'LA70' }).click();
  await page.getByRole('treeitem', { name: '平开窗' }).click();
  await page.getByRole('tab', { name: '窗型' }).click();
  await page.getByRole('button', { name: '2分隔', exact: true }).click();
  await takePicture(page, 'library-models');
  await page.getByRole('listitem').filter({ hasText: '客厅两分格窗' }).getByRole('button', { name: '使用' }).click();
  await page.getByRole('tab', { name: '开扇' }).click();
  await button(page, '左内开').first().waitFor();
  await page.getByRole('button', { name: '保存' }).and(page.locator('[aria-disabled=false]')).waitFor();
  await takePicture(page, 'library-used');
  expect(errors).toEqual([]);
});
