import type { Backend, Call, Content } from '../calls/Endpoint';
import { Refusal } from '../calls/Refusal';
import type { DemoRecord } from '../demo/DemoStore';
import { type Html, html, page } from './html';

/** Hands the user's choices to the app that shows the page: one message, as its web view takes it. */
const SCRIPT = `
addEventListener('click', ({ target }) => {
  const button = target.closest('[data-action]');
  if (!button) return;
  const { action, ...param } = button.dataset;
  parent.postMessage({ data: { action, param } }, '*');
});
`;

/** What a series is good for, as its texts say it. */
const VALUES = {
  soundInsulation: '隔声',
  resistance: '抗风压',
  waterTightness: '水密',
  gasTightness: '气密',
  heatInsulatingProperty: 'K值',
};

const below = (record: DemoRecord, key: string): readonly DemoRecord[] => (record[key] ?? []) as readonly DemoRecord[];

/** A store's products, for everybody who has the link. */
export const SHARED_SHOWCASE = 'appshare/store';

/** For members of the store: each product has a way into the editor, and the page can be passed on. */
export const showcasePage = ({ backend, member }: Call): Content =>
  showcase(backend, backend.stores.find(member.store_id) ?? {}, true);

/** For their customers, who have no account. */
export function sharedShowcase({ backend, fields }: Call): Content {
  const store = backend.stores.find(fields.id('id'));
  if (!store) throw new Refusal('门店不存在');
  return showcase(backend, store, false);
}

function showcase({ catalog }: Backend, store: DemoRecord, isOwn: boolean): Content {
  const { brands } = catalog.tables;

  const productRow = (brand: DemoRecord, series: DemoRecord, product: DemoRecord): Html =>
    html`<li>
      <img src="${product.pro_img}" alt="" />
      <span>${product.pro_name}</span>
      ${
        isOwn
          ? html`<button
              class="button first"
              data-action="design"
              data-brand_id="${brand.id}"
              data-sys_id="${series.id}"
              data-pro_id="${product.id}"
            >
              去设计
            </button>`
          : ''
      }
    </li>`;

  const seriesCard = (brand: DemoRecord, series: DemoRecord): Html =>
    html`<section class="series">
      <h2>${series.sys_name}</h2>
      <p>${series.productDescription}</p>
      <dl>
        ${Object.entries(VALUES)
          .filter(([key]) => series[key])
          .map(
            ([key, label]) =>
              html`<div>
                <dt>${label}</dt>
                <dd>${series[key]}</dd>
              </div>`,
          )}
      </dl>
      <ul class="products">
        ${below(series, 'products').map((product) => productRow(brand, series, product))}
      </ul>
    </section>`;

  const title = String(store.store_name ?? '产品展示');
  const picture = store.store_label ?? brands[0]?.brand_logo;
  return page({
    title,
    script: isOwn ? SCRIPT : '',
    body: html`<main class="showcase">
      <header>
        ${picture ? html`<img src="${picture}" alt="" />` : ''}
        <h1>${title}</h1>
        ${
          isOwn
            ? html`<button
                class="button"
                data-action="share"
                data-title="${title}"
                data-summary="${brands.map(({ brand_name }) => brand_name).join('、')}"
                data-href="${catalog.base}${SHARED_SHOWCASE}?id=${store.store_id}"
                data-image-url="${picture}"
              >
                分享
              </button>`
            : html`<address>
                ${store.seller_name} <a href="tel:${store.store_phone}">${store.store_phone}</a><br />
                ${store.area_info} ${store.store_address}
              </address>`
        }
      </header>
      ${brands.flatMap((brand) => below(brand, 'productsys').map((series) => seriesCard(brand, series)))}
    </main>`,
  });
}
