/*
 * Chooses materials, divides sashes, places a photo, changes a series, prints, and sets a
 * preference, all through the designer's own menus and dialogs. `Shop` covers the way that the
 * material choosers share: click a part, follow the menu, read or change what is pressed in the
 * dialog, take it back. Most tests then undo their work, some counting the steps. Points given to
 * `Designer` are in mm on the sketch, those given to `page.mouse` are pixels of the page.
 */
import { Designer } from '@tests/fixtures/Designer';
import { GUARD } from '@tests/fixtures/pointer';
import { takePicture } from '@tests/fixtures/takePicture';
import { expect, test } from 'vitest';

/** Of frame and sash in the demo store's windows, in mm on the sketch. */
const FRAME = [9200, 9030] as const;
const SASH = [9200, 9250] as const;

/** What a designer does to one part, by its menu. */
class Shop {
  constructor(private readonly designer: Designer) {}

  /**
   * Whatever dialog is open. There must be just one at a time, so `chosen` waits until its own has
   * gone.
   */
  private get dialog() {
    return this.designer.page.getByRole('dialog');
  }

  /** Whether there is a step to take back. */
  private async isChanged(): Promise<boolean> {
    // A missing attribute gives null and counts as unchanged, just like `true`.
    const undo = this.designer.page.getByRole('button', { name: '撤销' });
    return (await undo.getAttribute('aria-disabled')) === 'false';
  }

  /**
   * Clicks the part, then one menu entry after the other, such as 玻纱 and then 内开扇. It needs a
   * dialog in which something is chosen already, else the wait at the end runs out.
   */
  private async open(part: readonly [number, number], path: readonly string[]): Promise<void> {
    const { page } = this.designer;
    await this.designer.click(part);
    for (const name of path) await page.getByRole('menuitem', { name, exact: true }).first().click();
    await this.dialog.locator('[aria-pressed=true]').first().waitFor(); // what is offered may have to be loaded
  }

  /** Names of the chosen pictures, as the dialog shows them. */
  async chosen(part: readonly [number, number], path: readonly string[]): Promise<string[]> {
    await this.open(part, path);
    const names = await this.dialog.locator('[aria-pressed=true] .name').allTextContents();
    // Escape leaves the choice as it was, so reading adds no step to undo.
    await this.designer.page.keyboard.press('Escape');
    await this.dialog.waitFor({ state: 'detached' });
    return names;
  }

  /** Takes the first picture that isn't chosen yet. */
  async change(part: readonly [number, number], path: readonly string[], all: boolean): Promise<void> {
    await this.open(part, path);
    // What isn't pressed differs from the present choice, so `chosen` must give other names
    // afterwards.
    await this.dialog.locator('[aria-pressed=false]').first().click();
    const box = this.dialog.getByRole('checkbox');
    // The box decides whether all parts get the material or just this one. It is clicked only if
    // it isn't as wanted, since it needn't start out unticked.
    if ((await box.isChecked()) !== all) await this.dialog.locator('.el-checkbox').click();
    await this.dialog.getByRole('button', { name: '确定' }).click();
    // The window changes some time after the press. Without this wait, `undo` could find nothing
    // to take back and be done too early.
    await expect.poll(() => this.isChanged()).toBe(true);
  }

  /** Takes the only step back. Buttons overlook a press that follows another one closely. */
  async undo(): Promise<void> {
    // Looks before it clicks, so a repeat doesn't go to a button that is disabled. The result says
    // whether a step is left, and the poll goes on until there is none; a press that was
    // overlooked is thus made again.
    const press = async (): Promise<boolean> => {
      if (await this.isChanged()) await this.designer.page.getByRole('button', { name: '撤销' }).click();
      return this.isChanged();
    };
    await expect.poll(press).toBe(false);
  }
}

/**
 * By material, which also names the pictures: the part to click and the way through its menu.
 */
const MATERIALS = {
  颜色: [FRAME, ['颜色']],
  五金: [SASH, ['五金']],
  玻璃: [SASH, ['玻纱', '内开扇']],
  防盗网: [SASH, ['玻纱', '防盗网扇']],
} as const;

