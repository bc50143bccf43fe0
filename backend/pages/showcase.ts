import type { DemoRecord } from '../demo/DemoStore';
import type { Call, Content } from '../endpoints/Endpoint';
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

/** The store's products, each with a way into the editor. */
export function showcasePage({ backend, member }: Call): Content {
  const { brands } = backend.catalog.tables;
  const store = backend.stores.find(member.store_id) ?? {};

  const productRow = (brand: DemoRecord, series: DemoRecord, product: DemoRecord): Html =>
    html`<li>
      <img src="${product.pro_img}" alt="" />
      <span>${product.pro_name}</span>
      <button
        class="button first"
        data-action="design"
        data-brand_id="${brand.id}"
        data-sys_id="${series.id}"
        data-pro_id="${product.id}"
      >
        去设计
      </button>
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
    script: SCRIPT,
    body: html`<main class="showcase">
      <header>
        ${picture ? html`<img src="${picture}" alt="" />` : ''}
        <h1>${title}</h1>
        <button
          class="button"
          data-action="share"
          data-title="${title}"
          data-summary="${brands.map(({ brand_name }) => brand_name).join('、')}"
          data-href="${backend.catalog.base}"
          data-image-url="${picture}"
        >
          分享
        </button>
      </header>
      ${brands.flatMap((brand) => below(brand, 'productsys').map((series) => seriesCard(brand, series)))}
    </main>`,
  });
}
