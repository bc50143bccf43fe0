/** Leaves for the page that says that there is nothing to see. */
export function leave(): Promise<never> {
  window.location.replace(new URL('./error', window.location.href));
  return new Promise<never>(() => {}); // the page goes away
}