test.each([
  ['5007', MATERIALS],
  ['5002', { 纱网: [SASH, ['玻纱', '推拉纱扇']] }],
] as const)('plan %s: materials of one part and of all, undone again', async (plan, materials) => {
  const designer = await Designer.open(plan);
  const shop = new Shop(designer);
  for (const [name, [part, path]] of Object.entries(materials)) {
    const before = await shop.chosen(part, path);
    // First for the one part, then for all. Each round is undone, so both start from the same
    // choice, and `before` holds for both.
    for (const all of [false, true]) {
      await shop.change(part, path, all);
      await takePicture(designer.page, `choose-${name}-${all ? 'all' : 'one'}`);
      expect(await shop.chosen(part, path), name).not.toEqual(before);
      await shop.undo();
    }
    expect(await shop.chosen(part, path), name).toEqual(before);
  }
  expect(designer.errors).toEqual([]);
});

test('the fills of a sash are divided, and each piece gets a glass or screen of its own', async () => {
  const designer = await Designer.open('5002');
  const { page } = designer;
  await designer.click(SASH);
  await page.getByRole('menuitem', { name: '扇中横' }).click();
  const panel = page.getByRole('dialog', { name: '横档' });
  const piece = (name: string) => panel.locator('section', { hasText: name });
  await panel.getByRole('tab', { name: 'H3' }).waitFor();
  // Makes three pieces of each fill, named after it: H3-1 to H3-3 in the glazed sash, S2-1 to S2-3
  // in the screen.
  await panel.getByRole('button', { name: '三等分' }).click();
  await page.mouse.click(340, 300); // the glazed sash; the screen stands on its right
  await piece('H3-3').locator('.el-select').click();
  await page.getByRole('option', { name: '5+12A+5' }).click();
  // 5+12A+5 has two panes, so a second layer shows at H3-3. That H3-2 has none proves that the
  // glass went to one piece alone.
  await piece('H3-3').getByText('第2层').waitFor();
  expect(await piece('H3-2').getByText('第2层').count()).toBe(0);

  await page.mouse.click(770, 350);
  await panel.getByRole('tab', { name: 'S2' }).click();
  const net = piece('S2-3').getByRole('button');
  // The label names the present screen, so it has to change once another one is taken.
  const before = await net.getAttribute('aria-label');
  await net.click();
  const chooser = page.getByRole('dialog', { name: '请选择纱网' });
  await chooser.locator('[aria-pressed=false]').first().click();
  await chooser.getByRole('button', { name: '确定' }).click();
  await expect.poll(() => net.getAttribute('aria-label')).not.toBe(before);
  await takePicture(page, 'rails-filled');
  await panel.getByRole('button', { name: '返回' }).click();
  expect(await designer.undoAll()).toBe(4);
  expect(designer.errors).toEqual([]);
});

test('who takes back more than the rails, among the sashes, sees the whole window again', async () => {
  const designer = await Designer.open('5001');
  const { page } = designer;
  // This step comes before the rails are opened. No rail is added there, so the undo in the panel
  // reaches back to the width, and the panel must close.
  await designer.type([9750, 8920], 1600); // its width
  await designer.click([9250, 10100]);
  await page.getByRole('menuitem', { name: '扇中横' }).click();
  const panel = page.getByRole('dialog', { name: '横档' });
  await panel.getByRole('tab', { name: 'H1' }).waitFor();
  // Buttons overlook a press that comes too soon after another one. The undo is pressed once, so
  // it has to wait that time out.
  await page.waitForTimeout(GUARD);
  await panel.getByRole('button', { name: '撤销' }).click();
  await panel.waitFor({ state: 'hidden' });
  expect(designer.errors).toEqual([]);
});

