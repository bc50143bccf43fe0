/** Writes several properties in the order given; unlike `Object.assign`, it takes only those that the record has. */
export function assign<T extends object, K extends keyof T>(record: T, values: Partial<Pick<NoInfer<T>, K>>): T {
  return Object.assign(record, values);
}
