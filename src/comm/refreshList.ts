import { type OpenPage, phone } from '@phone/platform/Phone';

/** The list that has opened a page. */
export const listBelow = (page: OpenPage): OpenPage | undefined => {
  const { opened } = phone.pages;
  return opened[opened.indexOf(page) - 1];
};

/** Asks a list to load its records again. It may be closed by the time of the answer. */
export function askRefresh(list: OpenPage | undefined): void {
  if (list && phone.pages.opened.includes(list)) phone.pages.setOptions(list, { refresh: '1' });
}

/** Whether `askRefresh` was called since the last time. */
export function takeRefresh(page: OpenPage): boolean {
  const isAsked = Number(page.options.refresh) === 1;
  if (isAsked) phone.pages.setOptions(page, {});
  return isAsked;
}
