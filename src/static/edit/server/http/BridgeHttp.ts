import { NoInstance } from '@edit/framework/core/NoInstance';
import { Network } from '@edit/framework/session/Network';
import { StorageUtil } from '@edit/framework/session/StorageUtil';
import { sendingTime } from '@shared/requests/sendingTime';
import { PhoneBridge, type PhoneRequest } from './PhoneBridge';
import { type Fields, readReply, type ReplyData, toPairs, withQuery } from './request';
import { SessionKey } from './SessionKey';

type Headers = PhoneRequest['headers'];

/** In ms, whatever the caller would wait; what is sent gets its own time. */
const TIMEOUT = 16_000;

/** Requests by the phone's own HTTP. They carry the stored session key, but not where one is asked for. */
export class BridgeHttp extends NoInstance {
  static get(url: string, fields: Fields = {}, headers: Headers = {}): Promise<ReplyData> {
    const all = SessionKey.add(url, fields, StorageUtil.local.getItem('key'), 'login/account');
    return send({ method: 'GET', url: withQuery(url, all), headers });
  }

  static post(url: string, fields: Fields = {}, headers: Headers = {}): Promise<ReplyData> {
    const key = StorageUtil.local.getItem('key');
    const all = SessionKey.add(url, fields, key, 'login/account', 'login/clerkweb');
    const isForm = Object.entries(headers).some(([name, value]) => /^content-type$/i.test(name) && /form/i.test(value));
    const type = isForm ? 'application/x-www-form-urlencoded' : 'application/json';
    return send({
      method: 'POST',
      url,
      headers: { ...headers, 'Content-Type': `${type};charset=utf-8` },
      body: isForm ? toPairs(all) : JSON.stringify(all),
    });
  }
}

async function send(wish: Omit<PhoneRequest, 'timeout'>): Promise<ReplyData> {
  if (!PhoneBridge.app?.request) throw new Error('not inside the phone app');
  const timeout = TIMEOUT + sendingTime(wish.body);
  const { status, text } = await Network.watch(PhoneBridge.app.request({ ...wish, timeout }));
  if (status !== 200) throw new Error(`status ${status}`);
  return readReply(text);
}
