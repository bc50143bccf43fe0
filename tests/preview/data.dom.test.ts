/*
 * Checks how the preview page fills its store from the address bar and from the replies it
 * fetches. A test sets the page's address, lays out replies by fragments of the request address,
 * runs the initialisation or a loader, and then compares the store, the returned detail and the
 * recorded requests. The address has to be set first, because the code under test reads the ids
 * from it. Store, replies and record are renewed before each test. The hosts variable of the
 * environment decides which of two request forms the loader uses.
 */
import { createPinia, setActivePinia } from 'pinia';
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { createLoader } from '@edit/preview/data/createLoader';
import { fetchData, sellerData } from '@edit/preview/data/homeData';
import { PreviewData } from '@edit/preview/data/PreviewData';
import { previewBus } from '@edit/preview/PreviewEventBus';
import { usePreviewStore } from '@edit/preview/previewStore';

const HOST = 'https://shop.example.com';
/**
 * The last two ids come back in the requests below: 7 as sourcetype or type, 99 as yun3d_id or id.
 */
const U = '1-2-3-7-99';
const visit = (query: string): void => (window as any).happyDOM.setURL(`${HOST}/win/?${query}`);

let replies: Record<string, unknown>;
/** What was asked for, with the form or JSON that went along. */
let asked: { url: URL; body: any; headers: any }[];

beforeEach(() => {
  setActivePinia(createPinia());
  [replies, asked] = [{}, []];
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  vi.stubGlobal('fetch', async (address: string, init: RequestInit = {}) => {
    const url = new URL(address);
    asked.push({ url, body: init.body, headers: init.headers });
    // The first key contained in the address wins, so keys within one test must not match each
    // other's requests.
    const key = Object.keys(replies).find((part) => address.includes(part));
    const reply = key && replies[key];
    // An empty string counts as no reply as well, so the case of the empty reply below is a 404
    // without a body.
    if (!reply) return new Response('', { status: 404 });
    return new Response(typeof reply === 'string' ? reply : JSON.stringify(reply));
  });
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.unstubAllEnvs();
  vi.restoreAllMocks();
});

/** The platform answers, not a store's own server. */
const onPlatform = (): void => void vi.stubEnv('VITE_3D_HOSTS', 'shop.example');

describe('which models there are', () => {
  test('the one of the address, with and without its ids', async () => {
    visit(`u=${U}&url=${HOST}/a.zip`);
    await PreviewData.init();
    expect(usePreviewStore().urls).toMatchObject([{ key: '1', u: U, url: `${HOST}/a.zip`, sn: '' }]);
    // A new store is needed here, or the link of the first visit would still be in it. The empty
    // list then shows that a link without ids is not taken up.
    setActivePinia(createPinia());
    visit(`url=${HOST}/a.zip`);
    await PreviewData.init();
    expect(usePreviewStore().urls).toEqual([]);
  });

  test('those of an order', async () => {
    // `%26` is an encoded ampersand. The id must be decoded from the page's address and encoded
    // again in the request, or it would be cut off after 'abc'.
    visit('orderId=abc%26x');
    const line = { planname: '客厅', addnote: 2, check_state: '1' };
    replies.orderlist = {
      code: 200,
      datas: {
        plan_show: 1,
        show_offer: '1',
        color_tab: 2,
        plan_image_tab: 1,
        voted: '31',
        show_sys: 1,
        list: [
          {
            ...line,
            id: 30,
            goods_sn: 'D7-A-02',
            vr_url: `${HOST}/win/?url=${HOST}/b.zip&u=${U}`,
          },
          { ...line, id: 31, goods_sn: '' },
        ],
      },
    };
    await PreviewData.init();
    const store = usePreviewStore();
    expect(asked[0]!.url.searchParams.get('orderId')).toBe('abc&x');
    // The order has two lines but one link, because the second line has no vr_url. The number 30
    // becomes the string '30', and the key '02' is the last piece of 'D7-A-02'.
    expect(store.urls).toMatchObject([{ id: '30', key: '02', u: U, url: `${HOST}/b.zip`, name: '客厅' }]);
    // The states have one entry as well, matching the links and not the lines. The vote is kept
    // although it belongs to the line without a model.
    expect(store).toMatchObject({ vote: '31', messageStates: [true], confirmStates: [false], canApplyColor: false });
    expect(store.control).toMatchObject({ price: true });
    expect([store.imgs.main.visible, store.imgs.sys.visible, store.imgs.brand.visible]).toEqual([true, true, false]);
  });
});

