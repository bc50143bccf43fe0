/*
 * Saves a set of windows, puts them into one order and checks that phone, printer sheets, editor,
 * link and factory show the same sizes, areas, counts and prices for them. The setup runs once and
 * leaves its results in shared variables. From these the tests build the texts they expect, and
 * then poll the screens until each text is found. The last test moves the shared order on to
 * further states, so the tests that read it as it was placed come before it.
 */
import type { Page } from 'playwright';
import { beforeAll, expect, test } from 'vitest';
import { openPage } from '@tests/fixtures/openPage';
import { openEditor, signInOwner } from '@tests/fixtures/owner';
import { signInPhone } from '@tests/fixtures/signInPhone';
import { siteAddress } from '@tests/fixtures/site';
import { IN_PROJECT, saveWindows, type SoldWindow } from '@tests/fixtures/soldWindows';
import { takePicture } from '@tests/fixtures/takePicture';
import { type Client, type Fields, packModel } from '../backend/client';

/** A window in its order. */
interface Line extends SoldWindow {
  /**
   * Comes from the goods of the placed order, not from the saved window; the setup joins the two.
   */
  readonly goods_sn: string;
  /** Where a customer sees it. */
  readonly vr: string;
}

/**
 * Set once by the setup. Both the calls and the addresses of the sheets need its session, so
 * neither works before that.
 */
let owner: Client;
/** A dozen windows in one order. */
let lines: readonly Line[];
let order: { readonly id: string; readonly sn: string };

/**
 * Any code but 200 throws with the name of the call and the reply, so a failed step of the setup
 * is reported where it happens and not later as a missing text.
 */
async function call(name: string, fields: Fields): Promise<any> {
  const { code, datas } = await owner.call(name, fields);
  if (code !== 200) throw new Error(`${name}: ${JSON.stringify(datas)}`);
  return datas;
}

beforeAll(async () => {
  owner = await signInOwner();
  const windows = await saveWindows(`${siteAddress()}/`);
  for (const { id, name } of windows)
    await call('platform model_zone/doorwin_save', { ...packModel('glTF'), planid: id, model_name: name });
  // Joined with commas, as in "7,8", so that a single call places one order for all windows.
  const ids = windows.map(({ id }) => id).join();
  await call('platform orders/batchOrder', { id: ids, buyer_name: '林晓', order_type: 21 });
  // Takes the first order listed for this buyer, so no other order under the same name may stand
  // before it.
  const [placed] = (await call('platform orders/list', { buyer_name: '林晓' })).list;
  order = { id: placed.order_id, sn: placed.order_sn };
  // Windows and goods are paired by position: the goods must come in the sequence of the ids
  // above. Where both have a field of the same name, the one from the order wins.
  lines = windows.map((window, i) => ({ ...window, ...placed.extend_order_goods[i] }));
}, 180_000);

const UPRIGHT = { width: 390, height: 844 };
const SIDE = { width: 844, height: 390 };

/**
 * Signs in upright whatever size is asked for, and turns the screen only once the start page is
 * there.
 */
async function openPhone(route: string, size = UPRIGHT): Promise<Page> {
  const { page } = await openPage('/', UPRIGHT);
  await signInPhone(page);
  await page.getByRole('button', { name: '门窗定制' }).waitFor();
  await page.setViewportSize(size);
  // Changing just the hash keeps the loaded page and its session; the size is already set, so the
  // screen is laid out in it from the start.
  await page.evaluate((hash) => (location.hash = hash), `#/pages/${route}`);
  return page;
}

/**
 * The path must bring its own "?", since the key is appended with "&".
 */
const openSheet = async (path: string): Promise<Page> => (await openPage(`/${path}&getkey=${owner.key}`)).page;

const yuan = (amount: number): string => amount.toFixed(2);
/**
 * Groups thousands, unlike the plain amount: 5752.2 becomes ￥5,752.20 here and 5752.20 there.
 */
const paper = (amount: number): string => `￥${amount.toLocaleString('zh-CN', { minimumFractionDigits: 2 })}`;
const priceOfAll = ({ count, price }: SoldWindow): number => count * price;
/**
 * Rounding to four places removes the noise of binary fractions: 0.1 + 0.2 gives 0.3 and not
 * 0.30000000000000004. As a number it also loses trailing zeros. No windows give 0.
 */
const sumOf = (windows: readonly SoldWindow[], valueOf: (window: SoldWindow) => number): number =>
  Number(windows.reduce((sum, window) => sum + valueOf(window), 0).toFixed(4));

