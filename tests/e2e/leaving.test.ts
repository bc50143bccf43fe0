/*
 * Tries the ways in which a user can lose a drawing: leaving, going back, reloading, a crash, an
 * ended session or a server that is silent. Each test makes a change first, then interrupts it and
 * checks that the user is asked or that the work comes back. Pages of one browser context share
 * their storage, which lets a second page find what the first has kept. The tests cover the editor
 * on a desk, the editor inside the app's frame, and a form of the app.
 */
import { Designer } from '@tests/fixtures/Designer';
import { EDITOR, lastPlan, openEditor } from '@tests/fixtures/owner';
import { openPage } from '@tests/fixtures/openPage';
import { GUARD } from '@tests/fixtures/pointer';
import { signInPhone } from '@tests/fixtures/signInPhone';
import { control, forgetTries, siteAddress } from '@tests/fixtures/site';
import { takePicture } from '@tests/fixtures/takePicture';
import type { Frame, Page } from 'playwright';
import { expect, test } from 'vitest';
import { DEMO_PASSWORD } from '../../backend/accounts';
import { Client } from '../backend/client';

forgetTries();

/**
 * The exact name keeps a short label from also matching a longer one that contains it.
 */
const button = (page: Page | Frame, name: string) => page.getByRole('button', { name, exact: true });
/** The ruler over the window of the first plan. */
const WIDTH = [9750, 8920] as const;
const UNSAVED = '该方案尚未保存，需要保存吗？';

test('who leaves while the server doesn’t answer a save needn’t wait until it is given up', async () => {
  const designer = await Designer.open('5001');
  const { page } = designer;
  await designer.type(WIDTH, 1720);
  const calls = '**/*fnn=create*';
  // Listens before the clicks that cause the request, which could otherwise be gone before anyone
  // waits for it.
  const sent = page.waitForRequest(calls);
  await page.route(calls, () => {}); // it never answers
  await button(page, '返回').click();
  await button(page, '是').click();
  await sent;
  await button(page, '停止等待').waitFor(); // after ten seconds
  await takePicture(page, 'leaving-late');
  await button(page, '停止等待').click();
  await page.getByText('方案没有保存成功！').waitFor();
  await page.unroute(calls);
  await button(page, '取消').click();
  // Giving up the wait must not count as saved: leaving once more has to ask again.
  await button(page, '返回').click();
  await page.getByText(UNSAVED).waitFor();
});

test('on a desk every way out of an unsaved drawing asks, and a reload finds it again', async () => {
  const designer = await Designer.open('5001');
  const { page } = designer;
  const question = page.getByRole('alertdialog');
  const openMenu = async (entry: string): Promise<void> => {
    await button(page, '文件').click();
    await page.getByRole('menuitem', { name: entry }).click();
  };
  const openPlan = async (name: string): Promise<void> => {
    await openMenu('打开方案');
    await page.getByRole('row').filter({ hasText: name }).first().getByRole('button', { name: '打开方案' }).click();
  };
  await designer.type(WIDTH, 1700);
  // A second page of the same context, so it can know that the plan is open in the first.
  const other = await page.context().newPage();
  await other.goto(page.url());
  await other.getByText('该方案已在另一个窗口中打开！').waitFor();
  await other.close();

  // Functions, so that each way is taken only in its turn.
  const ways = [
    () => page.evaluate(() => void (location.hash = '#/welcomePage')),
    () => button(page, '返回').click(),
    () => openMenu('新建'),
    () => openPlan('主卧'),
  ];
  for (const leave of ways) {
    await leave();
    await question.getByText(UNSAVED).waitFor();
    await takePicture(page, 'leaving');
    // Cancelling keeps the change unsaved, which the next way out needs in order to be asked
    // about. The last way leaves the list of plans open beneath the question.
    await button(page, '取消').click();
    await page.waitForTimeout(GUARD);
  }

  // The session ends, and goes on over the drawing: the list that is still open comes after all.
  await control('expire', { member: 'demo' });
  // Searching makes the open list ask the server again, now with a session that has ended.
  await button(page, '搜索').click();
  await page.getByPlaceholder('请输入账户').fill('demo');
  await page.getByPlaceholder('请输入密码').fill(DEMO_PASSWORD);
  await takePicture(page, 'leaving-sign-in');
  await button(page, '登 录').click();
  await question.waitFor({ state: 'hidden' });
  await page.keyboard.press('Escape');

  const questions: string[] = [];
  // Once there is a listener it has to answer each dialog, or the page stands still. Accepting
  // lets the reload go on.
  page.on('dialog', (dialog) => {
    questions.push(dialog.type());
    void dialog.accept();
  });
  await page.reload();
  await page.getByText('已恢复未保存的修改').waitFor();
  await takePicture(page, 'leaving-restored');
  await designer.settle();
  expect(questions).toEqual(['beforeunload']);

  // Saved on the way to another plan, which a reload then opens again.
  await openPlan('主卧');
  await button(page, '是').click();
  await page.getByText('方案保存成功！').waitFor();
  await designer.settle();
  const { id } = await lastPlan({ planname: '主卧' });
  // The answer on the way out has stored the new width under the first plan, not under the one
  // opened after it.
  expect(await lastPlan({ id: '5001' })).toMatchObject({ plan_l: 1700 });
  await page.reload();
  await button(page, '验算通过').waitFor();
  // The count is still one: after saving, this reload must not raise the browser's question again.
  expect([page.url(), questions.length]).toEqual([expect.stringContaining(`plan_id=${id}`), 1]);
});

