import { ReferLogics } from '@edit/framework/registries/ReferLogics';
import { PlatformUtil } from '@edit/framework/utils/PlatformUtil';
import { PhoneUtil } from '@edit/kit/PhoneUtil';

/** Has a browser on a desk ask before its tab is closed over unsaved work. Phones lead out of the editor by themselves. */
export function askBeforeClosing(page: EventTarget = window): void {
  if (PhoneUtil.device || PlatformUtil.isMobile()) return;
  page.addEventListener('beforeunload', (event) => {
    if (ReferLogics.instance?.project.hasUnsavedWork) event.preventDefault();
  });
}