/** "1200x1500x0（高×宽×厚）" */
const lyingDown = ({ height, wall, width }: SoldWindow): string => `${height}x${width}x${wall}（高×宽×厚）`;
/** "3樘/1.8平方/5752.20元" */
const onCard = (window: SoldWindow): string => `${window.count}樘/${window.acreage}平方/${yuan(priceOfAll(window))}元`;
/**
 * The area counts each window as often as it is ordered: 3 of 1.8 and 1 of 1.2 make 6.60m². A
 * function, because the lines are still unset when the module loads.
 */
const onOrder = (): string =>
  `${sumOf(lines, ({ acreage, count }) => acreage * count).toFixed(2)}m²/￥${yuan(sumOf(lines, priceOfAll))}`;

/** What stands together in one place of a screen, without blanks. */
type Together = readonly (string | number)[];

/** Waits until a screen says all of it. @param places that each show one of them */
async function expectTexts(page: Page, places: string, wanted: readonly Together[]): Promise<void> {
  // Names each group that no single place shows in full, next to the text that has at least its
  // first part, so that a failure tells what stood there instead.
  const missing = async (): Promise<string[]> => {
    // Blanks and zero-width spaces are taken out of the screen's texts only, so a wanted part must
    // not contain any.
    const texts = (await page.locator(places).allTextContents()).map((text) => text.replace(/[\s\u200b]/g, ''));
    return wanted
      .filter((parts) => !texts.some((text) => parts.every((part) => text.includes(String(part)))))
      .map((parts) => `${parts.join(' ')} | ${texts.find((text) => text.includes(String(parts[0])))}`);
  };
  await expect.poll(missing).toEqual([]);
}

test('plans: cards, their project, and the sheets of the printer', async () => {
  const project = lines.slice(0, IN_PROJECT);
  // Here the area is not multiplied by the count: 3 of 1.8 and 1 of 1.2 give 4樘/3平方, where the
  // order would say 6.60m².
  const [count, acreage] = (['count', 'acreage'] as const).map((key) => sumOf(project, (window) => window[key]));
  const whole = ['A窗', `${count}樘/${acreage}平方/${yuan(sumOf(project, priceOfAll))}元`];

  const cards = await openPhone('servePlanKX/servePlanKX');
  await expectTexts(cards, 'article', [whole, ...lines.slice(IN_PROJECT).map((line) => [line.name, onCard(line)])]);
  await takePicture(cards, 'figures-plans');
  // The plans are part of an order by now, so deleting their card has to be refused.
  await cards.locator('article', { hasText: whole[1] }).getByRole('button', { name: '删除' }).click();
  await cards.getByText('正在使用该方案，不能删除').waitFor();
  const rows = await openPhone('servePlan/servePlan', SIDE);
  await expectTexts(rows, 'article', lines.slice(-9).map(({ height, name, width }) => [name, `${width}x${height}`])); // prettier-ignore
  const detail = await openPhone(`orderDetailKX/baseDetailKX?type=plan&id=${project[1]!.id}`);
  await expectTexts(detail, 'section, article', [whole, ...project.map((line) => [line.name, onCard(line)])]);
  await takePicture(detail, 'figures-project');

  const [, second] = lines as [Line, Line];
  // Unit price, count and total follow each other without blanks: 3 at 1917.4 read
  // ￥1,917.40×3￥5,752.20.
  const sheet = await openSheet(`handle/print/BJD-${second.id}-plan?`);
  await expectTexts(sheet, 'section', [
    [second.name, `${paper(second.price)}×${second.count}${paper(priceOfAll(second))}`],
  ]);
});

