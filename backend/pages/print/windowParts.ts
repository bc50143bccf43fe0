import { type Html, html } from '../html';
import type { SheetWindow } from './readWindow';

type Row = readonly [label: string, value: unknown];

/** Rows of facts, without those that have no value. */
export function facts(all: readonly Row[]): Html | string {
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

/** Names that the editor has given: "新建方案" and the minute, then the number of a part that was split off. */
const GENERATED = /^新建方案\d{4,8}(-\d+)?$/;
const isNamed = (window: SheetWindow): boolean => !GENERATED.test(window.name) || !productOf(window);

export const windowHead = (window: SheetWindow, i: number): Html =>
  html`<h2><b>${i + 1}</b>${isNamed(window) ? window.name : productOf(window)}<small>${window.count} 樘</small></h2>`;

/** A picture with the side that it is seen from, as left and right depend on that. */
export const pictureOf = ({ isOutdoorView }: SheetWindow, picture: string): Html =>
  html`<figure>
    <img src="${picture}" alt="" />
    <figcaption>${isOutdoorView ? '室外' : '室内'}视图</figcaption>
  </figure>`;

/** Left out if the head has it already. */
export const productRow = (window: SheetWindow): Row => ['系列产品', isNamed(window) && productOf(window)];