test('a photo is put behind the design, moved and scaled, each in one step', async () => {
  const designer = await Designer.open('5007');
  const { page } = designer;
  await page.evaluate(() => (Math.random = () => 0)); // it lands in the middle of the sketch, at 10000, 10000
  await page.getByRole('button', { name: '文件' }).click();
  await page.getByRole('menuitem', { name: '导入图片' }).click();
  await page.locator('input[type=file]').setInputFiles({
    name: 'site.svg',
    mimeType: 'image/svg+xml',
    buffer: Buffer.from(
      '<svg xmlns="http://www.w3.org/2000/svg" width="1000" height="600"><rect width="100%" height="100%" fill="#d9b98a"/></svg>',
    ),
  });
  // Where it looks out beside the window, a click gives it handles, once it has been read.
  const hold = async (): Promise<number> => {
    // Each try clicks again, as the photo may not be there yet: no menu entries means that nothing
    // was hit. Around 10000, 10000 the photo reaches from 9500 to 10500 across and from 9700 to
    // 10300 down, so this point lies within it.
    await designer.click([10420, 10150]);
    return page.getByRole('menuitem').count();
  };
  await expect.poll(hold).toBeGreaterThan(0);
  // Taken by its middle, the photo moves by -300 and -200, so its middle is now at 9700, 9800.
  await designer.drag([
    [10000, 10000],
    [9700, 9800],
  ]);
  // The corner is now at 9700 + 500 = 10200 and 9800 + 300 = 10100, half the photo's 1000 by 600
  // from its middle. Pulling it outwards scales the photo.
  await designer.drag([
    [10200, 10100],
    [10450, 10250],
  ]);
  await takePicture(page, 'photo-scaled');
  // One step each for the import, the move and the scaling, however many pointer moves a drag
  // consists of.
  expect(await designer.undoAll()).toBe(3);
  expect(designer.errors).toEqual([]);
});

test('the catalog goes along with a window that changes its series, and else stays', async () => {
  const designer = await Designer.open('5001');
  const { errors, page } = designer;
  const catalog = page.getByRole('button', { name: '系列' });
  const series = (): Promise<string | null> => catalog.locator('strong').textContent();
  // Cancelling comes first and must leave all as it was, so the second round starts from the same
  // window.
  for (const [answer, name] of [
    ['取消', 'LA70 平开系列'],
    ['确定', 'LT120 推拉系列'],
  ] as const) {
    await designer.click(FRAME);
    await page.getByRole('menuitem', { name: '切换', exact: true }).click();
    await page.getByRole('treeitem', { name: 'LT120' }).click();
    await page.getByRole('treeitem', { name: '推拉窗' }).click();
    await page.getByRole('button', { name: '切换', exact: true }).click();
    await page.getByText('相关扇会被删除').waitFor();
    await page.getByRole('button', { name: answer, exact: true }).click();
    // The name is read once below, without a poll, so the page has to come to rest first.
    await designer.settle();
    expect(await series()).toBe(name);
  }
  // One undo brings back the window's series, and the catalog has to follow it.
  await page.getByRole('button', { name: '撤销' }).click();
  await expect.poll(series).toBe('LA70 平开系列');
  expect(errors).toEqual([]);
});

test('plans are printed, and preferences are kept', async () => {
  const { errors, page } = await Designer.open('5001');
  await page.getByRole('button', { name: '打印' }).click();
  await page.getByRole('menuitem', { name: '报价单' }).click();
  // The form is shown in a frame of its own, where locators of the page don't reach.
  const form = page.frameLocator('.print-viewer iframe');
  await form.getByText('主卧平开窗').first().waitFor();
  await page.getByRole('button', { name: '← 返回' }).click();

  const openSettings = async (): Promise<void> => {
    await page.getByRole('button', { name: '文件' }).click();
    await page.getByRole('menuitem', { name: '设置' }).click();
  };
  await openSettings();
  await page.getByText('五金标尺全部显示').click();
  // The reload drops what the page had in memory, so the setting can come back only from where it
  // was stored.
  await page.reload();
  await page.getByRole('button', { name: '验算通过' }).waitFor();
  // The button may be there while the loading screen still covers the page and would catch the
  // clicks.
  await page.waitForFunction(() => !document.querySelector('.page-loading'));
  await openSettings();
  expect(await page.getByRole('radio', { name: '五金标尺全部显示' }).isChecked()).toBe(true);
  expect(errors).toEqual([]);
});
