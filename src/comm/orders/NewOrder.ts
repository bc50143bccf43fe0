import { isSomebodyElse } from '@edit/catalog/business/isSomebodyElse';
import { pick } from '@edit/framework/records/pick';
import { UUIDUtil } from '@edit/framework/utils/UUIDUtil';
import { isSame } from '@edit/server/http/isMeantAgain';
import { LastingCalls } from '@edit/server/http/LastingCalls';
import { phone } from '@phone/platform/Phone';
import { accountOf } from '../account/renewSession';
import { appConfig } from '../appConfig';
import { dropCopies } from '../files/dropCopies';
import { errorOf, type Fields, isSuccess, type ReplyEnvelope, type Result } from '../requests/plusHttp';
import { isDecided } from '../requests/press';
import { timeOf } from '../timeOf';
import { toast } from '../tooler';
import { askOrders } from './askOrders';
import { correctOrder } from './correctOrder';
import type { OrderRecord } from './records';

export interface Buyer {
  readonly buyer_name: string;
  readonly buyer_phone: string;
}

/** What a form sends, in the names of the server. */
type Wish = Buyer & Fields;
type Ask = (wish: Wish, pictures: readonly string[]) => Result<ReplyEnvelope>;

/** An order as it went out. */
export interface SentOrder {
  readonly wish: Wish;
  /** Paths of the pictures that go along. */
  readonly pictures: readonly string[];
  /** What was wanted with each further press: it may have arrived, too. */
  readonly later?: readonly Wish[];
}

interface Sending extends SentOrder {
  readonly ask: Ask;
}

const nameOfSent = (): string => `sentOrder ${accountOf()}`;

const keepSent = ({ pictures, wish }: SentOrder): void => LastingCalls.keep(nameOfSent(), wish, pictures);

/** Who fills in another form means a lost order only by the very same texts. */
function findSent(next: Wish): SentOrder | null {
  const last = LastingCalls.find(nameOfSent(), (sent) => isSame(sent, next));
  return last ? { wish: last.fields as Wish, pictures: last.pictures ?? [] } : null;
}

/** As long as the form says this, the next press looks at the customer's orders and sends nothing. */
const UNSURE = '没有收到服务器的回复，订单可能已经创建。请在网络恢复后再次点击，先核对该顾客的订单。';

/** The answer to a repeat is about an order that the user can't see any more, or that is no more. */
const GONE = {
  title: '提示',
  content: '上次提交的订单已经创建，但刚刚被其他人删除或转给了其他业务员。是否重新下单？',
};

/**
 * Sends new orders. Where no answer comes, an order may have arrived all the same: the form says what the server has of
 * the customer, and sends again only after that. The same call goes out then, which a server does once; what was typed
 * since follows as a change of the order.
 */
export class NewOrder {
  /** For the form. */
  notice = '';
  /** The notice names the order that it may have become. Who finds it there loses nothing by leaving the form. */
  isNamed = false;
  /** The one that got no answer. */
  private lost: Sending | null = null;
  /** The one that waits for its answer. */
  private waiting: Sending | null = null;
  /** Closing the form doesn't call back what is on its way. */
  private isSending = false;
  /** Counts those that were given up. */
  private forms = 0;
  /** The one that the form is a draft of. */
  private draft: SentOrder | null = null;

  /** @param reload shows what has arrived in the list below the form */
  constructor(private readonly reload: () => unknown = () => {}) {}

  /**
   * The server's answer when it has accepted the order. The user is told of a refusal.
   * @param ask sends the fields, with the pictures if there are any
   */
  async send(fields: Wish, ask: Ask, pictures: readonly string[] = []): Promise<ReplyEnvelope | null> {
    if (this.isSending) {
      toast('上一单正在提交，请稍候');
      return null;
    }
    this.isSending = true;
    try {
      const wish = { ...fields, request_id: UUIDUtil.createUID() };
      await this.recall(wish, ask);
      return await this.sendAlone({ wish, pictures, ask });
    } finally {
      this.isSending = false;
    }
  }

  /** Who closes the app since it waits too long, and fills in the form again, means the same order. */
  private async recall(next: Wish, ask: Ask): Promise<void> {
    const { draft, lost } = this;
    if (lost) return;
    const last = isAbout(draft, next) ? draft : findSent(next);
    if (!last) return;
    const areThere = await Promise.all(last.pictures.map((path) => phone.files.exists(path)));
    this.lost = { ...last, pictures: last.pictures.filter((_path, i) => areThere[i]), ask };
    this.notice = UNSURE;
  }