test('a browser’s Back closes what lies over the drawing', async () => {
  const { page } = await Designer.open('5001');
  const question = page.getByRole('alertdialog');
  // Only changes the hash, so the page isn't loaded anew and the editor can still decide to stay.
  const goBack = (): Promise<void> => page.evaluate(() => void (location.hash = '#/welcomePage'));
  await button(page, '包套').click();
  await page.getByRole('button', { name: '双包占中', exact: true }).click();
  await goBack();
  await page.getByRole('dialog').waitFor({ state: 'hidden' });

  await button(page, '3D').click();
  await button(page, '浅胡桃').click();
  // A colour picked in 3D is not yet applied, so going back asks first; the dialog above closes
  // without a question.
  await goBack();
  await question.getByText('方案配色有改变，是否应用该配色？').waitFor();
  await button(page, '取消').click();
  await button(page, '浅胡桃').waitFor({ state: 'hidden' });
  // The editor has stayed, so its own address must be back in place of the one just set.
  expect(page.url()).toContain('#/home');
});

/** What is written on the drawing that is kept on the device. */
const keptNotes = (page: Page): Promise<string[]> =>
  page.evaluate(async () => {
    // Turns a database request into a promise. It settles on success only; a request that fails
    // leaves the test waiting until its time is up.
    const settled = (request: IDBRequest): Promise<any> =>
      new Promise((resolve) => (request.onsuccess = () => resolve(request.result)));
    const database = (await settled(indexedDB.open('plans'))) as IDBDatabase;
    // Looks at the first kept drawing only. With none kept, the optional access below yields an
    // empty list.
    const [plan] = await settled(database.transaction('kept').objectStore('kept').getAll());
    return ((plan?.file.resources.texts ?? []) as readonly { label: string }[]).map(({ label }) => label);
  });

test('a drawing and its half-written note outlive a page that crashes, and are opened in one window at a time', async () => {
  const designer = await Designer.open();
  const { page } = designer;
  await designer.start('平开窗');
  await designer.choose('框梃', '矩形框');
  await button(page, '备注').click();
  await designer.click([10000, 9500]);
  await page.keyboard.type('墙角有水管');
  // Typing by keyboard can't leave text half composed, as an input method does; the browser's
  // debugging protocol can.
  const method = await page.context().newCDPSession(page);
  // Start and end of the selection are equal, which puts the cursor behind the composed text.
  const compose = (text: string): Promise<unknown> =>
    method.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length });
  await compose('zhong');
  await page.keyboard.press('Escape'); // a wrong syllable
  await compose('，周三');
  // Polled, since keeping happens some time after typing. The dropped syllable must be missing,
  // while the part still being composed must be there.
  await expect.poll(() => keptNotes(page)).toEqual(['墙角有水管，周三']);
  const crash = page.waitForEvent('crash');
  // This navigation kills the page and never completes, so it isn't awaited and its error is
  // swallowed.
  void page.goto('chrome://crash').catch(() => {});
  await crash;
  const open = async (): Promise<Page> => {
    // The context survives the crash of its page, and with it what was kept on the device.
    const next = await page.context().newPage();
    await next.goto(`${siteAddress()}${EDITOR}?store_id=125#/home`);
    return next;
  };
  const next = await open();
  await next.getByText('已恢复未保存的修改').waitFor();
  await next.locator('[aria-disabled=false]', { hasText: '清空' }).waitFor();
  await next.waitForTimeout(1000);
  await takePicture(next, 'leaving-crash');
  // Restoring must not use up the kept copy: it is still there a second later.
  expect(await keptNotes(next)).toEqual(['墙角有水管，周三']);

  const other = await open();
  await button(other, '新方案').click();
  await button(other, '文件').click();
  await other.getByRole('menuitem', { name: '打开方案' }).click();
  // The first window still holds the drawing, so the entry is listed here but must be refused.
  const here = other.getByRole('row').filter({ hasText: '上次没有保存' });
  await here.getByRole('button', { name: '打开方案' }).click();
  await other.getByText('该方案已在另一个窗口中打开！').waitFor();
});

