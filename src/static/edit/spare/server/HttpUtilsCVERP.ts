import { NoInstance } from '@edit/framework/core/NoInstance';
import { Logger } from '@edit/framework/messages/Logger';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { deliver, type Handler } from '@edit/server/http/deliver';
import { type Fields, type ReplyData, request, toForm, withQuery } from '@edit/server/http/request';
import { SessionKey } from '@edit/server/http/SessionKey';

const SECONDS = 30;

/** Requests that may take longer, never answered from kept replies. */
export class HttpUtilsCVERP extends NoInstance {
  static get(
    url: string,
    params: Fields = {},
    onResult: Handler<ReplyData> = null,
    onFault: Handler<unknown> = null,
  ): void {
    Logger.log(`[erp get config]${url}`);
    const fields = SessionKey.guard(url, params);
    deliver(request(withQuery(url, fields), { method: 'GET', seconds: SECONDS }), onResult, onFault);
  }

  static post(
    url: string,
    vars: Fields,
    onResult: Handler<ReplyData> = null,
    onFault: Handler<unknown> = null,
    _contentType = 'application/x-www-form-urlencoded;charset=utf-8',
  ): void {
    Logger.log(`[erp post config]${url}`);
    const body = toForm(SessionKey.add(url, vars, DWConfig.instance.key));
    deliver(
      request(url, { method: 'POST', headers: { Accept: 'text/plain;charset=utf-8' }, body, seconds: SECONDS }),
      onResult,
      onFault,
    );
  }
}
