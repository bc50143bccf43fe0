import { renewPictures } from '@edit/framework/utils/renewPictures';
import { toast } from '@phone/comm/tooler';
import { phone } from '@phone/platform/Phone';

/** Pause before this starts, so that the first pages load before it, in ms. */
const DELAY = 10_000;

/** What the app does once at its start, whatever page is open. */
export function launch(): void {
  phone.onLowMemory(() => toast('内存不足,可能导致应用崩溃'));
  phone.onReconnect(renewPictures);
  const sendPhotos = async (): Promise<void> => (await import('./comm/orders/sendPhoto')).sendLeftPhotos();
  phone.onReconnect(sendPhotos);
  setTimeout(sendPhotos, DELAY);
  if (phone.canInstall) setTimeout(async () => (await import('./appUpdater')).appUpdater.checkUpdate(), DELAY);
}
