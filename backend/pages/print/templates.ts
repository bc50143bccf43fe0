import { PocketType } from '../../../src/static/edit/codes/PocketType';
import type { DemoRecord } from '../../demo/DemoStore';
import { type Html, html } from '../html';
import type { FrameInfo, PriceLine, Sheet, SheetWindow } from './readSheet';

const money = (value: number): string =>
  value.toLocaleString('zh-CN', { minimumFractionDigits: 2, maximumFractionDigits: 2 });

const number = (value: unknown): string =>
  typeof value === 'number' ? String(Math.round(value * 10_000) / 10_000) : '';

/** What the frames have under a key, each name once. */
const namesOf = ({ frames }: SheetWindow, key: string): string => {
  const names = frames.flatMap((frame) => [frame[key] ?? []].flat()).flatMap((text) => String(text).split(','));
  return [...new Set(names)].filter(Boolean).join('、');
};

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

const sizeOf = ({ faces, plan }: SheetWindow): string =>
  `${faces.join(' + ') || (plan.plan_l ?? 0)} × ${plan.plan_h ?? 0} mm，${number(plan.plan_acreage)} m²`;

/** Of several, which a customer can measure: around a corner the whole size is no straight line. */
const frameSizes = ({ frames }: SheetWindow): string =>
  frames.length > 1
    ? `${frames.map(({ height, length }) => `${number(length)} × ${number(height)}`).join('，')} mm`
    : '';

/** Once where both sides are the same, else with the side that each is on. */
function sidesOf({ colorLabel = '', multiColor }: FrameInfo): string {
  const [indoors, outdoors, ...more] = colorLabel.split('-');
  if (indoors === outdoors && !more.length) return indoors!;
  // A colour whose own name has a hyphen can't be told apart.
  return multiColor && outdoors && !more.length ? `室内 ${indoors}，室外 ${outdoors}` : colorLabel;
}

/** The catalog's names, of all frames; the plan itself has only that of one. */
function catalogColours({ frames, plan }: SheetWindow): string {
  const name = String(plan.color_made ?? plan.color_name ?? '');
  const known = frames.some(({ colorLabel }) => colorLabel === name) ? frames : [{ colorLabel: name }];
  return [...new Set(known.map(sidesOf))].join('；');
}

/** As the shop calls them, where it has a name of its own. */
function colourOf(window: SheetWindow): string {
  const { color_made: made, color_name: name } = window.plan;
  return made && made !== name ? String(name) : catalogColours(window);
}

/** Bars are taken from the store by the catalog's colour, whatever the shop calls it. */
function colourToMake(window: SheetWindow): string {
  const [name, made] = [colourOf(window), catalogColours(window)];
  return made && made !== name ? `${name}（${made}）` : name;
}

/** Where panes differ, the numbers of those that have each kind of glass. */
function mixedGlass({ cuts, panes }: SheetWindow): string {
  const kinds = new Map<string, Set<string>>();
  for (const { bale, name, size } of cuts)
    if (panes.includes(bale) && size.includes('×')) kinds.set(name, (kinds.get(name) ?? new Set()).add(bale));
  return kinds.size > 1 ? [...kinds].map(([name, bales]) => `${[...bales].join('、')} ${name}`).join('；') : '';
}

/** A single pane is called by its thickness alone. What is paid for without glass says so. */
function glassOf(window: SheetWindow): string {
  const names = mixedGlass(window) || namesOf(window, 'labelsFanGlass').replaceAll(/(?<=^|、)\d+(?=、|$)/g, '$& mm');
  return [names, window.unglazed && `${window.unglazed} 处不含玻璃`].filter(Boolean).join('，');
}

/** By these names each frame is asked for the kind of its casing, for boards and cover plates. */
const CASING = ['btlx', 'btcl', 'btkb'];
const { POCKET_DOUBLE_CENTER_NOPLATE, POCKET_INSIDE, POCKET_NONE, POCKET_OUTSIDE } = PocketType;
const WITHOUT_PLATES = [POCKET_INSIDE, POCKET_OUTSIDE, POCKET_DOUBLE_CENTER_NOPLATE];

