/** Resolves with the work, or without it after so many ms, for work that must not hold up the rest. */
export const atMost = (patience: number, work: Promise<unknown>): Promise<unknown> =>
  Promise.race([work, new Promise((resolve) => setTimeout(resolve, patience))]);
