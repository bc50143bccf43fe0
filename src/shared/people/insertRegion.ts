const escape = (text: string): string => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');

const REGION = 3; // province, city and district

/**
 * Puts the names of a region and a community before an address, in place of those that stand there.
 * @param former names that may have been put there before
 */
export function insertRegion(
  address: string,
  names: readonly string[],
  mark: string,
  ...former: readonly (readonly string[])[]
): string {
  const prefixes = [names, ...former]
    .flatMap((words) => [words, words.slice(0, REGION)])
    .map((words) => words.filter(Boolean).map(escape).join('[\\s-]+'))
    .filter(Boolean)
    .sort((one, other) => other.length - one.length);
  const own = address.replace(new RegExp(`^\\s*(?:${prefixes.join('|')})(?:[\\s-]+|$)`), '').trim();
  return [names.filter(Boolean).join(mark), own].filter(Boolean).join(' ');
}
