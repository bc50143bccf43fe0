import { expect, test, vi } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import type { NoticeRow } from '@edit/controllers/panels/NoticeLogic';
import { EventBus } from '@edit/framework/messages/EventBus';
import type { Panels } from '@edit/framework/registries/Panels';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { ReferViews } from '@edit/framework/registries/ReferViews';
import PopView from '@edit/kit/PopView.vue';
import { closeModal } from '@edit/kit/useModal';
import PageLoading from '@edit/shell/PageLoading.vue';
import CVAlertView from '@edit/shell/panels/CVAlertView.vue';
import CVPromptView from '@edit/shell/panels/CVPromptView.vue';
import CVTextInput from '@edit/shell/panels/CVTextInput.vue';
import LoadingView from '@edit/shell/panels/LoadingView.vue';
import NetStatusPanel from '@edit/shell/panels/NetStatusPanel.vue';
import NoticeQueue from '@edit/shell/panels/NoticeQueue.vue';
import PreviewImage from '@edit/shell/panels/PreviewImage.vue';
import ShortcutItem from '@edit/shell/panels/ShortcutItem.vue';
import ToolBar from '@edit/shell/panels/ToolBar.vue';
import { pressDrawing } from '@tests/fixtures/pressDrawing';
import { closePage, showPage, showPanel } from '@tests/fixtures/showPanel';
import { h, ref } from 'vue';

const button = (name: string) => page.getByRole('button', { name, exact: true });

test('an alert calls back, and one that its callback shows stays', async () => {
  const panel = showPanel<Panels['cvalert']>(CVAlertView);
  const calls: unknown[][] = [];
  const callback = (...values: unknown[]): void => {
    calls.push(values);
    if (calls.length < 2) panel.setContent({ title: '提示', msg: '保存成功', buttons: [] });
  };
  const buttons = [
    { label: '取消', callback, data: 0 },
    { label: '确定', callback: null },
  ];
  panel.setContent({ title: '提示', msg: '当前设计未保存，是否继续退出？', buttons });
  await expect.element(button('确定')).toHaveFocus(); // the filled one does what is asked, wherever it was named
  await commands.takePicture('body', 'panel-alert');
  await userEvent.keyboard('{Escape}'); // is no answer to a question
  await button('取消').click();
  await expect.element(page.getByText('保存成功')).toBeVisible();
  await userEvent.keyboard('{Escape}');
  await expect.element(page.getByRole('alertdialog')).not.toBeInTheDocument();
  expect(calls).toEqual([[0]]);
});

test('the pad leaves in sight each size that it asks for', async () => {
  const panel = showPanel<Panels['input']>(CVTextInput);
  const sizes: (number | null)[] = [];
  const ask = (x: number, go = (): void => {}): void => {
    const answer = (size: number | null): void => {
      sizes.push(size);
      go();
    };
    panel.setNumber('1500', answer, { x, y: window.innerHeight - 90 });
  };
  const isAside = (): boolean => button('确定').element().getBoundingClientRect().right < window.innerWidth / 2;
  ask(90, () => ask(window.innerWidth - 90)); // it goes on with the next
  await expect.element(button('1')).toBeVisible();
  expect(isAside()).toBe(false);
  await button('确定').click();
  await expect.poll(isAside).toBe(true);
  for (const key of ['1', '9', '1', '确定']) await button(key).click();
  expect(sizes).toEqual([1500, 191]);
  ask(90);
  await expect.element(button('1')).toBeVisible();
  (document.activeElement as HTMLElement).blur(); // a press beside it does so
  await userEvent.keyboard('13{Tab}5{Enter}'); // the keyboard stays in the pad
  expect(sizes).toEqual([1500, 191, 135]);
});

test('a message waits until the question before it is answered', async () => {
  const panel = showPanel<Panels['cvalert']>(CVAlertView);
  const answers: string[] = [];
  const buttons = ['覆盖', '保留'].map((label) => ({ label, callback: () => void answers.push(label) }));
  panel.setContent({ title: '报价', msg: '是否覆盖已有报价？', buttons });
  for (const msg of ['材料加载失败', '网络不可用']) panel.setContent({ title: '提示', msg, buttons: [] });
  await button('保留').click();
  await expect.element(page.getByText('网络不可用')).toBeVisible();
  await button('确定').click();
  await expect.element(page.getByRole('alertdialog')).not.toBeInTheDocument();
  expect(answers).toEqual(['保留']);
});

