import { type Html, html } from '../html';
import type { Sheet } from './readSheet';
import type { PriceLine } from './readWindow';
import { facts, pictureOf, productRow, windowHead } from './windowParts';
import * as words from './words';

const { number } = words;

const money = (value: number): string =>
  value.toLocaleString('zh-CN', { minimumFractionDigits: 2, maximumFractionDigits: 2 });

/** Answers that are left out for customers. */
const NOTHING = ['无', '0'];

/** What a customer is offered: pictures, equipment and prices. */
export function quotation({ windows }: Sheet): Html {
  const total = windows.reduce((sum, { count, price }) => sum + count * price, 0);
  const unpriced = windows.reduce((sum, { count, price }) => sum + (price ? 0 : count), 0);
  const acreage = windows.reduce((sum, { count, plan }) => sum + count * (Number(plan.plan_acreage) || 0), 0);
  return html`${windows.map((window, i) => {
      const prices = sumAlike(window.prices);
      const full = prices.reduce((sum, { amount = 0, price = amount }) => sum + price, 0);
      const rounding = prices.length > 0 && (RULES[window.amountRule] ?? (prices.some(isRounded) ? ROUNDED : ''));
      return html`<section class="window">
        ${windowHead(window, i)} ${pictureOf(window, window.picture(words.namesPanes(window)))}
        <div>
          ${facts([
            ['尺寸', words.sizeOf(window)],
            ['注意', words.warningOf(window)],
            ['各框', words.frameSizes(window)],
            ['立面弧', words.bowsOf(window)],
            ['转角', words.anglesOf(window)],
            productRow(window),
            ['颜色', words.colourOf(window)],
            ['开启扇', words.namesOf(window, 'labelsLeafActive')],
            ['玻璃', words.glassOf(window)],
            ['玻璃开孔', window.holes.join('、')],
            ['纱网', words.screensOf(window)],
            ['防盗网', words.namesOf(window, 'labelsFanGauze')],
            ['五金', words.namesOf(window, 'labelsMetalTotal')],
            ['包套', words.casingsOf(window)],
            ...words.answersOf(window).filter(([, answer]) => !NOTHING.includes(answer)),
            ['安装位置', window.plan.install],
            ['备注', words.remarksOf(window)],
          ])}
          ${prices.length > 0 ? priceTable(prices) : ''}
          <p class="sum">
            ${rounding ? html`<small>${rounding}</small>` : ''}
            ${full - window.price > 0.005 ? html`<span>原价 ￥${money(full)}</span>` : ''}
            ${window.price && window.count > 1 ? html`<span>￥${money(window.price)} × ${window.count}</span>` : ''}
            <strong>${window.price ? `￥${money(window.price * window.count)}` : '待报价'}</strong>
          </p>
        </div>
      </section>`;
    })}
    <footer class="total">
      <span>共 ${windows.reduce((sum, { count }) => sum + count, 0)} 樘，${number(acreage)} m²</span>
      ${total && unpriced ? html`<small>另有 ${unpriced} 樘待报价</small>` : ''}
      <strong>${total ? `合计 ￥${money(total)}` : '待报价'}</strong>
    </footer>
    <div class="signatures"><span>客户确认</span><span>门店盖章</span><span>日期</span></div>`;
}

/** Explains figures that don't add up exactly, by the shop's rule. */
const RULES: Readonly<Record<number, string>> = { 1: '金额已四舍五入到元', 2: '金额已抹零' };
const ROUNDED = '金额逐件四舍五入后相加';

/** With a discount, the price before it is shown as well, so that the figures add up. */
function priceTable(prices: readonly PriceLine[]): Html {
  const isReduced = prices.some(({ amount, price = amount }) => price !== amount);
  return html`<table class="prices">
    <thead>
      <tr>
        <th>报价项目</th>
        <th class="number">单价</th>
        <th class="number">数量/面积</th>
        ${isReduced ? html`<th class="number">原金额</th>` : ''}
        <th class="number">金额</th>
      </tr>
    </thead>
    <tbody>
      ${prices.map(
        ({ amount = 0, count, label, price = amount, univalent }) =>
          html`<tr>
            <td>${label}</td>
            <td class="number">${number(univalent)}</td>
            <td class="number">${number(count)}</td>
            ${isReduced ? html`<td class="number">${money(price)}</td>` : ''}
            <td class="number">${money(amount)}</td>
          </tr>`,
      )}
    </tbody>
  </table>`;
}

/** Whether the amount differs from unit price times quantity, as it sums up pieces that were each rounded to cents. */
const isRounded = ({ amount = 0, count, price = amount, univalent }: PriceLine): boolean =>
  univalent != null && count != null && money(univalent * Number(number(count))) !== money(price);

/** Whether the shop has set the amount itself: it differs from unit price times quantity by more than rounding. */
const isSetByHand = ({ amount = 0, count, price = amount, univalent }: PriceLine): boolean =>
  univalent != null && count != null && Math.abs(univalent * count - price) > 1;

/** Adds up lines with the same price in several frames. Lines that the shop has added may lack a quantity. */
function sumAlike(lines: readonly PriceLine[]): PriceLine[] {
  const sums = new Map<string, PriceLine>();
  for (const line of lines) {
    const { amount = 0, count, label, price = amount } = line;
    const univalent = isSetByHand(line) ? null : line.univalent;
    const key = JSON.stringify([label, univalent, count == null]);
    const sum = sums.get(key);
    sums.set(key, {
      ...line,
      univalent,
      count: count == null ? count : (sum?.count ?? 0) + Number(count),
      price: (sum?.price ?? 0) + price,
      amount: (sum?.amount ?? 0) + amount,
    });
  }
  // One under the other, also where frames have prices of their own.
  const labels = [...sums.values()].map(({ label }) => label);
  return [...sums.values()].sort((a, b) => labels.indexOf(a.label) - labels.indexOf(b.label));
}
