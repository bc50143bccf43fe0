import { ReferLogics } from '@edit/framework/registries/ReferLogics';

/** The page is on its way out, and the device has all that was unsaved. */
let isKept = false;

/**
 * Stands at the ways out that lead past the editor: a closed tab, a reload, another address. A browser on a desk asks the
 * user. One on a phone doesn't, and may end a hidden page at any time, so the drawing is kept on the device when the page
 * is hidden.
 */
export function guardPage(page: EventTarget = window): void {
  const keep = (): void => void ReferLogics.instance?.project.keepUnsaved();
  page.addEventListener('beforeunload', (event) => {
    if (!isKept && ReferLogics.instance?.project.hasUnsavedWork) event.preventDefault();
  });
  page.addEventListener('visibilitychange', () => document.hidden && keep()); // of the document, on its way up
  page.addEventListener('pagehide', keep);
}

/** What was unsaved is offered again afterwards. */
export async function reloadPage(): Promise<void> {
  isKept = (await ReferLogics.instance?.project.keepUnsaved()) ?? true;
  window.location.reload();
}
