/**
 * A deep copy as writing to JSON and reading back would give it, several times faster: missing values are dropped,
 * numbers that aren't finite become null, objects with a JSON form of their own take it.
 */
export function cloneJson<T>(value: T): T {
  return copy(value) as T;
}

function copy(value: unknown): unknown {
  if (typeof value === 'number') return Number.isFinite(value) ? value : null;
  if (typeof value !== 'object' || value === null) return value;
  if (Array.isArray(value)) return value.map((item) => (isAbsent(item) ? null : copy(item)));
  const own = value as Record<string, unknown>;
  if (typeof own.toJSON === 'function') return copy((own as { toJSON(): unknown }).toJSON());
  const result: Record<string, unknown> = {};
  // A stored "__proto__" would change the copy's class instead of becoming a key.
  for (const key of Object.keys(own)) if (!isAbsent(own[key]) && key !== '__proto__') result[key] = copy(own[key]);
  return result;
}

const isAbsent = (value: unknown): boolean => value === undefined || typeof value === 'function';
