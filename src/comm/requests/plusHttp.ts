import { phone } from '@phone/platform/Phone';
import { accountOf, endSession, LOGIN, renewSession, suits } from '../account/renewSession';
import { readData, toast } from '../tooler';
import { isOwnHost } from './isOwnHost';

export type Fields = Readonly<Record<string, unknown>>;

/** How nearly every server answers. Codes and numbers come as numbers or as text. */
export interface ReplyEnvelope<T = any> {
  readonly code?: string | number;
  /** The payload; `error` in it is the reason of a refusal. */
  readonly datas?: T;
}

/** What callers get: the whole reply, or null when none came and the user has been told. */
export type Result<T = any> = Promise<{ readonly data: T } | null>;

const LOADING = '加载中';

export const isSuccess = (reply: ReplyEnvelope): boolean => Number(reply.code) === 200;

/** Refused, since others have changed the record after the `edit_time` that was sent as `base_time`. */
export const isOvertaken = (reply: ReplyEnvelope): boolean => !isSuccess(reply) && Boolean(reply.datas?.edit_time);

/** The reason of a refusal, or a general text. If others have changed the record, it asks to check it again. */
export function errorOf(reply: ReplyEnvelope, unknown = '操作失败，请稍后重试'): string {
  const { datas } = reply;
  const reason = String((typeof datas === 'string' ? datas : datas?.error) || unknown);
  return isOvertaken(reply) ? `${reason}，请核对后重试` : reason;
}

/**
 * Sends a request, with the session key unless the caller brings one. If the session has expired the user signs in
 * again, and the request is repeated. For another account, or without one, there is no answer.
 */
export function httpPost<T = ReplyEnvelope>(
  url: string,
  data: Fields = {},
  headers: Record<string, string> = {},
): Result<T> {
  const type = new Headers(headers).get('content-type') ?? 'application/json';
  return send(url, () => {
    const fields = withKey(url, data);
    const body = type.includes('urlencoded') ? toPairs(fields) : JSON.stringify(fields);
    return phone.request({ method: 'POST', url, headers: { ...headers, 'Content-Type': type }, body });
  });
}

/**
 * Asks for data of the signed-in member and their store. If another account has signed in meanwhile there is no answer,
 * or it would work under the former one's name.
 */
export async function askOwn<T = ReplyEnvelope>(url: string, data: Fields = {}): Result<T> {
  const [session, account] = [readData('key'), accountOf()];
  const reply = await httpPost<T>(url, data);
  return readData('key') === session || suits(account) ? reply : null;
}

/** Sends a request without the session key. The data go into the address. */
export function httpGet<T = ReplyEnvelope>(
  url: string,
  data: Fields = {},
  headers: Record<string, string> = {},
): Result<T> {
  const pairs = toPairs(data);
  const address = pairs ? `${url}${url.includes('?') ? '&' : '?'}${pairs}` : url;
  return send(url, () => phone.request({ method: 'GET', url: address, headers }));
}

interface UploadOptions {
  /** Text to show meanwhile. Null when nobody waits: then failures aren't told either. */
  readonly loading?: string | null;
  /** In ms. */
  readonly timeout?: number;
}

/** Uploads files by the name of their part, and fields with the session key. */
export function httpUpload<T = ReplyEnvelope>(
  url: string,
  data: Fields,
  files: Readonly<Record<string, string>>,
  { loading, timeout }: UploadOptions = {},
): Result<T> {
  return send(
    url,
    () => {
      const fields = Object.fromEntries(new URLSearchParams(toPairs(withKey(url, data))));
      return phone.upload({ url, fields, files, timeout });
    },
    loading,
  );
}

/** Adds the stored key, for our own servers only. */
function withKey(url: string, data: Fields): Fields {
  const key = data.key || (isOwnHost(url) && readData('key'));
  return key ? { ...data, key } : data;
}

const toPairs = (fields: Fields): string =>
  new URLSearchParams(
    Object.entries(fields)
      .filter(([, value]) => value != null)
      .map(([name, value]) => [name, String(value)]),
  ).toString();

async function send<T>(url: string, ask: () => Promise<{ text: string }>, loading: string | null = LOADING): Result<T> {
  const isSilent = loading === null || url.includes('fnn=form_type');
  const [session, account, { top: page }] = [readData('key'), accountOf(), phone.pages];
  if (!isSilent) phone.showLoading(loading!);
  let data: unknown;
  try {
    data = decode((await ask()).text);
  } catch (error) {
    if (loading !== null) toast((error as Error).message);
    return null;
  } finally {
    if (!isSilent) phone.hideLoading();
  }
  if (Number((data as ReplyEnvelope).code) !== 401) return { data: data as T };
  if (page?.route === LOGIN && phone.pages.top === page) {
    endSession();
    return new Promise(() => {}); // the sign-in page listens to the event
  }
  // The same account may have signed in meanwhile. The server has done nothing yet, so the request is repeated.
  const isRenewed = readData('key') !== session && Boolean(readData('key'));
  const goesOn = isRenewed
    ? suits(account)
    : await renewSession(errorOf(data as ReplyEnvelope, '登录已过期，请重新登录'));
  return goesOn ? send(url, ask, loading) : null;
}

/** Only records and texts with content pass, since callers read `code` and `datas`. */
function decode(text: string): unknown {
  try {
    const data = JSON.parse(text) as unknown;
    if (data !== null) return data;
  } catch {
    // A page, or half a reply.
  }
  throw new Error('服务器返回的数据有误，请稍后重试');
}
