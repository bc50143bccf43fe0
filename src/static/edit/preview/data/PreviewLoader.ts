/*
 * Fetches what accompanies a model and hands it to the Pinia store, while the priced records go
 * back to the caller. loadAllData runs getList, then loadGoodsData, and on the platform also
 * starts loadSellerData without waiting for it. Within getList, collect adds a price sheet to the
 * records in place before showGoods and the sums read them. PreviewEnv.isERP decides which
 * addresses are asked and in which form.
 */
import { leave } from '../leave';
import { PreviewEnv } from '../PreviewEnv';
import { previewBus } from '../PreviewEventBus';
import { type GoodsItem, type Link, usePreviewStore } from '../previewStore';
import { getQueryString } from '../query';
import { is, queryOf, type Reply, request } from './request';

/** Goods records with their sums. */
export interface ModelDetail {
  list: GoodsItem[];
  totalNum: number;
  totalArea: number;
  totalPrice: number;
  showPrice: boolean;
}

/** The price sheet of a window. */
interface PriceFile {
  acreage?: number;
  amount?: number;
  length?: number;
  height?: number;
  width?: number;
  seriesName?: string;
  items?: { discount?: number; tmpDiscount?: number; count?: number }[];
}

const text = (value: unknown): string => (value == null ? '' : String(value));
const isRecord = (value: unknown): value is GoodsItem =>
  typeof value === 'object' && value !== null && !Array.isArray(value);
/**
 * Missing values and texts that are no numbers count as 0: "2", undefined and "x" add up to 2.
 */
const sum = (records: readonly GoodsItem[], key: string): number =>
  records.reduce((total, record) => total + (Number(record[key]) || 0), 0);
const picturesOf = (list: unknown): string[] =>
  Array.isArray(list) ? list.map((entry: { pic_path?: unknown }) => text(entry.pic_path)).filter(Boolean) : [];

/** The type and the id of a model, from the five ids of its link. */
export function idsOf(u: string): { type: string; id: string } {
  // "1-2-3-4-5" gives the type "4" and the id "5". With fewer than four parts the type is empty,
  // while the last part still serves as the id.
  const ids = u.split('-');
  return { type: ids[3] ?? '', id: ids.at(-1)! };
}

/** What belongs to a model beside its shape: goods, prices, colours and pictures. */
export abstract class PreviewLoader {
  readonly tip: string = 'base';
  /**
   * Taken while a loader is built, so Pinia has to be active before that.
   */
  protected readonly store = usePreviewStore();
  /**
   * Set by getList and read by createProduceData for the place of installation.
   */
  private link: Partial<Link> = {};

  abstract init(): Promise<void>;

  async loadAllData(u: string): Promise<ModelDetail | undefined> {
    const detail = await this.getList(u);
    await this.loadGoodsData(u);
    // Not awaited: the details return without these pictures, and a failure here is logged instead
    // of rejecting the whole load.
    if (!PreviewEnv.isERP) void this.loadSellerData(u).catch(console.warn);
    return detail;
  }

  /** Whether the window has been drawn anew since its model was published. */
  async isOutdated(u: string): Promise<boolean> {
    return is((await this.fetchDetail(u))?.datas?.vr_outdated, 1);
  }

  /** The goods records of a model, priced, and what they say about it. Nothing when the server has none. */
  async getList(u: string): Promise<ModelDetail | undefined> {
    // Read before the request, so choosing another model while it runs does not by itself change
    // the link used for this one.
    this.link = this.store.current;
    const reply = await this.fetchDetail(u);
    if (!reply?.datas || !is(reply.code, 200)) return undefined;
    const { datas } = reply;
    if (is(datas.plan_show, 2)) {
      // Not awaited, as that promise never settles; the caller gets undefined instead.
      void leave();
      return undefined;
    }
    this.store.changeProduceVisible(is(datas.info_tab, 1));

    const records = await this.collect(datas);
    const [first] = records;
    // The first entry can be null or an array, since collect lets through whatever typeof calls an
    // object.
    if (isRecord(first)) this.showGoods(first, datas, records.filter(isRecord));
    else if (!PreviewEnv.isMore) this.store.changeCanApplyColor(is(datas.color_tab, 1));

    // sum reads a property of each entry, so null has to go first.
    const list = records.filter((record): record is GoodsItem => record !== null);
    return {
      list,
      totalNum: sum(list, 'setnum'),
      totalArea: sum(list, 'area'),
      totalPrice: sum(list, 'all'),
      showPrice: false,
    };
  }

