import { Journal } from '@edit/framework/records/Journal';

/**
 * Members that aren't values of the stored map but records of their own, lists of them or the like. Undo takes their
 * assignments back; what an assigned record holds is its own business. The class declares them.
 *
 *     class BarData extends undoable(PartData, 'ruler') {
 *       declare ruler: RulerData | null;
 *     }
 */
export function undoable<B extends new (...args: any[]) => object>(Base: B, ...names: string[]): B {
  const Undoable = class extends Base {};
  for (const name of names) {
    const slot = Symbol(name);
    Object.defineProperty(Undoable.prototype, name, {
      configurable: true,
      get(this: Record<symbol, unknown>) {
        return this[slot] ?? null;
      },
      set(this: Record<symbol, unknown>, value: unknown) {
        const old = this[slot];
        if (old === value) return;
        Journal.write(
          () => void (this[slot] = value),
          () => void (this[slot] = old),
        );
      },
    });
  }
  return Undoable;
}
