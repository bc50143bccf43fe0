/** Where browsers don't tell, a page has started after so long, in ms. */
const QUIET = 2000;

/** Resolves when the page has nothing else to do. */
export const quietMoment = (): Promise<unknown> =>
  new Promise((resolve) =>
    'requestIdleCallback' in window ? requestIdleCallback(resolve) : setTimeout(resolve, QUIET),
  );