  async loadGoodsData(u: string): Promise<void> {
    const { id, type } = idsOf(u);
    const fields = { id, type_id: type, u };
    const host = PreviewEnv.getHost;
    // A store's own server gets the fields as a JSON body, the platform gets them in the address.
    const reply = PreviewEnv.isERP
      ? await request(`${host}/api/index/sysdiss`, fields)
      : await request(`${host}/mapi/index.php?${queryOf({ app: 'index', fnn: 'sysdiss', ...fields })}`);
    if (!reply?.datas) return;
    const { brand_img, color, sys_img, vr_name } = reply.datas;
    const { brand, sys } = this.store.control;
    this.store.changeColorList(Array.isArray(color) ? color : []);
    // An empty picture becomes an empty list, which clears its section rather than showing a blank
    // image.
    const one = (picture: unknown): string[] => [text(picture)].filter(Boolean);
    // A section that is switched off in control is not named at all, so changeImgList leaves it as
    // it was.
    this.store.changeImgList({ ...(sys && { sys: one(sys_img) }), ...(brand && { brand: one(brand_img) }) });
    this.store.changeShareInfo({ storeName: text(vr_name) });
  }

  /** Pictures of the seller and of their windows. */
  async loadSellerData(u: string): Promise<void> {
    const { id, type } = idsOf(u);
    for (const [section, pictures] of await fetchSellerPictures(PreviewEnv.getHost, id, type))
      this.store.changeImgList(section === '5' ? { shop: pictures } : { win: pictures });
  }

  async loadStoreInfo(u: string): Promise<void> {
    if (PreviewEnv.isERP) return;
    const { id, type } = idsOf(u);
    const query = queryOf({ app: 'count_client', fnn: 'model_user', model_id: id, type_id: type });
    const reply = await request(`${PreviewEnv.getHost}/mapi/index.php?${query}`);
    if (!reply?.datas) return;
    this.store.changeShareInfo({ img: text(reply.datas.member_logo), detail: text(reply.datas.vr_detail) });
  }

  /** Adds its price sheet to a record. @returns whether there is one */
  async getWindoor(record: GoodsItem | null): Promise<boolean> {
    const file = text(record?.pricejson_file);
    if (!record || !file) return false;
    // A full address is used as it stands; a bare file name is looked up under the record's
    // plan_path on the current host.
    const url = /^https?:/.test(file) ? file : `${PreviewEnv.getHost}/data/json/${text(record.plan_path)}/${file}`;
    const sheet = await fetchSheet<PriceFile>(url);
    if (sheet) this.putItemData(record, sheet);
    return sheet !== null;
  }

  /** The same for balconies and sun rooms. */
  async getBalcony(record: GoodsItem): Promise<boolean> {
    const file = text(record.price_json);
    if (!file) return false;
    const detail = await fetchSheet<object>(file);
    // The record itself is changed, so whoever holds it sees the sheet; without one it stays as it
    // was.
    if (detail) record.detail = detail;
    return detail !== null;
  }

  putItemData(record: GoodsItem, file: PriceFile): void {
    const { amount = 0, items = [] } = file;
    const [first = {}] = items;
    const count = first.count ?? 0;
    // The total is count times amount times the number of pieces: 0.9, 1000 and "2" give 1800. A
    // sheet without items has a count of 0, and so a total of 0.
    Object.assign(record, {
      area: file.acreage,
      price: amount,
      discount: PreviewEnv.isERP ? first.discount : first.tmpDiscount,
      count,
      all: count * amount * (Number(record.setnum) || 0),
      size: [file.length, file.height, file.width].join(' x '),
      items,
      seriesName: record.pro_name || file.seriesName,
      detail: file,
    });
  }

  createProduceData(record: GoodsItem): void {
    // The first key with a value wins, so what the user entered goes before the catalogue's name.
    const one = (...keys: string[]): string => text(keys.map((key) => record[key]).find(Boolean));
    // The link's own value goes first, even an empty text; plan_info is asked only when the link
    // has null or none.
    const install = this.link.item?.install ?? (record.plan_info as GoodsItem | undefined)?.install;
    // In seconds, or in milliseconds already.
    const time = text(record.edit_time);
    // Ten digits are filled up with zeros to thirteen, so "1700000000" becomes "1700000000000";
    // thirteen stay as they are. An empty time stays empty and is not formatted.
    const edited = time && PreviewEnv.formatTimer(Number(time.padEnd(13, '0')));
    this.store.changeProduce([
      { key: '品牌', value: one('user_brand', 'brand_name') },
      { key: '系列产品', value: `${one('user_sys', 'sys_name')}-${one('user_planname', 'pro_name')}` },
      { key: '颜色', value: one('user_color', 'color_name') },
      { key: '门洞尺寸', value: [record.plan_l, record.plan_h, record.plan_w].map(text).join('x') },
      { key: '面积', value: `${text(record.acreage)}㎡` },
      { key: '安装位置', value: text(install) },
      { key: '备注', value: one('plan_remark') || '无' },
      { key: '修改时间', value: edited },
    ]);
  }

