/** How long to wait, in ms, in browsers that don't tell when they are idle. */
const QUIET = 2000;

/** Resolves when the page has nothing else to do. */
export const quietMoment = (): Promise<unknown> =>
  new Promise((resolve) =>
    'requestIdleCallback' in window ? requestIdleCallback(resolve) : setTimeout(resolve, QUIET),
  );
