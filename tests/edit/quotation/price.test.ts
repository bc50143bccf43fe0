import { describe, expect, test, vi } from 'vitest';
import { QuotationPriceData } from '@edit/catalog/quotation/QuotationPriceData';
import { ValidateStateConsts } from '@edit/codes/ValidateStateConsts';
import type { PartFanData } from '@edit/document/leaves/PartFanData';
import { PriceData } from '@edit/document/plan/PriceData';
import { PriceItemData } from '@edit/document/plan/PriceItemData';
import type { ProjectData } from '@edit/document/plan/ProjectData';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { ProjectExportBudgetCommand } from '@edit/quotation/budget/ProjectExportBudgetCommand';
import { PriceSumUtil } from '@edit/quotation/price/PriceSumUtil';
import { ProjectExportPriceCommand } from '@edit/quotation/price/ProjectExportPriceCommand';
import { addFormulas } from './addFormulas';
import { openDesign, partOf } from './demoWindow';
import { until } from '@tests/fixtures/until';

/** The priced window. In the ERP mode prices are the store's, on the platform it adds its own mark-up. */
function priced(runMode = 'erp', dealer: object = {}) {
  const session = openDesign(undefined, { runMode });
  Object.assign(session.config.dealer.data!, dealer);
  addFormulas(session.plan);
  new ProjectExportPriceCommand(session.plan).execute();
  return { ...session, price: session.logics.price };
}
const rows = (sheet: PriceData | null): unknown[][] =>
  sheet!.itemsInView.map(({ bale, label, hasUnivalent, univalent, hasCount, count, price, amount }) => [
    bale,
    label,
    hasUnivalent ? univalent : null,
    hasCount ? count : null,
    price,
    ...(amount === price ? [] : [amount]),
  ]);
const totals = ({ price }: ProjectData): number[] => [price!.price, price!.amount];

const own = (values: object): PriceItemData =>
  new PriceItemData({ isCustom: true, isSale: true, type: 2, label: '安装', hostBale: 'K1', ...values });
const WINDOW = [
  ['K1', '门窗基价', 740, 1.8, 1332],
  ['G1', '玻璃', 120, 0.5862, 70.34],
  ['L2', '开启扇', 260, 1, 260],
  ['H1', '玻璃', 120, 0.7838, 94.06],
  ['H1', '五金', 161, 1, 161],
];

test('a window costs what was worked out by hand', () => {
  const { plan } = priced();
  expect(rows(plan.price)).toEqual(WINDOW);
  const { needPrice, totalPrice, coords } = plan;
  expect([...totals(plan), plan.price!.cost]).toEqual([1917.4, 1917.4, 1917.4]);
  expect([totalPrice, needPrice, coords, plan.priceForStore]).toEqual([1917.4, false, 'flash', null]);
});

test('on the platform the customer pays the store’s mark-up, the store its own discount', () => {
  const { plan } = priced('cvn', { storeID: '126', discount: '0.8', magnification: '1.2' });
  expect(rows(plan.price)).toEqual([
    ['K1', '门窗基价', 888, 1.8, 1598.4],
    ['G1', '玻璃', 144, 0.5862, 84.41],
    ['L2', '开启扇', 312, 1, 312],
    ['H1', '玻璃', 144, 0.7838, 112.87],
    ['H1', '五金', 193.2, 1, 193.2],
  ]);
  expect([...totals(plan), plan.price!.cost]).toEqual([2300.88, 2300.88, 1917.4]);
  expect(rows(plan.priceForStore).map((row) => row.at(-1))).toEqual([1065.6, 56.27, 208, 75.25, 128.8]);
  expect([plan.priceForStore!.price, plan.priceForStore!.amount]).toEqual([1917.4, 1533.92]);
});

