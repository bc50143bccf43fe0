import { type OpenPage, phone } from '@phone/platform/Phone';

/** A page that has changed records has the list below it shown anew. */
export function askRefresh(): void {
  const below = phone.pages.opened.at(-2);
  if (below) phone.pages.setOptions(below, { refresh: '1' });
}

/** Whether a page above has asked for it since the last time. */
export function takeRefresh(page: OpenPage): boolean {
  const isAsked = Number(page.options.refresh) === 1;
  if (isAsked) phone.pages.setOptions(page, {});
  return isAsked;
}