test('notices are listed, and come back when there are new ones', async () => {
  const panel = showPanel<Panels['notice']>(NoticeQueue);
  const row = (type: NoticeRow['type'], label: string, message: string): NoticeRow => ({
    sort: 1,
    type,
    color: '',
    label,
    originate: '方案验证',
    bale: '名称：平开扇，模块编号：S1',
    message,
  });
  const rows = [
    row('error', '×', '扇宽超过1000'),
    row('warning', '!', '玻璃面积超过 2.5 平方'),
    row('notice', '√', '五金已更新'),
  ];
  panel.setData(rows);
  await expect.element(button('验证提示(3)')).toBeVisible();
  await commands.takePicture('body', 'panel-notices');
  await button('验证提示(3)').click();
  await expect.element(page.getByText('五金已更新')).not.toBeInTheDocument();
  panel.setData(rows.slice(1));
  await expect.element(page.getByText('五金已更新')).toBeVisible();
  pressDrawing();
  await expect.element(page.getByText('五金已更新')).not.toBeInTheDocument();
  panel.reset();
  await expect.element(button('验证提示(0)')).toBeVisible();
  expect(panel.currentState).toBe('packup');
});

test('the context menu calls its model, lists open above it', async () => {
  const panel = showPanel<Panels['shortcut']>(ShortcutItem);
  const onClick = vi.fn();
  const children = [{ name: '左开', selected: true }, { name: '右开' }];
  const menu = [{ name: '扇中横' }, { name: '开向', sub: { show: false, children } }, { name: '删除' }];
  panel.setData({ menu, onClick });
  EventBus.emit('shortcut', { x: 100, y: 100 });
  expect([panel.x, panel.y]).toEqual([120, 80]);
  const item = (name: string) => page.getByRole('menuitem', { name });
  await item('开向').hover();
  await expect.element(item('右开')).toBeVisible();
  await commands.takePicture('body', 'panel-shortcut');
  expect(panel.width).toBeGreaterThan(150);
  await item('开向').click();
  await item('右开').click();
  await expect.element(page.getByText('扇中横')).not.toBeInTheDocument();
  expect(onClick.mock.calls).toEqual([['右开', children[1], menu[1]]]);
});

test('lists of the context menu open by finger and by keyboard, one at a time', async () => {
  const panel = showPanel<Panels['shortcut']>(ShortcutItem);
  const listOf = (...names: string[]) => ({ show: false, children: names.map((name) => ({ name })) });
  const menu = [
    { name: '开向', sub: listOf('左开', '右开') },
    { name: '对齐', sub: listOf('上对齐') },
  ];
  panel.setData({ menu, onClick: vi.fn() });
  panel.setVisible(true);
  const item = (name: string) => page.getByRole('menuitem', { name, exact: true });
  await expect.element(item('开向')).toBeVisible();
  await new Promise((resolve) => setTimeout(resolve, 250)); // it has arrived
  const { left, top } = item('开向').element().getBoundingClientRect();
  await commands.touch('body', [[left + 10, top + 10]]);
  await expect.element(item('右开')).toBeVisible();
  (item('对齐').element() as HTMLElement).focus();
  await userEvent.keyboard('{Enter}');
  await expect.element(item('上对齐')).toBeVisible();
  await expect.element(item('右开')).not.toBeInTheDocument();
});

test.each([
  [undefined, 400],
  [360, 360],
  ['80vmin', 640],
  ['50%', 640],
  ['3.3rem', 469],
])('a dialog %s wide', async (width, pixels) => {
  showPanel(PopView, { title: '保存方案', width });
  const box = page.getByRole('dialog').element().getBoundingClientRect();
  expect(Math.round(box.width)).toBe(pixels);
});

test('short words while something goes on', async () => {
  const loading = showPanel<Panels['loading']>(LoadingView);
  loading.setContent('加载品牌数据...');
  loading.setVisible(true);
  await expect.element(page.getByText('加载品牌数据', { exact: true })).toBeVisible();
  await commands.takePicture('body', 'panel-loading');
  closePage();

  const prompt = showPanel<Panels['prompt']>(CVPromptView);
  prompt.setContent('<b>方案</b>保存成功');
  await expect.element(page.getByText('<b>方案</b>保存成功')).toBeVisible();
  await expect.element(page.getByRole('status')).not.toBeInTheDocument();
});