  loadPrice(): void {
    console.info(this.tip);
  }

  private fetchDetail(u: string): Promise<Reply | null> {
    const { id, type } = idsOf(u);
    const host = PreviewEnv.getHost;
    if (PreviewEnv.isERP) {
      const form = { 'content-type': 'application/x-www-form-urlencoded' };
      return request(`${host}/api/index/modelPrice`, { type, id, v: Math.random() }, form);
    }
    // queryOf drops undefined, so orderId appears in the address only when the page has one. The
    // random v makes each address new, which keeps a cached reply from being used.
    const query = queryOf({
      app: 'modelshow',
      fnn: 'modelDetailById',
      sourcetype: type,
      yun3d_id: id,
      v: `${Math.random()}new`,
      orderId: getQueryString('orderId') || undefined,
    });
    return request(`${host}/mapi/index.php?${query}`);
  }

  /** The records of a reply, in either of its two forms. */
  private async collect(datas: GoodsItem): Promise<(GoodsItem | null)[]> {
    const { plan, state } = datas;
    // The grouped form needs a plan object and a state of 1, or none. The empty text is tested
    // apart because is() rejects it.
    if (!isRecord(plan) || !(is(state, 1) || state === '' || state == null)) {
      const values = Object.values(datas).filter((value) => typeof value === 'object') as (GoodsItem | null)[];
      // getWindoor is true only for a record that exists, which is what makes the `!` hold.
      // Records without a sheet stay in this form.
      for (const record of values)
        if (await this.getWindoor(record)) Object.assign(record!, { type: 'windoor', old: true });
      return values;
    }
    const records: GoodsItem[] = [];
    // The order matters: getList shows the first record, so a priced window goes before a balcony
    // or sun room.
    for (const type of ['windoor', 'balcony', 'sunroom']) {
      for (const record of (Array.isArray(plan[type]) ? plan[type] : []) as GoodsItem[]) {
        const isPriced = type === 'windoor' ? await this.getWindoor(record) : await this.getBalcony(record);
        // Unlike in the other form, a record without its sheet is left out here.
        if (isPriced) records.push(Object.assign(record, { type }));
      }
    }
    return records;
  }

  private showGoods(first: GoodsItem, datas: GoodsItem, records: GoodsItem[]): void {
    const { store } = this;
    const pictures = (...keys: string[]): string[] => keys.map((key) => text(first[key])).filter(Boolean);
    store.changeImgList({ main: pictures('plan_img', 'topview_img'), hole: pictures('hole_image') });
    store.changeShareInfo({ planName: text(first.planname) });
    // For an order, getLinks has already set the matching states for its links; a single model
    // takes them from its own reply.
    if (!PreviewEnv.isMore) {
      store.changeImgVisible({ main: is(datas.plan_image_tab, 1), hole: is(datas.hole_image_tab, 1) });
      store.changeControl({ price: is(first.show_offer, 2) });
      if (store.urls[0]) store.urls[0].sn = text(first.planname);
      store.changeConfirmStates([!is(first.check_state, 1)]);
      store.changeMessageStates([!first.note]);
      store.changeCanApplyColor(is(first.color_tab, 1));
    }
    store.changeColorId(text(first.color_id));
    store.changeColorName(text(first.color_name));
    store.changePriceDetail(records);
    // Two colours come as ids joined by a comma, such as "12,15".
    if (text(first.color_id).includes(',')) previewBus.emit('colorMap', false);
    this.createProduceData(first);
  }
}

/**
 * Failures of request, such as a bad status or broken JSON, end as null, so one lost sheet does
 * not stop the loop in collect.
 */
async function fetchSheet<T>(file: string): Promise<T | null> {
  try {
    return await request<T>(`${file}?v=${Math.random()}`);
  } catch {
    console.warn(`${file}不存在`);
    return null;
  }
}

/** By the number of their section. */
export async function fetchSellerPictures(host: string, id: string, type: string): Promise<[string, string[]][]> {
  const orderId = getQueryString('orderId') || undefined;
  const query = queryOf({ app: 'seller_show', fnn: 'mobile_list', yun3d_id: id, sourcetype: type, orderId });
  const reply = await request(`${host}/mapi/index.php?${query}`);
  // Section numbers are object keys and therefore texts, hence the callers' comparison with '5'. A
  // reply without data gives an empty list.
  return Object.entries((reply?.datas ?? {}) as object).map(([section, list]) => [section, picturesOf(list)]);
}
