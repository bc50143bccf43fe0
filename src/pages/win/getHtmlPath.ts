import { phone } from '@phone/platform/Phone';

/** Folder of the pages that were downloaded after the app was installed. */
export const pagePath = '_doc/html';

/** Address of the downloaded pages or, if those can't be shown, of the ones that came with the app. */
export async function getHtmlPath(): Promise<string> {
  try {
    return await phone.files.toAddress(pagePath);
  } catch {
    return '/static/edit';
  }
}
