import type { Module } from '@edit/codes/kinds';

/**
 * What was found out about frames and corner posts, each kept until it changes. Only for what depends on the module and
 * what is in it, not on its neighbours or the catalog.
 */
export class ModuleMemo<M extends Module, T> {
  private readonly known = new WeakMap<M, { time: number; value: T }>();

  constructor(private readonly find: (module: M) => T) {}

  get(module: M): T {
    const time = module.home?.plan.changes.of(module) ?? -1;
    const known = this.known.get(module);
    if (known?.time === time && time >= 0) return known.value;
    const value = this.find(module);
    this.known.set(module, { time, value });
    return value;
  }
}