test('a size is corrected from its end, or pasted', async () => {
  const panel = showPanel<Panels['input']>(CVTextInput);
  const sizes: (number | null)[] = [];
  const ask = (): void => panel.setNumber('1375', (size) => void sizes.push(size));
  for (const keys of ['{Backspace}{Backspace}{Backspace}600', '{Backspace}900']) {
    ask();
    await expect.element(button('1')).toBeVisible();
    await userEvent.keyboard(`${keys}{Enter}`);
  }
  for (const text of ['1,480 mm', '1200\t1500']) {
    ask();
    await expect.element(button('1')).toBeVisible();
    const clipboardData = new DataTransfer();
    clipboardData.setData('text', text);
    document.activeElement!.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true }));
    await userEvent.keyboard('{Enter}');
  }
  expect(sizes).toEqual([1600, 900, 1480, 1375]);
  ask();
  await userEvent.keyboard('1400');
  await new Promise((resolve) => setTimeout(resolve, 1250)); // before, a press still belongs to the size
  document.querySelector<HTMLElement>('.veil')!.dispatchEvent(new PointerEvent('pointerdown'));
  document.querySelector<HTMLElement>('.veil')!.click(); // on to the next size
  expect(sizes.at(-1)).toBe(null);
  await expect.element(page.getByText('“1400”没有确定，尺寸未修改！')).toBeVisible();
  ask();
  await expect.element(button('1')).toBeVisible();
  await userEvent.keyboard('+100');
  await expect.element(page.getByText('原尺寸已清除，请输入完整算式')).toBeVisible();
});

test('nothing is pressed through the veil by a key', async () => {
  const pressed = vi.fn();
  const isVeiled = ref(true);
  showPage(() => [
    h('button', { onClick: pressed }, '复制子订单'),
    isVeiled.value ? h(PageLoading, { veiled: true }, () => h('button', '停止等待')) : null,
  ]);
  const copy = button('复制子订单').element() as HTMLElement;
  copy.focus();
  await userEvent.keyboard('{Enter} ');
  expect(pressed).not.toHaveBeenCalled();
  isVeiled.value = false;
  await expect.element(page.getByRole('status')).not.toBeInTheDocument();
  await userEvent.keyboard('{Enter}');
  expect(pressed).toHaveBeenCalledOnce();
  isVeiled.value = true;
  await expect.element(page.getByRole('status')).toBeVisible();
  await userEvent.keyboard('{Tab}');
  expect(document.activeElement!.textContent).toBe('停止等待');
});

test('a message has its whole time, whatever was said before, and a long one as long as it takes to read', async () => {
  const prompt = showPanel<Panels['prompt']>(CVPromptView);
  prompt.setContent('订单 D270103001 已下单，不能修改。本地的修改已成为独立的方案，请另行保存！');
  await new Promise((resolve) => setTimeout(resolve, 4000));
  await expect.element(page.getByText('请另行保存')).toBeVisible();
  prompt.setContent('方案保存成功');
  await new Promise((resolve) => setTimeout(resolve, 1200));
  prompt.setContent('模型发布成功');
  await new Promise((resolve) => setTimeout(resolve, 1400));
  await expect.element(page.getByText('模型发布成功')).toBeVisible();
  await expect.element(page.getByRole('status')).not.toBeInTheDocument();
});

test.each([
  [0, 2],
  [299, 5],
  [300, 4],
  [999, 4],
  [1000, 2],
])('after %i ms the network shows %i bars', async (time, bars) => {
  const panel = showPanel<Panels['netStatus']>(NetStatusPanel);
  expect(document.querySelector('svg')).toBeNull();
  panel.update(time, '#00CC00');
  await expect.element(page.getByText(String(time))).toBeVisible();
  expect(document.querySelectorAll('rect:not([fill="#c8cfd9"])')).toHaveLength(bars);
});

test('a picture is shown until it is closed', async () => {
  const panel = showPanel<Panels['previewImage']>(PreviewImage);
  panel.showImage('');
  await expect.element(button('关闭')).toBeVisible();
  expect(document.querySelector('img')).toBeNull();
  await button('关闭').click();
  await expect.element(button('关闭')).not.toBeInTheDocument();
});

test('the phone’s back key closes the list of a tool', async () => {
  ReferLogics.instance = { design: { displayView() {} }, order: {} } as unknown as ReferLogics;
  ReferViews.instance = {} as ReferViews;
  showPanel<Panels['toolBar']>(ToolBar);
  await button('文件').click();
  await expect.element(page.getByRole('menu')).toBeVisible();
  expect(closeModal()).toBe(true);
  await expect.element(page.getByRole('menu')).not.toBeInTheDocument();
  expect(closeModal()).toBe(false);
});

test.each([0, 500])(
  'what is chosen %i ms after a list has opened gives the keyboard back to its tool',
  async (wait) => {
    const saveAs = vi.fn();
    ReferLogics.instance = { design: { displayView() {} }, order: {}, project: { saveAs } } as unknown as ReferLogics;
    ReferViews.instance = {} as ReferViews;
    showPanel<Panels['toolBar']>(ToolBar);
    await button('文件').click();
    await new Promise((resolve) => setTimeout(resolve, wait)); // from then on, any click closes the list first
    await page.getByRole('menuitem', { name: '复制方案' }).click();
    expect(saveAs).toHaveBeenCalledOnce();
    await expect.element(button('文件')).toHaveFocus();
    await expect.element(page.getByRole('menu')).not.toBeInTheDocument();
  },
);