test('an address with the key of somebody else asks before it changes who is signed in', async () => {
  const { page } = await openEditor('#/welcomePage');
  await button(page, '门窗定制').waitFor();
  const { key } = await new Client(`${siteAddress()}/`).signIn('clerk');
  const address = `${siteAddress()}${EDITOR}?store_id=125&key=${key}`;
  const isSwitched = (): Promise<boolean> => page.evaluate((other) => localStorage.getItem('key') === other, key);
  // Keeping comes first: after switching, the stored key would equal the one in the address, and
  // there would be nothing to ask.
  for (const [answer, expected] of [
    ['保持当前账号', false],
    ['切换账号', true],
  ] as const) {
    await page.goto(`${address}&v=${answer}#/welcomePage`);
    await button(page, '保持当前账号').waitFor();
    await takePicture(page, 'leaving-account');
    await button(page, answer).click();
    await button(page, '门窗定制').waitFor();
    // Whatever the answer, the key must be gone from the address.
    expect([await isSwitched(), page.url().includes('key=')]).toEqual([expected, false]);
  }
});

test('in the app the back key, a reload and an ended session leave the drawing as it is', async () => {
  const { page } = await openPage('/', { width: 844, height: 390 });
  await signInPhone(page);
  await button(page, '门窗定制').click();
  // Looked up afresh at each use, so it still works after the page has been reloaded.
  const frame = page.frameLocator('iframe');
  const press = (name: string): Promise<void> => frame.getByRole('button', { name, exact: true }).click();
  const undo = frame.locator('[aria-disabled=false]', { hasText: '撤销' });
  await press('新方案');
  await press('矩形框');
  await undo.waitFor();

  await page.goBack();
  await frame.getByText(UNSAVED).waitFor();
  await takePicture(page, 'leaving-app');
  await press('取消');
  await press('文件');
  await frame.getByRole('menuitem', { name: '打开方案' }).click();
  await frame.getByRole('dialog', { name: '我的方案' }).waitFor();
  // Back takes away only the list; the drawing behind it keeps its steps.
  await page.goBack();
  await frame.getByRole('dialog', { name: '我的方案' }).waitFor({ state: 'hidden' });
  await undo.waitFor();

  // Notes that are being written are on the drawing then.
  await press('备注');
  await frame.locator('.layer').waitFor();
  // Counted from the corner of the whole page, not of the frame.
  await page.mouse.click(560, 200);
  await frame.getByRole('textbox', { name: '备注' }).fill('纱窗可拆');
  await page.goBack();
  await frame.getByRole('textbox', { name: '备注' }).waitFor({ state: 'hidden' });
  // Takes back the note, which Back has put on the drawing as a step of its own.
  await press('撤销');
  await undo.waitFor(); // the frame is still there

  page.on('dialog', (dialog) => void dialog.accept());
  await page.reload();
  await frame.getByText('已恢复未保存的修改').waitFor();
  await frame.locator('[aria-disabled=false]', { hasText: '清空' }).waitFor();

  await control('expire', { member: 'demo' });
  await frame.getByRole('button', { name: '文件', exact: true }).dispatchEvent('click'); // the question may be there
  await frame.getByRole('menuitem', { name: '打开方案' }).dispatchEvent('click');
  await page.getByRole('button', { name: '确认' }).click();
  await takePicture(page, 'leaving-ended');
  await page.getByPlaceholder('请输入密码').fill(DEMO_PASSWORD);
  await page.getByText('我已阅读并同意').click();
  await page.getByRole('button', { name: '登 录', exact: true }).click();
  // The list that was asked for before signing in must now fill, without being opened a second
  // time.
  await frame.getByRole('row').filter({ hasText: '主卧' }).first().waitFor();
  await takePicture(page, 'leaving-back');
});

test('an intention that has nothing but a photo outlives the app, and can be cleared', async () => {
  const { page } = await openPage('/', { width: 390, height: 844 });
  await signInPhone(page);
  await button(page, '门店订单').click();
  await button(page, '新增意向单').click();
  // Waits for the chooser before the click that opens it.
  const chooser = page.waitForEvent('filechooser');
  await button(page, '添加图片').click();
  await (await chooser).setFiles('backend/demo/pictures/day.jpg');
  const photo = button(page, '删除图片');
  await photo.waitFor();
  // Nothing has been submitted yet, so the photo can only come back from what the form has kept.
  await page.reload();
  await button(page, '新增意向单').click();
  await photo.waitFor();
  await takePicture(page, 'leaving-form');
  await button(page, '清除').click();
  await photo.waitFor({ state: 'detached' });
});
