/*
 * Reads the windows of an order into the store and passes votes to the server, both through
 * getShortHost. getLinks turns the goods lines into links with toLink, then sets the switches and
 * the visible sections from the same reply; without lines it leaves the page. sendVote reduces a
 * reply to its data, a refusal or undefined.
 */
import { leave } from '../leave';
import { PreviewEnv } from '../PreviewEnv';
import { type GoodsItem, type Link, usePreviewStore } from '../previewStore';
import { getQueryString } from '../query';
import { formOf, is, request } from './request';

const text = (value: unknown): string => (value == null ? '' : String(value));

export interface VoteReply {
  msg: string;
  /** Of the vote, for the details that follow it. */
  id?: string;
  /** The server has refused it; `msg` says why. */
  error?: true;
}

/** What the page asks for an order. */
export abstract class PreviewApi {
  /** The windows of the order that the address names. */
  static async getLinks(): Promise<void> {
    const orderId = encodeURIComponent(getQueryString('orderId'));
    const url = `${PreviewEnv.getShortHost}/mapi/index.php?app=order_mobile&fnn=orderlist&orderId=${orderId}`;
    // A failed request is only logged; the order then counts as empty, which ends in leave below.
    const reply = await request(url).catch((error: unknown) => console.warn(error));
    const order = reply?.datas ?? {};
    const list: GoodsItem[] = Array.isArray(order.list) ? order.list : [];
    // The promise of leave never settles, so a caller that awaits getLinks goes no further with an
    // empty store.
    if (is(order.plan_show, 2) || !list.length) return leave();

    // Lines without a key drop out before the states are mapped, so urls, messageStates and
    // confirmStates share their indexes.
    const urls = list.map(toLink).filter(({ key }) => key);
    const store = usePreviewStore();
    store.changeControl({ price: is(order.show_offer, 1) });
    store.changeStoreState({
      canApplyColor: is(order.color_tab, 1),
      holeImageVisible: is(order.hole_image_tab, 1),
      mainImageVisible: is(order.plan_image_tab, 1),
      urls,
      vote: text(order.voted),
      messageStates: urls.map(({ item }) => is(item.addnote, 2)),
      confirmStates: urls.map(({ item }) => is(item.check_state, 2)),
    });
    store.changeImgVisible({
      main: is(order.plan_image_tab, 1),
      hole: is(order.hole_image_tab, 1),
      brand: is(order.show_brand, 1),
      sys: is(order.show_sys, 1),
      win: is(order.show_windoor, 1),
      shop: is(order.show_service, 1),
    });
  }

  static async sendVote(fields: Readonly<Record<string, unknown>>): Promise<VoteReply | undefined> {
    const url = `${PreviewEnv.getShortHost}/mapi/index.php?app=orders&fnn=vote`;
    const reply = await request(url, formOf(fields));
    if (reply?.code === 200) return reply.datas as VoteReply;
    if (reply?.code === 400) return { msg: String(reply.datas?.error ?? reply.datas), error: true };
    return undefined;
  }
}

function toLink(item: GoodsItem): Link {
  // The part after the last "?", or the whole text without one. Below, a goods_sn of "A12-3" gives
  // the key "3".
  const query = text(item.vr_url).split('?').at(-1)!;
  const sn = text(item.goods_sn);
  return {
    url: getQueryString('url', query),
    u: getQueryString('u', query),
    sn,
    name: text(item.planname),
    id: text(item.id),
    key: sn.split('-').at(-1)!,
    item,
  };
}
