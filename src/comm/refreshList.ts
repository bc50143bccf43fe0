import { type OpenPage, phone } from '@phone/platform/Phone';

/** The list that has opened a page. */
export const listBelow = (page: OpenPage): OpenPage | undefined => {
  const { opened } = phone.pages;
  return opened[opened.indexOf(page) - 1];
};

/** Records have changed. The user may have gone back to their list before the answer came. */
export function askRefresh(list: OpenPage | undefined): void {
  if (list && phone.pages.opened.includes(list)) phone.pages.setOptions(list, { refresh: '1' });
}

/** Whether a page above has asked for it since the last time. */
export function takeRefresh(page: OpenPage): boolean {
  const isAsked = Number(page.options.refresh) === 1;
  if (isAsked) phone.pages.setOptions(page, {});
  return isAsked;
}
