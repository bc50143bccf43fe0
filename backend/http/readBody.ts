import type { IncomingMessage } from 'node:http';
import { Refusal } from './Refusal';

/** Every client library of ours sends bodies in its own form, and some under the header of another one. */
export type BodyForm = 'none' | 'json' | 'urlencoded' | 'multipart';

export interface Body {
  readonly form: BodyForm;
  readonly values: ReadonlyMap<string, unknown>;
  /** Why there are no fields although some were sent. */
  readonly problem?: Refusal;
}

/** @param limit in bytes */
export async function readBody(request: IncomingMessage, limit: number): Promise<Body> {
  try {
    return await parseBody(request, limit);
  } catch (problem) {
    if (problem instanceof Refusal) return { form: 'none', values: new Map(), problem };
    throw problem;
  }
}

async function parseBody(request: IncomingMessage, limit: number): Promise<Body> {
  const bytes = await collect(request, limit);
  if (bytes.length === 0) return { form: 'none', values: new Map() };

  const type = request.headers['content-type'] ?? '';
  try {
    if (type.toLowerCase().startsWith('multipart/')) {
      const form = await new Response(new Uint8Array(bytes), { headers: { 'content-type': type } }).formData();
      return { form: 'multipart', values: gather(form) };
    }
    const text = bytes.toString('utf8');
    if (!/^\s*[{[]/.test(text)) return { form: 'urlencoded', values: gather(new URLSearchParams(text)) };
    const record: unknown = JSON.parse(text);
    if (Array.isArray(record)) throw new Refusal('请求内容格式错误');
    return { form: 'json', values: new Map(Object.entries(record as object)) };
  } catch {
    throw new Refusal('请求内容格式错误');
  }
}

/** A body that is too long is still taken in to its end: only then does the client read the refusal. */
async function collect(request: IncomingMessage, limit: number): Promise<Buffer> {
  const chunks: Buffer[] = [];
  let size = 0;
  try {
    for await (const chunk of request as AsyncIterable<Buffer>) {
      size += chunk.length;
      if (size <= limit) chunks.push(chunk);
      else chunks.length = 0;
    }
  } catch {
    throw new Refusal('请求中断');
  }
  if (size > limit) throw new Refusal('请求内容过大');
  return Buffer.concat(chunks);
}

/** A repeated field becomes a list. */
export function gather(entries: Iterable<[string, unknown]>): Map<string, unknown> {
  const values = new Map<string, unknown>();
  for (const [name, value] of entries) {
    const known = values.get(name);
    if (known === undefined) values.set(name, value);
    else if (Array.isArray(known)) known.push(value);
    else values.set(name, [known, value]);
  }
  return values;
}
