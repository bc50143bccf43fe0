import type { DemoRecord } from '../../demo/DemoStore';
import { type Html, html } from '../html';
import type { PriceLine, Sheet, SheetWindow } from './readSheet';
import * as words from './words';

const { number } = words;

const money = (value: number): string =>
  value.toLocaleString('zh-CN', { minimumFractionDigits: 2, maximumFractionDigits: 2 });

type Row = readonly [label: string, value: unknown];

/** Rows without a value are left out: a customer reads the sheet. */
function facts(all: readonly Row[]): Html | string {
  const rows = all.filter(([, value]) => value);
  if (rows.length === 0) return '';
  return html`<dl class="facts">
    ${rows.map(
      ([label, value]) =>
        html`<div>
          <dt>${label}</dt>
          <dd>${value}</dd>
        </div>`,
    )}
  </dl>`;
}

const productOf = ({ plan }: SheetWindow): string => [plan.sys_name, plan.pro_name].filter(Boolean).join(' ');

/** The editor's own, for a plan that nobody has named: "新建方案" and the minute, then the number of a part that was split off. */
const GENERATED = /^新建方案\d{4,8}(-\d+)?$/;
const isNamed = (window: SheetWindow): boolean => !GENERATED.test(window.name) || !productOf(window);

const windowHead = (window: SheetWindow, i: number): Html =>
  html`<h2><b>${i + 1}</b>${isNamed(window) ? window.name : productOf(window)}<small>${window.count} 樘</small></h2>`;

/** Left and right mean little without the side that one looks from. */
const pictureOf = ({ isOutdoorView }: SheetWindow, picture: string): Html =>
  html`<figure>
    <img src="${picture}" alt="" />
    <figcaption>${isOutdoorView ? '室外' : '室内'}视图</figcaption>
  </figure>`;

/** Unless the head says it already. */
const productRow = (window: SheetWindow): Row => ['系列产品', isNamed(window) && productOf(window)];

/** Answers that a customer needn't read. */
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

/** Why the figures don't quite add up. */
const RULES: Readonly<Record<number, string>> = { 1: '金额已四舍五入到元', 2: '金额已抹零' };
const ROUNDED = '金额逐件四舍五入后相加';

/** Where there is a discount, what it was taken off is told as well: else the figures wouldn't add up. */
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

/** Whether its amount is that of several pieces, each rounded to cents, and not quite what a calculator says. */
const isRounded = ({ amount = 0, count, price = amount, univalent }: PriceLine): boolean =>
  univalent != null && count != null && money(univalent * Number(number(count))) !== money(price);

/** Whether the shop has set the amount itself: it is more than rounding that parts it from unit price and quantity. */
const isSetByHand = ({ amount = 0, count, price = amount, univalent }: PriceLine): boolean =>
  univalent != null && count != null && Math.abs(univalent * count - price) > 1;

/** What costs the same in several frames is one line for the customer. What the shop has added may say no quantity. */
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

/** Frames with their columns and rows, and with the casing that each was asked for. */
function frameTable(window: SheetWindow): Html {
  const isCased = window.options.some(({ variable }) => variable === words.CASING[0]);
  return html`<table>
    <thead>
      <tr>
        <th>框</th>
        <th class="number">宽 × 高</th>
        <th>列宽</th>
        <th>行高</th>
        <th>玻璃</th>
        ${isCased ? html`<th>包套</th>` : ''}
      </tr>
    </thead>
    <tbody>
      ${window.frames.map(
        (frame) =>
          html`<tr>
            <td>${frame.bale} ${frame.frameLabel}</td>
            <td class="number">${number(frame.length)} × ${number(frame.height)}</td>
            <td>${words.segments(frame.segmentsHorizontal, frame.length)}</td>
            <td>${words.segments(frame.segmentsVertical, frame.height)}</td>
            <td>${[frame.labelsFanGlass].flat().join('、')}</td>
            ${isCased ? html`<td>${words.casingOf(window, frame)}</td>` : ''}
          </tr>`,
      )}
    </tbody>
  </table>`;
}

/** Hardware with its heights. */
const metalTable = ({ metals }: SheetWindow): Html | string =>
  metals.length > 0
    ? html`<table>
        <thead>
          <tr>
            <th>扇</th>
            <th>开启方式</th>
            <th>五金</th>
            <th class="number">距扇料下端/左端</th>
          </tr>
        </thead>
        <tbody>
          ${metals.map(
            (metal) =>
              html`<tr>
                <td>${metal.bale}</td>
                <td>${metal.fanOpenModeLabel}</td>
                <td>${metal.packLabel || metal.profileName}</td>
                <td class="number">${number(metal.place) || '—'}</td>
              </tr>`,
          )}
        </tbody>
      </table>`
    : '';

