/*
 * Fills the store with pictures and colours for the shown model, using the given id and the type
 * from the current link. Both functions write pictures twice: into a list of their own and into
 * the matching section of imgs.
 */
import { PreviewEnv } from '../PreviewEnv';
import { usePreviewStore } from '../previewStore';
import { fetchSellerPictures, idsOf } from './PreviewLoader';
import { queryOf, request } from './request';

/** Pictures of the seller and of their windows, for the model that is shown. */
export async function sellerData(yun3dId: string): Promise<void> {
  const store = usePreviewStore();
  const { type } = idsOf(store.current.u ?? '');
  for (const [section, pictures] of await fetchSellerPictures(PreviewEnv.getShortHost, yun3dId, type)) {
    if (section === '5') {
      store.changeBusinessImages(pictures);
      store.changeImgList({ shop: pictures });
    } else {
      // Windows add up over the sections, so "a" followed by "b" leaves both, whereas section 5
      // replaces its list.
      store.changeWindoorImages([...store.windoorImages, ...pictures]);
      store.changeImgList({ win: pictures });
    }
  }
}

/** Colours, and the pictures of the series and the brand, for the model that is shown. */
export async function fetchData(id: string): Promise<void> {
  const store = usePreviewStore();
  const { u = '', url = '' } = store.current;
  const host = PreviewEnv.getShortHost;
  const fields = { id, type_id: idsOf(u).type, u };
  // Here the model's address picks the form of the request, not isERP: a host beginning with "3d."
  // gets a query, others a JSON body.
  const reply = url.includes('//3d.')
    ? await request(`${host}/mapi/index.php?${queryOf({ app: 'index', fnn: 'sysdiss', ...fields })}`)
    : await request(`${host}/api/index/sysdiss`, fields);
  if (!reply?.datas) return;
  const { brand_img, color, sys_img } = reply.datas;
  store.changeColorList(Array.isArray(color) ? color : []);
  // Needs both the switch and a picture; without either, the earlier pictures stay.
  if (store.control.sys && sys_img) {
    store.changeSeriesImages([String(sys_img)]);
    store.changeImgList({ sys: [String(sys_img)] });
  }
  if (store.control.brand && brand_img) {
    store.changeBrandImages([String(brand_img)]);
    store.changeImgList({ brand: [String(brand_img)] });
  }
}
