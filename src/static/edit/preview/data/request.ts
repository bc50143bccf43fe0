import { PreviewEnv } from '../PreviewEnv';

/** What servers answer: a code and its data. */
export interface Reply {
  code: number;
  datas: any;
}

/** Values for an address; those without any stay away. */
export function queryOf(fields: Readonly<Record<string, unknown>>): string {
  const query = new URLSearchParams();
  for (const [key, value] of Object.entries(fields)) if (value !== undefined) query.set(key, String(value));
  return query.toString();
}

/**
 * Asks a server and reads its JSON, nothing when it has no sound answer.
 * @param body a form, or a record that goes out as JSON
 */
export async function request<T = Reply>(
  url: string,
  body?: FormData | object,
  headers?: Record<string, string>,
): Promise<T | null> {
  const address = new URL(url, window.location.href).href;
  if (!PreviewEnv.isKnown(address)) throw new Error(`${address} is on no known server`);
  const isForm = body instanceof FormData;
  const reply = await fetch(address, {
    ...(body && { method: 'POST', body: isForm ? body : JSON.stringify(body) }),
    headers: { ...(body && !isForm && { 'content-type': 'application/json' }), ...headers },
  });
  if (!reply.ok) throw new Error(`${address}: ${reply.status}`);
  const text = await reply.text();
  return text ? (JSON.parse(text) as T) : null;
}

/** A form with one part for each value. */
export function formOf(fields: Readonly<Record<string, unknown>>): FormData {
  const form = new FormData();
  for (const [key, value] of Object.entries(fields)) if (value !== undefined) form.set(key, String(value));
  return form;
}

/** Servers write numbers as texts as well. */
export const is = (value: unknown, number: number): boolean =>
  value != null && value !== '' && Number(value) === number;
