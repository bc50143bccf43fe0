import { DWConfig } from '@edit/framework/session/DWConfig';
import { RunMode } from '@edit/framework/session/RunMode';

/** The store's own mark-up and discounts are for the platform's customers, and not for what the store itself pays. */
export const hasMarkup = (forStore = false): boolean => DWConfig.instance.runMode === RunMode.CVN && !forStore;