/** Discounts and rounding in the order given, on the window and a line of 99.95 that the shop has added. */
describe('with a line of one’s own', () => {
  type Price = ReturnType<typeof priced>['price'];
  test.each<[string, string, (price: Price) => void, number[]]>([
    ['as they are', 'erp', (price) => price.orderCombox(0), [1332, 70.34, 260, 94.06, 161, 99.95, 2017.35]],
    ['5 % off', 'erp', (price) => price.updateERPDisount(0.95), [1265.4, 66.82, 247, 89.36, 152.95, 94.95, 1916.48]],
    [
      '5 % off on the platform',
      'cvn',
      (price) => price.updateCVNDisount(0.95),
      [1265.4, 66.82, 247, 89.36, 152.95, 94.95, 1916.48],
    ],
    ['whole amounts', 'erp', (price) => price.orderCombox(1), [1332, 70, 260, 94, 161, 100, 2017]],
    ['no fractions', 'erp', (price) => price.orderCombox(2), [1332, 70, 260, 94, 161, 99, 2016]],
    [
      '5 % off, then whole amounts, then as they are',
      'erp',
      (price) => {
        price.updateERPDisount(0.95);
        price.orderCombox(1);
        price.orderCombox(0);
      },
      [1265.4, 66.82, 247, 89.36, 152.95, 94.95, 1916.48],
    ],
  ])('%s, %s', (_name, runMode, change, amounts) => {
    const { plan, price } = priced(runMode);
    const sheet = plan.price!;
    sheet.itemsInView.push(own({ price: 99.95 }));
    PriceSumUtil.calcTotal(sheet);
    change(price);
    expect([...sheet.itemsInView.map(({ amount }) => amount), sheet.amount]).toEqual(amounts);
    expect(sheet.price).toBe(2017.35);

    // Written and read again the lines are the same, and so are their sums.
    const file = sheet.toJSONObject();
    const read = new PriceData(JSON.parse(JSON.stringify(file)));
    expect([rows(read), read.price, read.amount]).toEqual([rows(sheet), sheet.price, sheet.amount]);
    plan.price = read;
    if (!Number.isNaN(read.amountRule)) price.orderCombox(read.amountRule);
    expect(read.amount).toBe(amounts.at(-1));
  });
});

test('a line without a unit price has none in the next sheet either', () => {
  const dealer = { storeID: '126', discount: '0.8', magnification: '1.2' };
  const { plan } = priced('cvn', dealer);
  plan.price!.itemsInView.push(own({ price: 100, amount: 100 }));
  plan.price = new PriceData(JSON.parse(JSON.stringify(plan.price!.toJSONObject())));
  new ProjectExportPriceCommand(plan).execute();
  expect(rows(plan.price).at(-1)).toEqual(['', '安装', null, null, 100]);
});

test('showing a sheet changes nothing; rounding it does, and a rebate of the catalog is there again when it is opened', () => {
  const { plan, price } = priced();
  const [first] = plan.price!.itemsInView as [PriceItemData];
  price.changePriceItem(first, { label: '老客户优惠', univalent: null, count: null, price: -50 });
  plan.price = new PriceData(plan.price!.toJSONObject());
  expect(rows(plan.price)[0]).toEqual(['K1', '老客户优惠', null, null, -50]);
  const edits = price.logics.project.work.edits;
  const marks = (): unknown[] => [plan.needPrice, plan.price!.modified, price.logics.project.work.edits > edits];
  plan.needPrice = plan.price.modified = false;
  price.orderCombox(0);
  expect(marks()).toEqual([false, false, false]);
  price.orderCombox(1);
  expect(marks()).toEqual([true, true, true]);
});

