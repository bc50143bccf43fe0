/** Resolves with the work, or without it after so many ms: what is only nice to have first holds up nothing. */
export const atMost = (patience: number, work: Promise<unknown>): Promise<unknown> =>
  Promise.race([work, new Promise((resolve) => setTimeout(resolve, patience))]);
