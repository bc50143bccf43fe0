import { type Html, html } from '../html';
import type { Sheet } from './readSheet';
import type { SheetWindow } from './readWindow';
import { facts, pictureOf, productRow, windowHead } from './windowParts';
import * as words from './words';

const { number } = words;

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
