import { NoInstance } from '@edit/framework/core/NoInstance';
import { flashvars } from '@edit/framework/session/flashvars';
import { BridgeHttp } from '@edit/server/http/BridgeHttp';
import { PhoneBridge } from '@edit/server/http/PhoneBridge';
import { type Fields, type ReplyData, request, toPairs } from '@edit/server/http/request';
import { SessionKey } from '@edit/server/http/SessionKey';

/** Calls that sign in are sent without a session key. */
const SIGN_IN = /login\/account|\/login\/clerkweb/;

/** Requests of the sign-in and welcome pages: JSON, with the session key unless the caller brings another one. */
export class PageHttpClient extends NoInstance {
  /** @param form for the calls that want the fields as a form */
  static post(url: string, body: Fields = {}, form = false): Promise<ReplyData> {
    const headers = { 'Content-Type': form ? 'application/x-www-form-urlencoded' : 'application/json' };
    if (PhoneBridge.hasRequests) return BridgeHttp.post(url, body, headers);
    const fields = SIGN_IN.test(url) ? body : { ...(flashvars.key && { key: flashvars.key }), ...body };
    const allowed = SessionKey.guard(url, fields);
    return request(url, {
      method: 'POST',
      headers,
      body: form ? toPairs(allowed) : JSON.stringify(allowed),
      seconds: 12,
    });
  }
}
