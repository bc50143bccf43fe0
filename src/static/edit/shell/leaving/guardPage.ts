import { ReferLogics } from '@edit/framework/registries/ReferLogics';

/**
 * Stands at the ways out that lead past the editor: a closed tab, a reload, another address. A browser on a desk asks the
 * user. One on a phone doesn't, and may end a hidden page at any time, so the drawing is kept on the device when the page
 * is hidden.
 */
export function guardPage(page: EventTarget = window): void {
  const keep = (): void => ReferLogics.instance?.project.keepUnsaved();
  page.addEventListener('beforeunload', (event) => {
    if (ReferLogics.instance?.project.hasUnsavedWork) event.preventDefault();
  });
  page.addEventListener('visibilitychange', () => document.hidden && keep()); // of the document, on its way up
  page.addEventListener('pagehide', keep);
}
