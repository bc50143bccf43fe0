import { phone } from '@phone/platform/Phone';

/** Folder of the pages that were downloaded after the app was installed. */
export const pagePath = '_doc/html';

/** Address of the downloaded pages; of those that came with the app when there are none, or none can be shown. */
export async function getHtmlPath(): Promise<string> {
  try {
    return await phone.files.toAddress(pagePath);
  } catch {
    return '/static/edit';
  }
}