/** It goes around the whole opening, also where the window is only a part of it. */
function casingOf({ opening, options }: SheetWindow, { partID }: FrameInfo): string {
  const answerTo = (question: string): unknown =>
    options.find(({ hostID, variable }) => hostID === partID && variable === question)?.value;
  const [kind = POCKET_NONE, boards, plates] = CASING.map(answerTo) as (string | undefined)[];
  if (kind === POCKET_NONE) return kind;
  const around = opening ? `（洞口 ${opening.map(number).join('\u00A0×\u00A0')}）` : '';
  return [kind, boards, WITHOUT_PLATES.includes(kind) ? '' : plates].filter(Boolean).join('、') + around;
}

/** What there is of them; most windows have none. */
const casingsOf = (window: SheetWindow): string =>
  [...new Set(window.frames.map((frame) => casingOf(window, frame)))].filter((text) => text !== POCKET_NONE).join('；');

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

/** What the shop has written to the line, and on the drawing. */
const remarksOf = ({ notes, remark }: SheetWindow): string =>
  [...new Set([remark, ...notes.map(({ pane, text }) => (pane ? `${pane} ${text}` : text))])]
    .filter(Boolean)
    .join('\n');

/** Unless the head says it already. */
const productRow = (window: SheetWindow): Row => ['系列产品', isNamed(window) && productOf(window)];

/** What a customer is offered: pictures, equipment and prices. */
export function quotation({ windows }: Sheet): Html {
  const total = windows.reduce((sum, { count, price }) => sum + count * price, 0);
  const unpriced = windows.reduce((sum, { count, price }) => sum + (price ? 0 : count), 0);
  const acreage = windows.reduce((sum, { count, plan }) => sum + count * (Number(plan.plan_acreage) || 0), 0);
  return html`${windows.map((window, i) => {
      const prices = sumAlike(window.prices);
      const full = prices.reduce((sum, { amount = 0, price = amount }) => sum + price, 0);
      const isNumbered = window.notes.some(({ pane }) => pane) || mixedGlass(window) !== '';
      return html`<section class="window">
        ${windowHead(window, i)} ${pictureOf(window, window.picture(isNumbered))}
        <div>
          ${facts([
            ['尺寸', sizeOf(window)],
            ['各框', frameSizes(window)],
            productRow(window),
            ['颜色', colourOf(window)],
            ['开启扇', namesOf(window, 'labelsLeafActive')],
            ['玻璃', glassOf(window)],
            ['玻璃开孔', window.holes.join('、')],
            ['纱网', namesOf(window, 'labelsFanYarn')],
            ['五金', namesOf(window, 'labelsMetalTotal')],
            ['包套', casingsOf(window)],
            ['安装位置', window.plan.install],
            ['备注', remarksOf(window)],
          ])}
          ${prices.length > 0 ? priceTable(prices) : ''}
          <p class="sum">
            ${prices.some(isRounded) ? html`<small>金额逐件四舍五入后相加</small>` : ''}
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

/** As exact as the bars are sawn: a third of a window has no end. */
const exact = (size: number): number => Math.round(size * 10) / 10;

/** Between corners and mullions. What an arch adds to them is told apart. */
function segments(list: unknown, whole: unknown): string {
  const sizes = String(list ?? '')
    .split(',')
    .filter(Boolean)
    .map(Number);
  const rest = exact(Number(whole) - sizes.reduce((sum, size) => sum + size, 0));
  return [sizes.map(exact).join(' / '), rest >= 1 ? `弧高 ${rest}` : ''].filter(Boolean).join(' + ');
}

/** Frames with their columns and rows, and with the casing that each was asked for. */
function frameTable(window: SheetWindow): Html {
  const isCased = window.options.some(({ variable }) => variable === CASING[0]);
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
            <td>${segments(frame.segmentsHorizontal, frame.length)}</td>
            <td>${segments(frame.segmentsVertical, frame.height)}</td>
            <td>${[frame.labelsFanGlass].flat().join('、')}</td>
            ${isCased ? html`<td>${casingOf(window, frame)}</td>` : ''}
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
  const { cuts, options } = window;
  const others = options.filter(({ variable = '' }) => !CASING.includes(variable));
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
              方案中没有下料尺寸。请在设计中验证并保存后再打印；已下单的方案，请在设计的“快速算料”中查看。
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
      ${metalTable(window)}
      ${facts(others.map(({ hostBale = '', label, value }): Row => [`${hostBale} ${label}`, value]))}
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
          ['洞口', sizeOf(window)],
          ['墙厚', plan.plan_w ? `${number(plan.plan_w)} mm` : ''],
          productRow(window),
          ['颜色', colourToMake(window)],
          ['安装位置', plan.install],
          ['备注', remarksOf(window)],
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
