/** In bytes a second: a phone at the edge of its network still sends as much. */
const SLOWEST = 30_000;

/** What a request may take longer because of what it brings along, in ms: large plans come with all their pictures. */
export function sendingTime(body: BodyInit | null = null): number {
  const parts = body instanceof FormData ? [...body.values()] : [body];
  const bytes = parts.reduce((sum, part) => sum + sizeOf(part), 0);
  return (bytes / SLOWEST) * 1000;
}

function sizeOf(part: unknown): number {
  if (part instanceof Blob) return part.size;
  return typeof part === 'string' ? part.length : 0;
}
