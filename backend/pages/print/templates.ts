import type { DemoRecord } from '../../demo/DemoStore';
import { type Html, html } from '../html';
import { quotation } from './quotation';
import type { Sheet } from './readSheet';
import { facts } from './windowParts';
import { workSheet } from './workSheet';

/** By the code of a print template, or the report that it names. */
export const TEMPLATES: Readonly<Record<string, { readonly title: string; readonly body: (sheet: Sheet) => Html }>> = {
  BJD: { title: '报价单', body: quotation },
  'xld.rpx': { title: '下料单', body: workSheet },
};

const dayOf = (time: number): string => new Date(time * 1000).toLocaleDateString('zh-CN');
const minuteOf = (time: number): string =>
  new Date(time * 1000).toLocaleString('zh-CN', { dateStyle: 'short', timeStyle: 'short' });

/** The head of a sheet, with the store and the customer. */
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
