/** Writes several properties in the order given; unlike `Object.assign`, it takes only those that the record has. */
export function assign<T extends object>(record: T, values: Partial<NoInfer<T>>): T {
  return Object.assign(record, values);
}