test('a new sheet keeps the lines of one’s own, rebates too, and forgets what was changed of the others', () => {
  const { plan, price } = priced();
  const [first, second] = plan.price!.itemsInView as [PriceItemData, PriceItemData];
  plan.price!.itemsInView.push(own({ price: -100, amount: -100 }), own({ price: 0, label: '赠送' }));
  price.delPriceItem([first, first]);
  second.price = 1;
  PriceSumUtil.calcTotal(plan.price!);
  expect(plan.price!.items.filter(({ deleted }) => deleted)).toHaveLength(1);
  plan.price = new PriceData(plan.price!.toJSONObject());
  expect(rows(plan.price).map(([, label]) => label)).toEqual(['玻璃', '开启扇', '玻璃', '五金', '安装', '赠送']);

  new ProjectExportPriceCommand(plan).execute();
  expect(rows(plan.price)).toEqual([...WINDOW, ['', '安装', null, null, -100], ['', '赠送', null, null, 0]]);
  expect([...totals(plan), plan.price!.cost, plan.price!.modified]).toEqual([1817.4, 1817.4, 1917.4, false]);
  new ProjectExportPriceCommand(plan, true).execute();
  expect([plan.price!.itemsInView.length, plan.price!.items, plan.price!.price]).toEqual([2, [], -100]);
});

test.each([
  [2, '350.456', '2.34567', 'univalent*count', [350.46, 2.3457, 822.07]],
  [1, '12.5', '1', 'univalent*count', [12.5, 1, 13]],
  [1, '12.5', '1', '0-univalent', [12.5, 1, -12]],
  [3, '0.129', '3', 'univalent*count/100', undefined], // less than half a cent isn't shown
  [9, '1', '', 'univalent+count', [1, 0, 1]],
  [2, '1', '1', '', undefined],
  [2, '1', '0', 'univalent/count', undefined],
  [2, 'nix', '1', 'univalent*count+5', [0, 1, 5]],
])('rounding %i of %s × %s by %s', (amount_getint, price, area, sum, line) => {
  const { plan, logics } = priced();
  for (const part of plan.parts.toArray()) if (part.template) part.template.quotationPrices = null;
  partOf('frame').template!.quotationPrices = [new QuotationPriceData({ amount_getint, price, area, sum })];
  const notices = vi.spyOn(logics.notice, 'tip').mockReturnValue();
  new ProjectExportPriceCommand(plan).execute();
  expect(rows(plan.price)[0]?.slice(2)).toEqual(line);
  expect(notices.mock.calls.map(([{ originate }]) => originate)).toEqual(
    price === 'nix' || sum.includes('/count') ? ['K1报价'] : [],
  );
  expect(plan.price!.toJSONObject().price).toBe(line?.[2] ?? 0);
});

test('what has failed, is hidden or belongs to another order has no price', () => {
  const { plan } = priced();
  const price = (): number => {
    new ProjectExportPriceCommand(plan).execute();
    return plan.price!.price;
  };
  partOf<PartFanData>('fan', 1).visible = false;
  expect(price()).toBe(1662.34);
  plan.mainFrame!.passValidate = ValidateStateConsts.LIMIT_FAILED;
  expect(price()).toBe(1662.34);
  plan.mainFrame!.passValidate = ValidateStateConsts.FAILED;
  expect(price()).toBe(0);
  expect(DWConfig.instance.project.data!.price).toBe(plan.price);
});

test('a price by weight is the same before and after the cut list was made', async () => {
  const { plan } = priced();
  for (const part of plan.parts.toArray()) if (part.template) part.template.quotationPrices = null;
  partOf('frame').template!.quotationPrices = [
    new QuotationPriceData({ price: '30', area: 'xczlhz', sum: 'univalent*count' }),
  ];
  const line = (): unknown => {
    new ProjectExportPriceCommand(plan).execute();
    return rows(plan.price)[0]?.slice(2);
  };
  expect([plan.budget, line()]).toEqual([null, [30, 19.29, 578.7]]);
  new ProjectExportBudgetCommand(plan).execute();
  await until(() => expect(plan.needBudget).toBe(false));
  expect(line()).toEqual([30, 19.29, 578.7]);
  Object.assign(plan, { budget: { sectionsInView: [{ heavy: 99 }] }, needBudget: true }); // of an older design
  expect(line()).toEqual([30, 19.29, 578.7]);
  plan.count = 3; // the order multiplies the price of one
  expect(line()).toEqual([30, 19.29, 578.7]);
});
