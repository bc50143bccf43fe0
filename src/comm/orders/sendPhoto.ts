import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { take } from '@edit/framework/utils/take';
import { UUIDUtil } from '@edit/framework/utils/UUIDUtil';
import { phone } from '@phone/platform/Phone';
import { accountOf } from '../account/renewSession';
import { platformAddress } from '../askPlatform';
import { dropCopies } from '../dropCopies';
import { once } from '../once';
import { httpUpload, type ReplyEnvelope, type Result } from '../plusHttp';
import { isDecided } from '../press';
import { readJson, removeData, saveData } from '../tooler';

const QUESTION = { title: '照片没有上传', content: '没有收到服务器的回复，是否重新上传？' };

/** On its way to an order. By the id the server has it once, however often it is sent. */
interface Sending {
  readonly file: string;
  readonly request_id: string;
}

const placeOf = (orderid: string): string => `${StorageUtil.PHOTO}${orderid} ${accountOf()}`;

/**
 * Sends a photo of the building site, one at a time. The answer has the names of all photos of the order. Who took it with
 * the app has it nowhere else, so it is kept until it has arrived or isn't wanted any more.
 */
export const sendPhoto = (orderid: string, file: string): Result<ReplyEnvelope> =>
  send(orderid, { file, request_id: UUIDUtil.createUID() });

/** Phones end an app that nobody sees, also over a slow upload: the photo is offered again. Null when there is none. */
export async function resumePhoto(orderid: string): Result<ReplyEnvelope> {
  const place = placeOf(orderid);
  const left = readJson<Sending>(place);
  const letGo = left && (await take(place)); // it may be on its way in another tab
  if (!letGo) return null;
  letGo();
  if ((await phone.files.exists(left.file)) && (await phone.ask(QUESTION))) return send(orderid, left);
  removeData(place);
  void dropCopies(left.file);
  return null;
}

async function send(orderid: string, sending: Sending): Result<ReplyEnvelope> {
  const { file, request_id } = sending;
  return once(`photo ${orderid}`, async () => {
    const place = placeOf(orderid);
    const letGo = await take(place);
    saveData(place, JSON.stringify(sending));
    try {
      for (;;) {
        const fields = { orderid, request_id };
        const answer = await httpUpload(platformAddress('orders', 'imgup'), fields, { file }, { loading: '上传中' });
        if (isDecided(answer) || !(await phone.ask(QUESTION))) return answer;
      }
    } finally {
      removeData(place);
      letGo?.();
      void dropCopies(file);
    }
  });
}
