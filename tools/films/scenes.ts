import type { Recorder } from './Recorder';

export interface Scene {
  /** Where the user signs in. */
  readonly page: string;
  /** Size of the window, and of the film. */
  readonly view: readonly [width: number, height: number];
  readonly size: readonly [width: number, height: number];
  readonly play: (film: Recorder) => Promise<void>;
}

const EDITOR = { page: 'static/edit/index.html', view: [1280, 720], size: [960, 540] } as const;

const button = ({ page }: Recorder, name: string) => page.getByRole('button', { name }).first();

/** The editor has done what it was told to. */
async function settle({ page }: Recorder): Promise<void> {
  await page.waitForTimeout(500);
  await page.waitForFunction(() => !document.querySelector('.page-loading'));
  await page.waitForTimeout(1000);
}

/** By the id of the film. */
export const SCENES: Readonly<Record<string, Scene>> = {
  1: {
    ...EDITOR,
    play: async (film) => {
      await film.say('登录后，点击“门窗定制”');
      await film.open(button(film, '门窗定制'));
      const tab = film.page.getByText('窗型', { exact: true });
      await tab.waitFor();
      await film.say('左边选系列和产品，“窗型”里挑样窗');
      await film.press(tab);
      await film.page.waitForTimeout(1000);
      await film.press(button(film, '使用'));
      await settle(film);
      await film.say('样窗已放入画布，可以继续修改');
      await film.say('点击“数据验证”，检查能否制作并计算价格');
      await film.press(button(film, '数据验证'));
      await settle(film);
      await film.say('点击“保存”，填写名称和顾客');
      await film.press(button(film, '保存'));
      const dialog = film.page.getByRole('dialog');
      const [name, customer, phone, , address] = await dialog.getByRole('textbox').all();
      await film.type(name!, '客厅窗');
      await film.type(customer!, '周雅琴');
      await film.type(phone!, '13000000101');
      await film.type(address!, '滨湖路10号');
      await film.press(dialog.getByRole('button', { name: '保存', exact: true }).last());
      await settle(film);
      await film.say('方案已保存在门店，可随时打开');
    },
  },
  2: {
    ...EDITOR,
    play: async (film) => {
      await film.say('点击“网络方案”，查看门店的全部方案');
      await film.press(button(film, '网络方案'));
      const open = button(film, '打开方案');
      await open.waitFor();
      await film.say('可按名称、顾客和日期搜索');
      await film.open(open);
      await film.page.locator('canvas').first().waitFor();
      await film.page.waitForTimeout(2500);
      await film.say('方案在设计窗口中打开，可以继续修改');
    },
  },
  3: {
    page: '',
    view: [390, 693],
    size: [540, 960],
    play: async (film) => {
      const tab = (name: string) => film.page.getByRole('tab', { name });
      await film.say('点击“门店订单”');
      await film.press(film.page.getByText('门店订单', { exact: true }));
      await film.page.waitForTimeout(1200);
      await film.say('按状态查看，数字是订单数');
      await film.press(tab('意向单'));
      await film.page.waitForTimeout(1000);
      await film.say('点击“提交”，进入量尺');
      await film.press(button(film, '提交'));
      await film.page.waitForTimeout(800);
      await film.press(film.page.getByRole('button', { name: /^(确定|确认)$/ }).last());
      await film.page.waitForTimeout(1500);
      await film.press(tab('未量尺'));
      await film.say('订单已转到“未量尺”');
    },
  },
  4: {
    ...EDITOR,
    play: async (film) => {
      await film.say('打开已经验算的方案');
      await film.press(button(film, '网络方案'));
      const row = film.page.getByRole('row', { name: '主卧平开窗' });
      await film.open(row.getByRole('button', { name: '打开方案' }));
      await film.page.locator('canvas').first().waitFor();
      await film.page.waitForTimeout(2500);
      await film.say('点击“下单”，核对顾客和地址');
      await film.press(button(film, '下单'));
      await film.page.waitForTimeout(1500);
      await film.press(button(film, '确定下单'));
      await film.page.waitForTimeout(2500);
      await film.say('订单已生成，可在手机上继续跟进');
    },
  },
};
