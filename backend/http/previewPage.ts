/** Addresses under which the preview page is known, beside its own. */
const ALIASES = /^(?:win|h5-win\/preview|static\/edit\/preview)\/(index|error)?(?:\.html)?$/;

/** The built page behind an address; undefined for all but the preview's. */
export function previewPage(path: string, isModel: boolean): string | undefined {
  if (path === '' && isModel) return 'static/edit/preview/index.html';
  const match = ALIASES.exec(path);
  return match ? `static/edit/preview/${match[1] ?? 'index'}.html` : undefined;
}
