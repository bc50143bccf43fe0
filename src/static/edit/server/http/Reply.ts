import { type JsonMap, parseMap } from '@edit/framework/records/VO';

/** How the servers answer nearly every call: a code and the payload, or the code of a refusal and its reason. */
export interface Reply extends JsonMap {
  readonly code?: string | number;
  readonly datas?: unknown;
}

export const codeOf = (reply: Reply): string => String(reply.code ?? '');

/** The reason of a refusal as the user reads it. */
export function errorOf({ datas }: Reply): string {
  const text = typeof datas === 'string' ? datas : parseMap(datas)?.error;
  return text == null ? '' : String(text);
}

/** Worth keeping: a reply that has been spoilt on its way, or refused, may be right the next time. */
export function isPayload(body: unknown): boolean {
  const reply = parseMap(body) as Reply | null;
  return reply?.datas != null && codeOf(reply) === '200';
}

/** A stored file, and not the refusal that a server may answer in its place. */
export function isFile(body: unknown): body is object {
  if (typeof body !== 'object' || body === null) return false;
  return !('code' in body) || Object.keys(body).some((key) => key !== 'code' && key !== 'datas');
}