describe('what belongs to a model', () => {
  const goods = {
    planname: '客厅窗',
    plan_img: 'a.png',
    topview_img: '',
    hole_image: 'h.png',
    setnum: '2',
    note: '',
    color_id: '31,32',
    color_name: '白/灰',
    show_offer: 2,
    check_state: 2,
    color_tab: 1,
    pro_name: '平开窗',
    pricejson_file: 'p.json',
    plan_path: 'x',
    edit_time: 1735689600,
    plan_l: 1500,
    plan_h: 1200,
    plan_w: 120,
    brand_name: '栎岸',
    sys_name: 'LA70',
    acreage: 1.8,
    plan_info: { install: '客厅' },
  };
  const sheet = {
    acreage: 1.8,
    amount: 100,
    length: 1500,
    height: 1200,
    width: 70,
    items: [{ count: 3, tmpDiscount: 0.9, discount: 0.8 }],
  };

  test('goods with their prices, from the platform', async () => {
    onPlatform();
    visit(`u=${U}&url=${HOST}/a.zip`);
    await PreviewData.init();
    // No reply is laid out for this price file, so fetching it ends in a 404.
    const bad = { ...goods, pricejson_file: 'gone.json' };
    replies.modelDetailById = {
      code: 200,
      datas: { plan_show: 1, info_tab: 1, plan_image_tab: 1, state: 1, plan: { windoor: [goods, bad], balcony: [] } },
    };
    // The address of a price sheet is put together from plan_path 'x' and pricejson_file 'p.json'.
    replies['/data/json/x/p.json'] = sheet;
    // Starts as true, so that a missing event fails the test just like a wrong value. The goods
    // have two colours, which makes false the expected answer.
    let isSingle = true;
    const subscription = previewBus.on('colorMap', (value) => (isSingle = value));
    const detail = await createLoader().getList(U);
    subscription.destory();

    // The goods without a readable sheet are left out of list and sums: 2 pieces and not 4. The
    // total of 600 equals the amount of 100 times 2 pieces times the item's count of 3. The
    // discount is the sheet's tmpDiscount of 0.9, not its 0.8.
    expect(detail).toMatchObject({ totalNum: 2, totalArea: 1.8, totalPrice: 600, showPrice: false });
    expect(detail!.list).toMatchObject([{ type: 'windoor', price: 100, discount: 0.9, size: '1500 x 1200 x 70' }]);
    expect(Object.fromEntries(asked[0]!.url.searchParams)).toMatchObject({ sourcetype: '7', yun3d_id: '99' });
    expect(isSingle).toBe(false);
    const store = usePreviewStore();
    expect(store).toMatchObject({
      confirmStates: [true],
      messageStates: [true],
      colorId: '31,32',
      produceVisible: true,
    });
    expect(store.imgs.main.list).toEqual(['a.png']);
    // Rows are looked up by label, so their order does not matter. The size of the opening takes
    // its depth of 120 from the plan, while the size in the list above takes 70 from the sheet.
    const rows = Object.fromEntries(store.produce.map(({ key, value }) => [key, value]));
    expect(rows).toMatchObject({
      系列产品: 'LA70-平开窗',
      门洞尺寸: '1500x1200x120',
      面积: '1.8㎡',
      安装位置: '客厅',
      备注: '无',
    });
    // edit_time is in seconds and falls on midnight UTC at the turn of a year, so the time zone of
    // the machine decides which of the two years is shown.
    expect(rows.修改时间).toMatch(/^202[45]\/\d\d\/\d\d \d\d:\d\d$/);
  });

  test('the other form of the reply, from a store’s own server', async () => {
    visit(`u=${U}`);
    const plain = { ...goods, pricejson_file: '' };
    // Here the goods are values of an object, mixed with settings such as color_tab and with a
    // null, and the loader has to pick them out.
    replies.modelPrice = { code: 200, datas: { color_tab: 1, gone: null, a: { ...goods }, b: plain } };
    // JSON leaves out a field that is undefined, so this sheet arrives without an amount, and its
    // goods are expected with a price of 0 and marked as old.
    replies['p.json'] = { ...sheet, amount: undefined };
    const detail = await createLoader().getList(U);
    expect(asked[0]!.headers).toMatchObject({ 'content-type': 'application/x-www-form-urlencoded' });
    // The body is JSON text although the content type names a form.
    expect(JSON.parse(asked[0]!.body)).toMatchObject({ type: '7', id: '99' });
    // All count, priced or not; the empty one in front leaves the page without pictures.
    expect(detail).toMatchObject({ totalNum: 4, totalPrice: 0, list: [{ old: true, price: 0 }, { setnum: '2' }] });
    expect(usePreviewStore()).toMatchObject({ produce: [], canApplyColor: true });
  });

  test.each([
    ['a refusal', { code: 400, datas: { error: 'x' } }],
    ['an empty reply', ''],
  ])('%s changes nothing', async (_what, reply) => {
    visit(`u=${U}`);
    replies.modelPrice = reply;
    // The whole state is compared as text, so a partial change before the failure would show too.
    // The call itself may reject or give undefined; both are accepted.
    const before = JSON.stringify(usePreviewStore().$state);
    expect(
      await createLoader()
        .getList(U)
        .catch(() => undefined),
    ).toBeUndefined();
    expect(JSON.stringify(usePreviewStore().$state)).toBe(before);
  });

  test('colours, series, seller and store', async () => {
    onPlatform();
    visit(`u=${U}`);
    await PreviewData.init();
    const store = usePreviewStore();
    store.changeControl({ sys: true });
    replies['fnn=sysdiss'] = {
      code: 200,
      datas: { color: [{ id: 1 }], sys_img: 's.png', brand_img: 'b.png', vr_name: '门店' },
    };
    // The same reply is laid out under two spellings of the address, one by query and one by path.
    replies['/api/index/sysdiss'] = replies['fnn=sysdiss'];
    replies.seller_show = { code: 200, datas: { 3: [{ pic_path: 'w.png' }], 5: [{ pic_path: 'x.png' }] } };
    replies.model_user = { code: 200, datas: { member_logo: 'l.png', vr_detail: '欢迎' } };
    const loader = createLoader();
    await loader.loadGoodsData(U);
    await loader.loadSellerData(U);
    await loader.loadStoreInfo(U);
    expect(store.colorList).toEqual([{ id: 1 }]);
    expect(store.shareInfo).toEqual({ storeName: '门店', planName: '', detail: '欢迎', img: 'l.png' });
    const { brand, shop, sys, win } = store.imgs;
    // Pictures of group 3 end up with the windows and those of group 5 with the shop. The brand
    // list stays empty although the reply names a brand picture.
    expect([brand, shop, sys, win].map(({ list }) => list)).toEqual([[], ['x.png'], ['s.png'], ['w.png']]);

    // These two take the bare model id instead of the joined ids, and they fill other fields of
    // the same store.
    await sellerData('99');
    await fetchData('99');
    expect(store).toMatchObject({ businessImages: ['x.png'], windoorImages: ['w.png'], seriesImages: ['s.png'] });
  });
});
