import type { VO } from '@edit/framework/records/VO';

/**
 * Lists that are loaded after their record was made: each is null until it is set, and setting it also sets the flag
 * named beside it, so that it isn't asked for again. The class declares lists and flags; neither is stored.
 *
 *     class ProductData extends loadable(BaseData, { frames: 'framesSetted' }) {
 *       declare frames: readonly SchemeFrameData[] | null;
 *       declare framesSetted: boolean;
 *     }
 */
export function loadable<B extends new (...args: any[]) => VO>(Base: B, flags: Readonly<Record<string, string>>): B {
  const Loadable = class extends Base {};
  for (const [name, loaded] of Object.entries(flags)) {
    const slot = Symbol(name);
    Object.defineProperty(Loadable.prototype, loaded, { value: false, writable: true, configurable: true });
    Object.defineProperty(Loadable.prototype, name, {
      configurable: true,
      get(this: Record<symbol, unknown>) {
        return this[slot] ?? null;
      },
      set(this: Record<string | symbol, unknown>, value) {
        this[slot] = value;
        this[loaded] = true;
      },
    });
  }
  return Loadable;
}
