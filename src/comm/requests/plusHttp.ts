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

/** Refused, since others have changed the record after its `edit_time` that came along as `base_time`. */
export const isOvertaken = (reply: ReplyEnvelope): boolean => !isSuccess(reply) && Boolean(reply.datas?.edit_time);

/** The reason of a refusal, or what to say of one that gives none. Where others were faster, their form shows what they have written. */
export function errorOf(reply: ReplyEnvelope, unknown = '操作失败，请稍后重试'): string {
  const { datas } = reply;
  const reason = String((typeof datas === 'string' ? datas : datas?.error) || unknown);
  return isOvertaken(reply) ? `${reason}，请核对后重试` : reason;
}

/**
 * Asks a server, with the session key unless the caller brings one. When the session has expired the user signs in again
 * meanwhile, and the request goes on; for another account, or without one, there is no answer.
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
 * Asks what a server knows of the signed-in member and their store. There is no answer for whoever has signed in since: the
 * next one would draw and order under a name that isn't theirs.
 */
export async function askOwn<T = ReplyEnvelope>(url: string, data: Fields = {}): Result<T> {
  const [session, account] = [readData('key'), accountOf()];
  const reply = await httpPost<T>(url, data);
  return readData('key') === session || suits(account) ? reply : null;
}

/** Without the session key; the data go into the address. */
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
  /** Shown meanwhile. Null where nobody waits: a failure isn't told then either. */
  readonly loading?: string | null;
  /** In ms. */
  readonly timeout?: number;
}

/** Fields with the session key, and files by the name of their part. */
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

/** The stored key is for our own servers. */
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
    return new Promise(() => {}); // whoever signs in there hears of it
  }
  // The same account may have signed in since. Nothing was done yet, so that it is asked again.
  const isRenewed = readData('key') !== session && Boolean(readData('key'));
  const goesOn = isRenewed
    ? suits(account)
    : await renewSession(errorOf(data as ReplyEnvelope, '登录已过期，请重新登录'));
  return goesOn ? send(url, ask, loading) : null;
}

/** Callers read `code` and `datas` of whatever comes. */
function decode(text: string): unknown {
  try {
    const data = JSON.parse(text) as unknown;
    if (data !== null) return data;
  } catch {
    // A page, or half a reply.
  }
  throw new Error('服务器返回的数据有误，请稍后重试');
}