/** The phone's and the printer's views of an order. @param isFactory the factory's own */
async function expectOrder(id: string, sn: string, isFactory: boolean): Promise<void> {
  // Puts the number of each item first, counted from one with two digits: the first line ends in
  // -01, the twelfth in -12.
  const named = (valuesOf: (line: Line) => Together): Together[] =>
    lines.map((line, i) => [`${sn}-${String(i + 1).padStart(2, '0')}`, ...valuesOf(line)]);

  const upright = await openPhone(
    `orderDetailKX/baseDetailKX?type=${isFactory ? 'order_factory' : 'order_center'}&id=${id}`,
  );
  await expectTexts(
    upright,
    'article',
    named((line) => [`${line.width}*${line.height}*${line.wall}`, onCard(line)]),
  );
  // Lying down, the same window is written with its height first, whereas the upright view starts
  // with the width.
  const side = await openPhone(`orderDetail/orderDetail?id=${id}${isFactory ? '&from=工厂订单' : ''}`, SIDE);
  await expectTexts(side, 'section, article', [
    [sn, onOrder()],
    ...named((line) => [
      lyingDown(line),
      `面积(m²)：${line.acreage}`,
      `销售价格：${yuan(priceOfAll(line))}`,
      `数量：${line.count}`,
    ]),
  ]);

  const prices = await openSheet(`handle/print/BJD-${id}?`);
  await expectTexts(prices, 'section', lines.map((line) => [line.name, `${line.count}樘`, `${line.width}×${line.height}mm`, paper(priceOfAll(line))])); // prettier-ignore
  await expectTexts(prices, 'footer', [[`合计${paper(sumOf(lines, priceOfAll))}`]]);
  const work = await openSheet(`demo/reportJsp/showReport.jsp?rpx=xld.rpx&ids=&id=${id}`);
  await expectTexts(work, 'section', lines.map((line) => [line.name, `${line.count}樘`, `${line.width}×${line.height}mm`])); // prettier-ignore
  await takePicture(work, `figures-work-${isFactory}`);
}

test('the order: phone, printer, editor and the customer’s link', async () => {
  await expectOrder(order.id, order.sn, false);
  const detail = await openPhone(`orderDetailKX/orderDetailKX?id=${order.id}`);
  await expectTexts(detail, 'section, article', [
    [order.sn, onOrder()],
    ...lines.map((line) => [line.goods_sn, `X${line.count}￥${yuan(priceOfAll(line))}`, lyingDown(line)]),
  ]);
  await takePicture(detail, 'figures-order');

  for (const { acreage, count, height, vr, width } of lines) {
    // The id of the model is what follows the last dash of the link's parameter: "a-b-42" gives
    // 42.
    const yun3d_id = new URL(vr).searchParams.get('u')!.split('-').at(-1)!;
    const { plan } = await call('platform modelshow/modelDetailById', { yun3d_id });
    // Matching against a list of one also demands that the plan holds exactly one window.
    expect(plan.windoor).toMatchObject([{ plan_l: width, plan_h: height, acreage, setnum: count }]);
  }

  const [, second] = lines as [Line, Line];
  const { page } = await openEditor(`&plan_id=${second.id}#/home`);
  await expectTexts(page, 'aside li', lines.map((line) => [line.goods_sn, `X${line.count}/${line.acreage}(㎡)`])); // prettier-ignore
  await page.getByRole('complementary', { name: '订单' }).getByRole('button', { name: '编辑' }).click();
  const total = yuan(sumOf(lines, priceOfAll));
  // The unit price stands as it is and only the product has two decimals, as in 1917.4×3=5752.20.
  await expectTexts(page, '[role=dialog]', [[`总金额：${total}`, second.goods_sn, `${second.price}×${second.count}=${yuan(priceOfAll(second))}`, `${second.width}x${second.height}|${second.acreage}`]]); // prettier-ignore
  await takePicture(page, 'figures-edit');
  // Leaves the dialog without confirming, so the order still has its figures for the checks below.
  await page.getByRole('button', { name: '取消' }).click();
  await page.getByRole('button', { name: '料单报价' }).click();
  await page.getByRole('menuitem', { name: '快速报价' }).click();
  await expectTexts(page, '[role=dialog]', [[`结算金额：￥${yuan(second.price)}`, `总结算金额：￥${yuan(priceOfAll(second))}`]]); // prettier-ignore
  await takePicture(page, 'figures-price');
  await page.getByRole('button', { name: '确认' }).click();
  await page.getByRole('button', { name: '文件' }).click();
  await page.getByRole('menuitem', { name: '打开订单' }).click();
  await expectTexts(page, '[role=rowgroup]', [[order.sn, ...lines.map((line) => `X${line.count}￥${yuan(priceOfAll(line))}`), `￥${total}`]]); // prettier-ignore
}, 120_000);

test('the same order at the factory', async () => {
  // One state after the other, each awaited before the next is set.
  for (const staten of [2, 3, 4]) await call('platform orders/upedit', { editid: order.id, staten });
  // The factory's list gives the order an id and a number to be used from here on, in place of
  // those from the setup.
  const [made] = (await call('erp orders/list', { buyer_name: '林晓' })).list;
  await expectOrder(made.order_id, made.order_sn, true);
}, 60_000);
