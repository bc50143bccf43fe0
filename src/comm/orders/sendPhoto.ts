import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { take } from '@edit/framework/utils/take';
import { UUIDUtil } from '@edit/framework/utils/UUIDUtil';
import { phone } from '@phone/platform/Phone';
import { accountOf } from '../account/renewSession';
import { platformAddress } from '../askPlatform';
import { dropCopies } from '../dropCopies';
import { errorOf, httpUpload, isSuccess, type ReplyEnvelope, type Result } from '../plusHttp';
import { isDecided } from '../press';
import { readJson, removeData, saveData, toast } from '../tooler';

/** On its way to an order. By the id the server has it once, however often it is sent. */
interface Sending {
  readonly file: string;
  readonly request_id: string;
}

const placeOf = (orderid: string): string => `${StorageUtil.PHOTO}${orderid} ${accountOf()}`;

/** Earlier versions have kept a single one. */
const waitingIn = (place: string): readonly Sending[] =>
  [readJson<Sending | readonly Sending[]>(place) ?? []].flat() as readonly Sending[];

function keep(place: string, photos: readonly Sending[]): void {
  if (photos.length) saveData(place, JSON.stringify(photos));
  else removeData(place);
}

/** By their place. */
const underWay = new Map<string, Result<ReplyEnvelope>>();

/**
 * Sends a photo of the building site. Who took it with the app has it nowhere else, and often there is no network where a
 * window is measured: it waits on the device until it has arrived.
 */
export function sendPhoto(orderid: string, file: string): Result<ReplyEnvelope> {
  const place = placeOf(orderid);
  keep(place, [...waitingIn(place), { file, request_id: UUIDUtil.createUID() }]);
  return sendPhotos(orderid);
}

/**
 * Sends what waits for an order, one after the other.
 * @returns the answer to the last one, with the names of all photos of the order; null without one, as the user has been told
 */
export function sendPhotos(orderid: string): Result<ReplyEnvelope> {
  const place = placeOf(orderid);
  const sending = underWay.get(place) ?? sendAll(orderid, place).finally(() => underWay.delete(place));
  underWay.set(place, sending);
  return sending;
}

/** Of all orders: nobody has to remember where they have taken some. */
export async function sendLeftPhotos(): Promise<void> {
  const end = ` ${accountOf()}`;
  const places = phone.storage.keys().filter((key) => key.startsWith(StorageUtil.PHOTO) && key.endsWith(end));
  for (const place of places)
    if (await sendPhotos(place.slice(StorageUtil.PHOTO.length, -end.length))) toast('保存在本机的照片已上传');
}

async function sendAll(orderid: string, place: string): Result<ReplyEnvelope> {
  const letGo = waitingIn(place).length > 0 && (await take(place)); // another tab may be at it
  if (!letGo) return null;
  let last: Awaited<Result<ReplyEnvelope>> = null;
  try {
    for (let next; (next = waitingIn(place)[0]);) {
      const { file, request_id } = next;
      const fields = { orderid, request_id };
      const answer = await httpUpload(platformAddress('orders', 'imgup'), fields, { file }, { loading: '上传中' });
      const isLeft = !isDecided(answer) && (await phone.files.exists(file));
      const others = waitingIn(place).filter((photo) => photo.request_id !== request_id);
      keep(place, isLeft ? [...others, next] : others); // one that never arrives doesn't hold up the others
      if (isLeft) {
        toast('上传失败，照片已保存在本机，联网后会自动上传');
        return null;
      }
      void dropCopies(file);
      if (!answer) continue;
      if (isSuccess(answer.data)) last = answer;
      else toast(errorOf(answer.data, '上传失败'));
    }
    return last;
  } finally {
    letGo();
  }
}