  private async sendAlone(next: Sending): Promise<ReplyEnvelope | null> {
    const { lost } = this;
    const isRepeat = isAbout(lost, next.wish);
    const first = isRepeat ? { ...lost, later: [...(lost.later ?? []), next.wish] } : next; // what it may be by now
    if (lost && this.notice === UNSURE) {
      if (isRepeat) this.lost = first;
      await this.look(lost.wish);
      return null;
    }
    this.notice = '';
    this.isNamed = false;
    keepSent(first);
    this.waiting = first;
    const { forms } = this;
    const { ask, pictures, wish } = isRepeat ? repeatOf(lost, next) : next;
    const reply = await ask(wish, pictures).finally(() => (this.waiting = null));
    if (!isDecided(reply)) {
      if (forms !== this.forms) return null;
      this.lost = first;
      await this.look(first.wish);
      return null;
    }
    this.lost = this.draft = null;
    LastingCalls.drop(first.wish);
    if (!isSuccess(reply.data)) {
      toast(errorOf(reply.data));
      return null;
    }
    if (isRepeat) {
      const made = await this.findMade(reply.data, lost.wish);
      if (made === undefined) return (await phone.ask(GONE)) ? this.sendAlone(next) : null;
      await correctOrder(made, made?.order_id ?? reply.data.order_id ?? '', first, next);
    }
    void dropCopies(...first.pictures); // further ones may still wait for the network
    return reply.data;
  }

  /** What has no answer so far, for a draft of the form. */
  get unanswered(): SentOrder | null {
    const order = this.waiting ?? this.lost ?? this.draft;
    return order && pick(order, 'wish', 'pictures', 'later');
  }

  /** Who goes on with the draft means the same order. */
  resume(order: SentOrder | null | undefined): void {
    if (!order) return;
    keepSent(order);
    this.draft = order;
    this.notice = UNSURE;
  }

  /** Who has given the form up and writes something else means another order, also for the same customer. */
  giveUp(): void {
    this.forms++;
    this.notice = '';
    this.isNamed = false;
    this.lost = this.waiting = this.draft = null;
    LastingCalls.giveUp((name) => name === nameOfSent());
  }

  /**
   * The order that a repeated answer is about: a colleague may have deleted it by now, or made another one for the same
   * customer. Without its id it is the customer's newest.
   */
  private async findMade({ order_id: id }: ReplyEnvelope, buyer: Buyer): Promise<OrderRecord | null | undefined> {
    if (!id) return this.findLast(buyer);
    const reply = await askOrders<OrderRecord>('getone', { id });
    if (!isDecided(reply)) return null;
    return isSuccess(reply.data) ? (reply.data.datas ?? null) : undefined;
  }

  /** The customer's newest order; undefined when there is none, null when the server doesn't say. */
  private async findLast({ buyer_name, buyer_phone }: Buyer): Promise<OrderRecord | null | undefined> {
    const wish = { currentPage: 1, order_state: 'all', buyer_name, buyer_phone };
    const reply = await askOrders<{ list?: OrderRecord[] }>('list', wish);
    return reply?.data.datas && isSuccess(reply.data) ? reply.data.datas.list?.[0] : null;
  }

  private async look(buyer: Wish): Promise<void> {
    this.notice = UNSURE;
    const { forms } = this;
    const last = await this.findLast(buyer);
    if (last === null) return;
    void this.reload();
    if (forms !== this.forms) return; // the next form has nothing to do with it
    LastingCalls.drop(buyer); // whoever fills in another form now knows of it
    const { buyer_name } = buyer;
    this.isNamed = last !== undefined;
    const about =
      last && [appConfig.getCurState(last), last.add_username, timeOf(last.add_time)].filter(Boolean).join('，');
    this.notice = last
      ? `没有收到服务器的回复。${buyer_name}最近的订单是 ${last.order_sn}（${about}）。如果就是这一单，请取消；否则可以再次提交。`
      : `没有收到服务器的回复，${buyer_name}还没有订单，可以再次提交。`;
  }
}

/** Whether a wish is still that of an order without an answer, which may have been corrected since. */
const isAbout = <T extends SentOrder>(sent: T | null, next: Wish): sent is T =>
  sent !== null && [sent.wish, ...(sent.later ?? [])].some((one) => isSameOrder(one, next));

/** For the same customer, and of the same plans if there are any. */
const isSameOrder = ({ buyer_name, buyer_phone, id }: Wish, next: Wish): boolean =>
  id === next.id && !isSomebodyElse([buyer_name, buyer_phone], [next.buyer_name, next.buyer_phone]);

/**
 * By the same id the server makes one order. It is found by its customer afterwards, so that one who was corrected follows
 * as a change, like further pictures.
 */
function repeatOf(lost: Sending, next: Sending): Sending {
  const { buyer_name, buyer_phone, request_id } = lost.wish;
  const isSameBuyer = buyer_name === next.wish.buyer_name && buyer_phone === next.wish.buyer_phone;
  return isSameBuyer ? { ...lost, wish: { ...next.wish, request_id } } : lost;
}
