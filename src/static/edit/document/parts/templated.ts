import { record, type Row } from '@edit/framework/records/record';
import type { PartData } from './PartData';

/**
 * Declares properties that the catalog's template answers for a part that has one, under the same name; the stored
 * values serve the others. With `storedFirst` the template only stands in for values that aren't stored.
 */
export function templated<B extends new (...args: any[]) => PartData, F extends Record<string, Row<any>>>(
  Base: B,
  rows: F,
  storedFirst = false,
) {
  const Templated = record(Base, rows);
  for (const [name, { key }] of Object.entries(rows)) {
    const stored = Object.getOwnPropertyDescriptor(Templated.prototype, name)!;
    Object.defineProperty(Templated.prototype, name, {
      ...stored,
      get(this: PartData) {
        const own = storedFirst && this.data[key] !== undefined;
        const template = own ? null : (this.template as object as Record<string, unknown> | null);
        return template ? template[name] : stored.get!.call(this);
      },
    });
  }
  return Templated;
}
