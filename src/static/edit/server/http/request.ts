import { EventBus } from '@edit/framework/messages/EventBus';
import { Network } from '@edit/framework/session/Network';
import { isPage } from '@shared/requests/isPage';
import { sendingTime } from '@shared/requests/sendingTime';

export type Fields = Readonly<Record<string, unknown>>;

/** What callers get of a reply. */
export interface ReplyData {
  /** Decoded when it is JSON, else the text. */
  readonly data: unknown;
}

/** An answer that says there is none. */
class StatusError extends Error {
  constructor(readonly status: number) {
    super(`status ${status}`);
  }
}

/** Whether a request has failed because the server has nothing at that address, and not on the way. */
export function isMissing(failure: unknown): boolean {
  const cause = failure instanceof Error ? failure.cause : null;
  return cause instanceof StatusError && [404, 410].includes(cause.status);
}

/** Of a network that wants people to sign in first. */
const SIGN_IN = 511;

/** Whether there is no way to the server. One that is late or answers something else may only be busy. */
export function isUnreached(failure: unknown): boolean {
  const cause = failure instanceof Error ? failure.cause : null;
  return cause instanceof TypeError || (cause instanceof StatusError && cause.status === SIGN_IN);
}

interface Wish {
  readonly method: 'GET' | 'POST';
  readonly headers?: Readonly<Record<string, string>>;
  readonly body?: BodyInit;
  /** Without the time that the body takes on its way. */
  readonly seconds: number;
  /** Gives the request up. */
  readonly controller?: AbortController;
}

/** Asks a server by the page's own means. Rejects when no whole answer comes in time, and for any status but 200 to 299. */
export async function request(url: string, wish: Wish): Promise<ReplyData> {
  const { seconds, controller = new AbortController(), ...init } = wish;
  const { signal } = controller;
  const patience = seconds * 1000 + sendingTime(init.body);
  const timer = setTimeout(() => controller.abort(new Error('服务器没有响应！')), patience);
  try {
    const response = await Network.watch(fetch(url, { ...init, signal }));
    if (!response.ok) throw new StatusError(response.status);
    return readReply(await response.text());
  } catch (error) {
    // Callers may show the message; the browser's own is for developers.
    throw signal.aborted ? signal.reason : new Error('网络连接失败！', { cause: error });
  } finally {
    clearTimeout(timer);
  }
}

/** Reads a reply. A web page in its place may come from elsewhere, so that the page probes the server. */
export function readReply(text: string): ReplyData {
  const data = decodeBody(text);
  if (isPage(data)) EventBus.emit('doubt');
  return { data };
}

export function decodeBody(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}

/** Values travel as texts, lists as their items joined by commas; what is missing is left out. */
function entries(fields: Fields): [string, string | Blob][] {
  return Object.entries(fields)
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => [name, value instanceof Blob ? value : String(value)]);
}

/** One part for each field. */
export function toForm(fields: Fields): FormData {
  const form = new FormData();
  for (const [name, value] of entries(fields)) form.append(name, value);
  return form;
}

export const toPairs = (fields: Fields): string =>
  new URLSearchParams(entries(fields) as [string, string][]).toString();

export function withQuery(url: string, fields: Fields): string {
  const pairs = toPairs(fields);
  return pairs ? `${url}${url.includes('?') ? '&' : '?'}${pairs}` : url;
}
