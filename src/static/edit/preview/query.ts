/**
 * The value of a key in a query string, empty when it has none.
 *
 * The first entry with that key counts, in whatever case it is written. An escape stands for one character: "%41" for
 * the one with this code, "%u95e8" for one with a longer code.
 */
export function getQueryString(name: string, text = window.location.search.slice(1)): string {
  const wanted = name.toLowerCase();
  for (const entry of text.split('&')) {
    const at = entry.indexOf('=');
    if (at < 0 || entry.slice(0, at).toLowerCase() !== wanted) continue;
    return entry
      .slice(at + 1)
      .replace(/%u([0-9a-f]{4})|%([0-9a-f]{2})/gi, (_, long: string, short: string) =>
        String.fromCharCode(parseInt(long ?? short, 16)),
      );
  }
  return '';
}
