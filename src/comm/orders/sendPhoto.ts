import { ref } from 'vue';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { take } from '@edit/framework/utils/take';
import { UUIDUtil } from '@edit/framework/utils/UUIDUtil';
import { phone } from '@phone/platform/Phone';
import { accountOf } from '../account/renewSession';
import { dropCopies } from '../files/dropCopies';
import { platformAddress } from '../requests/askPlatform';
import { errorOf, httpUpload, isSuccess, type ReplyEnvelope, type Result } from '../requests/plusHttp';
import { isDecided } from '../requests/press';
import { readData, readJson, removeData, saveData, toast } from '../tooler';
import { askOrders } from './askOrders';
import { loadOrder } from './loadOrder';
import type { OrderRecord } from './records';

/** A photo on its way to an order. By its id the server takes it only once, however often it is sent. */
interface Sending {
  readonly file: string;
  readonly request_id: string;
  /** Of the order, which may be deleted before the photo arrives. */
  readonly order_sn?: string;
  /** The order has gone on, or to somebody else. It is only sent again from the order's page. */
  readonly isRefused?: boolean;
}

const placeOf = (orderid: string): string => `${StorageUtil.PHOTO}${orderid} ${accountOf()}`;

type Answer = NonNullable<Awaited<Result<ReplyEnvelope>>>;

/** Earlier versions have kept a single one. */
const waitingIn = (place: string): readonly Sending[] =>
  [readJson<Sending | readonly Sending[]>(place) ?? []].flat() as readonly Sending[];

/** Tells views that the stored photos have changed. */
const changes = ref(0);

function keep(place: string, photos: readonly Sending[]): void {
  if (photos.length) saveData(place, JSON.stringify(photos));
  else removeData(place);
  changes.value++;
}

/** How many photos of an order are still only on this device. */
export function countWaiting(orderid: string): number {
  void changes.value;
  return waitingIn(placeOf(orderid)).length;
}

/** Between two tries, in ms: the first, and the longest. */
const PAUSES = { first: 15_000, longest: 10 * 60_000 };
let pause = PAUSES.first;
let timer: ReturnType<typeof setTimeout> | undefined;

/** The answers to photos that are being sent, by their place in the storage. */
const underWay = new Map<string, Promise<readonly Answer[]>>();

/**
 * Sends a photo of the building site. It stays on the device until it has arrived: often there is no network on site,
 * and the app has the only copy.
 * @returns an answer with the names of all photos of the order; null without one, as the user has been told
 */
export async function sendPhoto(orderid: string, file: string, order_sn?: string): Result<ReplyEnvelope> {
  const place = placeOf(orderid);
  const request_id = UUIDUtil.createUID();
  keep(place, [...waitingIn(place), { file, request_id, order_sn }]);
  pause = PAUSES.first;
  const answer = await sendPhotos(orderid, '上传中', request_id);
  if (waitingIn(place).some((photo) => photo.request_id === request_id))
    toast('上传失败，照片已保存在本机，联网后会自动上传');
  return answer;
}

/**
 * Sends the waiting photos of an order, one after the other.
 * @param loading text to show meanwhile; null when nobody waits
 * @param picked the photo that was just picked: a refusal of it isn't kept, since the user sees it
 */
export async function sendPhotos(orderid: string, loading: string | null = null, picked = ''): Result<ReplyEnvelope> {
  const place = placeOf(orderid);
  const sending = underWay.get(place) ?? sendAll(orderid, place, loading, picked).finally(() => underWay.delete(place));
  underWay.set(place, sending);
  const [only = null, ...more] = await sending;
  if (!only || (loading !== null && !more.length)) return only;
  // An answer may be older than the last photo, so the order is asked.
  const photos = (await loadOrder(orderid))?.extend_order_common?.house_imgarr;
  return photos ? { data: { code: 200, datas: photos } } : only;
}

/** Sends the waiting photos of all orders. */
export async function sendLeftPhotos(): Promise<void> {
  const end = ` ${accountOf()}`;
  const places = phone.storage.keys().filter((key) => key.startsWith(StorageUtil.PHOTO) && key.endsWith(end));
  for (const place of places) {
    if (waitingIn(place).every(({ isRefused }) => isRefused)) continue;
    if (await sendPhotos(place.slice(StorageUtil.PHOTO.length, -end.length))) toast('保存在本机的照片已上传');
  }
}

/** Tells the user that an order has refused a photo. They may be anywhere in the app, so it names the order. */
async function tellOfRefusal(orderid: string, known: string | undefined, reason: string): Promise<void> {
  const reply = await askOrders<OrderRecord>('getone', { id: orderid });
  const content = `订单${reply?.data.datas?.order_sn ?? known ?? ''}的照片没有上传：${reason}`;
  await phone.ask({ title: '提示', content, showCancel: false });
}

async function sendAll(
  orderid: string,
  place: string,
  loading: string | null,
  picked: string,
): Promise<readonly Answer[]> {
  const letGo = waitingIn(place).length > 0 && (await take(place)); // another tab may be sending them
  if (!letGo) return [];
  const answers: Answer[] = [];
  const refused = new Set<string>();
  const isSignedIn = (): boolean => Boolean(readData('key')) && placeOf(orderid) === place;
  try {
    for (let next; isSignedIn() && (next = waitingIn(place).find((photo) => !refused.has(photo.request_id)));) {
      const { file, request_id } = next;
      const fields = { orderid, request_id };
      const answer = await httpUpload(platformAddress('orders', 'imgup'), fields, { file }, { loading });
      const isThere = await phone.files.exists(file);
      const others = waitingIn(place).filter((photo) => photo.request_id !== request_id);
      if (isThere && isDecided(answer) && !isSuccess(answer.data) && request_id !== picked) {
        keep(place, [...others, { ...next, isRefused: true }]);
        if (!next.isRefused && !refused.size) void tellOfRefusal(orderid, next.order_sn, errorOf(answer.data));
        refused.add(request_id);
        continue;
      }
      const isLeft = isThere && !isDecided(answer);
      keep(place, isLeft ? [...others, next] : others); // back to the end, so that it doesn't hold up the others
      if (isLeft) {
        tryLater();
        break;
      }
      void dropCopies(file);
      if (!answer) continue;
      pause = PAUSES.first;
      if (isSuccess(answer.data)) answers.push(answer);
      else toast(errorOf(answer.data, '上传失败'));
    }
  } finally {
    letGo();
  }
  return answers;
}

/** Tries again later. Browsers don't report when a network is too slow for uploads. */
function tryLater(): void {
  clearTimeout(timer);
  timer = setTimeout(sendLeftPhotos, pause);
  pause = Math.min(2 * pause, PAUSES.longest);
}
