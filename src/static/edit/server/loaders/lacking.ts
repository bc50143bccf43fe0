/** Records that have come without something they need. They can be worked with; the next load brings it. */
const lacking = new WeakSet<object>();

export const markLacking = (...records: readonly object[]): void => records.forEach((record) => lacking.add(record));

export const isLacking = (record: object): boolean => lacking.has(record);

/** True for a record that lacked something, which then counts as coming. */
export const completeLacking = (record: object): boolean => lacking.delete(record);

/** The ids that have to be loaded: they have no record, or one that lacks something. */
export function idsToLoad(ids: readonly string[], find: (id: string) => object | null | undefined): string[] {
  return ids.filter((id) => {
    const record = find(id);
    return !record || isLacking(record);
  });
}
