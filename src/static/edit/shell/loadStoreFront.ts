import { StoreData } from '@edit/catalog/business/StoreData';
import { parseMap } from '@edit/framework/records/VO';
import { flashvars } from '@edit/framework/session/flashvars';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { PageHttpClient } from '@edit/kit/PageHttpClient';
import { ImageCache } from '@edit/server/http/ImageCache';
import { codeOf, type Reply } from '@edit/server/http/Reply';
import type { Fields } from '@edit/server/http/request';

/** What the welcome page shows of a store, as it becomes known. */
export interface StoreFront {
  /** Address of the logo. */
  logo: string;
  name: string;
  /** Addresses of the pictures, all at once. */
  imgs: readonly string[];
}

/**
 * Asks who is signed in, for their store, and for its pictures. On the way the session learns the store's own server.
 * What can't be had is left out.
 */
export async function loadStoreFront(show: (known: Partial<StoreFront>) => void): Promise<void> {
  const { local } = StorageUtil;
  const { cvnHost } = flashvars;
  const me = await ask(`${cvnHost}mapi/index.php?app=member_index&fnn=index`, { key: local.getItem('key') });
  const member = parseMap(me?.member_info);
  if (!member) return;
  if (member.ERPbj_img) void ImageCache.addressOf(String(member.ERPbj_img)).then((logo) => show({ logo }));

  const store = await ask(`${cvnHost}mapi/index.php?app=store&fnn=getone&`, { store_id: member.store_id });
  const erpHost = store && new StoreData(store).erpHost(cvnHost);
  if (!erpHost) return;
  flashvars.erpHost = erpHost; // from now on it may have the session key
  StorageUtil.keep('erpHost', erpHost);
  StorageUtil.keep('distribution_id', String(store.distribution_id ?? ''));
  if (store.store_name) show({ name: String(store.store_name) });

  const banners = (await ask(`${erpHost}api/index/setimg`))?.list;
  if (!Array.isArray(banners)) return;
  const urls = banners.map((banner) => String(parseMap(banner)?.img_name ?? '')).filter(Boolean);
  show({ imgs: await Promise.all(urls.map((url) => ImageCache.addressOf(url))) });
}

/** The payload, or nothing. */
async function ask(url: string, fields?: Fields): Promise<Readonly<Record<string, unknown>> | null> {
  const { data } = await PageHttpClient.post(url, fields);
  const reply: Reply | null = parseMap(data);
  return reply && codeOf(reply) === '200' ? parseMap(reply.datas) : null;
}
