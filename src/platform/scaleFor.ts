/** In bytes. What is not larger goes out as it is. */
const LIMIT = 524_288;

/**
 * How much of both sides a photo keeps that is uploaded. It has both in its bytes: half of each leaves a quarter. What is
 * read off a photo of the site, such as a tape measure, must still be legible.
 */
export function scaleFor(bytes: number): number {
  const share = LIMIT / bytes;
  return share >= 1 ? 1 : Math.max(share, Math.min(0.5, Math.sqrt(share)));
}
