/** Paths of the demo's own files begin with this. */
export const FILES = 'data/upload/demo/';

/** A text that stands for the server's own address, without a closing "/". */
export const HERE = '<here>';

/**
 * A copy of a reply with full addresses: `base` ("http://host:port/") stands before every path of a demo file.
 */
export function withAddresses<T>(value: T, base: string): T {
  if (typeof value === 'string')
    return (value.startsWith(FILES) ? base + value : value === HERE ? base.slice(0, -1) : value) as T;
  if (Array.isArray(value)) return value.map((item) => withAddresses(item, base)) as T;
  if (value === null || typeof value !== 'object') return value;
  return Object.fromEntries(Object.entries(value).map(([key, item]) => [key, withAddresses(item, base)])) as T;
}
