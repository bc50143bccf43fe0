import { NoInstance } from '@edit/framework/core/NoInstance';
import { flashvars } from '@edit/framework/session/flashvars';
import { UUIDUtil } from '@edit/framework/utils/UUIDUtil';
import { BridgeHttp } from './BridgeHttp';
import { PhoneBridge } from './PhoneBridge';
import { type Fields, type ReplyData, request, toForm } from './request';
import { SessionKey } from './SessionKey';
import { SessionRenewal } from './SessionRenewal';

type Headers = Readonly<Record<string, string>>;

const SECONDS = 12;

const isPhone = (): boolean => PhoneBridge.hasRequests && navigator.userAgent.includes('Plus');

/** Requests of the page and its panels. They carry the session key, but not where one is asked for. */
export class HttpClient extends NoInstance {
  static get(url: string): Promise<ReplyData> {
    return isPhone() ? BridgeHttp.get(url) : request(url, { method: 'GET', seconds: SECONDS });
  }

  /** A form, or JSON when the headers say so. */
  static post(url: string, body: Fields = {}, headers: Headers = {}): Promise<ReplyData> {
    if (isPhone()) return BridgeHttp.post(url, body, headers);
    const { key } = flashvars;
    const isJson = Object.entries(headers).some(([name, value]) => /^content-type$/i.test(name) && /json/i.test(value));
    const fields = isJson
      ? SessionKey.add(url, body, key)
      : SessionKey.add(url, body, key, 'app=member_index', 'login/account', 'login/clerkweb');
    return SessionRenewal.send(fields, (now) =>
      request(url, {
        method: 'POST',
        headers,
        body: isJson ? JSON.stringify(now) : toForm(now),
        seconds: SECONDS,
      }),
    );
  }

  /** As `post`, for what adds or changes something, see `LoadDataCommand.processChange`. */
  static change(url: string, wish: Fields): Promise<ReplyData> {
    return HttpClient.post(url, { request_id: UUIDUtil.createUID(), ...wish });
  }
}
