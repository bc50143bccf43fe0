import type { IncomingMessage } from 'node:http';
import { Refusal, sessionEnded } from '../calls/Refusal';

/** Every client library of ours sends bodies in its own form, and some under the header of another one. */
export type BodyForm = 'none' | 'json' | 'urlencoded' | 'multipart';

export interface Body {
  readonly form: BodyForm;
  readonly values: ReadonlyMap<string, unknown>;
  /** Why there are no fields although some were sent. */
  readonly problem?: Refusal;
}

export interface Limits {
  /** Longest body, in bytes. */
  readonly limit: number;
  /**
   * What may come before the session's key, in bytes, and whether a key is one. A longer body without it is refused:
   * otherwise anybody could fill the memory.
   */
  readonly guard?: { readonly free: number; readonly isOpen: (key: string) => boolean };
}

export async function readBody(request: IncomingMessage, limits: Limits): Promise<Body> {
  try {
    return await parseBody(request, limits);
  } catch (problem) {
    if (problem instanceof Refusal) return { form: 'none', values: new Map(), problem };
    throw problem;
  }
}

async function parseBody(request: IncomingMessage, limits: Limits): Promise<Body> {
  const bytes = await collect(request, limits);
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

/** Reads a refused body to its end, too: clients only read the refusal after that. */
async function collect(request: IncomingMessage, { guard, limit }: Limits): Promise<Buffer> {
  const chunks: Buffer[] = [];
  let size = 0;
  let problem: Refusal | undefined;
  let isGuarded = guard !== undefined;
  try {
    for await (const chunk of request as AsyncIterable<Buffer>) {
      size += chunk.length;
      if (!problem) chunks.push(chunk);
      if (isGuarded && size > guard!.free) {
        isGuarded = false;
        const key = findKey(Buffer.concat(chunks).toString('latin1'));
        // The key may come later in the body, so this refusal doesn't sign anybody out.
        if (key === undefined) problem = new Refusal('请求内容过大：key 须在长字段之前');
        else if (!guard!.isOpen(key)) problem = sessionEnded();
      }
      if (size > limit) problem ??= new Refusal('请求内容过大');
      if (problem) chunks.length = 0;
    }
  } catch {
    throw new Refusal('请求中断');
  }
  if (problem) throw problem;
  return Buffer.concat(chunks);
}

/**
 * The session's key in the beginning of a body, whatever its form; undefined when it isn't there. A stranger writes the
 * text: each expression reads it about once, so a field has few headers.
 */
function findKey(text: string): string | undefined {
  const forms = [/name="key"\r\n(?:[^\r\n]+\r\n){0,3}\r\n([^\r]*)/, /"key"\s*:\s*"([^"]*)"/, /(?:^|&)key=([^&]*)/];
  return forms.map((form) => form.exec(text)?.[1]).find((key) => key !== undefined);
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
