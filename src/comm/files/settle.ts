/** How an operation on the phone ended. It never rejects; `msg` is its value, or the reason of a failure. */
export type Outcome<T = unknown> =
  { readonly suc: true; readonly msg: T } | { readonly suc: false; readonly msg: string };

export async function settle<T>(work: () => Promise<T>): Promise<Outcome<T>> {
  try {
    return { suc: true, msg: await work() };
  } catch (error) {
    return { suc: false, msg: error instanceof Error ? error.message : String(error) };
  }
}
