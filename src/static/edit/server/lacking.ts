/** Records that have come without something they need. They can be worked with; the next load brings it. */
const lacking = new WeakSet<object>();
/** Records for which the server has refused it. It is asked again when the user wants a check, not at each opening. */
const refused = new WeakSet<object>();

export const markLacking = (...records: readonly object[]): void => records.forEach((record) => lacking.add(record));

export const markRefused = (...records: readonly object[]): void => records.forEach((record) => refused.add(record));

export const isLacking = (record: object): boolean => lacking.has(record);

/** True for a record that lacked something, which then counts as coming. */
export function completeLacking(record: object): boolean {
  const wasRefused = refused.delete(record);
  return lacking.delete(record) || wasRefused;
}

/** Records that are there, while a load is still on its way to what they need. */
const coming = new WeakMap<object, Promise<unknown>>();

export function markComing(records: readonly object[], work: Promise<unknown>): void {
  for (const record of records) coming.set(record, work);
  const arrived = (): void => records.forEach((record) => coming.get(record) === work && coming.delete(record));
  work.then(arrived, arrived);
}

export const isComing = (record: object): boolean => coming.has(record);

/** Whether others may be made after the record. */
export const isWhole = (record: object): boolean => !lacking.has(record) && !refused.has(record) && !coming.has(record);

/** Resolves once the load has ended, well or not. */
export const whenWhole = (records: readonly object[]): Promise<unknown> =>
  Promise.allSettled(records.flatMap((record) => coming.get(record) ?? []));

/**
 * The ids that have to be loaded, or waited for: they have no record, or one that isn't whole.
 * @param again also those that the server has refused something for
 */
export function idsToLoad(
  ids: readonly string[],
  find: (id: string) => object | null | undefined,
  again = false,
): string[] {
  return ids.filter((id) => {
    const record = find(id);
    return !record || isLacking(record) || isComing(record) || (again && refused.has(record));
  });
}