/** Bars on the left, all else on the right. */
function partTables(window: SheetWindow): Html {
  const { cuts } = window;
  const table = (title: string, size: string, note: string, rows: SheetWindow['cuts']): Html | string => {
    const isNoted = rows.some((row) => row.note);
    return rows.length > 0
      ? html`<table>
          <thead>
            <tr>
              <th>编号</th>
              <th>${title}</th>
              <th class="number">${size}</th>
              ${isNoted ? html`<th>${note}</th>` : ''}
              <th class="number">每樘</th>
            </tr>
          </thead>
          <tbody>
            ${rows.map(
              (row) =>
                html`<tr>
                  <td>${row.bale}</td>
                  <td>${row.name}</td>
                  <td class="number">${row.size.replace('×', ' × ')}</td>
                  ${isNoted ? html`<td>${row.note}</td>` : ''}
                  <td class="number">${row.count}</td>
                </tr>`,
            )}
          </tbody>
        </table>`
      : '';
  };
  return html`<div class="cuts">
    <div>
      ${table(
        '型材',
        '长度 mm',
        '切角',
        cuts.filter(({ isBar }) => isBar),
      )}
      ${
        cuts.length === 0
          ? html`<p class="note">
              方案中没有下料尺寸。请在设计中打开“快速算料”，保存后再打印；未验证的方案请先验证，已下单的方案可在“快速算料”中查看。
            </p>`
          : ''
      }
    </div>
    <div>
      ${table(
        '玻纱与胶条',
        '尺寸 mm',
        '形状',
        cuts.filter(({ isBar }) => !isBar),
      )}
      ${metalTable(window)} ${facts(words.answersOf(window))}
    </div>
  </div>`;
}

/** What the workshop needs: frames with their divisions, fillings, hardware with its heights, and what is to be cut. */
export function workSheet({ windows }: Sheet): Html {
  return html`${windows.map((window, i) => {
    const { frames, plan, sketch } = window;
    return html`<section class="window ${sketch ? 'sketched' : ''}">
      ${windowHead(window, i)} ${pictureOf(window, sketch ?? window.picture(true))}
      <div>
        ${facts([
          ['洞口', words.sizeOf(window)],
          ['注意', words.warningOf(window)],
          ['墙厚', plan.plan_w ? `${number(plan.plan_w)} mm` : ''],
          productRow(window),
          ['颜色', words.colourToMake(window)],
          ['玻璃', words.mixedGlass(window)],
          ['立面弧', words.bowsOf(window)],
          ['转角', words.anglesOf(window)],
          ['安装位置', plan.install],
          ['备注', words.remarksOf(window)],
        ])}
        ${frames.length > 0 ? frameTable(window) : ''}
      </div>
      ${partTables(window)}
    </section>`;
  })}`;
}

/** By the code of a print template, or the report that it names. */
export const TEMPLATES: Readonly<Record<string, { readonly title: string; readonly body: (sheet: Sheet) => Html }>> = {
  BJD: { title: '报价单', body: quotation },
  'xld.rpx': { title: '下料单', body: workSheet },
};

const dayOf = (time: number): string => new Date(time * 1000).toLocaleDateString('zh-CN');
const minuteOf = (time: number): string =>
  new Date(time * 1000).toLocaleString('zh-CN', { dateStyle: 'short', timeStyle: 'short' });

/** Whose sheet it is and for whom. */
export const head = (title: string, { changed, customer, message, number: no, time }: Sheet, store: DemoRecord): Html =>
  html`<header>
      ${store.store_label ? html`<img src="${store.store_label}" alt="" />` : ''}
      <div>
        <strong>${store.store_name}</strong>
        <span>${[store.area_info, store.store_address].filter(Boolean).join(' ')}</span>
        <span>${[store.seller_name, store.store_phone].filter(Boolean).join(' ')}</span>
      </div>
      <h1>${title}</h1>
    </header>
    ${facts([
      ['客户', customer.name],
      ['电话', customer.phone],
      ['单号', no],
      ['日期', time && dayOf(time)],
      ['更新', changed && minuteOf(changed)],
      ['工程地址', customer.address],
      ['备注', message],
    ])}`;
