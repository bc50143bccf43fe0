import { EventBus } from '@edit/framework/messages/EventBus';
import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { DWConfig } from '@edit/framework/session/DWConfig';
import { DWPresenter } from '@edit/framework/session/DWPresenter';
import { MathUtil } from '@edit/geometry/MathUtil';

/** Between the last edit and its copy on the device, in ms: 3 for each part, since large plans take longer to copy. */
const restAfter = (parts: number): number => MathUtil.clamp(3 * parts, 300, 1500);

/** The page is being reloaded, and the device has all that was unsaved. */
let isKept = false;

/**
 * Protects unsaved work when the page is closed, reloaded or left for another address. Browsers on a desk ask the user.
 * Those on a phone don't, and may end a hidden page at any time, so the drawing is kept on the device when the page is
 * hidden.
 */
export function guardPage(page: EventTarget = window): void {
  page.addEventListener('beforeunload', (event) => {
    if (isKept || !ReferLogics.instance?.project.work.isUnsaved) return;
    keep(); // while the user reads the question
    event.preventDefault();
  });
  page.addEventListener('visibilitychange', () => document.hidden && keep()); // of the document, on its way up
  page.addEventListener('pagehide', keep);
}

const keep = (): void => void ReferLogics.instance?.project.work.keepUnsaved();

/**
 * Keeps the drawing whenever the user rests: a page that crashes has no time for it, and one that closes may have too
 * little.
 */
export function keepAtRest(): void {
  let timer = 0;
  EventBus.on('updateBtn', () => {
    clearTimeout(timer);
    const copy = (): void => void (DWPresenter.instance.executing || keep()); // this runs again when the command ends
    timer = window.setTimeout(copy, restAfter(DWConfig.instance.project.data?.parts.length ?? 0));
  });
}

/** Reloads the page, which then opens the unsaved drawing again. */
export async function reloadPage(): Promise<void> {
  isKept = (await ReferLogics.instance?.project.work.keepUnsaved()) ?? true;
  window.location.reload();
}
